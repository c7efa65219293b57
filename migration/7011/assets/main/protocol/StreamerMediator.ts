/*
 * Listens for wins being popped at a seat and, in a room marked `bStreamer`, reports the player's
 * own to the server. The report takes the usual way through `NEW_PROTOCOL` and the store, and a
 * second event tells the game of it.
 */
import { SeatEvent } from '../battle/seats/events';
import { RootMediator, type EventMap } from '../framework/mvc';
import { ClientTypeProtocolEnum } from './commands';
import { GameServerEvent, ProtocolEvent } from './events';
import { ProtocolProxy } from './ProtocolProxy';
import { CSAnimationCompleteProtocolData } from './requests';

/** In a room that is broadcast the server hears when the player has seen each of his wins. */
export class StreamerMediator extends RootMediator {
  static override readonly NAME = 'StreamerMediator';

  override registerNotification(): EventMap {
    return {
      [SeatEvent.POP_HOLD_WIN_CENT]: ([playerId, winCent, historyId]: readonly [number, number, string?]) => {
        const { scRoomLogin, selfPlayerID } = ProtocolProxy.getInstance();
        // Outside a room there is no `scRoomLogin`, so nothing is reported. A win without a
        // `historyId` is passed over as well.
        if (!scRoomLogin?.bStreamer || playerId !== selfPlayerID || !historyId) return;
        const report = new CSAnimationCompleteProtocolData({ historyId, winCent });
        this.sendNotification(ProtocolEvent.NEW_PROTOCOL, [ClientTypeProtocolEnum.CSAnimationComplete, report]);
        this.sendNotification(GameServerEvent.ON_SEND_STREAMER_HISTORY_DONE, { historyId, winCent });
      },
    };
  }
}
