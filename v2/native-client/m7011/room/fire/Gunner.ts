import type { Point } from '../../../../../engine/index';
import * as hands from '../../../../src/hand/hand';
import { mirror7011Quarries, mirror7011Quarry } from '../../../../src/mirror7011/fire-rules';
import { mirror7011MagazineStock, mirror7011MagazineWaiting } from '../../../../src/mirror7011/magazine-rules';
import { MIRROR7011_AUTO_PATIENCE_MS } from '../../../../src/mirror7011/auto-fire';
import type { Mirror7011Fish } from '../../../../src/mirror7011/records';
import { codeOf, isInteger, requireValue } from '../../../../src/primitives';
import type { RoomCommand } from '../../../../src/records/commands/room';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Guns } from '../sea/Guns';
import { needsTarget, type Aim, type Targets } from './Targets';

export type FireMode = 'manual' | 'lock' | 'auto';

type Shot = RoomCommand<'room.fire'>;

/** Automatic fire: at which fish, the best first, and how many shots are left of it. */
interface AutoRun {
  readonly symbols: readonly number[];
  left: number;
}

const LOCKING: readonly number[] = [0, 5, 11, 12];
const AUTOMATIC: readonly number[] = [0, 11, 12];
const RANGE = 9;
const SOUNDS = { lock: 1204, auto: 1203 };
/** The authority's clock may differ a little: so many refusals in a row are nobody's fault. */
const PATIENCE = 3;

/** The player's cannon: what it may fire at, and how it asks for a shot. */
export class Gunner implements M7011Part {
  /** Place of the player's bet among the room's. */
  bet = 0;
  /** Shots that the authority has taken in this stay. */
  seq = 0;
  private readonly hand: hands.Hand;
  /** What lies under the finger. */
  private held: Aim | undefined;
  private run: AutoRun | undefined;
  /** When there was something to fire at. */
  private sightedAt = 0;
  private refusals = 0;
  private hadMagazine = false;

  /** The lock goes on with fish of one kind, automatic fire with the best kind that there is. */
  private readonly sea: hands.Sea = {
    place: (quarry) => {
      const fish = this.targets.now(quarry);
      return fish && this.targets.at(fish)?.at;
    },
    next: (last) => mirror7011Quarries(this.run?.symbols ?? [Number(last?.kind)], this.table.model.fish),
  };

  constructor(
    private readonly table: M7011Table,
    private readonly targets: Targets,
    private readonly guns: Guns,
  ) {
    this.hand = table.host.hand;
  }

  get mode(): FireMode {
    const { isAutomatic, isLocking } = this.hand;
    return isAutomatic ? 'auto' : isLocking ? 'lock' : 'manual';
  }

  get canLock(): boolean {
    return LOCKING.includes(this.table.weapon);
  }

  get canAutomate(): boolean {
    return AUTOMATIC.includes(this.table.weapon);
  }

  /** Shots that automatic fire still has. */
  get shotsLeft(): number {
    return this.run?.left ?? 0;
  }

  /** The fish that is aimed at. */
  get target(): Mirror7011Fish | undefined {
    const { mode, hand, held, table } = this;
    const isPressed = hands.isPressing(hand, table.host.time.now());
    const fish = mode === 'manual' ? isPressed && held?.fish : hand.fish;
    return fish ? this.targets.now(fish) : undefined;
  }

  /** What automatic fire waits for: nothing of it is in sight. */
  get awaited(): readonly number[] | undefined {
    if (this.target || this.table.host.time.now() - this.sightedAt < MIRROR7011_AUTO_PATIENCE_MS) return undefined;
    return this.run?.symbols;
  }

  /** What a shot costs, in units of money. */
  get power(): number {
    return this.table.magazine?.power ?? this.table.host.options.room.powers[this.bet] ?? 0;
  }

  // ── What the player sets ───────────────────────────────────────────────────────────────────────────────────────

  setMode(mode: 'manual' | 'lock'): void {
    if (!this.table.canPlay || (mode === 'lock' && !this.canLock)) return;
    this.table.host.stop();
    this.hand.isLocking = mode === 'lock';
    this.table.sounds.effect(SOUNDS.lock);
  }

  automate(symbols: readonly number[], shots: number): void {
    if (!this.table.canPlay || !this.canAutomate || symbols.length === 0) return;
    this.table.host.stop();
    this.hand.isAutomatic = true;
    this.table.sounds.effect(SOUNDS.auto);
    this.run = { symbols, left: shots };
    this.sightedAt = this.table.host.time.now();
  }

  changeBet(by: number): void {
    this.betweenShots(() => {
      const { powers } = this.table.host.options.room;
      if (this.table.magazine) return;
      this.table.host.endForBet();
      this.bet = Math.min(powers.length - 1, Math.max(0, this.bet + by));
    });
  }

  /** A shot that is on its way keeps its bet and its weapon. No press gets lost meanwhile. */
  private betweenShots(change: () => void): void {
    const { host } = this.table;
    const settle = async () => {
      await host.link.settled();
      if (this.table.canPlay) change();
    };
    host.run(settle());
  }

