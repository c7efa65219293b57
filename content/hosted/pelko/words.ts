/*
 * Draws the game's lettering as pictures and lists them as rows, the two hall names for the lobby
 * and the others under 'words'. Small makers take a text and return a Paint that fits it to the
 * box it is given. PELKO_WORDS supplies the names the pictures are stored under: paired and lobby
 * names are used directly as keys, the rest pass through named.
 */
import { PELKO_FOLDERS, PELKO_WORDS } from '../../../v2/src/vosk/pelko-art/frames';
import { caption, CAPTIONS, panel } from '../../kit';
import { headline } from '../art/big-win';
import { freeSeat } from '../art/boards';
import { tick } from '../art/marks';
import { word } from '../art/words';
import { pictures, type Paint, type Row } from '../bundle/rows';
import { PELKO_LOOK } from '../looks/pelko';
import { named } from './gui';

const { style } = PELKO_LOOK;

/**
 * The seat is painted first, because the caption lies on top of it.
 */
const waiting: Paint = (pen, box) => {
  freeSeat(style)(pen, box);
  caption(pen, '等待加入', box.w / 2, box.h / 2, { size: 34, ...CAPTIONS.white });
};

/** A group of fish with its box, which is ticked or empty. */
const group =
  (text: string, isOn: boolean): Paint =>
  (pen, { h }) => {
    // Centred in height: in a picture 70 high the box runs from 11 to 59. It ends at 54 across,
    // which leaves 18 before the text at 72.
    const box = { x: 6, y: h / 2 - 24, w: 48, h: 48 };
    panel(pen, box, { skin: style.deep, radius: 12, rim: 4 });
    if (isOn) {
      // The tick is drawn in a box at the origin, so the pen moves to the box first. Without the
      // restore the caption below would be shifted as well.
      pen.save();
      pen.translate(box.x, box.y);
      tick(pen, { x: 0, y: 0, w: 48, h: 48 });
      pen.restore();
    }
    const look = isOn ? CAPTIONS.gold : CAPTIONS.white;
    // The alignment comes after the spread look, so that nothing in the look can override it; 72
    // is then the text's left edge.
    caption(pen, text, 72, h / 2, { size: 34, ...look, align: 'left' });
  };
/**
 * Both states have the same size and layout, so one can replace the other without the text moving.
 * The const assertions keep each entry a tuple instead of a loose array.
 */
const groups = (text: string, off: string, on: string) => ({
  [off]: [478, 70, group(text, false)] as const,
  [on]: [478, 70, group(text, true)] as const,
});

/** One great sign, as a brush would write it. */
const sign =
  (text: string): Paint =>
  (pen, { w, h }) => {
    // The letter follows the height of the picture: 250 high gives a size of 195.
    const size = h * 0.78;
    const look = {
      size,
      weight: 900,
      fill: ['#fff6c0', '#ffd23a', '#ff7a1a'],
      outline: '#5a0410',
      outlineWidth: 8,
    } as const;
    caption(pen, text, w / 2, h / 2, { ...look, shadow: { colour: '#ff3a1a', blur: 22 } });
  };

/**
 * The width limit keeps 2 free on either side, so a picture 127 wide gives its text at most 123.
 */
const dark =
  (text: string): Paint =>
  (pen, { w, h }) =>
    caption(pen, text, w / 2, h / 2, { size: h * 0.8, weight: 900, fill: ['#a01a1c', '#5a0a10'], maxWidth: w - 4 });

/** Looks as the lobby writes the name of the third hall. */
const hall =
  (text: string): Paint =>
  (pen, { w, h }) =>
    caption(pen, text, w / 2, h / 2, { size: 42, fill: ['#ffffff'], outline: '#123c7e', outlineWidth: 3 });

/**
 * Takes out the names that are used as keys further down. Whatever is left, including a word newly
 * added to PELKO_WORDS, ends up in PLAIN and goes to named.
 */
const { low, lowOn, mid, midOn, high, highOn, boss, bossOn, sharkHall, dragonHall, ...PLAIN } = PELKO_WORDS;
/**
 * Drops the last character, since the folders given to pictures are written without a closing
 * slash.
 */
const FOLDER = PELKO_FOLDERS.words.slice(0, -1);

/** All words of the game. */
export const WORDS: readonly Row[] = [
  // The lobby needs no others.
  ...pictures(FOLDER, { [sharkHall]: [320, 72, hall('初级场')], [dragonHall]: [320, 72, hall('中级场')] }, 'lobby'),
  ...pictures(
    FOLDER,
    {
      ...named(PLAIN, {
        wait: [303, 132, waiting],
        title: [360, 70, word([360, 70], '自动射击', 'gold', 0.72)[2]],
        propTitle: [300, 56, word([300, 56], '自动使用道具', 'gold', 0.72)[2]],
        clear: word([180, 60], '清除', 'white'),
        all: word([180, 60], '全选', 'white'),
        enter: word([180, 60], '开始', 'white'),
        bossComing: [755, 270, headline('金龙来袭', '#ff3a1a')],
        killed1: [250, 250, sign('屠')],
        killed2: [250, 250, sign('龙')],
        killed3: [250, 250, sign('成')],
        killed4: [250, 250, sign('功')],
        congratulate: [127, 73, dark('恭喜')],
        get: [132, 72, dark('获得')],
      }),
      ...groups('低倍鱼', low, lowOn),
      ...groups('中倍鱼', mid, midOn),
      ...groups('高倍鱼', high, highOn),
      ...groups('金龙', boss, bossOn),
    },
    'words',
  ),
];
