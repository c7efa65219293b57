import { GameProxy } from '../../../../shared/mvc';
import { PASSED_FISH, type ExtraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import { fishPicture } from '../art/art';

export interface RoomInfo {
  readonly minBet: number;
  readonly maxBet: number;
  readonly enabled: boolean;
}

/** What the player has chosen and is offered. */
export class GameDataProxy extends GameProxy {
  static override readonly NAME = 'GameDataProxy';

  rooms: readonly RoomInfo[] = [];
  /** The tier: 0 to 2. */
  fishingRoomIndex = 0;
  /** The bets of his room, in points. */
  betRange: readonly number[] = [];
  extraBetMode: ExtraBetMode = 1;
  autoMode = false;
  lockMode = false;
  nickName = '';
  userPoint = 0;
  /** Whether the room is shown upside down. This game never does. */
  readonly mirror = false;

  /** Pictures of bosses come with all others, before the room opens. */
  get bossLoaded(): boolean {
    return this.isSymbolLoaded(105);
  }

  isSymbolLoaded(symbol: number): boolean {
    return fishPicture(symbol) !== null;
  }

  /** The fish that shots pass by. */
  getBanListByExtraBetMode(): readonly number[] {
    return PASSED_FISH[this.extraBetMode];
  }
}
