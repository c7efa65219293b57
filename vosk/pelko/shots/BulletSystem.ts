/*
 * Turns launch records into flying bullets, moves them frame by frame and replaces them with nets
 * when they strike. A launch aims the cannon, then goes through addBullet, which creates the
 * bullet's data together with its node and makes the cannon recoil. The data leads: updateAction
 * changes position and velocity and copies them to the node. Hits aren't worked out here; callers
 * report them through strike or mark bullets dead for removeBullets. Removal goes through
 * removeSingleBullet, so that list and nodes stay in step.
 */
import { tween, UIOpacity, type Node } from '../../../hosted/engine';
import { addNode } from '../../../hosted/kit/nodes';
import type {
  BulletSystem as HostedBullets,
  HostedBullet,
  LaunchRecord,
  NewBullet,
} from '../../../v2/client/vosk-pelko-adapter/hosted/bullets';
import type { FishId } from '../../../v2/client/vosk-pelko-adapter/hosted/fish';
import type { Point } from '../../../v2/src/records/geometry';
import { toDegrees } from '../../../v2/src/vosk/numbers';
import { sideOf } from '../../game/shots/side-of';
import { addArt } from '../art';
import type { PelkoModel } from '../room/PelkoModel';
import { play } from '../room/sounds';
import { HEIGHT, WIDTH, type Stage } from '../room/Stage';
import type { Fish } from '../sea/Fish';
import type { Cannons } from '../seats/Cannons';

/** From a cannon's pivot to the end of its barrel. */
const BARREL = 90;
/** A raging cannon's bullets fly so much faster. */
const RAGE = 1.8;
/**
 * Units per second, for levels that have no entry in speeds.
 */
const SPEED = 1500;
/**
 * Seconds: the net starts to fade at 0.12 + 0.22 = 0.34 and is gone at 0.5.
 */
const NET = { opens: 0.12, stays: 0.22, goes: 0.16 };

/** The weapon level in an action's name, such as "0_3_0_0". */
const levelOf = (action: unknown): number => Number(String(action).split('_')[1]) || 0;

/** All that flies from the cannons. Bullets bounce at the edges until the authority says what they have hit. */
export class BulletSystem implements HostedBullets {
  _aryBullets: HostedBullet[] = [];
  readonly node: Node;
  /** By weapon level. */
  speeds: readonly number[] = [];

  constructor(
    stage: Stage,
    private readonly model: PelkoModel,
    private readonly cannons: Cannons,
  ) {
    this.node = stage.bullets;
  }

  get _playerTableIndex(): number {
    return this.model._playerTableId;
  }

  /**
   * Written so that levelOf can read it back: level 3 gives "0_3_0_0".
   */
  get _strNowAction(): string {
    return `0_${this.model._weaponLevel}_0_0`;
  }

  init(): void {}

  /**
   * An action without a readable level counts as level 0, and a level outside the pool costs 0.
   */
  getGunScore(action: string): number {
    return this.model._aryScorePool[levelOf(action)]?.[0] ?? 0;
  }

  /**
   * Ids are compared as text, so 7 and "7" are the same bullet.
   */
  getBulletByID(id: FishId): HostedBullet | undefined {
    return this._aryBullets.find((bullet) => String(bullet.id) === String(id));
  }

  /** A cannon has fired. */
  beforeaddBullets({ sn, siteIndex, info, lockTarget }: LaunchRecord): void {
    const seat = siteIndex as number;
    const aim = { x: info.endX as number, y: info.endY as number };
    this.cannons.rotationCannon(seat, aim.x, aim.y);
    const { p: pivot } = this.cannons.getCannonPosition(seat);
    // An aim right on the pivot has length 0; dividing by 1 instead keeps NaN out of the
    // positions. For a pivot at 0, 0 and an aim at 300, 400 the length is 500, and the bullet
    // starts at 54, 72, which is 90 along the line.
    const length = Math.hypot(aim.x - pivot.x, aim.y - pivot.y) || 1;
    const along = (far: number): Point => ({
      x: pivot.x + ((aim.x - pivot.x) / length) * far,
      y: pivot.y + ((aim.y - pivot.y) / length) * far,
    });
    const { actionId, isFree, isCrazy } = info;
    this.addBullet([
      {
        actionId,
        bulletId: sn,
        isPlayer: this.model.isOwn(seat),
        prop: 0,
        lockTarget: lockTarget as FishId,
        isCrazy,
        isFree: isFree === true,
        tableID: seat,
        emitter2D: along(BARREL),
        mouse2D: along(BARREL + 100),
      },
    ]);
  }

