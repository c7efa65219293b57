import { Label, tween, Tween, type Node } from '../../../../hosted/engine';
import { MIRROR7011_PART_CLIPS } from '../../../../v2/src/mirror7011/art';
import type { Mirror7011JackpotAward } from '../../../../v2/src/mirror7011/specials/jackpot';
import { isInteger, requireValue } from '../../../../v2/src/primitives';
import { clipDuration, mirror7011PlayAnimation } from '../art/pieces';
import { digits, jackpotTitle, tapPanel, type PanelGame } from './PanelGame';
import type { SpecialPlay } from './SpecialPlay';

const FIELDS = 10;
const TURNS = 8 * 360;
const STOPS_AFTER = 7000;
const STEP = 7500;
const SOUNDS = { starts: 22003, stops: 22005, grand: 22006 };
const TIERS = {
  mini: ['Board_G_JP', 'Board_G'],
  major: ['Board_B', 'Board_B'],
  grand: ['Board_R', 'Board_R'],
} as const;

/** Degrees to the field where the pointer stops, after some turns. */
export function mirror7011WheelStop(index: number, count: number): number {
  requireValue(isInteger(count, 1) && isInteger(index, 0, count - 1), 'MIRROR7011_WHEEL_INDEX');
  return -(TURNS + (index * 360) / count);
}

/** Shows a field's multiplier; without a sound one it is empty. */
export function mirror7011SetWheelPocket(field: Node, value: unknown): void {
  const isValid = typeof value === 'number' && value >= 0 && value < Infinity;
  const part = (name: string) => field.getChildByName(name);
  const jackpot = part('Reward_JP');
  if (jackpot) jackpot.active = false;
  for (const child of [...(part('Board')?.children ?? []), ...(part('FX')?.children ?? [])])
    if (/Board_[GRB]/.test(child.name)) child.active = isValid && /Board_G(?!_JP)/.test(child.name);
  const reward = part('Reward_FNT');
  if (!reward) return;
  reward.active = isValid;
  const letters = isValid && value >= 600 ? 'FNT_G' : isValid && value >= 81 ? 'FNT_Y' : 'FNT_B';
  for (const child of reward.children) {
    if (/FNT_[GYB]/.test(child.name)) child.active = child.name.includes(letters);
    for (const label of child.getComponentsInChildren(Label)) label.string = isValid ? `${value}X` : '';
  }
}

const fieldOf = (play: SpecialPlay, i: number) => play.find(`Bonus_Wheel_Board_${digits(i)}`);

function writeRow(play: SpecialPlay, stage: number): void {
  const rows = play.value.sourceResult.wheelList;
  const list: readonly unknown[] = Array.isArray(rows) ? rows : [];
  const row: unknown = list[stage] ?? list.at(-1);
  for (let i = 0; i < FIELDS; i++) {
    const field = fieldOf(play, i);
    if (field) mirror7011SetWheelPocket(field, Array.isArray(row) ? row[i] : undefined);
  }
}

function markTier(field: Node, jackpot: Mirror7011JackpotAward): void {
  mirror7011SetWheelPocket(field, undefined);
  const reward = field.findByName('Reward_JP');
  if (!reward) return;
  reward.active = true;
  for (const child of reward.children) child.active = child.name === `Reward_${jackpotTitle(jackpot)}`;
  const [board, light] = TIERS[jackpot.tier];
  for (const [name, wanted] of [
    ['Board', board],
    ['FX', light],
  ] as const)
    for (const child of field.getChildByName(name)?.children ?? [])
      if (/^Board_[GRB]/.test(child.name)) child.active = child.name === wanted;
}

function pointerOf(play: SpecialPlay, stage: number): Node | undefined {
  const gold = play.find('Bonus_GoldenWheel_Pointer_All')?.children[stage];
  return gold ?? play.find('Bonus_BaseWheel_Pointer_All')?.children[0];
}

/** A wheel with ten multipliers. The golden one has a pointer for each of its turns. */
export const WHEEL: PanelGame = {
  bind(play) {
    const turn = () => play.host.choose(play, play.value.stages[play.value.stage]?.defaultChoice ?? 0);
    tapPanel(play, play.node!, turn);
  },

  prepare: (play) => writeRow(play, play.value.stage),

  reveal(play, { index, defaultChoice, options }, jackpot) {
    writeRow(play, index);
    const { pointerStopIndices: stops } = play.value.sourceResult;
    const stop = Array.isArray(stops) && isInteger(stops[index]) ? stops[index] : defaultChoice;
    const angle = mirror7011WheelStop(stop, options || FIELDS);
    const pointer = pointerOf(play, index);
    if (pointer) {
      Tween.stopAllByTarget(pointer);
      pointer.angle = 0;
      tween(pointer)
        .to(2, { angle: angle / 2 }, { easing: 'quadIn' })
        .to(5, { angle }, { easing: 'cubicOut' })
        .start();
      play.act.cleanup(() => Tween.stopAllByTarget(pointer));
    }
    const { whirl, goldWhirl, board, boardGrand } = MIRROR7011_PART_CLIPS;
    mirror7011PlayAnimation(play.node!, play.value.kind === 'gold-roulette' ? goldWhirl : whirl);
    play.sound(SOUNDS.starts);
    const isGrand = jackpot?.tier === 'grand';
    const field = fieldOf(play, stop);
    const win = isGrand ? boardGrand : board;
    play.later(STOPS_AFTER, () => {
      play.sound(isGrand ? SOUNDS.grand : SOUNDS.stops);
      if (!field) return;
      if (jackpot) markTier(field, jackpot);
      mirror7011PlayAnimation(field, win);
    });
    return jackpot && field ? Math.max(STEP, STOPS_AFTER + clipDuration(field, win) * 1000) : STEP;
  },
};
