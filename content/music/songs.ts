/*
 * Holds seven songs as plain data and offers a function for each that has `song` turn the score
 * into samples. A score keeps its strains, each a row of chords with a tune, apart from its
 * sections, which list the strains in playing order and dress each one with layers and usually a
 * lead. This lets one strain come back with other instruments without writing its notes twice.
 * Sections point to strains, leads and layers by name, so renaming one means changing every
 * section that uses it. Control runs from `MUSIC` to a score to `song`, and no song is built while
 * the module loads.
 */
import type { Samples } from '../kit';
import { BACKING, DRUMS, PLAYERS } from './bands';
import { song, type Song } from './song';

/**
 * Every score spreads this in, so all seven share the same `leads` and `layers` objects, and a
 * change to either would reach each song. If BACKING and DRUMS ever share a name, the drum wins,
 * being spread last. The tunes follow a grid: `*3` holds a note for three counts, a bare note
 * lasts one and `-` is a rest. Every strain has eight chords and a tune of 64 counts, eight to a
 * chord. REEF's verse opens `e5*3 g5 a5*2 g5*2`, 3 + 1 + 2 + 2 = 8, over C. Lengthen one note and
 * another must give way, or the tune drifts off its chords.
 */
const band = { leads: PLAYERS, layers: { ...BACKING, ...DRUMS } };

/** Bright water over corals. */
const REEF: Song = {
  ...band,
  step: 0.25,
  strains: {
    verse: {
      chords: 'C Am F G C Em F G',
      tune: 'e5*3 g5 a5*2 g5*2 e5*3 d5 c5*2 e5*2 a4*2 c5*2 f5*3 e5 d5*6 -*2 e5*3 g5 c6*2 b5 a5 g5*3 e5 b4*2 d5*2 c5*3 d5 e5 d5 c5*2 d5*3 e5 d5*4',
    },
    bridge: {
      chords: 'Am F C G Am F Dm G',
      tune: 'c6*3 b5 a5*4 a5*3 g5 f5*4 g5*2 e5*2 c5*2 e5*2 d5*4 b4*4 c5*2 e5*2 a5*4 c6*2 a5*2 f5*4 f5*3 e5 d5*2 a4*2 b4*2 d5*2 g5*4',
    },
  },
  sections: [
    { strain: 'verse', lead: 'harp', layers: ['pad', 'slowBass', 'ripples'] },
    { strain: 'bridge', lead: 'flute', layers: ['pad', 'bass', 'drops'] },
    { strain: 'verse', lead: 'flute', layers: ['pad', 'bass', 'drops', 'sparkle'] },
    { strain: 'bridge', layers: ['pad', 'slowBass', 'ripples', 'sparkle'] },
  ],
};

/** Dark and slow, between wrecks and vents. */
const DEEP: Song = {
  ...band,
  step: 0.29,
  hall: 0.45,
  strains: {
    verse: {
      chords: 'Am F Am Em F C Dm Em',
      tune: 'a4*4 c5*2 e5*2 f5*6 e5*2 c5*4 b4*2 a4*2 b4*6 -*2 a4*4 c5*2 f5*2 e5*6 d5*2 d5*4 f5*2 e5*2 b4*6 -*2',
    },
    bridge: {
      chords: 'Dm Am F Em Dm Am F E',
      tune: 'd5*3 e5 f5*4 e5*3 c5 a4*4 a4*2 c5*2 f5*4 e5*4 g5*4 f5*3 e5 d5*4 c5*3 d5 e5*4 c5*2 a4*2 f4*4 g#4*4 b4*4',
    },
  },
  sections: [
    { strain: 'verse', lead: 'strings', layers: ['pad', 'slowBass', 'sparkle'] },
    { strain: 'bridge', lead: 'harp', layers: ['pad', 'slowBass', 'ripples'] },
    { strain: 'verse', lead: 'bell', layers: ['pad', 'bass', 'ripples'], lift: 1 },
  ],
};

