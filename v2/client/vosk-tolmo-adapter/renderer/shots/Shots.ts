/*
 * Keeps the game's bullets in line with the shots that the authority reports. `launch` lets the
 * game fire and then lays the reported target, position and velocity over the bullet's script.
 * `follow` does the same for bullets in flight and passes the list on to the piece for locked
 * shots. `settle` tells that piece that a bullet is done, and `takeBack` gives the bullet back to
 * the game as well.
 */
import { fail } from '../../../../src/primitives';
import { toDegrees } from '../../../../src/vosk/numbers';
import { withMember } from '../../../vosk-page/replace';
import type { BulletScript } from '../../hosted/game';
import type { ShotAudioScope } from '../../syncs/shot-audio';
import type { HostedRoom } from '../room/HostedRoom';
import { OnDemand } from '../room/OnDemand';
import type { VoskProjectileView } from '../TolmoRenderer';
import { authorityBulletIds } from './authority-bullets';
import { installTolmoLockedProjectiles, isLocked, type LockedProjectiles } from './locked-projectiles';

/** The shots on their way. Those that strike where they aim have no bullet, and show only when they strike. */
export class Shots {
  private readonly locked: OnDemand<LockedProjectiles>;

  constructor(
    private readonly room: HostedRoom,
    private readonly audio: ShotAudioScope | undefined,
  ) {
    this.locked = new OnDemand(room.undos, () =>
      installTolmoLockedProjectiles(room.manager('BulletManager'), room.now),
    );
  }

  launch(shot: VoskProjectileView): void {
    const { room, audio } = this;
    if (room.isRange(shot.weaponLevel)) return;
    const { seat, bulletId, weaponLevel, rotation, free, resume } = shot;
    const fire = () =>
      this.countedOnce(shot, () =>
        room.main._onGetBulletCanFire({ s: seat, id: bulletId, w: weaponLevel, r: rotation, f: free, p: 0 }),
      );
    // The own player's shots go through the audio scope. It has to fire before it returns, because
    // the script is looked up right after.
    if (audio && room.isOwn(seat)) audio.launch(resume, fire);
    else fire();
    // Compared with undefined, since a target id of 0 would still be a target. With neither target
    // nor position, the bullet keeps the flight the game gave it.
    if (shot.targetLocalId === undefined && !shot.position) return;
    this.place(shot, this.scriptOf(bulletId) ?? fail('VOSK_AUTHORITY_BULLET_REQUIRED'));
  }

  /** With `replace`, the list holds every shot that flies. */
  follow(shots: readonly VoskProjectileView[], replace = false): void {
    for (const shot of shots) {
      const script = this.room.isRange(shot.weaponLevel) ? undefined : this.scriptOf(shot.bulletId);
      if (script) this.place(shot, script);
    }
    // The first locked shot makes the piece. Once made, it gets every list, even one without
    // locked shots, so that it can learn that they are gone.
    const locked = shots.some(isLocked) ? this.locked.get() : this.locked.ifMade;
    locked?.receive(shots, replace);
  }

  settle(bulletId: number): void {
    this.locked.ifMade?.settle(bulletId);
  }

  takeBack(bulletId: number): void {
    this.settle(bulletId);
    this.room.manager('BulletManager').backPointBullet(bulletId);
  }

  /** The panel took a free shot off its count when the shot was fired, before the page came. */
  private countedOnce({ resume }: VoskProjectileView, fire: () => void): void {
    const panel = this.room.main.achievementMsg;
    // For a resumed shot the counter does nothing while the bullet is fired, or the same free shot
    // would be taken off twice.
    if (resume && panel?.updateSubFreeShotLB) withMember(panel, 'updateSubFreeShotLB', () => {}, fire);
    else fire();
  }

  private scriptOf(bulletId: number): BulletScript | undefined {
    return this.room.manager('BulletManager').getBulletScriptByID(bulletId);
  }

  private place(shot: VoskProjectileView, script: BulletScript): void {
    const { game, isExact } = this.room;
    const { direction, speed, position } = shot;
    // Also set when there is no target, which clears an earlier lock.
    script.lockFishID = shot.targetLocalId;
    if (isExact) authorityBulletIds.set(script, shot.bulletId);
    // A speed of 0 counts as missing and leaves the velocity as it is.
    if (direction && speed) {
      script.velocityX = direction.x * speed;
      script.velocityY = direction.y * speed;
      // The angle is measured from the y axis, hence x before y: direction (0, 1) gives 0 degrees
      // and (1, 0) gives 90.
      if (game === 38001 && isExact) script.rotation = toDegrees(Math.atan2(direction.x, direction.y));
    }
    if (!position) return;
    // `setBulletPos` takes no arguments, so the coordinates must be on the script before it is
    // called.
    script.x = position.x;
    script.y = position.y;
    script.setBulletPos();
  }
}
