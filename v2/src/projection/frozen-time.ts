import type { AuthorityFish, ServerMs } from '../records/authority';

/** A fish with the times in which it stood still. */
export interface Freezable {
  readonly freezeSpans?: readonly (readonly [from: ServerMs, to: ServerMs])[];
}

/** For how long a fish has stood still up to a moment. */
export const frozenMs = ({ freezeSpans }: Freezable, until: ServerMs): number =>
  freezeSpans?.reduce((total, [from, to]) => total + Math.max(0, Math.min(until, to) - from), 0) ?? 0;

export const isFrozen = ({ freezeSpans }: Freezable, at: ServerMs): boolean =>
  freezeSpans?.some(([from, to]) => from <= at && at < to) ?? false;

/** For how long it has swum: frozen time doesn't count. */
export const swumMs = (fish: Freezable & Pick<AuthorityFish, 'bornAt'>, now: ServerMs): number =>
  now - fish.bornAt - frozenMs(fish, now);
