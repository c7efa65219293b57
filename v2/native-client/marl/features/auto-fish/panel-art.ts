/*
 * Loads the art of one game's auto-fish panel and hands it out as makers that build nodes without
 * further waiting; the root alone is made asynchronously on demand. A style without candidates has
 * a single list, which decides three things together: marks are loaded, pressed button words are
 * looked up, and plates are stretched instead of sliced. Words are found first by exact name and
 * then by likeness, since games name them differently.
 */
import { SceneNode } from '../../../../../engine/index';
import {
  AUTO_FISH_ART,
  AUTO_FISH_BUTTONS,
  AUTO_FISH_PREFAB,
  AUTO_FISH_ROOT,
  AUTO_FISH_WORDS,
  CHECKED_5004,
  CHOSEN_PLATE_5004,
  COMMON_WORD,
  mostAlike,
  MULTIPLE_DIGITS_5004,
  RESULTS_TITLE,
  SELECT_TITLE,
  UNCHECKED_5004,
  type AutoFishGame,
} from '../../../../src/mirror-marl/art/auto-fish';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MakeSprite } from '../../art/sprites';
import { fitted } from '../nodes';
import type { AutoFishStyle } from './choice';

type MakePlate = (size: { readonly width: number; readonly height: number }) => SceneNode;

export interface PanelArt {
  readonly game: AutoFishGame;
  readonly style: AutoFishStyle;
  /** Makes the panel's own nodes. */
  root(): Promise<SceneNode>;
  /** A word of the panel; nothing where the game lacks it. */
  word(name: string): MakeSprite | undefined;
  readonly icons: ReadonlyMap<string, MakeSprite>;
  readonly plate: MakePlate;
  /** Where one list holds all fish: it marks what is chosen, and writes multiples in digits. */
  readonly marks?: {
    readonly chosen: MakePlate;
    readonly unchecked: MakeSprite;
    readonly checked: MakeSprite;
    readonly digits: PaintNumber;
  };
}

export async function readPanelArt(art: MarlVexaArt, style: AutoFishStyle): Promise<PanelArt> {
  // The cast checks nothing at run time: an id without an entry in AUTO_FISH_ART fails at the
  // destructuring below.
  const game = art.sourceId as AutoFishGame;
  const hasMarks = !style.candidates;
  const { title, icons: iconAtlas, plate: plateFrame } = AUTO_FISH_ART[game];
  const buttonWords = AUTO_FISH_BUTTONS.map(({ words }) => words[game]);
  const pressed = hasMarks ? buttonWords.map((name) => `${name}_press`) : [];
  // The names on the left follow the order of the promises. One rejection rejects the whole panel.
  const [icons, plate, marks, words] = await Promise.all([
    art.prepareAtlasSprites(iconAtlas),
    preparePlate(art, plateFrame, !hasMarks),
    hasMarks ? readMarks(art) : undefined,
    readWords(art, [title, SELECT_TITLE, RESULTS_TITLE, ...buttonWords, ...pressed]),
  ]);
  return {
    game,
    style,
    root: () => art.prefabNode(AUTO_FISH_PREFAB, AUTO_FISH_ROOT, true),
    // Keyed by the name that was asked for, even where a word of another name was found for it.
    word: (name) => words.get(name),
    icons,
    plate,
    marks,
  };
}

async function readWords(art: MarlVexaArt, names: readonly string[]): Promise<ReadonlyMap<string, MakeSprite>> {
  const known = await art.atlasNames(AUTO_FISH_WORDS);
  const others = known.filter((name) => !name.startsWith(COMMON_WORD));
  const found = names.map(async (name) => {
    // A common word is never swapped for a similar one: if the atlas lacks it, the next line
    // leaves it out. Common words are also kept out of the candidates for likeness.
    const own = known.includes(name) || name.startsWith(COMMON_WORD) ? name : mostAlike(name, others);
    if (own === undefined || !known.includes(own)) return [];
    return [[name, await art.prepareAtlasSprite(AUTO_FISH_WORDS, own)] as const];
  });
  // A missing word gives an empty list and a found one a list with one pair, so flattening one
  // level leaves just the pairs.
  return new Map((await Promise.all(found)).flat());
}

async function readMarks(art: MarlVexaArt): Promise<PanelArt['marks']> {
  const [chosen, unchecked, checked, digits] = await Promise.all([
    preparePlate(art, CHOSEN_PLATE_5004, false),
    art.prepareSprite(UNCHECKED_5004),
    art.prepareSprite(CHECKED_5004),
    art.prepareLabelAtlas(MULTIPLE_DIGITS_5004),
  ]);
  return { chosen, unchecked, checked, digits };
}

/** A picture in any size. Its borders keep their width where it has any. */
async function preparePlate(art: MarlVexaArt, ref: string, isSliced: boolean): Promise<MakePlate> {
  // Any failure to slice falls back to the plain sprite below, so exactly one of slice and make is
  // set. The assertion further down relies on that.
  const slice = isSliced ? await art.prepareSlice(ref).catch(() => undefined) : undefined;
  const make = slice ? undefined : await art.prepareSprite(ref);
  return (size) => {
    if (make) return fitted(make(), size);
    const { width, height } = size;
    const node = new SceneNode('plate').size(width, height);
    // Shifted by half its size, so that the plate lies around the node's origin like the cell's
    // other parts.
    slice!(node, -width / 2, -height / 2, width, height);
    return node;
  };
}
