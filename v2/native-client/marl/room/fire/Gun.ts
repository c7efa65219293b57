import type { Point } from '../../../../../engine/index';
import { gunAngle } from '../../../../src/mirror-marl/aim';
import * as hands from '../../../../src/hand/hand';
import type { FireMode } from '../MarlPart';
import type { MarlSea } from '../MarlSea';
import { WORLD_CENTRE } from '../sea/WorldView';
import type { Bets } from './Bets';

/** Nothing can be aimed at from so near. */
const TOO_NEAR = 1;
/** How the authority numbers a fish. */
export const wireFishId = (id: string): string => id.replace(/^fish_/, '');

/** The player's own cannon: what it may fire at, and how it asks for a shot. Points are the world's. */
export class Gun {
  private readonly hand: hands.Hand;
  /** Automatic fire looks for these kinds of fish, the first before all others. */
  private priority: readonly number[] | undefined;
  /** Special shots of game 5009 take one touch each, at best at a fish. */
  private isAimedShot = false;
  /** The player's own festival fish: a touch on it has one shot, whatever else he follows. */
  private touchedOwn: string | undefined;
  private bulletId = 0;

  private readonly sea: hands.Sea = {
    place: ({ id }) => {
      const shown = this.room.world.fishScreen(String(id));
      return shown && this.room.world.aimAt(shown);
    },
    next: () => {
      const { world, ownSeat, art } = this.room;
      const base = art.world.cannon.seats[ownSeat];
      const found = this.priority && base && world.pickAutoTarget(this.priority, base, this.isRefused);
      return found === undefined ? [] : [quarryOf(found)];
    },
  };

  constructor(
    private readonly room: MarlSea,
    private readonly bets: Bets,
  ) {
    this.hand = room.host.hand;
    this.hand.point = WORLD_CENTRE;
  }

  get mode(): FireMode {
    const { isAutomatic, isLocking } = this.hand;
    return isAutomatic ? 'auto' : isLocking ? 'lock' : 'normal';
  }

  /** Automatic fire chooses its fish itself. */
  get automatic(): boolean {
    return this.priority !== undefined;
  }

  /** Where the fish is on the screen that is followed; nothing if none is. */
  get lockTarget(): Point | undefined {
    const followed = this.mode === 'normal' ? undefined : hands.follow(this.hand, this.sea, this.room.host.time.now());
    return followed && this.room.world.fishScreen(String(followed.fish.id));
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
    this.rest();
  }

  /** Lets go of finger and fish. What the player has switched on goes on afterwards. */
  rest(): void {
    hands.rest(this.hand);
  }

  /** Lets go of everything. Automatic fire may be kept, and looks for its next fish afterwards. */
  stop(keepAutomatic = false): void {
    if (keepAutomatic && this.automatic) return this.rest();
    hands.stopFiring(this.hand);
    this.priority = undefined;
    this.change('normal');
  }

  private change(mode: FireMode): void {
    const { hand } = this;
    hand.isLocking = mode === 'lock';
    hand.isAutomatic = mode === 'auto';
    // A game, or its package, may lack the panel on which fish are chosen.
    hand.rules = { ...hand.rules, automaticSeeks: this.automatic };
    this.room.parts.each((part) => part.mode?.(mode));
  }

  /** True if the touch is one for the cannon. */
  takesTouch(point: Point): boolean {
    const { world, link, claims } = this.room;
    if (!link.isCurrent || link.paused || claims.holdsFire) return false;
    if (claims.takesTouch(point, this.angleFor(point)) || this.automatic) return false;
    this.touchedOwn = world.pick(point, ({ owned }) => owned);
    if (this.touchedOwn !== undefined) return true;
    const fish = this.hand.isLocking || this.isAimedShot ? world.pick(point) : undefined;
    hands.choose(this.hand, fish === undefined ? undefined : quarryOf(fish));
    return true;
  }

  // ── Shots ──────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Fires if a shot is due and there is something to fire at. Asked in every frame, and with every touch. */
  fire(): void {
    const { room, hand } = this;
    const { link, host, claims } = room;
    const now = host.time.now();
    if (!link.canRequest || claims.holdsFire || claims.holdsShot || !hands.isDue(hand, now)) return;
    const aim = this.aimAtOwn(now) ?? hands.aim(hand, this.sea, now);
    const angel = aim && this.angleFor(aim.at);
    if (angel === undefined) return;

    hands.fired(hand, now, host.options.room.shotIntervalMs);
    const { fish } = aim!;
    if (this.touchedOwn !== undefined) hands.letGo(hand);
    else if (this.isAimedShot && !(hand.isLocking && fish)) hands.rest(hand);
    this.touchedOwn = undefined;
    this.bulletId += 1;
    const shot = {
      multi: this.bets.power,
      angel,
      bulletid: String(this.bulletId),
      fishid: fish ? wireFishId(String(fish.id)) : '0',
    };
    host.run(this.send(shot, fish));
  }

  private aimAtOwn(now: number): hands.Aim | undefined {
    if (!hands.isPressing(this.hand, now)) this.touchedOwn = undefined;
    const fish = this.touchedOwn === undefined ? undefined : quarryOf(this.touchedOwn);
    const at = fish && this.sea.place(fish);
    return at && { at, fish };
  }

  private readonly isRefused = (id: string): boolean =>
    hands.isRefused(this.hand, quarryOf(id), this.room.host.time.now());

  private async send(
    shot: { readonly [field: string]: string | number },
    target: hands.Quarry | undefined,
  ): Promise<void> {
    const { port, host } = this.room;
    try {
      const reply = await port.request(21, 8, shot);
      const isGone = reply.messages.some(({ body }) => body._marlTargetGone);
      if (target && isGone) hands.refuse(this.hand, target, host.time.now());
      if (reply.messages.some(({ body }) => body._marlTooEarly)) hands.fireAgain(this.hand);
      port.deliver(reply);
    } catch (error) {
      this.stop();
      throw error;
    }
  }
}

/** The hand needn't know its kind: only automatic fire looks for more, and that has a list of them. */
const quarryOf = (id: string): hands.Quarry => ({ id, kind: '' });
