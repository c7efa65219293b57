/*
 * Builds three rigs for the firecracker fish: trembling as it waits, turning over in its jump, and
 * the explosion. The small pictures of sparks, paper, smoke and flame are made once when the
 * module loads and are shared by the scattered pieces. Each scattered group brings its parts
 * together with the motions for them, and the explosion joins several such groups into a single
 * clip.
 */
import { apart, darker, fade, glow, lighter, type Colour, type Pen } from '../kit';
import { glint, oval, volume } from '../creatures/volume';
import { halo, rays } from '../specials/light';
import { both, keys, spin } from '../rig/motion';
import { art, type Art, type Motion, type Rig } from '../rig/rig';
import { flung, lightPart, Performer, RATE, scattered, size, together } from './troupe';

/** As large as it swims in the sea. */
const WIDTH = 151;

const spark = art(-14, -14, 28, 28, (pen) => {
  glow(pen, 0, 0, 13, '#ffb02a');
  glint(pen, 0, 0, 12, '#fff2b0');
});

/**
 * A scrap of paper with a darker edge and a pale streak, painted once for each colour so that
 * pieces can pick among finished pictures.
 */
const shred = (colour: Colour): Art =>
  art(-7, -5, 14, 10, (pen) => {
    pen.beginPath();
    pen.moveTo(-6, -3);
    pen.lineTo(5, -4);
    pen.lineTo(6, 3);
    pen.lineTo(-5, 4);
    pen.closePath();
    pen.fillStyle = colour;
    pen.fill();
    pen.lineWidth = 0.8;
    pen.strokeStyle = darker(colour, 0.5);
    pen.stroke();
    pen.fillStyle = fade(lighter(colour, 0.7), 0.6);
    pen.fillRect(-4, -3, 7, 1.6);
  });
const SHREDS = (['#e8241f', '#ff5a3a', '#c40f1c', '#ffc53a', '#ffe27a'] as const).map(shred);

const puff = (colour: Colour): Art =>
  art(-40, -40, 80, 80, (pen) => {
    // Three overlapping glows make a lump instead of a clean disc.
    for (const [x, y, radius] of [
      [-12, 6, 24],
      [12, 8, 22],
      [0, -12, 25],
    ] as const) {
      glow(pen, x, y, radius, colour, 0.5);
    }
  });
const SMOKE = (['#ff8a4a', '#b0503a', '#ffd08a'] as const).map(puff);

/** A wreath of flame: the fire that the explosion is made of. */
const flame = art(-84, -84, 168, 168, (pen) => {
  // Paints a closed star with `count` points. Odd corners lie at 0.66 of the radius and even ones
  // between 0.8 and 1, uneven because of the sine. For radius 80 the notches are at 52.8.
  const tongues = (radius: number, count: number, colours: readonly [Colour, Colour]) => {
    pen.beginPath();
    for (let i = 0; i < count * 2; i++) {
      const angle = (i / (count * 2)) * 2 * Math.PI;
      const far = radius * (i % 2 ? 0.66 : 0.9 + 0.1 * Math.sin(i * 2.3));
      pen.lineTo(Math.cos(angle) * far, Math.sin(angle) * far);
    }
    pen.closePath();
    const fill = pen.createRadialGradient(0, 0, radius * 0.2, 0, 0, radius);
    fill.addColorStop(0, colours[0]);
    fill.addColorStop(1, colours[1]);
    pen.fillStyle = fill;
    pen.fill();
  };
  // Painted from the largest to the smallest, since each fill covers the one below. The counts 13,
  // 11 and 9 differ, so the tips do not line up.
  tongues(80, 13, ['#ffb52a', '#d8241f']);
  tongues(62, 11, ['#fff0b0', '#ff8a1a']);
  tongues(42, 9, ['#ffffff', '#ffe27a']);
});

/**
 * `ring` is a function declaration and so can be used above the place where it stands; as a
 * `const` arrow it might be reached too early.
 */
const wave = art(-90, -90, 180, 180, (pen) => ring(pen, 78, '#ffdf8a'));

/**
 * Strokes one circle three times, wide and faint first and the solid line last, for a glowing
 * edge.
 */
function ring(pen: Pen, radius: number, colour: Colour): void {
  for (const [width, alpha] of [
    [18, 0.2],
    [9, 0.45],
    [3.4, 1],
  ] as const) {
    pen.beginPath();
    pen.arc(0, 0, radius, 0, 7);
    pen.lineWidth = width;
    pen.strokeStyle = fade(colour, alpha);
    pen.stroke();
  }
}

/** A cracker of the string that goes off beside the others. */
const cracker = art(-10, -16, 20, 32, (pen) => {
  volume(pen, oval(0, 0, 7, 13), '#e0201f', { gloss: 0.9, lineWidth: 1.6 });
  apart(pen, () => {
    pen.fillStyle = '#ffd24a';
    pen.fillRect(-7, -8, 14, 3);
    pen.fillRect(-7, 6, 14, 3);
  });
});

/**
 * Returns a new performer on each call, with heat behind and a fuse glow placed above and to the
 * right of the middle.
 */
const fish = () =>
  new Performer(
    '鞭炮鱼',
    WIDTH,
    [lightPart('Heat', halo(90, '#ff4a1a', 0.7), { scale: 1.3 })],
    [
      lightPart(
        'Fuse',
        art(-30, -30, 60, 60, (pen) => glow(pen, 0, 0, 28, '#ffb52a', 0.6)),
        { at: [20, -50] },
      ),
    ],
  );

/** It trembles the more, the nearer it is to going off. */
const tremble: Motion = (share) => {
  // Grows from 1.2 to 5.7 over the clip. The two different speeds below keep the shaking from
  // settling into a straight line.
  const force = 1.2 + 4.5 * share;
  return {
    x: Math.sin(share * 71) * force,
    y: Math.cos(share * 57) * force * 0.7,
    ...size(1 + 0.16 * share ** 2 + 0.03 * Math.sin(share * 40)),
  };
};

