import type { SoundChannel } from '../../../../engine/index';
import { dragonSound } from '../art';

/** Sounds that end with their room. The oldest of too many gives way. */
export class HeldSounds {
  private channels: SoundChannel[] = [];

  constructor(
    private readonly most: number,
    private readonly port: (key: number | string) => SoundChannel | undefined = dragonSound,
  ) {}

  /** Plays a sound of the pack; 0 is none. */
  play(key: number | string | undefined): SoundChannel | undefined {
    const channel = key ? this.port(key) : undefined;
    if (!channel) return undefined;
    this.channels.push(channel);
    if (this.channels.length > this.most) this.channels.shift()!.stop();
    return channel;
  }

  stop(): void {
    for (const channel of this.channels) channel.stop();
    this.channels = [];
  }
}
