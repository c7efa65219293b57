/*
 * Wraps one engine AudioSource on its own node, so that one object can play one table row after
 * another. The owner calls use before start, because the loop flag, the fade times and the volume
 * are read from the row.
 */
import { AudioSource, Node, Tween, tween, type AudioClip } from '../../../../../../hosted/engine';
import type { SoundTableData } from '../../tables/records';
import type { Song } from './MusicLayers';

/** One sound that plays. It is used again for others. */
export class PlayingSound implements Song {
  soundTableData!: SoundTableData;
  private readonly source = new Node('Sound').addComponent(AudioSource);
  private level = 1;
  private systemVolume = 1;

  constructor(ended: (sound: PlayingSound) => void) {
    this.source.node.on(AudioSource.EventType.ENDED, () => ended(this));
  }

  use(row: SoundTableData, systemVolume: number): void {
    this.soundTableData = row;
    this.level = 1;
    this.updateSystemVolume(systemVolume);
  }

  start(clip: AudioClip): void {
    this.source.clip = clip;
    this.source.loop = this.soundTableData.isLoop;
    this.source.play();
  }

  get hasStarted(): boolean {
    return this.source.playing;
  }

  /** How much is heard of it, beside its own volume and the game's. */
  get sourceVolume(): number {
    return this.level;
  }
  set sourceVolume(level: number) {
    this.level = level;
    // Three factors make the volume: level 0.5, a row volume of 0.8 and system volume 1 give 0.4.
    this.source.volume = level * this.soundTableData.volume * this.systemVolume;
  }

  updateSystemVolume(volume: number): void {
    this.systemVolume = volume;
    // Assigning the level to itself runs the setter, which applies the new system volume without
    // disturbing the fade level.
    this.sourceVolume = this.level;
  }

  fadeIn(): void {
    this.fade(1, this.soundTableData.fadeInTime);
  }

  /** It goes on unheard. */
  fadeOut(): void {
    this.fade(0, this.soundTableData.fadeOutTime);
  }

  private fade(level: number, seconds: number): void {
    // A fade still running would go on writing sourceVolume against the new one.
    Tween.stopAllByTarget(this);
    if (seconds > 0) tween<PlayingSound>(this).to(seconds, { sourceVolume: level }).start();
    else this.sourceVolume = level;
  }

  stop(): void {
    Tween.stopAllByTarget(this);
    this.source.stop();
  }
}
