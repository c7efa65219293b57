/*
 * Draws the seat bars, cannons, shots, buttons and settings menu, and lists them as rows for the
 * bundle. Small paints are joined with their sizes, `named` puts each under its file name, and
 * `GUI` gathers them by folder, along with the drawer, the turning light and the coin. `named`
 * takes its keys from the table of names alone, so a name without a drawing does not compile.
 * `guiNames` works on rows that are already made, and gives the minus button its second name.
 */
import {
  PELKO_FOLDERS,
  PELKO_GUI,
  PELKO_MARKS,
  pelkoPropFrame,
  PELKO_PROPS,
  PELKO_PROP_STATES,
  PELKO_SYSTEM,
} from '../../../v2/src/vosk/pelko-art/frames';
import { PELKO_IDS } from '../../../v2/src/vosk/pelko-art/ids';
import { glint } from '../../creatures/volume';
import { apart, button, downwards, glow, inset, panel, roundBox, type ButtonState } from '../../kit';
import { around, softRing } from '../art/auras';
import { strike } from '../art/bolts';
import { arrowTab, menuButton, modeButton, modeLight, stepButton } from '../art/buttons';
import { betPlate, bottomBar, plateCoin } from '../art/boards';
import { cannonBarrel, cannonBase, cannonCap } from '../art/cannon';
import { turningCoin } from '../art/coins';
import { lockMark } from '../art/marks';
import { bullet, thrownNet } from '../art/shots';
import {
  also,
  clip,
  frame,
  moments,
  movie,
  pictures,
  type Drawn,
  type Paint,
  type Row,
  type Size,
} from '../bundle/rows';
import { PELKO_LOOK } from '../looks/pelko';
import { PROP_SIGNS, propButton } from './props';

const { style, weapons } = PELKO_LOOK;
const { gui, system } = PELKO_FOLDERS;
/**
 * Drops the separator at the end of a folder. It stays where a file name is put straight behind
 * the folder, as in `system + settingsBackground`.
 */
const folder = (path: string) => path.slice(0, -1);
/**
 * The background is taken out because it is written with borders, through `frame`. Were it left in
 * `SYSTEM`, `named` would ask for a plain drawing of it as well.
 */
const { settingsBackground, ...SYSTEM } = PELKO_SYSTEM;

/** Pictures by what they are, under the names that the game gives them. */
export const named = <Key extends string>(
  names: Readonly<Record<Key, string>>,
  drawings: Readonly<Record<NoInfer<Key>, Drawn>>,
): Record<string, Drawn> =>
  Object.fromEntries(Object.entries<Drawn>(drawings).map(([key, drawn]) => [names[key as Key], drawn]));

const BUTTON: Size = [170, 170];
const STEP: Size = [126, 123];

/** The bar behind a seat's name and balance: one end lies at the edge of the screen. */
const playerBar: Paint = (pen, box) => {
  // The panel begins 40 to the left of the picture, more than its corner radius of 30, so the left
  // end is cut off straight. Its right edge lies at -40 + w + 36 = w - 4, which is 720 of 724.
  panel(pen, { x: -40, y: 2, w: box.w + 36, h: box.h - 4 }, { skin: style.panel, radius: 30, rim: 5 });
  roundBox(pen, { x: 0, y: 9, w: box.w - 14, h: box.h * 0.34 }, 14);
  pen.fillStyle = downwards(pen, box, ['#ffffff3a', '#ffffff00']);
  pen.fill();
  glint(pen, box.w - 26, box.h / 2, 12);
};

const scoreBox: Paint = (pen, box) => panel(pen, inset(box, 1), { skin: style.deep, radius: box.h / 2, rim: 2.5 });

const badge =
  (isActive: boolean): Paint =>
  (pen, { w, h }) => {
    // The disc takes up 62% of the width, about 54 of 87, and leaves a margin for the glow of the
    // active badge.
    const r = w * 0.31;
    if (isActive) glow(pen, w / 2, h / 2, w / 2, '#ff8af0', 0.9);
    button(
      pen,
      { x: w / 2 - r, y: h / 2 - r, w: 2 * r, h: 2 * r },
      { skin: isActive ? style.on : style.deep, radius: r, rim: 4 },
    );
  };

