import { fail } from '../../src/primitives';
import type { VoskSourceId } from '../../src/vosk/products';
import { VOSK_LOBBY_SOURCES } from '../vosk/lobby/sources';
import type { LobbyNode } from './engine';

/** A node and all below it, each before its children. */
export const walkLobby = (node: LobbyNode): LobbyNode[] => [node, ...node.children.flatMap(walkLobby)];

/** The first of that name on or below a node. */
export const nodeNamed = (root: LobbyNode, name: string): LobbyNode | undefined =>
  walkLobby(root).find((node) => node.name === name);

/** The screen of rooms among all that a game shows. */
export function findLobbyNode(root: LobbyNode, sourceId: VoskSourceId): LobbyNode {
  // 38003 keeps it in a prefab of its own.
  if (sourceId === 38003) return root;
  const { lobbyComponent } = VOSK_LOBBY_SOURCES[sourceId];
  return (
    nodeNamed(root, 'GameLobby') ??
    walkLobby(root).find((node) => node.getComponent(lobbyComponent)) ??
    fail('VOSK_LOBBY_ORIGINAL_NODE_MISSING')
  );
}
