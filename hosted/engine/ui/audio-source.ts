import { sound, type SoundChannel } from '../../../engine/index';
import type { AudioClip } from '../assets/asset';
import { Component } from '../node/component';

/** Everything that is heard: sources and what they play once. */
const playing = new Map<SoundChannel, number>();

/** Sounds begin with it: turned down only then, their first moment would be heard. */
const loudness = (volume: number) => (AudioSource.muted ? 0 : volume);

const follow = (channel: SoundChannel | undefined, volume: number) => {
  if (!channel) return;
  for (const each of playing.keys()) if (each.stopped) playing.delete(each);
  playing.set(channel, volume);
  channel.volume = loudness(volume);
};

/** Plays one clip that it holds, and any others once. */
export class AudioSource extends Component {
  /** Told on the node when the clip has come to its end. */
  static readonly EventType = { ENDED: 'audio-ended' } as const;
  static override readonly saved = ['enabled', 'volume'];
  static #muted = false;

  clip: AudioClip | null = null;
  loop = false;
  playOnLoad = false;

  #volume = 1;
  #channel: SoundChannel | undefined;

  /** Silences all sources. What plays goes on unheard. */
  static get muted(): boolean {
    return AudioSource.#muted;
  }
  static set muted(muted: boolean) {
    AudioSource.#muted = muted;
    for (const [channel, volume] of playing) channel.volume = muted ? 0 : volume;
  }

  static stopAll(): void {
    for (const channel of playing.keys()) channel.stop();
    playing.clear();
  }

  get volume(): number {
    return this.#volume;
  }
  set volume(volume: number) {
    this.#volume = Math.min(Math.max(volume, 0), 1);
    follow(this.#channel, this.#volume);
  }

  get playing(): boolean {
    return !!this.#channel && !this.#channel.stopped && !this.#channel.paused;
  }

  override onEnable(): void {
    if (this.playOnLoad) this.play();
  }

  override onDisable(): void {
    this.stop();
  }

  /** From the beginning, or from where it was paused. */
  play(): void {
    if (this.#channel?.paused) return this.#channel.resume();
    this.stop();
    if (!this.clip) return;
    const ended = () => this.node.emit(AudioSource.EventType.ENDED, this);
    this.#channel = sound.play(this.clip.url, { loops: this.loop ? 0 : 1, volume: loudness(this.#volume), ended });
    follow(this.#channel, this.#volume);
  }

  pause(): void {
    this.#channel?.pause();
  }

  stop(): void {
    this.#channel?.stop();
    this.#channel = undefined;
  }

  /** Beside the source's own clip, as often as asked. */
  playOneShot(clip: AudioClip, volumeScale = 1): void {
    const volume = this.#volume * volumeScale;
    follow(sound.play(clip.url, { volume: loudness(volume) }), volume);
  }
}
