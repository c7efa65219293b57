import { assets, type Texture } from '../../../../engine/index';
import { packRow } from '../../../src/pym/capture/dispatch';
import { activePack, dragonData } from './active-pack';
import type { PymImageFrame } from './actors';
import { crop } from './crops';
import type { PymFrame } from './pack-meta';

interface SheetFile {
  readonly frames: Readonly<Record<string, PymFrame | undefined>>;
}

/** The places of a name in the loaded sheets. Some name their images with "_png" behind, and some don't. */
function* placesOf(name: string): Iterable<{ frame: PymFrame; image: Texture | undefined }> {
  for (const { json, png } of activePack().meta.sheets) {
    const frames = assets.json<SheetFile>(json)?.frames;
    const frame = frames?.[name] ?? frames?.[`${name}_png`] ?? frames?.[name.replace(/_png$/, '')];
    if (frame) yield { frame, image: assets.texture(png) };
  }
}

/** The files of the sheets that hold one of these images. */
export const dragonSheets = (names: readonly string[]): string[] =>
  activePack()
    .meta.sheets.filter(({ keys }) => names.some((name) => keys.includes(name) || keys.includes(`${name}_png`)))
    .flatMap(({ json, png }) => [json, png]);

/** An image of the active pack, out of its sheets or a file of its own. */
export function dragonImage(name: string): Texture | undefined {
  for (const { frame, image } of placesOf(name)) if (image) return crop(image, frame.x, frame.y, frame.w, frame.h);
  const { resources } = activePack().meta;
  return Object.hasOwn(resources, name) ? assets.texture(resources[name]!) : undefined;
}

export function dragonImageFrame(name: string): PymImageFrame | undefined {
  const texture = dragonImage(name);
  if (!texture) return undefined;
  for (const { frame } of placesOf(name)) {
    const { w, h, sourceW: width = w, sourceH: height = h, offX: offsetX = 0, offY: offsetY = 0 } = frame;
    return { texture, width, height, offsetX, offsetY };
  }
  return { texture, width: texture.width, height: texture.height, offsetX: 0, offsetY: 0 };
}

/** What a row of the pack's `ImageData` calls its picture: "{0}" stands for the language, "{1}" for the season. */
export function imageName(id: unknown): string | undefined {
  const name = packRow(dragonData(), 'ImageData', id)?.textureName;
  return typeof name === 'string' ? name.replace('{0}', 'cn').replace('{1}', 'base') : undefined;
}

/** The picture of a row of `ImageData`, which may have a file of its own. */
export function dragonRowImage(id: unknown): Texture | undefined {
  const name = imageName(id);
  return name ? (dragonImage(name) ?? dragonImage(`${name}_png`)) : undefined;
}

/** A room's background; the index counts from 1 and goes round. */
export function dragonBackground(index: number): Texture | undefined {
  const rows = dragonData().BattleBG ?? [];
  return dragonRowImage(rows[(index - 1) % rows.length]?.imageID);
}
