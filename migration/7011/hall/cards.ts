/*
 * Writes the bet ranges on the hall cards and tells which card lies under a point. The nodes are
 * looked up once, but their places are measured at each call of the function returned, so cards
 * may move. Anchors, cards and areas share one order, and the index found is the hall's.
 */
import { MIRROR7011_HALL_ANCHORS } from '../../../v2/src/mirror7011/art/lobby';
import type { Mirror7011HallCard } from '../../../v2/src/mirror7011';
import { mirror7011PreviewFit } from '../../../v2/src/mirror7011/screen';
import { fail } from '../../../v2/src/primitives';
import { cc } from '../page/engine/cc';
import type { Node } from '../page/engine/members';
import { boundsOf, type Area } from '../page/engine/places';
import { nodeAt } from '../page/engine/tree';

/** Writes each hall's bets on its card. Gives what reads where the cards are now. */
export function configureMirror7011OriginalCards(
  hall: Node,
  cards: readonly Mirror7011HallCard[],
): () => readonly Area[] {
  const areas = MIRROR7011_HALL_ANCHORS.map(({ area, range }, i) => {
    const box = nodeAt(hall, area)?.getComponent(cc.UITransform);
    const label = nodeAt(hall, range)?.getComponent(cc.Label);
    if (!box || !label) return fail('MIRROR7011_ORIGINAL_HALL_ANCHOR_MISSING');
    label.string = betRange(cards[i]!);
    return box;
  });
  return () => areas.map(boundsOf);
}

/**
 * From the first and last bet: 100 and 10,000 at a scale of 1000 read "0.1-10". The list must not
 * be empty.
 */
const betRange = ({ betCredits, amountScale = 1000 }: Mirror7011HallCard): string =>
  [betCredits[0]!, betCredits.at(-1)!].map((bet) => bet / amountScale).join('-');

/** The hall under a point of a view of that size, from its upper left corner; -1 where there is none. */
export function mirror7011HallAt(x: number, y: number, width: number, height: number, areas: readonly Area[]): number {
  const fit = mirror7011PreviewFit(width, height);
  const [u, v] = [(x - fit.x) / fit.scale, (y - fit.y) / fit.scale];
  // Asked this way round, NaN from a bad size also gives -1.
  if (!(u >= 0 && u <= 1564 && v >= 0 && v <= 640)) return -1;
  // From the upper left corner to the centre, with y upwards: (0, 0) becomes (-782, 320).
  const [worldX, worldY] = [u - 782, 320 - v];
  // Edges count as inside, and the first match wins where areas overlap.
  return areas.findIndex(
    (area) =>
      Object.values(area).every(Number.isFinite) &&
      area.width > 0 &&
      area.height > 0 &&
      worldX >= area.x &&
      worldX <= area.x + area.width &&
      worldY >= area.y &&
      worldY <= area.y + area.height,
  );
}
