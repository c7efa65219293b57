/*
 * Makes the sea of a battle and what shots do in it: ground, weeds, bubbles, ice, bullets, nets
 * and muzzle fire. `sea` returns the rows of pictures and clips, and `seaNodes` the nodes that
 * show the scenery under the same names. Weeds and frost take their shapes from seeded chance, so
 * that they can be drawn again alike. Ice is made only for games with an entry in `FROZEN_ART`,
 * which both functions look up.
 */
import { BULLET_PREFAB, FROZEN_ART, GROUP_PREFABS, HIT_NETS } from '../../../v2/src/mirror-marl/art/fish';
import { glint } from '../../creatures/volume';
import { headline } from '../../hosted/art/big-win';
import { reefScene } from '../../hosted/art/reef-scene';
import { bullet, muzzleFire, thrownNet } from '../../hosted/art/shots';
import { darker, fade, glow, lighter, linear, mix, radial, random, type Box, type Colour, type Pen } from '../../kit';
import { clip, named } from '../build/clips';
import { backdrop, moments, pictures, series, texture, type Drawn, type Row, inSheet } from '../build/rows';
import { animation, node, prefab, spray, sprite, type Branch } from '../build/tree';
import type { MarlLook } from '../look';

const GROUND = 'sea/ground';
const SWAY = 12;

/** Leaves that sway in the current, one after the other. */
const weeds =
  ([dark, bright]: readonly [Colour, Colour], seed: string) =>
  (share: number) =>
  (pen: Pen, { w, h }: Box): void => {
    // Starts afresh from the same seed for each picture, so the leaves keep their place and shape
    // while `share` moves them. The order of the draws matters: one more in between would change
    // the leaves that follow.
    const chance = random(seed);
    for (let leaf = 0; leaf < 12; leaf++) {
      const foot = w * chance.between(0.36, 0.64);
      const height = h * chance.between(0.45, 0.94);
      const lean = chance.between(-0.3, 0.3) * w;
      const late = chance.between(0, 0.3);
      const wide = chance.between(7, 12);
      const shade = chance.between(0, 0.45);
      const edge = (side: 1 | -1) =>
        Array.from({ length: 13 }, (_, i) => {
          const up = i / 12;
          // The wave runs up the leaf, with the tip 0.4 of a turn behind the foot. The foot stands
          // still and the tip moves by a tenth of the width, 21 of 210. A `share` of 1 equals 0,
          // so the sway repeats without a break.
          const swing = Math.sin((share + late - up * 0.4) * 2 * Math.PI) * w * 0.1 * up ** 1.5;
          // About half of `wide` at the foot, full at two fifths of the height and nothing at the
          // tip. The second sine ripples the edge by up to 22 percent.
          const half = wide * Math.sin(Math.PI * (0.16 + 0.84 * up)) * (1 + 0.22 * Math.sin(up * 22));
          return [foot + lean * up ** 1.4 + swing + side * half, h - up * height] as const;
        });
      pen.beginPath();
      // Goes up one edge and down the other; without `reverse` the outline would cross itself. The
      // first `lineTo` after `beginPath` only sets the starting point.
      for (const [x, y] of [...edge(-1), ...edge(1).reverse()]) pen.lineTo(x, y);
      pen.closePath();
      pen.fillStyle = linear(pen, 0, h, 0, h - height, [
        dark,
        mix(bright, dark, shade),
        lighter(bright, 0.25 - shade / 2),
      ]);
      pen.fill();
      pen.lineWidth = 1.5;
      pen.strokeStyle = fade(darker(dark, 0.5), 0.7);
      pen.stroke();
    }
  };

/** Where they stand, from the middle of the sea, and how large. */
const WEEDS = [
  [-585, -240, 0.95, 1],
  [-470, -272, 0.7, 2],
  [560, -246, 0.9, 2],
  [446, -278, 0.62, 1],
] as const;

const bubble: Drawn = [
  40,
  40,
  (pen) => {
    pen.beginPath();
    pen.arc(20, 20, 17, 0, 7);
    pen.fillStyle = radial(pen, 20, 22, 18, ['#ffffff08', [0.7, '#ffffff22'], [0.95, '#ffffffa0'], '#ffffff30']);
    pen.fill();
    glint(pen, 13, 12, 6);
  },
];

export const SPARK = 'spark';
export const BUBBLE = 'bubble';

/**
 * Painted in white, since the sprays in `prizes` bring their colour through `from`.
 */
const spark: Drawn = [
  64,
  64,
  (pen) => {
    glow(pen, 32, 32, 30, '#ffffff', 0.9);
    glint(pen, 32, 32, 30);
  },
];

/**
 * Has to match the folder and the key under which `sea` files the frost.
 */
const FROST = 'sea/frost';

