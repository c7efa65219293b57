import * as hands from '../../../../v2/src/hand/hand';
import { PAGE_HANDS } from '../../../../v2/src/hand/rules';
import { MIRROR7011_AUTO_PATIENCE_MS } from '../../../../v2/src/mirror7011/auto-fire';
import {
  canAutoWith,
  canLockWith,
  mirror7011ArcAimTarget,
  mirror7011CooldownDecision,
  mirror7011Quarries,
  mirror7011Quarry,
  mirror7011RotationToAim,
  type Mirror7011Aim,
} from '../../../../v2/src/mirror7011/fire-rules';
import {
  mirror7011MagazineWaiting,
  mirror7011MagazineWeapon,
  mirror7011OwnMagazine,
} from '../../../../v2/src/mirror7011/magazine-rules';
import type { Mirror7011Fish } from '../../../../v2/src/mirror7011/records';
import { FREE_SHOT, NORMAL_SHOT, PAID_CANNONS, RANGE_SHOT } from '../../../../v2/src/mirror7011/weapons';
import { MIRROR7011_SEATS } from '../../../../v2/src/mirror7011/world/sea';
import { isInteger, isRecord, type Fields } from '../../../../v2/src/primitives';
import type { Point } from '../../../../v2/src/records/geometry';
import { monotonicNow } from '../Clocks';
import type { RoomParts } from '../parts';
import type { Sight, Tracked } from './Sight';

export type AimMode = 'manual' | 'lock' | 'auto';

/** A shot that waits for its answer. */
interface Pending {
  readonly operationId: string;
  readonly run: AutoRun | undefined;
  /** Paid cannons name their fish. */
  readonly target: Mirror7011Fish | undefined;
}

/** Automatic fire: at which fish, the best first, and how many shots are left of it. */
interface AutoRun {
  readonly symbols: readonly number[];
  left: number;
}

const LEAST_INTERVAL = 50;
const MOST_INTERVAL = 10_000;
const TARGET_GONE = 'MIRROR_TARGET_UNAVAILABLE';

/** The player's aim and trigger. It asks for one shot at a time, and never sooner than the authority takes one. */
export class Hand {
  readonly diagnostics = {
    sent: 0,
    awaitingTarget: false,
    targetWaits: 0,
    targetRejections: 0,
    staleFireResults: 0,
    cooldownRetries: 0,
  };
  /** Its points are the screen's. */
  private readonly hand = hands.newHand(PAGE_HANDS[7011], { x: 0, y: 0 });
  /** Place of the chosen bet among the room's. */
  private chosenBet = 0;
  private chosenWeapon = NORMAL_SHOT;
  private hadMagazine = false;
  /** What the next shot goes to: known anew in each frame. */
  private aim: Mirror7011Aim | undefined;
  private run: AutoRun | undefined;
  /** When there was something for automatic fire. */
  private sightedAt = 0;
  private pending: Pending | undefined;
  private retries = 0;

  /** The lock goes on with fish of one kind, automatic fire with the best kind that is there. */
  private readonly sea: hands.Sea = {
    place: ({ id, generation }) => {
      const tracked = this.sight.trackable(String(id), this.weapon);
      return tracked?.fish.generation === generation ? tracked?.point : undefined;
    },
    next: (last) => mirror7011Quarries(this.run?.symbols ?? [Number(last?.kind)], this.parts.model.fish),
  };

  constructor(
    private readonly parts: RoomParts,
    private readonly sight: Sight,
    /** Nothing lies before the sea. */
    private readonly isFree: () => boolean,
  ) {}

  // ── What is fired ──────────────────────────────────────────────────────────────────────────────────────────────

  get magazine() {
    return mirror7011OwnMagazine(this.parts.model.magazines, this.parts.selfSeat);
  }

  get weapon(): number {
    return mirror7011MagazineWeapon(this.magazine, this.chosenWeapon);
  }

  get bet(): number {
    return this.parts.model.init.betCredits[this.chosenBet]!;
  }

