/*
 * Builds two rigs: the bubble fish with its clips, and a looping whirl that draws bubbles into its
 * middle. Both use the same painted glass, small for the loose bubbles and large for the skin of
 * the whirl. The fish's death clip hangs on one moment, 0.905 of its length: until then the body
 * swells, and from then on the foam and drops fly.
 */
import { apart, fade, glow, radial, type Pen } from '../kit';
import { glint } from '../creatures/volume';
import { halo, rays } from '../specials/light';
import { both, breathe, spin } from '../rig/motion';
import { art, type Motion, type Part, type Rig } from '../rig/rig';
import { flung, GONE, lightPart, Performer, RATE, scattered, size, vanish } from './troupe';

const WIDTH = 128;

/** A bubble of thin glass with the sky in it. */
function glass(pen: Pen, radius: number): void {
  apart(pen, () => {
    pen.beginPath();
    // An angle of 7 is more than a full turn, so the circle closes.
    pen.arc(0, 0, radius, 0, 7);
    pen.fillStyle = radial(pen, -radius * 0.25, -radius * 0.3, radius * 1.3, [
      '#ffffff10',
      [0.55, '#8fe8ff20'],
      [0.78, '#b8a8ff50'],
      [0.92, '#ffd0f490'],
      [1, '#e8fbffb0'],
    ]);
    pen.fill();
    // The floor keeps the rim visible on small bubbles: at radius 16 the share would be only 0.35.
    pen.lineWidth = Math.max(0.8, radius * 0.022);
    pen.strokeStyle = '#ffffffc0';
    pen.stroke();
    // From here on the highlights are cut off at the edge of the bubble, so the clip must follow
    // the rim stroke, which would otherwise lose its outer half.
    pen.clip();
    pen.beginPath();
    pen.ellipse(-radius * 0.38, -radius * 0.46, radius * 0.3, radius * 0.17, -0.7, 0, 7);
    pen.fillStyle = '#ffffffa8';
    pen.fill();
    pen.beginPath();
    pen.arc(0, 0, radius * 0.82, 0.5, 1.5);
    pen.lineWidth = radius * 0.06;
    pen.strokeStyle = '#ffffff70';
    pen.stroke();
  });
}

const bubble = art(-18, -18, 36, 36, (pen) => glass(pen, 16));
const drop = art(-9, -9, 18, 18, (pen) => {
  glow(pen, 0, 0, 8, '#9ff0ff');
  glint(pen, 0, 0, 7);
});

function fish(): Rig {
  const foam = scattered(
    'Foam',
    14,
    () => ({ art: bubble }),
    (chance) => flung(chance, { reach: 150, fall: -60, scale: 1, late: 0.15, spin: 30 }),
  );
  const drops = scattered(
    'Drop',
    14,
    () => ({ add: true, art: drop }),
    (chance) => flung(chance, { reach: 190, fall: 40, scale: 1.6, late: 0.05 }),
  );
  const behind: Part[] = [
    lightPart('Rays', rays(90, '#6fe0ff', 14, 0.3), { scale: 2 }),
    lightPart('Halo', halo(90, '#ff8ad8', 0.55), { scale: 1.5 }),
  ];
  const star = new Performer('泡泡鱼', WIDTH, behind, [...foam.parts, ...drops.parts]);
  // Keyed by part name, so that the death clip can wrap every one of these motions in `released`
  // at once.
  const spray = { ...foam.moves, ...drops.moves };

  /** It breathes the sea in, grows rounder, and lets go. */
  const inhale: Motion = (share) => {
    // Swelling is quick at first and slows down, reaches 1 at 0.905 and then drops to 0 at once.
    // Of 179 frames that is about frame 162, where the last shake is set; change these together,
    // along with the 0.095 that `released` divides by.
    const full = share < 0.905 ? (share / 0.905) ** 0.7 : 0;
    // Nine pants over the clip. The value is added to the width and taken from the height, so the
    // body squashes instead of just growing.
    const pant = 0.05 * Math.sin(share * 2 * Math.PI * 9);
    // A swing that dies away within a few frames of the release, starting 0.35 above normal size.
    const pop = share < 0.905 ? 0 : 0.35 * Math.exp(-(share - 0.905) * 60) * Math.cos((share - 0.905) * 170);
    return {
      scaleX: 1 + full * 0.55 + pant + pop,
      scaleY: 1 + full * 0.62 - pant + pop,
      turn: Math.sin(share * 60) * 2.4 * full,
    };
  };
  /** Only the end of the clip shows it. */
  const released =
    (motion: Motion): Motion =>
    (share) =>
      share < 0.905 ? GONE : motion((share - 0.905) / 0.095);

  return star.rig('Symbol_107', {
    Move: [star.act(35, 3, { Star: breathe(0.05, { times: 2 }) })],
    Die: [
      star.act(
        179,
        12,
        {
          Star: inhale,
          // The light brightens up to the release and is gone about 0.07 later, at roughly 0.976.
          Halo: (share) => ({
            ...size(0.6 + 0.7 * share),
            alpha: share < 0.905 ? share : Math.max(0, 1 - (share - 0.905) * 14),
          }),
          Rays: both(spin(-0.6), (share) => ({ ...size(1.5 - 0.6 * share), alpha: share < 0.905 ? share * 0.9 : 0 })),
          ...Object.fromEntries(Object.entries(spray).map(([part, motion]) => [part, released(motion)])),
        },
        { 54: 'Shake', 100: 'Shake', 162: 'Shake' },
      ),
    ],
    BowChi: [
      star.act(127, 8, vanish(127, 0.055, 1.25), {
        5: 'BowChiCoin',
        30: 'TurnR1',
        63: 'Hit',
        77: 'TurnR2',
        114: 'AllDown',
        122: 'AllOut',
      }),
    ],
    NoBowChi: [star.act(45, 3, vanish(45, 0.62, 1.25))],
  });
}

