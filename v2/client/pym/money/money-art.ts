/*
 * Loads and keeps, per pack, the fonts and pictures that wallets and win numbers are drawn with.
 * Loading is asynchronous and goes through a cache, while drawing reads that cache synchronously
 * and fails if the pack isn't there yet. So the load has to be awaited before anything is drawn.
 */
import { refuseLoss, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { packageAccess } from '../art';
import { PackageCache, type LoadFiles } from '../art/PackageCache';
import { failArt, PackFiles, sheetFiles, type PackFontPage } from '../art/pack-files';
import { findPymGame } from '../games';

/** What a pack's money is shown with. */
export interface MoneyArt {
  readonly fonts: ReadonlyMap<string, PackFontPage>;
  readonly board: Texture;
  /** Some packs have none. */
  readonly coin: Texture | undefined;
}

const BOARD = 'Battle_UI_Credit_Board_png';
const COIN = 'Battle_UI_BoardCoin_png';
/**
 * What each loaded font must be able to write: digits, the decimal point and the plus sign before
 * a win.
 */
const GLYPHS = '0123456789.+';
export const WALLET_FONT = 'Battle_UI_Credit_Board_FNT';

const cache = new PackageCache(readArt);

/** Loads what wallets and wins of a pack are drawn with. */
export const loadPymMoneyView = async (pack: number): Promise<void> => void (await cache.load(pack));

export const moneyArt = (pack: number): MoneyArt => cache.get(pack) ?? fail('PYM_MONEY_NOT_LOADED');

async function readArt(pack: number, load: LoadFiles): Promise<MoneyArt> {
  const meta = await packageAccess().meta(pack);
  const files = new PackFiles(meta, 'PYM_MONEY_RESOURCE_MISSING');
  const { own, other, shots } = findPymGame(pack)?.money.fonts ?? fail('PYM_MONEY_NOT_LOADED');
  const names = [WALLET_FONT, own, other];
  // Not every pack has it.
  if (shots && Object.hasOwn(meta.resources, `${shots}_fnt`)) names.push(shots);
  // The coin is asked for along with the board, but only a missing board or font fails the load
  // below.
  const failed = await load([
    ...names.flatMap((name) => files.fontFiles(name)),
    ...sheetFiles(files.sheets([BOARD, COIN])),
  ]);
  refuseLoss(failed);
  return {
    fonts: new Map(
      names.map((name) => [name, wholeFont(name, files.font(name) ?? failArt('PYM_MONEY_FONT_MISSING', failed))]),
    ),
    board: files.picture(BOARD)?.texture ?? failArt('PYM_MONEY_BOARD_MISSING', failed),
    coin: files.picture(COIN)?.texture,
  };
}

function wholeFont(name: string, font: PackFontPage): PackFontPage {
  // Checked while loading, so an incomplete font is found here and not in the middle of a game
  // when a number needs the glyph.
  for (const glyph of GLYPHS) if (!font.frames[glyph]) fail(`PYM_MONEY_GLYPH_MISSING ${name}:${glyph}`);
  return font;
}
