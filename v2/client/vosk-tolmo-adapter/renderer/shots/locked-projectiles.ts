/*
 * Keeps the authority's last pose for each shot it steers and writes that pose over the game's own
 * bullet. News goes through receive, which updates the map of poses and places the bullets at
 * once. The game's position step is wrapped so that posed bullets are out of its list while it
 * runs, then come back and are placed by the clock. Between two messages a shot flies on from its
 * last pose for at most 100 ms. Disposal clears the poses and undoes the wrapping.
 */
import { requireValue } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import { moveVoskLightning } from '../../../../src/vosk/lightning-motion';
import { toDegrees } from '../../../../src/vosk/numbers';
import { replaceMember } from '../../../vosk-page/replace';
import type { BulletManager } from '../../hosted/game';
import type { VoskProjectileView } from '../TolmoRenderer';

export interface LockedProjectiles {
  /** With `replace`, the list holds every shot that flies. */
  receive(projectiles: readonly VoskProjectileView[], replace?: boolean): void;
  settle(bulletId: number): void;
  dispose(): void;
}

/** Lets locked shots fly where the authority has them, instead of where the game would. */
export const installTolmoLockedProjectiles = (manager: BulletManager, clock: () => number): LockedProjectiles =>
  new PosedBullets(manager, clock);

export const isLocked = ({ lockMode }: VoskProjectileView) => lockMode === 'first3-straight';

/** A shot is moved ahead of the authority's last word by no more than this. */
const MOST_AHEAD_MS = 100;

interface Pose {
  readonly position: Point;
  /** A unit vector. */
  readonly direction: Point;
  readonly speed: number;
  readonly bounces: boolean;
  readonly targetLocalId?: number;
  readonly receivedAt: number;
}

class PosedBullets implements LockedProjectiles {
  private readonly poses = new Map<number, Pose>();
  private readonly restore: () => void;

  constructor(
    private readonly manager: BulletManager,
    private readonly clock: () => number,
  ) {
    const update = manager.updateBulletsPosition;
    this.restore = replaceMember(manager, 'updateBulletsPosition', (...parameters) =>
      this.withoutPosed(() => update.apply(manager, parameters)),
    );
  }

  receive(projectiles: readonly VoskProjectileView[], replace = false): void {
    // A shot whose lock has ended stays posed while its id is in the map, so it goes on from the
    // authority's place and bounces.
    const posed = projectiles.filter((shot) => isLocked(shot) || this.poses.has(shot.bulletId));
    // All poses are made before the map changes: if one shot lacks its flight, this throws and the
    // earlier poses stay as they were.
    const poses = posed.map((shot) => [shot.bulletId, this.poseOf(shot)] as const);
    if (replace) this.keepOnly(new Set(projectiles.map(({ bulletId }) => bulletId)));
    for (const [bulletId, pose] of poses) this.poses.set(bulletId, pose);
    this.apply();
  }

  /**
   * Forgets the pose without hiding the bullet. If the manager still lists it, the game's step
   * moves it again.
   */
  settle(bulletId: number): void {
    this.poses.delete(bulletId);
  }

  dispose(): void {
    this.poses.clear();
    this.restore();
  }

  private poseOf(shot: VoskProjectileView): Pose {
    const { position, direction, speed, targetLocalId } = shot;
    // The check is for truthiness, so a speed of 0 is refused as well.
    requireValue(position && direction && speed, 'VOSK_LOCK_POSE_REQUIRED');
    const bounces = !isLocked(shot);
    return { position, direction, speed, bounces, targetLocalId, receivedAt: this.clock() };
  }

  private keepOnly(flying: ReadonlySet<number>): void {
    for (const bulletId of this.poses.keys()) {
      if (flying.has(bulletId)) continue;
      this.poses.delete(bulletId);
      this.manager.getBulletScriptByID(bulletId)?.bulletHide();
    }
  }

  /** The game's own step neither moves, collides nor hides a bullet that it doesn't find. */
  private withoutPosed(update: () => unknown): unknown {
    const { manager, poses } = this;
    if (poses.size === 0) return update();
    const all = manager.totalBulletScriptList;
    const posed = all.filter(({ id }) => poses.has(id));
    manager.totalBulletScriptList = all.filter(({ id }) => !poses.has(id));
    try {
      return update();
    } finally {
      // Pushes onto the list that the manager holds now, which the step may have replaced, so
      // bullets it took out stay out. This runs even if the step throws. Posed bullets end up
      // last.
      manager.totalBulletScriptList.push(...posed);
      this.apply();
    }
  }

  private apply(): void {
    const now = this.clock();
    for (const [bulletId, pose] of this.poses) {
      const script = this.manager.getBulletScriptByID(bulletId);
      // A pose may be there without its bullet. It is kept and takes effect once the manager finds
      // the id.
      if (!script) continue;
      const { position, direction } = poseAt(pose, now);
      // With x as the first argument, the angle counts clockwise from straight up: (0, 1) gives 0
      // and (1, 0) gives 90. The node turns the other way, hence the minus below.
      const rotation = toDegrees(Math.atan2(direction.x, direction.y));
      script.x = position.x;
      script.y = position.y;
      script.lockFishID = pose.targetLocalId;
      script.velocityX = direction.x * pose.speed;
      script.velocityY = direction.y * pose.speed;
      script.rotation = rotation;
      script.isAllowCollision = false;
      script.node.active = true;
      script.node.setPosition(position.x, position.y);
      script.node.angle = -rotation;
    }
  }
}

/** Only shots that no longer follow a fish bounce off the walls. */
function poseAt({ position, direction, speed, bounces, receivedAt }: Pose, now: number) {
  // At speed 1000, 20 ms give 20 points, and 500 ms are cut to 100 ms and give 100. A clock behind
  // the time of receipt counts as 0.
  const way = (speed * Math.min(MOST_AHEAD_MS, Math.max(0, now - receivedAt))) / 1000;
  if (bounces) return moveVoskLightning(position, direction, way);
  return { position: { x: position.x + direction.x * way, y: position.y + direction.y * way }, direction };
}
