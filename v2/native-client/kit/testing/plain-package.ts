import { vi } from 'vitest';
import { assets } from '../../../../engine/index';
import { FileError } from '../../../../files/file-fate';
import type { BundleWriter, FileContent } from '../../../src/packages/write';
import { PackageArt, type PackageCodes } from '../package/PackageArt';
import { PackageFiles } from '../package/PackageFiles';
import { useGamePackages } from '../package/packages';

const PNG = 0x89504e47;

/** As much of a png as tells its size. */
export function blankPng(width: number, height: number): Uint8Array {
  const bytes = new Uint8Array(24);
  const view = new DataView(bytes.buffer);
  view.setUint32(0, PNG);
  view.setUint32(16, width);
  view.setUint32(20, height);
  return bytes;
}

/** Node decodes no pictures: here they have a size and nothing else. */
export class BlankBitmap {
  constructor(
    readonly width: number,
    readonly height: number,
  ) {}
  close(): void {}
}

/** Only a png tells its size; any other picture is as large as an atlas may be. */
async function decode(file: Blob): Promise<BlankBitmap> {
  const view = new DataView(await file.arrayBuffer());
  const isPng = view.getUint32(0) === PNG;
  return isPng ? new BlankBitmap(view.getUint32(16), view.getUint32(20)) : new BlankBitmap(2048, 2048);
}

/** Puts plain files in the place of a game's installed package. What is read can be counted in `asked`, and `lost` on its way. */
export function usePackageFiles(files: Map<string, FileContent>) {
  if (typeof document === 'undefined') {
    vi.stubGlobal('ImageBitmap', BlankBitmap);
    vi.stubGlobal('createImageBitmap', decode);
  }
  const asked: string[] = [];
  const lost = new Set<string>();
  const read = async (path: string): Promise<FileContent> => {
    asked.push(path);
    const content = files.get(path);
    if (lost.has(path)) throw new FileError('FILE_LOST', path);
    if (content === undefined) throw new FileError('FILE_REFUSED', path);
    return content;
  };
  useGamePackages({
    files: async () => [...files.keys()],
    text: async (_, path) => (await read(path)) as string,
    url: (_, path) => path,
    cacheKey: (game) => `${game}:plain`,
  });
  assets.source = { bytes: async (path) => new Uint8Array((await read(path)) as Uint8Array).buffer };
  return { files, asked, lost };
}

/** The same for bundles, by the folders that they lie in. */
export function useBundles(bundles: Readonly<Record<string, BundleWriter>>) {
  const files = Object.entries(bundles).flatMap(([folder, bundle]) =>
    Array.from(bundle.files(), ([path, content]) => [`${folder}/${path}`, content] as const),
  );
  return usePackageFiles(new Map(files));
}

const CODE = 'ART';
const CODES: PackageCodes = {
  prefix: CODE,
  config: `${CODE}_CONFIG`,
  path: `${CODE}_PATH: `,
  asset: `${CODE}_ASSET: `,
  file: `${CODE}_FILE: `,
  ambiguousFile: `${CODE}_AMBIGUOUS_FILE: `,
  ambiguousRecord: `${CODE}_AMBIGUOUS_RECORD`,
  format: `${CODE}_FORMAT: `,
  instances: `${CODE}_EMPTY`,
  font: `${CODE}_FONT`,
};

/** The art in a package that holds these bundles, the game's own first. */
export async function openBundles(...bundles: readonly BundleWriter[]) {
  const plain = useBundles(Object.fromEntries(bundles.map((bundle) => [bundle.name, bundle])));
  return { ...plain, source: await openArt() };
}

/** The same for what is in place now. */
export async function openArt(): Promise<PackageArt> {
  const files = await PackageFiles.open(1);
  const configs = files.paths.filter((path) => /^[^/]+\/config\./.test(path));
  const read = await PackageArt.readBundles(files, configs, CODES.config);
  return new PackageArt(files, read, { codes: CODES });
}
