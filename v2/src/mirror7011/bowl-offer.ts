import type { ServerMs } from '../records/authority';
import type { Mirror7011SourceState } from './source-state';

type Offer = Pick<Mirror7011SourceState, 'claimId' | 'claimRevision'>;

/** What the authority's newest whole state says of a player's bowls, and its time. */
interface Told {
  readonly offer: Offer | undefined;
  readonly at: ServerMs;
}

/** So often at most a press on a bowl asks for it: each time its offer has changed meanwhile. */
export const BOWL_TRIES = 3;
/** A state from before a refusal may come after it. */
const NEWS_MS = 1000;

/** Names an offer: each is granted once, and only as long as it is the newest. */
export const bowlOfferKey = ({ claimId, claimRevision }: Offer): string => `${claimId}:${claimRevision}`;

/**
 * Whether the authority has refused an offer because it had changed it just then. `refused` is what was told when the refusal
 * came. The next states say it, and may be rare: until then there is no answer.
 */
export function hasBowlOfferChanged(refused: Told & { readonly offer: Offer }, now: Told): boolean | undefined {
  if (now.offer && bowlOfferKey(now.offer) !== bowlOfferKey(refused.offer)) return true;
  return now.at < refused.at + NEWS_MS ? undefined : false;
}
