/*
 * Shows a wallet for each seat of the latest input. The pack, the viewport and the input arrive
 * separately and in any order, and each is kept and followed by the same refresh, which does
 * nothing but hide the root until there is both a pack and an input. A refresh reuses the panel of
 * a seat that is still taken and disposes of the others.
 */
import { FishingPerspective } from '../../../../client/src/room/FishingPerspective';
import { SceneNode } from '../../../../engine/index';
import { isUnitText } from '../../../src/numeric/money';
import { isInteger, requireValue } from '../../../src/primitives';
import type { BattleViewport } from '../../../src/records/battle-viewport';
import type { Rect } from '../../../src/records/geometry';
import { DESIGN_AREA } from '../../battle-base/BattleLayout';
import { formatPymCredits, type MoneyUnits } from '../PymCurrency';
import { nativePort, type PymMoneyPort } from './money-port';
import { walletPose } from './wallet-pose';
import { WalletPanel } from './WalletPanel';

export interface PymMoneyInput {
  ownUserId: string;
  /** World seat. */
  ownSeat: number;
  seats: readonly PymMoneySeat[];
}

export interface PymMoneySeat {
  /** World seat. */
  seat: number;
  userId: string;
  nickname?: string;
  balanceAtoms: string | MoneyUnits;
}

/** Every player's balance, exactly as the room has told it. */
export class PymMoneyHud {
  private readonly root = new SceneNode('PymMoneyHud');
  /** By display seat. */
  private readonly panels = new Map<number, WalletPanel>();
  private pack = 0;
  private safe: Rect = DESIGN_AREA;
  private viewport: BattleViewport | undefined;
  private input: PymMoneyInput | undefined;

  constructor(
    parent: SceneNode,
    private readonly port: PymMoneyPort = nativePort,
  ) {
    // The wallets are only looked at, so they take no presses.
    this.root.input = 'off';
    this.root.visible = false;
    parent.add(this.root);
  }

  /** 0 outside of the second family. */
  setPack(pack: number): void {
    if (pack === this.pack) return;
    this.pack = pack;
    // All panels go, even for seats that stay taken, so that refresh builds them anew for the new
    // pack.
    this.keepOnly(new Set());
    this.refresh();
  }

  setViewport(safe: Rect, viewport: BattleViewport): void {
    // A copy, so that later changes to the caller's rectangle don't move the wallets unnoticed.
    this.safe = { ...safe };
    this.viewport = viewport;
    this.refresh();
  }

  /** Without an input the panels hide. */
  update(input?: PymMoneyInput): void {
    this.input = input;
    this.refresh();
  }

  tick(_now: number): void {}

  evidence() {
    return Array.from(this.panels, ([displaySeat, { value }]) => ({ displaySeat, value }));
  }

  dispose(): void {
    this.root.destroy();
    this.panels.clear();
  }

  private refresh(): void {
    const { root, pack, input, safe, viewport } = this;
    root.visible = pack > 0 && input !== undefined;
    // Leaves the panels as they are, hidden with their root, for the next input to reuse.
    if (!pack || !input) return;
    const { displaySeat } = new FishingPerspective(input.ownSeat);
    const seats = new Set<number>();
    for (const row of input.seats) {
      // Panels are kept by display seat: seen from world seat 2, that seat has display seat 1. If
      // the own seat changes, a panel can pass to another player, so place, name and value are all
      // set every time.
      const seat = displaySeat(row.seat);
      const own = row.userId === input.ownUserId;
      const panel = this.panelAt(seat);
      seats.add(seat);
      panel.place(walletPose(pack, seat, own, safe, viewport));
      panel.setName(row.nickname || (own ? '自己' : '玩家'));
      panel.setValue(pack, formatPymCredits(moneyUnits(row.balanceAtoms)));
    }
    this.keepOnly(seats);
  }

  private panelAt(seat: number): WalletPanel {
    const panel = this.panels.get(seat) ?? new WalletPanel(this.root, this.port);
    this.panels.set(seat, panel);
    return panel;
  }

  private keepOnly(seats: ReadonlySet<number>): void {
    for (const [seat, panel] of this.panels) {
      if (seats.has(seat)) continue;
      panel.dispose();
      // A Map can lose the current entry while it is being walked through.
      this.panels.delete(seat);
    }
  }
}

function moneyUnits(balance: PymMoneySeat['balanceAtoms']): MoneyUnits {
  const units = isUnitText(balance) ? Number(balance) : balance;
  // Text and numbers meet the same check: '12500' becomes 12500 and passes, while 0.5 throws
  // before it can be formatted.
  requireValue(isInteger(units), 'PYM_MONEY_AMOUNT_INVALID');
  return units;
}
