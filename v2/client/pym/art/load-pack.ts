import { assets } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { activate, resourceUrl, type PackContext, type PackFont } from './active-pack';
import { DisplayFactory } from './skeletal/display-factory';
import { packageAccess } from './package-access';
import { FONTS_7001, selectFiles7001, SKELETONS_7001 } from './selection-7001';

const SKELETON = '_ske_json';
const FONT = '_fnt';

/** Packs by game and version, for the life of the program. */
const loaded = new Map<string, PackContext>();
let lastLoad: Promise<void> = Promise.resolve();

/** Makes a game's pack the active one, loading it where its installed version isn't there yet. Calls wait for each other. */
export function loadSourcePack(id = 7001): Promise<void> {
  const load = lastLoad.then(() => loadNow(id));
  lastLoad = load.catch(() => {});
  return load;
}

async function loadNow(id: number): Promise<void> {
  const key = packageAccess().cacheKey(id);
  const known = loaded.get(key);
  activate(id, known);
  if (known) return;
  const meta = await packageAccess().meta(id);
  const context = { meta, factory: new DisplayFactory(), fonts: new Map<string, PackFont>() };
  activate(id, context);
  await (id === 7001 ? load7001(context) : loadWhole(context));
  loaded.set(key, context);
}

/** A fixed selection of the pack, all of which has to be there. */
async function load7001(context: PackContext): Promise<void> {
  await assets.load(selectFiles7001(context.meta));
  await loadFonts(context, FONTS_7001);
  for (const name of FONTS_7001) if (!context.fonts.has(name)) fail(`7001_ART_NOT_FOUND ${name}${FONT}`);
  for (const name of SKELETONS_7001) {
    if (!parseSkeleton(context, name)) fail(`7001_SKELETON_NOT_LOADED ${name}`);
  }
}

async function loadWhole(context: PackContext): Promise<void> {
  const names = Object.keys(context.meta.resources);
  const files = names.filter((name) => !name.endsWith('_mp3') && !name.endsWith(FONT));
  await assets.load(files.map((name) => context.meta.resources[name]!));
  await loadFonts(context, stemsOf(names, FONT));
  for (const name of stemsOf(names, SKELETON)) {
    if (!parseSkeleton(context, name)) fail(`SOURCE_SKELETON_MISSING ${name}`);
  }
}

const stemsOf = (names: readonly string[], ending: string): string[] =>
  names.filter((name) => name.endsWith(ending)).map((name) => name.slice(0, -ending.length));

/** Fonts are JSON, whatever their extension says. One that can't be read is left out. */
async function loadFonts({ meta, fonts }: PackContext, names: readonly string[]): Promise<void> {
  const urls = names.map((name) => resourceUrl(name + FONT, meta));
  await assets.load(urls.map((url) => ({ url, kind: 'json' })));
  names.forEach((name, i) => {
    const font = assets.json<PackFont>(urls[i]!);
    if (font) fonts.set(name, font);
  });
}

/** Hands a skeleton and its atlases to the factory. False when the skeleton's file wasn't loaded. */
export function parseSkeleton({ meta, factory }: PackContext, name: string): boolean {
  if (factory.getDragonBonesData(name)) return true;
  const skeleton = assets.json(resourceUrl(name + SKELETON, meta));
  if (!skeleton) return false;
  factory.parseDragonBonesData(skeleton, name);
  for (const atlas of stemsOf(Object.keys(meta.resources), '_json')) {
    if (!atlas.startsWith(`${name}_tex`)) continue;
    const regions = assets.json(meta.resources[`${atlas}_json`]!);
    const image = assets.texture(meta.resources[`${atlas}_png`] ?? '');
    if (regions && image) factory.parseTextureAtlasData(regions, image, name);
  }
  return true;
}
