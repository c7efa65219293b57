/*
 * Turns the fish of a haul into coins that fly to the winner's purse, and the player's own total
 * into a stack beside his seat. `caught` makes one payment for each fish, and `pay` can also be
 * called by itself for a single reward. The pictures of a payment load asynchronously, then run on
 * the room's time, and `arrive` is set off when coins are collected. The stack is placed anew on
 * each layout and state, since the seats around it may change.
 */
import type { Point, Rect } from '../../../../../engine/index';
import { SOUND_NAMES } from '../../../../src/mirror-marl/art/sounds';
import { FREEZE_FISH } from '../../../../src/mirror-marl/specials';
import { isWeaponSymbol } from '../../../../src/mirror-marl/weapons';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import { prepareMarlCatchCoins, type MarlCatchCoins } from '../../features/coins/MarlCatchCoins';
import { prepareMarlSeatCoinStack, type MarlSeatCoinStack } from '../../features/coins/MarlSeatCoinStack';
import { MarlCoinParticles } from '../../particles/coins';
import type { Haul, MarlPart } from '../MarlPart';
import type { MarlTable } from '../MarlTable';
import { isRightSeat } from '../seats/docks';

export interface Payment {
  readonly symbolId: number;
  readonly units: UnitText;
  /** The display id of whoever wins it. */
  readonly uid: string;
  readonly isOwn: boolean;
  readonly position: Point;
  readonly at: ServerMs;
  readonly captured?: boolean;
  readonly forceMulti?: number;
}

/** What a catch pays: coins that fly into the winner's purse, and stacks of them beside the player's own seat. */
export class Coins implements MarlPart {
  /** Whether a player's catches pay more at that time. */
  profitLogo?: (uid: string, at: ServerMs) => boolean;
  private safe: Rect = { x: 0, y: 0, width: 1280, height: 720 };

  private constructor(
    private readonly room: MarlTable,
    private readonly coins: MarlCatchCoins,
    private readonly stack: MarlSeatCoinStack,
    private readonly spray: MarlCoinParticles | undefined,
  ) {}

  static async build(room: MarlTable): Promise<Coins> {
    const { art, layers, game } = room;
    // Loaded side by side before the part exists, so its methods never meet a missing coin or
    // stack picture. Only the spray may be undefined, for a game that has none.
    const [coins, makeStack, spray] = await Promise.all([
      prepareMarlCatchCoins(art, game.coins),
      prepareMarlSeatCoinStack(art, game.coins.stack),
      game.coins.sprays ? art.coinParticles() : undefined,
    ]);
    return new Coins(room, coins, makeStack(layers.hud), spray && new MarlCoinParticles(spray));
  }

  /**
   * Two own fish of 300 and 200 units give two flights of coins but one stack of 500. A reward
   * from a fish that lives on sends coins and adds nothing to the stack. What a wheel still has to
   * decide is left out here entirely.
   */
  caught({ fish, player, isOwn, at, captured, paysLater, body }: Haul): void {
    if (paysLater) return;
    let own = 0n;
    for (const { symbolId, units, pose, forceMulti } of fish) {
      this.pay({ symbolId, units, uid: String(body.uid), isOwn, position: pose, at, captured, forceMulti });
      if (isOwn && captured) own += BigInt(units);
    }
    // Falls back on the player's current power if no bet is known for him.
    const stake = player && this.room.bets.of(player.displayId);
    if (own > 0n) this.stack.show(String(own), stake ?? this.room.bets.power, at);
  }

  pay(payment: Payment): void {
    const { symbolId, units, uid, isOwn, position, at, captured = true, forceMulti = 1 } = payment;
    const { room, coins } = this;
    // Nothing to pay means no sound and no picture. Amounts are whole numbers in text, compared as
    // BigInt so that large ones stay exact.
    if (BigInt(units) <= 0n) return;
    if (isOwn) room.sounds.effect(SOUND_NAMES.coins);
    // Remembers the session that sits there now, as the purse is looked up again while the coins
    // are under way.
    const winner = room.seats.stationOf(uid)?.player?.sessionId;
    const hasLogo = symbolId !== FREEZE_FISH && !isWeaponSymbol(symbolId);
    const actions = {
      position: { x: position.x, y: position.y },
      scale: room.world.scale,
      // Another player may sit there by then.
      walletAt: () => (room.seats.stationOf(uid)?.player?.sessionId === winner ? room.seats.walletAt(uid) : undefined),
      captured,
      forceMulti,
      profitLogo: hasLogo && (this.profitLogo?.(uid, at) ?? false),
      // Counted from the time of the payment, not from when the pictures were loaded: paid at
      // 10000 with a duration of 900, the coins arrive at 10900.
      onCollect: (duration: number) => this.arrive(uid, at + duration),
    };
    // Loading may outlast the room, in which case `soon` drops the reward. Otherwise it is shown
    // with its age counted from `at`, and `collect` runs when its time is up.
    void room.soon(coins.create(symbolId, units, isOwn, actions), (reward) => {
      if (reward.critical) room.sounds.effect(SOUND_NAMES.critical);
      room.layers.effects.add(reward.node);
      room.showFor(
        reward.node,
        at,
        reward.expiry,
        (age) => reward.draw(age),
        () => reward.collect(),
      );
    });
  }

  /**
   * The seat's extras are told even if the game has no spray. The burst also needs a purse to
   * appear at, and is skipped if the winner no longer has one.
   */
  private arrive(uid: string, at: ServerMs): void {
    const { room, spray } = this;
    room.seats.extrasOf(uid)?.arrive?.(at);
    const wallet = room.seats.walletAt(uid);
    if (!spray || !wallet) return;
    const burst = spray.burst();
    room.layers.effects.add(burst.node).at(wallet.x, wallet.y).scale(room.world.scale);
    room.showFor(burst.node, at, burst.expiry, (age) => void burst.draw(age));
  }

  layout(safe: Rect): void {
    this.safe = safe;
    this.placeStack();
  }

  /** The player's purse makes way for others who come and go. */
  follow(): void {
    this.placeStack();
  }

  private placeStack(): void {
    const { seats, world, ownSeat, edges } = this.room;
    // Judged by where the seat is displayed, which may differ from its number in the room. The
    // side decides which row of buttons the stack has to clear.
    const isRight = isRightSeat(world.displaySeat(ownSeat));
    const buttons = isRight ? edges.right : edges.left;
    this.stack.place(this.safe, { isRight, buttons, floor: seats.ownTop });
  }

  draw(at: ServerMs): void {
    this.stack.draw(at);
  }

  dispose(): void {
    this.stack.dispose();
  }
}
