import { DRAGON7001_SOURCE } from '../../../src/numeric/source-packs';
import type { SymbolArt } from '../../../src/records/source-pack';
import type { PymPackMeta } from './pack-meta';
import { ownSymbol } from './pack-symbols';

/** What a room loads of its pack, all of which has to be there. */
export interface PackSelection {
  readonly fonts: readonly string[];
  skeletons(meta: PymPackMeta): string[];
  /** The files beside the fonts. */
  files(meta: PymPackMeta): string[];
}

/** The skeletons or movies of the pack's fish. A season's name stands for each look that the pack has. */
function fishFiles({ resources, tables }: PymPackMeta, type: SymbolArt['type'], ending: string): string[] {
  const names = DRAGON7001_SOURCE.symbols.flatMap((symbol) => {
    const { art } = ownSymbol(tables, symbol);
    if (art.type !== type) return [];
    const name = art.type === 'dragonbones' ? art.config.dragonBonesName : art.config.jsonName;
    const [before, after] = name.split('{1}');
    const looks = Object.keys(resources).filter((each) =>
      after === undefined ? each === name + ending : each.startsWith(before!) && each.endsWith(after + ending),
    );
    return looks.map((each) => each.slice(0, -ending.length));
  });
  return [...new Set(names)];
}

const SKELETONS: readonly string[] = [
  'Bonus_Medal',
  'Bonus_Symbol_103',
  'Bonus_Symbol_103_Wheel_Board',
  'FishGun',
  'Fish_GunSpecial@base',
  'Battle_UI_ExGun_BTN',
  'Battle_UI',
  'Critical_Medal',
  'WinMedal',
  'Times_Blast',
  'Symbol_104_Info',
];

const MOVIES = ['BattleMC_mc', 'PreloadMC_mc'];

const FONTS: readonly string[] = [
  'Bonus_Symbol_103_CreditEnd_FNT',
  'Bonus_Symbol_103_WheelBoard_01_FNT',
  'Bonus_Symbol_103_WheelBoard_02_FNT',
  'Bonus_Symbol_103_Add_FNT',
  'Bonus_Symbol_103_Xer_L1_FNT',
  'Bonus_Symbol_103_Xer_L2_FNT',
  'Battle_Critical_FNT_3X',
  'Battle_Critical_FNT_7X',
  'Battle_Critical_FNT_10X',
  'Battle_BigWinMedal_FNT',
  'Battle_WinMedal_FNT',
  'Battle_UI_Room_BetRange_FNT',
  'Battle_UI_Extragun_FNT',
  'Battle_Symbol_200_FreeBullet_FNT',
];

const PREFIXES = [
  'Battle_BG',
  'Bonus_Symbol_103',
  'Battle_Symbol_101',
  'Battle_Symbol_102',
  'Partical_',
  // The controls read it by themselves; from here it comes while the player still chooses his tier.
  'AimAutoBTN_',
];

/** Sheets are loaded for the sake of these images. */
const IMAGES = [
  /Battle_BG_\d+@base/,
  /Battle_Symbol_101_(?:Net|sails)/,
  /Partical_Smoke/,
  /Medals_Symbol_10[0-2]_cn/,
  /BazookaBoard_cn/,
  /BossMSG/,
  /Game_Table_BG/,
  /Battle_UI_Room0[123]_FNT_cn/,
  /GP_(?:TST|Mask)/,
  /Battle_Aim_png/,
  /Critical/,
  /Extra[gG]un/,
  /Bonus_Symbol_103/,
  /CreditEnd_MSG/,
  /UI_PromoteBoard_Close_BTN/,
];

/** The frost cannons wear the season's look, where the pack has one. Their shots don't. */
function seasonal({ holiday = 'base', resources }: PymPackMeta): string[] {
  const name = `Fish_GunSpecial@${holiday}`;
  return !SKELETONS.includes(name) && Object.hasOwn(resources, `${name}_ske_json`) ? [name] : [];
}

const skeletons = (meta: PymPackMeta): string[] => [
  ...fishFiles(meta, 'dragonbones', '_ske_json'),
  ...SKELETONS,
  ...seasonal(meta),
];

function files(meta: PymPackMeta): string[] {
  const { resources, sheets } = meta;
  const files = [...skeletons(meta), ...fishFiles(meta, 'movieclip', '_json'), ...MOVIES];
  const prefixes = [...files.map((name) => `${name}_`), ...PREFIXES];
  const named = Object.entries(resources)
    .filter(([name]) => name.includes('FNT') || prefixes.some((prefix) => name.startsWith(prefix)))
    .map(([, url]) => url);
  const sheeted = sheets
    .filter(({ keys }) => keys.some((key) => IMAGES.some((image) => image.test(key))))
    .flatMap(({ json, png }) => [json, png]);
  // Bitmap fonts are read apart, and sounds when they are played.
  return [...named, ...sheeted].filter((url) => url && !/\.(?:fnt|mp3)$/.test(url));
}

export const SELECTION_7001: PackSelection = { fonts: FONTS, skeletons, files };
