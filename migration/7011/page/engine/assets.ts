import { loaded } from '../../../../v2/client/vosk-page/loading';
import type { M7011AssetRef } from '../../../../v2/src/mirror7011/art';
import { cc } from './cc';
import type { Bundle, Constructor } from './members';

const bundles = new Map<string, Promise<Bundle>>();
const assets = new Map<string, Promise<unknown>>();

/** The same load for all who ask; one that has failed may be asked for again. */
function shared<Type>(loads: Map<string, Promise<unknown>>, key: string, load: () => Promise<Type>): Promise<Type> {
  let loading = loads.get(key) as Promise<Type> | undefined;
  if (!loading) {
    loads.set(key, (loading = load()));
    loading.catch(() => loads.delete(key));
  }
  return loading;
}

export const loadBundle = (name: string): Promise<Bundle> =>
  shared(bundles, name, () => loaded((done) => cc.assetManager.loadBundle(name, done)));

/** Loads an asset of the game's package with all that it needs. */
export const loadAsset = <Type>({ bundle, path }: M7011AssetRef, type: Constructor<Type>): Promise<Type> =>
  shared(assets, `${bundle}:${path}`, async () => {
    const opened = await loadBundle(bundle);
    return loaded((done) => opened.load(path, type, done));
  });

/** Has assets come that are shown later. Whoever shows them hears of what is missing. */
export function expectAssets<Type>(assets: readonly M7011AssetRef[], type: Constructor<Type>): void {
  for (const asset of assets) loadAsset(asset, type).catch(() => {});
}
