import type { GameServerLibrary, GameServerLine } from '../../../shared/game-server';

/** What the page around the game has put on its window before the game starts. */
export interface GameSetting {
  readonly gameId: string;
  /** Of the page's folder, ending in "/". */
  readonly cdnResUrl: string;
  readonly cdnLibsUrl: string;
  readonly decimalPoint: number;
  readonly homeUrl: string;
  readonly supportFullScreenStatus?: boolean;
  readonly version: Readonly<Record<string, string>>;
}

export interface GamePage {
  readonly gameSetting: GameSetting;
  readonly GSX: GameServerLibrary & { readonly GameServer: new (config: object) => GameServerLine };
  closeGame(): void;
  notifyError(error: unknown): void;
}

export const page = globalThis as unknown as GamePage;
