import { fail, requireValue } from '../../../primitives';
import type { OriginalAssetSource } from '../asset-source';
import { isFinite } from '../records';
import { M7011Camera } from '../space/camera';
import { transform } from '../space/transform';
import { componentsOf, nodesOf } from './prefab';

const CAMERA = { bundle: 'batch2', path: 'scene/prefab/3DCameraNode' };

/** The camera of the package's scene, at its rest. */
export async function readCamera(source: OriginalAssetSource): Promise<M7011Camera> {
  const prefab = await source.read(source.namedAsset(CAMERA, 'cc.Prefab'), CAMERA.bundle);
  const node = nodesOf(prefab).find(({ _name }) => _name === '3DCamera');
  const camera = componentsOf(prefab, node, 'cc.Camera')[0]?.data;
  const fov = camera?._fov;
  if (!node || !camera || !isFinite(fov) || fov < 5 || fov > 90) return fail('M7011_SOURCE_CAMERA');
  const near = Number(camera._near ?? 1);
  const far = Number(camera._far ?? 1000);
  requireValue(near > 0 && far > near && isFinite(far), 'M7011_SOURCE_CAMERA_CLIP');
  const { p, q } = transform(node);
  return new M7011Camera(p, q, fov, near, far);
}
