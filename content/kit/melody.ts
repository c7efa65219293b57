import { RATE, sound, type Samples, type Tone } from './sound';

/** Notes by name, "c4" or "f#5"; "-" is a rest. */
export function pitchOf(note: string): number {
  const steps = { c: 0, d: 2, e: 4, f: 5, g: 7, a: 9, b: 11 } as const;
  const match = /^([a-g])(#?)(\d)$/.exec(note);
  if (!match) throw new Error(`NOTE_UNKNOWN ${note}`);
  const half = steps[match[1] as keyof typeof steps] + (match[2] ? 1 : 0) + (Number(match[3]) - 4) * 12;
  return 440 * 2 ** ((half - 9) / 12);
}

export interface Voice {
  /** Blank-separated notes, each one beat long; "a4*3" lasts three. */
  notes: string;
  sound: Omit<Tone, 'pitch' | 'length' | 'at'>;
  /** How long a note rings, in beats of its own length. */
  ring?: number;
}

/** Several voices over one beat, cut to whole beats so that it loops without a gap. */
export function melody(beat: number, voices: readonly Voice[]): Samples {
  const tones: Tone[] = [];
  let beats = 0;
  for (const { notes, sound: tone, ring = 1.2 } of voices) {
    let at = 0;
    for (const entry of notes.trim().split(/\s+/)) {
      const [note = '-', times = '1'] = entry.split('*');
      const length = Number(times);
      if (note !== '-') tones.push({ ...tone, pitch: pitchOf(note), at: at * beat, length: length * beat * ring });
      at += length;
    }
    beats = Math.max(beats, at);
  }
  return loop(sound(tones), Math.round(beats * beat * RATE));
}

/** What rings past the end is heard again at the start. */
function loop(samples: Samples, length: number): Samples {
  const looped = samples.slice(0, length);
  for (let i = length; i < samples.length; i++) looped[i % length]! += samples[i]!;
  const peak = looped.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  return peak > 0.95 ? looped.map((value) => (value * 0.95) / peak) : looped;
}