/** Lanterns and courtyards of the dragon king. */
const PALACE: Song = {
  ...band,
  step: 0.24,
  strains: {
    verse: {
      chords: 'D Bm G A D F#m G A',
      tune: 'a5*2 f#5 a5 b5*2 a5*2 f#5*3 e5 d5*4 e5 f#5 a5*2 b5*2 a5*2 e5*6 -*2 a5*2 b5 d6 b5*2 a5*2 f#5*3 a5 f#5*2 e5*2 d5 e5 f#5*2 e5*2 d5*2 e5*4 a4*4',
    },
    bridge: {
      chords: 'Bm G D A Em G A D',
      tune: 'd6*3 b5 a5*4 b5*3 a5 f#5*4 a5*2 f#5*2 d5*2 f#5*2 e5*6 -*2 e5*2 f#5*2 a5*2 b5*2 d6*3 b5 a5*4 a5*2 f#5*2 e5*2 f#5*2 d5*8',
    },
  },
  sections: [
    { strain: 'verse', lead: 'harp', layers: ['pad', 'bass', 'ripples'] },
    { strain: 'verse', lead: 'flute', layers: ['pad', 'bass', 'drops', 'wood'] },
    { strain: 'bridge', lead: 'harp', layers: ['pad', 'slowBass', 'sparkle'] },
    { strain: 'verse', lead: 'bell', layers: ['pad', 'walkingBass', 'drops', 'wood'] },
  ],
};

/** The evening sun through the waves. */
const SUNSET: Song = {
  ...band,
  step: 0.27,
  strains: {
    verse: {
      chords: 'G D Em C G D C D',
      tune: 'b4*2 d5*2 g5*4 f#5*3 e5 d5*4 e5*2 g5*2 b5*4 a5*2 g5*2 e5*4 d5*2 g5*2 b5*3 c6 a5*3 g5 f#5*4 e5*2 c5*2 g5*4 f#5*4 a5*4',
    },
    bridge: {
      chords: 'C G Am Em C G Am D',
      tune: 'e5*3 g5 c6*4 b5*3 a5 g5*4 a5*2 c6*2 e6*2 d6*2 b5*6 -*2 c6*2 b5*2 g5*2 e5*2 d5*3 g5 b5*4 c6*2 b5*2 a5*4 f#5*4 d5*4',
    },
  },
  sections: [
    { strain: 'verse', lead: 'flute', layers: ['pad', 'slowBass', 'ripples'] },
    { strain: 'bridge', lead: 'harp', layers: ['pad', 'bass', 'drops'] },
    { strain: 'verse', lead: 'harp', layers: ['pad', 'bass', 'drops', 'sparkle'] },
  ],
};

/** New year under water: five notes, plucked strings and drums. */
const FESTIVE: Song = {
  ...band,
  step: 0.19,
  hall: 0.2,
  strains: {
    verse: {
      chords: 'C C Am G F C Dm G',
      tune: 'g5*2 a5 g5 e5*2 d5 e5 g5*3 e5 d5*2 c5*2 e5*2 g5 a5 c6*2 a5 g5 d5*6 -*2 a5*2 c6 a5 g5*2 e5*2 g5*3 a5 g5 e5 c5*2 d5*2 e5 g5 a5*2 g5 e5 d5*6 -*2',
    },
    answer: {
      chords: 'C Am F G C Am G C',
      tune: 'c6*2 a5 g5 e5*2 g5*2 a5 g5 e5 d5 c5*4 a4 c5 d5 e5 g5*2 e5 d5 d5*4 g5*4 c6 d6 c6 a5 g5*2 e5*2 a5*2 g5 e5 c5*2 e5*2 d5 e5 g5 e5 d5 c5 a4*2 c5*6 -*2',
    },
    calm: {
      chords: 'Am F C G Am F Dm G',
      tune: 'e5*4 a5*4 g5*3 e5 c5*4 e5*4 g5*4 d5*6 -*2 c5*4 e5*4 a5*3 g5 e5*4 d5*4 e5 g5 a5*2 g5*6 -*2',
    },
  },
  sections: [
    { strain: 'verse', lead: 'harp', layers: ['bass', 'ripples', 'wood'] },
    { strain: 'answer', lead: 'harp', layers: ['pad', 'bass', 'drops', 'wood', 'low'] },
    { strain: 'calm', lead: 'flute', layers: ['pad', 'slowBass', 'ripples'] },
    { strain: 'verse', lead: 'flute', layers: ['pad', 'walkingBass', 'drops', 'shaker', 'low'] },
    { strain: 'answer', lead: 'bell', layers: ['pad', 'walkingBass', 'drops', 'wood', 'low'] },
    { strain: 'calm', lead: 'harp', layers: ['pad', 'slowBass', 'sparkle'] },
    { strain: 'answer', lead: 'harp', layers: ['pad', 'bass', 'drops', 'wood', 'shaker'] },
  ],
};

