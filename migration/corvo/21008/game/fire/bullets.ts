/*
 * Moves a shot over the plane, frame by frame, until it strikes a fish or has flown too long.
 * begin() must come before the first update(), as it sets the plan, the velocity and the ranges.
 * Each update() cuts the frame into short steps; a step steers towards the locked fish, moves,
 * turns back at the edges and then looks for a hit. The end is only reported through plan.over(),
 * and whoever gave the plan removes the node.
 */
import { Component, type sp } from '../../../../../hosted/engine';
import { proxyOf } from '../../../../shared/mvc';
import { corvoBulletSpeed, type CorvoShotLevel } from '../../../../../v2/src/mirror-corvo/cannon';
import type { ExtraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import { CORVO_LONGEST_FLIGHT, corvoShotLook } from '../../../../../v2/src/mirror-corvo/shot-look';
import type { Point } from '../../../../../v2/src/records/geometry';
import { addSpine, playSpine } from '../art/spine';
import type { GameSymbol } from '../sea/GameSymbol';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';

const RADIUS = 8;
/** In seconds, more than a usual frame. Where frames are rare, a shot would leap over fish. */
const LONGEST_STEP = 1 / 50;

export interface BulletPlan {
  readonly id: string;
  readonly location: number;
  /** As the server names it: "3" is a gauss shot. */
  readonly bulletType: string;
  readonly mode: ExtraBetMode;
  readonly level: CorvoShotLevel;
  readonly direction: Point;
  /** The fish that it follows, by its id. */
  readonly lockFishID: string;
  /** Told once it has struck something, or nobody else has ended it. */
  over(hasHit: boolean): void;
}

export abstract class BaseBulletComponent extends Component {
  plan!: BulletPlan;

  get bulletType(): string {
    return this.plan.bulletType;
  }

  /** Whether it strikes the fish. What that brings is the server's to say. */
  _checkHitSymbolComponent(target: GameSymbol): boolean {
    // Read from the plan and not from follows, which an edge empties: after a rebound the shot
    // flies straight, but still passes every fish except its own.
    const { lockFishID } = this.plan;
    if (lockFishID && lockFishID !== target.id) return false;
    const { x, y } = this.node.position;
    return !proxyOf(SymbolCenterProxy).isBanned(target) && target.touches({ x, y }, RADIUS);
  }
}

/** Flies straight on, and comes back from the edges of the world. */
export class NormalBulletComponent extends BaseBulletComponent {
  _xRange: readonly number[] = [];
  _yRange: readonly number[] = [];
  private spine: sp.Skeleton | undefined;
  private velocity = { x: 0, y: 0 };
  private follows = '';
  private age = 0;

  /** Its node may have flown before. */
  begin(plan: BulletPlan): void {
    const { direction, level, lockFishID, mode } = plan;
    const speed = corvoBulletSpeed(level);
    this.plan = plan;
    // The shot has the speed of its level only if direction has length 1.
    this.velocity = { x: direction.x * speed, y: direction.y * speed };
    this.follows = lockFishID;
    this.age = 0;
    // A node from the pool still carries the skeleton of its last flight, which would show beside
    // the new one.
    this.spine?.node.destroy();
    const { bullet } = corvoShotLook(mode, level);
    this.spine = addSpine(this.node, bullet.skeleton);
    playSpine(this.spine, bullet.clip, true);
    this.turn();
    this._afterInit();
  }

  _afterInit(): void {
    this._xRange = [0, CORVO_PLANE.width];
    this._yRange = [0, CORVO_PLANE.height];
  }

  private turn(): void {
    // Angle 0 points up: a velocity of (0, 1) gives 0, and (1, 0) to the right gives -90.
    this.node.angle = (Math.atan2(-this.velocity.x, this.velocity.y) * 180) / Math.PI;
  }

  override update(seconds: number): void {
    this.age += seconds;
    if (this.age > CORVO_LONGEST_FLIGHT) return this.plan.over(false);
    const fish = proxyOf(SymbolCenterProxy).living();
    // A frame of 0.05 seconds is flown as 0.02, 0.02 and about 0.01.
    for (let left = seconds; left > 0; left -= LONGEST_STEP) {
      this.fly(Math.min(left, LONGEST_STEP));
      // Leaves at the first hit. After over() the node may be in the pool already, so it must be
      // neither moved nor reported again.
      if (fish.some((symbol) => this._checkHitSymbolComponent(symbol))) return this.plan.over(true);
    }
  }

  private fly(seconds: number): void {
    this.follow();
    const { x, y } = this.node.position;
    const across = this.step(x + this.velocity.x * seconds, this._xRange, 'x');
    const up = this.step(y + this.velocity.y * seconds, this._yRange, 'y');
    this.node.setPosition(across, up);
  }

  private step(at: number, [least = 0, most = 0]: readonly number[], axis: 'x' | 'y'): number {
    const edge = at < least ? least : at > most ? most : undefined;
    if (edge === undefined) return at;
    // Past an edge the way is mirrored: with an edge at 0, -5 becomes 5. The fish is given up too,
    // or the next follow() would set the velocity towards it and undo the rebound.
    this.velocity[axis] *= -1;
    this.follows = '';
    this.turn();
    return 2 * edge - at;
  }

  private follow(): void {
    const target = this.follows && proxyOf(SymbolCenterProxy).symbolMap.get(this.follows);
    // When the fish is gone or caught, the shot keeps its last direction.
    if (!target || !target.isValid || target.isCaught) return;
    const { x, y } = this.node.position;
    const { place } = target;
    const distance = Math.hypot(place.x - x, place.y - y);
    const speed = Math.hypot(this.velocity.x, this.velocity.y);
    // So close there is no direction worth taking, and a distance of 0 would divide by zero.
    if (distance < 1) return;
    // Only the direction changes. At speed 500, a fish 30 to the right and 40 up is 50 away, which
    // gives a velocity of (300, 400).
    this.velocity = { x: ((place.x - x) / distance) * speed, y: ((place.y - y) / distance) * speed };
    this.turn();
  }
}
