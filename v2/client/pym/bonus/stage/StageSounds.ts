import type { SoundChannel } from '../../../../../engine/index';
import { dragonSoundChannel } from '../../art';

/** What came in time is heard; the noise of a stage that was missed is not made up for. */
const LATE_MS = 450;

/** The sounds of a bonus, and its music: all end with it. */
export class StageSounds {
  private channels: SoundChannel[] = [];
  private music: { readonly id: number; readonly channel: SoundChannel | undefined } | undefined;

  /** `late` is how long ago it should have sounded. */
  play(id: number, late = 0): SoundChannel | undefined {
    const channel = late > LATE_MS ? undefined : dragonSoundChannel(id);
    if (channel) this.channels = [...this.channels.filter(({ stopped }) => !stopped), channel];
    return channel;
  }

  /** Goes on where the same music plays already. `loops` 0 is endless. */
  playMusic(id: number, loops = 0): void {
    if (this.music?.id === id) return;
    this.stopMusic();
    this.music = { id, channel: dragonSoundChannel(id, loops) };
  }

  stopMusic(): void {
    this.music?.channel?.stop();
    this.music = undefined;
  }

  stop(): void {
    this.stopMusic();
    for (const channel of this.channels) channel.stop();
    this.channels = [];
  }
}
