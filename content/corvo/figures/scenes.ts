/*
 * Draws the large set pieces: a whirling hole, a flood that crosses the sea, an iron band that
 * announces bosses, a banner for free shots and a rolling bear. Each builder paints pictures
 * around a part's own origin, lists the parts from back to front, and adds clips whose motions
 * turn a share of the time into a pose. Some parts must seem joined without being parent and
 * child, such as the band and its stripes or the ball and its fuse, so their motions are worked
 * out to agree. The flood's two clips belong together: the second starts where the first leaves
 * the water.
 */
import { CORVO_EBB } from '../../../v2/src/mirror-corvo/art';
import { trace } from '../../creatures/curve';
import { glint, oval, stroke, tube, volume } from '../../creatures/volume';
import { softRing } from '../../hosted/art/auras';
import { caption, CAPTIONS, fade, glow, linear, radial, random, type Colour } from '../../kit';
import { both, breathe, keys, spin } from '../../rig/motion';
import { art, type Art, type Clip, type Motion, type Rig } from '../../rig/rig';
import { halo, rays } from '../../specials/light';
import { FLEET } from '../fish/fleet';
import { stormBall } from '../fish/specials';
import { anchorSign, chain, DEEP, EMBER, IRON, LAMP, plate, porthole, seam, SPARK, STEEL } from '../look';
import { portrait } from './portrait';
import { clip, each, pop, RATE, size, wearing, within } from './moves';

/** The hole in the sea through which a dragon comes. */
export function wormhole(): Rig {
  // Paints one wheel of curved arms. The seed gives each wheel its own mix of widths and
  // strengths.
  const whirl = (seed: string, reach: number, arms: number, colour: Colour): Art =>
    art(
      -reach,
      -reach,
      reach * 2,
      reach * 2,
      (pen) => {
        const chance = random(seed);
        for (let i = 0; i < arms; i++) {
          // Each arm needs a path of its own; otherwise every stroke would go over the earlier
          // arms again with a new width and colour. The first lineTo on an empty path only sets
          // the starting point.
          pen.beginPath();
          const from = (i / arms) * 2 * Math.PI;
          for (let step = 0; step <= 22; step++) {
            // An arm runs from 0.2 to 0.96 of the reach, so its middle line stops short of the
            // box's edge. Over its 22 steps it bends by 2.86 radians, a little less than half a
            // turn.
            const far = reach * (0.2 + 0.76 * (step / 22));
            const angle = from + step * 0.13;
            pen.lineTo(Math.cos(angle) * far, Math.sin(angle) * far);
          }
          pen.lineWidth = chance.between(3, 11);
          pen.strokeStyle = fade(colour, chance.between(0.25, 0.8));
          pen.stroke();
        }
      },
      1.2,
    );
  // The inner wheel is given twice the spin of the outer one, which makes the whirl seem to
  // quicken towards the hole.
  return {
    name: 'blackhole',
    frameRate: RATE,
    parts: [
      { name: 'Glow', add: true, art: halo(190, '#6a4aff', 0.8) },
      { name: 'Outer', add: true, art: whirl('outer', 176, 20, '#8a6aff') },
      { name: 'Inner', add: true, art: whirl('inner', 128, 15, SPARK) },
      {
        name: 'Hole',
        art: art(
          -90,
          -90,
          180,
          180,
          (pen) => {
            // Nearly opaque up to 0.62 of 88 units, then clearing to nothing at the rim. The box
            // ends at 90, so a plain rectangle can be filled without its corners showing. The last
            // stop keeps the violet with zero alpha, so the fade does not change its hue.
            pen.fillStyle = radial(pen, 0, 0, 88, ['#000004', [0.62, '#04021a'], [0.82, '#2a1a8ac0'], '#2a1a8a00']);
            pen.fillRect(-90, -90, 180, 180);
          },
          1,
        ),
      },
      { name: 'Rim', add: true, art: art(-90, -90, 180, 180, (pen) => softRing(pen, 66, 16, '#bfa8ff')) },
    ],
    clips: {
      play: clip(2.4, {
        Outer: spin(-1),
        Inner: spin(-2),
        Glow: breathe(0.08, { times: 2 }),
        Rim: breathe(0.05, { times: 4 }),
      }),
    },
  };
}