/**
 * Stretches at take-off, squashes at 0.92 for the landing and ends at its normal shape. The turn
 * starts and ends slowly: -45 degrees at a quarter, -180 at half and a full -360 at the end, which
 * looks the same as the start.
 */
const leap: Motion = both(
  keys(
    [0, { scaleX: 0.86, scaleY: 1.2 }],
    [0.12, { scaleX: 1.14, scaleY: 0.9 }],
    [0.8, {}],
    [0.92, { scaleX: 1.18, scaleY: 0.78 }],
    [1, {}],
  ),
  (share) => ({ turn: -360 * (share < 0.5 ? 2 * share ** 2 : 1 - 2 * (1 - share) ** 2) }),
);

function explosion(): Rig {
  const frames = 38;
  const shreds = scattered(
    'Shred',
    34,
    (chance) => ({ art: chance.pick(SHREDS) }),
    (chance) => flung(chance, { reach: 210, fall: 120, scale: 1.5, late: 0.08, spin: 900 }),
  );
  const crackers = scattered(
    'Cracker',
    9,
    () => ({ art: cracker }),
    (chance) => flung(chance, { reach: 170, fall: 70, scale: 1, spin: 720 }),
  );
  const smoke = scattered(
    'Smoke',
    9,
    (chance) => ({ add: true, art: chance.pick(SMOKE) }),
    (chance) => {
      const angle = chance.between(0, 2 * Math.PI);
      const far = chance.between(30, 96);
      const large = chance.between(1, 1.9);
      // The square root makes the smoke burst out and then slow down: a quarter of the way
      // through, it has covered half its distance. Meanwhile it rises by up to 40, grows from 0.5
      // to 1.5 of its own size and fades.
      return (share) => ({
        x: Math.cos(angle) * far * Math.sqrt(share),
        y: Math.sin(angle) * far * Math.sqrt(share) - 40 * share,
        ...size(large * (0.5 + share)),
        alpha: share < 0.1 ? share * 10 : (1 - share) ** 1.4,
      });
    },
  );
  const sparks = scattered(
    'Spark',
    22,
    () => ({ add: true, art: spark }),
    (chance) => flung(chance, { reach: 240, fall: 60, scale: 1.5, late: 0.3 }),
  );
  // Has the same shape as what `scattered` returns, so that `together` can take it with the
  // others. The keys in `moves` must match the part names. Each layer reaches alpha 0 before the
  // end and has a last key that keeps it there, and the second wave starts unseen, so it trails
  // the first.
  const blast = {
    parts: [
      lightPart('Rays', rays(90, '#ffb02a', 18, 0.4), { scale: 2.6 }),
      { name: 'Flame', art: flame },
      lightPart('Halo', halo(90, '#ff8a1a', 1), { scale: 2.2 }),
      lightPart('Wave1', wave),
      lightPart('Wave2', wave),
    ],
    moves: {
      Rays: both(
        spin(0.1),
        keys([0, size(0.3)], [0.2, size(1.1)], [0.7, { ...size(1.2), alpha: 0 }], [1, { alpha: 0 }]),
      ),
      Flame: both(
        spin(0.06),
        keys(
          [0, size(0.4)],
          [0.12, size(1.6)],
          [0.3, { ...size(1.9), alpha: 0.8 }],
          [0.5, { ...size(2.1), alpha: 0 }],
          [1, { alpha: 0 }],
        ),
      ),
      Halo: keys([0, size(0.7)], [0.08, size(1.2)], [0.6, { ...size(1.1), alpha: 0 }], [1, { alpha: 0 }]),
      Wave1: keys([0, size(0.3)], [0.5, { ...size(2.7), alpha: 0 }], [1, { alpha: 0 }]),
      Wave2: keys(
        [0, { ...size(0.2), alpha: 0 }],
        [0.12, size(0.4)],
        [0.75, { ...size(2.1), alpha: 0 }],
        [1, { alpha: 0 }],
      ),
    },
  };
  // Motions are keyed by part name, so the groups need different names or one would take another's
  // motion.
  const all = together(smoke, blast, crackers, shreds, sparks);
  return {
    name: 'FX_Explode',
    frameRate: RATE,
    parts: all.parts,
    clips: { newAnimation: { frames, moves: all.moves } },
  };
}

/** The firecracker fish on the ground, on its jump, and going off. */
export function firecracker(): Rig[] {
  const waiting = fish();
  const trail = scattered(
    'Trail',
    10,
    () => ({ add: true, art: spark }),
    (chance) => flung(chance, { reach: 90, fall: 50, scale: 1.2, late: 0.7 }),
  );
  // The jumper has no fuse, and its trail of sparks is given in the same list as the heat.
  const jumping = new Performer('鞭炮鱼', WIDTH, [lightPart('Heat', halo(90, '#ff7a1a', 0.7)), ...trail.parts]);
  return [
    waiting.rig('FX_Idle', {
      newAnimation: [
        waiting.act(24, 3, {
          Star: tremble,
          Heat: (share) => ({ ...size(0.5 + share), alpha: share }),
          // The absolute value makes the fuse only swell, between 1 and 1.6, about nine times in
          // the clip.
          Fuse: (share) => ({ ...size(1 + 0.6 * Math.abs(Math.sin(share * 30))) }),
        }),
      ],
    }),
    jumping.rig('FX_Hit', {
      newAnimation: [jumping.act(30, 4, { Star: leap, Heat: () => ({ alpha: 0.7 }), ...trail.moves })],
    }),
    explosion(),
  ];
}
