import { assets, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import {
  createDragonDisplayFactory,
  packageAccess,
  type DisplayFactory,
  type PymFrame,
  type PymPackMeta,
} from '../art';
import { crop } from '../art/crops';
import { parseSkeleton } from '../art/load-pack';
import { controlImages, controlNames } from './control-names';

export interface ControlPicture {
  readonly texture: Texture;
  readonly frame: PymFrame;
}

export interface ControlFont {
  readonly frames: Readonly<Record<string, PymFrame>>;
  readonly page: Texture;
}

/** What the controls of one pack version are drawn with. Its figures keep a clock of their own: they outlive the pack's. */
export interface ControlArt {
  readonly pictures: ReadonlyMap<string, ControlPicture>;
  readonly fonts: ReadonlyMap<string, ControlFont>;
  readonly factory: DisplayFactory;
  /** Mode buttons on show; the clock runs while there are any. */
  modeButtons: number;
}

/** By game and version, for the life of the program. */
const loaded = new Map<string, ControlArt>();
const loading = new Map<string, Promise<void>>();

/** Loads the control art of a pack's installed version, once. A failed load may be tried again. */
export async function loadPymNativeCannonControls(pack: number): Promise<void> {
  const key = packageAccess().cacheKey(pack);
  if (loaded.has(key)) return;
  let load = loading.get(key);
  if (!load) {
    load = readArt(pack)
      .then((art) => void loaded.set(key, art))
      .finally(() => loading.delete(key));
    loading.set(key, load);
  }
  await load;
}

export const controlArt = (pack: number): ControlArt =>
  loaded.get(packageAccess().cacheKey(pack)) ?? fail(`PYM_NATIVE_CONTROLS_NOT_LOADED ${pack}`);

export const controlPicture = (pack: number, name: string): ControlPicture =>
  controlArt(pack).pictures.get(name) ?? fail(`PYM_NATIVE_UI_IMAGE ${name}`);

interface SheetFile {
  readonly frames: Readonly<Record<string, PymFrame | undefined>>;
}

async function readArt(pack: number): Promise<ControlArt> {
  const { ownFont, peerFont, modeSkeleton } = controlNames(pack);
  const meta = await packageAccess().meta(pack);
  const images = controlImages(pack);
  const sheets = meta.sheets.filter(({ keys }) => images.some((name) => keys.includes(name)));
  const fonts = [ownFont, peerFont];
  const figures = skeletonFiles(meta, modeSkeleton);
  const failed = await assets.load([
    ...sheets.flatMap(({ json, png }) => [json, png]),
    ...fonts.flatMap((name) => [urlIn(meta, `${name}_png`), fontFile(meta, name)]),
    ...figures.map((name) => urlIn(meta, name)),
  ]);
  const lost = figures.find((name) => failed.includes(urlIn(meta, name)));
  if (lost) fail(`PYM_NATIVE_UI_MISSING ${lost}`);

  const factory = createDragonDisplayFactory();
  parseSkeleton({ meta, factory, fonts: new Map() }, modeSkeleton);
  return {
    pictures: new Map(images.map((name) => [name, findPicture(sheets, name)])),
    fonts: new Map(fonts.map((name) => [name, findFont(meta, name)])),
    factory,
    modeButtons: 0,
  };
}

const urlIn = ({ resources }: PymPackMeta, name: string): string =>
  Object.hasOwn(resources, name) ? resources[name]! : fail(`PYM_NATIVE_UI_MISSING ${name}`);

/** Fonts are JSON, whatever their extension says. */
const fontFile = (meta: PymPackMeta, name: string) => ({ url: urlIn(meta, `${name}_fnt`), kind: 'json' as const });

/** The skeleton and its atlases, each with its picture. */
function skeletonFiles({ resources }: PymPackMeta, skeleton: string): string[] {
  const atlases = Object.keys(resources).filter((name) => name.startsWith(`${skeleton}_tex`) && name.endsWith('_json'));
  return [`${skeleton}_ske_json`, ...atlases.flatMap((name) => [name, name.replace(/_json$/, '_png')])];
}

function findPicture(sheets: PymPackMeta['sheets'], name: string): ControlPicture {
  for (const { json, png } of sheets) {
    const frame = assets.json<SheetFile>(json)?.frames[name];
    const sheet = assets.texture(png);
    if (frame && sheet) return { frame, texture: crop(sheet, frame.x, frame.y, frame.w, frame.h) };
  }
  return fail(`PYM_NATIVE_UI_IMAGE ${name}`);
}

function findFont(meta: PymPackMeta, name: string): ControlFont {
  const file = assets.json<Pick<ControlFont, 'frames'>>(fontFile(meta, name).url);
  const page = assets.texture(urlIn(meta, `${name}_png`));
  return file && page ? { frames: file.frames, page } : fail(`PYM_NATIVE_UI_FONT ${name}`);
}
