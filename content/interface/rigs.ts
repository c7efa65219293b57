/*
 * Builds the rigs of the battle screen's controls as plain data: a mode button, a cannon button
 * and a pull-out menu. Each builder first prepares its pictures, then lists the parts that wear
 * them, then the clips. A clip's moves are keyed by part name, so a part and its moves have to be
 * renamed together. A move takes the share of the clip that has passed and gives back what
 * changes, where `show` picks one of the part's pictures by name and an empty name shows none.
 */
import { button, glow, panel, SKINS, type Pen, type Skin } from '../kit';
import { breathe, keys, spin } from '../rig/motion';
import { art, type Art, type Motion, type Part, type Rig } from '../rig/rig';
import type { GunLook } from '../weapons/gun-look';
import { paintBarrel, paintHouse } from '../weapons/gun-paint';
import { ICONS, type IconName } from './icons';
import type { Theme } from './theme';

const RATE = 30;

/** Holds a place for what the client hangs into a slot. */
const nothing = art(0, 0, 1, 1, () => {});

const disc = (theme: Theme, skin: Skin, size: number, icon: IconName): Art =>
  art(-size / 2 - 8, -size / 2 - 8, size + 16, size + 16, (pen) => {
    // The light reaches 8 units past the disc, exactly as far as the picture's box does.
    glow(pen, 0, 0, size / 2 + 8, theme.light, 0.4);
    button(pen, { x: -size / 2, y: -size / 2, w: size, h: size }, { skin, radius: size / 2, rim: size * 0.07 });
    pen.scale(size / 84, size / 84);
    ICONS[icon](pen);
  });

/**
 * The lock or the automatic-fire button: dark while off, gold with a turning ring of light while on. `words` names the
 * two slots for the captions of the states; `size` is the side of the box that the client fits into its button.
 */
export function modeButton(
  name: string,
  theme: Theme,
  icon: IconName,
  words: readonly [off: string, on: string] | [],
  size = 84,
): Rig {
  // With an empty `words` both names are undefined: no slots are added below, and the spreads in
  // `state` add no moves.
  const [offWord, onWord] = words;
  const ring = art(-48, -48, 96, 96, (pen) => {
    // The lights climb in strength from 0.2 to 0.92 around the ring. An even ring would hardly be
    // seen to turn.
    for (let i = 0; i < 10; i++) {
      const angle = (i / 10) * 2 * Math.PI;
      glow(pen, Math.cos(angle) * 38, Math.sin(angle) * 38, 9, theme.light, 0.2 + i * 0.08);
    }
  });
  // Pictures are drawn for a box of 84 and scaled as parts, so the caption slots need the same
  // factor: a `size` of 42 gives 0.5 and puts them at 12 instead of 24.
  const scale = size / 84;
  const parts: Part[] = [
    { name: 'Face', scale, art: { Off: disc(theme, theme.off, 76, icon), On: disc(theme, theme.on, 76, icon) } },
    { name: 'Ring', scale, hidden: true, add: true, art: ring },
    ...words.map((slot): Part => ({ name: slot, at: [0, 24 * scale], art: nothing })),
  ];
  // Both clips set the same parts, so that neither depends on what the other left showing. A part
  // with a single picture is shown by its own name.
  const state = (on: boolean): Record<string, Motion> => ({
    Face: () => ({ show: on ? 'On' : 'Off' }),
    Ring: (share) => (on ? { show: 'Ring', ...spin()(share) } : { show: '' }),
    ...(offWord && { [offWord]: () => ({ show: on ? '' : offWord }) }),
    ...(onWord && { [onWord]: () => ({ show: on ? onWord : '' }) }),
  });
  return {
    name,
    frameRate: RATE,
    parts,
    clips: { Off: { frames: 30, moves: state(false) }, On: { frames: 45, moves: state(true) } },
  };
}

/** A paid cannon in the dock, with places for its name and its price. */
export function cannonButton(name: string, theme: Theme, look: GunLook): Rig {
  const face = (skin: Skin) =>
    art(-46, -46, 92, 92, (pen) => {
      glow(pen, 0, 0, 45, look.light, 0.45);
      button(pen, { x: -36, y: -36, w: 72, h: 72 }, { skin, radius: 36, rim: 5 });
    });
  const icon = art(-34, -44, 68, 72, (pen) => {
    pen.translate(0, 14);
    pen.scale(0.62, 0.62);
    paintBarrel(pen, look);
    paintHouse(pen, look);
  });
  const board = art(-38, -13, 76, 26, (pen) =>
    panel(pen, { x: -36, y: -11, w: 72, h: 22 }, { skin: theme.deep, radius: 11, rim: 2.5 }),
  );
  const ring = art(-48, -48, 96, 96, (pen) => {
    for (let i = 0; i < 12; i++) {
      const angle = (i / 12) * 2 * Math.PI;
      glow(pen, Math.cos(angle) * 37, Math.sin(angle) * 37, 10, look.light, 0.15 + i * 0.07);
    }
  });
  // The same fixed opacity for the face and the icon, whatever the share of the clip.
  const still = (alpha: number): Record<string, Motion> =>
    Object.fromEntries(['Face', 'Icon'].map((part) => [part, () => ({ alpha })]));
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Face', art: { Idle: face(theme.off), On: face(theme.on), Disable: face(SKINS.grey) } },
      { name: 'Icon', art: icon },
      { name: 'Ring', hidden: true, add: true, art: ring },
      { name: 'Board', at: [0, 40], art: board },
      { name: 'MSG', at: [0, 18] },
      { name: 'FNT', at: [0, 40] },
      { name: 'Area' },
    ],
    clips: {
      Idle: { frames: 40, moves: { Icon: breathe(0.03) } },
      On: {
        frames: 45,
        moves: {
          Face: () => ({ show: 'On' }),
          Icon: breathe(0.06, { times: 2 }),
          Ring: (share) => ({ show: 'Ring', ...spin()(share) }),
        },
      },
      Disable: { frames: 30, moves: { ...still(0.55), Face: () => ({ show: 'Disable' }) } },
    },
  };
}

