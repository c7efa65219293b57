import type { PlayerInfo } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';

/** What the later games know of their player and their room. The page around them fills it in. */
export const FishGameInfo = {
  account: '',
  credit: 0,
  init(): void {
    Object.assign(FishGameInfo, { customSeatID: 0, items: [] });
  },
} as unknown as PlayerInfo & { init(): void };
