/*
 * Turns the player's wishes, heard as `CSProtocolEvent`, into requests. Logins and logouts are
 * built here and raised as `NEW_PROTOCOL`, which `ProtocolMediator` hands to the store; shots and
 * hits are left to `sendFire` and `sendHit`. The player's seat has to be announced before the
 * first shot, since a shot needs it.
 */
import { SeatEvent } from '../battle/seats/events';
import type { SeatData } from '../battle/seats/SeatData';
import { RootMediator, type EventMap } from '../framework/mvc';
import { ClientTypeProtocolEnum } from './commands';
import { CSProtocolEvent, CSRoomLogoutEnum, ProtocolEvent, type CSRoomLogout } from './events';
import { ProtocolProxy } from './ProtocolProxy';
import { CSQuickRoomLoginProtocolData, CSRoomLogoutProtocolData, type CSProtocolData } from './requests';
import { sendFire, sendHit, type HitCSProtocolData } from './shots';

/** Makes requests of what the player wants. */
export class CSProtocolMediator extends RootMediator {
  static override readonly NAME = 'CSProtocolMediator';

  private seat: SeatData | undefined;

  override registerNotification(): EventMap {
    return {
      [SeatEvent.INIT_SELF_SEAT_DATA_DONE]: (seat: SeatData) => void (this.seat = seat),
      // Until the seat is known the shot is dropped, not held for later.
      [CSProtocolEvent.FIRE]: (rotation: number) => this.seat && sendFire(rotation, this.seat),
      [CSProtocolEvent.HIT]: (hit: HitCSProtocolData) => sendHit(hit),
      [CSProtocolEvent.LOGIN]: (iRoomType: number) =>
        this.send(ClientTypeProtocolEnum.CSQuickRoomLogin, new CSQuickRoomLoginProtocolData({ iRoomType })),
      [CSProtocolEvent.LOGOUT]: (type: CSRoomLogout = CSRoomLogoutEnum.NORMAL) => {
        // Before the server's login has given an id, the request carries 0. A logout raised
        // without a body counts as `NORMAL`.
        const iPlayerID = ProtocolProxy.getInstance().selfPlayerID ?? 0;
        this.send(ClientTypeProtocolEnum.CSRoomLogout, new CSRoomLogoutProtocolData({ iPlayerID, type }));
      },
    };
  }

  private send(id: number, request: CSProtocolData): void {
    this.sendNotification(ProtocolEvent.NEW_PROTOCOL, [id, request]);
  }
}
