import type { Rect, SceneNode } from '../../../engine/index';
import { fetchOnce } from '../../client/keel/fetch-once';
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

/** The families that draw their own, each fetched when it is asked for. For the others there is a plain list. */
export const tierScenes: Partial<Record<Family, () => Promise<PrepareTierScene>>> = {
  vosk: fetchOnce(
    () => import('../vosk/lobby'),
    ({ prepareNativeVoskLobby }) =>
      ({ sourceId, rooms }) =>
        prepareNativeVoskLobby(sourceId, rooms),
  ),
  marl: fetchOnce(
    () => import('../marl/lobby/NativeMarlLobby'),
    ({ prepareNativeMarlLobby }) =>
      ({ sourceId, rooms, player }) =>
        prepareNativeMarlLobby(sourceId, rooms, player),
  ),
  corvo: fetchOnce(
    () => import('../corvo/lobby/NativeCorvoLobby'),
    ({ prepareNativeCorvoLobby }) =>
      ({ rooms, player }) =>
        prepareNativeCorvoLobby(rooms, player),
  ),
  m7011: fetchOnce(
    () => import('../m7011/lobby'),
    ({ prepareNative7011Lobby }) =>
      ({ rooms }) =>
        prepareNative7011Lobby(rooms),
  ),
};

export function tierSceneOf(sourceId: number): (() => Promise<PrepareTierScene>) | undefined {
  const family = familyOf(sourceId);
  return family && tierScenes[family];
}

export const prepareArtwork = (choice: TierChoice): Promise<CreateTierScene> | undefined =>
  tierSceneOf(choice.sourceId)?.().then((prepare) => prepare(choice));
