import { idRange as ids } from '../numeric/id-range';
import { fail } from '../primitives';
import type { PymCountUnit, PymMode } from '../records/pym';
import type { SourcePackId } from '../records/source-pack';

/** A weapon of the second family. One without price and magazine is the ordinary cannon, or can't be fired at all. */
export interface PymWeapon {
  /** What a shot of a paid cannon costs, in bets. */
  readonly price?: number;
  /** The most rounds that a magazine of a free weapon holds. */
  readonly rounds?: number;
  /** What these rounds are, where they aren't launches: what its one projectile touches, or the projectile itself. */
  readonly countUnit?: Exclude<PymCountUnit, 'launches'>;
  /** Between two shots of automatic fire. A type that lacks it is never fired. */
  readonly intervalMs?: number;
  /** How it may be fired beside single shots. */
  readonly modes: readonly Exclude<PymMode, 'normal'>[];
  /** Symbols that it can't hit. Weapon fish among them turn to stone for it. */
  readonly spares: readonly number[];
  /** The weapon fish that makes the next better weapon of it. */
  readonly improvedBy?: number;
  /** Its shots are at a locked target at once. */
  readonly winks?: true;
  /** How long its hit freezes a fish that it doesn't catch. */
  readonly frostMs?: number;
}

const both = ['auto', 'lock'] as const;
const lock = ['lock'] as const;

/** By game and bullet type. */
// prettier-ignore
export const PYM_WEAPONS = {
  7001: {
    0:  { intervalMs: 166, modes: both, spares: [] },
    1:  { rounds: 60, intervalMs: 200, modes: both, spares: [200, 202], improvedBy: 201 },
    2:  { rounds: 60, intervalMs: 200, modes: both, spares: [200, 202], improvedBy: 201 },
    3:  { rounds: 60, intervalMs: 200, modes: both, spares: [200, 201, 202] },
    4:  { rounds: 50, countUnit: 'contacts', intervalMs: 166, modes: [], spares: [200, 201, 202] },
    12: { price: 6, intervalMs: 250, modes: lock, spares: [...ids(0, 6), 202], frostMs: 1000 },
    13: { price: 15, intervalMs: 285, modes: lock, spares: [...ids(0, 10), 202], frostMs: 1800 },
  },
  7003: {
    0:  { intervalMs: 166, modes: both, spares: [] },
    4:  { rounds: 50, countUnit: 'projectiles', intervalMs: 166, modes: [], spares: [200, 201] },
    5:  { rounds: 999, intervalMs: 200, modes: both, spares: [201] },
    10: { modes: [], spares: [] },
    11: { price: 6, intervalMs: 250, modes: lock, spares: ids(0, 5) },
    12: { price: 15, intervalMs: 285, modes: lock, spares: ids(0, 11) },
    13: { price: 3, intervalMs: 250, modes: lock, spares: ids(0, 2) },
  },
  7004: {
    0:  { intervalMs: 166, modes: both, spares: [] },
    8:  { rounds: 50, intervalMs: 200, modes: lock, spares: [], winks: true },
    9:  { rounds: 50, intervalMs: 200, modes: both, spares: [], winks: true },
    11: { price: 6, intervalMs: 250, modes: lock, spares: ids(0, 5), frostMs: 1000 },
    12: { price: 15, intervalMs: 285, modes: lock, spares: ids(0, 11), winks: true, frostMs: 1800 },
  },
} as const satisfies Readonly<Record<SourcePackId, Readonly<Record<number, PymWeapon>>>>;

type TypesWith<Fact, Weapons> = {
  [Type in keyof Weapons]: Weapons[Type] extends Fact ? Type : never;
}[keyof Weapons];
/** The bullet types of a game's paid cannons. */
export type PymPaidType<Pack extends SourcePackId> = TypesWith<{ price: number }, (typeof PYM_WEAPONS)[Pack]>;
/** Those of all its weapons beside the ordinary cannon. */
export type PymSpecialType<Pack extends SourcePackId> =
  | PymPaidType<Pack>
  | TypesWith<{ rounds: number }, (typeof PYM_WEAPONS)[Pack]>;

type Rows = Readonly<Record<number, Readonly<Record<number, PymWeapon>> | undefined>>;

export const pymWeapon = (pack: number, type: number): PymWeapon | undefined => (PYM_WEAPONS as Rows)[pack]?.[type];

const PACKS = Object.keys(PYM_WEAPONS).map(Number) as SourcePackId[];

/** The bullet types of a game, in ascending order. */
export const pymWeaponTypes = (pack: SourcePackId): number[] => Object.keys(PYM_WEAPONS[pack]).map(Number);

export const isPymPaid = (pack: number, type: number): boolean => pymWeapon(pack, type)?.price !== undefined;
export const isPymFree = (pack: number, type: number): boolean => pymWeapon(pack, type)?.rounds !== undefined;

/** The paid cannons as their buttons stand in the dock: the cheapest first. */
export const pymPaidTypes = (pack: SourcePackId): number[] =>
  pymWeaponTypes(pack)
    .filter((type) => isPymPaid(pack, type))
    .sort((one, other) => pymWeapon(pack, one)!.price! - pymWeapon(pack, other)!.price!);

/** For records that don't say which game they are of. */
export const isPaidSomewhere = (type: number): boolean => PACKS.some((pack) => isPymPaid(pack, type));
export const isFreeSomewhere = (type: number): boolean => PACKS.some((pack) => isPymFree(pack, type));

const MANUAL_MS = 100;

/** A type without an interval must not be fired at all, by hand either. */
export function pymNativeShotInterval(pack: number, bulletType = 0, manual = false): number {
  const interval = pymWeapon(pack, bulletType)?.intervalMs ?? fail('PYM_BULLET_TYPE_UNAVAILABLE');
  return manual ? MANUAL_MS : interval;
}

/** Bullets that are at a locked target at once. */
export const originalPymWinks = (pack: number, bulletType: number): boolean =>
  pymWeapon(pack, bulletType)?.winks === true;
export const hasPymWinks = (pack: SourcePackId): boolean =>
  pymWeaponTypes(pack).some((type) => originalPymWinks(pack, type));

/** The drill, which flies on through fish and isn't counted in shots. */
export const PYM_DRILL = 4;

/** The one refill there is: the machine cannon of 7003 by its own free shots on the crab that brings it. */
export const PYM_REFILL = {
  pack: 7003,
  type: 5,
  count: 20,
  symbolId: 200,
  policy: 'ombrel-machine-refill-20p-v1',
} as const;
