import { GameProxy } from '../../../../shared/mvc';

/**
 * Lets fish come by a programme of the game's own. On our page the server says what swims, and the page takes all of this out
 * of service; so there is no programme, and only its turns are counted.
 */
export class ScriptProxy extends GameProxy {
  static override readonly NAME = 'ScriptProxy';

  serverTurnID = 0;
  clientTurnID = 0;

  playProgramme(): void {}

  receiveTurnID(turn: number): void {
    this.serverTurnID = turn;
  }

  initTurnID(turn: number): void {
    this.receiveTurnID(turn);
    this.startFishing();
  }

  startFishing(): void {
    this.playProgramme();
  }

  _pause(): void {}
  _resume(): void {}
}
