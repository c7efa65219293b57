/*
 * Builds four rigs: the lightning fish, a storm, a ring that closes around a target, and the
 * flashes that strike it. All the lightning is painted by `bolt` into small sets of pictures, each
 * with its own seed, and the clips make it move by switching between the pictures of a set. The
 * names that `variants` gives the pictures are therefore the link between a part and its motion,
 * and some drawings also read the number at the end of the seed.
 */
import { glow, type Pen } from '../kit';
import { glint } from '../creatures/volume';
import { halo, rays } from '../specials/light';
import { both, breathe, keys, spin } from '../rig/motion';
import { art, type Art, type Motion, type Part, type Rig } from '../rig/rig';
import { bolt } from './bolt';
import { flung, lightPart, Performer, RATE, scattered, size, vanish } from './troupe';

const WIDTH = 139;
const BLUE = '#4aa8ff';
const PALE = '#c8ecff';

/** Lightning that runs round a circle. */
const crackle = (radius: number, seed: string, width: number): Art =>
  art(-radius * 1.3, -radius * 1.3, radius * 2.6, radius * 2.6, (pen) => {
    const corners = 7;
    // The remainder brings corner 7 back to corner 0, so the last bolt closes the circle.
    const spot = (i: number) => {
      const angle = ((i % corners) / corners) * 2 * Math.PI;
      return [Math.cos(angle) * radius, Math.sin(angle) * radius] as const;
    };
    // A seed of its own for each side keeps the seven bolts from having the same shape.
    for (let i = 0; i < corners; i++) bolt(pen, spot(i), spot(i + 1), `${seed}${i}`, width, BLUE);
  });

/** Several pictures of one thing that take turns. `late`: where in the round it begins. */
const flicker =
  (names: readonly string[], times: number, late = 0): Motion =>
  (share) => ({ show: names[Math.floor((share * times + late) * names.length) % names.length] });

/**
 * The name has an underscore and the seed has none: for `Arc` the first picture is `Arc_0`, drawn
 * from seed `Arc0`. Code that reads a digit from the seed by position depends on this.
 */
const variants = (name: string, count: number, draw: (seed: string) => Art): Record<string, Art> =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [`${name}_${i}`, draw(`${name}${i}`)]));

const spark = art(-13, -13, 26, 26, (pen) => {
  glow(pen, 0, 0, 12, BLUE);
  glint(pen, 0, 0, 11, '#e8f8ff');
});

/**
 * Shakes by at most `force` each way; the two speeds differ, so the path does not repeat quickly.
 */
const jolted =
  (force: number): Motion =>
  (share) => ({ x: Math.sin(share * 173) * force, y: Math.cos(share * 131) * force });

