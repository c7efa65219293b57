/*
 * Asks the server for the jackpot ranking, keeps the last answer and passes it to the layer.
 * Requests go out when the proxy begins and when the board is opened, but at most once in five
 * seconds. The answer arrives through the mediator, has its times turned into dates, is stored,
 * and is drawn if a layer is set.
 */
import { whileInBattle } from '../../battle/BattleProxy';
import { LayeredProxy } from '../../battle/LayeredProxy';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { ClientTypeProtocolEnum } from '../../protocol/commands';
import { ProtocolEvent } from '../../protocol/events';
import type { JackpotRank, SCJackpotRankListProtocolData } from '../../protocol/messages';
import { CSGetJackpotRankListProtocolData } from '../../protocol/requests';
import { JackpotRankEvent } from './events';

/** Milliseconds. */
const REQUEST_THROTTLE_TIME = 5000;

/** When it was won is written as month and day. */
export interface RankRow extends Omit<JackpotRank, 'hitTime'> {
  readonly hitTime: string;
}
export interface RankList {
  readonly dateSortedRanks: readonly RankRow[];
  readonly winnerTop3: readonly JackpotRank[];
}

export interface IJackpotRankLayer {
  readonly isListOpen: boolean;
  updateData(list: RankList): void;
  showJackpotRank(): void;
  hideJackpotRank(): void;
}

const dateOf = (time: number) => {
  const date = new Date(time);
  // Months count from 0 in Date, hence the 1: the seventh of March gives 3/7, in the player's own
  // time zone.
  return `${date.getMonth() + 1}/${date.getDate()}`;
};

/** Who has won a jackpot lately. */
export class JackpotRankProxy extends LayeredProxy<IJackpotRankLayer> {
  static override readonly NAME = 'JackpotRankProxy';

  private list: RankList | undefined;
  /**
   * Lets the first request through whatever the clock says, even at 0.
   */
  private lastRequestTime = -Infinity;

  protected override begin(): void {
    this.getList();
  }

  protected override end(): void {
    this.layer?.hideJackpotRank();
  }

  getList(now = performance.now()): void {
    // A call that comes too early is dropped, not postponed. One after exactly 5000 ms passes.
    if (now - this.lastRequestTime < REQUEST_THROTTLE_TIME) return;
    this.lastRequestTime = now;
    const request = new CSGetJackpotRankListProtocolData({ type: 'CURRENCY' });
    notify(ProtocolEvent.NEW_PROTOCOL, [ClientTypeProtocolEnum.CS_GET_JACKPOT_RANKING_LIST, request]);
  }

  getJackpotRankListData(): RankList | undefined {
    return this.list;
  }

  onSCJackpotRankListDone(reply: SCJackpotRankListProtocolData | undefined): void {
    // A reply without a list leaves the stored one and the board as they are.
    if (!reply?.dateSortedRanks) return;
    // Copies each row, so the reply keeps its numeric times; winnerTop3 is passed on unchanged.
    const dateSortedRanks = reply.dateSortedRanks.map((rank) => ({ ...rank, hitTime: dateOf(rank.hitTime) }));
    this.list = { dateSortedRanks, winnerTop3: reply.winnerTop3 };
    this.layer?.updateData(this.list);
  }

  /** What is known is shown at once, and what is new as soon as it comes. */
  showJackpotRank(): void {
    if (!this.activity || !this.layer) return;
    if (this.list) this.layer.updateData(this.list);
    this.layer.showJackpotRank();
    // Still throttled: when the board is reopened within five seconds, only the stored list is
    // seen.
    this.getList();
  }
}

export class JackpotRankMediator extends RootMediator {
  static override readonly NAME = 'JackpotRankMediator';

  override registerNotification(): EventMap {
    const ranks = () => JackpotRankProxy.getInstance();
    return {
      ...whileInBattle(ranks),
      [ProtocolEvent.ON_SET_SC_GET_JACKPOT_RANKING_LIST_DONE]: (reply: SCJackpotRankListProtocolData) =>
        ranks().onSCJackpotRankListDone(reply),
      [JackpotRankEvent.SHOW_JACKPOT_RANK]: () => ranks().showJackpotRank(),
    };
  }
}
