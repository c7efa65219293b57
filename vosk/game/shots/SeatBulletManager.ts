/*
 * Replaces the shared ball and beam of the base class by arrays with the seat as index, while
 * launching, moving and timing stay in the base class.
 */
import type { Node } from '../../../hosted/engine';
import { BulletManager } from './BulletManager';

const SEATS = [0, 1, 2, 3];

/** Every seat has a lightning ball and a laser of its own. */
export class SeatBulletManager extends BulletManager {
  lightBulletNodeArr: readonly Node[] = [];
  override laserBulletNode: (Node | undefined)[] = [];

  protected override addBalls(): void {
    this.lightBulletNodeArr = SEATS.map(() => this.newBall());
  }

  protected override balls(): readonly Node[] {
    return this.lightBulletNodeArr;
  }

  protected override ballOf(seat: number): Node | undefined {
    return this.lightBulletNodeArr[seat];
  }

  protected override beamOf(seat: number): Node {
    // A beam is made at its seat's first laser, so closeLaserBullet may find none.
    return (this.laserBulletNode[seat] ??= this.newBeam());
  }

  override closeLaserBullet(seat: number): void {
    const beam = this.laserBulletNode[seat];
    if (beam) beam.active = false;
  }
}
