import type { SceneNode, SoundChannel, Texture } from '../../../../engine/index';
import type { PackTables } from '../../../src/pym/capture/dispatch';
import type { PymDisplayRecord, PymMovieClipRecord } from '../../../src/records/pym-art';
import type { PymFishActor } from '../fish/fish-actor';
import type { PymAnimationTimeline, PymArmatureActor, PymMovieActor, PymParticleSource } from './actors';

/**
 * Art operations for a presentation that is to draw from another pack, or in a test from none. Each class names the
 * members that it calls and takes the real operation for one that is left out.
 */
export interface PymArtPort {
  data?: () => PackTables;
  tables?: () => PackTables;
  pack?: () => number;
  make?: (record: PymDisplayRecord, label?: string) => PymArmatureActor;
  armature?: (record: PymDisplayRecord, label?: string) => PymArmatureActor;
  movie?: (record: PymMovieClipRecord, loop?: boolean) => PymMovieActor;
  fish?: (species: string, parent: SceneNode) => PymFishActor | undefined;
  timeline?: (record: PymDisplayRecord, label: string) => PymAnimationTimeline;
  image?: (name: string) => Texture | undefined;
  particleSource?: (id: number) => PymParticleSource | undefined;
  sound?: (key: number | string) => SoundChannel | undefined;
  play?: (key: number | string, loops?: number) => SoundChannel | undefined;
  /** Hangs a node into a slot of the actor. */
  slot?: (actor: PymArmatureActor, slot: string, node: SceneNode) => void;
  /** Shows one of the armature's own pictures in a slot. */
  portrait?: (actor: PymArmatureActor, record: PymDisplayRecord, slot: string, display: string) => boolean;
  /** A credit amount in a bitmap font. */
  money?: (credits: number, font: string, prefix?: string) => SceneNode;
  load?: (urls: readonly string[]) => Promise<unknown>;
  url?: (game: number, path: string) => string;
}
