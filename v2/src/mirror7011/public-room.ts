/*
 * Copies battles and events through tables that say what may pass of each field. `show` applies a
 * table to one record, `each` to a list of them, while magazines and source states go through
 * projections of their own. The finished copy must still pass `assertMirror7011Public`, which
 * throws if a credential's key is left at any depth.
 */
import { isInteger } from '../primitives';
import { publicMirror7011Magazine } from './magazine';
import { pick } from '../projection/pick';
import { assertMirror7011Public } from './public-data';
import type {
  Mirror7011Battle,
  Mirror7011BattleEvent,
  Mirror7011Fish,
  Mirror7011Hit,
  Mirror7011Point,
  Mirror7011Projectile,
  Mirror7011Special,
  Mirror7011Stage,
} from './records';
import { projectMirror7011SourceState } from './source-state';

/** The normal cannon, a magazine's shots, the range attack and the two paid cannons. */
export const MIRROR7011_BULLET_TYPES: readonly unknown[] = [0, 5, 9, 11, 12];

/** What may pass of each field; a field that isn't named here never does. Nothing passes as nothing. */
type Shape<Row> = { readonly [Name in keyof Row]-?: (value: NonNullable<Row[Name]>) => Row[Name] | undefined };

/**
 * Walks the table's keys and not the row's, so an extra field is never read. Null and undefined
 * are left out before the field's function is called, and so is whatever it turns into undefined;
 * 0, false and '' pass. A missing required field isn't reported.
 */
function show<Row extends object>(row: Row, shape: Shape<Row>): Row {
  const shown: Partial<Row> = {};
  for (const name of Object.keys(shape) as (keyof Row)[]) {
    const value = row[name];
    const passed = value == null ? undefined : shape[name](value);
    if (passed !== undefined) shown[name] = passed;
  }
  return shown as Row;
}

/**
 * Hands on the value itself, so an object passed this way stays shared with the source and keeps
 * its inner fields.
 */
const same = <Value>(value: Value): Value => value;
/**
 * Cuts the tie to the source but filters nothing inside; only the final secret check looks there.
 */
const copy = <Value>(value: Value): Value => structuredClone(value);
/**
 * Takes the table first, so that the result can stand as a field's function in another table.
 */
const each =
  <Row extends object>(shape: Shape<Row>) =>
  (rows: Row[]): Row[] =>
    rows.map((row) => show(row, shape));
const point = (value: Mirror7011Point): Mirror7011Point => pick(value, ['x', 'y', 'z']);

/**
 * `Shape` makes every field required, so a field added to the fish's type doesn't compile until
 * someone decides here what passes of it.
 */
const FISH: Shape<Mirror7011Fish> = {
  id: same,
  generation: same,
  symbolId: same,
  pathId: same,
  bornAt: same,
  expiresAt: same,
  position: point,
  rotationY: same,
  multiple: same,
};

const PROJECTILE: Shape<Mirror7011Projectile> = {
  id: same,
  shotSeq: same,
  seat: same,
  bornAt: same,
  position: point,
  direction: (value) => pick(value, ['x', 'z']),
  speed: same,
  power: same,
  rotationY: same,
  bulletType: same,
};

const HIT: Shape<Mirror7011Hit> = {
  fishId: same,
  generation: same,
  symbolId: same,
  captured: same,
  // False becomes undefined, which `show` drops, so the field is either true or absent.
  survives: (value) => value || undefined,
  reward: same,
  position: point,
};

const STAGE: Shape<Mirror7011Stage> = { index: same, reward: same, options: same, defaultChoice: same, choice: same };

const SPECIAL: Shape<Mirror7011Special> = {
  schema: same,
  adaptation: same,
  id: same,
  roomId: same,
  epoch: same,
  sourceId: same,
  ownerSeat: same,
  sourceFishId: same,
  sourceGeneration: same,
  symbolId: same,
  featureId: same,
  kind: same,
  at: same,
  expiresAt: same,
  totalReward: same,
  rewardTiming: same,
  criticalMultiplier: same,
  phase: same,
  revision: same,
  stage: same,
  stages: each(STAGE),
  sourceResult: copy,
};

const BATTLE: Shape<Mirror7011Battle> = {
  schema: same,
  sourceId: same,
  at: same,
  roomId: same,
  epoch: same,
  background: same,
  fireIntervalMs: same,
  enabledBulletTypes: copy,
  fish: each(FISH),
  projectiles: each(PROJECTILE),
  disabledSpecials: copy,
  contract: same,
  targetRtpBps: same,
  // Object keys are texts, hence Number before the lookup: { 0: 200, 6: 200, 9: 0 } leaves { 0:
  // 200 }.
  bulletIntervals: (intervals) =>
    Object.fromEntries(
      Object.entries(intervals).filter(
        ([type, ms]) => MIRROR7011_BULLET_TYPES.includes(Number(type)) && isInteger(ms, 1),
      ),
    ),
  specials: each(SPECIAL),
  // Unlike a bad interval, which is just dropped, a malformed magazine throws and the whole battle
  // is refused.
  magazines: (magazines) => magazines.map(publicMirror7011Magazine),
  sourceStates: (states) => states.map(projectMirror7011SourceState),
};

const EVENT: Shape<Mirror7011BattleEvent> = {
  schema: same,
  eventId: same,
  roomId: same,
  epoch: same,
  sourceId: same,
  kind: same,
  at: same,
  fish: each(FISH),
  projectile: (projectile) => show(projectile, PROJECTILE),
  shotSeq: same,
  seat: same,
  // An unknown type drops the shot; a bad power drops only itself, since spreading false adds
  // nothing.
  impactShot: ({ bulletType, power }) => {
    if (!MIRROR7011_BULLET_TYPES.includes(bulletType)) return undefined;
    return { bulletType, ...(isInteger(power, 1) && { power }) };
  },
  hits: each(HIT),
  removedFishIds: copy,
  removedProjectileIds: copy,
  reason: same,
  refundCost: same,
  range: copy,
  ownedPayment: copy,
  specials: each(SPECIAL),
  magazines: (magazines) => magazines.map(publicMirror7011Magazine),
};

/** What a presentation may see of a battle: nothing of its players' sessions. */
export function publicSnapshot(battle: Mirror7011Battle): Mirror7011Battle {
  const shown = show(battle, BATTLE);
  assertMirror7011Public(shown);
  return shown;
}

/**
 * Works as `publicSnapshot` does. The copied range and payment aren't projected here, only
 * searched for secrets.
 */
export function publicEvent(event: Mirror7011BattleEvent): Mirror7011BattleEvent {
  const shown = show(event, EVENT);
  assertMirror7011Public(shown);
  return shown;
}
