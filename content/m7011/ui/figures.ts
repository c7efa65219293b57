/*
 * Builds the moving figures of the room: mode and cannon buttons, the sight, the lucky bag and the
 * reel behind the choice of bowls. A builder returns a rig of named parts and of clips, whose
 * moves name a part and give its pose for a share of the clip from 0 to 1. `skeleton` then ties
 * the builder to the asset path under which the figure is found. Part and clip names must
 * therefore agree within a rig, and the paths with those that the room asks for.
 */
import { MIRROR7011_ASSETS, MIRROR7011_BAG_MOVES } from '../../../v2/src/mirror7011/art';
import { lucky } from '../../hosted/art/ribbon';
import { lockMark } from '../../hosted/art/marks';
import { sunburst } from '../../hosted/art/big-win';
import { softRing } from '../../hosted/art/auras';
import { skeleton, type Row } from '../../hosted/bundle/rows';
import { ICONS, type IconName } from '../../interface/icons';
import { cannonButton } from '../../interface/rigs';
import type { Theme } from '../../interface/theme';
import { button, caption, glow, inset, panel, SKINS, type Pen, type Skin } from '../../kit';
import { breathe, keys, spin, swing } from '../../rig/motion';
import { art, type Part, type Rig } from '../../rig/rig';
import type { GunLook } from '../../weapons/gun-look';
import { trace } from '../../creatures/curve';
import { glint, volume } from '../../creatures/volume';
import { DEEP, STYLE } from '../look';
import { MENU_FIGURE } from './menu';

/**
 * Frames in a second for all rigs built here: a clip of 45 frames lasts 1.5 seconds.
 */
const RATE = 30;
/**
 * `modeButton` takes its unlit face from `off`, here the skin of the room's panels.
 */
const THEME: Theme = { ...STYLE, off: STYLE.panel };

// ── Buttons at the right edge ────────────────────────────────────────────────────────────────────────────────────────

/** Where the caption of a state hangs, as rows of "room-art.json" name it. */
export const WORD_BONES = { off: 'Word_Off', on: 'Word_On', disabled: 'Word_Disable' } as const;
/**
 * `modeButton` uses these as the keys of its clips, so a changed name reaches both the rig and
 * those who play it.
 */
export const BUTTON_CLIPS = { idle: 'Idle', run: 'On', disabled: 'Disable' } as const;

/**
 * One part, Face, holds three pictures, and the running clip picks one by `show`. The ring is
 * hidden until the On clip shows it. The word parts are bare: they have no picture and just give
 * captions a place to hang.
 */
const modeButton = (name: string, icon: IconName) => (): Rig => {
  const face = (skin: Skin) =>
    art(-46, -46, 92, 92, (pen) => {
      // The art's box runs from -46 to 46, so a glow of radius 45 around the middle is not cut
      // off.
      glow(pen, 0, 0, 45, THEME.light, 0.4);
      button(pen, { x: -36, y: -36, w: 72, h: 72 }, { skin, radius: 36, rim: 5 });
      pen.translate(0, -4);
      pen.scale(0.8, 0.8);
      ICONS[icon](pen);
    });
  // Ten dots, 0.628 radians or a tenth of a turn apart, grow from 0.2 to 0.92 in strength, so the
  // spinning ring looks like a tail chasing its head. Their reach of 38 + 10 just fills the box.
  const ring = art(-48, -48, 96, 96, (pen) => {
    for (let i = 0; i < 10; i++)
      glow(pen, Math.cos(i * 0.628) * 38, Math.sin(i * 0.628) * 38, 10, THEME.light, 0.2 + i * 0.08);
  });
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Face', art: { Off: face(THEME.off), On: face(THEME.on), Grey: face(SKINS.grey) } },
      { name: 'Ring', hidden: true, add: true, art: ring },
      ...Object.values(WORD_BONES).map((word): Part => ({ name: word, at: [0, 31], bare: true })),
    ],
    clips: {
      [BUTTON_CLIPS.idle]: { frames: 30, moves: { Face: () => ({ show: 'Off' }) } },
      [BUTTON_CLIPS.run]: {
        frames: 45,
        moves: { Face: () => ({ show: 'On' }), Ring: (share) => ({ show: 'Ring', ...spin()(share) }) },
      },
      [BUTTON_CLIPS.disabled]: { frames: 30, moves: { Face: () => ({ show: 'Grey', alpha: 0.75 }) } },
    },
  };
};

/** The price stands a little lower than on other games' buttons. */
const PRICE = 62;
/**
 * The buttons here and the feature signs of the help both read these looks, so a cannon looks
 * alike in both places.
 */
export const PAID_GUNS = {
  tiger: { metal: '#e88a2a', trim: '#ffe27a', light: '#ffd24a', head: 'tiger' },
  dragon: { metal: '#d83a3a', trim: '#ffc83a', light: '#ff9a4a', head: 'dragon' },
} as const satisfies Record<string, GunLook>;

