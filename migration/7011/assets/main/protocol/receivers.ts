/*
 * Takes each message of the server to the store or to an error that is shown. A receiver reads its
 * data through messages, or parses the JSON entity itself, and assigns the result to a field of
 * ProtocolProxy. Reading comes before assigning, so a message that can't be read leaves its field
 * as it was. Where a message has several entries, they are assigned to the same field one by one,
 * in order.
 */
import type { GSXValues } from '../../../../shared/game-server';
import { isRecord, requireValue } from '../../../../../v2/src/primitives';
import { ErrorMessageEvent, TypeErrorMessageEnum } from '../errors/events';
import { notify } from '../framework/mvc';
import { JsonProxy } from './JsonProxy';
import { messages } from './messages';
import { ProtocolProxy, type SCBroadcastDataProtocolData, type SCFireProtocolData } from './ProtocolProxy';
import { readSyncs } from './sync';

/**
 * A function, so the instance is asked for when a message comes and not when the module loads.
 */
const store = () => ProtocolProxy.getInstance();
const own = <Message extends { readonly iPlayerID: number }>(message: Message) => ({
  ...message,
  isSelf: store().checkSelfPlayerID(message.iPlayerID),
});
/**
 * Unlike the fail that messages uses, this one only notifies and then returns, so a receiver goes
 * on after it.
 */
const fail = (kind: keyof typeof TypeErrorMessageEnum, ...what: unknown[]) =>
  notify(ErrorMessageEvent.SHOW_ERROR, [TypeErrorMessageEnum[kind], ...what]);

/** Entries come as JSON, with the time of the message. */
const entries = (data: GSXValues) => ({ entity: String(data.getUtfString('entity')), ts: Number(data.getLong('ts')) });

/** What becomes of each of the server's messages, by its command. */
export const receivers: Readonly<Record<string, (data: GSXValues) => void>> = {
  EV_SG_ERROR: (data) => fail('ServerErrorCode', messages.errorCode(data).iErrorCode),
  gameLoginReturn(data) {
    const login = messages.gameLogin(data);
    // A refused login is stored too, and before the error is told: whoever reads it must look at
    // data first.
    store().scGameLogin = login;
    if (!login.data) fail('GameLoginFail', login.code, login.message);
  },
  EV_SG_LOBBY_INFO: (data) => void (store().scLobbyInfo = messages.lobbyInfo(data)),
  EV_SG_USERINFO: (data) => void (store().scUserInfo = messages.userInfo(data)),
  EV_SG_QUICK_LOGIN(data) {
    const refusal = messages.quickRoomLoginFail(data);
    store().scQuickRoomLoginFail = refusal;
    fail('QuickRoomLoginFail', refusal.iErrorCode);
  },
  EV_SG_LOGIN(data) {
    const login = messages.roomLogin(data);
    // When the player isn't let in, the store keeps the room login it had.
    if (login) store().scRoomLogin = login;
    else fail('RoomLoginFail', 0);
  },
  EV_SG_LOGOUT: (data) => void (store().scRoomLogout = messages.roomLogout(data)),
  EV_SG_OTHERS_LOGIN: (data) => void (store().scPlayerRoomLogin = own(messages.playerRoomLogin(data))),
  EV_SG_OTHERS_LOGOUT: (data) => void (store().scPlayerRoomLogout = own(messages.playerRoomLogout(data))),
  EV_SG_TURN: (data) => void (store().scTurn = messages.turn(data)),
  EV_SG_AWARD(data) {
    const awards: unknown = JSON.parse(entries(data).entity);
    // The entity may be one award or a list of them; a single one is wrapped so that the loop
    // serves both.
    for (const award of Array.isArray(awards) ? awards : [awards])
      store().scBroadcast = award as SCBroadcastDataProtocolData;
  },
  EV_SG_FIRE(data) {
    // readFires checks the whole list before the first shot is stored, so one bad entry keeps back
    // all of them.
    for (const fire of readFires(data)) store().scFire = fire;
  },
  EV_SG_SYNC(data) {
    const { entity, ts } = entries(data);
    for (const sync of readSyncs(entity, ts, store().selfPlayerID)) store().scSync = sync;
  },
  changeBalance: (data) => void (store().scChangeBalance = messages.changeBalance(data)),
  IDLE_REMIND: () => fail('IdleRemind', 0),
  SC_ACCOUNT_STATUS: (data) => fail('AccountStatus', messages.accountStatus(data).status_code),
  maintenanceAnnounce: () => void (store().scMaintenanceAnnounce = true),
  EV_SG_A_DRAW: (data) => void (store().scAchievementDraw = messages.achievementDraw(data)),
  EV_SG_A_ERROR: (data) => void (store().scAchievementDrawError = messages.achievementDrawError(data)),
  EV_SG_TRANSFER_AMOUNT: (data) => void (store().scTransferAmount = messages.transferAmount(data)),
  BONUS_JACKPOT_POOL_BROADCAST: (data) => void (store().scJackpotPoolBroadcast = messages.jackpotPool(data)),
  BONUS_JACKPOT_HIT_BROADCAST: (data) => void (store().scJackpotHitBroadcast = messages.jackpotHit(data)),
  EV_SG_BONUS_JACKPOT_GET_RANKING_LIST: (data) => void (store().scJackpotRankList = messages.jackpotRanks(data)),
};

function readFires(data: GSXValues): SCFireProtocolData[] {
  const { entity, ts } = entries(data);
  const fires: unknown = JSON.parse(entity);
  requireValue(Array.isArray(fires), 'FIRE_ENTRIES');
  return fires.map((fire: unknown) => {
    // The player's number must be there, because own compares it to tell whose shot it is.
    requireValue(isRecord(fire) && Number.isSafeInteger(fire.iPlayerID), 'FIRE_ENTRY');
    const extra = fire.sExtraData;
    // Text is expanded by JsonProxy, an object is taken as it is, and null or a missing value
    // becomes an empty object.
    const sExtraData = typeof extra === 'string' ? JsonProxy.getInstance().toAbbrJsonObject(extra) : (extra ?? {});
    // The order matters: an entry's own ts wins over the message's, while the converted sExtraData
    // replaces the raw one.
    return own({ ts, ...fire, sExtraData } as unknown as SCFireProtocolData);
  });
}
