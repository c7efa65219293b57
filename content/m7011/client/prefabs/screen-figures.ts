import { MIRROR7011_MENU } from '../../../../v2/src/mirror7011/art';
import { coin } from '../../../creatures/gold';
import { trace } from '../../../creatures/curve';
import { volume } from '../../../creatures/volume';
import { skeleton, type Row } from '../../../hosted/bundle/rows';
import { ICONS } from '../../../interface/icons';
import { button, glow, type Pen, type Skin } from '../../../kit';
import { breathe, keys, swing } from '../../../rig/motion';
import { art, type Clip, type Motion, type Part, type Rig } from '../../../rig/rig';
import { DEEP, STYLE } from '../../look';
import { MENU_ICONS, MENU_MOVES, menuBoard, menuIcon } from '../../ui/figures';

const RATE = 30;

// ── The menu in the battle ───────────────────────────────────────────────────────────────────────────────────────────

export const MENU = 'battle/2d/spine/Option_Menu/Option_Menu';

const cup = (pen: Pen) => {
  volume(pen, trace('-16,-18 16,-18 12,2 4,9 4,15 11,20 -11,20 -4,15 -4,9 -12,2'), DEEP.gold, { gloss: 1 });
};
const sheet = (pen: Pen) => {
  volume(pen, trace('-14,-20 8,-20 15,-13 15,20 -14,20'), '#f4f0ff', { hard: true, gloss: 0.6 });
  pen.fillStyle = '#5a3ae0';
  for (const y of [-9, -1, 7]) pen.fillRect(-8, y, 17, 4);
};

const ICON_ART = { ...MENU_ICONS, RANK: [menuIcon(cup)], REPORT: [menuIcon(sheet)] } as const;
export type MenuButton = keyof typeof ICON_ART;
/** From the top to the bottom. */
const BUTTONS: readonly MenuButton[] = ['HOME', 'SOUND', 'EX', 'HELP', 'RANK', 'REPORT'];

/** What tables say of each button's bones and pictures. */
export const menuParts = (name: MenuButton) => {
  const word = name.charAt(0) + name.slice(1).toLowerCase();
  const isSwitch = ICON_ART[name].length > 1;
  return {
    areaSlotName: `${word}_Area`,
    imageBoneName: `Battle_${word}`,
    onImageName: isSwitch ? `${word}_On` : word,
    offImageName: isSwitch ? `${word}_Off` : word,
  };
};

const MIDDLE = 307;
const place = (i: number, count: number) => MIDDLE + (i - (count - 1) / 2) * Math.min(112, 560 / count);

/** The others close up where some are left out. */
function arranged(hidden: readonly MenuButton[]): Record<string, Motion> {
  const shown = BUTTONS.filter((name) => !hidden.includes(name));
  return Object.fromEntries(
    BUTTONS.map((name, i) => {
      const at = shown.indexOf(name);
      const pose = at < 0 ? { alpha: 0 } : { y: place(at, shown.length) - place(i, BUTTONS.length) };
      return [menuParts(name).imageBoneName, () => pose];
    }),
  );
}

/** By what the page around the game doesn't want. */
const WITHOUT = {
  '': [],
  NoHome: ['HOME'],
  NoReport: ['REPORT'],
  NoReportHome: ['HOME', 'REPORT'],
} as const satisfies Record<string, readonly MenuButton[]>;

const menu = (): Rig => ({
  name: 'option menu',
  frameRate: RATE,
  parts: [
    ...menuBoard(),
    ...BUTTONS.flatMap((name, i): Part[] => {
      const { areaSlotName, imageBoneName, onImageName, offImageName } = menuParts(name);
      const [on, off] = ICON_ART[name];
      return [
        {
          name: imageBoneName,
          parent: 'Board',
          at: [0, place(i, BUTTONS.length)],
          art: { [onImageName]: on, ...(off && { [offImageName]: off }) },
        },
        { name: areaSlotName, parent: imageBoneName, bare: true },
      ];
    }),
  ],
  clips: Object.fromEntries([
    [MIRROR7011_MENU.clips.closed, { frames: 60, moves: MENU_MOVES.shut }],
    ...Object.entries(WITHOUT).flatMap(([name, hidden]): [string, Clip][] => [
      [`On${name}`, { frames: 10, moves: { ...MENU_MOVES.open, ...arranged(hidden) } }],
      [`Off${name}`, { frames: 10, moves: { ...MENU_MOVES.close, ...arranged(hidden) } }],
    ]),
  ]),
});

// ── Round buttons ────────────────────────────────────────────────────────────────────────────────────────────────────

const round = (skin: Skin, sign: (pen: Pen) => void) =>
  art(-42, -42, 84, 84, (pen) => {
    button(pen, { x: -36, y: -36, w: 72, h: 72 }, { skin, radius: 36, rim: 5 });
    sign(pen);
  });

/** Two ways that cross. */
const change = (pen: Pen) => {
  for (const side of [-1, 1]) {
    pen.save();
    pen.scale(side, side);
    volume(pen, trace('-18,-13 4,-13 4,-21 20,-8 4,5 4,-4 -18,-4'), '#ffffff', { hard: true, gloss: 0.5 });
    pen.restore();
  }
};

const switchRoom = (): Rig => ({
  name: 'switch room',
  frameRate: RATE,
  parts: [{ name: 'Button', art: round(STYLE.panel, change) }],
  clips: {
    Idle: { frames: 60 },
    Click: {
      frames: 9,
      moves: { Button: keys([0, {}], [0.35, { scaleX: 0.86, scaleY: 0.86 }], [1, {}]) },
    },
  },
});

/** Something at the side of the battle that wants to be seen. Its words hang on "MSG", an amount on "FNT". */
const offer = (sign: (pen: Pen) => void) => (): Rig => ({
  name: 'offer',
  frameRate: RATE,
  parts: [
    { name: 'Light', add: true, art: art(-60, -60, 120, 120, (pen) => glow(pen, 0, 0, 58, DEEP.gold, 0.7), 1) },
    { name: 'Button', art: round(STYLE.deep, sign) },
    { name: 'Area', bare: true },
    { name: 'MSG', at: [0, 34], bare: true },
    { name: 'FNT', at: [0, 56], bare: true },
  ],
  clips: {
    Loop: { frames: 90, moves: { Light: breathe(0.18, { times: 2 }), Button: swing(5, { times: 3 }) } },
  },
});

export const OFFERS = {
  Promote: 'battle/2d/spine/Battle_Promote/Battle_Promote',
  Achievement: 'battle/2d/spine/Battle_Achievement/Battle_Achievement',
} as const;

export const SCREEN_FIGURES: readonly Row[] = [
  skeleton(MENU, menu, true),
  skeleton('battle/2d/spine/Lobby_SwitchRoom/Lobby_SwitchRoom', switchRoom, true),
  skeleton(
    OFFERS.Promote,
    offer((pen) => coin(pen, 0, 0, 24)),
    true,
  ),
  skeleton(OFFERS.Achievement, offer(cup), true),
];

/** Signs that flat buttons wear too. */
export const SIGNS = { ...ICONS, report: sheet } as const;
