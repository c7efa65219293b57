/*
 * Holds the tunes of the games as text, one function for a song, and nothing is played or computed
 * until one is called. A song names its strains, with chords and a tune, and then its sections,
 * which say who leads a strain and which layers go under it, so one strain can return with other
 * players. In the tunes `*2` makes a note two steps long, one without a number lasts one, and `-`
 * is a rest. The strains here all have eight chords over 64 steps, eight to a chord: `e5*2 g5 g5
 * a5*2 g5*2` fills the first C of the lagoon.
 */
import { BACKING, DRUMS, PLAYERS } from '../../music/bands';
import { song } from '../../music/song';

/**
 * The players and layers that all songs here choose from. Names under `lead` have to be found in
 * PLAYERS, and those under `layers` in BACKING or DRUMS. Should both have a layer of one name, the
 * one in DRUMS wins, being spread last. The songs spread this object before their own fields, so a
 * song could bring its own `leads` or `layers`, but that would replace the whole set and not add
 * to it. The spread is shallow: the songs share the same two objects, and a change to either is
 * heard in all of them.
 */
const band = { leads: PLAYERS, layers: { ...BACKING, ...DRUMS } };

/** A lazy morning in the lagoon. */
export const LAGOON_SONG = () =>
  song({
    ...band,
    step: 0.2,
    strains: {
      verse: {
        chords: 'C G Am F C G F G',
        tune: 'e5*2 g5 g5 a5*2 g5*2 d5*2 g5 g5 b5*2 g5*2 c6*3 b5 a5*2 e5*2 f5*2 a5*2 g5*4 e5 g5 c6*2 b5 a5 g5*2 d5*3 e5 g5*4 a5*2 f5 a5 c6*2 a5*2 g5*6 -*2',
      },
      bridge: {
        chords: 'Am Em F C Dm Am F G',
        tune: 'a5*3 g5 e5*4 g5*3 e5 b4*4 f5*2 a5*2 c6*2 a5*2 g5*6 -*2 f5*3 e5 d5*2 f5*2 e5*3 c5 a4*4 f5 a5 c6*2 a5 f5 c5*2 d5*4 g5*4',
      },
    },
    sections: [
      { strain: 'verse', lead: 'harp', layers: ['pad', 'bass', 'ripples', 'shaker'] },
      { strain: 'bridge', lead: 'flute', layers: ['pad', 'slowBass', 'drops'] },
      { strain: 'verse', lead: 'bell', layers: ['pad', 'walkingBass', 'drops', 'wood', 'shaker'] },
    ],
  });

/** All at once the water is full of fish. */
export const WAVE_SONG = () =>
  song({
    ...band,
    step: 0.15,
    hall: 0.2,
    strains: {
      rush: {
        chords: 'Dm Dm A# C Dm F C A',
        tune: 'd5 f5 a5*2 d6*2 a5*2 f5 a5 d6*2 c6 a5 f5*2 a#5*3 a5 f5*4 g5*2 e5 g5 c6*4 d6*3 c6 a5*2 f5*2 a5*2 c6 a5 f5*4 e5*2 g5*2 c6*2 g5*2 a5*4 c#6*4',
      },
    },
    sections: [
      { strain: 'rush', lead: 'horn', layers: ['pad', 'walkingBass', 'march', 'shaker'] },
      { strain: 'rush', lead: 'strings', layers: ['pad', 'walkingBass', 'drops', 'march', 'wood'] },
    ],
  });

/** The shoals race each other. */
export const RACE_SONG = () =>
  song({
    ...band,
    step: 0.14,
    hall: 0.2,
    strains: {
      race: {
        chords: 'Am F C G Am F E E',
        tune: 'a5*2 e5 a5 c6*2 b5*2 a5*2 f5 a5 c6*4 g5*2 e5 g5 c6*2 e6*2 d6*3 b5 g5*4 a5 b5 c6 d6 e6*2 c6*2 f6*2 e6 d6 c6*2 a5*2 b5*3 c6 b5*2 g#5*2 e5*2 g#5*2 b5*4',
      },
    },
    sections: [
      { strain: 'race', lead: 'strings', layers: ['pad', 'walkingBass', 'march', 'shaker'] },
      { strain: 'race', lead: 'horn', layers: ['pad', 'walkingBass', 'drops', 'march', 'wood'] },
    ],
  });

