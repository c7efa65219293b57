import { fail } from '../../../src/primitives';
import { createDragonDisplayFactory, packageAccess, type DisplayFactory, type PymPackMeta } from '../art';
import { parseSkeleton } from '../art/load-pack';
import { PackageCache, type LoadFiles } from '../art/PackageCache';
import { failArt, PackFiles, sheetFiles, type PackFontPage, type PackPicture } from '../art/pack-files';
import { controlImages, controlNames } from './control-names';

/** What the controls of one pack version are drawn with. Its figures keep a clock of their own: they outlive the pack's. */
export interface ControlArt {
  readonly pictures: ReadonlyMap<string, PackPicture>;
  readonly fonts: ReadonlyMap<string, PackFontPage>;
  readonly factory: DisplayFactory;
  /** Mode buttons on show; the clock runs while there are any. */
  modeButtons: number;
}

const cache = new PackageCache(readArt);

/** Loads the control art of a pack's installed version, once. A failed load may be tried again. */
export const loadPymNativeCannonControls = async (pack: number): Promise<void> => void (await cache.load(pack));

export const controlArt = (pack: number): ControlArt =>
  cache.get(pack) ?? fail(`PYM_NATIVE_CONTROLS_NOT_LOADED ${pack}`);

export const controlPicture = (pack: number, name: string): PackPicture =>
  controlArt(pack).pictures.get(name) ?? fail(`PYM_NATIVE_UI_IMAGE ${name}`);

async function readArt(pack: number, load: LoadFiles): Promise<ControlArt> {
  const { ownFont, peerFont, modeSkeleton } = controlNames(pack);
  const meta = await packageAccess().meta(pack);
  const files = new PackFiles(meta, 'PYM_NATIVE_UI_MISSING');
  const images = controlImages(pack);
  const fonts = [ownFont, peerFont];
  const figures = skeletonFiles(meta, modeSkeleton);
  const failed = await load([
    ...sheetFiles(files.sheets(images)),
    ...fonts.flatMap((name) => files.fontFiles(name)),
    ...figures.map((name) => files.url(name)),
  ]);
  const lost = figures.find((name) => failed.some(({ url }) => url === files.url(name)));
  if (lost) failArt(`PYM_NATIVE_UI_MISSING ${lost}`, failed);

  const factory = createDragonDisplayFactory();
  parseSkeleton({ meta, factory, fonts: new Map() }, modeSkeleton);
  return {
    pictures: new Map(
      images.map((name) => [name, files.picture(name) ?? failArt(`PYM_NATIVE_UI_IMAGE ${name}`, failed)]),
    ),
    fonts: new Map(fonts.map((name) => [name, files.font(name) ?? failArt(`PYM_NATIVE_UI_FONT ${name}`, failed)])),
    factory,
    modeButtons: 0,
  };
}

/** The skeleton and its atlases, each with its picture. */
function skeletonFiles({ resources }: PymPackMeta, skeleton: string): string[] {
  const atlases = Object.keys(resources).filter((name) => name.startsWith(`${skeleton}_tex`) && name.endsWith('_json'));
  return [`${skeleton}_ske_json`, ...atlases.flatMap((name) => [name, name.replace(/_json$/, '_png')])];
}
