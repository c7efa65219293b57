import { sound } from '../kit';
import type { Tone } from '../kit/sound';
import type { SoundEntry } from '../packs/sounds';

const chime = (pitch: number, at: number, volume: number): Tone[] => [
  { pitch, wave: 'triangle', at, length: 0.24, volume, decay: 3 },
  { pitch: pitch * 2, at, length: 0.16, volume: volume * 0.35, decay: 4 },
];

/** Stars set off for the pot, and fall into it: with every other hit, so they are soft. */
export const POT_SOUNDS: readonly SoundEntry[] = [
  [
    4023,
    'PoolStarFly',
    () =>
      sound([
        { pitch: 1, wave: 'noise', length: 0.4, volume: 0.16, muffle: 1400, muffleTo: 5200, attack: 0.16 },
        ...chime(1568, 0, 0.12),
        ...chime(2093, 0.07, 0.1),
      ]),
    { volume: 0.35 },
  ],
  [
    4024,
    'PoolStarIn',
    () => sound([1047, 1319, 1568, 2093].flatMap((pitch, i) => chime(pitch, i * 0.045, 0.22))),
    { volume: 0.35 },
  ],
];
