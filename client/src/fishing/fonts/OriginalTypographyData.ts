/** A font of drawn digits. */
export interface OriginalFont {
  /**
   * What the asset loader is asked for; labels with the same font share it by this url.
   */
  readonly url: string;
  /** Where the font comes from. */
  readonly source: string;
  readonly uuid: string;
  readonly size: number;
  /**
   * Equal to `size` unless given; `gold2` alone differs, with 28 for a size of 30.
   */
  readonly lineHeight: number;
  /** Code points that it can draw. */
  readonly glyphs: readonly number[];
}

const DIGITS = '0123456789';

/**
 * The key is passed as text because the file is named after it: `vip` gives
 * `fishing/typography/vip.fnt`. It has to match the property's name in the table below.
 */
function font(
  key: string,
  source: string,
  uuid: string,
  characters: string,
  size = 32,
  lineHeight = size,
): OriginalFont {
  // Split by code point and sorted upwards: the digits with a plus become 43, then 48 to 57. The
  // lookup in originalFontSupports doesn't depend on the order.
  const glyphs = Array.from(characters, (character) => character.codePointAt(0)!).sort((a, b) => a - b);
  return { url: `fishing/typography/${key}.fnt`, source: `res/images/${source}.fnt`, uuid, size, lineHeight, glyphs };
}

/**
 * The characters listed here decide, before anything is loaded, whether a text may use the font.
 * One that is listed must therefore be in the .fnt file as well, and one that is left out sends
 * the whole text back to plain letters. `satisfies` checks the entries but keeps their exact
 * names, which the key type below is made of.
 */
export const ORIGINAL_FONTS = {
  common: font('common', 'game/ui/comon_num', 'df157d20-db08-4d3d-9024-ed8cd4f707be', `${DIGITS}+-/x`),
  commonHome: font('commonHome', 'home/home/comon_num', '96f3728a-305a-4413-90a5-0fb5d7c560ef', `${DIGITS}+-/x`),
  gold: font('gold', 'game/ui/score_gold', '21f484e3-bcf9-4c22-b285-8290c36df84f', `${DIGITS}+`),
  silver: font('silver', 'game/ui/score_silver', '4ef0d909-8558-460d-89de-84efc4d62cbc', `${DIGITS}+`),
  level: font('level', 'game/ui/leveup', 'c67880f7-a811-4115-9883-9a8e9e2d2af2', DIGITS),
  charm: font('charm', 'game/ui/meilizi', 'd9a5f23f-cfd8-4b20-8eb5-2e0fc8b775ad', `${DIGITS}+-`, 26),
  power: font('power', 'game/ui/beilv', 'a7db2221-27aa-425f-a2fe-5041e339865e', DIGITS),
  goddess: font('goddess', 'game/ui/nvshen', '1c6506ce-87cc-4001-ab0e-28ae57aa9da3', DIGITS, 26),
  gold2: font('gold2', 'game/ui/jinse2', 'e264982e-24a6-4994-af64-04787c28e0ae', DIGITS, 30, 28),
  rank: font('rank', 'common/rank/rank', 'c00c8d13-b4b4-49c0-9fc4-508c3f22cee4', `${DIGITS} `),
  vip: font('vip', 'game/ui/vip2', '75730707-47e4-413c-9497-5e365c1d67aa', DIGITS),
  alarm: font('alarm', 'game/alarm/mini_jiejinbi', '7744d8a6-a122-4d5a-afc2-2d04bda57816', DIGITS, 36),
} satisfies Record<string, OriginalFont>;

/**
 * Grows with the table, so a label can't name a font that isn't there.
 */
export type OriginalFontKey = keyof typeof ORIGINAL_FONTS;

/** How a panel's label was set. Ours take the font alone from it; the rest belongs to the record, and their size to the hall's look. */
export interface OriginalLabelFont {
  /**
   * Arial stands for plain letters: such a label has its drawn font taken away and any pending
   * request forgotten.
   */
  readonly font: OriginalFontKey | 'Arial';
  readonly wrap: boolean;
  readonly size: number;
  readonly line: number;
  /** 0 none, 1 cut off, 2 shrunk to the box, 3 the box grows with the text. */
  readonly overflow: 0 | 1 | 2 | 3;
}

