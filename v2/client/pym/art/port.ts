import type { SceneNode, SoundChannel, Texture } from '../../../../engine/index';
import type { PackTables } from '../../../src/pym/capture/dispatch';
import type { PymDisplayRecord, PymMovieClipRecord } from '../../../src/records/pym-art';
import type { PymFishActor } from '../../battle-base/fish';
import type { PymArmatureActor, PymImageFrame, PymMovieActor } from './actors';

/**
 * Art operations for a presentation that is to draw from another pack, or in a test from none. Each class names the
 * members that it calls and takes the real operation for one that is left out.
 */
export interface PymArtPort {
  data?: () => PackTables;
  pack?: () => number;
  make?: (record: PymDisplayRecord, label?: string) => PymArmatureActor;
  armature?: (record: PymDisplayRecord, label?: string) => PymArmatureActor;
  movie?: (record: PymMovieClipRecord, loop?: boolean) => PymMovieActor;
  fish?: (species: string, parent: SceneNode) => PymFishActor | undefined;
  image?: (name: string) => Texture | undefined;
  frame?: (name: string) => PymImageFrame | undefined;
  sound?: (key: number | string) => SoundChannel | undefined;
  load?: (urls: readonly string[]) => Promise<unknown>;
  /** The files of the sheets that hold these pictures. */
  sheets?: (names: readonly string[]) => readonly string[];
}
