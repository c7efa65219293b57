import { assets, type Texture } from '../../../../engine/index';
import { packRow } from '../../../src/pym/capture/dispatch';
import { activePack, dragonData } from './active-pack';
import type { PymImageFrame } from './actors';
import { crop } from './crops';
import type { PymFrame } from './pack-meta';

interface SheetFile {
  readonly frames: Readonly<Record<string, PymFrame | undefined>>;
}

/** The places of a name in the loaded sheets; some sheets name their images with "_png" behind. */
function* placesOf(name: string): Iterable<{ frame: PymFrame; image: Texture | undefined }> {
  for (const { json, png } of activePack().meta.sheets) {
    const frames = assets.json<SheetFile>(json)?.frames;
    const frame = frames?.[name] ?? frames?.[`${name}_png`];
    if (frame) yield { frame, image: assets.texture(png) };
  }
}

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

/** A room's background; the index counts from 1 and goes round. */
export function dragonBackground(index: number): Texture | undefined {
  const tables = dragonData();
  const rows = tables.BattleBG ?? [];
  const image = packRow(tables, 'ImageData', rows[(index - 1) % rows.length]?.imageID);
  if (typeof image?.textureName !== 'string') return undefined;
  const name = image.textureName.replace('{0}', 'cn').replace('{1}', 'base');
  return dragonImage(name) ?? dragonImage(`${name}_png`);
}
