import { MIRROR7011_MENU, MIRROR7011_ORIGINAL_UI } from '../../../v2/src/mirror7011/art';
import { trace } from '../../creatures/curve';
import { glint, volume } from '../../creatures/volume';
import { skeleton, type Row } from '../../hosted/bundle/rows';
import { ICONS, type IconName } from '../../interface/icons';
import { button, glow, panel, SKINS, type Pen } from '../../kit';
import { keys } from '../../rig/motion';
import { art, type Clip, type Motion, type Part, type Rig } from '../../rig/rig';
import { DEEP, STYLE } from '../look';

const { clips: CLIPS, bones: BONES } = MIRROR7011_MENU;
const BOARD_W = 140;
/** How far it is pushed out of the screen while it is shut. */
const SHUT = -112;
const TAB = { x: BOARD_W / 2 + 30, y: 300 };

// ── What stands on it ────────────────────────────────────────────────────────────────────────────────────────────────

const star = (pen: Pen) => {
  for (const [size, x, y] of [
    [17, -5, 3],
    [10, 12, -11],
  ] as const) {
    glow(pen, x, y, size * 1.3, DEEP.light, 0.8);
    glint(pen, x, y, size);
  }
};
export const cup = (pen: Pen) => {
  volume(pen, trace('-16,-18 16,-18 12,2 4,9 4,15 11,20 -11,20 -4,15 -4,9 -12,2'), DEEP.gold, { gloss: 1 });
};
export const sheet = (pen: Pen) => {
  volume(pen, trace('-14,-20 8,-20 15,-13 15,20 -14,20'), '#f4f0ff', { hard: true, gloss: 0.6 });
  pen.fillStyle = '#5a3ae0';
  for (const y of [-9, -1, 7]) pen.fillRect(-8, y, 17, 4);
};

/** A sign on a key, which is grey where it is off. */
const icon = (sign: IconName | ((pen: Pen) => void), off = false) =>
  art(-42, -42, 84, 84, (pen) => {
    button(pen, { x: -34, y: -34, w: 68, h: 68 }, { skin: off ? SKINS.grey : STYLE.panel, radius: 22, rim: 4 });
    pen.globalAlpha = off ? 0.6 : 1;
    pen.scale(0.86, 0.86);
    (typeof sign === 'string' ? ICONS[sign] : sign)(pen);
  });

/** From the top to the bottom; switches have two faces. Only the game's own client shows the last two. */
const BUTTONS = {
  HOME: [icon('home')],
  SOUND: [icon('sound'), icon('mute', true)],
  EX: [icon(star), icon(star, true)],
  HELP: [icon('help')],
  RANK: [icon(cup)],
  REPORT: [icon(sheet)],
} as const;
export type MenuButton = keyof typeof BUTTONS;
const NAMES = Object.keys(BUTTONS) as MenuButton[];

/** What tables say of each button's bones and pictures. */
export const menuParts = (name: MenuButton) => {
  const word = name.charAt(0) + name.slice(1).toLowerCase();
  const isSwitch = BUTTONS[name].length > 1;
  return {
    areaSlotName: `${word}_Area`,
    imageBoneName: `Battle_${word}`,
    onImageName: isSwitch ? `${word}_On` : word,
    offImageName: isSwitch ? `${word}_Off` : word,
  };
};

const MIDDLE = 323;
const place = (i: number, count: number) => MIDDLE + (i - (count - 1) / 2) * Math.min(108, 560 / count);

/** The others close up where some are left out. */
function arranged(hidden: readonly MenuButton[]): Record<string, Motion> {
  const shown = NAMES.filter((name) => !hidden.includes(name));
  return Object.fromEntries(
    NAMES.map((name, i) => {
      const at = shown.indexOf(name);
      const pose = at < 0 ? { alpha: 0 } : { y: place(at, shown.length) - place(i, NAMES.length) };
      return [menuParts(name).imageBoneName, () => pose];
    }),
  );
}

// ── The board ────────────────────────────────────────────────────────────────────────────────────────────────────────

/** The board with its tab, and the bones that are touched. */
function boardParts(): Part[] {
  const board = art(-BOARD_W / 2 - 8, 0, BOARD_W + 16, 620, (pen) =>
    panel(
      pen,
      { x: -BOARD_W / 2 - 30, y: 4, w: BOARD_W + 30, h: 606 },
      { skin: STYLE.deep, radius: 30, rim: 7, clear: 0.08 },
    ),
  );
  const tab = art(-37, -44, 74, 88, (pen) => {
    panel(pen, { x: -44, y: -36, w: 74, h: 72 }, { skin: STYLE.panel, radius: 20, rim: 5 });
    pen.translate(-4, 0);
    volume(pen, trace('-8,-18 14,0 -8,18 -2,0'), DEEP.gold, { hard: true, gloss: 1 });
  });
  return [
    { name: 'Board', art: board },
    { name: 'Tab', parent: 'Board', at: [TAB.x, TAB.y], art: tab },
    { name: BONES.board, parent: 'Board', at: [0, 310], bare: true },
    { name: BONES.openTab, parent: 'Board', at: [TAB.x, TAB.y], bare: true },
    { name: BONES.closedTab, parent: 'Board', at: [TAB.x, TAB.y], bare: true },
  ];
}

const pushed = (from: number, to: number): Record<string, Motion> => ({
  Board: keys([0, { x: from }], [0.75, { x: to + (to - from) * 0.05 }], [1, { x: to }]),
  Tab: keys([0, { turn: from < to ? 0 : 180 }], [1, { turn: from < to ? 180 : 0 }]),
});

/** Clips of opening and closing, by what the page around the game doesn't want. */
export const MENU_CLIPS = {
  all: { open: 'On', close: 'Off', hidden: [] },
  noHome: { open: 'On_No_Home', close: 'Off_No_Home', hidden: ['HOME'] },
  noReport: { open: CLIPS.open, close: CLIPS.close, hidden: ['REPORT'] },
  noReportHome: { open: 'On_No_Report_Home', close: 'Off_No_Report_Home', hidden: ['HOME', 'REPORT'] },
} as const satisfies Record<string, { open: string; close: string; hidden: readonly MenuButton[] }>;

const menu = (): Rig => ({
  name: 'menu',
  frameRate: 30,
  parts: [
    ...boardParts(),
    ...NAMES.flatMap((name, i): Part[] => {
      const { areaSlotName, imageBoneName, onImageName, offImageName } = menuParts(name);
      const [on, off] = BUTTONS[name];
      return [
        {
          name: imageBoneName,
          parent: 'Board',
          at: [0, place(i, NAMES.length)],
          art: { [onImageName]: on, ...(off && { [offImageName]: off }) },
        },
        { name: areaSlotName, parent: imageBoneName, bare: true },
      ];
    }),
  ],
  clips: Object.fromEntries([
    [CLIPS.closed, { frames: 60, moves: { Board: () => ({ x: SHUT }) } }],
    ...Object.values(MENU_CLIPS).flatMap(({ open, close, hidden }): [string, Clip][] => [
      [open, { frames: 10, moves: { ...pushed(SHUT, 0), ...arranged(hidden) } }],
      [close, { frames: 10, moves: { ...pushed(0, SHUT), ...arranged(hidden) } }],
    ]),
  ]),
});

/** The menu at the left edge of the battle: of the app's rooms, the pages' and the game's own client. */
export const MENU = MIRROR7011_ORIGINAL_UI.menu.path;
export const MENU_FIGURE: Row = skeleton(MENU, menu, true);
