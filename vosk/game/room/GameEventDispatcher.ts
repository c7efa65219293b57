import { Emitter } from '../../../hosted/engine';

export const GameEvent = { UPDATE_PLAYER_CREDIT: 'onUpdatePlayerCredit' } as const;

/** News that several parts of the game, and the platform around it, may want. */
export class GameEventDispatcher {
  static readonly instance = new GameEventDispatcher();
  private readonly events = new Emitter();

  notify(event: string, value: unknown): void {
    this.events.emit(event, value);
  }

  on(event: string, callback: (value: never) => void): void {
    this.events.on(event, callback);
  }
}