  /** Around the list, in either direction. */
  changeBet(step: 1 | -1): void {
    const { length } = this.parts.model.init.betCredits;
    this.chosenBet = (this.chosenBet + step + length) % length;
  }

  isChosen(weapon: number): boolean {
    return this.chosenWeapon === weapon;
  }

  /** Chosen again, a weapon is put away. */
  choose(weapon: number): void {
    const other = weapon === RANGE_SHOT ? FREE_SHOT : NORMAL_SHOT;
    this.chosenWeapon = this.chosenWeapon === weapon ? other : weapon;
  }

  /** Puts away what the room doesn't offer any more. What belongs to a magazine goes with it. */
  checkWeapon(): void {
    const { magazine, chosenWeapon } = this;
    const isOffered = this.parts.model.enabledBulletTypes.includes(chosenWeapon);
    const isLeft = chosenWeapon === RANGE_SHOT ? !!magazine?.rangeTokens : chosenWeapon !== FREE_SHOT || !!magazine;
    if (!isOffered || !isLeft) this.chosenWeapon = NORMAL_SHOT;
    // What was held down for free shots must not go on with paid ones.
    if (this.hadMagazine && !magazine) this.stop();
    this.hadMagazine = !!magazine;
  }

  get canLock(): boolean {
    return canLockWith(this.weapon);
  }

  get canAuto(): boolean {
    return canAutoWith(this.weapon);
  }

  // ── Aiming ─────────────────────────────────────────────────────────────────────────────────────────────────────

  get mode(): AimMode {
    const { isAutomatic, isLocking } = this.hand;
    return isAutomatic ? 'auto' : isLocking ? 'lock' : 'manual';
  }

  get isHolding(): boolean {
    return this.hand.finger !== undefined;
  }

  /** With the lock on, that is how the player chooses a fish. */
  press(point: Point, finger: number): void {
    const { hand, mode, parts } = this;
    const aim = this.aimAt(point);
    if (!aim || mode === 'auto' || !hands.press(hand, finger, point, monotonicNow())) return;
    const fish = parts.model.fish.get(aim.targetFishId ?? '');
    if (mode === 'lock') hands.choose(hand, fish && mirror7011Quarry(fish));
    this.follow();
    this.fire();
  }

  move(point: Point, finger: number): void {
    if (this.sight.aimAt(point)) hands.move(this.hand, finger, point);
  }

  release(finger: number): void {
    hands.lift(this.hand, finger);
  }

  /** Fish come to a finger that rests. */
  private aimAt(point: Point): Mirror7011Aim | undefined {
    const aim = this.sight.aimAt(point);
    const seeksFish = this.mode === 'lock' || PAID_CANNONS.has(this.weapon);
    return aim && seeksFish ? { ...aim, ...this.sight.fishAt(point, this.weapon) } : aim;
  }

  lock(): void {
    this.hand.isLocking = true;
  }

  /** Fires at the first of these symbols that is in sight. */
  startAuto(symbols: readonly number[], count: number): void {
    this.stop();
    this.run = { symbols, left: count };
    this.sightedAt = monotonicNow();
    this.hand.isAutomatic = true;
  }

  /** What automatic fire waits for: nothing of it is in sight. */
  get awaited(): readonly number[] | undefined {
    return monotonicNow() - this.sightedAt > MIRROR7011_AUTO_PATIENCE_MS ? this.run?.symbols : undefined;
  }

  readonly stop = (): void => {
    hands.stopFiring(this.hand);
    this.aim = this.run = undefined;
  };

