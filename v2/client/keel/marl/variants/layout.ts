/*
 * Checks that a circle or pearl layout has the right shape and pays exactly what its grant awards.
 * checkLayout picks one of three checks by feature and mode. Circles must show their multiplier on
 * a ring and then pass requirePaid, basis times multiplier; pearls must have chips that add up to
 * the total. Shape comes before sums, because the sums read fields that the shape checks have
 * proved.
 */
import { readUnits, readWireId } from '../../../../src/mirror-marl/values';
import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';

interface SingleCircle {
  readonly type: 1;
  readonly single_info: { readonly cfg: readonly number[]; readonly multi: number; readonly amount: UnitText };
}

interface DoubleCircle {
  readonly type: 2;
  readonly double_info: {
    readonly cfg: { readonly cfg_1: readonly number[]; readonly cfg_2: readonly number[] };
    readonly info_1: { readonly times: 0; readonly multi: number };
    readonly info_2: readonly [number];
    readonly multi: number;
    readonly amount: UnitText;
  };
}

export type CircleLayout = SingleCircle | DoubleCircle;

export interface PearlBox {
  readonly id: string;
  readonly type: 1;
  readonly multi: readonly never[];
  readonly drop_multi?: number;
  readonly chips: UnitText;
}

export interface PearlLayout {
  /** 1 for three pearls. */
  readonly type: 0 | 1;
  /** Names three pearls as one order. */
  readonly id?: string;
  readonly box: readonly PearlBox[];
}

/** What the layout has to add up to. */
interface Award {
  readonly basis: number;
  readonly total: number;
}

const MAX_UINT = 2 ** 32 - 1;
const MAX_INT = 2 ** 31 - 1;

const requireLayout: (condition: unknown) => asserts condition = (condition) =>
  requireValue(condition, 'MARL_VARIANT_LAYOUT');

/**
 * The bounds are inclusive. Size 0 accepts only an empty array, whatever the bounds, and
 * checkPearls uses that for multi.
 */
const isRing = (value: unknown, size: number, lowest: number, highest: number): value is number[] =>
  Array.isArray(value) && value.length === size && value.every((entry) => isInteger(entry, lowest, highest));

export function checkLayout(feature: 'circle' | 'pearl', mode: 'normal' | 'special', layout: unknown, award: Award) {
  requireLayout(isRecord(layout));
  if (feature === 'pearl') checkPearls(layout, mode, award);
  else if (mode === 'normal') checkSingleCircle(layout, award);
  else checkDoubleCircle(layout, award);
}

function checkSingleCircle({ type, single_info: info, double_info: other }: Fields, { basis, total }: Award): void {
  // The other kind's info must be absent, so type alone tells which one to read.
  requireLayout(type === 1 && isRecord(info) && other === undefined);
  const { cfg, multi, amount } = info;
  // The ring holds only integers in range and includes compares strictly, so finding multi there
  // also proves it a number: the text "6" fails.
  requireLayout(isRing(cfg, 6, 0, MAX_UINT) && cfg.includes(multi as number));
  // The bound matters later: messages.ts sends this amount as a number, and below 2 ** 32 that is
  // exact.
  requireLayout(Number(readUnits(amount)) === total && total <= MAX_UINT);
  requirePaid(basis, multi as number, total);
}

function checkDoubleCircle({ type, single_info: other, double_info: info }: Fields, { basis, total }: Award): void {
  requireLayout(type === 2 && isRecord(info) && other === undefined);
  const { cfg, info_1: inner, info_2: outer, multi, amount } = info;
  // The second ring may show entries down to -2, the first none below 0.
  requireLayout(isRecord(cfg) && isRing(cfg.cfg_1, 8, 0, MAX_INT) && isRing(cfg.cfg_2, 8, -2, MAX_INT));
  // A ring may show 0, but the multiplier that comes out must be at least 1.
  requireLayout(isRecord(inner) && inner.times === 0 && isInteger(inner.multi, 1) && cfg.cfg_1.includes(inner.multi));
  // Exactly one entry comes out of the second ring, and it must be positive although the ring
  // itself may hold negative ones.
  requireLayout(isRing(outer, 1, 1, MAX_INT) && cfg.cfg_2.includes(outer[0]!));
  requireLayout(isInteger(multi) && multi === inner.multi * outer[0]! && Number(readUnits(amount)) === total);
  requirePaid(basis, multi, total);
}

/**
 * BigInt keeps the product exact where a number would round.
 */
function requirePaid(basis: number, multi: number, total: number): void {
  requireValue(BigInt(basis) * BigInt(multi) === BigInt(total), 'MARL_VARIANT_BUDGET');
}

/**
 * The basis plays no part here: chips of 100, 200 and 300 need a total of 600, whatever the shot
 * cost.
 */
function checkPearls({ type, id, box: boxes }: Fields, mode: 'normal' | 'special', { total }: Award): void {
  const special = mode === 'special';
  requireLayout(type === (special ? 1 : 0) && Array.isArray(boxes) && boxes.length === (special ? 3 : 1));
  // One pearl may go without an id, but an id that is given must still be readable.
  if (special || id !== undefined) readWireId(id, 'MARL_VARIANT_UID');
  const chips = boxes.map((box: unknown) => {
    requireLayout(isRecord(box) && box.type === 1 && isRing(box.multi, 0, 0, 0));
    readWireId(box.id, 'MARL_VARIANT_UID');
    // Optional, and not counted in the sum below.
    requireLayout(box.drop_multi === undefined || isInteger(box.drop_multi, 1, MAX_UINT));
    return BigInt(readUnits(box.chips));
  });
  // Has to follow the map above, which proved each box a record, so reading its id cannot break.
  requireLayout(new Set(boxes.map((box: Fields) => box.id)).size === boxes.length);
  requireValue(chips.reduce((sum, part) => sum + part, 0n) === BigInt(total), 'MARL_VARIANT_BUDGET');
}
