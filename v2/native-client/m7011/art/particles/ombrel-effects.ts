/*
 * Gathers the boss's emitters in three groups: those that his paths' tracks switch, the reaction
 * from a separate hit prefab, and the smoke nodes of his own prefab. `readM7011OmbrelEmitters`
 * first works out which paths are wanted, then reads the groups side by side. `readTracked` tests
 * each node, and for one with a ribbon it has `readTrailLook` fetch the look and `checkBase` test
 * the emitter. Surprises in the tracked emitters or the reaction refuse the whole reading, while
 * smoke that can't be read is merely left out.
 */
import { MIRROR7011_ASSETS, type M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import { MIRROR7011_BONES, MIRROR7011_EMITTERS } from '../../../../src/mirror7011/art/symbols';
import { readM7011ParticleMaterial, transform } from '../../../../src/packages/model';
import type { AssetDocument } from '../../../../src/packages/model/asset-source';
import { componentsOf, nodesOf, prefabNode } from '../../../../src/packages/model/prefab/prefab';
import { list, numberOr, type Fields } from '../../../../src/packages/model/records';
import { fail, requireValue } from '../../../../src/primitives';
import type { M7011OmbrelPath } from '../../../../src/mirror7011/art/descriptor';
import type { M7011Loader } from '../package/M7011Loader';
import { parentOf } from '../package/prefab-nodes';
import {
  isOn,
  readM7011BattleEmitters,
  readM7011Emitter,
  type M7011EmitterArt,
  type ParticleLook,
} from './emitter-art';
import { readOwnEmitters } from './feature-sets';
import type { M7011OmbrelEffects } from './M7011OmbrelParticles';
import { combine } from './pose';

const TRAIL_MATERIAL = 'WFX_T_MF Side RIFLE1 A8';
/** What his paths switch lies below these. */
const SWITCHED = new Set<unknown>(['EX', 'FBX']);
const SMOKE = new Set<unknown>(['Hit_Smoke_Cartoon', 'Hit_Smoke']);

/** Reads the boss's particles. His paths say which of them they switch. */
export async function readM7011OmbrelEmitters(
  loader: M7011Loader,
  ref: M7011AssetRef,
  paths: Readonly<Record<string, Pick<M7011OmbrelPath, 'tracks'>>>,
): Promise<M7011OmbrelEffects> {
  const document = await loader.prefab(ref);
  const nodes = nodesOf(document);
  // A track without keys switches nothing, so its path isn't wanted; `flatMap` drops the empty
  // list it gives.
  const wanted = new Set(
    Object.values(paths).flatMap(({ tracks }) => tracks.flatMap(({ path, keys }) => (keys.length ? path : []))),
  );
  const { source } = loader;
  const hit = MIRROR7011_ASSETS.ombrelHit;
  const hasHit = document.dependencies.some(
    ({ field, uuid }) => field === 'asset' && source.assetName(uuid) === hit.path,
  );
  // The hit prefab is read on its own below, so this makes sure that the boss's prefab really
  // refers to it.
  requireValue(hasHit, 'M7011_SOURCE_OMBREL_HIT_PREFAB');

  // The parent is required because `readOwnEmitters` is told to build the parent's transform into
  // the pose.
  const smoke = nodes.filter((node) => SMOKE.has(node._name) && parentOf(document, node));
  const [tracked, reaction, embedded] = await Promise.all([
    Promise.all(nodes.map((node) => readTracked(loader, ref, document, node, wanted))),
    readM7011BattleEmitters(loader, hit, 1),
    readOwnEmitters(loader, ref, document, smoke, 'M7011_OMBREL_HIT_PARTICLE_SOURCE:', true),
  ]);
  const found = new Map(tracked.filter((each) => each !== undefined));
  // The count must match exactly, so too many are refused like too few. Nodes that share a path
  // fall together in the map and count once.
  requireValue(found.size === MIRROR7011_EMITTERS.ombrel, `M7011_SOURCE_OMBREL_TRACKED_EMITTERS:${found.size}`);
  return { tracked: found, reaction, embedded };
}

async function readTracked(
  loader: M7011Loader,
  ref: M7011AssetRef,
  document: AssetDocument,
  node: Fields,
  wanted: ReadonlySet<string>,
): Promise<readonly [string, M7011EmitterArt] | undefined> {
  const parent = parentOf(document, node);
  // Built from the names of the node and its parent alone, under a fixed prefix. It must be
  // spelled just as in the tracks, because it is both the test against `wanted` and the key of the
  // result.
  const path = `${MIRROR7011_BONES.ombrelTracks}/${String(parent?._name)}/${String(node._name)}`;
  const system = componentsOf(document, node, 'cc.ParticleSystem')[0]?.data;
  // Only an explicit false switches a system off; a missing field counts as on.
  const plays = system && system.playOnAwake !== false && system._enabled !== false;
  if (!parent || !SWITCHED.has(parent._name) || !plays || !wanted.has(path)) return undefined;
  const local = transform(node);
  const place = { transform: combine(transform(parent), local), local, extra: false, enabled: true };
  const trail = isOn(document, system._trailModule) ? await readTrailLook(loader, ref, document, system) : undefined;
  const emitter = await readM7011Emitter(loader, ref, document, String(node._name), system, place, trail);
  // The check needs the finished art, so it can't come before the reading.
  if (trail) checkBase(emitter, system);
  return [path, emitter];
}

/** What draws a ribbon; refused where the package wants ribbons of another kind. */
async function readTrailLook(
  loader: M7011Loader,
  { bundle }: M7011AssetRef,
  document: AssetDocument,
  system: Fields,
): Promise<ParticleLook> {
  const trail = prefabNode(document, system._trailModule)?.data ?? {};
  const materials = list(system._materials);
  // The second material is the trail's. Some lists are wrapped in another one.
  const place = Array.isArray(materials[0]) ? materials[0][1] : materials[1];
  const material = document.dependencies[place as number]?.uuid;
  // The first four fields must be present with just these values. The last three also pass when
  // missing: an absent least distance, for one, counts as 0.1.
  const isKnown =
    trail.mode === 0 &&
    trail.textureMode === 0 &&
    trail._space === 0 &&
    trail.widthFromParticle === false &&
    trail.colorFromParticle !== true &&
    trail.existWithParticles !== false &&
    numberOr(trail._minParticleDistance, 0.1) > 0;
  if (!material || !isKnown) return fail('M7011_SOURCE_OMBREL_TRAIL_MODE');
  // The texture is found through the material's own dependencies, not through the prefab's.
  const { dependencies } = await loader.source.read(material, bundle);
  const picture = dependencies.find(({ field }) => field === 'mainTexture')?.uuid;
  if (!picture) return fail('M7011_SOURCE_OMBREL_TRAIL_TEXTURE');
  const [texture, look] = await Promise.all([
    loader.imageOf(picture, bundle),
    readM7011ParticleMaterial(loader.source, material, bundle, TRAIL_MATERIAL, 0, true),
  ]);
  return { texture, material: look };
}

/** Particles with ribbons must show nothing by themselves. */
function checkBase({ art }: M7011EmitterArt, system: Fields): void {
  // A share of 1 asks for the upper end of the start size, so 0 there means no width at birth.
  // Separate sizes for each axis are refused, since only the first is looked at. An emitter
  // without a trail counts as having a trail life of 0 and fails too.
  const isClear = art.startSize[0](0, 1) === 0 && system.startSize3D !== true;
  requireValue(isClear && art.speed > 0 && (art.trail?.life(0, 1) ?? 0) > 0, 'M7011_SOURCE_OMBREL_TRAIL_BASE');
}
