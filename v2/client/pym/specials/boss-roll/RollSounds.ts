import type { SoundChannel } from '../../../../../engine/index';
import { dragonSoundChannel } from '../../art';

/** All that is heard of one roll: it rests and ends with the roll. */
export class RollSounds {
  private channels: SoundChannel[] = [];

  play(key: number | string, loops = 1): SoundChannel | undefined {
    const channel = dragonSoundChannel(key, loops);
    if (channel) this.channels.push(channel);
    return channel;
  }

  setPaused(paused: boolean): void {
    for (const channel of this.channels) {
      if (channel.stopped || channel.paused === paused) continue;
      if (paused) channel.pause();
      else channel.resume();
    }
  }

  stop(): void {
    for (const channel of this.channels) channel.stop();
    this.channels = [];
  }
}
