import { sound, type SoundChannel } from '../../../../engine/index';
import type { Volumes } from './volumes';

/** Music and sounds of a room, as loud as the player wants them. Addresses come from the game's art, and may be missing. */
export class RoomSounds {
  private track: string | undefined;

  constructor(
    /** Call `refresh` when the music's has changed. */
    readonly volumes: Volumes,
    /** Sounds are heard only then. The music goes on when the authority pauses the room. */
    private readonly isAwake: () => boolean,
  ) {}

  play(path: string | undefined): SoundChannel | undefined {
    const { effects } = this.volumes;
    return path && effects > 0 && this.isAwake() ? sound.play(path, { volume: effects }) : undefined;
  }

  /** Plays a track over and over. What plays already goes on. */
  music(track: string | undefined): void {
    this.track = track;
    this.refresh();
  }

  refresh(): void {
    const { music: volume } = this.volumes;
    sound.music(volume > 0 ? this.track : undefined, volume);
  }
}
