/*
 * Holds the scores of the family's songs as text and renders each through `song`. Every export is
 * a function, or a list of functions, so no samples are computed until one is called. A score
 * names its strains, then plays them in sections, each with a lead and some backing layers from
 * the shared band. A tune must fill eight steps for each chord, rests included, or `song` throws:
 * eight chords need 64 steps. The end of each piece rings over into its beginning, so it can be
 * played round and round.
 */
import { BACKING, DRUMS, PLAYERS } from '../music/bands';
import { song } from '../music/song';

/**
 * Sections pick players and layers from here by plain string, so a misspelt name passes the type
 * check and fails only when the song is rendered. The two sets of layers are merged into one, so a
 * name used in both would keep only the drum.
 */
const band = { leads: PLAYERS, layers: { ...BACKING, ...DRUMS } };

/** The tide comes in slowly, warm and golden. */
export const AMBER_SONG = () =>
  song({
    ...band,
    step: 0.21,
    strains: {
      verse: {
        chords: 'F Dm A# C F Dm A# C',
        tune: 'a5*3 c6 a5*2 f5*2 f5*3 g5 a5*4 a#5*2 a5 g5 f5*2 d5*2 e5*2 g5*2 c6*4 a5*3 c6 d6*2 c6*2 a5*3 g5 f5*4 d5*2 f5*2 a#5*2 a5*2 g5*6 -*2',
      },
      bridge: {
        chords: 'Dm Am A# F Gm Dm A# C',
        tune: 'd6*4 c6*2 a5*2 c6*4 a5*4 a#5*3 a5 g5*2 f5*2 a5*6 -*2 g5*2 a#5*2 d6*4 a5*2 f5*2 d5*4 a#5 c6 d6*2 c6*2 a#5*2 c6*6 -*2',
      },
    },
    sections: [
      { strain: 'verse', lead: 'harp', layers: ['pad', 'bass', 'ripples'] },
      { strain: 'bridge', lead: 'strings', layers: ['pad', 'slowBass', 'drops', 'shaker'] },
      { strain: 'verse', lead: 'flute', layers: ['pad', 'walkingBass', 'drops', 'wood', 'shaker'] },
    ],
  });

/** Long calls over still water. */
export const WHALE_SONG = () =>
  song({
    ...band,
    step: 0.24,
    hall: 0.5,
    strains: {
      call: {
        chords: 'Am F C G Am F Dm E',
        tune: 'e5*6 a5*2 c6*4 a5*4 g5*6 e5*2 d5*4 b4*4 e5*6 a5*2 c6*2 d6*2 c6*4 a5*4 f5*4 g#5*6 -*2',
      },
      depth: {
        chords: 'F G Em Am F G Am Am',
        tune: 'c6*4 a5*4 b5*4 g5*4 g5*3 a5 b5*4 c6*4 e5*4 f5*2 a5*2 c6*4 d6*4 b5*4 a5*8 -*8',
      },
    },
    sections: [
      { strain: 'call', lead: 'flute', layers: ['pad', 'slowBass', 'drops'] },
      { strain: 'depth', lead: 'bell', layers: ['pad', 'slowBass', 'ripples'] },
      { strain: 'call', lead: 'strings', layers: ['pad', 'bass', 'ripples', 'shaker'] },
    ],
  });

/** Shoals of light, always on the move. */
export const NEON_SONG = () =>
  song({
    ...band,
    step: 0.15,
    hall: 0.2,
    strains: {
      drive: {
        chords: 'Em C G D Em C Am B',
        tune: 'e5 g5 b5 e6 b5 g5 b5*2 e5 g5 c6 e6 c6*4 d6*2 b5 g5 d5 g5 b5*2 a5*2 f#5 a5 d6*4 e6*2 b5 e6 g6*2 e6*2 c6 e6 g6 e6 c6*4 a5 c6 e6*2 c6 a5 c6*2 b5*2 d#6*2 f#6*4',
      },
      glow: {
        chords: 'C D Em Em C D B Em',
        tune: 'g5*3 c6 e6*4 f#6*3 d6 a5*4 b5 e6 g6 e6 b5*4 e5*2 g5*2 b5*4 c6*2 e6*2 g6*4 a6*2 f#6*2 d6*4 d#6*2 f#6*2 b5*4 e6*6 -*2',
      },
    },
    sections: [
      { strain: 'drive', lead: 'bell', layers: ['pad', 'walkingBass', 'march', 'shaker'] },
      { strain: 'glow', lead: 'strings', layers: ['pad', 'walkingBass', 'drops', 'march'] },
      { strain: 'drive', lead: 'horn', layers: ['pad', 'walkingBass', 'drops', 'march', 'wood'] },
    ],
  });

/**
 * Returns a song still to be rendered, which is why the list below can call this while loading.
 * All times are counted in steps, so a shorter step speeds up tune, backing and echoes together
 * and leaves the pitch alone. Three sections of 64 steps last 38.4 seconds at 0.2 and 30.72 at
 * 0.16. `first` leads only the opening shanty; `second` leads the needle and the shanty's return.
 */
const compass = (step: number, first: keyof typeof PLAYERS, second: keyof typeof PLAYERS) => () =>
  song({
    ...band,
    step,
    strains: {
      shanty: {
        chords: 'Dm C Dm A Dm F C Dm',
        tune: 'd5*2 f5 a5 d6*3 a5 g5*2 e5 g5 c6*4 a5*3 f5 d5*2 f5*2 e5*2 a5*2 c#6*4 d6*3 c6 a5*2 f5*2 a5*2 c6*2 f6*4 e6*2 c6*2 g5*2 e5*2 d5*6 -*2',
      },
      needle: {
        chords: 'A# F Gm A A# F A Dm',
        tune: 'd6*4 a#5*2 f5*2 c6*4 a5*4 a#5*3 a5 g5*2 d5*2 e5*4 a5*4 f5*2 a#5*2 d6*4 c6*2 a5*2 f5*4 g5*2 e5*2 c#5*4 d5*6 -*2',
      },
    },
    sections: [
      { strain: 'shanty', lead: first, layers: ['pad', 'bass', 'wood', 'shaker'] },
      { strain: 'needle', lead: second, layers: ['pad', 'slowBass', 'drops'] },
      { strain: 'shanty', lead: second, layers: ['pad', 'walkingBass', 'drops', 'march', 'shaker'] },
    ],
  });

/** The same shanty for each tier, ever more daring. */
export const COMPASS_SONGS = [
  compass(0.2, 'harp', 'flute'),
  compass(0.18, 'flute', 'strings'),
  compass(0.16, 'horn', 'strings'),
] as const;