  /** Finds out what the player wants to fire at, once a frame. Gives the fish in it, for the sign around it. */
  follow(): Tracked | undefined {
    const { hand, mode, weapon, parts, sight } = this;
    const now = monotonicNow();
    hands.wake(hand, now);
    if ((mode === 'auto' && !this.canAuto) || (mode === 'lock' && !this.canLock)) this.stop();
    const wanted = hands.aim(hand, this.sea, now);
    const followed = wanted?.fish && sight.trackable(String(wanted.fish.id), weapon);
    if (followed) this.sightedAt = now;
    this.aim = followed ? this.aimFor(followed) : wanted && this.aimAt(wanted.at);
    if (!this.aim) return undefined;
    const { selfSeat, guns } = parts;
    guns.turn(selfSeat, mirror7011RotationToAim(MIRROR7011_SEATS[selfSeat]!, this.aim));
    return followed ?? sight.trackable(this.aim.targetFishId, weapon);
  }

  private aimFor({ fish, mark }: Tracked): Mirror7011Aim | undefined {
    const aim = this.sight.towards(mark.worldPosition);
    return aim && { ...aim, targetFishId: fish.id, targetGeneration: fish.generation };
  }

  // ── Firing ─────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Asks for a shot if it is time for one. */
  fire(): void {
    const { aim, hand, magazine, weapon, parts } = this;
    if (!aim || this.pending || !this.isFree() || mirror7011MagazineWaiting(magazine)) return;
    const now = monotonicNow();
    const { init, bulletIntervals, fish } = parts.model;
    if (!hands.isDue(hand, now, Math.max(init.fireIntervalMs, bulletIntervals[weapon] ?? 0))) return;
    const isPaid = PAID_CANNONS.has(weapon);
    const target = isPaid ? mirror7011ArcAimTarget(weapon, aim, fish, parts.clock.now()) : undefined;
    if (isPaid && !target) return this.awaitTarget();
    this.diagnostics.awaitingTarget = false;
    hands.fired(hand, now, hand.interval);
    const serial = parts.operation();
    this.diagnostics.sent = serial;
    const operationId = `m7011:${parts.session}:${serial}`;
    this.pending = { operationId, run: this.run, target };
    parts.emit({
      type: 'mirror7011.intent.fire',
      operationId,
      power: magazine?.power ?? this.bet,
      bulletType: weapon,
      aimX: aim.x,
      aimY: aim.z,
      ...(target && { targetFishId: target.id, targetGeneration: target.generation }),
    });
  }

  /** A paid cannon fires at fish alone. */
  private awaitTarget(): void {
    if (!this.diagnostics.awaitingTarget) this.diagnostics.targetWaits++;
    this.diagnostics.awaitingTarget = true;
  }

  takeResult({ operationId, result, error }: Fields): void {
    const { pending, run, hand } = this;
    if (!pending || operationId !== pending.operationId) return void this.diagnostics.staleFireResults++;
    this.pending = undefined;
    if (error !== undefined && error !== null) return this.takeRefusal(String(error), pending);
    // A late answer may be one to an earlier run.
    if (run && run === pending.run && (run.left -= 1) <= 0) this.stop();
    const { shotIntervalMs } = isRecord(result) ? result : {};
    // The authority counts from when it has taken the shot.
    const interval = isInteger(shotIntervalMs, LEAST_INTERVAL, MOST_INTERVAL) ? shotIntervalMs : undefined;
    hands.waitAnew(hand, monotonicNow(), interval);
    this.retries = 0;
  }

  private takeRefusal(code: string, { target }: Pending): void {
    const { hand, parts } = this;
    const { reports, emit } = parts;
    if (code === TARGET_GONE && target) {
      hands.refuse(hand, target, monotonicNow());
      this.awaitTarget();
      this.retries = 0;
      this.diagnostics.targetRejections++;
      return emit({ type: 'mirror7011.fire.rejected', code, retrying: false, awaitingTarget: true });
    }
    const { retry, attempts } = mirror7011CooldownDecision(code, this.retries);
    this.retries = attempts;
    if (retry) {
      hands.waitAnew(hand, monotonicNow());
      this.diagnostics.cooldownRetries++;
    } else {
      this.stop();
      reports.add(code);
    }
    emit({ type: 'mirror7011.fire.rejected', code, retrying: retry });
  }

  forget(): void {
    this.stop();
    this.pending = undefined;
  }
}
