/*
 * Writes small prefabs, reads them back and checks the aim box, the lock point and the camera.
 * Each case builds its own bundle, so no state passes between tests. The refused boxes start from
 * a good fish in which one field is changed before it is written, and the reader has to answer
 * with the matching error code.
 */
import { expect, test } from 'vitest';
import { m7011AimDistance, m7011AimWorld, M7011Camera, M7011MeshReader, readM7011AimGeometry } from '..';
import { BundleWriter, component, modelNode, vec3, type AssetObject } from '../../write';
import { writtenSource } from '../testing/written-source';

const at = (x: number, y: number, z: number) => ({ x, y, z });
const REF = { bundle: 'batch2', path: 'Fish' };

/** A box of 2 × 4 × 6 with its middle at (1, 2, 0). */
function writeFish(change: (box: AssetObject) => void = () => {}) {
  const bundle = new BundleWriter('batch2');
  const collider = component('cc.BoxCollider', { center: vec3(0, 2, 0), size: vec3(2, 4, 6) });
  const box = modelNode('BoxNode', { at: [1, 0, 0], components: [collider] });
  const lock = modelNode('LockNode', { at: [0, 3, 0] });
  const root = modelNode('Fish', { children: [box, lock] });
  // The reader refuses these fields as soon as they hold a value, so a good fish has them cleared.
  // `change` runs afterwards and can put one back.
  root.fields._lscale = box.fields._lrot = box.fields._lscale = undefined;
  change(box);
  bundle.prefab('Fish', root);
  return readM7011AimGeometry(writtenSource(bundle).source, REF);
}

test('the target box has its corners around the fish, and the nearest middle wins', async () => {
  const geometry = await writeFish();
  expect(geometry.lock).toEqual(at(0, 3, 0));
  expect([geometry.corners[0], geometry.corners[1], geometry.corners[7]]).toEqual([
    at(0, 0, -3),
    at(0, 0, 3),
    at(2, 4, 3),
  ]);
  expect(m7011AimWorld(at(10, 0, 0), at(1, 2, 0), 90)).toEqual(at(expect.closeTo(10) as never, 2, -1));

  const camera = new M7011Camera(at(0, 2, 100), [0, 0, 0, 1], 45, 1, 1000);
  // Standing at x = -1 brings the middle of the box to (0, 2, 0), straight ahead of the camera. A
  // point 3 across and 4 along the height from the middle scores 9 + 16 = 25.
  const score = (x: number, y: number, z = 0) => m7011AimDistance(camera, geometry, at(-1, 0, z), 0, x, y);
  expect(score(782, 320)).toBe(0);
  expect(score(785, 324)).toBeCloseTo(25);
  expect(score(800, 320)).toBe(Infinity);
  // At z = 98 the box reaches from 95 to 101, past the camera at 100. One corner that cannot be
  // shown makes the whole fish a miss.
  expect(score(782, 320, 98)).toBe(Infinity);
});

test.each([
  {
    why: 'turned',
    // Zeros are refused as well, because the reader checks for presence and not for the angle.
    change: (box: AssetObject) => (box.fields._lrot = vec3(0, 0, 0)),
    code: 'M7011_SOURCE_AIM_NODES:Fish',
  },
  {
    why: 'missing',
    change: (box: AssetObject) => (box.fields._components = []),
    code: 'M7011_SOURCE_AIM_COLLIDER:Fish',
  },
  { why: 'in no place', change: (box: AssetObject) => (box.fields._lpos = [1, 2]), code: 'M7011_SOURCE_AIM_VECTOR' },
])('a box that is $why is refused', async ({ change, code }) => {
  await expect(writeFish(change)).rejects.toThrow(code);
});

// 90 degrees still pass and 90.5 do not. A far plane of 1 fails because near is 1 too.
test.each([
  { fov: 90, far: 500 },
  { fov: 90.5, far: 500, code: 'M7011_SOURCE_CAMERA' },
  { fov: 45, far: 1, code: 'M7011_SOURCE_CAMERA_CLIP' },
])('a camera with $fov degrees up to $far', async ({ fov, far, code }) => {
  const bundle = new BundleWriter('batch2');
  const lens = component('cc.Camera', { fov, near: 1, far });
  const node = modelNode('3DCamera', { at: [1, 2, 3], components: [lens] });
  bundle.prefab('scene/prefab/3DCameraNode', modelNode('Root', { children: [node] }));
  const { source, readBinary } = writtenSource(bundle);
  const camera = new M7011MeshReader(source, readBinary).camera();
  // Anchored at both ends, since one of the codes is the beginning of the other.
  if (code) await expect(camera).rejects.toThrow(new RegExp(`^${code}$`));
  else expect(await camera).toMatchObject({ position: at(1, 2, 3), near: 1, far });
});
