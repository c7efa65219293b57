/*
 * Starts sounds and keeps their channels with the time they began, so that `tick` can end the
 * overlong ones and `stop` all of them. Errors go to `failed` and never to the caller.
 */
import type { SoundChannel } from '../../../../engine/index';

const LONGEST_MS = 10_000;

/** The stars' sounds. None outlives its room, nor goes on for ever. */
export class StarSounds {
  private channels: { readonly channel: SoundChannel; readonly since: number }[] = [];

  constructor(
    private readonly play: (id: number) => SoundChannel | undefined,
    private readonly failed: () => void,
  ) {}

  start(id: number, now: number): void {
    try {
      const channel = this.play(id);
      if (channel) this.channels.push({ channel, since: now });
    } catch {
      this.failed();
    }
  }

  tick(now: number): void {
    // Drops channels that have stopped by themselves, and stops those older than ten seconds.
    this.channels = this.channels.filter(({ channel, since }) => {
      const isLate = now - since > LONGEST_MS;
      if (isLate) this.end(channel);
      return !isLate && !channel.stopped;
    });
  }

  stop(): void {
    for (const { channel } of this.channels) this.end(channel);
    this.channels = [];
  }

  private end(channel: SoundChannel): void {
    try {
      channel.stop();
    } catch {
      this.failed();
    }
  }
}
