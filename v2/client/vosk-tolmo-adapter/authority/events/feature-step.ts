import type { Fields } from '../../../../src/primitives';
import type { VoskSceneFeature, VoskSceneFish } from '../../../../src/vosk/records';
import type { AdapterParts } from '../parts';
import type { Happening } from './happening';

/** One step of a bonus game, as it is to be shown. */
export interface FeatureStep extends Happening {
  readonly state: VoskSceneFeature;
  /** Nothing is known that comes after it. */
  readonly isLatest: boolean;
  /** The game shows on its player's seat now. */
  readonly isPresented: boolean;
  /** Of free bullets. */
  readonly remainingMs: number | undefined;
  /** What every message about it begins with. */
  readonly base: Fields;
  /** The fish that it takes, by the hosted game's numbers. */
  readonly rows: readonly TargetRow[];
  readonly lightning: Fields;
}

export type TargetRow = { readonly id: number; readonly r: number; readonly fish?: VoskSceneFish };

/** Puts the fish that a game takes back where it takes them: the hosted game may have lost sight of them. */
export function showTargets({ room }: AdapterParts, { rows }: FeatureStep): void {
  room.renderer.specialTargets(rows.flatMap(({ id, fish }) => (fish ? [{ localId: id, fish }] : [])));
}
