import { fail, requireValue } from '../../../primitives';
import type { AssetDocument, OriginalAssetRef, OriginalAssetSource } from '../asset-source';
import { readM7011ImpactMaterial, type M7011ParticleMaterialSpec } from '../material/particle-material';
import type { M7011MeshPart } from '../mesh/part';
import { readM7011ParticleCurve } from '../motion/particle-curve';
import { lineKey, type M7011CurveKey } from '../motion/real-curve';
import { pictureFile } from '../picture-file';
import { isFinite, list, numberOr, type Fields } from '../records';
import type { Point3 } from '../space/vector';
import type { M7011MeshReader } from './mesh-reader';
import { componentsOf, nodesOf, prefabNode } from './prefab';

/** A net: a mesh that turns through the tiles of its picture while it fades. */
export interface M7011NetArt<Texture> {
  readonly texture: Texture;
  readonly parts: readonly M7011MeshPart[];
  /** Scales the mesh in x and y. */
  readonly size: number;
  /** Milliseconds. */
  readonly life: number;
  readonly columns: number;
  readonly rows: number;
  /** How often all tiles are shown in the net's life. */
  readonly cycles: number;
  readonly startFrame: number;
  readonly offset: Point3;
  /** By the share of its life. */
  readonly frameCurve: readonly M7011CurveKey[];
  readonly alpha: readonly M7011CurveKey[];
  readonly material: M7011ParticleMaterialSpec;
}

const MESH_PARTICLES = 4;
const TECHNIQUE = 1;

export async function readM7011Net<Texture>(
  source: OriginalAssetSource,
  meshes: M7011MeshReader,
  { bundle, path }: OriginalAssetRef,
  prefab: AssetDocument,
  loadImage: (file: string) => Promise<Texture>,
  materialName: string,
): Promise<M7011NetArt<Texture>> {
  const read = (raw: unknown): Fields => prefabNode(prefab, raw)?.data ?? {};
  const constant = (range: unknown) => numberOr(read(range).constant, 0);
  const node = nodesOf(prefab).find(({ _name }) => _name === 'Net');
  const emitter = componentsOf(prefab, node, 'cc.ParticleSystem')[0]?.data ?? {};
  const renderer = read(emitter.renderer);
  const tiles = read(emitter._textureAnimationModule);
  const mesh = prefab.dependencies[renderer._mesh as number]?.uuid;
  const picture = prefab.dependencies[renderer._mainTexture as number]?.uuid;
  const isNet =
    renderer._renderMode === MESH_PARTICLES &&
    constant(read(list(emitter.bursts)[0]).count) === 1 &&
    constant(emitter.startSpeed) === 0 &&
    constant(emitter.startDelay) === 0 &&
    emitter.loop === false &&
    tiles._enable === true;
  if (!node || !isNet || !mesh || !picture) return fail(`M7011_SOURCE_NORMAL_NET:${path}`);

  const columns = numberOr(tiles._numTilesX, 0);
  const rows = numberOr(tiles._numTilesY, 0);
  const life = constant(emitter.startLifetime) * 1000;
  const size = constant(emitter.startSizeX);
  const frameCurve = readM7011ParticleCurve(prefab, tiles.frameOverTime);
  const alpha = readAlpha(read(read(read(emitter._colorOverLifetimeModule).color).gradient), read);
  const isAnimated = columns && rows && size && life && frameCurve.length && alpha.length;
  requireValue(isAnimated, 'M7011_SOURCE_NORMAL_NET_CURVE');

  const file = await pictureFile(source, picture, bundle);
  const [texture, parts, material] = await Promise.all([
    loadImage(file),
    meshes.particleMesh(mesh, bundle, file),
    readM7011ImpactMaterial(source, prefab, renderer._cpuMaterial, bundle, materialName, TECHNIQUE),
  ]);
  const [, x, y, z] = list(node._lpos);
  return {
    texture,
    parts,
    size,
    life,
    columns,
    rows,
    cycles: isFinite(tiles.cycleCount) ? tiles.cycleCount : 1,
    startFrame: constant(tiles.startFrame),
    offset: { x: numberOr(x, 0), y: numberOr(y, 0), z: numberOr(z, 0) },
    frameCurve,
    alpha,
    material,
  };
}

function readAlpha({ alphaKeys }: Fields, read: (raw: unknown) => Fields): M7011CurveKey[] {
  const keys = list(alphaKeys)
    .map(read)
    .map(({ time, alpha }) => lineKey(numberOr(time, 0), numberOr(alpha, 255) / 255));
  // A net whose first key comes later fades in.
  return keys[0] && keys[0].at > 0 ? [lineKey(0, 0), ...keys] : keys;
}
