/*
 * Gathers what a skeleton needs, its binary data, the atlas text from its record and the page
 * textures, and hands them to the decoder. Layout and page count are checked before any file is
 * loaded.
 */
import type { CorvoAssetName } from '../../../src/mirror-corvo/art';
import { list } from '../../../src/packages/model/records';
import { fail } from '../../../src/primitives';
import { decodeVexaSpine38, type DecodedSkeleton } from '../../kit/skeleton';
import type { CorvoSourceAssets } from './CorvoSourceAssets';

const PAGE = /\.(?:png|webp|jpe?g)$/i;

export async function readSpine(source: CorvoSourceAssets, name: CorvoAssetName): Promise<DecodedSkeleton> {
  const id = await source.idOf(name, 'sp.SkeletonData');
  const { value, dependencies } = await source.original(id);
  const [, , extension, atlas] = list(value);
  if (extension !== '.bin' || typeof atlas !== 'string') return fail(`CORVO_NATIVE_SPINE_LAYOUT: ${id}`);
  // Trimming also removes carriage returns, which would keep the page pattern from matching at the
  // line's end.
  const lines = atlas.split('\n').map((line) => line.trim());
  const pages = lines.filter((line) => PAGE.test(line));
  const images = dependencies.filter((each) => source.hasNative(each, 'image'));
  if (pages.length === 0 || pages.length !== images.length) return fail(`CORVO_NATIVE_SPINE_PAGES: ${id}`);
  const [bytes, textures] = await Promise.all([
    source.bytes(id),
    Promise.all(images.map((image) => source.image(image))),
  ]);
  // Pages and images are paired by position alone: the first page named in the atlas gets the
  // first image among the dependencies.
  return decodeVexaSpine38(bytes, atlas, new Map(pages.map((page, i) => [page, textures[i]!])));
}
