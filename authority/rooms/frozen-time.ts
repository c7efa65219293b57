import type { ServerMs } from '../../v2/src/records/authority';
import type { Fish } from './room';

/** For how long a fish has stood still up to a moment. */
export const frozenMs = ({ freezeSpans }: Pick<Fish, 'freezeSpans'>, until: ServerMs): number =>
  freezeSpans.reduce((total, [from, to]) => total + Math.max(0, Math.min(until, to) - from), 0);

/** For how long it has swum: frozen time doesn't count. */
export const swumMs = (fish: Pick<Fish, 'bornAt' | 'freezeSpans'>, now: ServerMs): number =>
  now - fish.bornAt - frozenMs(fish, now);
