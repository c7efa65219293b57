import { sound, type SoundChannel } from '../../../engine/index';
import type { AudioClip } from '../assets/asset';
import { Component } from '../node/component';

/** Plays one clip that it holds, and any others once. */
export class AudioSource extends Component {
  static override readonly saved = ['enabled', 'volume'];

  clip: AudioClip | null = null;
  loop = false;
  playOnLoad = false;

  #volume = 1;
  #channel: SoundChannel | undefined;

  get volume(): number {
    return this.#volume;
  }
  set volume(volume: number) {
    this.#volume = Math.min(Math.max(volume, 0), 1);
    if (this.#channel) this.#channel.volume = this.#volume;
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
    if (this.clip) this.#channel = sound.play(this.clip.url, { loops: this.loop ? 0 : 1, volume: this.#volume });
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
    sound.play(clip.url, { volume: this.#volume * volumeScale });
  }
}