/** Large fish come up from below. */
export const SURGE_SONG = () =>
  song({
    ...band,
    step: 0.16,
    hall: 0.25,
    strains: {
      surge: {
        chords: 'Em C D Em Em C D B',
        tune: 'b5*2 g5 b5 e6*4 e6*2 d6 c6 g5*2 c6*2 d6*2 a5 d6 f#6*4 e6*3 d6 b5*4 g5 a5 b5 a5 g5*2 e5*2 c6*2 e6 c6 g5*4 a5*2 d6*2 f#6*2 d6*2 d#6*4 b5*4',
      },
    },
    sections: [
      { strain: 'surge', lead: 'horn', layers: ['pad', 'walkingBass', 'march', 'low'] },
      { strain: 'surge', lead: 'flute', layers: ['pad', 'walkingBass', 'drops', 'march'] },
    ],
  });

/** Corals in the evening sun. */
export const CORAL_SONG = () =>
  song({
    ...band,
    step: 0.23,
    strains: {
      verse: {
        chords: 'F C Dm A# F C G C',
        tune: 'f5*2 a5*2 c6*2 a5*2 g5*3 e5 c5*4 d5*2 f5*2 a5*2 d6*2 c6 a#5 a5 g5 f5*4 a5*2 c6 a5 f5*2 a5*2 g5*2 e5*2 c5*2 e5*2 d5 g5 b5*2 a5 b5 g5*2 c6*6 -*2',
      },
    },
    sections: [
      { strain: 'verse', lead: 'flute', layers: ['pad', 'slowBass', 'ripples', 'sparkle'] },
      { strain: 'verse', lead: 'harp', layers: ['pad', 'bass', 'drops', 'wood'] },
    ],
  });

/** The court of the dragon king is open. */
export const COURT_SONG = () =>
  song({
    ...band,
    step: 0.21,
    hall: 0.25,
    strains: {
      verse: {
        chords: 'C Am F G C Am Dm G',
        tune: 'g5*2 a5 g5 e5*2 g5*2 a5*2 c6 a5 g5*4 c6*2 a5*2 f5 a5 c6*2 d6*3 c6 a5*2 g5*2 e5 g5 a5 c6 g5*2 e5*2 a5*3 g5 e5*2 c5*2 d5*2 f5*2 a5*2 f5*2 g5*6 -*2',
      },
    },
    sections: [
      { strain: 'verse', lead: 'harp', layers: ['pad', 'bass', 'ripples', 'low'] },
      { strain: 'verse', lead: 'bell', layers: ['pad', 'walkingBass', 'drops', 'wood', 'low'] },
    ],
  });

/** The beast of the deep is here: low steps under a horn. */
export const BEAST_SONG = () =>
  song({
    ...band,
    step: 0.16,
    hall: 0.3,
    strains: {
      hunt: {
        chords: 'Am Am F E Am G F E',
        tune: 'a4 c5 e5*4 a4 c5 e5*2 f5*2 e5*4 f5*3 e5 c5*4 b4*2 g#4*2 b4*2 e5*2 a5*3 g5 e5*4 d5*2 b4 d5 g5*4 f5*2 e5*2 c5*2 a4*2 b4*4 g#4*4',
      },
    },
    sections: [
      { strain: 'hunt', lead: 'horn', layers: ['pad', 'walkingBass', 'march', 'low'] },
      { strain: 'hunt', lead: 'strings', layers: ['pad', 'walkingBass', 'march', 'drops'] },
    ],
  });
