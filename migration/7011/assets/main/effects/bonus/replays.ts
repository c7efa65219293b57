import type { Node } from '../../../../../../hosted/engine';
import { PoolComponent } from '../../battle/entities/ObjectPool';
import type { SeatData } from '../../battle/seats/SeatData';
import { SeatProxy } from '../../battle/seats/SeatProxy';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { ProtocolEvent } from '../../protocol/events';
import { tables } from '../../tables/TableProxy';
import { BroadcastEvent, MedalEvent, type MedalFXData } from '../events';
import { releaseWin } from '../held-wins';
import { replayOf, type BonusData } from './boards';

/** Medals that replay a board, by their nodes. */
const playing = new Map<Node, MedalFXData>();

const medalOf = (node: Node) => node.getComponent<PoolComponent<MedalFXData>>(PoolComponent)?.data;
const isPlayingOf = (playerId: number) => Array.from(playing.values()).some((medal) => medal.playerId === playerId);

/** What others win on boards is replayed as medals: at each seat one after the other. */
export const replays = {
  isPlaying: (): boolean => playing.size > 0,

  checkAndPlay(seat: SeatData): void {
    if (isPlayingOf(seat.playerId)) return;
    const board = seat.popBonusQueue<BonusData>();
    seat.setInBonus(board !== undefined);
    if (!board) return;
    const medal = replayOf(board);
    if (medal) notify(MedalEvent.PLAY, medal);
    // One that can't be shown holds up none of the next.
    if (isPlayingOf(seat.playerId)) return;
    releaseWin(board.syncData);
    replays.checkAndPlay(seat);
  },
};

export class BonusMedalMediator extends RootMediator {
  static override readonly NAME = 'BonusMedalMediator';

  override registerNotification(): EventMap {
    return {
      // Medals of the last room have gone with it.
      [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: () => playing.clear(),
      [MedalEvent.ON_PLAY_START]: (node: Node) => {
        const medal = medalOf(node);
        if (medal && tables().getMedalTableData(medal.tableEntityID)?.isBonus) playing.set(node, medal);
      },
      [MedalEvent.ON_PLAY_DONE]: (node: Node) => {
        const medal = playing.get(node);
        if (!playing.delete(node) || !medal) return;
        releaseWin(medal.scSync);
        const seat = SeatProxy.getInstance().getSeatDataByPlayerId(medal.playerId);
        if (seat && !seat.isSelf) replays.checkAndPlay(seat);
        notify(BroadcastEvent.CHECK_AND_PLAY);
      },
    };
  }
}
