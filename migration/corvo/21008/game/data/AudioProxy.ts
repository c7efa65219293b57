/*
 * Plays effects and music, and remembers whether the player wants to hear them. Single effects are
 * started and forgotten, while loops are kept by number so that they can be stopped. There is one
 * piece of music at a time, held as its place and its channel, and a fade runs on that same
 * channel. Switching sound off ends everything but keeps the place of the music, so that switching
 * it on can start the piece again.
 */
import { sound, type SoundChannel } from '../../../../../engine/index';
import { tween, type Tween } from '../../../../../hosted/engine';
import { Facade, GameProxy, proxyOf } from '../../../../shared/mvc';
import { corvoSoundPath } from '../../../../../v2/src/mirror-corvo/art';
import { soundOf } from '../art/art';

/** Effects are known by their numbers, music by its place in the package. */
export const AudioCategory = { SE: 'se', BGM: 'bgm' } as const;
export type AudioCategoryName = (typeof AudioCategory)[keyof typeof AudioCategory];

const STORAGE_KEY = 'corvo-21008-sound';
const FADE_SECONDS = 2;

/** All that the game lets be heard. */
export class AudioProxy extends GameProxy {
  static override readonly NAME = 'AudioProxy';

  private readonly loops = new Map<number, SoundChannel>();
  private track = '';
  private channel: SoundChannel | undefined;
  private fading: Tween<{ volume: number }> | undefined;
  private heard = readHeard();

  static getInstance(): AudioProxy | undefined {
    return Facade.getInstance().retrieveProxy(AudioProxy.NAME) as AudioProxy | undefined;
  }

  /** Whether the page is out of sight. */
  get _pagehide(): boolean {
    return document.hidden;
  }

  get isOn(): boolean {
    return this.heard;
  }
  set isOn(isOn: boolean) {
    this.heard = isOn;
    try {
      localStorage.setItem(STORAGE_KEY, isOn ? 'on' : 'off');
    } catch {
      // Without storage it holds until the game is left.
    }
    // Kept aside because stopAll() empties it. While sound is off, playMusic() still notes the
    // place it is given, so the latest piece is the one that starts later. Loops aren't brought
    // back.
    const { track } = this;
    this.stopAll();
    if (isOn) this.playMusic(track);
    else this.track = track;
  }

  play(number: number): void {
    const clip = soundOf(corvoSoundPath(number));
    if (clip && this.heard) sound.play(clip.url);
  }

  /** Until it is stopped. */
  loop(number: number): void {
    const clip = soundOf(corvoSoundPath(number));
    // A number that loops already isn't started twice: the map would lose the first channel, and
    // nothing could stop it.
    const channel = clip && this.heard && !this.loops.has(number) ? sound.play(clip.url, { loops: 0 }) : undefined;
    if (channel) this.loops.set(number, channel);
  }

  stop(category: AudioCategoryName, number: number): void {
    if (category !== AudioCategory.SE) return;
    this.loops.get(number)?.stop();
    this.loops.delete(number);
  }

  /** What plays already goes on, and what fades does so unless another piece begins. */
  playMusic(place: string, isNew = false): void {
    const goesOn = place === this.track && this.channel && !this.channel.stopped;
    // Without isNew a call during a fade changes nothing, not even the track. With it, the same
    // place starts from anew.
    if (!isNew && (goesOn || this.fading)) return;
    this.stopFading();
    this.track = place;
    const clip = soundOf(place);
    this.channel = clip && this.heard ? sound.music(clip.url) : undefined;
  }

  fadeMusic(): void {
    const { channel } = this;
    if (!channel || this.fading) return;
    this.fading = tween(channel as { volume: number })
      .to(FADE_SECONDS, { volume: 0 })
      .call(() => {
        // Cleared first, so that playMusic() isn't held back any longer. The stopped channel may
        // stay: goesOn looks at its state.
        this.fading = undefined;
        channel.stop();
      })
      .start();
  }

  private stopFading(): void {
    this.fading?.stop();
    this.fading = undefined;
  }

  stopAll(): void {
    this.stopFading();
    for (const channel of this.loops.values()) channel.stop();
    this.loops.clear();
    sound.music(undefined);
    this.channel = undefined;
    this.track = '';
  }
}

export const playSound = (number: number): void => proxyOf(AudioProxy).play(number);

function readHeard(): boolean {
  try {
    // Only a stored "off" silences the game; a missing entry counts as on.
    return localStorage.getItem(STORAGE_KEY) !== 'off';
  } catch {
    return true;
  }
}
