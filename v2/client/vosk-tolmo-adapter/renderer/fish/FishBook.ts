import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { FishOption } from '../../hosted/game';

export interface KnownFish {
  readonly fish: VoskSceneFish;
  /** When the page heard this of it. */
  readonly at: number;
}

/** How the hosted game was told to make a fish, so that it can be made again. */
export interface FishRecipe extends KnownFish {
  readonly option: FishOption;
}

const MOST_RECIPES = 4096;

/**
 * The fish by their local ids: those that live by the authority's word, and how each was made. A fish that is gone may still
 * be hit by a shot that was on its way, and then has to show up once more.
 */
export class FishBook {
  private readonly live = new Map<number, KnownFish>();
  private readonly recipes = new Map<number, FishRecipe>();

  constructor(private readonly now: () => number) {}

  readonly get = (localId: number): KnownFish | undefined => this.live.get(localId);

  isLive(localId: number): boolean {
    return this.live.has(localId);
  }

  /** What the authority last said of a fish that it lists. */
  record(localId: number, fish: VoskSceneFish): void {
    const known = { fish, at: this.now() };
    this.live.set(localId, known);
    const recipe = this.recipes.get(localId);
    if (recipe) Object.assign(recipe, known);
  }

  /** The fish has left; its recipe stays. */
  remove(localId: number): void {
    this.live.delete(localId);
  }

  recipe(localId: number): FishRecipe | undefined {
    return this.recipes.get(localId);
  }

  keepRecipe(localId: number, recipe: FishRecipe): void {
    this.recipes.set(localId, recipe);
    this.trim();
  }

  /** How long a fish has been on its way: by now, or until it was last heard of. */
  elapsedMs({ fish, at }: KnownFish, until = this.now()): number {
    const { elapsedMs, startsInMs } = fish.vosk;
    return Math.max(0, elapsedMs + until - at - (startsInMs ?? 0));
  }

  /** Forgets the oldest recipes, but none of a fish that lives. */
  trim(): void {
    for (const localId of this.recipes.keys()) {
      if (this.recipes.size <= MOST_RECIPES) return;
      if (!this.live.has(localId)) this.recipes.delete(localId);
    }
  }

  clear(): void {
    this.live.clear();
    this.recipes.clear();
  }
}
