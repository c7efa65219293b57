/*
 * Defines the instruments and the bar patterns that songs choose by name. A number in a pattern
 * counts the tones of the bar's chord upwards from octave `from`, so one pattern fits each chord.
 * With a plain triad 0, 1 and 2 are root, third and fifth, and 3 is the root an octave higher.
 */
import type { Instrument, Layer } from './song';

/** Instruments that several songs share. Nothing sharp: they play for hours. */
export const PLAYERS = {
  flute: { wave: 'triangle', volume: 0.2, attack: 0.05, decay: 0.8, vibrato: 0.003, muffle: 2600, ring: 1.15 },
  bell: { volume: 0.2, attack: 0.004, decay: 3.2, ring: 3.4, shine: 0.25 },
  harp: { wave: 'triangle', volume: 0.22, attack: 0.003, decay: 3, muffle: 3200, ring: 3 },
  strings: { wave: 'saw', volume: 0.13, attack: 0.16, decay: 0.5, muffle: 1100, vibrato: 0.003, ring: 1.25 },
  horn: { wave: 'saw', volume: 0.15, attack: 0.06, decay: 0.7, muffle: 900, vibrato: 0.002, ring: 1.1 },
} as const satisfies Record<string, Instrument>;

/**
 * Held for a whole bar and ringing 1.2 times as long, so each chord still sounds as the next one
 * swells: at a step of 0.2, a bar of 1.6 seconds rings for 1.92.
 */
const PAD: Instrument = { wave: 'triangle', volume: 0.075, attack: 0.5, decay: 0.45, muffle: 1000, ring: 1.2 };
/**
 * Has no `ring`, so a note ends with its steps and low notes do not pile up.
 */
const BASS: Instrument = { wave: 'triangle', volume: 0.25, attack: 0.02, decay: 1.1, muffle: 700 };
const DROP: Instrument = { volume: 0.1, attack: 0.005, decay: 2.6, ring: 2 };

/**
 * Each pattern must add up to eight steps. Nothing checks this, and a longer one would run into
 * the next bar. Over Am the walking bass plays A2, A2, E3, A3, E3.
 */
export const BACKING = {
  pad: { instrument: PAD, pattern: 'all*8', from: 3 },
  bass: { instrument: BASS, pattern: '0*5 2*3', from: 2 },
  slowBass: { instrument: BASS, pattern: '0*8', from: 2 },
  walkingBass: { instrument: { ...BASS, decay: 1.8 }, pattern: '0*2 0 2 3*2 2*2', from: 2 },
  drops: { instrument: DROP, pattern: '0 2 4 2 5 4 2 4', from: 4 },
  ripples: { instrument: DROP, pattern: '- 2 - 4 - 5 - 4', from: 4 },
  sparkle: { instrument: { ...DROP, volume: 0.06, ring: 3 }, pattern: '- - 5 - - - 7 -', from: 5 },
} as const satisfies Record<string, Layer>;

/** Struck, not tuned: the chord's root only sets how high it knocks. */
const drum = (instrument: Instrument, pattern: string, from: number): Layer => ({ instrument, pattern, from });

/**
 * Also eight steps each. The 3 in `wood` is the root an octave above `from`, but only over triads;
 * a seventh chord has four tones to the octave, so 3 would be its seventh.
 */
export const DRUMS = {
  low: drum({ wave: 'triangle', volume: 0.42, attack: 0.003, decay: 3.4, ring: 1.6, muffle: 260 }, '0*3 0 - 0 - -', 2),
  march: drum(
    { wave: 'triangle', volume: 0.5, attack: 0.003, decay: 3.6, ring: 1.4, muffle: 260 },
    '0 - 0 0 - 0 0 -',
    2,
  ),
  wood: drum({ volume: 0.12, attack: 0.001, decay: 5, ring: 0.5 }, '- - 3 - - 3 3 -', 5),
  shaker: drum({ wave: 'noise', volume: 0.05, attack: 0.004, decay: 4, ring: 0.6, muffle: 6000 }, '- 0 0 - - 0 0 0', 4),
} as const;
