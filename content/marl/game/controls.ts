import {
  BET_BUTTONS,
  MENU_BUTTONS,
  MENU_TOGGLE,
  MODE_BUTTONS,
  SIDE_MENUS,
} from '../../../v2/src/mirror-marl/art/seats';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import type { IconName } from '../../interface/icons';
import { arrowTab, menuButton, modeButton, modeLight, stepButton } from '../../hosted/art/buttons';
import { board } from '../../hosted/art/boards';
import { caption, CAPTIONS, type Box, type Pen } from '../../kit';
import { frame, pictures, type Drawn, type Row } from '../build/rows';
import { node, sprite, type Branch } from '../build/tree';
import type { MarlLook } from '../look';

const FOLDER = 'controls';

/** A mode's button, and the same while the mode is on: lit, with a word that ends it. */
const mode = ({ style }: MarlLook, icon: IconName, word: string, isOn: boolean): Drawn => [
  152,
  152,
  (pen: Pen, box: Box) => {
    if (isOn) {
      pen.save();
      modeLight(pen, box);
      pen.restore();
    }
    pen.save();
    modeButton(isOn ? { ...style, panel: style.on } : style, icon)(pen, box);
    pen.restore();
    caption(pen, word, box.w / 2, box.h * 0.76, { size: 30, ...CAPTIONS.white });
  },
];

const ENTRIES: readonly (readonly [icon: IconName, word: string])[] = [
  ['home', '退出'],
  ['help', '规则'],
  ['sound', '设置'],
  ['menu', '战绩'],
];

const entry = ({ style }: MarlLook, [icon, word]: (typeof ENTRIES)[number]): Drawn => [
  136,
  136,
  (pen, box) => {
    pen.save();
    menuButton(style, icon)(pen, box);
    pen.restore();
    caption(pen, word, box.w / 2, box.h * 0.8, { size: 28, ...CAPTIONS.white });
  },
];

export function controls(look: MarlLook): Row[] {
  const { style, sourceId } = look;
  // They lie before bright weeds.
  const dark = { ...style, panel: style.deep };
  // Some games' menus look for their pictures by name.
  const icons = SIDE_MENUS[sourceId].icons ?? ENTRIES.map(([icon]) => icon);
  return [
    ...pictures(FOLDER, {
      [MODE_BUTTONS[0]]: mode(look, 'lock', '锁定', false),
      [MODE_BUTTONS[1]]: mode(look, 'lock', '取消', true),
      [MODE_BUTTONS[2]]: mode(look, 'auto', '自动', false),
      [MODE_BUTTONS[3]]: mode(look, 'auto', '取消', true),
      less: step(dark, '-'),
      more: step(dark, '+'),
      tab: [2 * TAB.w, 2 * TAB.h, arrowTab(style, { isRound: true })],
    }),
    { ...frame(`${FOLDER}/board`, [130, 130, board(style, 40)], [60, 60, 60, 60]), sheet: FOLDER },
    ...pictures(FOLDER, Object.fromEntries(ENTRIES.map((each, i) => [icons[i]!, entry(look, each)]))),
  ];
}

/** Height of the menu's buttons above its middle. */
const heightOf = (i: number) => 168 - i * 112;
const MENU = { size: [116, 480] } as const;
/** A little more than stays in sight while the menu is closed, so that nothing of the board looks out. */
const TAB = { w: 72, h: 88 } as const;

/** The menu waits beyond the left edge; its tab stays in sight. Game 5009 is laid out half as large again. */
function menu({ sourceId }: MarlLook): Branch {
  const { path, holder, icons } = SIDE_MENUS[sourceId];
  const [size, tall] = MENU.size;
  const big = sourceId === 5009 ? 1.5 : 1;
  const scaled = (value: number) => value * big;
  const entries = MENU_BUTTONS.map((name, i) => {
    const picture = `${FOLDER}/${icons?.[i] ?? ENTRIES[i]![0]}`;
    const side = scaled(88);
    return node(name, { at: [0, scaled(heightOf(i))], size: [side, side] }, [
      node('icon', { size: [side, side] }, sprite(picture)),
    ]);
  });
  const tab = [scaled(TAB.w), scaled(TAB.h)] as const;
  const own = node(
    path.at(-1)!,
    { at: [scaled(-640 - size / 2 - 16), 0], size: [scaled(size), scaled(tall)] },
    sprite(`${FOLDER}/board`, { sliced: true }),
    [
      node(MENU_TOGGLE, { at: [scaled((size + TAB.w) / 2 - 6), 0], size: tab }, sprite(`${FOLDER}/tab`)),
      ...(holder ? [node(holder, { size: [scaled(size), scaled(tall)] }, entries)] : entries),
    ],
  );
  return path
    .slice(1, -1)
    .reverse()
    .reduce((child, name) => node(name, [child]), own);
}

/**
 * Where the buttons at the right edge stand, from the lower left corner of the design: lock, automatic fire, and in 5009 a
 * third one, in a column about the middle. Tablets move the third one down; it has to stay above the cannon there.
 */
export const inColumn = (sourceId: MarlSourceId, i: number): [x: number, y: number] => [
  1222,
  (sourceId === 5009 ? 468 : 414) - 108 * i,
];

/**
 * Sides of the buttons that change the bet, with a margin for the finger. Game 5009 shows them at two thirds, and puts the
 * purse on the cannon's other side where they leave too little room for it.
 */
const STEP = { drawn: 148, margin: 8, size: 70, shrunk: 126 } as const;

const step = (style: MarlLook['style'], sign: '-' | '+'): Drawn => [
  STEP.drawn,
  STEP.drawn,
  (pen, { w, h }) => {
    pen.translate(STEP.margin, STEP.margin);
    stepButton(style, sign)(pen, { x: 0, y: 0, w: w - 2 * STEP.margin, h: h - 2 * STEP.margin });
  },
];

export const controlNodes = (look: MarlLook, side: readonly Branch[] = []): Branch[] => [
  ...MODE_BUTTONS.map((name, i) =>
    node(name, { at: inColumn(look.sourceId, i < 2 ? 0 : 1), size: [94, 94] }, sprite(`${FOLDER}/${name}`)),
  ),
  ...BET_BUTTONS.map((name, i) => {
    const width = look.sourceId === 5009 ? STEP.shrunk : STEP.size;
    return node(name, { at: [285 + i * 152, 27], size: [width, width] }, sprite(`${FOLDER}/${i ? 'more' : 'less'}`));
  }),
  node('RoomSideLayer', [menu(look), ...side]),
];
