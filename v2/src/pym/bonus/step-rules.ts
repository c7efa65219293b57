/*
 * Decides whether a bonus can take its next step now. stepRules turns the stored state into one
 * common set of rules, whichever plan the state carries, and checkStep holds a request against
 * them in turn: stage, choice, repeated choice, time. A request that passes changes nothing here;
 * the caller has to record the new stage, choice and time, since the next check starts from them.
 */
import { fail, integer, requireValue } from '../../primitives';
import type { SourceBonusState } from '../../records/pym-bonus';
import { luckyDrawStepDelay } from './lucky-draw';
import { rouletteStepDelay } from './roulette';
import { torvaneStepDelay } from './torvane';
import { treasureStepDelay } from './treasure-bowl';

/** What one kind of bonus asks of its next step. */
export interface StepRules {
  /** Number of steps. */
  readonly stages: number;
  /** Number of choices that a step offers; 0 for a step that takes none. */
  choices(stage: number): number;
  /** Every choice may be made once only. */
  readonly distinct: boolean;
  /** The least time since the step before. */
  delay(stage: number): number;
  readonly codes: { readonly stage: string; readonly choice: string; readonly early: string };
}

const codesOf = (family: string) => ({
  stage: `${family}_STAGE_CONFLICT`,
  choice: `${family}_UNEXPECTED_CHOICE`,
  early: `${family}_TOO_EARLY`,
});

const PLAIN_CHOICES: Partial<Record<SourceBonusState['code'], number>> = { SF_38: 5, SF_34: 1 };

export function stepRules({ code, torvane, luckyDraw, treasure, roulette, choice }: SourceBonusState): StepRules {
  // The first plan found decides, in the order of these tests; `code` matters only when the state
  // has none of the four.
  if (torvane) {
    return {
      stages: torvane.steps.length,
      choices: (stage) => (torvane.steps[stage] === 'pick' ? 10 : 0),
      distinct: true,
      delay: (stage) => torvaneStepDelay(torvane, stage),
      codes: codesOf('TORVANE'),
    };
  }
  if (luckyDraw) {
    return {
      stages: luckyDraw.pickWins.length,
      choices: () => 5,
      distinct: true,
      delay: luckyDrawStepDelay,
      codes: codesOf('LUCKY'),
    };
  }
  if (treasure) {
    return {
      stages: treasure.steps.length,
      choices: (stage) => (treasure.steps[stage] === 'ingot' ? 3 : 0),
      distinct: false,
      delay: (stage) => treasureStepDelay(treasure, stage),
      codes: codesOf('TREASURE'),
    };
  }
  if (roulette) {
    return {
      stages: roulette.steps.length,
      choices: (stage) => (stage === 0 ? 3 : 0),
      distinct: false,
      // The state's `choice` is the pointer taken at the spin. The delay of stage 1 depends on it,
      // because the wheel turns further for a higher pointer.
      delay: (stage) => rouletteStepDelay(roulette, stage, choice),
      codes: codesOf('ROULETTE'),
    };
  }
  // Without a plan there is a single step, so stage 0 is the only one that checkStep lets through,
  // and only while the state's stage is −1.
  return {
    stages: 1,
    choices: () => PLAIN_CHOICES[code] ?? 10,
    distinct: false,
    delay: () => 300,
    codes: { stage: 'INVALID_INTEGER', choice: 'INVALID_INTEGER', early: 'SOURCE_BONUS_INTRO' },
  };
}

/** Refuses a step that the bonus can't take now. */
export function checkStep(state: SourceBonusState, stage: number, choice: number | undefined, at: number): void {
  const { stages, choices, distinct, delay, codes } = stepRules(state);
  // Steps go strictly one by one: a repeated or skipped stage is refused. The delay below is asked
  // for only after this, when the stage is known to lie within the plan.
  requireValue(stage === state.stage + 1 && stage < stages, codes.stage);
  const offered = choices(stage);
  // A step that offers choices must get one, counted from 0: three on offer means 0 to 2. A step
  // that offers none refuses even a 0.
  if (offered > 0) integer(choice, 0, offered - 1);
  else if (choice !== undefined) fail(codes.choice);
  requireValue(!distinct || choice === undefined || !state.choices?.includes(choice), 'SOURCE_CHOICE_ALREADY_USED');
  // A step that comes exactly when the delay ends is accepted.
  requireValue(at >= state.at + delay(stage), codes.early);
}
