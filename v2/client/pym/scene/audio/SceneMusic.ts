import type { SoundChannel } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { RoomSound } from './room-sound';

/**
 * One loop at a time: the sea's, or a boss's while he swims. Tides, entrances and bonus games silence it, and afterwards it
 * begins anew. What plays is settled once a frame: a song that another replaces at once would be fetched for nothing.
 */
export class SceneMusic {
  private seaSound = 0;
  private bossSound = 0;
  private pausedUntil: ServerMs = 0;
  private overlay = false;
  private playing = 0;
  private channel: SoundChannel | undefined;

  constructor(private readonly room: RoomSound) {}

  sea(soundId: number): void {
    if (!soundId || soundId === this.seaSound) return;
    this.seaSound = soundId;
    this.room.counts.backgrounds += 1;
  }

  /** 0 when no boss swims. */
  boss(soundId: number): void {
    if (soundId && soundId !== this.bossSound) this.room.counts.bossBackgrounds += 1;
    this.bossSound = soundId;
  }

  /** A pause in a longer one changes nothing. */
  pause(durationMs: number, serverNow: ServerMs): void {
    if (durationMs > 0) this.pausedUntil = Math.max(this.pausedUntil, serverNow + durationMs);
  }

  setOverlay(active: boolean): void {
    this.overlay = active;
  }

  tick(serverNow: ServerMs): void {
    const isSilent = this.overlay || serverNow < this.pausedUntil;
    const wanted = isSilent ? 0 : this.bossSound || this.seaSound;
    if (wanted === this.playing) return;
    this.stop();
    this.playing = wanted;
    this.channel = this.room.play(wanted, 0);
  }

  stop(): void {
    this.channel?.stop();
    this.channel = undefined;
    this.playing = 0;
  }
}
