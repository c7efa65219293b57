/*
 * Builds a panel on which kinds of fish are chosen, and the pictures it needs. The species list,
 * turned round, gives the order of the cards, and each card is placed by its index. A kind's
 * symbolId ties its card to its portrait. Most portraits come from the fish rows handed in, while
 * the kinds listed in SETS get a picture composed here from several places on one light.
 */
import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import { board, plate } from '../art/boards';
import { tick } from '../art/marks';
import { odds } from '../art/odds';
import { PORTRAIT, portrait, portraitOf, portraits, poseOf } from '../art/portraits';
import { EMPIRE as style } from '../art/style';
import { word } from '../art/words';
import { frame, pictures, type Paint, type Row } from '../bundle/rows';
import { label, node, sprite, type Branch } from '../bundle/tree';
import { inset, panel, picture, visibleBox, type Canvas } from '../../kit';
import { courtLight, PLACES } from './fish';

const FOLDER = 'texture/auto';
const COLUMNS = 8;
const CARD = [204, 214] as const;
/**
 * Distance from one card's middle to the next: with cards of 204 by 214 it leaves 8 between
 * columns and 12 between rows.
 */
const GAP = [212, 226] as const;
/**
 * Shared by the node, the picture and its lettering, so that the three stay the same size.
 */
const TITLE = [760, 90] as const;

/** The largest fish first, as the panel counts them. */
const TYPES = VOSK_SPECIES[38002].toReversed();

/** Kinds that are several fish on one light. */
const SETS: Readonly<Record<number, keyof typeof PLACES>> = { 19: 'BigThree', 20: 'BigFour', 21: 'Wheel' };
/**
 * The kind whose pose is drawn for every set, whatever the set's own id is.
 */
const MEMBER = 3;
/**
 * Here light is the side of the square that holds the light, and reach shrinks the distances in
 * PLACES. The other two are the length of a fish among others and of one by itself.
 */
const SET = { light: 150, reach: 0.42, fish: 66, alone: 112 };

/** A set on its card: closer together than in the pond, so that each fish can be seen. */
function setPicture(name: keyof typeof PLACES, fish: Canvas): Canvas {
  const [w, h] = PORTRAIT;
  // Only the painted part counts, so empty margins neither shrink the fish nor push it off its
  // place. The fish picture must not be blank.
  const { x, y, w: length, h: height } = visibleBox(fish)!;
  const places = PLACES[name];
  // A fish with a visible length of 200 is scaled by 0.33 in a group and by 0.56 alone.
  const size = (places.length > 1 ? SET.fish : SET.alone) / length;
  return picture(w, h, (pen) => {
    pen.translate((w - SET.light) / 2, (h - SET.light) / 2);
    courtLight(pen, { x: 0, y: 0, w: SET.light, h: SET.light });
    for (const [across, up] of places) {
      // Half the drawn size is taken off so that the fish's middle falls on its place: 100 across
      // becomes 42. The second number counts upwards, hence its minus sign.
      const [left, top] = [SET.reach * across - (size * length) / 2, -SET.reach * up - (size * height) / 2];
      pen.drawImage(fish, x, y, length, height, left, top, size * length, size * height);
    }
  });
}

const card = ({ symbolId, name, multiples }: (typeof TYPES)[number], i: number): Branch => {
  const row = Math.floor(i / COLUMNS);
  // The last row may be shorter, and its own count is what centres it.
  const inRow = Math.min(COLUMNS, TYPES.length - row * COLUMNS);
  // With 20 kinds, card 9 is second in the middle row, at (1 - 3.5) * 212 = -530 and height 0.
  // Card 16 opens a last row of four, at -318 and -226. The heights are centred for three rows.
  const at = [((i % COLUMNS) - (inRow - 1) / 2) * GAP[0], (1 - row) * GAP[1]] as const;
  return node(`CHOOSE_${symbolId}_BTN`, { at, size: CARD }, [
    node('BG', { size: CARD }, sprite(`${FOLDER}/card`, { stretched: true })),
    node('Fish', { at: [0, 32], size: PORTRAIT }, sprite(portraitOf(symbolId), { stretched: true })),
    node('CHOOSE_TICK', { at: [72, 76], size: [48, 48] }, sprite(`${FOLDER}/tick`, { stretched: true })),
    node(
      `CHOOSE_${symbolId}_NAME`,
      { at: [0, -48], size: [190, 38] },
      label(name, { size: 28, tint: '#fff2bc', fits: true }),
    ),
    node(
      `CHOOSE_${symbolId}_ODDS`,
      { at: [0, -82], size: [190, 36] },
      label(odds(multiples), { size: 30, fits: true }),
    ),
  ]);
};

/** The kinds of fish that automatic fire can be told to aim at. */
export const autoPanel: Branch = node('AutoSelectUI', { active: false, size: [1920, 1080] }, [
  node('UI_BG', { at: [0, -10], size: [1800, 960] }, sprite(`${FOLDER}/board`, { fill: 'sliced' })),
  node('Title_BG', { at: [0, 446], size: TITLE }, sprite(`${FOLDER}/title`, { stretched: true })),
  node('CHOOSE_BTN', { at: [0, 40] }, TYPES.map(card)),
  node('ALL_BTN', { at: [-180, -420], size: [230, 70] }),
  node('CLEAR_BTN', { at: [-180, -420], size: [230, 70] }),
  node('ENTER_BTN', { at: [180, -420], size: [230, 70] }),
]);

const title: Paint = (pen, box) => {
  plate(style)(pen, box);
  // Of the size and painter that word returns, only the painter is needed; it goes over the plate.
  const [, , words] = word(TITLE, '选择要打的鱼', 'gold', 0.58);
  words(pen, box);
};

/** The panel's pictures, for the fish that the game has. */
export const autoPanelArt = (fish: readonly Row[]): readonly Row[] => [
  ...portraits(
    TYPES.filter(({ symbolId }) => !(symbolId in SETS)),
    fish,
  ),
  ...Object.entries(SETS).flatMap(([id, name]) => portrait(Number(id), () => setPicture(name, poseOf(MEMBER, fish)()))),
  frame(`${FOLDER}/board`, [400, 300, board(style)], [60, 60, 60, 60]),
  ...pictures(FOLDER, {
    card: [204, 214, (pen, box) => panel(pen, inset(box, 2), { skin: style.panel, radius: 22, rim: 5 })],
    tick: [48, 48, tick],
    title: [...TITLE, title],
  }),
];