/**
 * By node id. A node that isn't listed is treated as Arial by applyOriginalLabelFont.
 */
type Labels = Readonly<Record<number, OriginalLabelFont>>;

/**
 * Gives one setting to a group of nodes. A panel merges its groups by spreading, so a node named
 * in two groups would keep the last one's setting.
 */
function labels(
  nodes: readonly number[],
  size: number,
  line: number,
  overflow: OriginalLabelFont['overflow'],
  wrap = false,
  face: OriginalLabelFont['font'] = 'Arial',
): Labels {
  return Object.fromEntries(nodes.map((node) => [node, { font: face, wrap, size, line, overflow }]));
}

/** The usual settings: one free line, one line in a box, lines in a box, and a text of any length. */
const free = (...nodes: number[]) => labels(nodes, 22, 24, 0);
/**
 * Shrinks to its box like `lines`, but doesn't wrap: a long text gets smaller instead of going on
 * below.
 */
const boxed = (...nodes: number[]) => labels(nodes, 24, 26, 2);
const lines = (...nodes: number[]) => labels(nodes, 20, 24, 2, true);
/**
 * Wraps and lets the box grow, so no length of text makes it smaller.
 */
const essay = (...nodes: number[]) => labels(nodes, 20, 26, 3, true);

/** By panel and by the node that carries the label. */
export const ORIGINAL_LABEL_FONTS: Readonly<Record<string, Labels>> = {
  hallHome: {},
  hallMain: { ...boxed(130, 254), ...labels([126], 40, 40, 2, true), ...labels([205], 16, 18, 3, true) },
  hallSelect: boxed(5, 9, 16, 33, 44, 48, 55, 72, 83, 87, 94, 111, 122, 126, 133, 150),
  hallTop: { ...labels([11], 22, 24, 2, false, 'charm'), ...labels([33], 22, 24, 2), ...labels([46, 63], 30, 32, 2) },
  hallShop: lines(113),
  hallTasks: {},
  hallBag: {
    ...free(29, 32, 36, 39, 42, 45, 50, 59, 67, 115),
    ...essay(25),
    ...labels([86], 22, 32, 0, false, 'common'),
  },
  powerUpgrade: { ...lines(42, 53, 71, 77, 81, 99, 114, 121, 124, 128), ...essay(49) },
  powerForge: {
    ...lines(87, 99, 103, 121, 128, 132, 147, 150),
    ...labels([15, 31, 47, 63], 24, 20, 2, true, 'commonHome'),
    ...labels([144], 20, 20, 2, true, 'commonHome'),
    ...labels([171, 183], 26, 26, 0, false, 'charm'),
  },
  mode_goddess: {
    ...lines(99, 104, 129, 133, 135, 137, 144, 152, 159, 169, 211, 218, 220),
    ...labels([156], 25, 25, 1),
    ...essay(200),
  },
  mode_defense: free(66, 69, 71, 83, 85, 89, 112, 117),
  mode_aquarium: free(17, 32, 36, 48, 70, 74, 78),
  mode_match: {
    ...free(10, 27, 50, 54, 60, 64, 70, 74, 182, 198, 205, 232),
    ...free(245, 251, 255, 261, 265, 271, 275, 338, 362, 376, 389, 402),
    ...essay(186, 233, 298),
  },
  mode_matchBattle: {
    ...free(39, 42, 51, 60, 66, 82, 89, 98, 106, 156, 186, 189, 192, 222, 225, 228),
    ...labels([69, 75], 24, 32, 0, false, 'common'),
  },
  mode_match1v1: {
    ...free(39, 42, 51, 60, 66, 85, 93, 139, 169, 172, 175, 205, 208, 211),
    ...labels([69, 75], 24, 32, 0, false, 'common'),
  },
  mode_matchRules: lines(14, 34, 42),
  mode_seasonRewards: lines(15, 18),
  mode_godRewards: { ...free(23, 26, 29, 63), ...labels([76, 87, 98], 24, 32, 0, false, 'commonHome') },
  mode_godRules: lines(27, 32, 41, 49),
};
