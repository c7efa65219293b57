/*
 * Works out the numbers that a feature's screens show, and holds them to what was paid. SCREENS
 * picks a builder by feature name, and the builder turns a Screen into presentation fields.
 * Secret, Roulette and RedEnvelope take the supplied numbers where there are some and otherwise
 * derive them from the budget; either way the result must agree with the budget, or the call stops
 * with a KEEL_VOSK_REVEAL code. The fish and payment of a bomb are split apart from that, by
 * bombWaves. Nothing is kept between calls.
 */
import { sourceCredits } from '../../../../src/numeric/money';
import { sum } from '../../../../src/numeric/sum';
import { fail, isInteger, requireValue } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';
import { VOSK_BLASTS } from '../../../../src/vosk/blasts';
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { VoskFeaturePresentation, VoskRevealRing } from '../../../../src/vosk/records';
import type { VoskRevealNumbers } from './plan';

/** One wave of a bomb: the fish that it takes, and what they pay. */
export interface VoskBombWave {
  fishIds: string[];
  rewardUnits: UnitText;
}

/**
 * Budget and cost must be in the same units, because their ratio becomes the multipliers on
 * screen.
 */
interface Screen {
  /** What was paid, in units. */
  readonly budget: number;
  /** What the shot cost. */
  readonly cost: number;
  readonly numbers: VoskRevealNumbers | undefined;
  readonly fishIds: readonly string[];
}

type Numbers = Partial<VoskFeaturePresentation>;

/**
 * Both rings need exactly this many places, so a stopping index runs from 0 to 7.
 */
const PLACES = 8;
const CENTRE = { x: 960, y: 540 };

/** The whole share of an amount; exact for every amount that can be paid. */
const share = (amount: number, part: number, whole: number) => Number((BigInt(amount) * BigInt(part)) / BigInt(whole));

/**
 * Anything but a list of exactly `count` entries fails with the caller's code.
 */
function amounts(units: unknown, count: number, code: string): number[] {
  return Array.isArray(units) && units.length === count ? units.map(sourceCredits) : fail(code);
}

/** Five purses, one of which holds what was paid. */
function secret({ budget, cost, numbers }: Screen): Numbers {
  const code = 'KEEL_VOSK_REVEAL_CHOICES';
  const own = numbers?.secretChoiceUnits;
  // Without supplied purses they are fifths of the budget, rounded down: 7 gives 7, 5, 4, 2 and 1.
  const choices = own ? amounts(own, 5, code) : [5, 4, 3, 2, 1].map((part) => share(budget, part, 5));
  const winners = choices.filter((choice) => choice === budget).length;
  // Exactly one purse may equal the budget and none may exceed it. A budget of 0 is refused, since
  // all five derived purses would then be equal.
  requireValue(budget > 0 && winners === 1 && choices.every((choice) => choice <= budget), code);
  return { m: choices.map((choice) => choice / cost) };
}

/** Two rings, whose multipliers make what was paid. */
function roulette({ budget, cost, numbers }: Screen): Numbers {
  // The derived rings have the same value in all places, so index 0 is as good as another: 250
  // paid at a cost of 100 gives 1 × 2.5 × 100 = 250.
  const { innerMultipliers, innerIndex, outerMultipliers, outerIndex } = numbers?.roulette ?? {
    innerMultipliers: Array<number>(PLACES).fill(1),
    innerIndex: 0,
    outerMultipliers: Array<number>(PLACES).fill(budget / cost),
    outerIndex: 0,
  };
  const inner = ring(innerMultipliers, innerIndex);
  const outer = ring(outerMultipliers, outerIndex);
  // Rounding removes floating-point residue: 110 paid at a cost of 100 gives 1.1, and 1.1 × 100
  // comes out slightly above 110.
  const landed = Math.round(inner.m[inner.i]! * outer.m[outer.i]! * cost);
  requireValue(landed === budget, 'KEEL_VOSK_REVEAL_RING_BUDGET');
  return { in: inner, out: outer };
}