/** A wall of water that rolls over the sea until nothing else is seen, and then leaves another one behind it. */
export function transition(): Rig {
  const W = 700;
  const H = 1000;
  /** Half as long as the water, which covers the widest screen, and how far it rolls until no drop of it is seen. */
  const FLOOD = 1050;
  // Far enough for the trailing wave as well, whose middle lies 850 units behind the flood's.
  const AWAY = 2300;
  // One wave with its crest to the right. It serves at both ends of the flood, mirrored at the
  // back. At 0.7 pixels to a unit and a scale of 1.9 it is soft, as moving water may be.
  const wave = art(
    -W / 2,
    -H / 2,
    W,
    H,
    (pen) => {
      const chance = random('wall');
      // The crest's x at a height. Two sines of unlike length keep it from looking regular, and it
      // stays between 94 and 286, inside the box's half width of 350 even with the foam on it.
      const edge = (y: number) => 190 + 70 * Math.sin(y / 130) + 26 * Math.sin(y / 37);
      // Four sheets from pale to deep, each set further back than the last. As later ones cover
      // earlier ones, a pale band stays free along the crest.
      for (const [shift, colour, alpha] of [
        [0, '#eaffff', 0.9],
        [-26, '#7ad8e8', 0.85],
        [-70, '#2a8fb0', 0.85],
        [-150, '#0f4c70', 0.8],
      ] as const) {
        pen.beginPath();
        pen.moveTo(-W / 2, -H / 2);
        // Follows the crest downwards in steps of 12, short enough for the finer of the two sines
        // to look smooth.
        for (let y = -H / 2; y <= H / 2; y += 12) pen.lineTo(edge(y) + shift, y);
        pen.lineTo(-W / 2, H / 2);
        pen.closePath();
        // Clear at the back and full near the crest, so that the wave has no hard edge where it
        // lies over the flood.
        pen.fillStyle = linear(pen, -W / 2, 0, 260, 0, [
          fade(colour, 0),
          [0.35, fade(colour, alpha * 0.6)],
          fade(colour, alpha),
        ]);
        pen.fill();
      }
      // Foam. Squaring the chance crowds the bubbles towards the crest: 0.5 puts one 65 units
      // behind it, not 130.
      for (let i = 0; i < 240; i++) {
        const y = chance.between(-H / 2, H / 2);
        const x = edge(y) - 260 * chance.next() ** 2;
        const r = chance.between(2, 13);
        pen.beginPath();
        // An angle of 7 is more than a full turn, which the canvas draws as a whole circle.
        pen.arc(x, y, r, 0, 7);
        pen.fillStyle = radial(pen, x - r * 0.3, y - r * 0.3, r, ['#ffffffd0', '#ffffff50']);
        pen.fill();
      }
    },
    0.7,
  );
  const anchor = art(
    -90,
    -330,
    180,
    420,
    (pen) => {
      // The chain hangs from above, its points running from -322 to -56. It is painted first, so
      // that the anchor lies over its lower end.
      chain(
        pen,
        Array.from({ length: 20 }, (_, i) => [0, -322 + i * 14] as const),
        9,
        IRON,
      );
      anchorSign(pen, 0, 0, 170, STEEL);
    },
    1,
  );
  /** Deep water between the first wave and the last. Its ends are soft: the waves hide them. */
  const flood = art(
    -FLOOD,
    -H / 2,
    2 * FLOOD,
    H,
    (pen) => {
      // The water reaches its full colour 252 units in from each end, which leaves about 800 units
      // of it on either side of the middle. A gradient this smooth can do with the low detail of
      // 0.4.
      pen.fillStyle = linear(pen, -FLOOD, 0, FLOOD, 0, [
        fade('#0d4468', 0),
        [0.12, '#0d4468'],
        [0.5, '#0a3350'],
        [0.88, '#0d4468'],
        fade('#0d4468', 0),
      ]);
      pen.fillRect(-FLOOD, -H / 2, 2 * FLOOD, H);
    },
    0.4,
  );
  /** From beside the widest screen to its middle, or on from there. */
  const roll = (part: number, from: number, to: number): Motion =>
    keys([0, { x: part + from }], [0.9, { x: part + to * 0.98 }], [1, { x: part + to }]);
  // All four parts take the same path, each from its own offset, so they move as one body of
  // water. The waves sit 850 units ahead of and behind the middle. Coming in, the water is in
  // place at 0.9 of the clip and waits; going out, it has covered 2254 of 2300 units by then.
  const rolling = (from: number, to: number): Record<string, Motion> => ({
    Flood: roll(0, from, to),
    Front: roll(FLOOD - 200, from, to),
    Back: both(roll(200 - FLOOD, from, to), () => ({ scaleX: -1 })),
    Anchor: both(roll(0, from, to), (share) => ({ turn: 26 * Math.sin(share * 9), y: 30 * Math.sin(share * 7) })),
  });
  // The order is depth: the anchor hangs before the flood and the back wave, but the front wave
  // rolls over it.
  return {
    name: 'eff_field_boss',
    frameRate: RATE,
    parts: [
      { name: 'Flood', art: flood },
      { name: 'Back', scale: 1.9, art: wave },
      { name: 'Anchor', art: anchor },
      { name: 'Front', scale: 1.9, art: wave },
    ],
    clips: {
      play_b: clip(1.8, rolling(-AWAY, 0)),
      [CORVO_EBB]: clip(1.5, rolling(0, AWAY)),
    },
  };
}

