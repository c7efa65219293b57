import { sound, type SoundChannel } from '../../../../engine/index';
import type { Volumes } from './volumes';

/** A burst of catches must not pile up sounds: the oldest ends for the newest. */
const MOST_CHANNELS = 48;

/** Music and sounds of a room, as loud as the player wants them. Addresses come from the game's art, and may be missing. */
export class RoomSounds {
  private track: string | undefined;
  private channels: SoundChannel[] = [];

  constructor(
    /** Call `refresh` when they have changed. */
    readonly volumes: Volumes,
    /** Sounds are heard only then. The music goes on when the authority pauses the room. */
    private readonly isAwake: () => boolean,
  ) {}

  play(path: string | undefined): SoundChannel | undefined {
    const { effects } = this.volumes;
    const channel = path && effects > 0 && this.isAwake() ? sound.play(path, { volume: effects }) : undefined;
    if (!channel) return undefined;
    this.channels = this.channels.filter(({ stopped }) => !stopped);
    this.channels.push(channel);
    if (this.channels.length > MOST_CHANNELS) this.channels.shift()!.stop();
    return channel;
  }

  /** Plays a track over and over. What plays already goes on. */
  music(track: string | undefined): void {
    this.track = track;
    this.refresh();
  }

  refresh(): void {
    const { music, effects } = this.volumes;
    sound.music(music > 0 ? this.track : undefined, music);
    for (const channel of this.channels) channel.volume = effects;
  }

  /** The player leaves: nothing of the room is heard any more. */
  stop(): void {
    this.music(undefined);
    for (const channel of this.channels.splice(0)) channel.stop();
  }
}
