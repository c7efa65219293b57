import type { SoundChannel } from '../../../../../engine/index';
import { hostStorage, type KeyValueStore } from '../../../../../client/src/platform/RuntimeHost';
import { storedRecord } from '../../../../../client/src/platform/stored-record';
import type { PackRow } from '../../../../src/pym/capture/dispatch';

export interface PymAudioValue {
  /** Gains, 0 to 1. */
  music: number;
  effects: number;
  muted: boolean;
}

export type PymAudioKind = 'music' | 'effects';

interface Tracked {
  readonly kind: PymAudioKind;
  readonly volume: number;
}

type Channel = Pick<SoundChannel, 'volume' | 'stopped'>;

const KEY = 'tidewyn.pym.audio.v1';
const SCHEMA = 1;
const MOST_CHANNELS = 256;
const MUSIC_TYPE = 1;

const gain = (value: unknown, fallback: number): number =>
  typeof value === 'number' && Number.isFinite(value) ? Math.min(1, Math.max(0, value)) : fallback;

/** The player's sound settings for the second family's rooms, applied to every sound of a pack while it plays. */
export class PymAudioSettings {
  private value: PymAudioValue;
  private readonly channels = new Map<Channel, Tracked>();
  private readonly listeners = new Set<(value: PymAudioValue) => void>();

  /** Without a storage, or with one that fails, the settings last until the program ends. */
  constructor(private readonly storage?: Pick<KeyValueStore, 'getItem' | 'setItem'>) {
    this.value = this.read();
  }

  private read(): PymAudioValue {
    const stored = storedRecord(() => this.storage, KEY);
    if (stored.schema !== SCHEMA) return { music: 1, effects: 1, muted: false };
    return { music: gain(stored.music, 1), effects: gain(stored.effects, 1), muted: stored.muted === true };
  }

  snapshot(): PymAudioValue {
    return { ...this.value };
  }

  set(change: Partial<PymAudioValue>): void {
    const before = this.value;
    const value = {
      music: gain(change.music, before.music),
      effects: gain(change.effects, before.effects),
      muted: typeof change.muted === 'boolean' ? change.muted : before.muted,
    };
    if (value.music === before.music && value.effects === before.effects && value.muted === before.muted) return;
    this.value = value;
    try {
      this.storage?.setItem(KEY, JSON.stringify({ schema: SCHEMA, ...value }));
    } catch {
      // The settings hold for now all the same.
    }
    this.forgetStopped();
    for (const [channel, tracked] of this.channels) this.apply(channel, tracked);
    for (const listener of this.listeners) {
      try {
        listener(this.snapshot());
      } catch {
        // One listener's fault is none of the others'.
      }
    }
  }

  /** Returns what takes the listener off again. */
  subscribe(listener: (value: PymAudioValue) => void): () => void {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  /** Keeps a playing sound at its own volume times the gain of its kind. */
  track<T extends Channel | undefined>(channel: T, kind: PymAudioKind, volume = 1): T {
    if (!channel) return channel;
    this.forgetStopped();
    const tracked = { kind, volume: gain(volume, 1) };
    this.channels.set(channel, tracked);
    this.apply(channel, tracked);
    this.forgetOldEffects();
    return channel;
  }

  private apply(channel: Channel, tracked: Tracked): void {
    channel.volume = this.loudness(tracked);
  }

  /** How loud a sound has to begin: turned down only then, its first moment would be heard. */
  loudness({ kind, volume }: Tracked): number {
    return this.value.muted ? 0 : volume * this.value[kind];
  }

  private forgetStopped(): void {
    for (const channel of this.channels.keys()) if (channel.stopped) this.channels.delete(channel);
  }

  private forgetOldEffects(): void {
    if (this.channels.size <= MOST_CHANNELS) return;
    for (const [channel, { kind }] of this.channels) {
      if (kind === 'effects') this.channels.delete(channel);
      if (this.channels.size <= MOST_CHANNELS) return;
    }
  }
}

let shared: PymAudioSettings | undefined;

export const pymAudioSettings = (): PymAudioSettings => (shared ??= new PymAudioSettings(reachableStorage()));

/** Pages may forbid their storage: then even naming it throws. */
function reachableStorage(): KeyValueStore | undefined {
  try {
    return hostStorage();
  } catch {
    return undefined;
  }
}

/** Plays a sound that a row of the pack's `Sound` table describes, under the player's settings. */
export function playTracked<T extends Channel | undefined>({ type, volume }: PackRow, play: (volume: number) => T): T {
  const settings = pymAudioSettings();
  const tracked: Tracked = { kind: type === MUSIC_TYPE ? 'music' : 'effects', volume: gain(volume, 1) };
  return settings.track(play(settings.loudness(tracked)), tracked.kind, tracked.volume);
}
