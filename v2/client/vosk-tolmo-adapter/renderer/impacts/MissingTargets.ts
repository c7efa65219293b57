/*
 * Makes hit fish available again when the game has no script for them, and clears away those that
 * were merely hurt. Callers take the missing rows from among, pass them to restore before the hit
 * is shown, and pass the same rows to dismiss afterwards.
 */
import { fail, requireValue } from '../../../../src/primitives';
import { copyOf } from '../room/copy-of';
import type { HostedRoom } from '../room/HostedRoom';
import type { FishBook, FishRecipe } from '../fish/FishBook';
import type { FishMaker } from '../fish/FishMaker';
import { dropFormationFish, removeFish } from '../fish/hosted-lists';
import type { SpecialTargets } from '../fish/SpecialTargets';
import type { HitRow, LocalFish } from '../TolmoRenderer';

/** Fish that a shot has hit and that the game no longer shows: they come back for it. */
export class MissingTargets {
  constructor(
    private readonly room: HostedRoom,
    private readonly book: FishBook,
    private readonly maker: FishMaker,
    private readonly targets: SpecialTargets,
  ) {}

  among(hits: readonly HitRow[]): HitRow[] {
    return hits.filter(({ localId }) => !this.isShown(localId));
  }

  /**
   * The list of formation fish is not asked, so a fish that is still there counts as missing.
   */
  isShown(localId: number): boolean {
    return Boolean(this.room.fishManager.getFishScriptByID(localId));
  }

  restore(missing: readonly HitRow[]): void {
    const told = missing.filter((hit): hit is HitRow & LocalFish => hit.fish !== undefined);
    // The recipes are looked up before any fish is made, so an unknown one throws while the screen
    // is unchanged.
    const remembered = missing.filter(({ fish }) => !fish).map(({ localId }) => this.recipeOf(localId));
    this.targets.restore(told);
    for (const recipe of remembered) this.remake(recipe);
  }

  /** Those that came back only to be hurt leave again. */
  dismiss(missing: readonly HitRow[]): void {
    // Captured fish are left to their death, and live ones go on swimming.
    for (const { localId, captured } of missing) {
      if (!captured && !this.book.isLive(localId)) removeFish(this.room.fishManager, localId);
    }
  }

  private recipeOf(localId: number): FishRecipe {
    const recipe = this.book.recipe(localId);
    // The recipe must belong to this id and still have the type of its record, or another fish
    // would appear.
    const isFitting = recipe?.option.fishID === localId && recipe.option.fishType === recipe.fish.vosk.fishType;
    return isFitting ? recipe : fail('VOSK_IMPACT_FISH_RECIPE_REQUIRED');
  }

  private remake(recipe: FishRecipe): void {
    const { room, book } = this;
    const localId = recipe.option.fishID;
    // The fish may still be in the formation list, since isShown doesn't look there.
    dropFormationFish(room.fishManager, localId);
    const isLive = book.isLive(localId);
    const alreadyRunTime = book.elapsedMs(recipe, isLive ? undefined : recipe.at);
    const script = this.maker.make(copyOf(recipe.option, { creatTime: room.now(), alreadyRunTime }));
    requireValue(script?.fishID === localId, 'VOSK_IMPACT_FISH_RESTORE');
    // The fish first moves to its place on the path; a position from the authority is set after
    // that, so it wins.
    script.move?.(room.now());
    const { position } = recipe.fish.vosk;
    if (position) script.node.setPosition(position.x, position.y);
    // A fish that has left is back for show, so no further shot may hit it.
    if (!isLive) script.closeFishCollider?.();
  }
}
