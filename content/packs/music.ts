import { melody, SOUNDS, type Samples } from '../kit';

/** Loops of about thirteen seconds under the battle of each game. */
export const MUSIC = {
  sea: SOUNDS.sea,

  /** A lively tune on five notes, as plucked strings play it at the new year. */
  festive: (): Samples =>
    melody(0.2, [
      {
        notes:
          'g5 - a5 g5 e5 - d5 e5 g5*2 e5 d5 c5*3 - d5 - e5 d5 c5 - a4 c5 d5*2 e5 g5 d5*3 - g5 - a5 c6 a5 - g5 e5 g5*2 e5 d5 e5*3 - c5 d5 e5 g5 a5 g5 e5 d5 c5*2 a4 d5 c5*3 -',
        sound: { wave: 'triangle', volume: 0.3, attack: 0.003, decay: 3 },
        ring: 3,
      },
      {
        notes: 'c3*4 g3*4 c3*4 g3*4 a2*4 e3*4 g2*4 d3*4 c3*4 g3*4 a2*4 e3*4 f2*4 g2*4 c3*4 c3*4',
        sound: { wave: 'triangle', volume: 0.3, decay: 1.6 },
      },
      {
        notes:
          '- c4 - e4 - c4 - g4 - c4 - e4 - c4 - g4 - a3 - c4 - a3 - e4 - g3 - b3 - g3 - d4 - c4 - e4 - c4 - g4 - a3 - c4 - a3 - e4 - f3 - a3 - g3 - b3 - c4 - e4 - c4 - g4',
        sound: { volume: 0.14, decay: 3 },
        ring: 2,
      },
    ]),

  /** Slow bells over a low hum. */
  ice: (): Samples =>
    melody(0.42, [
      {
        notes: 'e5 - b5 - g5 - f#5 - e5*2 d5*2 b4*4 c5 - g5 - e5 - d5 - b4*2 d5*2 e5*4',
        sound: { volume: 0.26, attack: 0.004, decay: 3.4 },
        ring: 5,
      },
      {
        notes: 'e6*3 b5*5 g6*3 d6*5 e6*3 c6*5 f#6*3 b5*5',
        sound: { wave: 'triangle', volume: 0.07, decay: 4 },
        ring: 2,
      },
      {
        notes: 'e3*8 g2*8 c3*8 b2*8',
        sound: { wave: 'triangle', volume: 0.24, attack: 0.4, decay: 0.7, vibrato: 0.004 },
      },
    ]),
} as const;
