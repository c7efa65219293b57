import type { Texture } from '../../../../../engine/index';
import type { M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import {
  readM7011ImpactMaterial,
  readM7011ParticleMaterial,
  transform,
  type M7011MeshPart,
  type M7011ParticleMaterialSpec,
  type M7011Transform,
} from '../../../../src/packages/model';
import type { AssetDocument } from '../../../../src/packages/model/asset-source';
import { componentsOf, prefabChildren, prefabNode } from '../../../../src/packages/model/prefab/prefab';
import { numberOr, type Fields } from '../../../../src/packages/model/records';
import { UNMOVED } from '../../../../src/packages/model/space/transform';
import { MESH, readEmitter, type EmitterArt } from '../../../../src/packages/particles';
import { fail, requireValue } from '../../../../src/primitives';
import type { M7011Loader } from '../package/M7011Loader';
import { isExtra } from '../package/prefab-nodes';
import { combine } from './pose';

export interface ParticleLook {
  readonly texture: Texture;
  readonly material: M7011ParticleMaterialSpec;
}

/** Where an emitter stands in its prefab. */
export interface EmitterPlace {
  /** In the root of its set, and in its own parent. */
  readonly transform: M7011Transform;
  readonly local: M7011Transform;
  /** Seen only while the player wants such effects. */
  readonly extra: boolean;
  readonly enabled: boolean;
}

/** One particle emitter of the game. Shared by all who play it: make a copy to change one. */
export interface M7011EmitterArt extends EmitterPlace, ParticleLook {
  readonly name: string;
  /** How its particles live. */
  readonly art: EmitterArt;
  /** What they show, where that is no flat picture. */
  readonly mesh?: readonly M7011MeshPart[];
  /** An emitter with ribbons shows nothing else. */
  readonly trail?: ParticleLook;
}

const MODULES = new Set([
  '_shapeModule',
  '_sizeOvertimeModule',
  '_rotationOvertimeModule',
  '_colorOverLifetimeModule',
  '_velocityOvertimeModule',
  '_forceOvertimeModule',
  '_limitVelocityOvertimeModule',
  '_textureAnimationModule',
]);
const LOOKS = [0, 1, 2, MESH];
const TRAIL = '_trailModule';
const DEFAULT = 'default-particle-material';

export const isOn = (document: AssetDocument, module: unknown): boolean =>
  prefabNode(document, module)?.data._enable === true;

/** Reads a "cc.ParticleSystem". What can't be played as the package wants it is refused, so that nothing is drawn wrongly. */
export async function readM7011Emitter(
  loader: M7011Loader,
  { bundle }: M7011AssetRef,
  document: AssetDocument,
  name: string,
  data: Fields,
  place: EmitterPlace,
  trail?: ParticleLook,
): Promise<M7011EmitterArt> {
  const art = readEmitter(document, data);
  const renderer = prefabNode(document, data.renderer)?.data ?? {};
  const linked = (index: unknown) => document.dependencies[index as number]?.uuid;
  const picture = linked(renderer._mainTexture);
  const mesh = linked(renderer._mesh);
  const isKnown = ([field, value]: [string, unknown]) =>
    !field.endsWith('Module') || MODULES.has(field) || (field === TRAIL && !!trail) || !isOn(document, value);
  const isSound =
    art.duration > 0 &&
    LOOKS.includes(art.render) &&
    (art.render !== MESH || !!mesh) &&
    Object.entries(data).every(isKnown) &&
    prefabNode(document, data._limitVelocityOvertimeModule)?.data.separateAxes !== true;
  if (!picture || !isSound) return fail(`M7011_SOURCE_BATTLE_EMITTER:${name}`);

  const file = loader.imageFile(picture, bundle);
  const [texture, material, parts] = await Promise.all([
    loader.image(file),
    readMaterial(loader, document, renderer._cpuMaterial, bundle, name, !!trail),
    art.render === MESH ? loader.meshes.particleMesh(mesh!, bundle, file) : undefined,
  ]);
  return { name, art, ...place, texture, material, ...(parts && { mesh: parts }), ...(trail && { trail }) };
}

async function readMaterial(
  { source }: M7011Loader,
  document: AssetDocument,
  place: unknown,
  bundle: string,
  name: string,
  hasTrail: boolean,
): Promise<M7011ParticleMaterialSpec> {
  if (typeof place === 'number') return readM7011ImpactMaterial(source, document, place, bundle);
  if (!hasTrail) return fail(`M7011_SOURCE_BATTLE_PARTICLE_MATERIAL:${name}`);
  const usual = { bundle: 'internal', path: `db:/internal/default_materials/${DEFAULT}` };
  return readM7011ParticleMaterial(source, source.namedAsset(usual, 'cc.Material'), usual.bundle, DEFAULT, 0);
}

/** Reads all emitters of a prefab, from its root on. Any other number than the expected one is refused. */
export async function readM7011BattleEmitters(
  loader: M7011Loader,
  ref: M7011AssetRef,
  expected: number,
  activateNodes = false,
): Promise<M7011EmitterArt[]> {
  const document = await loader.prefab(ref);
  const found: Promise<M7011EmitterArt>[] = [];
  const visit = (
    raw: unknown,
    above: M7011Transform,
    isBelowExtra: boolean,
    isBelowActive: boolean,
    isRoot = false,
  ) => {
    const node = prefabNode(document, raw);
    if (node?.kind !== 'cc.Node') return;
    const { data } = node;
    const local = transform(data);
    // A set is played where its user wants it, however large the prefab is.
    const pose = combine(above, isRoot ? { ...UNMOVED, s: local.s } : local);
    const extra = isBelowExtra || isExtra(data);
    const isActive = isBelowActive && (isRoot || activateNodes || isExtra(data) || data._active !== false);
    for (const { data: system } of componentsOf(document, data, 'cc.ParticleSystem')) {
      if (numberOr(system._capacity, NaN) === 0) continue;
      const place = { transform: pose, local, extra, enabled: isActive && system._enabled !== false };
      found.push(readM7011Emitter(loader, ref, document, String(data._name), system, place));
    }
    for (const child of prefabChildren(data)) visit(child, pose, extra, isActive);
  };
  visit(document.instances[1], UNMOVED, false, true, true);
  const emitters = await Promise.all(found);
  requireValue(emitters.length === expected, `M7011_SOURCE_BATTLE_EMITTER_COUNT:${ref.path}:${emitters.length}`);
  return emitters;
}
