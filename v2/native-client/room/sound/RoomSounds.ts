import { sound } from '../../../../engine/index';
import type { RoomSounds as SoundArt } from '../../vosk/art/room/sounds';
import type { Volumes } from './volumes';

/** Music and sounds of a room, as loud as the player wants them. */
export class RoomSounds {
  private main: string | undefined;
  private wave: string | undefined;
  private isBoss = false;
  private isOn = false;

  constructor(
    private readonly art: SoundArt,
    readonly volumes: Volumes,
    /** Sounds are heard only then. The music goes on when the authority pauses the room. */
    private readonly isAwake: () => boolean,
    private readonly random: () => number = Math.random,
  ) {}

  /** An effect; its address comes from the game's art and may be missing. */
  play(path: string | undefined): void {
    const { effects } = this.volumes;
    if (path && effects > 0 && this.isAwake()) sound.play(path, { volume: effects });
  }

  start(): void {
    this.isOn = true;
    this.main = this.oneOf(this.art.bgmVariants);
    this.refreshMusic();
  }

  stop(): void {
    if (!this.isOn) return;
    this.isOn = false;
    sound.music(undefined);
  }

  startWave(): void {
    this.wave = this.oneOf(this.art.waveMusic);
    this.refreshMusic();
  }

  endWave(): void {
    this.wave = undefined;
    this.main = this.oneOf(this.art.bgmVariants);
    this.refreshMusic();
  }

  showBoss(isBoss: boolean): void {
    this.isBoss = isBoss;
    this.refreshMusic();
  }

  /** Plays what belongs to the moment. What plays already goes on. */
  refreshMusic(): void {
    if (!this.isOn) return;
    const { bossMusic, bgm } = this.art;
    const { music: volume } = this.volumes;
    const track = (this.isBoss && bossMusic) || this.wave || this.main || bgm;
    sound.music(volume > 0 ? track : undefined, volume);
  }

  private oneOf(tracks: readonly string[] = []): string | undefined {
    return tracks[Math.floor(this.random() * tracks.length)];
  }
}
