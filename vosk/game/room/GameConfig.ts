import type { PlayerInfo } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';

/** What game 14003 knows before its room. The page around it fills in the player. */
export const GameConfig = {
  gameType: 14003,
  roomID: 0,
  /** Whether the game begins in its room, without a lobby. */
  isNoGameLobby: (): boolean => true,
  userInfo: { account: '', userTag: '', credit: 0 } as PlayerInfo,
};
