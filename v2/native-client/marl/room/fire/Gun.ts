import type { Point } from '../../../../../engine/index';
import { gunAngle } from '../../../../src/mirror-marl/aim';
import { Pace } from '../../../room/Pace';
import type { FireMode } from '../MarlPart';
import type { MarlSea } from '../MarlSea';
import { WORLD_CENTRE } from '../sea/WorldView';
import type { Bets } from './Bets';

const REPICK_MS = 500;
/** Nothing can be aimed at from so near. */
const TOO_NEAR = 1;
/** How the authority numbers a fish. */
export const wireFishId = (id: string): string => id.replace(/^fish_/, '');

/** The player's own cannon: what it aims at, and when it fires. */
export class Gun {
  mode: FireMode = 'normal';
  /** Where the player's finger is, in the world. */
  held: Point | undefined;
  /** Where it was last. */
  private aim: Point = WORLD_CENTRE;
  /** The fish that is fired at. */
  locked: string | undefined;
  /** Automatic fire looks for these kinds of fish, the first before all others. */
  private priority: readonly number[] | undefined;
  private repickAt = 0;
  /** Special shots of game 5009 take one touch each, at best at a fish. */
  private isAimedShot = false;
  private bulletId = 0;
  private readonly pace = new Pace();

  constructor(
    private readonly room: MarlSea,
    private readonly bets: Bets,
  ) {}

  /** Automatic fire chooses its fish itself. */
  get automatic(): boolean {
    return this.priority !== undefined;
  }

  /** Where the fish is that is followed; nothing if none is, or it has gone. */
  get lockTarget(): Point | undefined {
    const follows = this.locked !== undefined && (this.mode === 'lock' || this.automatic);
    return follows ? this.room.world.fishScreen(this.locked!) : undefined;
  }

  /** From the player's cannon to a point of the world. */
  angleFor(point: Point): number | undefined {
    const { ownSeat, art } = this.room;
    const base = art.world.cannon.seats[ownSeat];
    const isFar = base && Math.hypot(point.x - base.x, point.y - base.y) > TOO_NEAR;
    return isFar ? gunAngle(ownSeat, base, point) : undefined;
  }

  // ── What the player does ───────────────────────────────────────────────────────────────────────────────────────

  setMode(mode: FireMode): void {
    this.stop();
    if (mode !== 'normal' && this.room.link.isCurrent) this.change(mode);
  }

  setAutomaticTargets(priority: readonly number[]): void {
    if (!this.room.link.isCurrent || priority.length === 0) return;
    this.stop();
    this.priority = [...priority];
    this.change('auto');
  }

  requireTarget(isRequired: boolean): void {
    if (isRequired === this.isAimedShot) return;
    this.isAimedShot = isRequired;
    this.room.host.letGo();
    this.locked = undefined;
  }

  /** Lets go of everything. Automatic fire may be kept, and looks for its next fish afterwards. */
  stop(keepAutomatic = false): void {
    this.room.host.letGo();
    this.locked = undefined;
    if (keepAutomatic && this.automatic) return;
    this.priority = undefined;
    this.change('normal');
  }

  private change(mode: FireMode): void {
    this.mode = mode;
    this.room.parts.each((part) => part.mode?.(mode));
  }

  // ── The finger ─────────────────────────────────────────────────────────────────────────────────────────────────

  /** True if the cannon follows the finger from now on. */
  press(point: Point): boolean {
    const { world, link, claims } = this.room;
    if (!link.isCurrent || link.paused || claims.holdsFire) return false;
    if (claims.takesTouch(point, this.angleFor(point)) || this.automatic) return false;
    const own = world.pick(point, ({ owned }) => owned);
    if (own !== undefined) {
      this.held = undefined;
      this.fire({ id: own, aim: point });
      return false;
    }
    this.aim = this.held = point;
    if (this.mode === 'lock') this.locked = world.pick(point) ?? (this.lockTarget && this.locked);
    else if (this.isAimedShot) this.locked = world.pick(point);
    this.fire();
    return true;
  }

  move(point: Point): void {
    if (this.held) this.aim = this.held = point;
  }

  release(): void {
    this.held = undefined;
    if (this.isAimedShot && this.mode !== 'lock') this.locked = undefined;
  }

  // ── Shots ──────────────────────────────────────────────────────────────────────────────────────────────────────

  tick(now: number): void {
    const { link, world, ownSeat, art, claims } = this.room;
    if (!link.isCurrent || link.paused || claims.holdsFire) return;
    if (this.priority && !this.lockTarget && now >= this.repickAt) {
      this.repickAt = now + REPICK_MS;
      const base = art.world.cannon.seats[ownSeat];
      this.locked = base && world.pickAutoTarget(this.priority, base);
    }
    this.fire();
  }

  /** Fires if a shot is due and there is something to fire at. `own`: a touch on the player's own festival fish. */
  private fire(own?: { readonly id: string; readonly aim: Point }): void {
    const { room, pace, held, locked, isAimedShot, mode } = this;
    const { link, world, host, claims } = room;
    const now = host.time.now();
    if (!link.canRequest || claims.holdsFire || claims.holdsShot || !pace.isDue(now)) return;
    const touched = isAimedShot && held && locked !== undefined ? world.fishScreen(locked) : undefined;
    const target = this.lockTarget ?? touched;
    const targetAim = target && world.aimAt(target);
    if (this.automatic && !targetAim && !own) return;
    const point = own?.aim ?? targetAim ?? held ?? (mode === 'auto' ? this.aim : undefined);
    const angel = point && this.angleFor(point);
    if (angel === undefined) return;

    pace.spend(now, host.options.room.shotIntervalMs);
    const fishId = own?.id ?? (targetAim && locked);
    if (isAimedShot && (mode !== 'lock' || !targetAim)) this.held = this.locked = undefined;
    this.bulletId += 1;
    const shot = {
      multi: this.bets.power,
      angel,
      bulletid: String(this.bulletId),
      fishid: fishId === undefined ? '0' : wireFishId(fishId),
    };
    host.run(this.send(shot));
  }

  private async send(shot: { readonly [field: string]: string | number }): Promise<void> {
    const { port } = this.room;
    try {
      port.deliver(await port.request(21, 8, shot));
    } catch (error) {
      this.stop();
      throw error;
    }
  }
}