/**
 * One boss to announce. The record's key, not this id, names the picture, the title and the clip.
 */
interface Warning {
  /**
   * Finds both the portrait and the name in FLEET, so it must exist there.
   */
  readonly id: number;
  readonly cry: string;
  readonly light: Colour;
}

/**
 * Height of the open band. The stripes' places and the way they travel are taken from it.
 */
const HEIGHT = 210;
/**
 * Length of a warning. The shares in its keys are parts of this, so 0.1 is 0.3 seconds.
 */
const SECONDS = 3;

/** Iron all across the screen, its edges striped. Of one strip: stretched it is wider than any screen. */
const iron = art(
  -8,
  -HEIGHT / 2,
  16,
  HEIGHT,
  (pen) => {
    // The colour changes only from top to bottom, so the strip can be pulled sideways without
    // showing it. Stretched 150 times, its 16 units become 2400.
    pen.fillStyle = linear(pen, 0, -HEIGHT / 2, 0, HEIGHT / 2, [
      '#0a141c',
      [0.14, '#2c404c'],
      [0.5, '#16242e'],
      [0.86, '#2c404c'],
      '#0a141c',
    ]);
    pen.fillRect(-8, -HEIGHT / 2, 16, HEIGHT);
  },
  1,
);

const stripes = art(
  -800,
  -13,
  1600,
  26,
  (pen) => {
    pen.fillStyle = '#12100a';
    pen.fillRect(-800, -13, 1600, 26);
    // Slanted stripes, one to 44 units, 22 wide and leaning by 18. They start and end beyond the
    // box, so no bare corner is left at either end.
    for (let x = -820; x < 820; x += 44) {
      pen.beginPath();
      for (const [dx, y] of [
        [0, 13],
        [22, 13],
        [40, -13],
        [18, -13],
      ] as const)
        pen.lineTo(x + dx, y);
      pen.fillStyle = linear(pen, 0, -13, 0, 13, [LAMP, '#e88a1a']);
      pen.fill();
    }
  },
  1,
);

