/* What the server or the page around the game could have said, by the number of its row in a table of such messages. */
import { SeatProxy } from '../battle/seats/SeatProxy';
import { ErrorMessageEvent, ServerErrorCodeErrorMessageEnum, TypeErrorMessageEnum } from '../errors/events';
import { MvcUtil, notify, type EventName } from '../framework/mvc';
import { WebProxy } from '../host/WebProxy';
import type { DrawerWebData } from '../host/records';
import { ClientTypeProtocolEnum } from '../protocol/commands';
import { CSRoomLogoutEnum } from '../protocol/events';
import type { GameServerMediator } from '../protocol/GameServerMediator';
import type { SCErrorCodeProtocolData, SCRoomLoginProtocolData } from '../protocol/messages';
import { ProtocolProxy } from '../protocol/ProtocolProxy';
import { CSRoomLogoutProtocolData } from '../protocol/requests';
import { tables } from '../tables/TableProxy';
import { ScoreFormat } from '../util/numbers';
import { numberOf, registerTools } from './ControlPanel';
import { playSync } from './mock-targets';

/**
 * Each completes the name of a table getter: 'Drawer' leads to getMockDrawerTableData.
 */
type Messages = 'Drawer' | 'SCBroadcast' | 'SCErrorCode' | 'SCJackpotBroadcast' | 'SCRoomLogin' | 'SCUserInfo';

/**
 * Gives undefined where the table has no such row. The type is only asserted, not checked, and a
 * row whose text isn't valid JSON throws.
 */
function messageOf<Type>(table: Messages, text: string): Type | undefined {
  const row = tables()[`getMock${table}TableData`](numberOf(text));
  return row ? (JSON.parse(row.text) as Type) : undefined;
}

/** Puts a message where the server's last one of its kind is kept. */
export const sends =
  (table: Messages, slot: 'scBroadcast' | 'scJackpotHitBroadcast' | 'scRoomLogin' | 'scUserInfo') =>
  (text: string): void => {
    // The four slots hold different types; never fits them all, so one function can fill whichever
    // is named.
    const message = messageOf<never>(table, text);
    // An unknown number leaves the slot with the message it had.
    if (message) ProtocolProxy.getInstance()[slot] = message;
  };

export const sendBroadcast = sends('SCBroadcast', 'scBroadcast');

/** The server puts out whoever can't pay any more: it is told that he goes. */
function sendErrorCode(text: string): void {
  const message = messageOf<SCErrorCodeProtocolData>('SCErrorCode', text);
  if (!message) return;
  // Shown for every code; only an insufficient balance goes on to the logout below.
  notify(ErrorMessageEvent.SHOW_ERROR, [TypeErrorMessageEnum.ServerErrorCode, message.iErrorCode]);
  if (message.iErrorCode !== ServerErrorCodeErrorMessageEnum.InsufficientBalance) return;
  const iPlayerID = SeatProxy.getInstance().selfPlayerID!;
  const logout = new CSRoomLogoutProtocolData({ type: CSRoomLogoutEnum.NORMAL, iPlayerID });
  const server = MvcUtil.retrieveMediator('GameServerMediator') as GameServerMediator | undefined;
  // Without a registered mediator the error is still shown, but no request goes out.
  server?.sendExtensionRequest(ClientTypeProtocolEnum.CSRoomLogout, logout);
}

/** How many broadcasts may wait, and which of them push others out. Other texts change nothing. */
function setBroadcastLimits(text: string): void {
  // '10,400' gives 10 and 400. A missing part or a word becomes NaN, whereas an empty part counts
  // as 0, so '10,' sets the second limit to 0.
  const [queueUpperLimit = NaN, multipleLowerLimit = NaN] = text.split(',').map(Number);
  // Comparisons with NaN are false, so one unreadable number keeps both limits as they were.
  if (queueUpperLimit >= 1 && multipleLowerLimit >= 0)
    Object.assign(tables().getBroadcastConfigTableData(), { queueUpperLimit, multipleLowerLimit });
}

/** The own player sits in every room that he comes to: where he sits now, or on the first seat. */
function sendRoomLogin(text: string): void {
  const login = messageOf<SCRoomLoginProtocolData>('SCRoomLogin', text);
  if (!login) return;
  const own = SeatProxy.getInstance().getSelfSeatData();
  // Without seat data he is put on seat 0, with no name and no credit.
  const { seatId = 0, playerName: uid = '', serverCreditCent: cb = 0 } = own ?? {};
  // The id comes from the protocol's store and not from the seat, so it is there even before he
  // has sat down.
  const seat = { id: ProtocolProxy.getInstance().selfPlayerID, uid, cb };
  // The room view is JSON inside a JSON message, hence a second parse here and a stringify below.
  const others = JSON.parse(login.sRoomView) as object;
  // The own seat is spread last and so replaces whoever the row has there. With the row's player
  // on seat 1 and the own one on seat 2, both stay.
  ProtocolProxy.getInstance().scRoomLogin = { ...login, sRoomView: JSON.stringify({ ...others, [seatId]: seat }) };
}

registerTools('A', {
  SendErrorControlPanel: {
    label: '送出Error(id)',
    begins: '1',
    run(text) {
      const row = tables().getMockErrorTableData(numberOf(text));
      // The row's text is itself the name of the notification, which is sent without a body.
      if (row) notify(row.text as EventName);
    },
  },
});

registerTools('B', {
  SendDecimalPointControlPanel: {
    label: '送出假DecimalPoint(count)',
    begins: '0',
    keepsText: true,
    run(text) {
      const decimalPoint = numberOf(text);
      const user = WebProxy.getInstance().userInfoWebData;
      if (user) Object.assign(user, { decimalPoint });
      // Set even when there is no user info yet, so the format changes in either case.
      ScoreFormat.decimalPoint = decimalPoint;
    },
  },
  SendDrawerControlPanel: {
    label: '送出假Drawer(id)',
    begins: '1',
    keepsText: true,
    run(text) {
      const entries = messageOf<readonly DrawerWebData[]>('Drawer', text);
      // An empty list is passed on too; only a missing row stops here.
      if (entries) WebProxy.getInstance().onSendDrawerData(entries);
    },
  },
  SendSCBroadcastControlPanel: {
    label: '送出假SCBroadcast(id)',
    begins: '1',
    keepsText: true,
    run: sendBroadcast,
  },
  SendSCErrorCodeControlPanel: { label: '送出假SCErrorCode(id)', begins: '1', run: sendErrorCode },
  SendSCMaintenanceControlPanel: {
    label: '送出重連線',
    keepsText: true,
    // Ignores the field's text; void drops the value of the assignment, since a tool returns
    // nothing.
    run: () => void (ProtocolProxy.getInstance().scMaintenanceAnnounce = true),
  },
  SendSCRoomLoginControlPanel: {
    label: '送出假SCRoomLogin(id)',
    begins: '1',
    run: sendRoomLogin,
  },
  SendSCSyncControlPanel: { label: '送出假SCSync(id)', begins: 'MockSCSync', run: playSync },
  SendSCUserInfoControlPanel: {
    label: '送出假SCUserInfo(id)',
    begins: '1',
    run(text) {
      const id = numberOf(text);
      // sends would pass over an unknown id in silence; this check is there to say so in the
      // console.
      if (!tables().getMockSCUserInfoTableData(id)) return console.log(`mock id ${id} not exist!!`);
      sends('SCUserInfo', 'scUserInfo')(text);
    },
  },
  SetBroadcastControlPanel: { label: '設定廣播(筆,倍)', begins: '10,400', run: setBroadcastLimits },
});
