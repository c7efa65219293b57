import { assets } from '../assets';
import { WebAudioPort } from './web-audio';

export interface SoundChannel {
  volume: number;
  readonly paused: boolean;
  /** Also true after a natural end. */
  readonly stopped: boolean;
  pause(): void;
  resume(): void;
  stop(): void;
}

export interface PlayOptions {
  /** How often the sound runs; 0 is endless. */
  loops: number;
  volume: number;
  /** The sound came to its end or can't be heard; not called after `stop`. */
  ended: () => void;
}

/** Makes the channels; a native shell puts its own here. */
export interface SoundPort {
  play(url: string, options: PlayOptions): SoundChannel | undefined;
  /** Where the port plays through the page's audio. */
  readonly context?: AudioContext;
}

/** A catch of six fish would start its sound six times at once: that is no other sound, only a louder one. */
const APART_MS = 40;

interface Start {
  readonly url: string;
  readonly volume: number;
  readonly at: number;
}

/** One looping track of music and any number of other channels. Nothing here throws. */
export class Sound {
  port: SoundPort = new WebAudioPort((url) => assets.source.bytes(url));
  private readonly channels = new Map<SoundChannel, Start>();
  private track: { url: string; channel: SoundChannel } | undefined;

  /**
   * Plays once where `loops` is left out. Nothing comes back where the sound can't be played, or has only just begun and
   * nobody waits for its end.
   */
  play(url: string, { loops = 1, volume = 1, ended }: Partial<PlayOptions> = {}): SoundChannel | undefined {
    const start = { url, volume, at: performance.now() };
    for (const each of this.channels.keys()) if (each.stopped) this.channels.delete(each);
    if (loops === 1 && !ended && this.hasJustBegun(start)) return undefined;
    try {
      const channel = this.port.play(url, { loops, volume, ended: ended ?? (() => {}) });
      if (channel) this.channels.set(channel, start);
      return channel;
    } catch {
      return undefined;
    }
  }

  private hasJustBegun({ url, volume, at }: Start): boolean {
    for (const other of this.channels.values()) {
      if (other.url === url && other.volume >= volume && at - other.at < APART_MS) return true;
    }
    return false;
  }

  /** One looping track; another one replaces it, the same one goes on. */
  music(url: string | undefined, volume = 1): SoundChannel | undefined {
    if (this.track && this.track.url === url && !this.track.channel.stopped) {
      this.track.channel.volume = volume;
      return this.track.channel;
    }
    this.track?.channel.stop();
    const channel = url ? this.play(url, { loops: 0, volume }) : undefined;
    this.track = url && channel ? { url, channel } : undefined;
    return channel;
  }

  stopAll(): void {
    for (const channel of this.channels.keys()) channel.stop();
    this.channels.clear();
    this.track = undefined;
  }

  /** For a real gesture to resume. */
  get context(): AudioContext | undefined {
    return this.port.context;
  }

  /** The page has the focus again; phones suspend its audio meanwhile. */
  focused(): void {
    // Refused until the first gesture.
    void this.context?.resume().catch(() => {});
  }
}

export const sound = new Sound();