const SWIRL = 100;

/** A whirl that the water runs down. */
const whirl = art(-SWIRL, -SWIRL, SWIRL * 2, SWIRL * 2, (pen) => {
  for (let arm = 0; arm < 5; arm++) {
    // The same arm is stroked three times, from wide and faint to narrow and bright, which gives
    // it a soft edge.
    for (const [width, alpha] of [
      [7, 0.1],
      [3.4, 0.22],
      [1.3, 0.55],
    ] as const) {
      pen.beginPath();
      for (let step = 0; step <= 40; step++) {
        const share = step / 40;
        const angle = (arm / 5) * 2 * Math.PI + share * 2.9;
        // Runs from 30 to 94, which leaves room for half of the widest stroke inside the picture.
        const far = 30 + share ** 0.8 * (SWIRL - 36);
        pen.lineTo(Math.cos(angle) * far, Math.sin(angle) * far);
      }
      pen.lineWidth = width;
      pen.strokeStyle = fade('#c8f6ff', alpha);
      pen.stroke();
    }
  }
});

/** The great bubble in the middle of the sea, and what it draws in. */
function vortex(): Rig {
  const caught = scattered(
    'Caught',
    22,
    () => ({ art: bubble }),
    (chance) => {
      const start = chance.next();
      const from = chance.between(190, 260);
      const angle = chance.between(0, 2 * Math.PI);
      const large = chance.between(0.4, 1.1);
      return (share) => {
        // Each bubble goes round twice in a clip from its own starting point. With start 0.3, a
        // share of 0.5 gives (1 + 0.3) % 1 = 0.3, the same as at share 0. Whole rounds are what
        // lets the clip loop without a jump.
        const age = (share * 2 + start) % 1;
        // The bubble closes in from as far as 280 to 20. It is transparent at both ends of its
        // age, which hides the leap back outwards.
        const far = from * (1 - age) ** 1.3 + 20;
        const turn = angle + age * 5;
        return {
          x: Math.cos(turn) * far,
          y: Math.sin(turn) * far * 0.9,
          ...size(large * (1 - 0.7 * age)),
          alpha: Math.min(1, age * 6, (1 - age) * 5),
        };
      };
    },
  );
  const skin = art(-128, -128, 256, 256, (pen) => glass(pen, 124));
  return {
    name: 'FX_Bubble',
    frameRate: RATE,
    parts: [
      lightPart('Whirl', whirl, { scale: 2.3 }),
      lightPart('Glow', halo(100, '#5fd8ff', 0.35), { scale: 1.8 }),
      ...caught.parts,
      { name: 'Skin', art: skin },
    ],
    clips: {
      animation: {
        frames: 90,
        moves: {
          Whirl: spin(-1),
          Glow: breathe(0.08, { times: 2 }),
          Skin: (share) => {
            // Three whole waves, so the skin ends in the shape it began with.
            const wave = 0.035 * Math.sin(share * 6 * Math.PI);
            return { scaleX: 1 + wave, scaleY: 1 - wave };
          },
          ...caught.moves,
        },
      },
    },
  };
}

/** The bubble fish, and the whirl that it makes. */
export const bubbles = (): Rig[] => [fish(), vortex()];
