import { requireValue } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import type { Point } from '../../../../src/records/geometry';
import { toDegrees } from '../../../../src/vosk/numbers';
import { replaceMember, withMember } from '../../../vosk-page/replace';
import type { BulletSystem, HostedBullet, LaunchRecord } from '../../hosted/bullets';
import type { FishId } from '../../hosted/fish';
import { pelkoLaunchLead, samplePelkoLaunchLead, type Muzzle, type PelkoLaunchLead } from './lock-muzzle';
import { aheadOf, isHoming, type ProjectilePose } from './projectile-pose';

export interface LockedProjectiles {
  /** With `replace`, the list holds every shot that flies. */
  receive(poses: readonly ProjectilePose[], replace?: boolean): void;
  /** These have hit, or come back. What the game is told next takes their bullets away. */
  settle(ids: readonly FishId[]): void;
  dispose(): void;
}

/** A shot is moved ahead of the authority's last word by no more than this. */
const MOST_AHEAD_MS = 100;
/** How far ahead a shot without an aim is aimed. */
const AIM_DISTANCE = 100;
const MOST_SETTLED = 4096;

interface Flight {
  readonly pose: ProjectilePose;
  arrivedAt: number;
  lead?: PelkoLaunchLead;
}

/**
 * Lets homing shots fly where the authority has them, instead of where the game would, and keeps them until it settles them.
 * All other shots are the game's.
 */
export function installPelkoLockedProjectiles(
  bullets: BulletSystem,
  toNative: (point: Point) => Point,
  now: () => number,
  aimMuzzle?: (pose: ProjectilePose) => Muzzle | undefined,
): LockedProjectiles {
  return new HomingShots(bullets, toNative, now, aimMuzzle);
}

class HomingShots implements LockedProjectiles {
  private readonly flights = new Map<string, Flight>();
  private readonly settled = new RecentMap<string, true>(MOST_SETTLED);
  private readonly restores: readonly (() => void)[];
  private isOver = false;

  constructor(
    private readonly bullets: BulletSystem,
    private readonly toNative: (point: Point) => Point,
    private readonly now: () => number,
    private readonly aimMuzzle?: (pose: ProjectilePose) => Muzzle | undefined,
  ) {
    const { beforeaddBullets, updateAction, removeBullets } = bullets;
    this.restores = [
      replaceMember(bullets, 'beforeaddBullets', (launch) => {
        const id = String(launch.sn);
        // A state that is older than a launch has it told again.
        if (this.settled.has(id) || bullets.getBulletByID(launch.sn)) return undefined;
        const flight = this.flights.get(id);
        return flight ? this.add(flight, launch) : beforeaddBullets?.call(bullets, launch);
      }),
      replaceMember(bullets, 'updateAction', (...parameters) => {
        const result = this.withoutHoming(() => updateAction.apply(bullets, parameters));
        this.place();
        return result;
      }),
      // A bullet that the game takes for dead comes back to life in time.
      replaceMember(bullets, 'removeBullets', (...parameters) => {
        this.place();
        return removeBullets.apply(bullets, parameters);
      }),
    ];
  }

  receive(poses: readonly ProjectilePose[], replace = false): void {
    if (this.isOver) return;
    const areFlights = poses.every((pose) => !isHoming(pose) || (pose.position && pose.direction && pose.speed > 0));
    requireValue(areFlights, 'PELKO_LOCK_POSE_REQUIRED');
    if (replace) this.endOthers(poses);
    const arrivedAt = this.now();
    for (const pose of poses) {
      const id = String(pose.nativeId);
      const lead = this.flights.get(id)?.lead;
      if (isHoming(pose)) this.flights.set(id, { pose, arrivedAt, ...(lead && { lead }) });
      else this.flights.delete(id);
    }
    this.place();
  }

  private endOthers(poses: readonly ProjectilePose[]): void {
    const listed = new Set(poses.map(({ nativeId }) => String(nativeId)));
    for (const [id, { pose }] of this.flights) {
      if (listed.has(id)) continue;
      this.settle([id]);
      this.bullets.removeSingleBullet(pose.nativeId);
    }
  }