const highlight: Paint = (pen, { w, h }) => {
  pen.translate(w / 2, h / 2);
  softRing(pen, w * 0.42, 15, '#ff9af0');
  // Large and small glints take turns, starting with a large one; with an even count the pattern
  // also closes where the ring meets itself.
  around(pen, 8, w * 0.42, (i) => glint(pen, 0, 0, i % 2 ? 7 : 12, '#fff4ff'));
};

const drawer: Paint = (pen, box) => panel(pen, inset(box, 3), { skin: style.deep, radius: 34, rim: 7 });
const dish = (isOwn: boolean): Paint =>
  cannonBase(
    isOwn
      ? { rank: 3, metal: '#d89a2a', trim: '#fff0b0', light: '#ffe07a' }
      : { rank: 1, metal: '#5a4ab0', trim: '#d8c8ff', light: '#b8a0ff' },
  );

/**
 * Whatever is not `down` is drawn as up, so another state needs no picture of its own here.
 */
const stateOf = (state: string): ButtonState => (state === 'down' ? 'down' : 'up');

/**
 * One drawing for each prop in each of its states. What a fish drops is the bare sign at 130 ×
 * 130; the other states put the sign on a button of the common size.
 */
const PROP_BUTTONS = Object.fromEntries(
  PELKO_PROPS.flatMap((prop) =>
    Object.entries(PELKO_PROP_STATES).map(([state, name]): [string, Drawn] => [
      pelkoPropFrame(prop, name),
      state === 'drop' ? [130, 130, PROP_SIGNS[prop]] : [...BUTTON, propButton(style, prop, stateOf(state))],
    ]),
  ),
);

/**
 * Names count from 1 while `i` counts from 0. Turrets and barrels grow with the place in the list:
 * the first turret is 128 wide and its barrel 64 × 116, the third 136 and 82 × 124. Bullets and
 * nets keep their size, and every second net is of frost.
 */
const WEAPONS = Object.fromEntries(
  weapons.flatMap(({ look, shot }, i): [string, Drawn][] => [
    [`cannon_turret_${i + 1}`, [128 + i * 4, 104, cannonCap(look)]],
    [`cannon_barrel_${i + 1}`, [64 + i * 9, 116 + i * 4, cannonBarrel(look)]],
    [`bullet_${i + 1}`, [50, 90, bullet(shot)]],
    [`fishNet_${i + 1}`, [240, 240, thrownNet(shot.colour, i % 2 ? 'frost' : 'web')]],
  ]),
);

const spark: Paint = (pen, { w, h }) => {
  glow(pen, w / 2, h / 2, w / 2, '#6ac8ff', 0.9);
  glint(pen, w / 2, h / 2, w * 0.42, '#f0fbff');
};

/**
 * Tied to the clip below: 6 pictures at a rate of 10 fill its 0.6 seconds. Another number of
 * frames needs another duration too.
 */
const GLOW_FRAMES = 6;
const GLOW = 'animation/gui/light';

/**
 * Props, weapons and marks are spread into one object with the other pictures of the folder. If
 * two of them shared a file name, the later drawing would silently replace the earlier one.
 */
