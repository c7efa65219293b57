import type { Point } from '../../../../src/records/geometry';
import type { ServerMs } from '../../../../src/records/authority';
import type { WorldFish } from '../../../../src/mirror-corvo/messages';
import type { Vector3 } from '../../../../src/mirror-corvo/source';
import type { CorvoPose, CorvoWorldPath } from '../../../../src/mirror-corvo/world/pose';
import type { CorvoSymbolConfig } from '../../art/CorvoRoomArt';
import type { CorvoModelProjection } from '../../model/CorvoModelProjection';
import type { CorvoAttachedParticles } from '../../particles/CorvoAttachedParticles';
import type { BossActs, FishAct } from './BossActs';

export interface FishActor {
  fish: WorldFish;
  readonly path: CorvoWorldPath;
  readonly symbol: CorvoSymbolConfig;
  readonly visual: CorvoModelProjection;
  readonly attached: CorvoAttachedParticles;
  /** Nothing until the scene has told of one. */
  act: FishAct | undefined;
  /** Bosses answer hits. */
  readonly boss: BossActs | undefined;
  /** Where it was seen in the last frame, and how it lay; nothing while it wasn't. */
  center: Point | undefined;
  pose: CorvoPose | undefined;
  /** It flees, from that pose in that direction. */
  escape: { readonly at: ServerMs; readonly pose: CorvoPose; readonly way: Vector3 } | undefined;
  /** Seconds of play; the last time that somebody won by it. */
  hitAt: number;
  /** A show holds it: it stays, whatever becomes of it in the pond, and can't be locked. */
  isHeld: boolean;
  /** Where a show has it instead of on its path. */
  pull: (() => CorvoPose) | undefined;
}