/** Ice grows in from the edges of the screen. */
const frost: Drawn = [
  960,
  540,
  (pen, { w, h }) => {
    pen.fillStyle = '#c4eeff38';
    pen.fillRect(0, 0, w, h);
    const chance = random('frost');
    for (let i = 0; i < 190; i++) {
      const along = chance.next();
      // Two out of three crystals grow from the long edges. Number 1 starts at the bottom, 2 at
      // the top, 3 on the right and 6 on the left.
      const [x, y] = i % 3 ? [along * w, i % 2 ? h : 0] : [i % 2 ? w : 0, along * h];
      const length = chance.between(40, 170);
      const wide = chance.between(5, 13);
      // Points to the middle of the screen, give or take 0.55 radians, about 31 degrees.
      const turn = Math.atan2(h / 2 - y, w / 2 - x) + chance.between(-0.55, 0.55);
      const [across, down] = [Math.cos(turn), Math.sin(turn)];
      // Two facets share the line from root to tip, a light one and a darker one, each with its
      // corner at 70 percent of the length.
      for (const side of [-1, 1]) {
        pen.beginPath();
        pen.moveTo(x, y);
        pen.lineTo(x + across * length * 0.7 - side * down * wide, y + down * length * 0.7 + side * across * wide);
        pen.lineTo(x + across * length, y + down * length);
        pen.fillStyle = side < 0 ? '#f4fdff90' : '#8fd0f880';
        pen.fill();
      }
    }
  },
];

export const frozenWord: Drawn = [760, 190, headline('全屏冰冻', '#3ab0ff')];

/** Everything that shots do, and the sea that they are fired in. */
export const sea = (look: MarlLook): Row[] => {
  const { sourceId, mood, shot, net, weeds: colours } = look;
  // A game without an entry here gets no frost picture. `seaNodes` leaves out the ice on the same
  // condition, so that no node names a picture that wasn't made; the two checks belong together.
  const frozen = FROZEN_ART[sourceId];
  const hitNet = HIT_NETS[sourceId];
  return [
    backdrop(GROUND, () => reefScene(mood)),
    ...[1, 2].flatMap((kind): Row[] => [
      ...moments(`sea/weeds${kind}`, SWAY, [210, 270], weeds(colours, `weeds ${kind}`), 'sea/weeds'),
      clip(`sea/sway${kind}`, { seconds: 2.4 + kind * 0.5, pictures: series(`sea/weeds${kind}`, SWAY) }),
    ]),
    texture(BUBBLE, bubble),
    texture(SPARK, spark),
    ...(frozen ? pictures('sea', { frost }) : []),
    ...pictures('shots', {
      shot: [62, 112, bullet(shot)],
      net: [300, 300, thrownNet(net)],
      flash: [190, 190, muzzleFire(shot.colour)],
    }),
    named('bullet1', { seconds: 1, pictures: ['shots/shot'], moves: { scale: { 0: 0.62 } } }),
    named('bulletNet1', {
      seconds: 0.4,
      once: true,
      pictures: ['shots/net'],
      moves: { scale: { 0: 0.16, 0.1: 0.6, 0.16: 0.52, 0.4: 0.58 }, opacity: { 0: 255, 0.22: 255, 0.4: 0 } },
    }),
    named('bulletFire1', {
      seconds: 0.16,
      once: true,
      pictures: ['shots/flash'],
      moves: { scale: { 0: 0.3, 0.05: 0.62, 0.16: 0.5 }, opacity: { 0: 255, 0.06: 255, 0.16: 0 } },
    }),
    prefab(BULLET_PREFAB, node('Bullet', { scale: 0.62 }, sprite('shots/shot'))),
    // Nets of light carry fish that are caught as one.
    ...Object.values(GROUP_PREFABS).map(({ prefab: id, node: name }, i) =>
      prefab(id, node(name, [node('ring', { scale: 0.9 + i * 0.25, opacity: 150 }, sprite('shots/net'))])),
    ),
    ...(hitNet ? [inSheet('shots')(hitNet, [130, 130, thrownNet(net)])] : []),
  ];
};

/** The sea of the battle, with what moves in it. */
export const seaNodes = ({ sourceId }: MarlLook): Branch[] => [
  node('ChangeSceneNode', [
    node(
      'bg',
      { size: [1280, 720] },
      sprite(GROUND),
      WEEDS.map(([x, y, scale, kind], i) =>
        node(`ca_s_weed${i}`, { at: [x, y], scale }, sprite(`sea/weeds${kind}_1`), animation(`sea/sway${kind}`)),
      ),
    ),
  ]),
  ...bubbles(sourceId === 5009 ? 1.5 : 1),
  ...(FROZEN_ART[sourceId] ? [ice(sourceId)] : []),
];

/** They rise from the ground as a battle begins. */
const bubbles = (scale: number): Branch[] =>
  [260, 1010].map((x, i) =>
    node(
      `Bubble02_${i + 1}`,
      { at: [x * scale, 20 * scale] },
      spray({
        image: BUBBLE,
        seconds: 6,
        rate: 9,
        life: [4.5, 1],
        size: [15, 9],
        speed: [120, 40],
        angle: [90, 9],
        room: [150, 20],
        to: '#ffffffc0',
      }),
    ),
  );

/**
 * The frost is drawn at 960 by 540 and shown at twice that. `IceDing` gets no picture here; its
 * size is three quarters of `frozenWord`, which is 760 by 190.
 */
const ice = (sourceId: number): Branch =>
  node('iceNode', [
    node('iceBG', { size: [1920, 1080] }, sprite(FROST)),
    ...(sourceId === 5009 ? [node('sk')] : []),
    node('IceDing', { size: [570, 142] }, sprite()),
  ]);
