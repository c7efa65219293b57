import { isInteger } from '../../../../src/primitives';
import type { CellLayout } from './cells';

export interface AutoFishRequest {
  /** "results" while automatic fishing runs. */
  readonly mode: 'select' | 'results';
  /** The kinds of fish of the game, and how much of a bet each pays. */
  readonly catalog: readonly { readonly fishId: number; readonly rate: number }[];
  /** Chosen at the last start. */
  readonly last: readonly number[];
  /** Chosen now. */
  readonly initial: readonly number[];
  readonly results: readonly AutoFishResult[];
  /** The panel is busy until it ends, and stays open if it fails. */
  onStart(fishIds: readonly number[]): Promise<void>;
  onStop(): void;
  onError(error: unknown): void;
}

export interface AutoFishResult {
  readonly fishId: number;
  readonly count: number;
  /** Coin text. */
  readonly total: string;
}

export type CatalogRow = AutoFishRequest['catalog'][number];

/** How a game's panel lists its fish. */
export interface AutoFishStyle {
  /** The room that the panel needs, and how large it is at most. */
  readonly board: { readonly width: number; readonly height: number; readonly scale: number };
  /** The fish that are chosen; without `candidates` all of them, with marks on the chosen ones. */
  readonly selection: CellLayout;
  /** The strip of those that aren't chosen yet. */
  readonly candidates?: CellLayout;
  /** What has been caught. */
  readonly results: CellLayout;
  /** Where the words before the numbers of a result end, and how far below the middle its total stands. */
  readonly resultTexts: { readonly x: number; readonly totalY?: number };
  /** In which order fish are listed. */
  readonly order: (one: CatalogRow, other: CatalogRow) => number;
  /** They are hunted in that order too, and not in that in which they were chosen. */
  readonly huntsInOrder?: true;
  /** Rare fish that can be chosen beside the ordinary ones, and whose pictures they have. */
  readonly rare?: Readonly<Record<number, number>>;
}

/** Larger fish are caught by hand. */
const LAST_ORDINARY = 25;

/** What players can choose from, in the order in which each game lists it. */
export function choosable({ rare = {}, order }: AutoFishStyle, catalog: readonly CatalogRow[]): CatalogRow[] {
  const isListed = (id: number) => id <= LAST_ORDINARY || id in rare;
  const rows = catalog.filter(
    ({ fishId, rate }) => isInteger(fishId, 1) && isListed(fishId) && Number.isFinite(rate) && rate > 0,
  );
  // Several of the authority's fish may look alike: the player chooses by what he sees.
  const isFirst = ({ fishId }: CatalogRow, at: number) => rows.findIndex((row) => row.fishId === fishId) === at;
  return rows.filter(isFirst).sort(order);
}

/** The name of a fish's picture. */
export const iconName = ({ rare }: AutoFishStyle, fishId: number): string => String(rare?.[fishId] ?? fishId);