/**
 * Takes the common cannon button and moves two of its parts, found by name, to the lower price
 * line. The other parts pass through as they are. If those names change in `cannonButton`, nothing
 * fails, but the price stays at its old height.
 */
const paidButton = (name: string, look: Parameters<typeof cannonButton>[2]) => (): Rig => {
  const rig = cannonButton(name, THEME, look);
  return {
    ...rig,
    parts: rig.parts.map((part) =>
      part.name === 'Board' || part.name === 'FNT' ? { ...part, at: [0, PRICE] as const } : part,
    ),
  };
};

/**
 * Folder and file share the name: `own('Battle_Lock')` gives the path
 * battle/2d/spine/Battle_Lock/Battle_Lock.
 */
const own = (name: string) => ({ bundle: 'batch2', path: `battle/2d/spine/${name}/${name}` });
export const BUTTONS = {
  lock: own('Battle_Lock'),
  auto: own('Battle_Auto'),
  tiger: own('Battle_Tiger'),
  dragon: own('Battle_Dragon'),
} as const;

// ── The sight on a locked fish ───────────────────────────────────────────────────────────────────────────────────────

const sight = (): Rig => ({
  name: 'target',
  frameRate: RATE,
  parts: [
    {
      name: 'Sight',
      art: art(-90, -90, 180, 180, (pen) => {
        // The rig's origin is the middle, but the mark is drawn in a box that starts at its
        // corner, so the pen first goes to the corner. The rays and the wheel below do the same.
        pen.translate(-90, -90);
        lockMark(pen, { x: 0, y: 0, w: 180, h: 180 });
      }),
    },
    {
      name: 'Flash',
      add: true,
      hidden: true,
      art: art(-100, -100, 200, 200, (pen) => softRing(pen, 80, 30, DEEP.gold)),
    },
  ],
  clips: {
    In: {
      frames: 12,
      moves: {
        Sight: keys(
          [0, { scaleX: 2.4, scaleY: 2.4, turn: -90, alpha: 0 }],
          [0.7, { scaleX: 0.9, scaleY: 0.9 }],
          [1, {}],
        ),
        Flash: keys(
          [0, { show: '', scaleX: 0.4, scaleY: 0.4 }],
          [0.6, { show: 'Flash', scaleX: 0.6, scaleY: 0.6 }],
          [1, { show: 'Flash', scaleX: 1.3, scaleY: 1.3, alpha: 0 }],
        ),
      },
    },
    Loop: { frames: 90, moves: { Sight: (share) => ({ ...spin()(share), ...breathe(0.05, { times: 3 })(share) }) } },
  },
});

// ── The lucky bag ────────────────────────────────────────────────────────────────────────────────────────────────────

export const BAG = own('Battle_CriticalBag');

/**
 * Painted from back to front: body, gathered neck, the tie that hides their seam, then the diamond
 * with its character. A changed order would let the seam show.
 */
const sack = (pen: Pen) => {
  volume(pen, trace('-70,70 -84,20 -58,-26 -24,-44 24,-44 58,-26 84,20 70,70 0,84'), '#d8283a', {
    gloss: 0.8,
    lineWidth: 4,
  });
  volume(pen, trace('-44,-50 -56,-84 -20,-70 0,-88 20,-70 56,-84 44,-50 0,-42'), '#e8384a', {
    gloss: 0.8,
    lineWidth: 4,
  });
  volume(pen, trace('-40,-54 40,-54 42,-42 0,-36 -42,-42'), '#ffc83a', { gloss: 1, lineWidth: 3 });
  // The shift by 14 holds for the diamond and its character; without the restore the glint would
  // slip down too.
  pen.save();
  pen.translate(0, 14);
  volume(pen, trace('0,-34 34,0 0,34 -34,0'), '#ffd25a', { hard: true, gloss: 1 });
  caption(pen, '福', 0, 0, { size: 34, weight: 900, fill: ['#c8141a'] });
  pen.restore();
  glint(pen, -42, -8, 14);
};

