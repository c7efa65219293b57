import { assetManager } from '../../../hosted/engine';
import type { M7011AssetRef } from '../../../v2/src/mirror7011/art';

type AssetClass<Type> = new (...parameters: never[]) => Type;

/** Loads an asset of the game's package with all that it needs. One that is loaded already is the same again. */
export async function loadAsset<Type>({ bundle, path }: M7011AssetRef, type: AssetClass<Type>): Promise<Type> {
  return (await assetManager.openBundle(bundle)).read(path, type);
}
