/*
 * Builds a boss that grows step by step, and the board on which its multiple is shown, as rigs
 * that run beside one another. Boss and board take their length and step times from the same
 * constants, so clips of one level that start together stay in time. The board carries no number
 * itself: its events open, running and close share their words with the endings of the number
 * clips. The board's events don't say which multiple is meant, so whoever plays the rigs has to
 * choose it.
 */
import { softRing } from '../../hosted/art/auras';
import { caption, glow, type Colour } from '../../kit';
import { both, keys } from '../../rig/motion';
import { art, type Art, type Clip, type Motion, type Rig } from '../../rig/rig';
import { rays, sparkles } from '../../specials/light';
import { BRASS, cog, EMBER, IRON, LAMP, plate, rivet, SIGNAL, SPARK } from '../look';
import { portrait } from './portrait';
import { clip, each, pop, RATE, size, vanish, wearing, within } from './moves';

/** How often the multiple grows in each clip. The last serves two ends of the ladder. */
const LEVELS = { level_002: 1, level_003: 2, level_004: 4 } as const;
type Level = keyof typeof LEVELS;
const NAMES = Object.keys(LEVELS) as Level[];

/** Seconds: the boss rises, then each step takes so long, then the board leaves. */
const RISE = 0.6;
const STEP = 0.85;
const LEAVE = 0.7;
/** From a step's begin to where its number rests. */
const REST = 0.35;
/**
 * With one step this gives 0.6 + 0.85 + 0.7 = 2.15 seconds, with four 4.7. Boss and board both ask
 * here, so a change of timing reaches both.
 */
const lengthOf = (level: Level) => RISE + LEVELS[level] * STEP + LEAVE;

/** The board with the multiple hangs below the boss. */
const BOARD = 128;

/** A boss that grows with every step, between wheels that drive it. */
const rising = (name: string, id: number, light: Colour) => (): Rig => {
  const wheel = (radius: number, metal: Colour): Art =>
    art(-radius - 4, -radius - 4, radius * 2 + 8, radius * 2 + 8, (pen) => cog(pen, 0, 0, radius, 18, metal), 1.2);
  const play = (level: Level): Clip => {
    const seconds = lengthOf(level);
    const steps = Array.from({ length: LEVELS[level] }, (_, i) => RISE + i * STEP);
    // Steps done so far, with the one under way as a fraction, since each takes 0.3 seconds to
    // count fully. In level_003 the steps begin at 0.6 and 1.45, so at 1.6 seconds this is 1 + 0.5
    // = 1.5.
    const stepped = (share: number) =>
      steps.reduce((sum, at) => sum + Math.min(1, Math.max(0, (share * seconds - at) / 0.3)), 0);
    // A short thump that peaks at 1, 0.12 seconds into a step, and is 0 from 0.16 seconds either
    // side of that. Steps lie 0.85 apart, so thumps don't add up.
    const beat = (share: number) =>
      steps.reduce((sum, at) => sum + Math.max(0, 1 - Math.abs(share * seconds - at - 0.12) / 0.16), 0);
    const end = within((seconds - LEAVE * 0.7) / seconds, 1, keys([0, {}], [1, { alpha: 0 }]));
    const come = within(0, RISE / seconds, pop);
    // Steady drift plus a quarter turn for each step: four steps make 80 + 360 = 440 degrees. The
    // sign of way sets the two wheels against each other.
    const turning = (way: number): Motion =>
      both(come, end, (share) => ({ turn: way * (share * 80 + stepped(share) * 90) }));
    return clip(
      seconds,
      {
        Boss: both(come, end, (share) =>
          size(0.78 + stepped(share) * 0.07 + beat(share) * 0.12, { x: beat(share) * 6 * Math.sin(share * 300) }),
        ),
        Rays: both(come, end, (share) => size(1 + beat(share) * 0.5, { turn: share * 70 })),
        Left: turning(1),
        Right: turning(-1),
        // The ring belongs to the latest step begun. Before the first one age is 1, which makes it
        // fully transparent; after that it spreads for 0.6 seconds and is gone before the next
        // step.
        Wave: (share) => {
          const last = steps.findLast((at) => share * seconds >= at);
          const age = last === undefined ? 1 : Math.min(1, (share * seconds - last) / 0.6);
          return size(0.2 + age * 2.2, { alpha: 1 - age });
        },
      },
      Object.fromEntries(steps.map((at) => [at, 'step'])),
    );
  };
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Rays', at: [0, -50], scale: 3.2, add: true, art: rays(100, light, 18) },
      { name: 'Left', at: [-250, -10], art: wheel(104, IRON) },
      { name: 'Right', at: [250, -10], art: wheel(104, BRASS) },
      { name: 'Boss', at: [0, -60], art: portrait(id, [430, 330], 1.4) },
      {
        name: 'Wave',
        at: [0, -50],
        add: true,
        art: art(-140, -140, 280, 280, (pen) => softRing(pen, 116, 34, light), 1),
      },
    ],
    clips: each(NAMES, (level) => play(level as Level)),
  };
};

