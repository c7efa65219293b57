import { random } from './random';

/** One channel of samples from -1 to 1. */
export type Samples = Float32Array;

export const RATE = 22050;

export type Wave = 'sine' | 'triangle' | 'square' | 'saw' | 'noise';

export interface Tone {
  /** Hertz at the start and, for a slide, at the end. */
  pitch: number;
  to?: number;
  wave?: Wave;
  /** Seconds from the sound's begin, and its length. */
  at?: number;
  length: number;
  volume?: number;
  /** Seconds until full volume; the rest fades out. */
  attack?: number;
  /** How fast it fades: 1 evenly, more for a pluck. */
  decay?: number;
  /** Only frequencies below this pass, in hertz; with `muffleTo` the border moves. */
  muffle?: number;
  muffleTo?: number;
  /** Slight wavering of the pitch, in parts of it. */
  vibrato?: number;
}

/** Mixes tones into one sound and keeps it from clipping. */
export function sound(tones: readonly Tone[], seed = 'sound'): Samples {
  const length = Math.max(...tones.map((tone) => (tone.at ?? 0) + tone.length));
  const mixed = new Float32Array(Math.ceil(length * RATE));
  tones.forEach((tone, index) => add(mixed, tone, `${seed}${index}`));
  return levelled(mixed);
}

function add(mixed: Samples, tone: Tone, seed: string): void {
  const {
    pitch,
    to = pitch,
    wave = 'sine',
    at = 0,
    volume = 0.5,
    attack = 0.004,
    decay = 2,
    muffle,
    vibrato = 0,
  } = tone;
  const noise = random(seed);
  const count = Math.floor(tone.length * RATE);
  const start = Math.floor(at * RATE);
  let turn = 0;
  let passed = 0;
  for (let i = 0; i < count && start + i < mixed.length; i++) {
    const share = i / count;
    const seconds = i / RATE;
    const hertz = pitch * (to / pitch) ** share * (1 + vibrato * Math.sin(seconds * 34));
    turn = (turn + hertz / RATE) % 1;
    let value = wave === 'noise' ? noise.between(-1, 1) : shape(wave, turn);
    if (muffle) {
      const border = muffle * ((tone.muffleTo ?? muffle) / muffle) ** share;
      passed += (value - passed) * (1 - Math.exp((-2 * Math.PI * border) / RATE));
      value = passed;
    }
    const rise = Math.min(1, seconds / attack);
    mixed[start + i]! += value * volume * rise * (1 - share) ** decay;
  }
}

function shape(wave: Exclude<Wave, 'noise'>, turn: number): number {
  switch (wave) {
    case 'sine':
      return Math.sin(turn * 2 * Math.PI);
    case 'triangle':
      return 1 - 4 * Math.abs(turn - 0.5);
    case 'square':
      return turn < 0.5 ? 0.7 : -0.7;
    case 'saw':
      return 2 * turn - 1;
  }
}

function levelled(samples: Samples): Samples {
  const peak = samples.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  return peak > 0.95 ? samples.map((value) => (value * 0.95) / peak) : samples;
}
