import { BACKING, DRUMS, PLAYERS } from '../music/bands';
import { song, type Instrument } from '../music/song';

/** A glass harp, as light sounds that comes from far below. */
const GLASS: Instrument = {
  wave: 'sine',
  volume: 0.2,
  attack: 0.06,
  decay: 1.2,
  vibrato: 0.004,
  ring: 1.6,
  shine: 0.45,
};
/** A ball that runs around a wheel. */
const BALL = {
  instrument: { wave: 'triangle', volume: 0.08, attack: 0.001, decay: 6, ring: 0.5, shine: 0.7 },
  pattern: '0 2 4 2 5 4 2 4',
  from: 5,
} as const;

/** The room plays them at a quarter: they are as loud as can be. */
const band = { leads: { ...PLAYERS, glass: GLASS }, layers: { ...BACKING, ...DRUMS, ball: BALL }, loudness: 0.3 };

/** The sunken palace: a waltz that nobody dances any more. */
export const PALACE_SONG = () =>
  song({
    ...band,
    step: 0.2,
    hall: 0.45,
    strains: {
      hall: {
        chords: 'Am F C G Am F Dm E',
        tune: 'e5*4 a5*2 b5*2 c6*6 a5*2 g5*4 e5*4 d5*6 -*2 e5*4 a5*2 b5*2 c6*4 f6*4 e6*2 d6*2 a5*4 g#5*8',
      },
      stairs: {
        chords: 'F G Em Am F G C E',
        tune: 'a5*2 c6*2 f6*4 e6*2 d6*2 b5*4 g5*4 b5*4 c6*6 a5*2 f5*2 a5*2 c6*4 d6*4 g6*4 e6*6 c6*2 b5*8',
      },
    },
    sections: [
      { strain: 'hall', lead: 'glass', layers: ['pad', 'slowBass', 'drops'] },
      { strain: 'stairs', lead: 'flute', layers: ['pad', 'bass', 'ball'] },
      { strain: 'hall', lead: 'harp', layers: ['pad', 'walkingBass', 'ball', 'shaker'] },
    ],
  });

/** The trench: something glides along beside the boat. */
export const TRENCH_SONG = () =>
  song({
    ...band,
    step: 0.175,
    hall: 0.4,
    strains: {
      glide: {
        chords: 'Dm A# C Am Dm F C Dm',
        tune: 'd5*3 f5 a5*4 a#5*2 a5*2 f5*4 g5*3 e5 c5*4 e5*6 -*2 d5*3 f5 a5*2 d6*2 c6*4 a5*4 g5*2 c6*2 e6*4 d6*8',
      },
      lamps: {
        chords: 'A# C Dm F A# C A A',
        tune: 'f5*2 a#5*2 d6*4 c6*2 e6*2 g6*4 f6*4 d6*4 c6*4 a5*4 a#5*2 d6*2 f6*4 e6*2 c6*2 g5*4 a5*4 c#6*4 e6*8',
      },
    },
    sections: [
      { strain: 'glide', lead: 'strings', layers: ['pad', 'walkingBass', 'shaker'] },
      { strain: 'lamps', lead: 'glass', layers: ['pad', 'bass', 'ball', 'drops'] },
      { strain: 'glide', lead: 'horn', layers: ['pad', 'walkingBass', 'wood', 'shaker'] },
    ],
  });

/** The abyss: the wheel turns without a hand. */
export const ABYSS_SONG = () =>
  song({
    ...band,
    step: 0.16,
    hall: 0.45,
    strains: {
      wheel: {
        chords: 'Em C Am B Em G Am B',
        tune: 'e5*2 b5*2 e6*2 b5*2 c6*3 b5 g5*4 a5*2 c6*2 e6*4 d#6*4 b5*4 e5*2 b5*2 g6*4 f#6*2 d6*2 b5*4 c6*4 a5*4 b5*8',
      },
    },
    sections: [
      { strain: 'wheel', lead: 'glass', layers: ['pad', 'walkingBass', 'ball', 'march'] },
      { strain: 'wheel', lead: 'strings', layers: ['pad', 'bass', 'march', 'ball'] },
    ],
  });

/** The boss is here. */
export const OMBREL_SONG = () =>
  song({
    ...band,
    step: 0.14,
    hall: 0.4,
    strains: {
      comes: {
        chords: 'Dm Dm A# A Dm F Gm A',
        tune: 'd5 d5 a5*2 d6*4 c6 a5 f5*2 a5*4 a#5*3 a5 f5*2 d5*2 c#5*4 e5*4 d5 d5 a5*2 f6*4 e6*2 c6*2 a5*4 a#5*2 d6*2 g6*4 e6*4 c#6*4',
      },
    },
    sections: [
      { strain: 'comes', lead: 'horn', layers: ['pad', 'walkingBass', 'march', 'low'] },
      { strain: 'comes', lead: 'strings', layers: ['pad', 'walkingBass', 'march', 'ball'], lift: 1 },
    ],
  });

/** While a bonus game is open: quick and bright, the golden ones more so. */
const playing = (step: number, lead: 'glass' | 'harp' | 'flute') => () =>
  song({
    ...band,
    step,
    strains: {
      play: {
        chords: 'C F G C Am F G C',
        tune: 'e5 g5 c6*2 e6*2 c6*2 f6*2 c6*2 a5*4 g5 b5 d6*2 g6*2 d6*2 e6*6 -*2 c6 e6 a6*2 e6*2 c6*2 f6*2 a6*2 c6*4 d6*2 b5*2 g5*4 c6*8',
      },
    },
    sections: [{ strain: 'play', lead, layers: ['pad', 'bass', 'ball', 'shaker'] }],
  });

export const SCRATCH_SONG = playing(0.16, 'flute');
export const BONUS_SONG = playing(0.145, 'harp');
export const GOLDEN_SONG = playing(0.13, 'glass');
