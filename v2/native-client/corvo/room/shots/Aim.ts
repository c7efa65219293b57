import type { PointerEvent } from '../../../../../engine/index';
import { CORVO_BOUNDS, CORVO_PLANE, corvoAngle, corvoGunBase } from '../../../../src/mirror-corvo/geometry';
import type { Point } from '../../../../src/records/geometry';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { Blocking } from '../blocking';
import type { CorvoPond } from '../CorvoPond';
import type { Shoal } from '../fish/Shoal';
import type { FishActor } from '../fish/FishActor';
import type { Seats } from '../seats/Seats';
import { corvoLockDistance } from './lock-distance';

/** Fires while a finger is held; on and on at the last point; on and on at one fish. */
export type FireMode = 'manual' | 'auto' | 'lock';

/** A locked fish may swim so far out of sight. */
const LOCK_MARGIN = 50;
/** Degrees that the cannon can take. */
const LEAST_ANGLE = -90;
const MOST_ANGLE = 95;

export interface AimRules {
  /** Whether a fish can't be caught by the own shots now. */
  isBanned(symbol: number): boolean;
  /** A shot is wanted at once. */
  fire(): void;
}

/** Where the own cannon points, and what it follows. Points are of the authority's plane unless they say otherwise. */
export class Aim {
  mode: FireMode = 'manual';
  point: Point | undefined;
  private lockedId = '';
  private readonly reticle: VexaSpine38;

  constructor(
    private readonly pond: CorvoPond,
    private readonly shoal: Shoal,
    private readonly seats: Seats,
    private readonly blocking: Blocking,
    private readonly rules: AimRules,
  ) {
    this.reticle = pond.actor('aim', pond.layers.notices);
    this.reticle.node.visible = false;
    pond.room.followFinger(pond.layers.touch, {
      pointOf: (event) => this.pointOf(event),
      begin: (point) => {
        if (!blocking.allows('aim')) return false;
        this.steer(point);
        if (this.mode === 'lock') this.lockAt(point);
        rules.fire();
        return true;
      },
      move: (point) => this.steer(point),
      stop: () => {
        if (this.mode !== 'auto') this.point = undefined;
      },
    });
  }

  private pointOf(event: PointerEvent): Point | undefined {
    const { x, y } = this.pond.view.point(this.pond.layers.world.fromStage(event));
    const { minX, maxX, minY, maxY } = CORVO_BOUNDS;
    return x >= minX && x <= maxX && y >= minY && y <= maxY ? { x, y } : undefined;
  }

  /** Degrees from the own cannon. */
  angleTo(point: Point): number {
    const { ownSeat } = this.pond;
    const base = corvoGunBase(ownSeat);
    return corvoAngle(ownSeat, { x: point.x - base.x, y: point.y - base.y });
  }

  private steer(point: Point): void {
    const angle = this.angleTo(point);
    if (angle < LEAST_ANGLE || angle > MOST_ANGLE) return;
    this.point = point;
    this.turn(angle);
  }

  private turn(angle: number): void {
    if (!this.blocking.holds('turn')) this.seats.turn(this.pond.ownSeat, angle);
  }

  /** Locks the fish that lies nearest under the finger. Beside all of them the old lock stays. */
  private lockAt(point: Point): void {
    const { x, y } = this.pond.view.point(point);
    const touched = { x, y: CORVO_PLANE.height - y };
    let nearest = Infinity;
    let found: FishActor | undefined;
    for (const actor of this.shoal.actors.values()) {
      if (!actor.pose || !isCatchable(actor)) continue;
      const distance = corvoLockDistance(touched, actor.pose, actor.fish.symbolId, actor.symbol);
      if (distance >= nearest) continue;
      nearest = distance;
      found = actor;
    }
    if (found && !this.rules.isBanned(found.fish.symbolId)) this.lockedId = found.fish.id;
  }

  /** The locked fish and its place; nothing, and no lock any more, when it can't be hit. */
  lockedFish(): { readonly id: string; readonly point: Point } | undefined {
    const id = this.lockedId;
    if (!id) return undefined;
    const actor = this.shoal.actors.get(id);
    const { offsetX, offsetY, planeWidth, planeHeight } = this.pond.fit;
    const isNear = ({ x, y }: Point) =>
      x >= -offsetX - LOCK_MARGIN &&
      x <= planeWidth - offsetX + LOCK_MARGIN &&
      y >= -offsetY - LOCK_MARGIN &&
      y <= planeHeight - offsetY + LOCK_MARGIN;
    const isSound = actor?.center && isCatchable(actor) && !this.rules.isBanned(actor.fish.symbolId);
    if (isSound && isNear(actor.center!)) return { id, point: this.pond.view.point(actor.center!) };
    this.release();
    return undefined;
  }

  /** Lets go of that fish. */
  unlock(id: string): void {
    if (id === this.lockedId) this.release();
  }

  /** All fish flee. Automatic fire goes on where it aims: it has locked none. */
  lose(): void {
    if (this.mode !== 'auto') this.release();
  }

  /** Lets go of finger, point and fish. */
  release(): void {
    this.lockedId = '';
    this.point = undefined;
    this.pond.room.letGo();
  }

  switchTo(mode: FireMode): void {
    this.release();
    this.mode = mode;
  }

  tick(seconds: number): void {
    const { view, fit } = this.pond;
    const { node } = this.reticle;
    const locked = this.lockedFish();
    if (locked) this.turn(this.angleTo(locked.point));
    const shown = locked?.point ?? (this.mode === 'auto' ? this.point : undefined);
    node.visible = shown !== undefined;
    if (!shown) return;
    const { x, y } = view.point(shown);
    const within = (value: number, offset: number, size: number) => Math.min(size + offset, Math.max(-offset, value));
    node.at(within(x, fit.offsetX, CORVO_PLANE.width), within(y, fit.offsetY, CORVO_PLANE.height));
    this.reticle.play(locked ? 'Target0' : 'Target1', true);
    this.reticle.tick(seconds);
  }
}

const isCatchable = ({ visual, escape, isHeld }: FishActor): boolean => visual.node.visible && !escape && !isHeld;
