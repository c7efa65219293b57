import { AudioSource } from '../../../hosted/engine';
import { storedRecord } from '../../../client/src/platform/stored-record';
import { isFiniteNumber } from '../../../v2/src/vosk/numbers';
import type { ArtKey } from '../art';
import { soundOf } from './art-store';
import { model } from './GameModel';
import { Manager } from './Manager';

export type Volume = 'music' | 'effects';

const STORAGE_KEY = 'vosk-volumes';

/** Plays the game's music and its sounds, by their names in the table of its art. */
export class AudioController extends Manager {
  readonly volumes: Record<Volume, number> = { music: 1, effects: 1, ...readVolumes() };
  private music!: AudioSource;
  private effects!: AudioSource;

  static get instance(): AudioController {
    return AudioController.getInstance();
  }

  override onLoad(): void {
    super.onLoad();
    this.music = this.node.addComponent(AudioSource);
    this.music.loop = true;
    this.effects = this.node.addComponent(AudioSource);
    this.applyVolumes();
  }

  playMusic(cue: ArtKey): void {
    const clip = soundOf(cue) ?? null;
    if (clip === this.music.clip && this.music.playing) return;
    this.music.stop();
    this.music.clip = clip;
    this.music.play();
  }

  playEffect(cue: string): void {
    const clip = soundOf(cue === model.spec.shootCue ? 'shot' : (cue as ArtKey));
    if (clip) this.effects.playOneShot(clip);
  }

  /** In tenths, and kept for the next visit. */
  setVolume(which: Volume, volume: number): void {
    this.volumes[which] = Math.min(1, Math.max(0, Math.round(volume * 10) / 10));
    this.applyVolumes();
    try {
      localStorage.setItem(STORAGE_KEY, JSON.stringify(this.volumes));
    } catch {
      // Without storage it holds until the game is left.
    }
  }

  private applyVolumes(): void {
    this.music.volume = this.volumes.music;
    this.effects.volume = this.volumes.effects;
  }
}

/** Looked up for each sound: the page around the game listens in. */
export const playEffect = (cue: ArtKey): void => AudioController.instance.playEffect(cue);
export const playShot = (): void => AudioController.instance.playEffect(model.spec.shootCue);

function readVolumes(): Partial<Record<Volume, number>> {
  const stored = storedRecord(() => localStorage, STORAGE_KEY);
  return Object.fromEntries(Object.entries(stored).filter(([, volume]) => isFiniteNumber(volume, 0, 1)));
}