function fish(): Rig {
  const sparks = scattered(
    'Spark',
    12,
    () => ({ add: true, art: spark }),
    (chance) => flung(chance, { reach: 120, scale: 1.3, late: 0.6 }),
  );
  const arcs = variants('Arc', 3, (seed) => crackle(62, seed, 1.1));
  const behind: Part[] = [
    lightPart('Rays', rays(90, '#3f8fff', 16, 0.34), { scale: 2 }),
    lightPart('Halo', halo(90, '#2a7aff', 0.9), { scale: 1.5 }),
  ];
  const before: Part[] = [{ name: 'Arc', add: true, art: arcs }, ...sparks.parts];
  const star = new Performer('闪电鱼', WIDTH, behind, before);
  // Three pictures in ten rounds make 30 changes, about one every second frame of the 67-frame
  // clip.
  const arcing = flicker(Object.keys(arcs), 10);
  const shown =
    (scale: number, alpha: number): Motion =>
    () => ({ ...size(scale), alpha });
  // The size the fish has reached when it is fully charged. `In` ends at it, and `Idle` and `Hit`
  // are built on it, so a new value belongs here and not in the single clips. `Hit` closes at 0.8
  // of it, about 1.07, which is where `Out` begins.
  const charged = 1.34;

  // The clips are made to follow on from each other: the halo, for instance, ends `In` at size 1.2
  // and full alpha, which is how `Idle` holds it and where `Hit` starts.
  return star.rig('Symbol_106', {
    Move: [star.act(35, 3, { Star: breathe(0.04), Halo: (share) => ({ ...size(0.6), alpha: 0.5 * share }) })],
    // It draws power together.
    In: [
      star.act(67, 3, {
        Star: both(keys([0, {}], [0.5, size(0.92)], [1, size(charged)]), (share) => jolted(3 * share)(share)),
        // Both values rise evenly, to 1.2 and 1 at the end.
        Halo: (share) => ({ ...size(0.6 + share * 0.6), alpha: 0.5 + 0.5 * share }),
        Rays: both(spin(-0.3), (share) => ({ ...size(1.6 - share), alpha: share })),
        Arc: both(arcing, (share) => ({ ...size(1.6 - 0.5 * share), alpha: share > 0.3 ? 1 : 0 })),
        ...sparks.moves,
      }),
    ],
    Idle: [
      star.act(60, 3, {
        Star: both(shown(charged, 1), breathe(0.04, { times: 3 })),
        Halo: both(shown(1.2, 1), breathe(0.1, { times: 4 })),
        Rays: both(spin(0.2), shown(0.7, 0.8)),
        Arc: both(flicker(Object.keys(arcs), 8), shown(1.25, 1)),
      }),
    ],
    // The first flash falls on the tenth frame.
    Hit: [
      star.act(
        70,
        5,
        {
          Star: both(
            shown(charged, 1),
            jolted(5),
            keys([0, {}], [0.14, size(1.25)], [0.3, {}], [0.45, size(1.12)], [1, size(0.8)]),
          ),
          Halo: keys(
            [0, size(1.2)],
            [0.14, size(2)],
            [0.3, size(1.4)],
            [0.45, size(1.8)],
            [1, { ...size(0.8), alpha: 0.4 }],
          ),
          Rays: both(
            spin(0.5),
            keys([0, size(0.7)], [0.14, size(1.7)], [0.6, size(1.2)], [1, { ...size(0.7), alpha: 0 }]),
          ),
          Arc: both(
            flicker(Object.keys(arcs), 14),
            keys([0, size(1.3)], [0.14, size(1.8)], [1, { ...size(1.1), alpha: 0.2 }]),
          ),
          ...sparks.moves,
        },
        { 10: 'Shake', 26: 'Shake', 44: 'Shake' },
      ),
    ],
    Out: [
      star.act(21, 1, {
        Star: keys([0, size(1.07)], [1, {}]),
        // Starts at the size and alpha with which `Hit` leaves the halo, then fades to nothing.
        Halo: (share) => ({ ...size(0.8), alpha: 0.4 * (1 - share) }),
      }),
    ],
    BowChi: [
      star.act(116, 8, vanish(116, 0.06, 1.2, 0.4), {
        5: 'BowChiCoin',
        30: 'TurnR1',
        63: 'Hit',
        77: 'TurnR2',
        105: 'AllDown',
        113: 'AllOut',
      }),
    ],
    NoBowChi: [star.act(45, 3, vanish(45, 0.62, 1.2, 0.4))],
  });
}

/** A storm in the middle of the sea. */
function storm(): Rig {
  const rings = variants('Outer', 3, (seed) => crackle(75, seed, 1.2));
  const inner = variants('Inner', 3, (seed) => crackle(52, seed, 0.9));
  const spokes = variants('Spokes', 3, (seed) =>
    art(-105, -105, 210, 210, (pen) => {
      for (let i = 0; i < 5; i++) {
        // Position 6 is the digit after the six letters of `Spokes`, so renaming the set would
        // break this. Each next digit turns the picture by 0.31 of the gap between spokes, so the
        // spokes jump as the pictures change.
        const angle = ((i + seed.charCodeAt(6) * 0.31) / 5) * 2 * Math.PI;
        // Lengths 88, 95 and 102 in turn, all within the half-width of 105.
        const far = 88 + (i % 3) * 7;
        const [x, y] = [Math.cos(angle), Math.sin(angle)];
        bolt(pen, [x * 37, y * 37], [x * far, y * far], `${seed}${i}`, 0.9, BLUE);
      }
    }),
  );
  return {
    name: 'FX_Lightning',
    frameRate: RATE,
    parts: [
      lightPart('Glow', halo(100, '#1f5fe0', 0.6), { scale: 2.3 }),
      { name: 'Spokes', add: true, scale: 2, art: spokes },
      { name: 'Outer', add: true, scale: 2, art: rings },
      { name: 'Inner', add: true, scale: 2, art: inner },
    ],
    clips: {
      animation: {
        frames: 60,
        moves: {
          Glow: breathe(0.09, { times: 3 }),
          Spokes: both(flicker(Object.keys(spokes), 6), spin(0.2)),
          Outer: both(flicker(Object.keys(rings), 6, 0.3), spin(0.25)),
          Inner: both(flicker(Object.keys(inner), 5, 0.6), spin(-0.5)),
        },
      },
    },
  };
}

