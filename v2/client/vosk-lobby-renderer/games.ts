import type { VoskSourceId } from '../../src/vosk/products';
import type { LobbyNode } from './engine';
import { nodeNamed, walkLobby } from './tree';

/** What the lobbies have of their own. */
interface LobbyGame {
  /** Bundles that the lobby's own one needs, in this order. */
  readonly companions: readonly string[];
  slots(lobby: LobbyNode): readonly LobbyNode[];
  /** The lobby's own way out, where it has one. */
  readonly close?: string;
  /** The game's script that tells of a click on a card. */
  readonly roomButton?: string;
  /** How long a chosen card is shown, and how large it is then. */
  readonly chosenMs: number;
  readonly chosenScale: number;
}

const named = (pattern: RegExp) => (lobby: LobbyNode) =>
  walkLobby(lobby)
    .filter(({ name }) => pattern.test(name))
    .sort((one, other) => (one.name < other.name ? -1 : 1));

const ROOM_BUTTONS = named(/^RoomBtn_[0-9]+$/);
const SMALLER = 0.95;

export const LOBBY_GAMES: Readonly<Record<VoskSourceId, LobbyGame>> = {
  14003: {
    companions: ['common', 'gameCommon', 'fishCommon'],
    slots: (lobby) => nodeNamed(lobby, 'Room')?.children ?? [],
    chosenMs: 200,
    chosenScale: SMALLER,
  },
  38001: {
    companions: ['Brannock_Lang_cn'],
    slots: ROOM_BUTTONS,
    close: 'CloseBtn',
    roomButton: 'BNRoomBtn',
    chosenMs: 1500,
    chosenScale: SMALLER,
  },
  38002: {
    companions: ['Wendlow_Lang_cn'],
    slots: ROOM_BUTTONS,
    close: 'Close_BTN',
    roomButton: 'WDRoomBtn',
    chosenMs: 1500,
    chosenScale: 1,
  },
  38003: { companions: [], slots: named(/^roomBtn[1-3]$/), chosenMs: 200, chosenScale: SMALLER },
};
