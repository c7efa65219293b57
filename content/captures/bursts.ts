/*
 * Makes the bursts of light for catches, in two ways. Small flashes are painted anew for each
 * picture and returned as recordings. Great ones are rigs that move, scale and fade a few still
 * pictures, sized by the radius of the burst. Chance is seeded by name in both, so a burst looks
 * the same every time it is built.
 */
import { apart, fade, glow, random, type Colour, type Pen } from '../kit';
import { glint } from '../creatures/volume';
import type { Recording } from '../rig/movie';
import { painted } from '../rig/painted';
import { art, type Motion, type Part, type Rig } from '../rig/rig';

const RATE = 30;

/**
 * Fast at first, then slowing: halfway through the time, 0.875 of the way is done.
 */
const easeOut = (share: number) => 1 - (1 - share) ** 3;

/** A ring of light. */
function ring(pen: Pen, radius: number, width: number, colour: Colour, strength = 1): void {
  // Three strokes on the same circle, from wide and faint to narrow and full, give a bright core
  // with a soft edge.
  for (const [thick, alpha] of [
    [1, 0.3],
    [0.55, 0.5],
    [0.2, 1],
  ] as const) {
    pen.beginPath();
    // A canvas refuses a negative radius, so it is held above zero. An angle of 7 is more than a
    // full turn and closes the circle.
    pen.arc(0, 0, Math.max(0.1, radius), 0, 7);
    pen.lineWidth = width * thick;
    pen.strokeStyle = fade(colour, alpha * strength);
    pen.stroke();
  }
}

/** Sparks that fly out and slow down. */
function sparks(pen: Pen, seed: string, count: number, share: number, radius: number): void {
  // Seeded afresh for each picture, so a spark finds the same angle and distance again and seems
  // to fly on. All three draws must therefore happen before a spark is skipped; otherwise those
  // after it would jump.
  const chance = random(seed);
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI + chance.between(-0.25, 0.25);
    const far = radius * chance.between(0.45, 0.96) * easeOut(share);
    const size = radius * chance.between(0.08, 0.18) * (1 - share) ** 0.7;
    // Sparks shrink to nothing at the end, and those too small to see are left out.
    if (size < 0.6) continue;
    const [x, y] = [Math.cos(angle) * far, Math.sin(angle) * far];
    glow(pen, x, y, size * 1.5, '#ffd24a', 0.8);
    glint(pen, x, y, size, i % 2 ? '#ffffff' : '#ffe27a');
  }
}

function flash(name: string, radius: number, frames: number, paint: (pen: Pen, share: number) => void): Recording {
  const rig = painted(name, [-radius, -radius, radius * 2, radius * 2], {
    // The first picture is a flash already, not a dot.
    burst: { frames, paint: (pen, share) => paint(pen, 0.06 + share * 0.94) },
  });
  return { name, rig, labels: ['burst'], frameRate: RATE, room: radius * 2, shift: [0, 0] };
}

/** The many small flashes: a coin drops into a purse, a small fish is caught. */
export const flashMovies = (): Recording[] => [
  flash('Coin_In', 34, 9, (pen, share) => {
    glow(pen, 0, 0, 17 + share * 14, '#ffd24a', (1 - share) * 0.9);
    ring(pen, 27 * easeOut(share), 5, '#fff0a0', 1 - share);
    sparks(pen, 'in', 6, share, 34);
  }),
  flash('Win_Small', 62, 13, (pen, share) => {
    glow(pen, 0, 0, 44, '#bff4ff', (1 - share) ** 2);
    ring(pen, 51 * easeOut(share), 7 * (1 - share) + 1, '#d8fbff', 1 - share);
    sparks(pen, 'small', 9, share, 62);
  }),
];

/**
 * Half the side of the pictures shared by the great bursts. A burst scales them by its radius over
 * this: 96 gives 1.5.
 */
const REACH = 64;

const halo = art(-REACH, -REACH, REACH * 2, REACH * 2, (pen) => {
  glow(pen, 0, 0, REACH, '#ffb52a');
  glow(pen, 0, 0, REACH * 0.5, '#fff2c0', 0.9);
});

/**
 * The widest stroke reaches 62.5, just inside the picture.
 */
const wave = art(-REACH, -REACH, REACH * 2, REACH * 2, (pen) => ring(pen, REACH - 7, 11, '#ffdf8a'));

