import { GSX } from '../../../../../../../../shared/game-server';

/** The page has a line of its own for the game. */
class GameServer {
  connect(): void {}
}

Object.assign(globalThis, { GSX: { ...GSX, GameServer } });
