import type { AttackModeTableData } from '../../tables/records';

type Times = Pick<AttackModeTableData, 'manualBufferTime' | 'autoBufferTime' | 'elapsedShootTime'>;

/** How fast a cannon may fire. All times are milliseconds. */
export class Pace {
  private now = 0;
  private firedAt = -99_999;
  private readyAt = 0;

  advance(time: number): void {
    this.now += time;
  }

  /** A cannon that is being changed can't fire. */
  rest(time: number): void {
    this.readyAt = Math.max(this.readyAt, this.now + time);
  }

  /** By hand a player may be a little faster than a cannon that fires by itself. */
  allows(isByHand: boolean, { manualBufferTime, autoBufferTime, elapsedShootTime }: Times): boolean {
    const between = isByHand ? manualBufferTime : Math.max(autoBufferTime, elapsedShootTime);
    return this.now >= this.readyAt && this.now - this.firedAt >= between;
  }

  fired(): void {
    this.firedAt = this.now;
  }
}