  addBullet(bullets: NewBullet[]): void {
    for (const {
      actionId,
      bulletId: id,
      isPlayer,
      lockTarget,
      isCrazy,
      tableID,
      emitter2D: from,
      mouse2D: to,
    } of bullets) {
      const level = levelOf(actionId);
      const heading = Math.atan2(to.y - from.y, to.x - from.x);
      // At level speed 1500 a raging cannon's bullet flies 2700 units a second.
      const speed = (this.speeds[level] ?? SPEED) * (isCrazy ? RAGE : 1);
      // The shell points to the right, and the picture on it upwards.
      const bulletShell = addNode(this.node, 'bullet', from);
      addArt(bulletShell, `bullet.${level + 1}`).angle = -90;
      bulletShell.angle = toDegrees(heading);
      // The position is a fresh object, because updateAction changes it in place and must not move
      // the caller's point.
      this._aryBullets.push({
        id,
        position: { x: from.x, y: from.y },
        vx: Math.cos(heading) * speed,
        vy: Math.sin(heading) * speed,
        isDead: false,
        isHitFlag: false,
        lockFishTarget: lockTarget,
        unLockFishTarget: false,
        useFishingNets: false,
        bulletShell,
        collisions: [],
      });
      // Done for other players' bullets too; only the sound is kept for one's own.
      this.cannons.fire(tableID, level);
      if (isPlayer) play(`fire${level + 1}` as 'fire1');
    }
  }

  /** Once a frame. */
  updateAction(seconds = 0): void {
    for (const bullet of this._aryBullets) {
      const { position } = bullet;
      position.x += bullet.vx * seconds;
      position.y += bullet.vy * seconds;
      // The sign is set towards the middle, not just flipped. A bullet still outside in the next
      // frame would otherwise turn round again and stick at the edge: beyond the right one, 900
      // becomes -900 and stays so.
      if (Math.abs(position.x) > WIDTH / 2) bullet.vx = -Math.sign(position.x) * Math.abs(bullet.vx);
      if (Math.abs(position.y) > HEIGHT / 2) bullet.vy = -Math.sign(position.y) * Math.abs(bullet.vy);
      bullet.bulletShell.setPosition(position.x, position.y);
      bullet.bulletShell.angle = toDegrees(Math.atan2(bullet.vy, bullet.vx));
    }
  }

  /**
   * filter makes a list of its own, so removing bullets inside the loop skips none.
   */
  removeBullets(): void {
    for (const { id } of this._aryBullets.filter(({ isDead }) => isDead)) this.removeSingleBullet(id);
  }

  removeSingleBullet(id: FishId): void {
    const bullet = this.getBulletByID(id);
    if (!bullet) return;
    // The list is replaced, not changed, so anyone who keeps the old array still sees the removed
    // bullet. Read the field anew each time.
    this._aryBullets = this._aryBullets.filter((each) => each !== bullet);
    bullet.bulletShell.destroy();
  }

  /** The bullet has hit: a net opens over the fish, on the side that it came from. */
  strike(id: FishId, level: number, fish?: Pick<Fish, 'seenAt' | 'radius'>): void {
    const bullet = this.getBulletByID(id);
    if (!bullet) return;
    // Without a fish the net opens where the bullet is now.
    const at = fish ? sideOf(fish.seenAt, fish.radius, bullet.position) : bullet.position;
    const net = addArt(this.node, `fishNet.${level + 1}`, at);
    const clear = net.addComponent(UIOpacity);
    net.setScale(0.3, 0.3);
    tween(net)
      .to(NET.opens, { scale: { x: 1, y: 1 } }, { easing: 'quadOut' })
      .start();
    // Opacity has a tween of its own, as it belongs to the component and not to the node. This
    // later one destroys the net, after the opening is over.
    tween(clear)
      .delay(NET.opens + NET.stays)
      .to(NET.goes, { opacity: 0 })
      .call(() => net.destroy())
      .start();
    // Last, since the net's place is taken from the bullet. The net hangs on the common node and
    // outlives the shell; a second strike with this id finds nothing and ends early.
    this.removeSingleBullet(id);
  }

  cleanTable(): void {
    // Nets that are already open stay, and clear themselves away when their tweens end.
    for (const { id } of this._aryBullets.slice()) this.removeSingleBullet(id);
  }
}
