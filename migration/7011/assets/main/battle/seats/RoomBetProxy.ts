import { DataEvent } from '../../framework/events';
import { BaseProxy, notify } from '../../framework/mvc';
import type { SCRoomLoginProtocolData } from '../../protocol/messages';
import { tables } from '../../tables/TableProxy';
import { getBarrelLevel, getBetCentArray } from './bets';
import { rememberBets, rememberedBets } from './remembered-bets';

/** The bets that the room allows, and which of them the player has chosen. */
export class RoomBetProxy extends BaseProxy {
  static override readonly NAME = 'RoomBetProxy';

  steps: readonly number[] = [];
  private roomType = 0;
  /** The player's choice in each type of room, which he finds again on his next visit. */
  private chosen = new Map<number, number>();

  setRoom({ iMinBet, iMaxBet, iRoomType }: SCRoomLoginProtocolData): void {
    this.steps = getBetCentArray(iMinBet, iMaxBet);
    this.roomType = iRoomType;
    this.chosen = new Map([...rememberedBets(), ...this.chosen]);
  }

  /** 0 is the lowest bet. */
  getBetIndex(): number {
    const first = tables().getBattleTableData(this.roomType)?.defaultBetCentIndex ?? 0;
    return Math.min(this.chosen.get(this.roomType) ?? first, this.getBetMaxIndex());
  }

  setBetIndex(index: number): void {
    this.chosen.set(this.roomType, index);
    rememberBets(this.roomType, this.chosen);
    notify(DataEvent.ON_ROOM_BET_CHANGED, index);
  }

  getBetMaxIndex(): number {
    return this.steps.length - 1;
  }

  /** To the next higher or lower bet, if there is one. */
  step(by: number): void {
    const index = this.getBetIndex() + by;
    if (index in this.steps) this.setBetIndex(index);
  }

  get bet(): number {
    return this.steps[this.getBetIndex()] ?? 0;
  }

  /** The level that a bet belongs to: each has a cannon of its own. */
  levelOf(bet: number): number {
    return this.steps.length ? getBarrelLevel(bet, this.steps, tables().getConfigTableData().betLevelDivide) : 0;
  }
}
