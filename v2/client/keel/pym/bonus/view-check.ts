/*
 * Validates a bonus view from the authority and returns a canonical copy of it. Basic fields,
 * owner and caller's binding are checked first. The single plan in the view then decides the path:
 * a wheel plan supplies its own reward and multiple, while the other games have theirs compared
 * with the plan and their choices checked against the stage. Both paths give a step count, reward
 * and multiple, which are tested against the stage and the binding. Nothing is stored here, and
 * any failed check throws.
 */
import { SOURCE_PACKS } from '../../../../src/numeric/source-packs';
import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { canonicalCopy } from '../../../../src/projection/canonical';
import { type BonusGame, bonusOf, hasBonus } from '../../../../src/pym/bonus/bonus-fish';
import { validateWheelPlan } from '../../../../src/pym/bonus/fortune-wheel';
import type { AuthorityRoomState } from '../../../../src/records/authority';
import type { PymViewState } from '../../../../src/records/pym-bonus';
import type { SourcePackId } from '../../../../src/records/source-pack';
import { PLAN_KINDS, type CheckedPlan } from './view-plans';

/** What the caller already knows of a view, from the event or the request that it came with. */
export interface ViewBinding {
  sessionId?: string;
  fishId?: string;
  symbolId?: number;
  reward?: number;
  multiple?: number;
}

/**
 * Leading zeros are not allowed, so a number has exactly one id.
 */
const VIEW_ID = /^pym_feature_([1-9][0-9]*)$/;
const MAX_VIEW_NUMBER = 2n ** 64n - 1n;
const MAX_TEXT = 100_000;

const PLAN_KEYS = ['luckyDraw', 'roulette', 'treasure', 'torvane', 'plan'] as const;
const FIXED_KEYS = ['id', 'sessionId', 'seat', 'fishId', 'packId', 'code', 'reward', 'multiple'] as const;
const PROGRESS_KEYS = ['stage', 'revision', 'done', 'at', 'choice', 'choices'] as const;
const ENDING_KEYS = ['presentationFinished', 'automaticSelectionReason'] as const;
/** What a view's revisions may change. */
export const MOVING_KEYS: ReadonlySet<string> = new Set([...PROGRESS_KEYS, ...ENDING_KEYS]);
const KEYS: ReadonlySet<string> = new Set([...FIXED_KEYS, ...MOVING_KEYS, ...PLAN_KEYS]);

/** Views are numbered beyond the range of exact numbers. */
export function viewNumber(id: unknown): bigint | undefined {
  // The prefix has 12 characters and the largest number, 18446744073709551615, has 20, so 32
  // covers every valid id and keeps endless digits away from BigInt.
  const digits = typeof id === 'string' && id.length <= 32 ? VIEW_ID.exec(id)?.[1] : undefined;
  const number = digits === undefined ? undefined : BigInt(digits);
  return number !== undefined && number <= MAX_VIEW_NUMBER ? number : undefined;
}

export const isKeelPymViewId = (value: unknown): value is string => viewNumber(value) !== undefined;

const isId = (value: unknown): value is string => typeof value === 'string' && /^[A-Za-z0-9_-]{1,80}$/.test(value);

/** An immutable copy of an interactive bonus view that the authority sent, its keys in order. */
export function validateKeelPymViewState(
  value: unknown,
  sourceId: number,
  { players }: Pick<AuthorityRoomState, 'players'>,
  binding: ViewBinding = {},
): PymViewState {
  const pack = SOURCE_PACKS.get(sourceId)?.sourceId;
  requireValue(isRecord(value) && pack && isProgress(value), 'KEEL_PYM_VIEW_INVALID');
  const { sessionId, fishId, done, presentationFinished, automaticSelectionReason } = value;
  // The three marks together describe a view that ended because its player left. Only such a view
  // may lack an owner in the room.
  const departed = done === true && presentationFinished === true && automaticSelectionReason === 'departure';
  const owner = players.find((player) => player.sessionId === sessionId);
  // An owner who is present must sit where the view says, even if the view has ended by departure.
  requireValue(owner ? owner.seat === value.seat : departed, 'KEEL_PYM_VIEW_OWNER');
  requireValue(
    (presentationFinished === undefined || (presentationFinished === true && done === true)) &&
      (automaticSelectionReason === undefined || departed),
    'KEEL_PYM_VIEW_INVALID',
  );
  requireValue(agrees(binding.sessionId, sessionId) && agrees(binding.fishId, fishId), 'KEEL_PYM_VIEW_BINDING');
  // Exactly one plan: none leaves nothing to show, and two would leave the game undecided.
  requireValue(PLAN_KEYS.filter((key) => value[key] !== undefined).length === 1, 'KEEL_PYM_VIEW_PLAN');
  const { steps, reward, multiple } =
    value.plan === undefined ? bonusView(value, pack, binding) : wheelView(value, pack, binding);
  checkStage(value, steps);
  requireValue(agrees(binding.reward, reward), 'KEEL_PYM_VIEW_AMOUNT');
  requireValue(agrees(binding.multiple, multiple), 'KEEL_PYM_VIEW_BINDING');
  // Copied only once the checks on the content have passed; the limit then applies to the text of
  // the copy.
  const copy = canonicalCopy(value);
  requireValue(JSON.stringify(copy).length <= MAX_TEXT, 'KEEL_PYM_VIEW_CAPACITY');
  return copy as unknown as PymViewState;
}

