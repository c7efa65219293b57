import { MIRROR7011_ASSETS, MIRROR7011_HOME } from '../../../../src/mirror7011/art/asset';
import { mirror7011OriginalUi, type M7011OriginalUi } from '../../../../src/mirror7011/art/original-ui';
import { fieldsOf, type Fields } from '../../../../src/packages/model/records';
import { requireValue } from '../../../../src/primitives';
import { openPackage } from '../../../kit/package/packages';
import { PackageArt, type PackageCodes } from '../../../kit/package/PackageArt';
import { PackageFiles } from '../../../kit/package/PackageFiles';

export const M7011 = 7011;

const BUNDLES = `${MIRROR7011_HOME}assets/`;
const CONFIG = '/config.json';

const CODES: PackageCodes = {
  prefix: 'M7011_ART',
  config: 'M7011_SOURCE_BUNDLE',
  path: 'M7011_SOURCE_ASSET:',
  asset: 'M7011_SOURCE_IMPORT_ASSET:',
  file: 'M7011_SOURCE_NATIVE_ASSET:',
  format: 'M7011_SOURCE_PACK_VERSION:',
  instances: 'M7011_SOURCE_INSTANCES',
  font: 'M7011_ART_FONT',
  id: 'M7011_SOURCE_ID',
};

/** The art in the game's package, by the names of its many bundles. */
export class M7011Source extends PackageArt {
  /** The same reader for the choice of a hall, the rooms and the help. */
  static open(): Promise<M7011Source> {
    return openPackage(M7011, async () => {
      const files = await PackageFiles.open(M7011);
      const configs = files.paths.filter((path) => path.startsWith(BUNDLES) && path.endsWith(CONFIG));
      requireValue(configs.length, 'M7011_SOURCE_BUNDLES');
      return new M7011Source(files, await PackageArt.readBundles(files, configs, CODES.config), {
        codes: CODES,
        atlas: { sparse: true },
      });
    });
  }

  /** The game's own tables, by their names. */
  async tables(): Promise<Fields> {
    const { helpData: ref } = MIRROR7011_ASSETS;
    const document = await this.read(this.namedAsset(ref, 'cc.JsonAsset'), ref.bundle);
    const [first] = document.instances;
    // They stand in the asset itself, or in its own field.
    return fieldsOf((document.fields(first)?.data ?? fieldsOf(first)).json);
  }

  /** The names of the game's own interface; ours where the package has no tables. */
  async originalUi(): Promise<M7011OriginalUi> {
    const tables = await this.optional('the tables', this.tables());
    return mirror7011OriginalUi(tables, (name, type) => this.endingWith(name, type));
  }

  override lacks(what: string): void {
    if (!this.gaps.includes(what)) console.warn('M7011_ART_GAP', what);
    super.lacks(what);
  }
}
