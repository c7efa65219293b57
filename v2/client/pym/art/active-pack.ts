import { assets, type Texture } from '../../../../engine/index';
import { perfBegin, perfEnd } from '../../../../client/src/shared/Perf';
import { dragonSymbol, SOURCE_PACKS, sourcePack } from '../../../src/numeric/source-packs';
import { fail, requireValue } from '../../../src/primitives';
import type { PackTables } from '../../../src/pym/capture/dispatch';
import { cropCount } from './crops';
import type { DisplayFactory } from './skeletal/display-factory';
import type { PymFrame, PymPackMeta } from './pack-meta';
import { shootFilms } from './skeletal/films';
import { DragonBones } from './skeletal/runtime';

const LONGEST_STEP = 0.1;
const NO_TABLES: PackTables = {};

export interface PackFont {
  readonly frames: Readonly<Record<string, PymFrame>>;
}

/** A loaded pack. */
export interface PackContext {
  readonly meta: PymPackMeta;
  readonly factory: DisplayFactory;
  readonly fonts: Map<string, PackFont>;
}

/** What all art operations read. What they have built keeps working when another pack takes its place. */
const active: { id: number; context: PackContext | undefined } = { id: 7001, context: undefined };

/** A pack without a context is on its way. */
export function activate(id: number, context: PackContext | undefined): void {
  active.id = id;
  active.context = context;
}

export function activePack(): PackContext {
  requireValue(active.context, '7001_ART_NOT_LOADED');
  return active.context;
}

/** Also answers while another pack is on its way. */
export const isActivePack = (context: PackContext): boolean => active.context === context;

export const dragonPackId = (): number => active.id;

export const dragonData = (): PackTables => activePack().meta.tables;

/** Nothing while no pack is loaded. */
export const dragonTables = (): PackTables => active.context?.meta.tables ?? NO_TABLES;

/** Moves every armature of the active pack. Once a frame, with the seconds since the last one. */
export function tickDragon7001(dt: number): void {
  if (!active.context) return;
  const start = perfBegin();
  const { factory } = active.context;
  const step = Math.min(LONGEST_STEP, Math.max(0, dt));
  factory.dragonBones.advanceTime(step);
  shootFilms(factory, step * 1000);
  perfEnd('pym.dragon.tick', start);
}

export const isDragonFish = (species: string): boolean => dragonSymbol(species) !== undefined;

export function dragonArtEvidence() {
  return {
    ready: active.context !== undefined,
    core: `original-${DragonBones.VERSION}`,
    symbols: sourcePack(active.id).symbols.length,
    totalSymbols: [...SOURCE_PACKS.values()].reduce((sum, { symbols }) => sum + symbols.length, 0),
    packId: active.id,
    cachedTextures: cropCount(),
  };
}

/** The address of a resource; the pack has to name it. */
export function resourceUrl(name: string, { resources }: PymPackMeta = activePack().meta): string {
  return Object.hasOwn(resources, name) ? resources[name]! : fail(`7001_ART_NOT_FOUND ${name}`);
}

/** What the resource holds; nothing where its file wasn't loaded. */
export const resourceJson = <T>(name: string): T | undefined => assets.json<T>(resourceUrl(name));
export const resourceImage = (name: string): Texture | undefined => assets.texture(resourceUrl(name));
