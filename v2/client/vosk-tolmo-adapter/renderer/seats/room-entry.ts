/*
 * Leads the hosted game into the room in a fixed order. The player's data and seat come first,
 * then the lobby steps of game 14003, the rules for weapons and fish, and the entry message. Only
 * after that is the lobby put away and the room marked as entered.
 */
import { displayBalance } from '../../../../src/vosk/bridge';
import type { VoskBridgeInit } from '../../../../src/vosk/records';
import { sourceRoomEntry, VOSK_DISPLAY_RATIO } from '../../entry/room-entry';
import type { PlayerInfo } from '../../hosted/game';
import type { HostedRoom } from '../room/HostedRoom';

/** Brings the game from its start into the room, with the messages that its own server would have sent. */
export function enterRoom(room: HostedRoom, init: VoskBridgeInit): void {
  const { game, main } = room;
  Object.assign(room.info, playerInfo(init));
  // Game 14003 keeps the own seat on its model, the others on the player info.
  (game === 14003 ? room.model : room.info).customSeatID = init.ownSeat;
  if (game === 14003) room.model.isAutoExchange = false;
  // The panel would ask the platform for missions.
  if (main.achievementMsg) main.achievementMsg.platformRequestCheck = () => ['none', -1];
  if (game === 14003) {
    room.script<{ roomID: number }>('GameConfig').roomID = 1;
    main.onEnterGame?.();
    main.fishGameLobby?.playShowAnim();
  }
  tellRules(room, init);
  if (game === 38001) {
    const ui = room.manager('UIManager');
    ui.hideCreditExchangeUI?.();
    ui.hideCashOutUI?.();
  }
  main._onEnterRoom(sourceRoomEntry(init));
  main.hideBgMask?.();
  if (main.lobbyUI?.node) main.lobbyUI.node.active = false;
  if (game === 14003) main.fishGameLobby?.onEnterRoom();
  main.isEnterRoom = true;
}

function playerInfo({ members, ownSeat }: VoskBridgeInit): Partial<PlayerInfo> {
  // The own seat must be among the members, or this line throws.
  const { displayName, visualId, balance } = members.find(({ seat }) => seat === ownSeat)!;
  return {
    account: displayName,
    id: visualId,
    userTag: String(visualId),
    credit: displayBalance(balance),
    hadMission: false,
    isAutoExchange: false,
    isTransferAll: false,
    ratio: VOSK_DISPLAY_RATIO,
    ratioValue: 1,
    currentRoomIndex: 0,
    ratiosArr: [VOSK_DISPLAY_RATIO],
  };
}

/** What shots cost and fish are worth. */
function tellRules({ game, main }: HostedRoom, { settings }: VoskBridgeInit): void {
  const { weapons, fish, luckyProgress } = settings;
  // In game 38002 the base point is the cost itself, so weapons that cost 1 and 2 get 1 and 2.
  // Elsewhere a missing base point becomes 0.
  const scores = weapons.map(({ cost, speed, catchNum, basePoint }) => ({
    s: cost,
    sp: speed,
    fc: catchNum,
    bp: game === 38002 ? cost : basePoint || 0,
  }));
  main._onGetWeaponScore({ l: luckyProgress, s: scores });
  main.luckyBonusShootTotal = luckyProgress;
  if (game !== 38002) {
    const treasure = main.playerInfoUI.fishTreasure;
    treasure?.setTreasureActive(luckyProgress > 0);
    // A progress of 0 hides the bar above, and its total still stays at 1 or more.
    treasure?.setTotalNum(Math.max(1, luckyProgress));
  }
  main._onGetFishSetting({ s: fish.selection, t: fish.types, sp: fish.speeds });
}
