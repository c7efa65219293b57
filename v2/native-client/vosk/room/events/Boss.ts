import type { SceneNode } from '../../../../../engine/index';
import type { VoskScene } from '../../../../src/vosk/records';
import { ALARM_BESIDE } from '../../../../src/vosk/boss/alarm';
import type { VoskBossLifecycle } from '../../../../src/vosk/room-state';
import { clipMs } from '../../art';
import { STAGE } from '../../art/stage';
import { animateWendBossTitle } from '../effects/announcements';
import type { VoskPond } from '../VoskPond';

const MIDDLE = { x: STAGE.width / 2, y: STAGE.height / 2 };

/** Whether the boss is in the pond, or just coming. */
export const isBossHere = ({ bossLifecycle, roomStatus }: VoskScene): boolean =>
  bossLifecycle?.phase === 'entry' || bossLifecycle?.phase === 'active' || roomStatus?.s === 2;

/** What changes around the pond while its boss is there: sea, music, and the title that it comes with. */
export class Boss {
  /** Nothing before the first state of the room. */
  private isHere: boolean | undefined;
  private title: { readonly cycleId: string; readonly node: SceneNode } | undefined;

  /** Beside the stage. */
  private readonly alarm: SceneNode;

  constructor(private readonly room: VoskPond) {
    this.alarm = room.backdrop.cover(ALARM_BESIDE);
    this.alarm.alpha = 0;
  }

  /** Whether the boss has just come. It was there before for players who enter later. */
  follow(scene: VoskScene): boolean {
    const { bossLifecycle: boss, at } = scene;
    const isHere = isBossHere(scene);
    const comes = isHere && this.isHere === false;
    if (isHere !== (this.isHere ?? false)) {
      this.room.backdrop.showBoss(isHere, this.isHere !== undefined);
      this.room.sounds.showBoss(isHere);
    }
    this.isHere = isHere;
    if (boss?.phase === 'entry') this.showTitle(boss, at);
    else this.endTitle();
    return comes;
  }

  private showTitle({ cycleId, spawnAt, entryEndsAt }: VoskBossLifecycle, at: number): void {
    if (this.title?.cycleId === cycleId) return;
    this.endTitle();
    const { art, effects, play } = this.room;
    const clip = art.effects.get('boss-warning');
    const elapsed = Math.max(0, at - spawnAt);
    if (!clip || elapsed >= clipMs(clip) || at >= entryEndsAt) return;
    play(art.waveSound);
    const { wendBossParticles: burst } = art;
    const node = burst
      ? animateWendBossTitle(effects, clip, burst, this.alarm, elapsed)
      : effects.animate(effects.layer, clip, MIDDLE, undefined, elapsed);
    this.title = { cycleId, node };
  }

  private endTitle(): void {
    this.title?.node.destroy();
    this.alarm.alpha = 0;
    this.title = undefined;
  }
}
