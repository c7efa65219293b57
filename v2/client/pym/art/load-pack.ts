import { assets, type AssetRequest, type LoadFault } from '../../../../engine/index';
import { fateOf } from '../../../../files/file-fate';
import { stay } from '../../../../files/stay';
import { findPymGame } from '../games';
import { activate, activePack, isActivePack, resourceUrl, type PackContext, type PackFont } from './active-pack';
import { failArt } from './pack-files';
import type { PymPackMeta } from './pack-meta';
import { packageAccess } from './package-access';
import type { PackSelection } from './selection-7001';
import { DisplayFactory } from './skeletal/display-factory';

const SKELETON = '_ske_json';
const FONT = '_fnt';

/** Packs by game and version, for the life of the program. */
const loaded = new Map<string, PackContext>();
let lastLoad: Promise<void> = Promise.resolve();

type Told = (share: number) => void;

/**
 * Makes a game's pack the active one, loading it where its installed version isn't there yet. Calls wait for each other.
 * `told`: how much of it is there, from 0 to 1.
 */
export function loadSourcePack(id = 7001, told: Told = () => {}): Promise<void> {
  const load = lastLoad.then(() => loadNow(id, told));
  lastLoad = load.catch(() => {});
  return load;
}

async function loadNow(id: number, told: Told): Promise<void> {
  const key = packageAccess().cacheKey(id);
  const known = loaded.get(key);
  activate(id, known);
  // Its pictures may have left the memory since.
  if (known) return requireWhole(await loadFiles(id, known.meta, told));
  const meta = await packageAccess().meta(id);
  const context = { meta, factory: new DisplayFactory(), fonts: new Map<string, PackFont>() };
  activate(id, context);
  for (const [name, size] of Object.entries(meta.late ?? {})) assets.expect(resourceUrl(name, meta), ...size);
  const faults = await loadFiles(id, meta, told);
  readFonts(id, context);
  const selection = selectionOf(id);
  if (selection) openSelection(context, selection, faults);
  else openWhole(context, faults);
  requireWhole(faults);
  loaded.set(key, context);
}

/** Gives back what keeps the room closed. A pack may lack a font. */
async function loadFiles(id: number, meta: PymPackMeta, told: Told): Promise<LoadFault[]> {
  const fonts = new Set(fontsOf(id, meta).map((name) => resourceUrl(name + FONT, meta)));
  const faults = await assets.load(packFiles(id, meta), (done, of) => told(done / of));
  return faults.filter(({ url, cause }) => !fonts.has(url) || fateOf(cause) === 'FILE_LOST');
}

/** Without one of its pictures a fish would swim invisibly for as long as the player stays. */
function requireWhole(faults: readonly LoadFault[]): void {
  if (faults.length > 0) failArt('SOURCE_ART_MISSING', faults);
}

/** All that a room of the game begins with. Fonts are JSON, whatever their extension says. */
export function packFiles(id: number, meta: PymPackMeta): AssetRequest[] {
  const fonts = fontsOf(id, meta).map((name) => ({ url: resourceUrl(name + FONT, meta), kind: 'json' as const }));
  const late = new Set(lateFiles(meta));
  const files = selectionOf(id)?.files(meta) ?? Object.entries(meta.resources).flatMap(wholeFile);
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
  const pack = activePack();
  const urls = new Set(lateFiles(pack.meta));
  const lost: string[] = [];
  const here = stay();
  while (urls.size > 0 && isActivePack(pack) && !here.aborted) {
    const url = assets.mostMissed([...urls])!;
    urls.delete(url);
    const [fault] = await assets.load([url]);
    if (fateOf(fault?.cause) === 'FILE_LOST') lost.push(url);
    // Once more, after all others.
    if (urls.size === 0) for (const each of lost.splice(0)) urls.add(each);
  }
}

const selectionOf = (id: number): PackSelection | undefined => findPymGame(id)?.selection;

const fontsOf = (id: number, { resources }: PymPackMeta): readonly string[] =>
  selectionOf(id)?.fonts ?? stemsOf(Object.keys(resources), FONT);

function openSelection(context: PackContext, { fonts, skeletons }: PackSelection, faults: readonly LoadFault[]): void {
  for (const name of fonts) if (!context.fonts.has(name)) failArt(`7001_ART_NOT_FOUND ${name}${FONT}`, faults);
  for (const name of skeletons(context.meta)) {
    if (!parseSkeleton(context, name)) failArt(`7001_SKELETON_NOT_LOADED ${name}`, faults);
  }
}

function openWhole(context: PackContext, faults: readonly LoadFault[]): void {
  for (const name of stemsOf(Object.keys(context.meta.resources), SKELETON)) {
    if (!parseSkeleton(context, name)) failArt(`SOURCE_SKELETON_MISSING ${name}`, faults);
  }
}

const stemsOf = (names: readonly string[], ending: string): string[] =>
  names.filter((name) => name.endsWith(ending)).map((name) => name.slice(0, -ending.length));

/** One that can't be read is left out. */
function readFonts(id: number, { meta, fonts }: PackContext): void {
  for (const name of fontsOf(id, meta)) {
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
