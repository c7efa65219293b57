/*
 * Serves freshly written bundles from memory through the same interface as a real package. The
 * files of each writer go into one map under the bundle's folder, and an index is read from its
 * config. Lookups by id then ask the bundles in turn, and the path they find leads back into the
 * map.
 */
import { BundleIndex, expandId, filesByAsset, readBundleConfig, readImport } from '../..';
import type { BundleWriter, FileContent } from '../../write';
import type { BinaryLoader, OriginalAssetSource } from '../asset-source';

/** A package for tests: bundles as they have just been written. */
export function writtenSource(...writers: BundleWriter[]): { source: OriginalAssetSource; readBinary: BinaryLoader } {
  const content = new Map<string, FileContent>();
  const bundles = writers.map((writer) => {
    const files = writer.files();
    // The config has to be the first file a writer gives; its text is parsed below.
    const [[, config] = []] = files;
    const folder = `${writer.name}/`;
    for (const [path, bytes] of files) content.set(folder + path, bytes);
    const index = new BundleIndex(readBundleConfig(JSON.parse(config as string)));
    return { name: writer.name, index, files: filesByAsset(folder, content.keys()) };
  });
  /** What one of the bundles knows; the preferred one is asked first. */
  const search = <Found>(ask: (bundle: (typeof bundles)[number]) => Found | undefined, preferred?: string) => {
    // The sort is stable: the preferred bundle moves to the front and the others keep the order of
    // the writers.
    const order = bundles.toSorted((one, other) => Number(other.name === preferred) - Number(one.name === preferred));
    for (const bundle of order) {
      const found = ask(bundle);
      // Only undefined sends the search on to the next bundle, so an answer such as 0 or an empty
      // text would end it.
      if (found !== undefined) return found;
    }
    return undefined;
  };
  // It throws where a value is expected, so it can stand behind `??` without widening the type.
  const missing = (what: string): never => {
    throw new Error(`MISSING:${what}`);
  };
  const fileOf = (kind: string, id: string, extension: RegExp, preferred?: string) =>
    search(({ files }) => files.get(`${kind}:${expandId(id)}`)?.find((file) => extension.test(file)), preferred);

  const source: OriginalAssetSource = {
    read: async (id, preferred) =>
      search(({ index, files }) => {
        // An id this bundle lacks is looked up as -1. Without a place or an import file the next
        // bundle is asked.
        const place = index.packOf(index.indexOf(id) ?? -1);
        const [file] = files.get(`import:${place?.pack}`) ?? [];
        if (!place || !file) return undefined;
        const document = readImport(JSON.parse(content.get(file) as string), place.position);
        return Object.assign(document, { id });
      }, preferred) ?? missing(id),
    namedAsset: ({ bundle, path }, type) =>
      search(({ name, index }) => (name === bundle ? index.idAt(index.named(path, type) ?? -1) : undefined)) ??
      missing(path),
    // A type that differs becomes undefined, not false, or the first bundle would end the search
    // for all.
    hasAsset: (id, type) => search(({ index }) => index.typeAt(index.indexOf(id) ?? -1) === type || undefined) ?? false,
    nativeFile: (id, extension, preferred) => fileOf('native', id, extension, preferred) ?? missing(id),
    animationFile: (id, preferred) => fileOf('import', id, /\.cconb$/, preferred),
    assetName: (id) => search(({ index }) => index.pathAt(index.indexOf(id) ?? -1)),
  };
  return { source, readBinary: async (path) => (content.get(path) as Uint8Array | undefined) ?? missing(path) };
}
