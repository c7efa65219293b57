import type { Rect, SceneNode } from '../../../engine/index';
import type { PlayerWallet } from '../../client/keel/KeelCatalog';
import { familyOf, type Family } from '../../src/primitives/sources';
import type { HallRoom } from '../../src/records/hall';

/** A game's own screen for choosing a tier, as it stands in the selector. Boxes are in design units. */
export interface TierArtworkView {
  /** A slot without a room is closed. */
  readonly slots: readonly { readonly box: Rect; readonly room?: HallRoom }[];
  /** Moves the scene to its state at that time since it was made. */
  tick(elapsedMs: number): void;
  /** The scene's own way back. */
  readonly back?: Rect;
  dispose?(): void;
}

export interface TierChoice {
  readonly sourceId: number;
  /** The game's open rooms. */
  readonly rooms: readonly HallRoom[];
  readonly player: PlayerWallet;
}

/** Draws the scene into the view. A scene with an enter button of its own calls `select`. */
export type CreateTierScene = (view: SceneNode, select: (room: HallRoom) => void) => TierArtworkView;

/** Reads the scene from the game's package. */
export type PrepareTierScene = (choice: TierChoice) => Promise<CreateTierScene>;

/** The families that draw their own. For the others there is a plain list. */
export const tierScenes: Partial<Record<Family, PrepareTierScene>> = {
  vosk: async ({ sourceId, rooms }) => (await import('../vosk/lobby')).prepareNativeVoskLobby(sourceId, rooms),
  marl: async ({ sourceId, rooms, player }) =>
    (await import('../marl/lobby/NativeMarlLobby')).prepareNativeMarlLobby(sourceId, rooms, player),
  corvo: async ({ rooms, player }) =>
    (await import('../corvo/lobby/NativeCorvoLobby')).prepareNativeCorvoLobby(rooms, player),
  m7011: async ({ rooms }) => (await import('../m7011/lobby')).prepareNative7011Lobby(rooms),
};

export function prepareArtwork(choice: TierChoice): Promise<CreateTierScene> | undefined {
  const family = familyOf(choice.sourceId);
  return family && tierScenes[family]?.(choice);
}
