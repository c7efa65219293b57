import { frozenMs, type Freezable } from '../projection/frozen-time';
import type { ServerMs } from '../records/authority';

/** How long a tide lasts, and how much faster than they swim it carries fish along. */
export const TIDE_MS = 3000;
export const TIDE_SPEED = 10;

interface Swimmer extends Freezable {
  /** When a tide took hold of it. */
  readonly rushedSince?: ServerMs;
}

/**
 * The path time that a fish has lost while it was frozen, less what a tide has gained it. `slowed` is the share of its
 * speed that frost takes.
 */
export function pathDelay(fish: Swimmer, now: ServerMs, slowed: number): number {
  const { rushedSince } = fish;
  const lost = frozenMs(fish, now) * slowed;
  if (rushedSince === undefined) return lost;
  const end = Math.min(now, rushedSince + TIDE_MS);
  const frozen = (frozenMs(fish, end) - frozenMs(fish, rushedSince)) * slowed;
  return lost - Math.max(0, end - rushedSince - frozen) * (TIDE_SPEED - 1);
}
