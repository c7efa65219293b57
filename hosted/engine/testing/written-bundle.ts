/*
 * Lets tests load bundles from memory. openWritten puts a source over the writer's files in place
 * of the engine's, then publishes and opens the bundle; plainPng makes pictures to write into one.
 * The source is shared, so after a second call the files of the first bundle can no longer be
 * read.
 */
import { assets } from '../../../engine/index';
import type { BundleWriter } from '../../../v2/src/packages/write';
import { assetManager, type Bundle } from '..';

/** Opens a bundle that a test has just written. */
export function openWritten(writer: BundleWriter): Promise<Bundle> {
  const files = writer.files();
  const folder = `remote/${writer.name}/`;
  assets.source = {
    bytes: async (url) => {
      const content = files.get(url.replace(folder, ''));
      if (content === undefined) throw new Error(`MISSING ${url}`);
      // The slice gives each caller a buffer of its own, exactly as long as the file.
      return (typeof content === 'string' ? new TextEncoder().encode(content) : content).slice().buffer as ArrayBuffer;
    },
  };
  // A bundle is published under the first file that its writer lists.
  assetManager.publish({ [writer.name]: folder + [...files.keys()][0]! });
  return assetManager.openBundle(writer.name);
}

/** A picture of one colour, as a file. */
export async function plainPng(color: string, size = 8): Promise<Uint8Array> {
  const canvas = new OffscreenCanvas(size, size);
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = color;
  pen.fillRect(0, 0, size, size);
  return new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
}