/** Announces bosses: a band of iron slams shut over the sea, sirens turn, and the boss swims past his own name. */
const warning = (name: string, bosses: Readonly<Record<string, Warning>>) => (): Rig => {
  // The keys of the record. Each one names a picture, a title and a clip, which is how a clip
  // finds its boss.
  const names = Object.keys(bosses);
  const star = (key: string): Art => portrait(bosses[key]!.id, [420, 300], 1.5);
  const title = (key: string): Art =>
    art(
      -230,
      -80,
      460,
      160,
      (pen) => {
        const { id, cry } = bosses[key]!;
        caption(pen, FLEET[id]!.name, 0, -22, {
          size: 76,
          weight: 900,
          fill: ['#ffffff', '#ffe27a', '#ff8a1a'],
          outline: '#3a0602',
          outlineWidth: 7,
          maxWidth: 440,
        });
        caption(pen, cry, 0, 46, { size: 28, ...CAPTIONS.white, outlineWidth: 4, maxWidth: 430 });
      },
      1.5,
    );
  // The band as it opens and shuts: it slams to 1.1 of its height within 0.21 seconds, settles,
  // holds until 0.9 and closes to a line.
  const open = keys([0, { scaleY: 0.01 }], [0.07, { scaleY: 1.1 }], [0.1, {}], [0.9, {}], [1, { scaleY: 0.01 }]);
  // Keeps a stripe on the edge of the iron, which is scaled while the stripe is not. For the top
  // one, way is -1: at a scaleY of 0.01 it is moved about 104 units down to the middle, at 1.1 it
  // is pushed 10.5 up. Below 0.1 both stripes would lie on each other, so they are hidden.
  // Meanwhile they slide 176 units, four stripes' worth, in opposite directions.
  const edge =
    (way: number): Motion =>
    (share) => ({
      y: -way * (HEIGHT / 2) * (1 - (open(share).scaleY ?? 1)),
      x: way * share * 176,
      alpha: open(share).scaleY! < 0.1 ? 0 : 1,
    });
  // Lights come up only once the band stands open.
  const shown = within(0.08, 0.2, keys([0, { alpha: 0 }], [1, {}]));
  // They start to go just before the band closes, so they do not hang over a shut one.
  const gone = within(0.88, 0.96, keys([0, {}], [1, { alpha: 0 }]));
  // One boss's clip. He waits 900 units to the right until the band is open, darts in, drifts
  // slowly while his title is read, backs up a little and shoots out to the left. The title lands
  // just after him and swells away as he goes.
  const play = (key: string): Clip =>
    clip(SECONDS, {
      Band: both(open, () => ({ scaleX: 150 })),
      Top: edge(-1),
      Foot: edge(1),
      Rays: both(shown, gone, (share) => ({ turn: share * 70 })),
      Star: wearing(
        key,
        keys(
          [0, { x: 900 }],
          [0.1, { x: 900 }],
          [0.22, { x: -30 }],
          [0.28, {}],
          [0.85, { x: -34 }],
          [0.89, { x: 10 }],
          [1, { x: -1500 }],
        ),
      ),
      Title: wearing(
        key,
        keys(
          [0, size(2.4, { alpha: 0 })],
          [0.18, size(2.4, { alpha: 0 })],
          [0.26, size(0.94)],
          [0.3, {}],
          [0.87, size(1.04)],
          [0.94, size(1.3, { alpha: 0 })],
          [1, { alpha: 0 }],
        ),
      ),
      ...each(['LampLeft', 'LampRight'], () => both(shown, gone, (share) => ({ turn: share * 720 }))),
    });
  const siren = art(
    -230,
    -40,
    460,
    80,
    (pen) => {
      // Two opposite beams that clear towards their far ends. The glow painted afterwards hides
      // the point where they meet. The lamp makes two full turns in a clip.
      for (const side of [-1, 1]) {
        pen.beginPath();
        pen.moveTo(0, 0);
        pen.lineTo(side * 226, -38);
        pen.lineTo(side * 226, 38);
        pen.fillStyle = linear(pen, 0, 0, side * 226, 0, ['#ff5a3ae0', '#ff3a1a00']);
        pen.fill();
      }
      glow(pen, 0, 0, 38, '#ff5a3a');
    },
    1,
  );
  // The title comes last, so it stays readable where boss, rays and lamps cross it. Star and Title
  // hold a picture for each boss, and the clip picks one.
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Band', art: iron },
      { name: 'Rays', at: [220, 0], scale: 2.9, add: true, art: rays(90, bosses[names[0]!]!.light, 16) },
      { name: 'Top', at: [0, -HEIGHT / 2], art: stripes },
      { name: 'Foot', at: [0, HEIGHT / 2], art: stripes },
      { name: 'Star', at: [220, -4], art: each(names, star) },
      { name: 'LampLeft', at: [-430, -HEIGHT / 2], add: true, art: siren },
      { name: 'LampRight', at: [430, HEIGHT / 2], add: true, art: siren },
      { name: 'Title', at: [-190, 0], art: each(names, title) },
    ],
    clips: each(names, play),
  };
};

export const warningA = warning('boss_a', {
  boss104l: { id: 104, cry: '港口的火炮也没能击沉它！', light: SPARK },
  boss105l: { id: 105, cry: '熔炉深处，铁龙苏醒！', light: EMBER },
});

export const warningB = warning('boss_b', {
  boss102: { id: 102, cry: '全舰戒备，巨鲸逼近！', light: LAMP },
  boss103: { id: 103, cry: '他的船沉了，脾气还在！', light: '#5ad8a0' },
});

