import { pitchOf, RATE, type Samples } from '../kit';
import { sound, type Tone } from '../kit/sound';

/** Eight bars of eight steps: a chord for each bar, and a tune over them. */
export interface Strain {
  /** "C", "Am", "F", one for each bar. */
  readonly chords: string;
  /** Notes as `melody` takes them, one step each; "e5*3" lasts three. */
  readonly tune: string;
}

export type Instrument = Omit<Tone, 'pitch' | 'length' | 'at'> & {
  /** How long a note rings, in parts of its own length. */
  readonly ring?: number;
  /** Adds the octave above, this loud beside the note. */
  readonly shine?: number;
};

/** What plays beside the tune. Patterns name the steps of a bar. */
export interface Layer {
  readonly instrument: Instrument;
  /** Tones of the chord by number, counted upwards from `from`; "-" rests, "0*4" holds for four steps. "all" is the chord. */
  readonly pattern: string;
  /** Lowest octave of its tones. */
  readonly from: number;
}

export interface Section {
  readonly strain: string;
  readonly lead?: string;
  readonly layers: readonly string[];
  /** Octaves that the tune is moved by. */
  readonly lift?: number;
}

export interface Song {
  /** Seconds. */
  readonly step: number;
  readonly strains: Readonly<Record<string, Strain>>;
  readonly leads: Readonly<Record<string, Instrument>>;
  readonly layers: Readonly<Record<string, Layer>>;
  readonly sections: readonly Section[];
  /** How much of the room is heard, 0 to 1. */
  readonly hall?: number;
  /** Its mean, as far as its peaks leave room for it. */
  readonly loudness?: number;
}

const BAR = 8;
const LOUDNESS = 0.12;
const NAMES = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 } as const;

interface Note {
  readonly name: string;
  readonly at: number;
  readonly length: number;
}

/** Splits a line of notes into steps. */
function notesOf(line: string): Note[] {
  let at = 0;
  return line
    .trim()
    .split(/\s+/)
    .map((word) => {
      const [name = '-', times = '1'] = word.split('*');
      const note = { name, at, length: Number(times) };
      at += note.length;
      return note;
    });
}

/** The chord's tones from an octave upwards, in hertz. */
function tonesOf(chord: string, octave: number): number[] {
  const match = /^([A-G])(#?)(m?)(7?)$/.exec(chord);
  if (!match) throw new Error(`CHORD_UNKNOWN ${chord}`);
  const [, name, sharp, minor, seventh] = match;
  const root = NAMES[name as keyof typeof NAMES] + (sharp ? 1 : 0);
  const steps = [0, minor ? 3 : 4, 7, ...(seventh ? [10] : [])];
  const base = pitchOf(`c${octave}`);
  return [0, 12, 24].flatMap((up) => steps.map((step) => base * 2 ** ((root + step + up) / 12)));
}

function played({ ring = 1, shine = 0, ...sounds }: Instrument, pitch: number, at: number, length: number): Tone[] {
  const tone = { ...sounds, pitch, at, length: length * ring };
  if (!shine) return [tone];
  return [tone, { ...tone, pitch: pitch * 2, length: tone.length * 0.6, volume: (sounds.volume ?? 0.5) * shine }];
}

/** A piece that begins anew where it ends, without a gap and always equally loud. */
export function song({ step, strains, leads, layers, sections, hall = 0.3, loudness = LOUDNESS }: Song): Samples {
  let bar = 0;
  const tones = sections.flatMap(({ strain, lead, layers: names, lift = 0 }) => {
    const { chords, tune } = strains[strain]!;
    const bars = chords.trim().split(/\s+/);
    const start = bar * BAR * step;
    bar += bars.length;
    const sung = lead
      ? notesOf(tune).flatMap(({ name, at, length }) =>
          name === '-' ? [] : played(leads[lead]!, pitchOf(name) * 2 ** lift, start + at * step, length * step),
        )
      : [];
    const steps = notesOf(tune).reduce((sum, { length }) => sum + length, 0);
    if (steps !== bars.length * BAR) throw new Error(`TUNE_LENGTH ${strain} ${steps}`);
    const backing = names.flatMap((name) =>
      bars.flatMap((chord, i) => barOf(layers[name]!, chord, start + i * BAR * step, step)),
    );
    return [...sung, ...backing];
  });
  return even(inHall(closed(sound(tones), Math.round(bar * BAR * step * RATE)), hall, step * 3), loudness);
}

function barOf({ instrument, pattern, from }: Layer, chord: string, start: number, step: number): Tone[] {
  const tones = tonesOf(chord, from);
  return notesOf(pattern).flatMap(({ name, at, length }) => {
    if (name === '-') return [];
    const pitches = name === 'all' ? tones.slice(0, 3) : [tones[Number(name)]!];
    return pitches.flatMap((pitch) => played(instrument, pitch, start + at * step, length * step));
  });
}

/** What rings past the end is heard again at the start. */
function closed(samples: Samples, length: number): Samples {
  const loop = new Float32Array(length);
  samples.forEach((value, i) => (loop[i % length]! += value));
  return loop;
}

/** Soft echoes, also from the end into the beginning. */
function inHall(dry: Samples, share: number, delay: number): Samples {
  const wet = dry.slice();
  const taps = [delay, delay * 0.37, delay * 0.61].map((seconds) => Math.round(seconds * RATE));
  const echo = new Float32Array(dry.length);
  for (const [i, tap] of taps.entries()) {
    let soft = 0;
    const gain = share * (i ? 0.55 : 1);
    // The second time round the echoes of the end are there for the beginning.
    for (let n = 0; n < dry.length * 2; n++) {
      const at = n % dry.length;
      const before = (at - tap + dry.length) % dry.length;
      soft += 0.28 * (dry[before]! + 0.45 * echo[before]! - soft);
      if (n >= dry.length) wet[at]! += soft * gain;
      else echo[at] = soft * gain;
    }
  }
  return wet;
}

function even(samples: Samples, loudness: number): Samples {
  const power = Math.sqrt(samples.reduce((sum, value) => sum + value * value, 0) / samples.length);
  const peak = samples.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  const gain = Math.min(loudness / power, 0.95 / peak);
  return samples.map((value) => value * gain);
}
