/*
 * Lays bundles out as package files and opens a loader on them. The files are registered before
 * the source opens, since opening is what reads them.
 */
import { MIRROR7011_HOME } from '../../../../src/mirror7011/art/asset';
import type { BundleWriter } from '../../../../src/packages/write';
import { usePackageFiles } from '../../../kit/testing/plain-package';
import { M7011Loader } from '../package/M7011Loader';
import { M7011Source } from '../package/M7011Source';

/** Puts bundles in the place of the game's own, and opens them. */
export async function openGame(...bundles: readonly BundleWriter[]): Promise<M7011Loader> {
  const files = bundles.flatMap((bundle) =>
    Array.from(bundle.files(), ([path, content]) => {
      // Whatever stands between the two ends of a config's name is dropped: config.ab12.json is
      // stored as config.json.
      const name = path.startsWith('config.') ? 'config.json' : path;
      return [`${MIRROR7011_HOME}assets/${bundle.name}/${name}`, content] as const;
    }),
  );
  usePackageFiles(new Map(files));
  return new M7011Loader(await M7011Source.open());
}
