import { Component, Vec2 } from '../../../hosted/engine';
import type { LockedFish } from '../../../v2/client/vosk-tolmo-adapter/hosted/aim';
import type { FishOption, FishScript } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import type { Point } from '../../../v2/src/records/geometry';
import { headingFor } from '../../../v2/src/vosk/facing';
import { isLockable } from '../../../v2/src/vosk/lockable';
import { toRadians } from '../../../v2/src/vosk/numbers';
import { playEffect } from '../room/AudioController';
import { model } from '../room/GameModel';
import { swellAway } from './farewells';
import { FishBody } from './FishBody';

/** How fast a fish turns into a new heading: the share of the way that is left after a second. */
const TURNING = 0.0005;
/** It shows for so long that it was hit, at the least. */
const HURT_SECONDS = 0.16;

/** A fish on its way. */
export class Fish extends Component implements FishScript, LockedFish {
  option!: FishOption;
  level = 1;
  finalRate = 0;
  isFishFreeze = false;
  protected body!: FishBody;
  private canBeHit = true;
  private isDead = false;
  /** How far its picture is turned, in degrees. */
  private turned: number | undefined;
  private movedAt = 0;

  get fishID(): number {
    return this.option.fishID;
  }

  get type(): number {
    return this.option.fishType;
  }

  begin(option: FishOption): void {
    this.option = option;
    this.level = option.isGrowUp ? option.level : 1;
    this.resetFish();
    if (option.isBonus) this.body.addCircle();
    this.move(Date.now());
  }

  /** Neither caught nor fleeing. */
  get isSwimming(): boolean {
    return !this.isDead && !this.isFishFreeze;
  }

  /** Whether it is still on its way. */
  move(now: number): boolean {
    if (!this.isSwimming) return true;
    const pose = this.poseAt(now);
    if (!pose) return false;
    this.node.setPosition(pose.x, pose.y);
    this.turnTo(-pose.rotation, now);
    return true;
  }

  protected poseAt(now: number) {
    const { alreadyRunTime, creatTime, pathData, disableSpeed, fishType } = this.option;
    const pace = disableSpeed ? 1 : model.paceOf(fishType);
    return pathData.getPositionByTime((alreadyRunTime + now - creatTime) * pace);
  }

  private turnTo(angle: number, now: number): void {
    const seconds = (now - this.movedAt) / 1000;
    this.movedAt = now;
    const before = this.turned ?? angle;
    const turn = ((angle - before + 540) % 360) - 180;
    this.turned = before + turn * (1 - TURNING ** seconds);
    this.body.face(this.turned, model.isFlipped ? 180 : 0);
  }

  /** A step of length 1 to where it looks. */
  get ahead(): Point {
    const heading = headingFor(model.sourceId, toRadians(this.turned ?? this.node.angle));
    return { x: Math.cos(heading), y: Math.sin(heading) };
  }

  getPosition(): Point | undefined {
    return this.node.isValid ? { x: this.node.position.x, y: this.node.position.y } : undefined;
  }

  getNextMovePosition(ms: number): Point | undefined {
    return this.poseAt(Date.now() + ms);
  }

  getIsCanAttack(): boolean {
    return this.canBeHit && this.node.isValid;
  }

  get isLockable(): boolean {
    return this.getIsCanAttack() && isLockable(model.sourceId, this.type, this.node.position);
  }

  /** Whether it is seen under a point of the pond: long ones reach further than shots hit them. */
  isUnder({ x, y }: Point): boolean {
    return this.body.isUnder(this.node.parent!.toWorld(new Vec2(x, y)));
  }

  closeFishCollider(): void {
    this.canBeHit = false;
  }

  setUnAttack(): void {
    this.canBeHit = false;
  }

  setFishDead(): void {
    this.isDead = true;
    this.canBeHit = false;
  }

  setFreezeStopMove(): void {
    this.isFishFreeze = true;
  }

  /** It is caught. Its node may go at once. */
  sayFarewell(): void {
    swellAway(this);
  }

  hurt(): void {
    const seconds = Math.max(HURT_SECONDS, this.body.hurt());
    this.unschedule(this.calm);
    this.unschedule(this.playSwim);
    this.scheduleOnce(this.calm, HURT_SECONDS);
    this.scheduleOnce(this.playSwim, seconds);
  }

  // The timers know these by identity.
  private readonly calm = () => this.body.calm();
  readonly playSwim = () => this.body.swim();

  /** Draws it anew at its present level. */
  resetFish(): void {
    this.node.destroyAllChildren();
    this.body = new FishBody(this.node, this.type, { level: this.level, setFishID: this.option.setFishID });
    this.turned = undefined;
  }

  setLevelUp(stage: number, _previous: number, multiple: number): void {
    this.level = stage;
    this.finalRate = multiple;
    this.resetFish();
    this.body.grow();
    this.move(Date.now());
    playEffect(stage === 2 ? 'puffer2' : 'puffer3');
  }
}
