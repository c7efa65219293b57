import type { Point } from '../../../../src/records/geometry';
import type { VoskSceneProjectile } from '../../../../src/vosk/records';
import type { FishId } from '../../hosted/fish';

/** A shot as the authority has it, and what the game knows it by. Its points are those of the paths. */
export interface ProjectilePose extends Omit<VoskSceneProjectile, 'kind'> {
  readonly nativeId: FishId;
  /** -1 for none. */
  readonly nativeTarget: FishId;
  /** It was on its way when the page came, or when its launch got lost. */
  readonly resume?: true;
}

export const isHoming = ({ lockMode }: Pick<ProjectilePose, 'lockMode'>) => lockMode === 'pelko-homing';

/** A point so far ahead of the shot. */
export const aheadOf = ({ position, direction }: ProjectilePose, distance: number): Point => ({
  x: position.x + direction.x * distance,
  y: position.y + direction.y * distance,
});
