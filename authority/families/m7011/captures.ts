/*
 * Describes caught fish and their rewards, each at the place that its course gives for the moment
 * of capture.
 */
import type { Fields } from '../../../v2/src/primitives';
import type { ServerMs } from '../../../v2/src/records/authority';
import type { Prize } from '../../rooms/room';
import { poseOf } from './course';

/** A capture's fields in the family's sea. */
export function captureFields(parts: Prize['parts'], now: ServerMs): Fields {
  return {
    capturedFishIds: parts.map(({ fish }) => fish.id),
    parts: parts.map(({ fish, units }) => {
      // In the sea y is the height, so the flat position takes z as its y.
      const { x, y: heightY, z } = poseOf(fish, now).position;
      const { symbolId } = fish.species;
      return { fishId: fish.id, symbolId, reward: String(units), position: { x, y: z }, heightY };
    }),
  };
}
