import { FishingMoneyHud } from '../../../client/src/fishing/seats/FishingMoneyHud';
import type { MoneyPose } from '../../../client/src/fishing/seats/FishingMoneyLayout';
import type { SceneNode } from '../../../engine/index';
import type { BattleViewport } from '../../src/records/battle-viewport';
import { pym7001MoneyPose } from '../pym/Pym7001BottomHudLayout';
import { attempt } from '../main/attempt';
import type { PackPieces, WalletPanels } from './pack-pieces';
import { seatMoneyPose } from './SeatHudLayout';
import type { Table } from './table';

/** Every player's money: on the pack's own panels in a second-family room, on those of the first generation else. */
export class BattleMoney {
  private readonly wallets: WalletPanels | undefined;
  private readonly coins: FishingMoneyHud;

  constructor(parent: SceneNode, { PymMoneyHud }: PackPieces) {
    this.wallets = attempt(() => PymMoneyHud && new PymMoneyHud(parent));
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
      return { seat, userId, nickname: named ?? (userId === ownId ? nickname : `玩家 ${seat + 1}`), balance };
    });
    const own = { ownUserId: ownId, ownSeat };
    const atoms = seats.map(({ balance, ...seat }) => ({ ...seat, balanceAtoms: balance }));
    const coins = seats.map(({ balance, ...seat }) => ({ ...seat, coinBalance: Number(balance) }));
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

/** Where a seat's money panel stands, in the space of the view's root. */
export const moneyPose = (pack: number, displaySeat: number, own: boolean, viewport: BattleViewport): MoneyPose =>
  pack === 7001
    ? pym7001MoneyPose(displaySeat, own, viewport.safe, viewport)
    : seatMoneyPose(displaySeat, viewport.safe, viewport);
