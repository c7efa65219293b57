import type { Point } from '../../../../../engine/index';
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskFeatureEvent } from '../../../../src/vosk/records';

interface Contact {
  readonly firstFishId: string;
  readonly position: Point;
  /** All fish that it strikes, the first one included. */
  readonly chainIds: readonly string[];
}

/** Where a lightning strikes, in its order. Nothing where the fish aren't those of its chain. */
export function chainPoints({ lightning, hits }: VoskFeatureEvent): readonly Point[] | undefined {
  const { contact } = (lightning ?? {}) as { contact?: Contact };
  if (!contact || !isPoint(contact.position) || contact.chainIds?.length !== hits.length) return undefined;
  const { chainIds, firstFishId, position } = contact;
  const isChain = hits.every(
    ({ captured, fishId, fish }, nth) => captured && fishId === chainIds[nth] && isPoint(fish.vosk.position),
  );
  if (!isChain || chainIds.length === 0 || chainIds[0] !== firstFishId) return undefined;
  return [position, ...hits.slice(1).map(({ fish }) => fish.vosk.position!)];
}

export interface Link {
  readonly from: Point;
  readonly to: Point;
}

/** Each point hangs on any one before it. */
export const chainLinks = (points: readonly Point[], random: () => number = Math.random): readonly Link[] =>
  points.slice(1).map((to, nth) => ({ from: points[Math.floor(random() * (nth + 1))]!, to }));
