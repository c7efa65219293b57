/*
 * Brings the hosted game into a room without a login of its own. enterRoom writes the player's
 * identity, ratio and balance straight into the model and setting, then hands the rest to show as
 * numbered pushes, the same way later messages reach the game. The weapon and fish tables go ahead
 * of the gui's and bullets' init, and the state of the room follows it. openView is separate and
 * only clears the lobby, exchange panel and loading display away.
 */
import { pelkoDisplayBalance, wdBankText, type WdExchangeView } from '../../../../src/vosk/bridge';
import { pelkoSourceSeats } from '../../../../src/vosk/bridge/pelko-members';
import type { VoskBridgeInit } from '../../../../src/vosk/records';
import { CALM_ROOM } from '../../../../src/vosk/room-state';
import { COINS_PER_POINT } from '../../syncs/exchange/show-bank';
import type { PelkoPush } from '../PelkoDriver';
import type { HostedRoom } from './HostedRoom';

const PLAIN_RATIO = '1:1';
const NO_PROPS = { 1: 0, 2: 0, 3: 0 };

/** Tells the game who plays and in what room, as it would have learnt on logging in. */
export function enterRoom(room: HostedRoom, init: VoskBridgeInit, show: (push: PelkoPush) => void): void {
  const { model, main, own, setting } = room;
  const { weapons, fish } = init.settings;
  const exchange = init.wdExchange as WdExchangeView | undefined;
  const ratio = exchange?.ratio ?? PLAIN_RATIO;
  const credit = pelkoDisplayBalance(own.balance);
  model._uid = own.visualId;
  model._loginName = own.displayName;
  model._hallID = 'v2';
  model._autoCreditExchange = model._noExchange = false;
  model._base = model._betBase = model._defaultBase = ratio;
  // Looked up by the ratio's text, so a ratio that the table lacks would leave this undefined. For
  // 1:5 it is 0.2.
  model._exchangeRatio = COINS_PER_POINT[ratio]!;
  // With an exchange, the balance is what lies in the bank, while Credit below stays what the
  // member has at the seat.
  model._balance = exchange ? Number(wdBankText(exchange.bank)) : credit;
  model._defualtGunValue = room.costOf(own.weaponLevel);
  Object.assign(setting, { UserID: own.visualId, Credit: credit, Balance: model._balance });

  const guns = weapons.map(({ level, cost, speed, powerup = 1 }) => [level, { s: cost, sp: speed, pur: powerup }]);
  show({ opcode: 3, payload: Object.fromEntries(guns) });
  // A fish's type is its place in the list of speeds, so the order of that list matters.
  show({ opcode: 4, payload: Object.fromEntries(fish.speeds.map((speed, type) => [type, { s: speed }])) });
  model._aryScorePool = weapons.map(({ cost }) => [cost]);
  main._guiSystem.init();
  main._bulletSystem.init();

  show({ opcode: 2, payload: { r: ratio } });
  show({ opcode: 5, payload: pelkoSourceSeats(init.members) });
  // The snapshot's status goes before the one in init, and a room with neither is calm. The spread
  // hands over a copy, so the source stays untouched.
  show({ opcode: 18, payload: { ...(init.snapshot?.roomStatus ?? init.roomStatus ?? CALM_ROOM) } });
  show({ opcode: 17, payload: { pl: init.props ?? NO_PROPS } });
  // Sent after the seats, and for each member, since the seats are told separately from what their
  // players have.
  for (const { seat, balance } of init.members) {
    show({ opcode: 9, payload: { s: seat, p: pelkoDisplayBalance(balance) } });
  }
}

/** Takes away what the game shows until its player has chosen a room. */
export function openView({ main }: HostedRoom): void {
  const { _guiSystem: gui, _loadingProgress: loading } = main;
  gui.removeLobby?.();
  gui._creditExchange?.hide?.();
  gui._firstOpen = true;
  gui.showOpenAnimation?.();
  loading?.remove();
}
