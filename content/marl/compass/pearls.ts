/*
 * Makes the floating bubbles and the heart of the pearls, the badges that a settlement shows, and
 * the board for notices. Fish badges are still pictures gathered in an atlas by name, while
 * catches that aren't fish get a small skeleton with a sign in turning light. All of it comes out
 * of pearls as rows, and notice builds the nodes that show the board drawn there. The stamps are
 * shared with the lucky coin, which asks for them at another size.
 */
import { marlFish } from '../../../v2/src/mirror-marl/fish';
import { NOTICE_CLIP_5009, PEARL_ART, SETTLEMENT_ART, settlementIcon } from '../../../v2/src/mirror-marl/art/pearls';
import { NOTICE_5009 } from '../../../v2/src/mirror-marl/art/seats';
import { oval, volume, glint } from '../../creatures/volume';
import { wheel } from '../../creatures/treasures';
import { flareRing, softRing } from '../../hosted/art/auras';
import { plate } from '../../hosted/art/boards';
import { bomb } from '../../hosted/art/bubble-fish';
import { goldAmounts } from '../../hosted/art/digits';
import { caption, CAPTIONS, glow, radial, type Colour, type Pen } from '../../kit';
import { heart } from '../../look/icons';
import { both, breathe, keys, spin, swing } from '../../rig/motion';
import { drawPosed } from '../../rig/posed';
import type { Motion, Rig } from '../../rig/rig';
import { clip } from '../build/clips';
import { atlas, digits, skeleton, type Drawn, type Row, inSheet } from '../build/rows';
import { node, sprite, type Branch } from '../build/tree';
import { fitted } from '../game/auto-fish';
import { fishDrawer } from '../game/fish';
import { numerals } from '../game/prizes';
import type { MarlLook } from '../look';
import { centred, flashing, round } from './wheels';

const own = inSheet('badges');

/** A bubble that floats with an amount in it. */
const bubble = (colour: Colour): Rig => ({
  name: 'bubble',
  frameRate: 24,
  parts: [
    {
      name: 'bubble',
      art: round(360, (pen) => {
        // A radius of 176 stays just inside the picture, which reaches 180 from its middle.
        glow(pen, 0, 0, 176, colour, 0.5);
        pen.beginPath();
        pen.arc(0, 0, 150, 0, 7);
        // Nearly clear in the middle, so that the amount can be read, and dense towards the edge.
        // The alpha is appended as two hex digits, so the colour has to be given in the form
        // #rrggbb.
        pen.fillStyle = radial(pen, 0, 20, 152, [
          '#ffffff10',
          [0.7, `${colour}50`],
          [0.95, `${colour}d0`],
          '#ffffff90',
        ]);
        pen.fill();
        softRing(pen, 148, 10, '#ffffff');
        glint(pen, -70, -76, 34);
      }),
    },
    { name: PEARL_ART.amountPoint, bare: true },
  ],
  clips: { idle: { frames: 48, moves: { bubble: breathe(0.03, { alongY: -1 }), [PEARL_ART.amountPoint]: swing(2) } } },
});

/** Three bubbles come out of it, one after the other. */
const heartRig = (): Rig => {
  // Two beats in the 48 frames of the idle clip, one a second.
  const beat = breathe(0.05, { times: 2 });
  // The clips follow the life of the heart: it grows from nothing, draws itself in before it
  // bursts open, beats while it waits, and swells away. The light has no motion in the first clip
  // and fades along with the heart in the last.
  return {
    name: 'heart',
    frameRate: 24,
    parts: [
      { name: 'light', add: true, art: round(520, centred(flareRing('#ff9ad0'), 520, 520), 0.7) },
      {
        name: 'heart',
        art: round(320, (pen) => {
          // Half of the heart's 260 by 250, which puts its middle on the joint. The glint below is
          // therefore measured from the corner of that box: 76, 66 lies 54 to the left of the
          // joint and 59 above it.
          pen.translate(-130, -125);
          heart(pen, { x: 0, y: 0, w: 260, h: 250 });
          glint(pen, 76, 66, 30);
        }),
      },
    ],
    clips: {
      begin: {
        frames: 30,
        moves: { heart: keys([0, { scaleX: 0, scaleY: 0 }], [0.5, { scaleX: 1.2, scaleY: 1.2 }], [0.7, {}], [1, {}]) },
      },
      open: {
        frames: 20,
        moves: {
          heart: keys([0, {}], [0.3, { scaleX: 0.86, scaleY: 0.86 }], [0.6, { scaleX: 1.3, scaleY: 1.3 }], [1, {}]),
          light: both(spin(0.2), breathe(0.2)),
        },
      },
      idle: { frames: 48, moves: { heart: beat, light: spin(0.15) } },
      dead: {
        frames: 20,
        moves: Object.fromEntries(
          ['heart', 'light'].map((name) => [name, keys([0, {}], [1, { scaleX: 1.8, scaleY: 1.8, alpha: 0 }])]),
        ),
      },
    },
  };
};

/** A sign in turning light, for what isn't a fish. */
const badge = (animation: string, colour: Colour, draw: (pen: Pen) => void, move: Motion): Rig => ({
  name: 'badge',
  frameRate: 24,
  parts: [
    { name: 'light', add: true, art: round(230, centred(flareRing(colour), 230, 230)) },
    { name: 'sign', art: round(150, draw) },
  ],
  clips: { [animation]: { frames: 48, moves: { light: spin(0.25), sign: move } } },
});

const pearl = (pen: Pen): void => {
  glow(pen, 0, 0, 70, '#c8f4ff');
  volume(pen, oval(0, 0, 52, 52), '#f4ecff', { gloss: 1 });
  glint(pen, -20, -22, 16);
};

