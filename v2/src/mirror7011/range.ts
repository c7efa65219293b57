/*
 * Checks a range attack against the hits it made and draws its circle. `projectMirror7011Range`
 * tests the attack's own form, then its agreement with the hits, and only then builds a copy from
 * known fields. The outline takes just a centre and a radius and leaves the way to the screen to
 * its caller.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../primitives';
import type { UnitText } from '../records/authority';
import type { Point } from '../records/geometry';
import type { Mirror7011Hit, Mirror7011Point, Mirror7011RangeAttack, Mirror7011RangeTarget } from './records';
import { isUnits } from './units';

/**
 * An attack must carry exactly these values: `isAttack` loops over them and the copy is filled
 * from them, so a change here alters what is accepted and what is given out.
 */
export const RANGE_ATTACK = {
  schema: 'm7011-range-v2',
  provenance: 'derived',
  radius: 200,
  maxTargets: 9,
  maxOrder: 17,
} as const;

const FAR = 100_000;
const SIDES = 32;

/** A range attack, once it agrees with the hits that it made. */
export function projectMirror7011Range(value: unknown, hits: readonly Mirror7011Hit[]): Mirror7011RangeAttack {
  // The order matters: `fits` calls array methods on the targets and reads the budget with BigInt,
  // which holds only after `isAttack` has passed.
  requireValue(isRecord(value) && isAttack(value) && fits(value, hits), 'MIRROR7011_RANGE_AUTHORITY');
  const { center, budgetUnits, targetRefs } = value as unknown as Mirror7011RangeAttack;
  const { schema, provenance, radius, maxTargets, maxOrder } = RANGE_ATTACK;
  return {
    schema,
    provenance,
    center: { x: center.x, y: center.y, z: center.z },
    radius,
    maxTargets,
    maxOrder,
    budgetUnits,
    targetRefs: targetRefs.map(({ fishId, generation, symbolId, rangeHitOrder }) => ({
      fishId,
      generation,
      symbolId,
      ...(rangeHitOrder !== undefined && { rangeHitOrder }),
    })),
    rawNativeWeaponType: 9,
  };
}

/**
 * `Number.isFinite` refuses texts, NaN and infinity before the distance is measured; exactly
 * 100000 is already too far.
 */
const isAttack = (value: Fields) =>
  Object.entries(RANGE_ATTACK).every(([field, due]) => value[field] === due) &&
  isRecord(value.center) &&
  [value.center.x, value.center.y, value.center.z].every(
    (coordinate) => Number.isFinite(coordinate) && Math.abs(coordinate as number) < FAR,
  ) &&
  isUnits(value.budgetUnits) &&
  Array.isArray(value.targetRefs) &&
  value.targetRefs.length <= RANGE_ATTACK.maxTargets;

/** Each target was hit and each hit has its target, and together they pay no more than the budget. */
function fits({ targetRefs, budgetUnits }: Fields, hits: readonly Mirror7011Hit[]): boolean {
  // Keeps one hit for each fish. Two hits on the same fish leave a size of 1 against two hits, so
  // the equal counts below make targets and hits pair one to one.
  const byFish = new Map(hits.map((hit) => [hit.fishId, hit]));
  const hitBy = (target: unknown) => isTarget(target) && isSame(target, byFish.get(target.fishId));
  const targets = targetRefs as Mirror7011RangeTarget[];
  // Rewards are checked before BigInt reads them. With a budget of 100, rewards of 60 and 40 pass,
  // and 60 and 41 don't.
  return (
    targets.every(hitBy) &&
    new Set(targets.map(({ fishId }) => fishId)).size === targets.length &&
    byFish.size === targets.length &&
    hits.length === targets.length &&
    hits.every(({ reward }) => isUnits(reward)) &&
    hits.reduce((sum, { reward }) => sum + BigInt(reward), 0n) <= BigInt(budgetUnits as UnitText)
  );
}

/**
 * An order may be absent or -1, and a symbol may be negative.
 */
const isTarget = (target: unknown): target is Mirror7011RangeTarget =>
  isRecord(target) &&
  typeof target.fishId === 'string' &&
  target.fishId !== '' &&
  isInteger(target.generation) &&
  Number.isSafeInteger(target.symbolId) &&
  (target.rangeHitOrder === undefined || isInteger(target.rangeHitOrder, -1, RANGE_ATTACK.maxOrder));

/**
 * Without a hit the first comparison is undefined against a generation that `isTarget` found to be
 * an integer, so it fails before `hit.symbolId` is read.
 */
const isSame = ({ generation, symbolId }: Mirror7011RangeTarget, hit: Mirror7011Hit | undefined) =>
  hit?.generation === generation && hit.symbolId === symbolId;

/** The attack's circle on the ground as a closed line on the screen. */
export function mirror7011RangeOutline(
  { center, radius }: Pick<Mirror7011RangeAttack, 'center' | 'radius'>,
  project: (place: Mirror7011Point) => Point,
): Point[] {
  // Gives 33 points for 32 sides. The last corner wraps to 0 and repeats the first point exactly,
  // so rounding leaves no gap.
  return Array.from({ length: SIDES + 1 }, (_, corner) => {
    // Each corner is 11.25 degrees on; corner 8 is at 90 degrees, a full radius from the centre
    // along z.
    const angle = ((corner % SIDES) * Math.PI * 2) / SIDES;
    return project({
      x: center.x + Math.cos(angle) * radius,
      y: center.y,
      z: center.z + Math.sin(angle) * radius,
    });
  });
}
