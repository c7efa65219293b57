import {
  MIRROR7011_ASSETS,
  MIRROR7011_ORIGINAL_UI,
  mirror7011OriginalUi,
  type M7011AssetRef,
  type M7011OriginalUi,
} from '../../../../v2/src/mirror7011/art';
import { loadAsset } from '../../page/engine/assets';
import { cc } from '../../page/engine/cc';
import type { Constructor } from '../../page/engine/members';

/** What the package calls its seas and its menu. Its tables are large: they are read only where our names aren't right. */
export async function packageUi(): Promise<M7011OriginalUi> {
  const { json } = await loadAsset(MIRROR7011_ASSETS.helpData, cc.JsonAsset);
  return mirror7011OriginalUi(json);
}

/** Loads a piece of the interface by our name for it, else by the package's own. */
export async function loadNamed<Type>(
  pick: (ui: M7011OriginalUi) => M7011AssetRef,
  type: Constructor<Type>,
): Promise<Type> {
  try {
    return await loadAsset(pick(MIRROR7011_ORIGINAL_UI), type);
  } catch {
    return loadAsset(pick(await packageUi()), type);
  }
}
