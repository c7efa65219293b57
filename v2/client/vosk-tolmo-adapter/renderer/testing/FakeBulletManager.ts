/*
 * Keeps bullets in a plain list for tests: firing adds one at the origin, and the other methods
 * search or filter that list.
 */
import type { BulletManager, BulletScript } from '../../hosted/game';
import { fakeNode } from './fake-node';

const fakeBullet = (id: number, type: number): BulletScript => ({
  id,
  type,
  node: fakeNode(),
  isAllowCollision: true,
  lockFishID: undefined,
  x: 0,
  y: 0,
  velocityX: 0,
  velocityY: 0,
  rotation: 0,
  speed: 0,
  angleRad: 0,
  setBulletPos() {},
  bulletHide() {
    this.node.active = false;
  },
});

/** Moves every bullet that it finds by one point. */
export class FakeBulletManager implements BulletManager {
  totalBulletScriptList: BulletScript[] = [];

  fire(id: number, weaponLevel: number) {
    this.totalBulletScriptList.push(fakeBullet(id, weaponLevel));
  }
  /**
   * Reads the list when called, so bullets that were taken out of it beforehand stay where they
   * are.
   */
  updateBulletsPosition() {
    for (const bullet of this.totalBulletScriptList) bullet.x += 1;
  }
  getBulletScriptByID(id: number) {
    return this.totalBulletScriptList.find((bullet) => bullet.id === id);
  }
  backPointBullet(id: number) {
    // Makes a new list. An array that was read earlier still holds the bullet.
    this.totalBulletScriptList = this.totalBulletScriptList.filter((bullet) => bullet.id !== id);
  }
  cancellockFishBullet() {}
}