/**
 * A still picture of the wheel. The posing code takes a whole rig, so the bare parts are wrapped
 * in one that has no clips, and no pose is given.
 */
const smallWheel = (pen: Pen): void =>
  drawPosed(pen, { name: 'wheel', frameRate: 1, parts: wheel(130).parts, clips: {} }, undefined);

/**
 * The multiples are typed as exact numbers because they are also the keys by which the tables of
 * stamp names are read, here and for the lucky coin.
 */
export const STAMPS: readonly (readonly [multiple: 3 | 7 | 10, colour: Colour])[] = [
  [3, '#1f8ad8'],
  [7, '#a03ad8'],
  [10, '#e8303a'],
];

/** How many times over a catch has paid. */
export const stamp = (multiple: number, colour: Colour, size: number): Drawn => [
  size * 1.5,
  size,
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    // A tilt of about 7 degrees. At size 84 the picture is 126 by 84, and the tilted oval reaches
    // 34 up and down of the 42 there is, so nothing is cut off.
    pen.rotate(-0.12);
    volume(pen, oval(0, 0, w * 0.44, h * 0.4), colour, { gloss: 0.8 });
    caption(pen, `×${multiple}`, 0, 0, { size: size * 0.62, ...CAPTIONS.gold, outlineWidth: size * 0.05 });
  },
];

/**
 * One size for all fish badges, however long or tall the fish is.
 */
const ICON = [150, 96] as const;
/** The least kind that a badge shows. */
const FIRST_ICON = 10;

export function pearls(look: MarlLook): Row[] {
  const { style, sourceId } = look;
  // The three badges are renamed because bomb, wheel and pearl are already drawing functions in
  // this module. What is left of the table goes on as art.
  const { bomb: bombBadge, wheel: wheelBadge, pearl: pearlBadge, critical, stamps, ...art } = SETTLEMENT_ART;
  // Ids 10 to 50. The next line adds 101 to 110 and 1001, and as these ranges don't overlap, no
  // fish gets two badges.
  const kinds = marlFish(sourceId).filter(({ id }) => id >= FIRST_ICON && id < 51);
  const rare = marlFish(sourceId).filter(({ id }) => (id > 100 && id < 111) || id === 1001);
  // Each entry pairs the name that the game asks for with the row that holds the picture. The row
  // itself is built below, and the atlas only points to its path.
  const icons = [...kinds, ...rare].map((kind) => {
    const draw = fishDrawer(kind, look, 1);
    return [
      settlementIcon(kind.id),
      inSheet('badges/fish')(
        `badges/fish/${kind.id}`,
        fitted(() => draw(0.2), ICON),
      ),
    ] as const;
  });
  // Groups and kings are shown as one of their members.
  const groups = [27, 32, 37].map((id) => [settlementIcon(id), icons[0]![1].path] as const);
  // The groups have no picture of their own and borrow the path of the first icon, so at least one
  // fish has to pass the filters. In the atlas they are spread last, which lets them win over an
  // icon of the same name.
  return [
    skeleton(PEARL_ART.gold, () => bubble('#ffc84a')),
    skeleton(PEARL_ART.blue, () => bubble('#4ab8ff')),
    skeleton(PEARL_ART.heart, heartRig),
    ...digits(PEARL_ART.digits, numerals(goldAmounts(87))),

    own(art.iconGround, [
      190,
      190,
      (pen) => {
        pen.translate(95, 95);
        glow(pen, 0, 0, 94, style.light, 0.8);
        volume(pen, oval(0, 0, 74, 74), style.panel.frame, { gloss: 1 });
        // Smaller by 10 than the oval beneath, which leaves that much of the frame's colour
        // showing as a rim.
        volume(pen, oval(0, 0, 64, 64), style.deep.top, { gloss: 0.4 });
      },
    ]),
    own(art.moneyGround, [230, 52, plate(style)]),
    ...icons.map(([, row]) => row),
    atlas(art.fishIcons, Object.fromEntries([...icons.map(([name, row]) => [name, row.path] as const), ...groups])),
    ...digits(art.digits, numerals(goldAmounts(44))),
    skeleton(bombBadge.skeleton, () => badge(bombBadge.animation, '#ff8a3a', bomb, swing(8))),
    skeleton(wheelBadge.skeleton, () => badge(wheelBadge.animation, '#ffe27a', smallWheel, spin())),
    skeleton(pearlBadge.skeleton, () => badge(pearlBadge.animation, '#9fe8ff', pearl, breathe(0.06))),
    ...STAMPS.map(([multiple, colour]) => own(stamps[multiple], stamp(multiple, colour, 84))),
    skeleton(critical.skeleton, () =>
      flashing('critical', round(330, centred(flareRing('#ffd24a'), 330, 330)), [critical.animation], 1.6),
    ),

    own('badges/notice', [900, 96, plate(style)]),
    clip(NOTICE_CLIP_5009, {
      seconds: 2.5,
      once: true,
      moves: {
        scale: { 0: 0.4, 0.16: 1.08, 0.26: 1, 2.5: 1 },
        opacity: { 0: 0, 0.12: 255, 2.2: 255, 2.5: 0 },
      },
    }),
  ];
}

/** Where the game tells its players something. */
export const notice = (): Branch =>
  NOTICE_5009.slice(1, -1).reduce<Branch>(
    (child, name) => node(name, [child]),
    node(NOTICE_5009.at(-1)!, { size: [900, 96] }, sprite('badges/notice'), [
      node('New RichText', { size: [840, 60] }),
    ]),
  );
