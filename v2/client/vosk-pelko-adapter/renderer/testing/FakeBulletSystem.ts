/*
 * Stands in for the game's bullets with just enough flight to test against. A launch passes
 * through beforeaddBullets to addBullet, which notes it in added and puts a live bullet into
 * _aryBullets. Each updateAction moves the bullets on and marks the spent ones, and removeBullets
 * then drops what is marked, so the two belong together in that order.
 */
import type { BulletSystem, HostedBullet, LaunchRecord, NewBullet } from '../../hosted/bullets';
import type { FishId } from '../../hosted/fish';
import { SpaceNode } from './SpaceNode';

/** The game's bullets. They fly a point a frame to the right, and die at 100. */
export class FakeBulletSystem implements BulletSystem {
  _aryBullets: HostedBullet[] = [];
  /** Its space lies elsewhere than that of the fish. */
  readonly node = new SpaceNode('bullets', { x: 960, y: 540 });
  readonly _strNowAction = '0_0_0_0';
  readonly added: NewBullet[] = [];
  /**
   * What getGunScore answers for whatever action. Tests change it to make a shot dearer than the
   * credit.
   */
  cost = 1;

  constructor(readonly _playerTableIndex: number) {}

  init(): void {}

  getGunScore(): number {
    return this.cost;
  }

  getBulletByID(id: FishId): HostedBullet | undefined {
    return this._aryBullets.find((bullet) => bullet.id === id);
  }

  /**
   * Emitter and mouse are fixed here, so a launch that shows another place was changed on its way
   * to addBullet.
   */
  beforeaddBullets({ sn, info, lockTarget, siteIndex }: LaunchRecord): void {
    this.addBullet([
      {
        actionId: info.actionId,
        bulletId: sn,
        isPlayer: siteIndex === this._playerTableIndex,
        prop: 0,
        lockTarget: lockTarget as FishId,
        isCrazy: info.isCrazy,
        isFree: info.isFree === true,
        tableID: siteIndex as number,
        emitter2D: { x: 0, y: 0 },
        mouse2D: { x: 1, y: 0 },
      },
    ]);
  }

  addBullet(bullets: NewBullet[]): void {
    // Launches stay listed after their bullets are gone, so a test can still look at them.
    this.added.push(...bullets);
    for (const { bulletId: id, emitter2D, lockTarget: lockFishTarget } of bullets) {
      this._aryBullets.push({
        id,
        position: { ...emitter2D },
        vx: 0,
        vy: 0,
        isDead: false,
        isHitFlag: false,
        lockFishTarget,
        unLockFishTarget: false,
        useFishingNets: false,
        bulletShell: new SpaceNode(String(id)),
        collisions: [],
      });
    }
  }

  updateAction(): void {
    for (const bullet of this._aryBullets) {
      bullet.position.x += 1;
      // A bullet that starts at 0 is marked in its 100th frame. One that was already marked stays
      // so, wherever it is.
      bullet.isDead ||= bullet.position.x >= 100;
    }
  }

  removeBullets(): void {
    this._aryBullets = this._aryBullets.filter(({ isDead }) => !isDead);
  }

  /**
   * Takes the bullet away at once, without its being marked dead first.
   */
  removeSingleBullet(id: FishId): void {
    this._aryBullets = this._aryBullets.filter((bullet) => bullet.id !== id);
  }
}
