import { fail } from '../primitives';
import type { Mirror7011Point } from './records';

/** How coins are thrown for a prize of so many times the bet. */
export interface Mirror7011CoinStyle {
  /** "from~to". */
  readonly odds: string;
  readonly count: number;
  readonly height: number;
  /** From the middle to where they land. */
  readonly distance: number;
  /** Seconds. */
  readonly flingTime?: number;
}

const MOST_COINS = 30;

const highest = ({ odds }: Mirror7011CoinStyle): number => Number.parseFloat(odds.split('~')[1] ?? '');

/** The row for a prize; one above all ranges is paid as the last. */
export function mirror7011CoinStyle<Style extends Mirror7011CoinStyle>(rows: readonly Style[], odds: number): Style {
  const row = rows.find((each) => highest(each) >= odds) ?? rows.at(-1);
  const isSound =
    row &&
    Number.isFinite(odds) &&
    odds >= 0 &&
    Number.isInteger(row.count) &&
    row.count >= 1 &&
    row.count <= MOST_COINS &&
    Number.isFinite(row.height) &&
    row.height > 0 &&
    Number.isFinite(row.distance) &&
    row.distance >= 0;
  return isSound ? row : fail('MIRROR7011_FIRECRACKER_COIN_STYLE');
}

/** Coins land on a ring. */
export function mirror7011CoinLanding(
  { x, z }: Readonly<Mirror7011Point>,
  index: number,
  { count, distance }: Pick<Mirror7011CoinStyle, 'count' | 'distance'>,
): Mirror7011Point {
  const angle = (Math.PI * 2 * index) / count;
  return { x: x + Math.cos(angle) * distance, y: 0, z: z + Math.sin(angle) * distance };
}

/** Where a coin is at a share of its flight from the ground to the ground. */
export function mirror7011CoinArc(
  start: Readonly<Mirror7011Point>,
  end: Readonly<Mirror7011Point>,
  height: number,
  t: number,
): Mirror7011Point {
  const share = Math.min(1, Math.max(0, t));
  return {
    x: start.x + (end.x - start.x) * share,
    y: 4 * height * share * (1 - share),
    z: start.z + (end.z - start.z) * share,
  };
}

const VOICES: Readonly<Record<number, number>> = { 3: 2003, 7: 2004, 10: 2005, 15: 2006 };

/** The voice that calls out a multiplier. */
export const mirror7011CriticalVoice = (multiplier: number): number | undefined => VOICES[multiplier];

/** Around its middle, y upwards, from the middle of the screen. */
export interface Mirror7011ScoreArea {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** How large the board of a critical hit is seen: the winner's own, and another's. The lucky bag is as large as the first. */
export const MIRROR7011_CRITICAL_SIZE = {
  own: { width: 290, height: 290 },
  other: { width: 150, height: 150 },
} as const;

const GAP = 8;
const RINGS = 5;

/** Finds a place for a score near its anchor that covers none of the others. Where there is none it lies over them. */
export function mirror7011PlaceHammerScore(
  anchor: { readonly x: number; readonly y: number },
  { width, height }: { readonly width: number; readonly height: number },
  occupied: readonly Mirror7011ScoreArea[],
  bounds = { width: 1564, height: 640 },
): Mirror7011ScoreArea {
  const within = (at: number, room: number) => Math.max(-room, Math.min(room, at));
  const candidate = (dx: number, dy: number): Mirror7011ScoreArea => ({
    x: within(anchor.x + dx, (bounds.width - width) / 2),
    y: within(anchor.y + dy, (bounds.height - height) / 2),
    width,
    height,
  });
  const fits = (area: Mirror7011ScoreArea) =>
    occupied.every(
      (other) =>
        Math.abs(area.x - other.x) >= (width + other.width + GAP) / 2 ||
        Math.abs(area.y - other.y) >= (height + other.height + GAP) / 2,
    );
  const [across, down] = [width + GAP, height + GAP];
  const first = candidate(0, 0);
  if (fits(first)) return first;
  for (let ring = 1; ring <= RINGS; ring++) {
    const offsets = [
      [0, ring * down],
      [0, -ring * down],
      [ring * across, 0],
      [-ring * across, 0],
      [ring * across, down],
      [-ring * across, -down],
    ] as const;
    for (const [dx, dy] of offsets) {
      const area = candidate(dx, dy);
      if (fits(area)) return area;
    }
  }
  return first;
}
