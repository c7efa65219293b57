import type { Point } from '../../../../../engine/index';
import { mirror7011MagazineStock, mirror7011MagazineWaiting } from '../../../../src/mirror7011/magazine-rules';
import { MIRROR7011_AUTO_PATIENCE_MS } from '../../../../src/mirror7011/auto-fire';
import type { Mirror7011Fish } from '../../../../src/mirror7011/records';
import { codeOf, isInteger, requireValue } from '../../../../src/primitives';
import { Pace } from '../../../room/Pace';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Guns } from '../sea/Guns';
import { needsTarget, type Aim, type Targets } from './Targets';

export type FireMode = 'manual' | 'lock' | 'auto';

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

/** The player's cannon: what it aims at, and when it fires. */
export class Gunner implements M7011Part {
  mode: FireMode = 'manual';
  /** Place of the player's bet among the room's. */
  bet = 0;
  /** Shots that the authority has taken in this stay. */
  seq = 0;
  private held: Aim | undefined;
  private tracked: Mirror7011Fish | undefined;
  /** Lock goes on with fish of this kind. */
  private lockSymbol: number | undefined;
  private run: AutoRun | undefined;
  /** When there was something to fire at. */
  private sightedAt = 0;
  private readonly pace = new Pace();
  private interval = 0;
  private refusals = 0;
  private hadMagazine = false;

  constructor(
    private readonly table: M7011Table,
    private readonly targets: Targets,
    private readonly guns: Guns,
  ) {}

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
    const fish = this.mode === 'manual' ? this.held?.fish : this.tracked;
    return fish && this.targets.now(fish);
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
    this.change(mode, SOUNDS.lock);
  }

  automate(symbols: readonly number[], shots: number): void {
    if (!this.table.canPlay || !this.canAutomate || symbols.length === 0) return;
    this.change('auto', SOUNDS.auto);
    this.run = { symbols, left: shots };
    this.sightedAt = this.table.host.time.now();
  }

  private change(mode: FireMode, sound: number): void {
    this.table.host.stop();
    this.mode = mode;
    this.table.sounds.effect(sound);
  }

  changeBet(by: number): void {
    this.betweenShots(() => {
      const { powers } = this.table.host.options.room;
      if (this.table.magazine) return;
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

  /** True if the cannon follows the finger from now on. */
  press(point: Point): boolean {
    const { table } = this;
    if (!table.canPlay || this.mode === 'auto') return false;
    const aim = this.aimAt(point);
    if (!aim) return false;
    if (this.mode === 'lock') {
      if (!aim.fish) return false;
      this.tracked = aim.fish;
      this.lockSymbol = aim.fish.symbolId;
    } else {
      this.held = aim;
      this.guns.aim(aim.at);
    }
    this.fire();
    return this.mode === 'manual';
  }

  move(point: Point): void {
    this.held = this.aimAt(point);
    if (this.held) this.guns.aim(this.held.at);
  }

  release(): void {
    this.held = undefined;
  }

  private aimAt(point: Point): Aim | undefined {
    return this.targets.under(point, this.mode === 'lock' || needsTarget(this.table.weapon));
  }

  stop(): void {
    this.mode = 'manual';
    this.held = this.tracked = this.lockSymbol = this.run = undefined;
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

  /** A fish is followed as long as it can be; then comes the next of its kind, or of the best kind there is. */
  private pursue(): Aim | undefined {
    const known = this.tracked && this.targets.now(this.tracked);
    const aim = known && this.targets.at(known);
    if (aim) return aim;
    const symbols = this.run?.symbols ?? (this.lockSymbol === undefined ? [] : [this.lockSymbol]);
    const next = this.targets.best(symbols);
    this.tracked = next?.fish;
    return next;
  }

  /** Fires if a shot is due and there is something to fire at. Asked for in every frame. */
  fire(): void {
    const { table, pace, mode } = this;
    const { link, time } = table.host;
    const { model, weapon, magazine } = table;
    if (!link.canRequest || !table.canPlay || !model.enabledBulletTypes.includes(weapon)) return;
    if (magazine && (mirror7011MagazineWaiting(magazine) || mirror7011MagazineStock(magazine) === 0)) return;
    const now = time.now();
    if (!pace.isDue(now, Math.max(model.init.fireIntervalMs, model.bulletIntervals[weapon] ?? 0))) return;
    if ((mode === 'lock' && !this.canLock) || (mode === 'auto' && !this.canAutomate)) return;
    const aim = mode === 'manual' ? this.held : this.pursue();
    if (aim) this.sightedAt = now;
    if (!aim || !isInteger(this.power, 1)) return;
    const target = needsTarget(weapon) ? aim.fish && this.targets.now(aim.fish) : undefined;
    if (needsTarget(weapon) && !(target && this.targets.isAllowed(target))) return;
    pace.spend(now, this.interval);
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

  private async send(shot: { readonly seq: number; readonly [field: string]: unknown }): Promise<void> {
    const { table, pace, run } = this;
    const { link, time } = table.host;
    try {
      const reply = (await link.request('room.fire', shot)) as { seq?: unknown; shotIntervalMs?: unknown };
      if (!link.isBound) return;
      requireValue(reply.seq === shot.seq, 'M7011_FIRE_RECEIPT');
      this.seq = shot.seq;
      this.refusals = 0;
      if (isInteger(reply.shotIntervalMs, 50, 10_000)) this.interval = reply.shotIntervalMs;
      // The authority counts from when it has taken the shot.
      pace.spend(time.now(), this.interval);
      if (run && run === this.run && (run.left -= 1) <= 0) table.host.stop();
    } catch (error) {
      if (this.forgives(codeOf(error))) return;
      table.host.stop();
      throw error;
    }
  }

  /** Some refusals are a matter of moments: the next frame tries again. */
  private forgives(code: string | undefined): boolean {
    if (code === 'MIRROR_TARGET_UNAVAILABLE') {
      this.held = this.tracked = undefined;
      return true;
    }
    if (code !== 'FIRE_TOO_FAST' || this.refusals >= PATIENCE) return false;
    this.refusals += 1;
    this.pace.restart(this.table.host.time.now());
    return true;
  }
}
