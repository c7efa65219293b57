import { requireValue } from '../../../src/primitives';
import { speciesSymbol } from '../../../src/pym/capture/species';
import type { Point } from '../../../src/records/geometry';

/** A fish as the lock sees it. An id that comes back with another generation is another fish. */
export interface PymLockCandidate {
  id: string;
  generation: number | undefined;
  species: string;
  visible: boolean;
  /** The player's shot can hit it. */
  canTouch: boolean;
}

const isFree = ({ visible, canTouch }: PymLockCandidate) => visible && canTouch;

/** The weapon fish, of which the lock takes one and no more. */
const onceOnly = (pack: number) => (pack === 7001 ? 202 : 201);

/** The fish that the player has locked. When it is gone, the next of its kind takes its place. */
export class PymLockState {
  private selected: Pick<PymLockCandidate, 'id' | 'generation'> | undefined;
  private species: string | undefined;

  choose(candidate: PymLockCandidate | undefined): void {
    if (!candidate || !isFree(candidate)) return this.clear();
    const { id, generation, species } = candidate;
    this.selected = { id, generation };
    this.species = species;
  }

  current(pack: number, candidates: readonly PymLockCandidate[]): PymLockCandidate | undefined {
    const { selected, species } = this;
    const locked = candidates.find(({ id, generation }) => id === selected?.id && generation === selected.generation);
    if (locked && isFree(locked)) return locked;
    this.selected = undefined;
    if (species === undefined || speciesSymbol(species) === onceOnly(pack)) return undefined;
    const next = candidates.find((candidate) => candidate.species === species && isFree(candidate));
    this.selected = next && { id: next.id, generation: next.generation };
    return next;
  }

  clear(): void {
    this.selected = undefined;
    this.species = undefined;
  }
}

const TOP = 90;
const BOTTOM = 605;

/** The nearest point that may be aimed at. */
export function pymLockFallbackAim({ x, y }: Point, { left, right } = { left: 0, right: 1280 }): Point {
  requireValue(Number.isFinite(x) && Number.isFinite(y), 'INVALID_WORLD_AIM');
  return { x: Math.min(right, Math.max(left, x)), y: Math.min(BOTTOM, Math.max(TOP, y)) };
}