/**
 * A caller who knows nothing of a field puts no condition on it.
 */
const agrees = (expected: unknown, given: unknown): boolean => expected === undefined || expected === given;

/**
 * With a symbol, the game must be the one of that symbol. Without one, it is enough that the pack
 * has the game at all.
 */
const opens = ({ symbolId }: ViewBinding, pack: SourcePackId, game: BonusGame): boolean =>
  symbolId === undefined ? hasBonus(pack, game) : bonusOf(pack, symbolId) === game;

/**
 * Unknown keys are refused here. `choice` and `choices` are only allowed as names; their values
 * are checked later, because the rules differ by game.
 */
const isProgress = (view: Fields): boolean =>
  Object.keys(view).every((key) => KEYS.has(key)) &&
  isKeelPymViewId(view.id) &&
  isId(view.sessionId) &&
  isInteger(view.seat, 0, 3) &&
  isId(view.fishId) &&
  isInteger(view.stage, -1, 13) &&
  isInteger(view.revision, 1) &&
  typeof view.done === 'boolean' &&
  isInteger(view.at);

/**
 * What both kinds of view come down to, so that stage and binding are checked in one place.
 */
interface Shown {
  steps: number;
  reward: number;
  multiple: number;
}

function wheelView(view: Fields, pack: SourcePackId, binding: ViewBinding): Shown {
  // These fields belong to the other games; a wheel that carries one is refused even if its plan
  // is valid.
  const foreign = ['packId', 'code', 'reward', 'multiple', 'choices', 'choice'].some((key) => view[key] !== undefined);
  requireValue(!foreign, 'KEEL_PYM_VIEW_PLAN');
  const { boards, reward, multiple } = validateWheelPlan(view.plan);
  requireValue(opens(binding, pack, 'wheel'), 'KEEL_PYM_VIEW_BINDING');
  return { steps: boards.length, reward, multiple };
}

function bonusView(view: Fields, pack: SourcePackId, binding: ViewBinding): Shown {
  const { reward, multiple, choices } = view;
  requireValue(
    view.packId === pack && isInteger(reward) && isInteger(multiple, 1) && areDistinct(choices),
    'KEEL_PYM_VIEW_PLAN',
  );
  const key = PLAN_KEYS.find((name) => view[name] !== undefined);
  requireValue(key && key !== 'plan', 'KEEL_PYM_VIEW_PLAN');
  const kind = PLAN_KINDS[key];
  requireValue(opens(binding, pack, key), 'KEEL_PYM_VIEW_BINDING');
  const checked = kind.check(view[key], view.code);
  const stage = view.stage as number;
  // Games with picks list them in `choices`; the others use `choice` alone.
  if (!checked.picks) checkSingleChoice(view.choice, choices, stage, checked);
  requireValue(checked.plan.totalWin === reward, 'KEEL_PYM_VIEW_AMOUNT');
  if (checked.picks) checkPicks(view.choice, choices, checked.picks(stage), checked.options);
  return { steps: checked.steps, reward, multiple };
}

const areDistinct = (choices: unknown): choices is number[] =>
  Array.isArray(choices) && choices.every((choice) => isInteger(choice)) && new Set(choices).size === choices.length;

function checkSingleChoice(
  choice: unknown,
  choices: number[],
  stage: number,
  { options, choiceFrom }: CheckedPlan,
): void {
  // Without `choiceFrom` a choice is never due, and then any choice is refused.
  const due = choiceFrom !== undefined && stage >= choiceFrom;
  requireValue(choices.length === 0 && (due || choice === undefined), 'KEEL_PYM_VIEW_INVALID');
  // With 9 options the valid choices run from 0 to 8.
  requireValue(!due || isInteger(choice, 0, options - 1), 'KEEL_PYM_VIEW_CHOICE');
}

function checkPicks(choice: unknown, choices: number[], due: number, options: number): void {
  const inRange = choices.every((pick) => pick < options);
  // The stage fixes how many picks there must be. For Torvane at stage 2 that is three, so [4, 0,
  // 9] fits and [4, 9] does not.
  requireValue(choices.length === due && inRange, 'KEEL_PYM_VIEW_CHOICE');
  if (due === 0) requireValue(choice === undefined, 'KEEL_PYM_VIEW_INVALID');
  else requireValue(choice === choices.at(-1), 'KEEL_PYM_VIEW_CHOICE');
}

/** A view ends on its last step, unless its presentation was finished before. */
function checkStage({ stage, done, presentationFinished }: Fields, steps: number): void {
  // With 3 steps the last stage is 2. A view there must be done, and one at stage 1 must not be,
  // unless its presentation is finished.
  const last = stage === steps - 1;
  const fits = (stage as number) < steps && (done ? last || presentationFinished === true : !last);
  requireValue(fits, 'KEEL_PYM_VIEW_STAGE');
}
