import { LOBBY_HIDDEN } from '../../../src/vosk/lobby-nodes';
import type { VoskSourceId } from '../../../src/vosk/products';

/** Where a game's own document has the things of its lobby. */
export interface LobbyPlan {
  readonly root: string;
  /** The node of a card, by its place from 0 on. */
  slot(place: number): string;
  /** The node below it where the stakes stand. */
  readonly stake: string;
  readonly back: string;
}

export const LOBBY_PLANS: Readonly<Record<VoskSourceId, LobbyPlan>> = {
  14003: { root: 'GameLobby', slot: (place) => `Room_0${place + 1}`, stake: 'AnteLabel', back: 'Close_BTN' },
  38001: { root: 'GameLobby', slot: (place) => `RoomBtn_${place}`, stake: '', back: 'CloseBtn' },
  38002: { root: 'GameLobby', slot: (place) => `RoomBtn_0${place + 1}`, stake: 'Label', back: 'Close_BTN' },
  38003: { root: 'lobby', slot: (place) => `roomBtn${place + 1}`, stake: 'label', back: 'Close_BTN' },
};

const HIDDEN: ReadonlySet<string> = new Set([...LOBBY_HIDDEN, 'Marqee', 'text_down']);

export const isHidden = (path: string): boolean => path.split('/').some((name) => HIDDEN.has(name));

/** What lies behind the skeletons. */
export const isBackground = (path: string): boolean => ['Landscape/Bg', 'LobbyBG', 'Bg', 'bg'].includes(path);

export const isBelow = (path: string, parent: string): boolean => path.startsWith(`${parent}/`);