  /** The range shot comes with a magazine, all others without one. */
  canChoose(weapon: number): boolean {
    const { magazine, model } = this.table;
    const isThere = weapon === RANGE ? (magazine?.rangeTokens ?? 0) > 0 : !magazine;
    return isThere && model.enabledBulletTypes.includes(weapon);
  }

  choose(weapon: number): void {
    this.betweenShots(() => {
      if (!this.canChoose(weapon)) return;
      this.table.host.stop();
      this.table.selected = weapon;
      this.guns.follow();
    });
  }

  // ── The finger ─────────────────────────────────────────────────────────────────────────────────────────────────

  /** True if the touch is one for the cannon. With the lock on it chooses a fish. */
  takesTouch(point: Point): boolean {
    if (!this.table.canPlay || this.mode === 'auto') return false;
    const aim = this.aimAt(point);
    if (!aim) return false;
    if (this.mode === 'lock') {
      if (aim.fish) hands.choose(this.hand, mirror7011Quarry(aim.fish));
      return aim.fish !== undefined;
    }
    this.hold(aim);
    return true;
  }

  move(point: Point): void {
    if (this.mode === 'manual') this.hold(this.aimAt(point));
  }

  private hold(aim: Aim | undefined): void {
    this.held = aim;
    if (aim) this.guns.aim(aim.at);
  }

  private aimAt(point: Point): Aim | undefined {
    return this.targets.under(point, this.mode === 'lock' || needsTarget(this.table.weapon));
  }

  stop(): void {
    this.held = this.run = undefined;
    this.refusals = 0;
  }

  // ── News ───────────────────────────────────────────────────────────────────────────────────────────────────────

  follow(): void {
    this.checkMagazine();
  }

  meet(): void {
    this.checkMagazine();
  }

  /** What was held down for free shots must not go on with paid ones. A state may end them, or an event. */
  private checkMagazine(): void {
    const { magazine, host } = this.table;
    if (this.hadMagazine && !magazine) host.stop();
    this.hadMagazine = magazine !== undefined;
  }

  // ── Shots ──────────────────────────────────────────────────────────────────────────────────────────────────────

  private aim(now: number): Aim | undefined {
    const aim = hands.aim(this.hand, this.sea, now);
    const fish = aim?.fish && this.targets.now(aim.fish);
    return fish ? this.targets.at(fish) : aim && this.held;
  }

  /** Fires if a shot is due and there is something to fire at. Asked for in every frame. */
  fire(): void {
    const { table, hand, mode } = this;
    const { link, time } = table.host;
    const { model, weapon, magazine } = table;
    if (!link.canRequest || !table.canPlay || !model.enabledBulletTypes.includes(weapon)) return;
    if (magazine && (mirror7011MagazineWaiting(magazine) || mirror7011MagazineStock(magazine) === 0)) return;
    const now = time.now();
    if (!hands.isDue(hand, now, Math.max(model.init.fireIntervalMs, model.bulletIntervals[weapon] ?? 0))) return;
    if ((mode === 'lock' && !this.canLock) || (mode === 'auto' && !this.canAutomate)) return;
    const aim = this.aim(now);
    if (aim) this.sightedAt = now;
    if (!aim || !isInteger(this.power, 1)) return;
    const target = needsTarget(weapon) ? aim.fish && this.targets.now(aim.fish) : undefined;
    if (needsTarget(weapon) && !(target && this.targets.isAllowed(target))) return;
    hands.fired(hand, now, hand.interval);
    table.host.run(
      this.send({
        seq: this.seq + 1,
        cannonId: '1',
        power: this.power,
        bulletType: weapon,
        aimX: aim.at.x,
        aimY: aim.at.z,
        ...(target && { targetFishId: target.id, targetGeneration: target.generation }),
      }),
    );
  }

  private async send(shot: Shot): Promise<void> {
    const { table, hand, run } = this;
    const { link, time } = table.host;
    try {
      const reply = await link.request('room.fire', shot);
      if (!link.isBound) return;
      requireValue(reply.seq === shot.seq, 'M7011_FIRE_RECEIPT');
      this.seq = shot.seq;
      this.refusals = 0;
      const { shotIntervalMs } = reply;
      // The authority counts from when it has taken the shot.
      hands.waitAnew(hand, time.now(), isInteger(shotIntervalMs, 50, 10_000) ? shotIntervalMs : undefined);
      if (run && run === this.run && (run.left -= 1) <= 0) table.host.stop();
    } catch (error) {
      if (this.forgives(codeOf(error), shot)) return;
      table.host.stop();
      throw error;
    }
  }

  /** Some refusals are a matter of moments: the next frame tries again. */
  private forgives(code: string | undefined, { targetFishId: id, targetGeneration: generation }: Shot): boolean {
    if (code === 'MIRROR_TARGET_UNAVAILABLE') {
      // The finger has to look for another one.
      this.held = undefined;
      if (id !== undefined) hands.refuse(this.hand, { id, generation }, this.table.host.time.now());
      return true;
    }
    if (code !== 'FIRE_TOO_FAST' || this.refusals >= PATIENCE) return false;
    this.refusals += 1;
    hands.waitAnew(this.hand, this.table.host.time.now());
    return true;
  }
}
