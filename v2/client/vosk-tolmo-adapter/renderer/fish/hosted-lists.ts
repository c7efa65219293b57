import type { FishManager, FishScript } from '../../hosted/game';

/*
 * The hosted games keep the fish of formations in a list of their own.
 */

export const scriptOf = (manager: FishManager, localId: number): FishScript | undefined =>
  manager.getFishScriptByID(localId) ?? manager.getFishComingFishScriptByID?.(localId);

export function removeFish(manager: FishManager, localId: number): void {
  manager.removeFish(localId);
  dropFormationFish(manager, localId);
}

/** A fish that is made anew would be there twice. */
export function dropFormationFish(manager: FishManager, localId: number): void {
  if (manager.getFishComingFishScriptByID?.(localId)) manager.removeFishComingFish(localId);
}
