import { performance } from 'node:perf_hooks';
import type { ServerMs } from '../v2/src/records/authority';

/** The one clock that states, events, replies and the ledger are stamped with. Whole milliseconds, never going back. */
export type Clock = () => ServerMs;

export const systemClock: Clock = () => Math.floor(performance.timeOrigin + performance.now());
