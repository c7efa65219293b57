import type { AimingShootManager, LockedFish } from '../../../v2/client/vosk-tolmo-adapter/hosted/aim';
import type { Message } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import * as hands from '../../../v2/src/hand/hand';
import type { Point } from '../../../v2/src/records/geometry';
import { toDegrees } from '../../../v2/src/vosk/numbers';
import { seatSide } from '../../../v2/src/vosk/weapons';
import type { Node } from '../../../hosted/engine';
import { addText } from '../../../hosted/kit/nodes';
import type { GameMain } from '../main/GameMain';
import { Layers } from '../room/Layers';
import { Manager } from '../room/Manager';
import { cannonAt } from '../shots/shot';
import { TEXTS } from '../texts';
import { TouchManager } from './TouchManager';

/** Shots of one cannon keep this distance at the least; its own may be longer. */
const SHOT_MS = 100;
const HINT_AT = { x: 960, y: 940 };

/** Turns aims into the degrees of a cannon, and holds the player's shots back while a bonus game has it. */
export class ShootManager extends Manager implements AimingShootManager {
  readonly customerRealPositions: readonly Point[] = [0, 1, 2, 3].map(cannonAt);
  autoShootRotation = 90;
  isBonusLock = false;
  /** What the next shot does instead of firing a bullet. */
  private special: ((rotation: number) => void) | undefined;
  private hint: Node | undefined;

  /** 0 to the player's left, 90 straight ahead, 180 to his right. */
  calculateTolmoRotation(seat: number, point: Point): number {
    const cannon = this.customerRealPositions[seat]!;
    const side = seatSide(seat);
    const rotation = toDegrees(Math.atan2(side * (point.y - cannon.y), -side * (point.x - cannon.x)));
    // Behind the cannon it turns as far as it can.
    return rotation < -90 ? 180 : Math.max(0, rotation);
  }

  /** Where the cannon points to hit a fish that swims on meanwhile. Not a number when the fish is gone. */
  getLockTargetRotation(seat: number, speed: number, fish: LockedFish, _own: boolean): number {
    const place = fish.getPosition();
    if (!place) return Number.NaN;
    const cannon = this.customerRealPositions[seat]!;
    const flightMs = (1000 * Math.hypot(place.x - cannon.x, place.y - cannon.y)) / speed;
    return this.calculateTolmoRotation(seat, fish.getNextMovePosition(flightMs) ?? place);
  }

  /** Asks for a shot once the cannon may be ready. The page around the game knows its own pace: what it turns down is asked again. */
  request(main: GameMain, route: string, shot: Message, isFree = false): void {
    const { hand } = TouchManager.getInstance();
    const now = performance.now();
    if (!hands.isDue(hand, now)) return;
    if (!isFree && !main.checkPointEnough()) return main.stopFire();
    if (main.sendMessage?.(route, shot) === false) hands.hold(hand, now);
    else hands.fired(hand, now, SHOT_MS);
  }

  lockShootByBonus(): void {
    this.isBonusLock = true;
  }

  unlockShootByBonus(): void {
    this.isBonusLock = false;
  }

  get isWaitingForShoot(): boolean {
    return this.special !== undefined;
  }

  isWaitingFor(fire: (rotation: number) => void): boolean {
    return this.special === fire;
  }

  /** The player's next shot is a special one. */
  waitForShoot(fire: (rotation: number) => void): void {
    this.endWait();
    const style = { size: 44, color: '#ffe278', outline: 4 };
    this.hint = addText(Layers.getInstance().controls, 'aim', TEXTS.aim, HINT_AT, style).node;
    this.special = fire;
  }

  shootSpecial(rotation: number): void {
    const { special } = this;
    this.endWait();
    special?.(rotation);
  }

  cancelWaitForShoot(): void {
    this.endWait();
  }

  private endWait(): void {
    this.hint?.destroy();
    this.hint = undefined;
    this.special = undefined;
  }
}
