import type { VoskSceneFeature } from '../../../src/vosk/records';
import type { Message } from '../hosted/game';

/** What the hosted game's own controls ask of the authority. */
export interface HostedRequests {
  /** A request as the game would have sent it to its own server. */
  legacy(route: number | string, payload?: Message): unknown;
  /** A step in a bonus game. */
  queueAction(op: string, kind: string, choice?: number, extra?: Message): void;
  inventory(op: 'list' | 'use', itemId?: string): void;
  /** Tells the client that the game asked for something that isn't offered here. */
  unsupported(feature: string): void;
  /** The player's open feature of that kind. */
  currentFeature(kind: string): VoskSceneFeature | undefined;
  /** Changes points into credit or back. Tells whether the request went out. */
  exchange(points: string): boolean;
}
