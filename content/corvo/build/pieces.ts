import { BundleWriter, ListedWriter, type AssetLink } from '../../../v2/src/packages/write';
import { CORVO_ASSETS, CORVO_BUNDLES, type CorvoBundle } from '../../../v2/src/mirror-corvo/art';
import { writeFile } from '../../hosted/bundle/write-file';
import type { Output, Samples } from '../../kit';

/** Some assets of one bundle that are made together, beside all others. */
export interface Piece {
  readonly name: string;
  readonly bundle: CorvoBundle;
  /** What takes long. Bytes go into files of their own, and are left out of what is kept. */
  make(): unknown;
  /** Adds the assets, with the bytes or without. */
  add(writer: ListedWriter, made: unknown): void;
  /** What the piece lets be heard, where it is a sound. */
  readonly sound?: { readonly path: string; play(): Samples };
}

export const piece = <Made>(
  name: string,
  make: () => Made,
  add: (writer: ListedWriter, made: Made) => void,
  bundle: CorvoBundle = 'resources',
): Piece => ({ name, bundle, make, add: (writer, made) => add(writer, made as Made) });

export const soundPiece = (path: string, play: () => Samples): Piece => ({
  name: path,
  bundle: 'resources',
  make: () => null,
  add: (writer) => void addSound(writer, path),
  sound: { path, play },
});

const addSound = ({ bundle }: ListedWriter, path: string): AssetLink =>
  bundle.native(path, 'cc.AudioClip', { suffix: '.mp3' });

/** Readers know the main bundle's scenes by the name of its pack. */
const PACKS: Partial<Record<CorvoBundle, string>> = { main: '019e50685' };

const folderOf = (bundle: CorvoBundle) => `games/21008/${CORVO_ASSETS}${bundle}`;

const writerOf = (bundle: CorvoBundle) =>
  new ListedWriter(new BundleWriter(bundle, { config: CORVO_BUNDLES[bundle], pack: PACKS[bundle] }));

/** Makes a piece and writes its large files. Gives what `writeBundles` has to know of it. */
export function makePiece(output: Output, { bundle, make, add, sound }: Piece): unknown {
  const writer = writerOf(bundle);
  if (sound) {
    const { id } = addSound(writer, sound.path);
    output.sound(`${folderOf(bundle)}/native/${id.slice(0, 2)}/${id}.mp3`, sound.play());
    return null;
  }
  const made = make();
  add(writer, made);
  for (const [file, content] of writer.bundle.files())
    if (file.startsWith('native/')) writeFile(output, `${folderOf(bundle)}/${file}`, content);
  return withoutBytes(made);
}

function withoutBytes(value: unknown): unknown {
  if (value instanceof Uint8Array) return undefined;
  if (Array.isArray(value)) return value.map(withoutBytes);
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(Object.entries(value).map(([name, each]) => [name, withoutBytes(each)]));
}

export function writeBundles(output: Output, pieces: readonly Piece[], made: ReadonlyMap<string, unknown>): void {
  for (const bundle of Object.keys(CORVO_BUNDLES) as CorvoBundle[]) {
    const writer = writerOf(bundle);
    for (const each of pieces) if (each.bundle === bundle) each.add(writer, made.get(each.name));
    for (const [file, content] of writer.bundle.files())
      if (!file.startsWith('native/')) writeFile(output, `${folderOf(bundle)}/${file}`, content);
  }
}