function ring(m: unknown, i: unknown): VoskRevealRing {
  const isRing = Array.isArray(m) && m.length === PLACES && m.every((multiplier) => isFiniteNumber(multiplier, 0));
  requireValue(isRing && isInteger(i, 0, PLACES - 1), 'KEEL_VOSK_REVEAL_RING');
  // The multipliers are copied, so the result doesn't share its list with the supplied numbers.
  return { m: [...m], i, r: 0 };
}

/** Three envelopes that hold what was paid, and two that stay closed. */
function redEnvelope({ budget, cost, numbers }: Screen): Numbers {
  const code = 'KEEL_VOSK_REVEAL_ENVELOPES';
  const { redEnvelopeUnits, redEnvelopeUnopenedUnits } = numbers ?? {};
  const third = share(budget, 1, 3);
  const open = redEnvelopeUnits ? amounts(redEnvelopeUnits, 3, code) : threeParts(budget, third);
  const closed = redEnvelopeUnopenedUnits ? amounts(redEnvelopeUnopenedUnits, 2, code) : [third, third];
  // The opened envelopes must add up to the budget exactly; a closed one may show at most the
  // budget.
  requireValue(sum(open) === budget && closed.every((amount) => amount <= budget), code);
  return { open: open.map((amount) => amount / cost), noOpen: closed.map((amount) => amount / cost) };
}

/**
 * The last part takes what rounding left over, so the sum is exact: 25 gives 5, 7 and 13. Tenths
 * of a small budget could round down to 0, hence the other splits: 7 gives 1, 2 and 4, and 5 gives
 * 1, 2 and 2.
 */
function threeParts(budget: number, third: number): number[] {
  let [first, second] = [share(budget, 2, 10), share(budget, 3, 10)];
  if (budget < 10) [first, second] = budget < 6 ? [third, share(budget - third, 1, 2)] : [1, 2];
  return [first, second, budget - first - second];
}

/**
 * Makes new points on each call, so changing a result can't move the shared blast places or the
 * centre.
 */
const bomb = (): Numbers => ({
  p: VOSK_BLASTS.map((end) => ({ start: { ...CENTRE }, end: { ...end } })),
  e: VOSK_BLASTS.map((end) => ({ ...end })),
});

export const SCREENS: Readonly<Record<string, (screen: Screen) => Numbers>> = {
  Secret: secret,
  Roulette: roulette,
  RedEnvelope: redEnvelope,
  Bomb: bomb,
};

export function wheelRatio(numbers: VoskRevealNumbers | undefined): number {
  const ratio = numbers?.wheelRatio ?? 4;
  requireValue(isInteger(ratio, 1, 100), 'KEEL_VOSK_REVEAL_WHEEL_RATIO');
  return ratio;
}

export function bombWaves({ budget, numbers, fishIds }: Screen): VoskBombWave[] {
  const waves = numbers?.bombWaves;
  // Without supplied waves the first takes all the fish and the whole budget, and two empty ones
  // keep the count at three.
  if (!waves) {
    const empty = () => ({ fishIds: [], rewardUnits: '0' });
    return [{ fishIds: [...fishIds], rewardUnits: String(budget) }, empty(), empty()];
  }
  requireValue(Array.isArray(waves) && waves.length === 3, 'KEEL_VOSK_REVEAL_WAVES');
  const taken = waves.flatMap((wave) => wave.fishIds);
  // No fish may be hit twice, and each must be among the fish of the shot. One that is in no wave
  // is accepted.
  const areHits = new Set(taken).size === taken.length && taken.every((id) => fishIds.includes(id));
  requireValue(areHits, 'KEEL_VOSK_REVEAL_TARGETS');
  const paid = sum(waves.map(({ rewardUnits }) => sourceCredits(rewardUnits)));
  requireValue(paid === budget, 'KEEL_VOSK_REVEAL_WAVE_BUDGET');
  return waves.map((wave) => ({ fishIds: [...wave.fishIds], rewardUnits: wave.rewardUnits }));
}
