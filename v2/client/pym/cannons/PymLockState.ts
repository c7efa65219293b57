import { requireValue } from '../../../src/primitives';
import { speciesSymbol } from '../../../src/pym/capture/species';
import type { Point } from '../../../src/records/geometry';
import { pymGame } from '../games';

/** A fish as the lock sees it. An id that comes back with another generation is another fish. */
export interface PymLockCandidate {
  readonly id: string;
  readonly generation: number | undefined;
  readonly species: string;
  readonly visible: boolean;
  /** The player's shot can hit it. */
  readonly canTouch: boolean;
}

type LockedFish = Pick<PymLockCandidate, 'id' | 'generation'>;

const keyOf = ({ id, generation }: LockedFish): string => `${id}:${generation}`;

const isOpen = ({ visible, canTouch }: PymLockCandidate) => visible && canTouch;

/** The fish that the player has locked. When it is gone, the next of its kind takes its place. */
export class PymLockState {
  private selected: LockedFish | undefined;
  /** Outlives the fish: another may still come. */
  private species: string | undefined;
  /** Fish that can't be shot at any more, though the news of their end may not have come yet. */
  private readonly lost = new Set<string>();

  choose(candidate: PymLockCandidate | undefined): void {
    this.clear();
    if (!candidate || !isOpen(candidate)) return;
    this.selected = candidate;
    this.species = candidate.species;
  }

  /** Of the fish that was locked last. */
  get id(): string | undefined {
    return this.selected?.id;
  }

  /** Whether this is the locked fish and can still be hit. */
  holds(fish: PymLockCandidate): boolean {
    const { selected } = this;
    return fish.id === selected?.id && fish.generation === selected.generation && isOpen(fish);
  }

  /** Called with all fish in the order in which they came. */
  current<Fish extends PymLockCandidate>(pack: number, candidates: readonly Fish[]): Fish | undefined {
    const { species } = this;
    if (species === undefined) return undefined;
    const locked = candidates.find((fish) => this.holds(fish));
    if (locked) return locked;
    const next =
      speciesSymbol(species) === pymGame(pack).aim.lockedOnce
        ? undefined
        : candidates.find((fish) => fish.species === species && isOpen(fish) && !this.lost.has(keyOf(fish)));
    this.selected = next;
    return next;
  }

  /** A fish is gone before the table shows it: the lock goes on to the next of its kind. */
  lose(fish: LockedFish): void {
    this.lost.add(keyOf(fish));
    if (this.selected && keyOf(this.selected) === keyOf(fish)) this.selected = undefined;
  }

  clear(): void {
    this.selected = undefined;
    this.species = undefined;
    this.lost.clear();
  }
}

const TOP = 90;
const BOTTOM = 605;

/** The nearest point that may be aimed at. */
export function pymLockFallbackAim({ x, y }: Point, { left, right } = { left: 0, right: 1280 }): Point {
  requireValue(Number.isFinite(x) && Number.isFinite(y), 'INVALID_WORLD_AIM');
  return { x: Math.min(right, Math.max(left, x)), y: Math.min(BOTTOM, Math.max(TOP, y)) };
}
