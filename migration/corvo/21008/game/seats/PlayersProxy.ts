import type { Node } from '../../../../../hosted/engine';
import { GameProxy } from '../../../../shared/mvc';
import type { ExtraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import type { PlayerComponent } from './PlayerComponent';

/** Who sits at the table. */
export class PlayersProxy extends GameProxy {
  static override readonly NAME = 'PlayersProxy';

  /** The seats stand, and the players can be found. */
  bindNodeDone = false;
  /** The own player. */
  user: PlayerComponent | undefined;
  /** The seats' nodes, by their places on the screen. */
  _nodeChildren: readonly Node[] = [];
  _playerComponentList: PlayerComponent[] = [];

  getPlyerComponentByLocation(location: number): PlayerComponent | undefined {
    return this._playerComponentList.find((player) => player.location === location);
  }

  setExtraBetMode(location: number, mode: ExtraBetMode): void {
    this.getPlyerComponentByLocation(location)?.setExtraBetMode(mode);
  }

  clear(): void {
    this.bindNodeDone = false;
    this.user = undefined;
    this._nodeChildren = [];
    this._playerComponentList = [];
  }
}