const bag = (): Rig => {
  const rays = art(
    -190,
    -190,
    380,
    380,
    (pen) => {
      pen.translate(-190, -190);
      sunburst('#fff0b0', '#ff9a3a')(pen, { x: 0, y: 0, w: 380, h: 380 });
    },
    1,
  );
  // Both boosts share this opening. Its times are shares, so it stretches with the clip: the first
  // squash at 0.2 falls on frame 6 of 30, but on frame 8.4 of 42.
  const opened = keys(
    [0, {}],
    [0.2, { scaleX: 1.25, scaleY: 0.8 }],
    [0.4, { scaleX: 0.9, scaleY: 1.3 }],
    [0.7, { scaleX: 1.3, scaleY: 1.3, alpha: 1 }],
    [1, { scaleX: 1.9, scaleY: 1.9, alpha: 0 }],
  );
  // The keys are the ends of the names in `MIRROR7011_BAG_MOVES`, without what stands before the
  // first underscore.
  const moves: Readonly<Record<string, Rig['clips'][string]>> = {
    In: {
      frames: 18,
      moves: {
        Bag: keys([0, { scaleX: 0.1, scaleY: 0.1, y: -160 }], [0.6, { scaleX: 1.15, scaleY: 0.85 }], [1, {}]),
        Rays: keys([0, { alpha: 0 }], [1, {}]),
      },
    },
    Loop: { frames: 60, moves: { Bag: swing(7, { times: 3 }), Rays: spin() } },
    '10X_Boost': {
      frames: 30,
      moves: {
        Bag: opened,
        Rays: keys([0, {}], [0.6, { scaleX: 1.3, scaleY: 1.3, turn: 60 }], [1, { alpha: 0, turn: 90 }]),
      },
    },
    '15X_Boost': {
      frames: 42,
      moves: {
        Bag: opened,
        Rays: keys([0, {}], [0.7, { scaleX: 1.7, scaleY: 1.7, turn: 120 }], [1, { alpha: 0, turn: 180 }]),
      },
    },
  };
  // Clips carry the full names, while their moves are found by the part after the first
  // underscore: A_10X_Boost would lead to 10X_Boost, with its second underscore kept. A name
  // without an underscore is looked up whole. The `!` silences the compiler, so a new name in the
  // list needs a key in `moves`.
  return {
    name: 'bag',
    frameRate: RATE,
    parts: [
      { name: 'Rays', add: true, art: rays },
      { name: 'Bag', art: art(-100, -100, 200, 200, sack) },
    ],
    clips: Object.fromEntries(MIRROR7011_BAG_MOVES.map((name) => [name, moves[name.slice(name.indexOf('_') + 1)]!])),
  };
};

/**
 * Builders are handed over uncalled, so listing a figure does not yet draw it. `MENU_FIGURE` is a
 * finished row already.
 */
export const FIGURES: readonly Row[] = [
  skeleton(BUTTONS.lock.path, modeButton('lock', 'lock'), true),
  skeleton(BUTTONS.auto.path, modeButton('auto', 'auto'), true),
  skeleton(BUTTONS.tiger.path, paidButton('tiger', PAID_GUNS.tiger), true),
  skeleton(BUTTONS.dragon.path, paidButton('dragon', PAID_GUNS.dragon), true),
  skeleton(MIRROR7011_ASSETS.reticle.path, sight, true),
  MENU_FIGURE,
  skeleton(BAG.path, bag, true),
];

// ── The reel behind the choice between both bowls ────────────────────────────────────────────────────────────────────

const SMALL = { scaleX: 0.1, scaleY: 0.1, alpha: 0 };
/**
 * A swing past full size, which makes the sign bounce as it comes and as it goes.
 */
const LARGE = { scaleX: 1.2, scaleY: 1.2 };
/**
 * The opening key shared by wheel and sign: at share 0 both are tiny and fully transparent.
 */
const GONE = [0, SMALL] as const;

/**
 * In and Out mirror each other, both meeting the Loop at the plain pose, so the clips join without
 * a jump. During the 240 frames of the Loop the sign breathes four times, once in 60 frames or two
 * seconds.
 */
const reel = (): Rig => ({
  name: 'reel',
  frameRate: RATE,
  parts: [
    {
      name: 'Wheel',
      add: true,
      art: art(
        -260,
        -260,
        520,
        520,
        (pen) => {
          pen.translate(-260, -260);
          sunburst('#d8b0ff', '#6a4af0')(pen, { x: 0, y: 0, w: 520, h: 520 });
        },
        1,
      ),
    },
    {
      name: 'Sign',
      art: art(-70, -60, 140, 120, (pen) => {
        panel(pen, inset({ x: -66, y: -56, w: 132, h: 112 }, 2), { skin: STYLE.deep, radius: 50, rim: 6 });
        lucky(pen);
      }),
    },
  ],
  clips: {
    In: { frames: 18, moves: { Wheel: keys(GONE, [1, {}]), Sign: keys(GONE, [0.7, LARGE], [1, {}]) } },
    Loop: { frames: 240, moves: { Wheel: spin(), Sign: breathe(0.05, { times: 4 }) } },
    Out: { frames: 12, moves: { Wheel: keys([0, {}], [1, SMALL]), Sign: keys([0, {}], [0.3, LARGE], [1, SMALL]) } },
  },
});

/**
 * A list of its own: whoever takes `FIGURES` does not get the reel with it.
 */
export const REEL: readonly Row[] = [skeleton(MIRROR7011_ASSETS.duelReel.path, reel, true)];
