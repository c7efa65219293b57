import { MIRROR7011_AUTO_PATIENCE_MS } from '../../../../v2/src/mirror7011/auto-fire';
import {
  canAutoWith,
  canLockWith,
  mirror7011ArcAimTarget,
  mirror7011CooldownDecision,
  mirror7011ReceiptPhase,
  mirror7011RotationToAim,
  type Mirror7011Aim,
  type Mirror7011Target,
} from '../../../../v2/src/mirror7011/fire-rules';
import {
  mirror7011MagazineWaiting,
  mirror7011MagazineWeapon,
  mirror7011OwnMagazine,
} from '../../../../v2/src/mirror7011/magazine-rules';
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
  readonly type: number;
  readonly run: number;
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
  mode: AimMode = 'manual';
  /** Place of the chosen bet among the room's. */
  private chosenBet = 0;
  private chosenWeapon = NORMAL_SHOT;
  private hadMagazine = false;
  private aim: Mirror7011Aim | undefined;
  private holding = false;
  /** Where it was last. */
  private finger: Point = { x: 0, y: 0 };
  private tracked: Mirror7011Target | undefined;
  private wanted: readonly number[] = [];
  private shotsLeft = 0;
  /** When there was something for automatic fire. */
  private sightedAt = 0;
  /** Counts the times that automatic fire was begun: late answers to an earlier one don't count. */
  private run = 0;
  private pending: Pending | undefined;
  private lastSent = 0;
  private interval: number;
  private retries = 0;

  constructor(
    private readonly parts: RoomParts,
    private readonly sight: Sight,
    /** Nothing lies before the sea. */
    private readonly isFree: () => boolean,
  ) {
    this.interval = parts.model.init.fireIntervalMs;
  }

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

  press(point: Point): void {
    this.finger = point;
    const aim = this.aimAt(point);
    if (!aim || this.mode === 'auto') return;
    if (this.mode === 'lock') {
      const fish = this.parts.model.fish.get(aim.targetFishId ?? '');
      if (!fish) return;
      this.tracked = aim as Mirror7011Target;
      this.wanted = [fish.symbolId];
      this.follow();
    } else {
      this.take(aim);
      this.holding = true;
    }
    this.fire();
  }

  move(point: Point): void {
    if (!this.holding) return;
    this.finger = point;
    const aim = this.aimAt(point);
    if (aim) this.take(aim);
  }

  release(): void {
    if (!this.holding) return;
    this.holding = false;
    this.aim = undefined;
  }

  get isHolding(): boolean {
    return this.holding;
  }

  private take(aim: Mirror7011Aim): void {
    this.aim = aim;
    const { selfSeat, guns } = this.parts;
    guns.turn(selfSeat, mirror7011RotationToAim(MIRROR7011_SEATS[selfSeat]!, aim));
  }

  private aimAt(point: Point): Mirror7011Aim | undefined {
    const aim = this.sight.aimAt(point);
    const seeksFish = this.mode === 'lock' || PAID_CANNONS.has(this.weapon);
    return aim && seeksFish ? { ...aim, ...this.sight.fishAt(point, this.weapon) } : aim;
  }

  lock(): void {
    this.mode = 'lock';
  }

  /** Fires at the first of these symbols that is in sight. */
  startAuto(symbols: readonly number[], count: number): void {
    this.stop();
    this.wanted = symbols;
    this.shotsLeft = count;
    this.run++;
    this.sightedAt = monotonicNow();
    this.mode = 'auto';
  }

  /** What automatic fire waits for: nothing of it is in sight. */
  get awaited(): readonly number[] | undefined {
    const isAwaited = this.mode === 'auto' && monotonicNow() - this.sightedAt > MIRROR7011_AUTO_PATIENCE_MS;
    return isAwaited ? this.wanted : undefined;
  }

  readonly stop = (): void => {
    this.mode = 'manual';
    this.holding = false;
    this.aim = this.tracked = undefined;
    this.wanted = [];
    this.shotsLeft = 0;
  };

  /** Keeps the aim on the fish that is followed, or finds the next one. Gives it, for the sign around it. */
  follow(): Tracked | undefined {
    const { mode, weapon } = this;
    // Fish come to a finger that rests.
    if (this.holding && PAID_CANNONS.has(weapon)) this.move(this.finger);
    if (mode === 'manual') return this.sight.trackable(this.aim?.targetFishId, weapon);
    if (!(mode === 'auto' ? this.canAuto : this.canLock)) {
      this.stop();
      return undefined;
    }
    const same = this.sight.trackable(this.tracked?.targetFishId, weapon);
    const found = same && same.fish.generation === this.tracked?.targetGeneration ? same : this.find(weapon);
    this.tracked = found && { targetFishId: found.fish.id, targetGeneration: found.fish.generation };
    if (found) this.sightedAt = monotonicNow();
    const aim = found && this.sight.towards(found.mark.worldPosition);
    this.aim = undefined;
    if (aim) this.take({ ...aim, ...this.tracked });
    return found;
  }

  private find(weapon: number): Tracked | undefined {
    let best = this.wanted.length;
    let found: Tracked | undefined;
    for (const { id, symbolId } of this.parts.model.fish.values()) {
      const rank = this.wanted.indexOf(symbolId);
      if (rank < 0 || rank >= best) continue;
      const fish = this.sight.trackable(id, weapon);
      if (!fish) continue;
      found = fish;
      best = rank;
      if (best === 0) break;
    }
    return found;
  }

  // ── Firing ─────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Asks for a shot if it is time for one. */
  fire(): void {
    const { aim, magazine, weapon, parts } = this;
    if (!aim || this.pending || (this.mode === 'manual' && !this.holding) || !this.isFree()) return;
    if (mirror7011MagazineWaiting(magazine)) return;
    const now = monotonicNow();
    const { init, bulletIntervals, fish } = parts.model;
    if (now - this.lastSent < Math.max(init.fireIntervalMs, this.interval, bulletIntervals[weapon] ?? 0)) return;
    const isPaid = PAID_CANNONS.has(weapon);
    if (isPaid && !mirror7011ArcAimTarget(weapon, aim, fish, parts.clock.now())) return this.awaitTarget();
    this.diagnostics.awaitingTarget = false;
    this.lastSent = now;
    const serial = parts.operation();
    this.diagnostics.sent = serial;
    const operationId = `m7011:${parts.session}:${serial}`;
    this.pending = { operationId, type: weapon, run: this.mode === 'auto' ? this.run : 0 };
    const { targetFishId, targetGeneration } = aim;
    parts.emit({
      type: 'mirror7011.intent.fire',
      operationId,
      power: magazine?.power ?? this.bet,
      bulletType: weapon,
      aimX: aim.x,
      aimY: aim.z,
      ...(isPaid && { targetFishId, targetGeneration }),
    });
  }

  /** A paid cannon fires at fish alone. */
  private awaitTarget(): void {
    if (!this.diagnostics.awaitingTarget) this.diagnostics.targetWaits++;
    this.diagnostics.awaitingTarget = true;
    if (this.aim) this.aim = { x: this.aim.x, y: this.aim.y, z: this.aim.z };
  }

  takeResult({ operationId, result, error }: Fields): void {
    const { pending } = this;
    if (!pending || operationId !== pending.operationId) return void this.diagnostics.staleFireResults++;
    this.pending = undefined;
    if (error !== undefined && error !== null) return this.takeRefusal(String(error), pending);
    if (this.mode === 'auto' && pending.run === this.run && --this.shotsLeft <= 0) this.stop();
    const { shotIntervalMs } = isRecord(result) ? result : {};
    if (isInteger(shotIntervalMs, LEAST_INTERVAL, MOST_INTERVAL)) this.interval = shotIntervalMs;
    this.retries = 0;
    this.lastSent = mirror7011ReceiptPhase(this.lastSent, monotonicNow());
  }

  private takeRefusal(code: string, { type }: Pending): void {
    const { reports, emit } = this.parts;
    if (code === TARGET_GONE && PAID_CANNONS.has(type)) {
      this.awaitTarget();
      this.retries = 0;
      this.diagnostics.targetRejections++;
      return emit({ type: 'mirror7011.fire.rejected', code, retrying: false, awaitingTarget: true });
    }
    const { retry, attempts } = mirror7011CooldownDecision(code, this.retries);
    this.retries = attempts;
    if (retry) {
      this.lastSent = monotonicNow();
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