  settle(ids: readonly FishId[]): void {
    for (const id of ids) {
      this.flights.delete(String(id));
      this.settled.set(String(id), true);
    }
  }

  /** The launch of a homing shot has reached the game. */
  private add(flight: Flight, { info }: LaunchRecord): void {
    const { bullets, toNative } = this;
    const { pose } = flight;
    const { nativeId, nativeTarget, seat, free } = pose;
    flight.lead = this.leadOf(pose);
    const start = flight.lead?.tip ?? toNative(pose.position);
    const end = flight.lead ? sum(start, flight.lead.velocity) : toNative(pose.aim ?? aheadOf(pose, AIM_DISTANCE));
    bullets.addBullet([
      {
        actionId: info.actionId,
        bulletId: nativeId,
        isPlayer: bullets._playerTableIndex === seat,
        prop: 0,
        lockTarget: nativeTarget,
        isCrazy: info.isCrazy,
        isFree: free,
        tableID: seat,
        emitter2D: start,
        mouse2D: end,
      },
    ]);
    // It starts from the very tip.
    if (flight.lead) flight.arrivedAt = this.now();
    this.place();
  }

  /** Only a shot that has just been fired is seen to leave its cannon. */
  private leadOf(pose: ProjectilePose): PelkoLaunchLead | undefined {
    const { resume, at, bornAt, position } = pose;
    const muzzle = !resume && at === bornAt ? this.aimMuzzle?.(pose) : undefined;
    return muzzle && pelkoLaunchLead(muzzle, this.toNative(position), this.velocityOf(pose), at);
  }

  private velocityOf(pose: ProjectilePose): Point {
    const from = this.toNative(pose.position);
    const to = this.toNative(aheadOf(pose, 1));
    return { x: (to.x - from.x) * pose.speed, y: (to.y - from.y) * pose.speed };
  }

  private place(): void {
    const now = this.now();
    for (const { pose, arrivedAt, lead } of this.flights.values()) {
      const bullet = this.bullets.getBulletByID(pose.nativeId);
      if (!bullet) continue;
      const ahead = Math.min(MOST_AHEAD_MS, Math.max(0, now - arrivedAt));
      const point = this.toNative(aheadOf(pose, (pose.speed * ahead) / 1000));
      const course = samplePelkoLaunchLead(lead, pose.at + ahead, { point, velocity: this.velocityOf(pose) });
      fly(bullet, course.point, course.velocity, pose.nativeTarget);
    }
  }

  /** The game moves its bullets without those that are placed here. */
  private withoutHoming<Result>(work: () => Result): Result {
    const { bullets, flights } = this;
    const isPlaced = ({ id }: HostedBullet) => flights.has(String(id));
    const placed = bullets._aryBullets.filter(isPlaced);
    if (placed.length === 0) return work();
    let others = bullets._aryBullets.filter((bullet) => !isPlaced(bullet));
    try {
      return withMember(bullets, '_aryBullets', others, () => {
        try {
          return work();
        } finally {
          others = bullets._aryBullets;
        }
      });
    } finally {
      bullets._aryBullets = [...others, ...placed];
    }
  }

  dispose(): void {
    this.isOver = true;
    this.flights.clear();
    this.settled.clear();
    for (const restore of this.restores) restore();
  }
}

const sum = (one: Point, other: Point): Point => ({ x: one.x + other.x, y: one.y + other.y });

function fly(bullet: HostedBullet, { x, y }: Point, velocity: Point, lockFishTarget: FishId): void {
  bullet.position.x = x;
  bullet.position.y = y;
  Object.assign(bullet, { lockFishTarget, isDead: false, isHitFlag: false, unLockFishTarget: false });
  Object.assign(bullet, { useFishingNets: false, vx: velocity.x, vy: velocity.y });
  const { bulletShell } = bullet;
  bulletShell.active = true;
  bulletShell.setPosition(x, y);
  bulletShell.angle = toDegrees(Math.atan2(velocity.y, velocity.x));
  for (const { impl } of bullet.collisions) impl.update();
}
