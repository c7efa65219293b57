/*
 * Writes the game's four songs as data for `song`, which turns them into samples. A strain pairs a
 * row of chords with a tune, and the sections play strains in turn, each with its own lead and
 * layers. These are looked up by key, so a section may name only strains of its own song and
 * players and layers of the shared band. The songs are functions, so no music is made before one
 * is called.
 */
import { BACKING, DRUMS, PLAYERS } from '../music/bands';
import { song, type Instrument } from '../music/song';

/** An old squeeze-box, and a hammer on a hull. */
const ACCORDION: Instrument = {
  wave: 'saw',
  volume: 0.14,
  attack: 0.05,
  decay: 0.4,
  muffle: 1500,
  vibrato: 0.004,
  ring: 1.1,
  shine: 0.3,
};
/**
 * The pattern has eight places, and the hammer strikes on the third and the seventh. `as const`
 * keeps the wave as the literal 'triangle'; without it the type would widen to any string.
 */
const HAMMER = {
  instrument: { wave: 'triangle', volume: 0.16, attack: 0.001, decay: 5, ring: 0.9, shine: 0.5 },
  pattern: '- - 2 - - - 4 -',
  from: 4,
} as const;

/**
 * Songs spread this in first and add their own step and strains. A strain here has eight chords
 * and a tune of 64 steps, eight to a chord: a4*2 c5 e5 a5*3 g5 makes 2 + 1 + 1 + 3 + 1. Keep that
 * sum when changing a tune, and write rests as a dash, or the melody slips against its chords. In
 * the layers a later key wins, so the hammer given here would replace one of the same name in the
 * drums.
 */
const band = { leads: { ...PLAYERS, accordion: ACCORDION }, layers: { ...BACKING, ...DRUMS, hammer: HAMMER } };

/** Work at the anchorage: a shanty that nobody hurries. */
export const ANCHORAGE_SONG = () =>
  song({
    ...band,
    step: 0.19,
    strains: {
      haul: {
        chords: 'Am Am F G Am C G Am',
        tune: 'a4*2 c5 e5 a5*3 g5 e5*2 c5*2 a4*4 f5*3 e5 c5*2 a4*2 b4*2 d5*2 g5*4 a5*3 g5 e5*2 c5*2 e5*2 g5*2 c6*4 b5*2 g5*2 d5*2 b4*2 a4*6 -*2',
      },
      away: {
        chords: 'C G Am Em F C G Am',
        tune: 'e5*4 g5*2 c6*2 b5*4 g5*4 a5*3 b5 c6*2 a5*2 g5*6 e5*2 f5*2 a5*2 c6*4 g5*2 e5*2 c5*4 d5*2 g5*2 b5*2 d6*2 c6*2 b5*2 a5*4',
      },
    },
    sections: [
      { strain: 'haul', lead: 'accordion', layers: ['pad', 'bass', 'hammer', 'shaker'] },
      { strain: 'away', lead: 'flute', layers: ['pad', 'slowBass', 'drops'] },
      { strain: 'haul', lead: 'harp', layers: ['pad', 'walkingBass', 'hammer', 'wood', 'shaker'] },
    ],
  });

/** Something iron moves in the storm. */
export const STORM_SONG = () =>
  song({
    ...band,
    step: 0.15,
    hall: 0.4,
    strains: {
      hunt: {
        chords: 'Dm Dm A# C Dm F Gm A',
        tune: 'd5 d5 - a5 - d5 f5*2 d5 d5 - a5 c6*2 a5*2 a#5*3 a5 f5*2 d5*2 e5*2 g5*2 c6*4 d6*3 c6 a5*2 f5*2 c6*2 a5*2 f5*4 g5*2 a#5*2 d6*2 a#5*2 a5*2 c#6*2 e6*4',
      },
      depth: {
        chords: 'A# C Dm Dm Gm A# A A',
        tune: 'f5*4 d5*4 g5*4 e5*4 a5*6 f5*2 d5*8 a#5*4 g5*4 d6*4 a#5*4 a5*8 c#5*4 e5*4',
      },
    },
    sections: [
      { strain: 'hunt', lead: 'horn', layers: ['pad', 'walkingBass', 'march', 'hammer'] },
      { strain: 'depth', lead: 'strings', layers: ['pad', 'slowBass', 'march', 'drops'] },
      { strain: 'hunt', lead: 'accordion', layers: ['pad', 'walkingBass', 'march', 'hammer', 'shaker'] },
    ],
  });

/** The furnaces below are still burning, and something feeds them. */
export const FURNACE_SONG = () =>
  song({
    ...band,
    step: 0.165,
    hall: 0.35,
    strains: {
      forge: {
        chords: 'Em Em C B Em G Am B',
        tune: 'e5*3 e5 g5*2 b5*2 e5*3 f#5 g5*4 c6*3 b5 g5*2 e5*2 d#5*4 f#5*4 e5*3 g5 b5*2 e6*2 d6*4 b5*4 c6*2 a5*2 e5*4 f#5*2 a5*2 b5*4',
      },
      flame: {
        chords: 'C D Em Em Am C B Em',
        tune: 'g5*2 c6*2 e6*4 f#6*2 d6*2 a5*4 b5*6 g5*2 e5*8 a5*2 c6*2 e6*4 g6*4 e6*4 d#6*4 b5*4 e5*6 -*2',
      },
    },
    sections: [
      { strain: 'forge', lead: 'horn', layers: ['pad', 'bass', 'march', 'hammer'] },
      { strain: 'flame', lead: 'strings', layers: ['pad', 'walkingBass', 'march'] },
      { strain: 'forge', lead: 'strings', layers: ['pad', 'walkingBass', 'low', 'hammer', 'wood'] },
    ],
  });

/** Evening in the harbour, before the ships put out. */
export const HARBOUR_SONG = () =>
  song({
    ...band,
    step: 0.23,
    strains: {
      quay: {
        chords: 'F C Dm A# F Dm Gm C',
        tune: 'a5*4 c6*2 a5*2 g5*4 e5*4 f5*3 a5 d6*2 c6*2 a#5*6 f5*2 a5*2 f5*2 c5*4 d5*2 f5*2 a5*4 a#5*3 a5 g5*2 d5*2 e5*4 g5*4',
      },
    },
    sections: [
      { strain: 'quay', lead: 'accordion', layers: ['pad', 'slowBass', 'ripples'] },
      { strain: 'quay', lead: 'harp', layers: ['pad', 'bass', 'drops', 'wood'] },
    ],
  });