/** Where the pull-out menu's items stand once it is open, from the menu button. */
export interface MenuPlan {
  /**
   * Side of the square that the button's measures are taken from; `item` is the diameter of an
   * item's disc.
   */
  readonly button: number;
  readonly item: number;
  /**
   * Distance from the menu button's origin to the first item's centre; `gap` is the distance from
   * one centre to the next.
   */
  readonly first: number;
  readonly gap: number;
}

/** The menu at the screen's left edge: a button, and three items that slide out of it. */
export function roomMenu(name: string, theme: Theme, { button: size, item, first, gap }: MenuPlan): Rig {
  const places = [first, first + gap, first + 2 * gap];
  // The rail has to reach past the last disc. With `first` 90, `gap` 80 and `item` 60 the centres
  // are 90, 170 and 250, and the length is 250 + 37.2 = 287.2. Drawn from -4, the rail ends at
  // 283.2, just beyond the disc's edge at 280.
  const length = places[2]! + item * 0.62;
  // Its left end stays outside the screen.
  const tab = (icon: IconName) =>
    art(-size * 0.9, -size * 0.5, size * 1.4, size, (pen) => {
      // The right edge lies at 1.34 - 0.9 = 0.44 of the size, as far from the origin as the top
      // and bottom edges, so the icon looks centred in the end that stays visible.
      const box = { x: -size * 0.9, y: -size * 0.44, w: size * 1.34, h: size * 0.88 };
      panel(pen, box, { skin: theme.panel, radius: size * 0.32, rim: size * 0.055 });
      pen.scale(size / 100, size / 100);
      ICONS[icon](pen);
    });
  const rail = art(-6, -item * 0.62, length + 10, item * 1.24, (pen: Pen) =>
    panel(pen, { x: -4, y: -item * 0.56, w: length, h: item * 1.12 }, { skin: theme.deep, radius: item * 0.5, rim: 4 }),
  );
  const hide: Motion = () => ({ scaleX: 0.01, alpha: 0, show: '' });
  // The client chooses the sound icon itself, which takes that item's colours out of the clips' hands: no item fades.
  const gone = { scaleX: 0.001, scaleY: 0.001 } as const;
  // Scales the rail from the menu button's side, where its origin is. Opening overshoots to 1.05
  // before it settles at 1; closing is already down to 0.4 at the same moment.
  const slide = (opening: boolean): Motion =>
    keys(
      [0, { scaleX: opening ? 0.02 : 1, alpha: opening ? 0 : 1 }],
      [0.6, { scaleX: opening ? 1.05 : 0.4 }],
      [1, { scaleX: opening ? 1 : 0.02, alpha: opening ? 1 : 0 }],
    );
  // `late` staggers the items. The third gets 0.14: on opening it stays gone until 0.49 and is
  // largest at 0.89, on closing it is gone by 0.36, before the nearer ones. It has to stay below
  // 0.25, or the opening's third key would no longer come before the last.
  const pop = (opening: boolean, late: number): Motion =>
    opening
      ? keys([0, gone], [0.35 + late, gone], [0.75 + late, { scaleX: 1.15, scaleY: 1.15 }], [1, {}])
      : keys([0, {}], [0.5 - late, gone], [1, gone]);
  // The order decides where an item stands, since its index picks from `places`. That list holds
  // three entries, so a fourth item needs a fourth place.
  const items = [
    [
      'Battle_Sound',
      'Battle_Sound_Area',
      {
        Battle_Sound_On: disc(theme, theme.panel, item, 'sound'),
        Battle_Sound_Off: disc(theme, SKINS.grey, item, 'mute'),
      },
    ],
    ['Battle_Home', 'Battle_Home_Area', disc(theme, theme.panel, item, 'home')],
    ['Battle_Fish', 'Battle_Fish_Area', disc(theme, theme.panel, item, 'help')],
  ] as const;
  const moves = (opening: boolean): Record<string, Motion> => ({
    Rail: slide(opening),
    Battle_Menu_On: () => ({ show: opening ? 'Close' : 'Open' }),
    ...Object.fromEntries(items.map(([bone], i) => [bone, pop(opening, i * 0.07)])),
  });
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Rail', art: rail },
      ...items.flatMap(([bone, area, worn], i): Part[] => [
        { name: bone, at: [places[i]!, 0], art: worn },
        { name: area, parent: bone },
      ]),
      { name: 'Battle_Menu_On', art: { Open: tab('menu'), Close: tab('back') } },
      { name: 'Battle_Menu_Area', parent: 'Battle_Menu_On' },
    ],
    clips: {
      Off: { frames: 8, moves: moves(false) },
      On: { frames: 10, moves: moves(true) },
      Idle: { frames: 30, moves: { Rail: hide, ...Object.fromEntries(items.map(([bone]) => [bone, () => gone])) } },
    },
  };
}
