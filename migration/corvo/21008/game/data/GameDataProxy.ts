import { GameProxy, proxyOf } from '../../../../shared/mvc';
import { PASSED_FISH, type ExtraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import { fishPicture } from '../art/art';
import { ControlProxy } from './ControlProxy';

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
  nickName = '';
  userPoint = 0;
  /** Whether the room is shown upside down. This game never does. */
  readonly mirror = false;

  // The page around the game switches these off.

  get autoMode(): boolean {
    return proxyOf(ControlProxy).hand.isAutomatic;
  }
  set autoMode(isOn: boolean) {
    proxyOf(ControlProxy).hand.isAutomatic = isOn;
  }

  get lockMode(): boolean {
    return proxyOf(ControlProxy).hand.isLocking;
  }
  set lockMode(isOn: boolean) {
    proxyOf(ControlProxy).hand.isLocking = isOn;
  }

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
