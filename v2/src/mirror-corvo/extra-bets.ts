/** What a stake may be of the bet. */
export type ExtraBetMode = 1 | 1.5 | 3 | 6;

export const EXTRA_BET_MODES: readonly ExtraBetMode[] = [1, 1.5, 3, 6];

/** The smallest fish, which a mode's shots pass by. */
export const PASSED_FISH: Readonly<Record<ExtraBetMode, readonly number[]>> = {
  1: [],
  1.5: [],
  3: [1, 2],
  6: [1, 2, 3, 4, 5],
};

/** The game tells the modes by the type of the bullet. */
const MODES: ReadonlyMap<unknown, ExtraBetMode> = new Map<unknown, ExtraBetMode>([
  ['0', 1],
  ['1', 1],
  ['2', 1.5],
  ['8', 3],
  ['5', 6],
]);

const CODES: ReadonlyMap<unknown, string> = new Map<unknown, string>([
  [1.5, '2'],
  [3, '8'],
  [6, '5'],
]);

export const isExtraBetMode = (value: unknown): value is ExtraBetMode =>
  (EXTRA_BET_MODES as readonly unknown[]).includes(value);

export const extraBetMode = (code: unknown): ExtraBetMode | undefined => MODES.get(String(code));

export const extraBetCode = (mode: unknown): string => CODES.get(mode) ?? '1';