const spears = art(-REACH, -REACH, REACH * 2, REACH * 2, (pen) => {
  const count = 18;
  for (let i = 0; i < count; i++) {
    apart(pen, () => {
      pen.rotate((i / count) * 2 * Math.PI);
      // Odd spears have the full length of 64; the even ones take turns at about 40 and 50.
      const reach = REACH * (i % 2 ? 1 : i % 4 ? 0.78 : 0.62);
      const light = pen.createLinearGradient(REACH * 0.16, 0, reach, 0);
      // Clear at both ends, so a spear has neither a hard root nor a hard tip.
      light.addColorStop(0, '#ffc83a00');
      light.addColorStop(0.4, '#fff0b8');
      light.addColorStop(1, '#ffb02a00');
      pen.beginPath();
      pen.moveTo(REACH * 0.16, 0);
      pen.lineTo(reach * 0.6, -3.4);
      pen.lineTo(reach, 0);
      pen.lineTo(reach * 0.6, 3.4);
      pen.fillStyle = light;
      pen.fill();
    });
  }
});

const spark = art(-16, -16, 32, 32, (pen) => {
  glow(pen, 0, 0, 15, '#ffc83a', 0.8);
  glint(pen, 0, 0, 13, '#fff6c8');
});

interface Burst {
  readonly radius: number;
  /**
   * Length of the clip at 30 pictures a second: 18 last 0.6 seconds.
   */
  readonly frames: number;
  readonly sparks: number;
  /**
   * Each further wave starts 0.14 of the clip later and ends a fifth of the size smaller, so three
   * end at 1, 0.8 and 0.6.
   */
  readonly waves: number;
}

/** Light bursts out of a great catch: a flash, waves, spears and sparks. */
function burst(name: string, { radius, frames, sparks: count, waves }: Burst): Rig {
  const size = radius / REACH;
  const chance = random(name);
  const grow =
    (from: number, to: number, late = 0, turn = 0): Motion =>
    (share) => {
      // The part's own time, 0 until it starts and 1 at the end. With a late of 0.28, a share of
      // 0.64 gives 0.5.
      const age = Math.min(1, Math.max(0, (share - late) / (1 - late)));
      const scale = from + (to - from) * easeOut(age);
      return { scaleX: scale, scaleY: scale, turn: turn * age, alpha: share < late ? 0 : (1 - age) ** 1.3 };
    };
  const fly = (): Motion => {
    // Drawn once when the motion is built, not in the function below, so a spark keeps its path
    // through the whole clip.
    const angle = chance.between(0, 2 * Math.PI);
    const far = radius * chance.between(0.5, 1.15);
    const late = chance.between(0, 0.12);
    const scale = chance.between(0.5, 1.2) * Math.sqrt(size);
    return (share) => {
      const age = Math.max(0, (share - late) / (1 - late));
      const out = easeOut(age) * far;
      // Held at a hundredth so that the scale never reaches zero.
      const left = Math.max(0.01, (1 - age) ** 0.8) * scale;
      return {
        x: Math.cos(angle) * out,
        y: Math.sin(angle) * out + age ** 2 * radius * 0.25,
        scaleX: left,
        scaleY: left,
        turn: age * 140,
      };
    };
  };
  // Added to the blue sea gold would turn white, so only the sparks are.
  const light = (part: string, worn: Part['art'], motion: Motion, add = false) => ({
    part: { name: part, add, art: worn },
    motion,
  });
  // Keeps each part beside its motion until the rig is put together, so that the two cannot drift
  // apart.
  const lights = [
    light('Halo', halo, grow(size * 0.7, size * 1.15)),
    light('Spears', spears, grow(size * 0.35, size * 1.3, 0, 24)),
    ...Array.from({ length: waves }, (_, i) =>
      light(`Wave${i}`, wave, grow(size * 0.1, size * (1 - i * 0.2), i * 0.14)),
    ),
    ...Array.from({ length: count }, (_, i) => light(`Spark${i}`, spark, fly(), true)),
  ];
  // Moves are keyed by part name, so names must differ; of two parts with one name, only the later
  // motion would remain. The numbers after Wave and Spark see to that.
  return {
    name,
    frameRate: RATE,
    parts: lights.map(({ part }) => part),
    clips: { burst: { frames, moves: Object.fromEntries(lights.map(({ part, motion }) => [part.name, motion])) } },
  };
}

export const burstRigs = (): Rig[] => [
  burst('Win_Middle', { radius: 96, frames: 18, sparks: 8, waves: 1 }),
  burst('Win_Large', { radius: 150, frames: 24, sparks: 14, waves: 2 }),
  burst('Win_Boss', { radius: 250, frames: 32, sparks: 20, waves: 3 }),
];

/** A star of gold leaf, thrown about by great wins. */
export function goldLeaf(pen: Pen): void {
  // Moves the origin to the middle of a 64 by 64 picture and leaves it there, so the caller's pen
  // stays shifted afterwards.
  pen.translate(32, 32);
  glow(pen, 0, 0, 30, '#ffc83a', 0.7);
  glint(pen, 0, 0, 26, '#fff6c8');
  glint(pen, 0, 0, 15);
}
