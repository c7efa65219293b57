import type { PointerEvent } from '../../../../../engine/index';
import * as hands from '../../../../src/hand/hand';
import { CORVO_BOUNDS, CORVO_PLANE, corvoAngle, corvoGunBase } from '../../../../src/mirror-corvo/geometry';
import type { Point } from '../../../../src/records/geometry';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { Blocking } from '../blocking';
import { playClip, type CorvoPond } from '../CorvoPond';
import type { Shoal } from '../fish/Shoal';
import type { FishActor } from '../fish/FishActor';
import type { Seats } from '../seats/Seats';
import { corvoLockDistance } from './lock-distance';

/** Fires while a finger is held; on and on at the last point; on and on at one fish. */
export type FireMode = 'manual' | 'auto' | 'lock';

/** A locked fish may swim so far out of sight. */
const LOCK_MARGIN = 50;
/** Nothing can be aimed at from so near. */
const TOO_NEAR = 1;
/** Degrees that the cannon can take. */
const LEAST_ANGLE = -90;
const MOST_ANGLE = 95;

export interface AimRules {
  /** Whether a fish can't be caught by the own shots now. */
  isBanned(symbol: number): boolean;
  /** A shot is wanted at once. */
  fire(): void;
}

/** Where the own cannon points, and what it may follow. Points are of the authority's plane unless they say otherwise. */
export class Aim {
  readonly hand: hands.Hand;
  private readonly reticle: VexaSpine38;

  /** The fish that can be locked. */
  readonly sea: hands.Sea = {
    place: ({ id, generation }) => {
      const actor = this.shoal.actors.get(String(id));
      return actor && actor.fish.generation === generation ? this.lockPoint(actor) : undefined;
    },
    // The player chooses each himself.
    next: () => [],
  };

  constructor(
    private readonly pond: CorvoPond,
    private readonly shoal: Shoal,
    private readonly seats: Seats,
    private readonly blocking: Blocking,
    private readonly rules: AimRules,
  ) {
    this.hand = pond.room.hand;
    this.hand.point = this.nowhere;
    this.reticle = pond.actor('aim', pond.layers.notices);
    this.reticle.node.visible = false;
    const turn = () => {
      if (this.isPointing) this.turn(this.angleTo(this.hand.point));
    };
    pond.room.followFinger(pond.layers.touch, {
      pointOf: (event) => this.pointOf(event),
      begin: (point) => {
        if (!blocking.allows('aim')) return false;
        // What a won beam is fired at isn't locked: the cannon would go on there with paid shots.
        if (this.hand.isLocking && !pond.facts.lightning(pond.ownSeat)) this.lockAt(point);
        return true;
      },
      pressed() {
        turn();
        rules.fire();
      },
      move: turn,
    });
  }

  get mode(): FireMode {
    const { isAutomatic, isLocking } = this.hand;
    return isAutomatic ? 'auto' : isLocking ? 'lock' : 'manual';
  }

  /** The cannon itself: nothing is fired there. So automatic fire waits for the player's finger. */
  private get nowhere(): Point {
    return corvoGunBase(this.pond.ownSeat);
  }

  private get isPointing(): boolean {
    return this.isFar(this.hand.point);
  }

  /** Whether a point can be aimed at. */
  isFar({ x, y }: Point): boolean {
    const base = this.nowhere;
    return Math.hypot(x - base.x, y - base.y) > TOO_NEAR;
  }

  private pointOf(event: PointerEvent): Point | undefined {
    const { x, y } = this.pond.view.point(this.pond.layers.world.fromStage(event));
    const { minX, maxX, minY, maxY } = CORVO_BOUNDS;
    if (x < minX || x > maxX || y < minY || y > maxY) return undefined;
    const angle = this.angleTo({ x, y });
    if (angle >= LEAST_ANGLE && angle <= MOST_ANGLE) return { x, y };
    // The cannon can't turn there: it stays as it is.
    const { finger, isAutomatic, point } = this.hand;
    return finger !== undefined || isAutomatic ? point : this.nowhere;
  }

  /** Degrees from the own cannon. */
  angleTo(point: Point): number {
    const { ownSeat } = this.pond;
    const base = corvoGunBase(ownSeat);
    return corvoAngle(ownSeat, { x: point.x - base.x, y: point.y - base.y });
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
    if (found && !this.rules.isBanned(found.fish.symbolId)) hands.choose(this.hand, quarryOf(found));
  }

  /** Where a fish is that can be locked now. */
  private lockPoint(actor: FishActor): Point | undefined {
    const { center, fish } = actor;
    if (!center || !isCatchable(actor) || this.rules.isBanned(fish.symbolId)) return undefined;
    const { offsetX, offsetY, planeWidth, planeHeight } = this.pond.fit;
    const isNear =
      center.x >= -offsetX - LOCK_MARGIN &&
      center.x <= planeWidth - offsetX + LOCK_MARGIN &&
      center.y >= -offsetY - LOCK_MARGIN &&
      center.y <= planeHeight - offsetY + LOCK_MARGIN;
    return isNear ? this.pond.view.point(center) : undefined;
  }

  /** The fish that is followed, and where it is. */
  lockedFish(): Required<hands.Aim> | undefined {
    return this.hand.isLocking ? hands.follow(this.hand, this.sea, this.pond.room.time.now()) : undefined;
  }

  /** All fish flee. Whatever the mode, nothing is fired until the player touches the pond anew. */
  rest(): void {
    hands.rest(this.hand);
    this.hand.point = this.nowhere;
  }

  switchTo(mode: FireMode): void {
    const { hand } = this;
    hands.stopFiring(hand);
    hand.point = this.nowhere;
    hand.isLocking = mode === 'lock';
    hand.isAutomatic = mode === 'auto';
  }

  tick(seconds: number): void {
    const { view, fit } = this.pond;
    const { node } = this.reticle;
    const locked = this.lockedFish();
    if (locked) this.turn(this.angleTo(locked.at));
    const { isAutomatic, point } = this.hand;
    const shown = locked?.at ?? (isAutomatic && this.isPointing ? point : undefined);
    node.visible = shown !== undefined;
    if (!shown) return;
    const { x, y } = view.point(shown);
    const within = (value: number, offset: number, size: number) => Math.min(size + offset, Math.max(-offset, value));
    node.at(within(x, fit.offsetX, CORVO_PLANE.width), within(y, fit.offsetY, CORVO_PLANE.height));
    playClip(this.reticle, [locked ? 'Target0' : 'Target1'], true);
    this.reticle.tick(seconds);
  }
}

const quarryOf = ({ fish: { id, generation, symbolId } }: FishActor): hands.Quarry => ({
  id,
  generation,
  kind: symbolId,
});

const isCatchable = ({ visual, escape, isHeld }: FishActor): boolean => visual.node.visible && !escape && !isHeld;
