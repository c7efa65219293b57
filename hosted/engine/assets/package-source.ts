import type { OriginalAssetSource } from '../../../v2/src/packages/model';
import type { Bundle } from './bundle';

const missing = (what: string): never => {
  throw new Error(`HOSTED_ASSET: ${what}`);
};

/** The open bundles as readers of models see a package. A file is known by the id of its asset. */
export const packageSource = (bundle: Bundle): OriginalAssetSource => ({
  async read(id) {
    const place = bundle.find(id) ?? missing(id);
    return Object.assign(await place.bundle.record(place.index), { id });
  },
  namedAsset: ({ path }) => missing(path),
  hasAsset(id, type) {
    const place = bundle.find(id);
    return place?.bundle.index.typeAt(place.index) === type;
  },
  nativeFile: (id) => id,
  assetName(id) {
    const place = bundle.find(id);
    return place?.bundle.index.pathAt(place.index);
  },
});