/** Thirty shots for nothing. */
export function gaussBanner(): Rig {
  // The banner pops in during the first 0.47 seconds and slides off to the right from 0.88 on. Its
  // pictures fade out themselves over the last tenth. The ball's own motion stands after the
  // shared fades and replaces the one it got there, so it has to repeat the fade next to its
  // wobble.
  return {
    name: 'message_B',
    frameRate: RATE,
    parts: [
      { name: 'Banner', bare: true },
      {
        name: 'Glow',
        parent: 'Banner',
        add: true,
        art: art(
          -190,
          -96,
          380,
          192,
          (pen) => {
            // Halves the height of the glow: a radius of 186 becomes 93, which fits the box's 96.
            pen.scale(1, 0.5);
            glow(pen, 0, 0, 186, SPARK, 0.9);
          },
          1,
        ),
      },
      {
        name: 'Plate',
        parent: 'Banner',
        art: art(-172, -66, 344, 132, (pen) => {
          plate(pen, { x: -164, y: -58, w: 328, h: 116 }, { skin: DEEP, radius: 28, rim: 6, bolts: 4 });
          // Both captions are set 46 units to the right, since the ball takes up the left end of
          // the plate.
          caption(pen, '磁暴炮', 46, -22, { size: 38, ...CAPTIONS.gold, outlineWidth: 4 });
          caption(pen, '免费 30 发', 46, 24, { size: 29, ...CAPTIONS.white, outlineWidth: 4 });
        }),
      },
      { name: 'Mine', parent: 'Banner', at: [-98, 0], art: art(-50, -50, 100, 100, (pen) => stormBall(pen, 36)) },
    ],
    clips: {
      message_203: clip(2.6, {
        Banner: both(within(0, 0.18, pop), within(0.88, 1, keys([0, {}], [1, { x: 260, alpha: 1 }]))),
        ...each(['Plate', 'Mine', 'Glow'], () => within(0.9, 1, keys([0, {}], [1, { alpha: 0 }]))),
        Mine: both(within(0.9, 1, keys([0, {}], [1, { alpha: 0 }])), (share) => ({
          turn: 12 * Math.sin(share * 14),
          ...size(1 + 0.05 * Math.sin(share * 20)),
        })),
      }),
    },
  };
}

/** The bear rolls himself up with all of his bombs, and jumps. */
export function bear(): Rig {
  // Ball, fuse and fire are parts side by side, not parent and child. The ball is flattened at the
  // start and the end of its one turn, as if it pushed off and landed.
  return {
    name: 'bear_Bomb',
    frameRate: RATE,
    parts: [
      { name: 'Fire', add: true, art: halo(74, EMBER) },
      {
        name: 'Ball',
        art: art(-56, -56, 112, 112, (pen) => {
          // Painted from back to front: the ears overlap the body, and the face then covers their
          // lower parts.
          volume(pen, oval(0, 0, 42, 42), '#8a5a3a', { gloss: 0.7 });
          for (const x of [-19, 19]) volume(pen, oval(x, -38, 11, 11), '#8a5a3a');
          volume(pen, oval(0, 0, 36, 33), '#a87450', { lineWidth: 2 });
          volume(pen, oval(0, 13, 17, 12), '#e8c49a', { lineWidth: 2 });
          volume(pen, oval(0, 7, 6, 4), '#20120a', { lineWidth: 1 });
          for (const x of [-14, 14]) porthole(pen, x, -7, 10, (inner) => glow(inner, 0, 0, 9, EMBER));
          stroke(pen, trace('-7,18 0,21 7,18'), 2.6, '#3a2010');
          // Straps that run from the side of the head to the goggles, one for each eye.
          stroke(pen, trace('-41,-2 -28,-10'), 7, IRON);
          stroke(pen, trace('41,-2 28,-10'), 7, IRON);
          seam(pen, [-30, 26], [30, 26], 5, 2.6);
        }),
      },
      {
        name: 'Fuse',
        at: [0, -44],
        art: art(-26, -34, 52, 46, (pen) => {
          // The cord ends at 14, -14, and the spark sits just beyond it. It is painted last, so
          // that it covers the tip.
          tube(pen, trace('0,8 4,-6 14,-14'), 5, '#e0c080');
          glow(pen, 15, -17, 16, EMBER);
          glint(pen, 15, -17, 14, '#fff0b0');
        }),
      },
    ],
    clips: {
      bear_Bomb: clip(0.6, {
        Ball: both(
          spin(1),
          keys([0, { scaleY: 0.82, scaleX: 1.12 }], [0.2, {}], [0.8, {}], [1, { scaleY: 0.82, scaleX: 1.12 }]),
        ),
        // Carries the fuse round the ball's middle on a circle of 44 units, at the pace of the
        // ball's spin. It rests 44 above that middle; at a quarter of the clip x and y are both
        // 44, which puts it level with the middle on the right, turned by 90 degrees.
        Fuse: (share) => ({
          x: Math.sin(share * 2 * Math.PI) * 44,
          y: 44 - Math.cos(share * 2 * Math.PI) * 44,
          turn: share * 360,
        }),
        Fire: breathe(0.2, { times: 3 }),
      }),
    },
  };
}
