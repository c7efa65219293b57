import type { Point, Rect } from '../../../../../engine/index';

/** Left and right, top and bottom of something on the screen. */
export interface Box {
  readonly minX: number;
  readonly maxX: number;
  readonly minY: number;
  readonly maxY: number;
}

/** Where and how large a game shows what belongs to the seats. */
export interface SeatHud {
  /** Purses by the sea's side, and their heights below and above; y upwards. */
  readonly wallet: {
    readonly left: number;
    readonly right: number;
    readonly bottom: number;
    readonly top: number;
    readonly scale: number;
    /** Purses stand close beside their cannons. */
    readonly isBesideCannon?: true;
  };
  /** Less and more, beside a left and beside a right seat. */
  readonly bets: {
    readonly left: readonly [number, number];
    readonly right: readonly [number, number];
    readonly y: number;
    readonly scale: number;
  };
  readonly fonts: { readonly balance: number; readonly name: number; readonly bet: number; readonly betColor: string };
}

export const CREAM = '#fff4d0';

/** Purses and buttons stand so far out of the sea, in the margins that wide screens show. */
const OUT = { x: 240, y: 48 };
const GAP = { wallet: 12, ravik: 8 };
/** A purse that would show less of itself than this goes to the cannon's other side. */
const LEAST_SHARE = 0.65;

export const isRightSeat = (displaySeat: number): boolean => displaySeat % 2 === 1;
export const isUpperSeat = (displaySeat: number): boolean => displaySeat >= 2;

/** Where a seat's purse would stand if there were room everywhere. */
export function walletDock({ wallet }: SeatHud, displaySeat: number): Point {
  const { left, right, bottom, top } = wallet;
  return {
    x: isRightSeat(displaySeat) ? right + OUT.x : left - OUT.x,
    y: isUpperSeat(displaySeat) ? top + OUT.y : bottom - OUT.y,
  };
}

export function betDocks({ bets }: SeatHud, displaySeat: number): Point[] {
  const { left, right, y } = bets;
  const isRight = isRightSeat(displaySeat);
  return (isRight ? right : left).map((x) => ({ x: x + (isRight ? OUT.x : -OUT.x), y: y - OUT.y }));
}

/** A rectangle of a node that stands at a point, scaled about it. Mirrored ones count the same. */
export function scaledBounds({ x, y, width, height }: Rect, at: Point, scaleX: number, scaleY: number): Box {
  const [one, other] = [at.y + y * scaleY, at.y + (y + height) * scaleY];
  const [minY, maxY] = one < other ? [one, other] : [other, one];
  return { minX: at.x + x * scaleX, maxX: at.x + (x + width) * scaleX, minY, maxY };
}

export const boxOf = ({ x, y, width, height }: Rect): Box => ({ minX: x, maxX: x + width, minY: y, maxY: y + height });

export const around = ({ x, y }: Point, reach: number): Box => ({
  minX: x - reach,
  maxX: x + reach,
  minY: y - reach,
  maxY: y + reach,
});

export const joined = (boxes: readonly Box[]): Box => ({
  minX: Math.min(...boxes.map(({ minX }) => minX)),
  maxX: Math.max(...boxes.map(({ maxX }) => maxX)),
  minY: Math.min(...boxes.map(({ minY }) => minY)),
  maxY: Math.max(...boxes.map(({ maxY }) => maxY)),
});

export const moved = ({ minX, maxX, minY, maxY }: Box, { x, y }: Point): Box => ({
  minX: minX + x,
  maxX: maxX + x,
  minY: minY + y,
  maxY: maxY + y,
});

/** What brings a box into an area. Of one that is too large the left and upper edges are kept inside. */
export function mirrorMarlUiClampDelta(box: Box, area: Box): Point {
  const shift = (min: number, max: number, from: number, to: number) => Math.max(from - min, Math.min(0, to - max));
  return {
    x: shift(box.minX, box.maxX, area.minX, area.maxX),
    y: shift(box.minY, box.maxY, area.minY, area.maxY),
  };
}

/**
 * Where less and more stand: at both sides of the cannon, or in a row beside it where the screen ends at the cannon. There
 * they would cover the bet.
 */
export function betPlaces(
  docks: readonly Point[],
  button: Rect,
  scale: number,
  safe: Box,
  cannon: Pick<Box, 'minX' | 'maxX'>,
): Point[] {
  const { x, y } = mirrorMarlUiClampDelta(joined(docks.map((dock) => scaledBounds(button, dock, scale, scale))), safe);
  if (x === 0) return docks.map((dock) => ({ x: dock.x, y: dock.y + y }));
  const width = button.width * scale;
  const from = x > 0 ? cannon.maxX : cannon.minX - docks.length * width;
  return docks.map((dock, i) => ({ x: from + (i + 0.5) * width, y: dock.y + y }));
}

/** How far a purse moves from its dock so that it lies in the safe area and on nothing that belongs to a seat. */
export function walletShift(
  box: Box,
  safe: Box,
  blockers: readonly Box[],
  isUpper: boolean,
  worldScale: number,
): Point {
  const { x, y } = mirrorMarlUiClampDelta(box, safe);
  if (x === 0) return { x, y };
  const at = moved(box, { x, y });
  const middle = (safe.minY + safe.maxY) / 2;
  const gap = GAP.wallet * worldScale;
  const steps = blockers
    .filter(({ minX, maxX, minY, maxY }) => {
      const isSameHalf = (minY + maxY) / 2 < middle === isUpper;
      return isSameHalf && minX < at.maxX && maxX > at.minX;
    })
    .map((blocker) => (isUpper ? blocker.maxY + gap - at.minY : at.maxY + gap - blocker.minY));
  const away = Math.max(0, ...steps) * (isUpper ? 1 : -1);
  return { x, y: y + away + mirrorMarlUiClampDelta(moved(at, { x: 0, y: away }), safe).y };
}

/** Where a purse stands close beside its cannon, and how large. */
export function ravikWallet(
  bounds: Rect,
  dock: Point,
  displaySeat: number,
  safe: Box,
  cannon: Pick<Box, 'minX' | 'maxX'>,
  { world, purse }: { readonly world: number; readonly purse: number },
): Point & { readonly size: number } {
  const gap = GAP.ravik * world;
  const scale = purse * world;
  const [left, right] = [cannon.minX - gap, cannon.maxX + gap];
  const isRight = isRightSeat(displaySeat);
  const outward = isRight ? safe.maxX - right : left - safe.minX;
  const goesRight = outward >= LEAST_SHARE * bounds.width * scale === isRight;
  const row = goesRight ? { ...safe, minX: Math.max(safe.minX, right) } : { ...safe, maxX: Math.min(safe.maxX, left) };
  const size = Math.min(
    scale,
    Math.max(1, row.maxX - row.minX) / bounds.width,
    (safe.maxY - safe.minY) / bounds.height,
  );
  const flip = isUpperSeat(displaySeat) ? -1 : 1;
  const { x, y } = mirrorMarlUiClampDelta(scaledBounds(bounds, dock, size, flip * size), row);
  return { x: dock.x + x, y: dock.y + y, size };
}
