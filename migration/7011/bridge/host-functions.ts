/*
 * Plays the part of the page that the game expects around it. The game's calls by name are
 * ignored, refused with a message, turned into intents, or answered from fixed records through
 * callbacks. placeHostFunctions puts all of these on the window, while placeAnswers also serves
 * alone with records made elsewhere. Payloads of the game's requests are turned into plain fields
 * here, too.
 */
import type { Mirror7011BridgeInit } from '../../../v2/src/mirror7011/bridge/init';
import { isRecord, type Fields } from '../../../v2/src/primitives';
import type { Post } from '../page/port';

/**
 * These do nothing, but are there so that a call by name finds a function.
 */
const IGNORED = [
  'notifyGameLoadingStarted',
  'sendGameState',
  'resetWebErrors',
  'disableDrawer',
  'writeLog',
  'setHtmlBodyGameState',
  'setElementDisplayById',
  'toggleElementStyle',
  'updateHtmlCredit',
  'updateHtmlPlayerWin',
  'updateWebAutoTimesSpan',
  'updateMobileAutoTimesSpan',
  'updateSpinNumber',
];
/**
 * Each of these emits a rejection that names it, so "openFrame" gives the action "openFrame". The
 * caller gets nothing back, not even from "getPlayerCredit".
 */
const REFUSED = [
  'openFrame',
  'gotoReport',
  'gotoAchievement',
  'showTransferAmountPanel',
  'showAmountTransferCompleted',
  'getPlayerCredit',
];

/** What the game asks the page around it, by the names of its questions. */
export const answersFor = (
  { playerId, displayName }: Pick<Mirror7011BridgeInit, 'playerId' | 'displayName'>,
  page: Window,
): Readonly<Record<string, Fields>> => ({
  initTicket: {
    gameType: 7011,
    machineType: 7011,
    gameUid: String(playerId),
    gsInfo: 'bridge_0',
    gamePass: '',
    sessionID: ['', '', '', '', ''],
    zone: 'v2',
    useSSL: false,
    isRecovery: false,
  },
  userInfo: {
    uid: String(playerId),
    userName: displayName,
    currency: 'COIN',
    currencySystemName: 'COIN',
    currencySymbol: '',
    userDomain: page.location.hostname,
    decimalPoint: 3,
    lang: 'cn',
    timeZone: 8,
    useDollarSign: false,
    isShowAutoPlay: true,
  },
  servInfo: { gameHost: new URL('.', page.location.href).href },
  gameData: {
    isAPP: false,
    isShowGoHome: true,
    showHelpOnRValueSection: false,
    isShowPlayerReport: false,
    isShowReturnLobby: true,
    isShowGameHelp: true,
  },
  getUIVersion: { gameVersion: 'e660711' },
});

/** The game asks by functions of the page, and is told soon after by the functions that it has put into "fnDict". */
export function placeAnswers(page: Window, answers: Readonly<Record<string, Fields>>): void {
  // The game puts its callbacks into this same object after it's placed, so it must stay the one
  // that the answers read.
  const callbacks: Fields = {};
  const answer = (name: string, record: Fields) => () =>
    queueMicrotask(() => {
      // Looked up only when the answer is due, after the asking code has finished. A callback put
      // in right after the question is therefore still found; without one the answer is dropped
      // silently.
      const callback = callbacks[name];
      if (typeof callback === 'function') callback(record);
    });
  const functions = Object.entries(answers).map(([name, record]) => [name, answer(name, record)]);
  Object.assign(page, { fnDict: callbacks, ...Object.fromEntries(functions) });
}

/** Puts the functions on the page that the game calls by name. */
export function placeHostFunctions(page: Window, init: Mirror7011BridgeInit, emit: Post): void {
  const { roomId, epoch } = init;
  placeAnswers(page, answersFor(init, page));
  const refuse = (action: string) => () =>
    emit({ type: 'mirror7011.bridge.rejected', code: 'MIRROR7011_UNSUPPORTED_HOST_ACTION', action });
  Object.assign(page, {
    ...Object.fromEntries(IGNORED.map((name) => [name, () => {}])),
    ...Object.fromEntries(REFUSED.map((name) => [name, refuse(name)])),
    updateTicket: () => emit({ type: 'mirror7011.reconnect-intent', roomId, epoch }),
    gotoGameHall: () => emit({ type: 'mirror7011.leave-intent', roomId, epoch }),
    notifyGameReady: () => emit({ type: 'mirror7011.bridge.ready', protocol: 1, roomId, epoch }),
    notifyGameResourcePhaseReady: (phase: unknown) => emit({ type: 'mirror7011.resources.ready', phase }),
    showErrorMsgByCode: (code: unknown) => emit({ type: 'mirror7011.original.error', code: String(code) }),
  });
}

/** The members of the game's own request, without what it may have of a login. */
export function payloadOf(payload: unknown): Fields {
  const { getKeysArray, get } =
    isRecord(payload) || typeof payload === 'object' ? (payload as Partial<GamePayload>) : {};
  // A payload without both methods, such as a plain object, gives no fields at all.
  if (!getKeysArray || !get) return {};
  // The methods were taken off the payload, so "call" gives them back their "this". The pattern
  // drops whole names only: "sessionID" and "sessionID2" go, while "token" stays and makes the
  // controller refuse the request.
  const names = getKeysArray.call(payload).filter((name) => !/^(?:password|gamePass|sessionID\d?)$/.test(name));
  return Object.fromEntries(names.map((name) => [name, get.call(payload, name)]));
}

interface GamePayload {
  getKeysArray(): string[];
  get(name: string): unknown;
}
