import { sourcePack } from '../numeric/source-packs';
import type { SourcePackId } from '../records/source-pack';

/** Width and height of a help picture, in the help's own 960x540 plane. Pictures are stored whole, never trimmed. */
export type HelpSize = readonly [w: number, h: number];

/** Kinds of fish on a page of the pay table. */
export const KINDS_A_PAGE = 4;

const SHELL = {
  GP_Mask_png: [8, 8],
  Battle_Help_Board_png: [920, 520],
  Battle_Help_BTN01_png: [52, 52],
  Battle_Help_Menu_BTN01_png: [190, 60],
  Battle_Help_Menu_BTN02_png: [190, 60],
  // The arrow itself is narrow: its inner half only makes it easy to touch.
  Battle_Help_BTN_png: [54, 96],
  Battle_Help_Item01_png: [24, 24],
  Battle_Help_Item_png: [24, 24],
  Battle_Help_Info1_cn_png: [690, 490],
  Battle_Help_Info2_cn_png: [690, 490],
  Battle_Help_Info3_cn_png: [690, 490],
} as const satisfies Record<string, HelpSize>;

/** Numbers that the pages of a pay table leave out. */
const SKIPPED: Readonly<Record<SourcePackId, readonly number[]>> = { 7001: [6], 7003: [], 7004: [] };

/** Names of the pay table's pages in order. */
export function payTablePages(pack: SourcePackId): string[] {
  const skipped = SKIPPED[pack];
  const pages = Math.ceil(sourcePack(pack).symbols.length / KINDS_A_PAGE);
  const numbers = Array.from({ length: pages + skipped.length }, (_, i) => i + 1);
  return numbers.filter((number) => !skipped.includes(number)).map((number) => `Battle_Help_PayTable${number}_png`);
}

const FEATURES = {
  7001: {
    Battle_Help_GameFeature7_01_png: [190, 230],
    Battle_Help_GameFeature7_02_png: [190, 230],
    Battle_Help_GameFeature1_01_7001_png: [190, 190],
    Battle_Help_GameFeature1_02_7001_png: [190, 190],
    Battle_Help_GameFeature4_01_png: [200, 200],
    Battle_Help_GameFeature3_01_png: [250, 200],
    Battle_Help_GameFeature3_02_png: [250, 200],
    Battle_Help_GameFeature3_03_png: [450, 200],
  },
  7003: {
    Battle_Help_GameFeature1_png: [190, 230],
    Battle_Help_GameFeature2_png: [190, 230],
    Battle_Help_GameFeature3_png: [190, 230],
    Battle_Help_GameFeature4_png: [250, 200],
    Battle_Help_GameFeature5_png: [250, 200],
    Battle_Help_GameFeature6_png: [250, 200],
    Battle_Help_GameFeature7_png: [250, 200],
    Battle_Help_GameFeature8_png: [250, 200],
    Battle_Help_GameFeature9_png: [250, 200],
  },
  7004: {
    Battle_Help_GameFeature1_png: [190, 230],
    Battle_Help_GameFeature2_png: [190, 230],
    Battle_Help_GameFeature3_png: [450, 200],
    Battle_Help_GameFeature4_png: [250, 200],
    Battle_Help_GameFeature5_png: [250, 200],
    Battle_Help_GameFeature6_png: [250, 200],
    Battle_Help_GameFeature7_png: [250, 200],
  },
} as const satisfies Record<SourcePackId, Record<string, HelpSize>>;

/** The pictures of a game's pages about cannons and features. */
export type FeaturePicture<Pack extends SourcePackId> = string & keyof (typeof FEATURES)[Pack];

/** Every picture of a game's help with its size. */
export const helpFrames = (pack: SourcePackId): Readonly<Record<string, HelpSize>> => ({
  ...SHELL,
  // The first page isn't centred by the help, so its picture brings margins along.
  ...Object.fromEntries(payTablePages(pack).map((name, i) => [name, i === 0 ? [690, 362] : [560, 350]])),
  ...FEATURES[pack],
});
