import { assets, type AssetRequest } from '../../../../engine/index';
import { fail, requireValue } from '../../../src/primitives';
import { activate, activePack, resourceUrl, type PackContext, type PackFont } from './active-pack';
import type { PymPackMeta } from './pack-meta';
import { packageAccess } from './package-access';
import { FONTS_7001, selectFiles7001, SKELETONS_7001 } from './selection-7001';
import { DisplayFactory } from './skeletal/display-factory';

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
  for (const [other, context] of loaded) if (other !== key) drain(context);
  if (known) return void (await assets.load(packFiles(id, known.meta)));
  const meta = await packageAccess().meta(id);
  const context = { meta, factory: new DisplayFactory(), fonts: new Map<string, PackFont>() };
  activate(id, context);
  for (const [name, size] of Object.entries(meta.late ?? {})) assets.expect(resourceUrl(name, meta), ...size);
  const fonts = fontsOf(id, meta);
  const lost = new Set(await assets.load(packFiles(id, meta)));
  readFonts(context, fonts);
  if (id === 7001) open7001(context);
  else openWhole(context);
  for (const name of fonts) lost.delete(resourceUrl(name + FONT, meta));
  // What is kept has to be whole: it is never loaded again, and its fish would stay invisible.
  requireValue(lost.size === 0, 'SOURCE_ART_MISSING');
  loaded.set(key, context);
}

/** Another game's pictures leave the graphics card. Its figures stay, for when the player comes back. */
function drain({ meta: { resources, sheets } }: PackContext): void {
  for (const url of [...Object.values(resources), ...sheets.map(({ png }) => png)]) assets.drain(url);
}

/** All that a room of the game begins with. Fonts are JSON, whatever their extension says. */
export function packFiles(id: number, meta: PymPackMeta): AssetRequest[] {
  const fonts = fontsOf(id, meta).map((name) => ({ url: resourceUrl(name + FONT, meta), kind: 'json' as const }));
  const late = new Set(lateFiles(meta));
  const files = id === 7001 ? selectFiles7001(meta) : Object.entries(meta.resources).flatMap(wholeFile);
  return [...files.filter((url) => !late.has(url)), ...fonts];
}

/** Sounds are loaded when they are played, and the lobby loads its own files. */
const wholeFile = ([name, url]: [string, string]) => (/_mp3$|_fnt$|\//.test(name) ? [] : url);

const lateFiles = (meta: PymPackMeta) => Object.keys(meta.late ?? {}).map((name) => resourceUrl(name, meta));

/**
 * Fetches what the active pack's room has begun without, one after another, for as long as the player stays: what he should
 * be seeing now before all else.
 */
export async function loadLatePictures(): Promise<void> {
  const { meta } = activePack();
  const urls = new Set(lateFiles(meta));
  while (urls.size > 0 && activePack().meta === meta) {
    const url = assets.mostMissed([...urls])!;
    urls.delete(url);
    await assets.load([url]);
  }
}

const fontsOf = (id: number, { resources }: PymPackMeta): readonly string[] =>
  id === 7001 ? FONTS_7001 : stemsOf(Object.keys(resources), FONT);

/** A fixed selection of the pack, all of which has to be there. */
function open7001(context: PackContext): void {
  for (const name of FONTS_7001) if (!context.fonts.has(name)) fail(`7001_ART_NOT_FOUND ${name}${FONT}`);
  for (const name of SKELETONS_7001) {
    if (!parseSkeleton(context, name)) fail(`7001_SKELETON_NOT_LOADED ${name}`);
  }
}

function openWhole(context: PackContext): void {
  for (const name of stemsOf(Object.keys(context.meta.resources), SKELETON)) {
    if (!parseSkeleton(context, name)) fail(`SOURCE_SKELETON_MISSING ${name}`);
  }
}

const stemsOf = (names: readonly string[], ending: string): string[] =>
  names.filter((name) => name.endsWith(ending)).map((name) => name.slice(0, -ending.length));

/** One that can't be read is left out. */
function readFonts({ meta, fonts }: PackContext, names: readonly string[]): void {
  for (const name of names) {
    const font = assets.json<PackFont>(resourceUrl(name + FONT, meta));
    if (font) fonts.set(name, font);
  }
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