/** Closes around a fish that the lightning is going to strike. */
function ring(): Rig {
  const arcs = variants('Arc', 3, (seed) => crackle(44, seed, 1));
  const mark = art(-60, -60, 120, 120, (pen) => {
    for (let i = 0; i < 4; i++) {
      pen.beginPath();
      // Four arcs of 0.97 radians with gaps of about 0.6 between them.
      pen.arc(0, 0, 50, (i * Math.PI) / 2 + 0.3, (i * Math.PI) / 2 + 1.27);
      pen.lineWidth = 5;
      pen.strokeStyle = '#2a7affb0';
      pen.stroke();
      // The path is still there after the first stroke, so the pale line runs along the middle of
      // the blue one.
      pen.lineWidth = 2;
      pen.strokeStyle = PALE;
      pen.stroke();
    }
  });
  // Begins at 2.4 times the size and reaches 1 at a ninth of the clip, about frame 11 of 100; the
  // maximum then holds it there.
  const close = (share: number) => 1 + Math.max(0, 1 - share * 9) * 1.4;
  return {
    name: 'FX_LightningRing',
    frameRate: RATE,
    parts: [
      lightPart('Glow', halo(60, '#2a7aff', 0.6)),
      lightPart('Mark', mark),
      { name: 'Arc', add: true, art: arcs },
    ],
    clips: {
      // It lasts until the flash comes.
      In: {
        frames: 100,
        moves: {
          // Fades in over the first eighth, then pulses between 0.4 and 1.
          Glow: (share) => ({ alpha: Math.min(1, share * 8) * (0.7 + 0.3 * Math.sin(share * 40)) }),
          Mark: both(spin(1.2), (share) => ({ ...size(close(share)), alpha: Math.min(1, share * 12) })),
          Arc: both(flicker(Object.keys(arcs), 12), (share) => ({
            ...size(close(share)),
            alpha: share < 0.08 ? 0 : 0.9,
          })),
        },
      },
      Hit: {
        frames: 20,
        moves: {
          Glow: breathe(0.25, { times: 2 }),
          Mark: both(spin(0.5), breathe(0.12, { times: 2 })),
          Arc: both(flicker(Object.keys(arcs), 5), breathe(0.2, { times: 2 })),
        },
      },
      Out: {
        frames: 12,
        moves: Object.fromEntries(
          ['Glow', 'Mark', 'Arc'].map((part) => [part, (share: number) => ({ ...size(1 + share), alpha: 1 - share })]),
        ),
      },
    },
  };
}

/**
 * The flash starts this far above the origin and ends on it, so the rig's origin is the point that
 * is struck.
 */
const HIGH = 330;

const foot = art(-70, -50, 140, 100, (pen: Pen) => {
  // Squashes everything painted after it, so the glow lies flat like light on the ground; 68
  // becomes 47.6 high and fits the half-height of 50.
  pen.scale(1, 0.7);
  glow(pen, 0, 0, 68, BLUE);
  glow(pen, 0, 0, 34, '#ffffff', 0.9);
  glint(pen, 0, 0, 62, '#d8f4ff');
});

/** Flashes from above, as long as the fish shrinks. */
function strike(): Rig {
  const flashes = variants('Flash', 6, (seed) =>
    art(-90, -HIGH - 10, 180, HIGH + 20, (pen) => {
      // Reads the digit after the five letters of `Flash`. Digits 0, 1 and 2 give -1, 0 and 1,
      // then it repeats, so the flashes come from the left, from straight above and from the
      // right.
      const lean = (seed.charCodeAt(5) % 3) - 1;
      bolt(pen, [lean * 44, -HIGH], [0, 0], seed, 2.6, BLUE);
    }),
  );
  const names = Object.keys(flashes);
  const clip = (first: number) => {
    // Each flash stands for a moment and leaves a dark one.
    const moments = [0, 0.16, 0.3, 0.5, 0.72];
    // The first moment is 0, so one is found for any share from 0 up.
    const since = (share: number) => share - moments.findLast((at) => at <= share)!;
    const which = (share: number) => moments.findLastIndex((at) => at <= share);
    return {
      frames: 60,
      moves: {
        // At share 0.35 the third moment, 0.3, is the latest and 0.05 has passed. With `first` 4
        // the picture is (4 + 2) % 6 = 0, at alpha 0.6. Once 0.1 has passed, no picture is named
        // until the next moment.
        Flash: (share: number) => ({
          show: since(share) < 0.1 ? names[(first + which(share)) % names.length]! : '',
          alpha: Math.max(0, 1 - since(share) * 8),
        }),
        // Spreads and fades from each moment on, and is gone after a seventh of the clip.
        Foot: (share: number) => ({
          ...size(0.8 + since(share) * 4),
          alpha: share > 0.9 ? 0 : Math.max(0, 1 - since(share) * 7),
        }),
      },
    };
  };
  // The different first pictures give the three clips different runs of flashes from the same six
  // drawings.
  return {
    name: 'FX_LightningHit',
    frameRate: RATE,
    parts: [{ name: 'Flash', add: true, art: flashes }, lightPart('Foot', foot)],
    clips: { Hit_1: clip(0), Hit_2: clip(2), Hit_3: clip(4) },
  };
}

/** The lightning fish, and what it does to others. */
export const lightning = (): Rig[] => [fish(), storm(), ring(), strike()];