/**
 * Calling rising here only fixes name, portrait and light; the drawing waits until the returned
 * function is called.
 */
export const evolutionShark = rising('shark', 104, SPARK);
export const evolutionDragon = rising('dragon', 105, EMBER);

/** Holds the multiple, and tells by its events when each number comes and rests. */
export function evolutionMedal(): Rig {
  const kinds = { shark: SPARK, dragon: EMBER } as const;
  const board = (light: Colour): Art =>
    art(-170, -76, 340, 152, (pen) => {
      plate(pen, { x: -150, y: -58, w: 300, h: 116 }, { skin: SIGNAL, radius: 40, rim: 8, bolts: 5 });
      for (const side of [-1, 1]) {
        cog(pen, side * 150, 0, 22, 10, BRASS);
        rivet(pen, side * 150, 0, 8, light);
      }
    });
  const plays = (kind: keyof typeof kinds, level: Level): Clip => {
    const seconds = lengthOf(level);
    // REST equals the length of a number's open clip, and the 0.5 seconds left of a step equal its
    // running clip, so these lengths must change together.
    const marks = Array.from({ length: LEVELS[level] }, (_, i) => RISE + i * STEP).flatMap((at): [number, string][] => [
      [at, 'open'],
      [at + REST, 'running'],
    ]);
    return clip(
      seconds,
      {
        Board: wearing(kind, both(within(0, RISE / seconds, pop), within((seconds - 0.35) / seconds, 1, vanish))),
        Sparks: both(within((seconds - 0.35) / seconds, 1, vanish), (share) =>
          size(0.7 + 0.5 * Math.abs(Math.sin(share * seconds * 3)), { turn: share * 50 }),
        ),
      },
      Object.fromEntries([...marks, [seconds - LEAVE * 0.75, 'close']]),
    );
  };
  return {
    name: 'medal',
    frameRate: RATE,
    parts: [
      { name: 'Board', at: [0, BOARD], art: { shark: board(kinds.shark), dragon: board(kinds.dragon) } },
      { name: 'Sparks', at: [0, BOARD], add: true, art: sparkles(170, LAMP, 16) },
    ],
    clips: Object.fromEntries(
      (Object.keys(kinds) as (keyof typeof kinds)[]).flatMap((kind) =>
        NAMES.map((level) => [`${kind}_${level}`, plays(kind, level)]),
      ),
    ),
  };
}

const TIMES = ['x2', 'x3', 'x4', 'x5', 'x8', 'x10'];

export function evolutionMultiple(): Rig {
  const word = (times: string): Art =>
    art(-140, -60, 280, 120, (pen) => {
      glow(pen, 0, 0, 58, LAMP, 0.5);
      caption(pen, `×${times.slice(1)}`, 0, 0, {
        size: 92,
        weight: 900,
        fill: ['#ffffff', '#ffe27a', '#ff8a1a', '#ffd76a'],
        outline: '#4a0a02',
        outlineWidth: 8,
      });
    });
  // Open ends, running starts and ends, and close starts in the plain pose, so the three join
  // without a jump and running can repeat.
  const clips = TIMES.flatMap((times): [string, Clip][] => [
    [
      `${times}_open`,
      clip(0.35, { Word: wearing(times, keys([0, size(3, { alpha: 0 })], [0.6, size(0.86)], [1, {}])) }),
    ],
    [`${times}_running`, clip(0.5, { Word: wearing(times, keys([0, {}], [0.4, size(1.12)], [1, {}])) })],
    [`${times}_close`, clip(0.4, { Word: wearing(times, vanish) })],
  ]);
  return {
    name: 'nb',
    frameRate: RATE,
    parts: [{ name: 'Word', at: [0, BOARD], art: each(TIMES, word) }],
    clips: Object.fromEntries(clips),
  };
}
