import { BundleIndex, readBundleConfig } from '../../../../src/packages';
import { voskPackages, type VoskSourceArt } from '../../art';

/** Things in a backpack have a bundle of their own, which several games share. */
const BUNDLE = /\/achievement\/config\.[\da-f]+\.json$/;
const FOLDER = 'texture/AchievementItem/';

/** The names of the pictures that a package has for them. */
export async function itemPictures(source: VoskSourceArt): Promise<ReadonlySet<string>> {
  const files = await voskPackages().files(source.sourceId);
  const file = files.find((path) => BUNDLE.test(path));
  if (!file) return new Set();
  const index = new BundleIndex(readBundleConfig(await source.data(file)));
  const paths = index.matching('cc.SpriteFrame', new RegExp(`^${FOLDER}`));
  return new Set(paths.map((path) => path.slice(FOLDER.length)));
}