/** Bells over clear ice. */
const ICE: Song = {
  ...band,
  step: 0.28,
  hall: 0.5,
  strains: {
    verse: {
      chords: 'Em C G D Em C Am Bm',
      tune: 'e5*2 b5*2 g5*4 g5*3 f#5 e5*4 d5*2 g5*2 b5*4 a5*6 -*2 e5*2 b5*2 d6*3 b5 c6*3 b5 g5*4 a5*2 c6*2 e5*4 f#5*6 -*2',
    },
    bridge: {
      chords: 'C D G Em C D Em Em',
      tune: 'g5*4 e5*2 g5*2 a5*4 f#5*2 a5*2 b5*3 a5 g5*2 d5*2 e5*6 -*2 c6*3 b5 g5*4 a5*3 f#5 d5*4 e5*4 g5*2 f#5*2 e5*8',
    },
  },
  sections: [
    { strain: 'verse', lead: 'bell', layers: ['pad', 'slowBass'] },
    { strain: 'bridge', lead: 'flute', layers: ['pad', 'slowBass', 'ripples'] },
    { strain: 'verse', lead: 'strings', layers: ['pad', 'bass', 'drops', 'sparkle'] },
    { strain: 'bridge', lead: 'bell', layers: ['pad', 'bass', 'ripples', 'sparkle'] },
    { strain: 'verse', layers: ['pad', 'slowBass', 'drops'] },
  ],
};

/** Someone large has come, and he is worth a fortune. */
const BOSS: Song = {
  ...band,
  step: 0.15,
  hall: 0.2,
  strains: {
    hunt: {
      chords: 'Am Am F G Am Am Dm E',
      tune: 'a4*2 c5 e5 a5*3 g5 e5*2 c5 d5 e5*4 f5*2 a5 f5 c5*2 f5*2 g5*3 f5 d5*4 a4*2 c5 e5 a5*3 b5 c6*2 b5 a5 e5*4 f5*2 a5 f5 d5*2 f5*2 e5*2 g#5*2 b5*4',
    },
    rise: {
      chords: 'F G Am Am F G E E',
      tune: 'a5*3 g5 f5*4 b5*3 a5 g5*4 c6*2 b5*2 a5*2 e5*2 a5*6 -*2 c6*3 a5 f5*4 d6*3 b5 g5*4 e6*2 d6*2 b5*2 g#5*2 e5*8',
    },
  },
  sections: [
    { strain: 'hunt', lead: 'horn', layers: ['pad', 'walkingBass', 'march', 'shaker'] },
    { strain: 'rise', lead: 'strings', layers: ['pad', 'walkingBass', 'drops', 'march'] },
    { strain: 'hunt', lead: 'strings', layers: ['pad', 'walkingBass', 'drops', 'march', 'wood'] },
    { strain: 'rise', lead: 'horn', layers: ['pad', 'bass', 'drops', 'low', 'shaker'] },
  ],
};

/**
 * The keys here are the names callers use, so `MUSIC.reef()` runs `song(REEF)`, and a new score
 * stays out of reach until it is listed. The object has no type annotation on purpose of its keys:
 * `keyof typeof SONGS` needs the seven literal names, and a `Record<string, Song>` would widen
 * them to `string`. `Object.fromEntries` forgets the names as well, which is why the result is
 * cast back to them. Nothing is kept between calls: asking twice for the same song calls `song`
 * twice, so a caller that plays it repeatedly should hold on to the samples.
 */
const SONGS = { reef: REEF, deep: DEEP, palace: PALACE, sunset: SUNSET, festive: FESTIVE, ice: ICE, boss: BOSS };

/** The music of the second family's seas and bosses, each a minute or more before it comes again. */
export const MUSIC = Object.fromEntries(
  Object.entries(SONGS).map(([name, score]) => [name, (): Samples => song(score)]),
) as Readonly<Record<keyof typeof SONGS, () => Samples>>;
