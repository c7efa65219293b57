/*
 * Builds the sounds of the chains and their wins out of short lists of tones. Small helpers each
 * return the tones of one effect, shifted by a start and scaled by a volume, and the table at the
 * end joins them and hands the result to `sound`. Each entry holds a function, so nothing is
 * computed until an entry is played or written.
 */
import { random, sound } from '../kit';
import type { Tone } from '../kit/sound';
import type { SoundEntry } from '../packs/sounds';

/**
 * The upper tone is no whole multiple of the lower one, which makes it ring like metal: 1047 is
 * joined by about 2890, at 40% of the volume and for roughly half as long.
 */
const ting = (pitch: number, at: number, volume: number): Tone[] => [
  { pitch, wave: 'triangle', at, length: 0.22, volume, decay: 3 },
  { pitch: pitch * 2.76, at, length: 0.12, volume: volume * 0.4, decay: 4 },
];

/**
 * `pours` needs these in rising order for its run, and exactly six of them for its `% 6`. Its
 * coins step by five, so they take the indices 2, 1, 0, 5, 4, 3 and then start over.
 */
const NOTES = [1047, 1319, 1568, 1760, 2093, 2637] as const;

/** Money pours out, as a run upwards with a crowd of coins behind it. */
const pours = (count: number): Tone[] => [
  ...NOTES.flatMap((pitch, i) => ting(pitch, i * 0.07, 0.3)),
  ...Array.from({ length: count }, (_, i) => ting(NOTES[(i * 5 + 2) % 6]!, 0.2 + i * 0.055, 0.16)).flat(),
];

/** Many small bangs one after the other. */
function crackers(count: number, over: number): Tone[] {
  // The draws below come from one generator in a fixed order, so a draw added or moved changes the
  // bangs that follow it.
  const chance = random('crackers');
  // The power draws starts below 1 forward, 0.5 to about 0.44, so the bangs crowd towards the
  // beginning. An `over` above 1 would let some start later than `over` itself.
  return Array.from({ length: count }, (): Tone => ({
    pitch: 1,
    wave: 'noise',
    at: chance.between(0, over) ** 1.2,
    length: chance.between(0.05, 0.11),
    volume: chance.between(0.25, 0.6),
    muffle: chance.between(2200, 6000),
    muffleTo: 400,
    decay: 3,
  }));
}

/**
 * A bright crack, then a long dull rumble and a falling tone that set in just after it. The crack
 * is louder than `volume`: 0.8 gives 0.88.
 */
const thunder = (at: number, volume: number): Tone[] => [
  { pitch: 1, wave: 'noise', at, length: 0.16, volume: volume * 1.1, muffle: 9000, muffleTo: 1800, decay: 2.4 },
  { pitch: 1, wave: 'noise', at: at + 0.05, length: 1.1, volume, muffle: 1400, muffleTo: 90, decay: 1.6 },
  { pitch: 90, to: 34, wave: 'triangle', at: at + 0.04, length: 0.8, volume: volume * 0.8, decay: 1.7 },
];

/**
 * The third part is slightly off a pure multiple, so it beats against the overtones of the first.
 * From 62 the parts start at 62, 124 and about 187, each quieter by its own number.
 */
const hum = (length: number, from: number, to: number, volume: number): Tone[] =>
  [1, 2, 3.01].map((part) => ({
    pitch: from * part,
    to: to * part,
    wave: 'saw' as const,
    length,
    volume: volume / part,
    muffle: 900,
    muffleTo: 3400,
    attack: length * 0.4,
    decay: 0.6,
    vibrato: 0.02,
  }));

const blub = (at: number, pitch: number, volume: number): Tone => ({
  pitch,
  to: pitch * 2.3,
  at,
  length: 0.13,
  volume,
  attack: 0.02,
  decay: 1.4,
});

/**
 * In `BubbleCall`, `(i * 97) % 260` scatters the pitches while `i * 9` lets them climb: 240, 346,
 * 452, then 298. The last of the 34 starts at 4.92, just inside the noise of length 5.
 */
export const CHAIN_SOUNDS: readonly SoundEntry[] = [
  [4002, 'LightningCharge', () => sound(hum(2.6, 62, 150, 0.3)), { volume: 0.7 }],
  [4003, 'LightningStrike', () => sound([...thunder(0, 0.8), ...thunder(0.5, 0.55), ...thunder(1.05, 0.65)])],
  [4004, 'LightningMoney', () => sound(pours(22)), { volume: 0.8 }],
  [
    4005,
    'BubbleCall',
    () =>
      sound([
        { pitch: 1, wave: 'noise', length: 5, volume: 0.3, muffle: 260, muffleTo: 2100, attack: 2.2, decay: 0.5 },
        { pitch: 110, to: 330, length: 5, volume: 0.22, attack: 1.6, decay: 0.5, vibrato: 0.03 },
        ...Array.from({ length: 34 }, (_, i) => blub(0.3 + i * 0.14, 240 + ((i * 97) % 260) + i * 9, 0.22)),
      ]),
    { volume: 0.7 },
  ],
  [
    4006,
    'BubbleMoney',
    () =>
      sound([
        { pitch: 300, to: 1100, length: 0.1, volume: 0.7, decay: 2 },
        { pitch: 1, wave: 'noise', length: 0.18, volume: 0.5, muffle: 7000, muffleTo: 1500, decay: 3 },
        ...pours(22),
      ]),
    { volume: 0.8 },
  ],
  [
    4007,
    'FirecrackerFuse',
    () =>
      sound([
        { pitch: 1, wave: 'noise', length: 0.95, volume: 0.4, muffle: 2200, muffleTo: 1300, attack: 0.08, decay: 0.5 },
        ...crackers(16, 0.9).map((tone) => ({ ...tone, volume: 0.2, muffle: 2600, length: 0.04 })),
      ]),
  ],
  [
    4008,
    'FirecrackerJump',
    () =>
      sound([
        { pitch: 240, to: 900, wave: 'triangle', length: 0.32, volume: 0.45, decay: 1.4 },
        { pitch: 1, wave: 'noise', length: 0.7, volume: 0.26, muffle: 700, muffleTo: 5200, attack: 0.2, decay: 1 },
      ]),
    { volume: 0.7 },
  ],
  [
    4009,
    'FirecrackerBang',
    () =>
      sound([
        { pitch: 1, wave: 'noise', length: 0.7, volume: 0.9, muffle: 4200, muffleTo: 110, decay: 2 },
        { pitch: 130, to: 36, wave: 'triangle', length: 0.55, volume: 0.8, decay: 1.7 },
        ...crackers(26, 0.95),
      ]),
    { volume: 0.9 },
  ],
  [
    5022,
    'LightningRing',
    () =>
      sound([...hum(0.9, 220, 520, 0.22), ...[0, 0.12, 0.24, 0.36].flatMap((at, i) => ting(1568 + i * 262, at, 0.16))]),
    { volume: 0.6 },
  ],
];
