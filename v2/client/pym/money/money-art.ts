import { assets, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { packageAccess, type PymFrame, type PymPackMeta } from '../art';
import { crop } from '../art/crops';
import { PackageCache } from '../art/PackageCache';
import { PYM_MONEY_SOURCE } from './PymMoneySource';

export interface MoneyFont {
  readonly frames: Readonly<Record<string, PymFrame | undefined>>;
  readonly page: Texture;
}

/** What a pack's money is shown with. */
export interface MoneyArt {
  readonly fonts: ReadonlyMap<string, MoneyFont>;
  readonly board: Texture;
  /** Some packs have none. */
  readonly coin: Texture | undefined;
}

const BOARD = 'Battle_UI_Credit_Board_png';
const COIN = 'Battle_UI_BoardCoin_png';
const GLYPHS = '0123456789.+';
/** Counts the free shots that 7003 grants, in packs that have it. */
const BULLET_FONT = 'Battle_BazookaGun_FNT';

const cache = new PackageCache(readArt);

/** Loads what wallets and wins of a pack are drawn with. */
export const loadPymMoneyView = async (pack: number): Promise<void> => void (await cache.load(pack));

export const moneyArt = (pack: number): MoneyArt => cache.get(pack) ?? fail('PYM_MONEY_NOT_LOADED');

async function readArt(pack: number): Promise<MoneyArt> {
  const meta = await packageAccess().meta(pack);
  const { wallet, own, other } = PYM_MONEY_SOURCE.get(pack) ?? fail('PYM_MONEY_NOT_LOADED');
  const names = [wallet, own, other];
  if (pack === 7003 && Object.hasOwn(meta.resources, `${BULLET_FONT}_fnt`)) names.push(BULLET_FONT);
  const sheets = meta.sheets.filter(({ keys }) => keys.includes(BOARD) || keys.includes(COIN));
  await assets.load([
    ...names.flatMap((name) => [urlIn(meta, `${name}_png`), fontFile(meta, name)]),
    ...sheets.flatMap(({ json, png }) => [json, png]),
  ]);
  return {
    fonts: new Map(names.map((name) => [name, openFont(meta, name)])),
    board: findPicture(sheets, BOARD) ?? fail('PYM_MONEY_BOARD_MISSING'),
    coin: findPicture(sheets, COIN),
  };
}

const urlIn = ({ resources }: PymPackMeta, name: string): string =>
  Object.hasOwn(resources, name) ? resources[name]! : fail(`PYM_MONEY_RESOURCE_MISSING ${name}`);

/** Fonts are JSON, whatever their extension says. */
const fontFile = (meta: PymPackMeta, name: string) => ({ url: urlIn(meta, `${name}_fnt`), kind: 'json' as const });

function openFont(meta: PymPackMeta, name: string): MoneyFont {
  const file = assets.json<Pick<MoneyFont, 'frames'>>(fontFile(meta, name).url);
  const page = assets.texture(urlIn(meta, `${name}_png`));
  if (!file || !page) fail('PYM_MONEY_FONT_MISSING');
  for (const glyph of GLYPHS) if (!file.frames[glyph]) fail(`PYM_MONEY_GLYPH_MISSING ${name}:${glyph}`);
  return { frames: file.frames, page };
}

function findPicture(sheets: PymPackMeta['sheets'], name: string): Texture | undefined {
  for (const { json, png } of sheets) {
    const frame = assets.json<Pick<MoneyFont, 'frames'>>(json)?.frames[name];
    const sheet = assets.texture(png);
    if (frame && sheet) return crop(sheet, frame.x, frame.y, frame.w, frame.h);
  }
  return undefined;
}
