/*
 * Feeds two money displays from one table and lets only one of them show seats at a time. Pack 0
 * goes to the first-generation coins, any other pack to the pack's wallets. Viewport and ticks go
 * to both, so either is ready when the room changes.
 */
import { FishingMoneyHud } from '../../../client/src/fishing/seats/FishingMoneyHud';
import type { SceneNode } from '../../../engine/index';
import type { BattleViewport } from '../../src/records/battle-viewport';
import { attempt } from '../battle-base/attempt';
import { seatMoneyPose } from '../battle-base/SeatHudLayout';
import { PymMoneyHud } from '../pym/money';
import type { Table } from './table';
import { TEXTS } from './texts';

/** Every player's money: on the pack's own panels in a second-family room, on those of the first generation else. */
export class BattleMoney {
  /**
   * Undefined if the panels could not be made; the coins work without them.
   */
  private readonly wallets: PymMoneyHud | undefined;
  private readonly coins: FishingMoneyHud;

  constructor(parent: SceneNode) {
    this.wallets = attempt(() => new PymMoneyHud(parent));
    this.coins = new FishingMoneyHud(parent, { coinsOnly: true, pose: seatMoneyPose });
  }

  setPack(pack: number): void {
    attempt(() => this.wallets?.setPack(pack));
  }

  setViewport(viewport: BattleViewport): void {
    attempt(() => this.wallets?.setViewport(viewport.safe, viewport));
    this.coins.setViewport(viewport.safe, viewport);
  }

  /** `nickname`: the player's own, for a room that doesn't send it. */
  update({ pack, room, ownId, ownSeat }: Table, nickname: string): void {
    const seats = (room?.members ?? []).map(({ seat, userId, nickname: named, balance }) => {
      // A name that was sent wins, even an empty one. Without one the own seat takes the given
      // nickname and another seat its number counted from 1, so seat 0 becomes player 1.
      return { seat, userId, nickname: named ?? (userId === ownId ? nickname : TEXTS.player(seat + 1)), balance };
    });
    const own = { ownUserId: ownId, ownSeat };
    // The wallets get the balance as it came, the coins get it as a plain number.
    const atoms = seats.map(({ balance, ...seat }) => ({ ...seat, balanceAtoms: balance }));
    const coins = seats.map(({ balance, ...seat }) => ({ ...seat, coinBalance: Number(balance) }));
    // The display that isn't in use is given undefined rather than being skipped, or it would go
    // on showing the seats of the previous room.
    attempt(() => this.wallets?.update(pack ? { ...own, seats: atoms } : undefined));
    this.coins.update(pack ? undefined : { ...own, seats: coins });
  }

  tick(now: number): void {
    this.coins.tick(now);
    attempt(() => this.wallets?.tick(now));
  }

  clear(): void {
    attempt(() => this.wallets?.update());
    this.coins.update();
  }

  evidence(): unknown {
    return attempt(() => this.wallets?.evidence());
  }
}
