import type { Rect } from '../../records/geometry';
import { CORVO_PLANE } from '../geometry';
import { FISH, MIRROR_CORVO_GAUSS_SYMBOL, MIRROR_CORVO_SCOPE_SYMBOLS, type CorvoSymbolId } from '../source/symbols';

const digits = (number: number, count: number) => String(number).padStart(count, '0');

/** Fish whose prizes it tells, so many a page. */
export const CORVO_HELP_FISH: readonly CorvoSymbolId[] = [
  ...FISH.map(({ id }) => id),
  MIRROR_CORVO_GAUSS_SYMBOL.id,
  ...MIRROR_CORVO_SCOPE_SYMBOLS.map(({ id }) => id),
];
export const CORVO_HELP_ROW = 3;

/** Pages of each tab of the help book. */
export const CORVO_HELP_PAGES: readonly number[] = [Math.ceil(CORVO_HELP_FISH.length / CORVO_HELP_ROW), 5, 2, 3, 6];

/** "img" 1 to 12 are background, line and tabs; "nu" 0 to 10 the digits and the slash; "btn" 1 closes, 2 turns a page. */
export const CORVO_HELP_PARTS = { img: [1, 12], nu: [0, 10], btn: [1, 2] } as const;

export const corvoHelpPart = (kind: keyof typeof CORVO_HELP_PARTS, number: number): string =>
  `page_${kind}_${digits(number, 3)}.png`;

export const corvoHelpPage = (tab: number, page: number): string => `page_${digits(tab, 2)}_${digits(page, 2)}.png`;

/** Tab buttons look different while their pages are shown. */
export const corvoHelpTab = (tab: number, isShown: boolean): string =>
  corvoHelpPart('img', 3 + 2 * tab + (isShown ? 0 : 1));

/** Where the book has its parts, on the game's own plane. The page's corner is its upper left one. */
export const CORVO_HELP_LAYOUT = {
  page: { x: 150, y: 420, width: 660, height: 330 },
  tabs: [199.5, 335, 471.7, 609, 743.7].map((x) => ({ x, y: 471.5 })),
  close: { x: 876.11, y: 482.817 },
  previous: { x: 110, y: 261.651 },
  next: { x: 850, y: 261.651 },
} as const;

interface Strip extends Rect {
  /** The part of the picture that is drawn out to fill it, in pixels. */
  readonly of: Rect;
}

/** Around the book lies what its ground shows at its edges, as far as the largest screen reaches. */
export function corvoHelpSurroundings(ground: { readonly width: number; readonly height: number }): readonly Strip[] {
  const [width, height] = [CORVO_PLANE.width, CORVO_PLANE.height];
  const column = { y: 0, width: 1, height: ground.height };
  const row = { x: 0, width: ground.width, height: 1 };
  return [
    { x: -width, y: 0, width, height, of: { ...column, x: 0 } },
    { x: width, y: 0, width, height, of: { ...column, x: ground.width - 1 } },
    { x: 0, y: -height, width, height, of: { ...row, y: 0 } },
    { x: 0, y: height, width, height, of: { ...row, y: ground.height - 1 } },
  ];
}
