import type { SoundChannel } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { RoomSound } from './room-sound';

/** One loop at a time: the sea's, or a boss's while he swims. Tides, entrances and bonus games silence it. */
export class SceneMusic {
  private seaSound = 0;
  private bossSound = 0;
  private pausedUntil: ServerMs = 0;
  private overlay = false;
  private channel: SoundChannel | undefined;

  constructor(private readonly room: RoomSound) {}

  sea(soundId: number): void {
    if (!soundId || soundId === this.seaSound) return;
    this.seaSound = soundId;
    this.room.counts.backgrounds += 1;
    this.resumeMusic();
  }

  /** 0 when no boss swims. */
  boss(soundId: number): void {
    if (soundId === this.bossSound) return;
    this.bossSound = soundId;
    if (soundId) this.room.counts.bossBackgrounds += 1;
    this.resumeMusic();
  }

  /** A pause in a longer one changes nothing. */
  pause(durationMs: number, serverNow: ServerMs): void {
    if (!(durationMs > 0)) return;
    this.stop();
    this.pausedUntil = Math.max(this.pausedUntil, serverNow + durationMs);
  }

  setOverlay(active: boolean): void {
    if (active === this.overlay) return;
    this.overlay = active;
    if (active) this.stop();
    else this.resumeMusic();
  }

  tick(serverNow: ServerMs): void {
    if (!this.pausedUntil || serverNow < this.pausedUntil) return;
    this.pausedUntil = 0;
    this.resumeMusic();
  }

  /** From the beginning. */
  resumeMusic(): void {
    this.stop();
    if (!this.pausedUntil && !this.overlay) this.channel = this.room.play(this.bossSound || this.seaSound, 0);
  }

  stop(): void {
    this.channel?.stop();
    this.channel = undefined;
  }
}