export const GUI: readonly Row[] = [
  ...pictures(
    folder(gui),
    {
      ...named(PELKO_GUI, {
        playerBar: [724, 64, playerBar],
        scoreBox: [366, 40, scoreBox],
        coin: [49, 49, plateCoin],
        cannonScore: [129, 81, betPlate(style)],
        cannonDish: [236, 132, dish(false)],
        cannonDishOwn: [236, 132, dish(true)],
        auto: [...BUTTON, modeButton(style, 'auto')],
        autoDown: [...BUTTON, modeButton(style, 'auto', 'down')],
        autoActive: [...BUTTON, modeButton({ ...style, panel: style.on }, 'auto')],
        lock: [...BUTTON, modeButton(style, 'lock')],
        lockDown: [...BUTTON, modeButton(style, 'lock', 'down')],
        minus: [...STEP, stepButton(style, '-')],
        minusDown: [...STEP, stepButton(style, '-', 'down')],
        plus: [...STEP, stepButton(style, '+')],
        plusDown: [...STEP, stepButton(style, '+', 'down')],
        propCount: [87, 87, badge(false)],
        propCountActive: [87, 87, badge(true)],
        propHighlight: [161, 161, highlight],
        propCooldown: [
          111,
          111,
          (pen, box) => {
            roundBox(pen, box, 55);
            pen.fillStyle = '#04021a';
            pen.fill();
          },
        ],
      }),
      ...PROP_BUTTONS,
      ...WEAPONS,
      ...named(PELKO_MARKS, {
        lock: [150, 150, lockMark],
        // A drawing can also be a function that hands over a finished picture, without a size
        // beside it. This is the first moment of the same coin whose whole turn is written at the
        // end of the list.
        prizeCoin: () => turningCoin(36, '#ffc22e')(0),
        lightningCircle: [128, 128, (pen, box) => strike('#6ab8ff')(0.3)(pen, box)],
        lightningGlow: [128, 128, (pen, { w, h }) => glow(pen, w / 2, h / 2, w / 2, '#8ad8ff')],
        lightningSpark: [64, 64, spark],
      }),
    },
    'gui',
  ),
  ...pictures(
    folder(system),
    named(SYSTEM, {
      settings: [...BUTTON, modeButton(style, 'menu')],
      settingsDown: [...BUTTON, modeButton(style, 'menu', 'down')],
      settingsSound: [120, 120, menuButton(style, 'sound')],
      settingsExit: [120, 120, menuButton(style, 'home')],
      settingsRules: [120, 120, menuButton(style, 'help')],
      settingsClose: [104, 265, tab('up')],
      settingsCloseDown: [104, 265, tab('down')],
      bottomBar: [960, 40, bottomBar(style)],
    }),
  ),
  frame(system + settingsBackground, [200, 220, drawer], [50, 60, 50, 60]),
  ...moments('texture/gui/light', GLOW_FRAMES, BUTTON, (share) => (pen, box) => {
    // Turns the light about the middle of the picture: the origin goes to the centre, the pen
    // rotates, and the origin goes back, so that `modeLight` can paint in the usual box. A share
    // of 0.5 turns it by 30 degrees.
    pen.translate(box.w / 2, box.h / 2);
    pen.rotate((share * Math.PI) / 3);
    pen.translate(-box.w / 2, -box.h / 2);
    modeLight(pen, box);
  }),
  clip(
    GLOW,
    {
      duration: 0.6,
      loop: true,
      films: {
        '': { pictures: Array.from({ length: GLOW_FRAMES }, (_, i) => `texture/gui/light_${i + 1}`), rate: 10 },
      },
    },
    PELKO_IDS.glowClip,
  ),
  ...movie('texture/coin/turning', 12, turningCoin(36, '#ffc22e')),
];

/** Lists what goes by a second name too. */
export const guiNames = (rows: readonly Row[]): Row[] => also(rows, { [`${gui}bullet_minus`]: gui + PELKO_GUI.minus });

/**
 * A function declaration, because `GUI` calls it further up while the module loads; a constant at
 * this place would not be set by then.
 */
function tab(state: ButtonState): Paint {
  return (pen, { w, h }) =>
    apart(pen, () => {
      // Centres the tab, which is 150 high, in the taller picture: with a height of 265 it starts
      // at 57.5. It fills 62% of the width, and the rest stays empty.
      pen.translate(0, h / 2 - 75);
      // The pressed tab keeps its shape and place, and is only fainter.
      if (state === 'down') pen.globalAlpha = 0.8;
      arrowTab(style, { isOpen: true })(pen, { x: 0, y: 0, w: w * 0.62, h: 150 });
    });
}
