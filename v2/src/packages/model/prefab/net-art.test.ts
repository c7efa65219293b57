import { expect, test } from 'vitest';
import { M7011MeshReader, readM7011Net, readM7011ParticleSpline } from '..';
import { AssetObject, BundleWriter, type FieldValue } from '../../write';
import { writeNet } from '../testing/net-prefab';
import { writtenSource } from '../testing/written-source';

const MESH = { points: [0, 0, 0, 1, 0, 0, 0, 1, 0], uvs: [0, 0, 1, 0, 0, 1], indices: [0, 1, 2] };

async function read(emitter?: Record<string, FieldValue>, name = 'Gun_Net_01') {
  const bundle = new BundleWriter('batch2');
  const ref = { bundle: 'batch2', path: 'net/Net' };
  const net = writeNet(bundle, { mesh: MESH, tint: 0xff008040, emitter });
  const { source, readBinary } = writtenSource(bundle);
  const meshes = new M7011MeshReader(source, readBinary);
  return readM7011Net(source, meshes, ref, await source.read(net.id), async (file) => file, name);
}

test('a net is read with its mesh, its tiles and its material', async () => {
  expect(await read()).toMatchObject({
    texture: expect.stringMatching(/^batch2\/native.*\.png$/),
    parts: [{ indices: Uint16Array.of(0, 1, 2) }],
    size: 10,
    life: 1000,
    columns: 2,
    rows: 2,
    cycles: 1,
    startFrame: 0,
    offset: { x: 0, y: 1, z: 0 },
    frameCurve: [
      { at: 0, value: 0 },
      { at: 1, value: 1 },
    ],
    alpha: [
      { at: 0, value: 1 },
      { at: 1, value: 0 },
    ],
    material: { technique: 1, tint: [128 / 255, 256 / 255, 0, 2], surface: { blend: [2, 4, 1, 0, 0, 0] } },
  });
});

test.each<{ why: string; emitter?: Record<string, FieldValue>; name?: string; code: string }>([
  { why: 'that begins anew', emitter: { loop: true }, code: 'M7011_SOURCE_NORMAL_NET:net/Net' },
  { why: 'without a size', emitter: { startSizeX: null }, code: 'M7011_SOURCE_NORMAL_NET_CURVE' },
  { why: 'of another material', name: 'Gun_Net_02', code: 'M7011_IMPACT_TECHNIQUE:Gun_Net_02' },
])('a net $why is refused', async ({ emitter, name, code }) => {
  await expect(read(emitter, name)).rejects.toThrow(code);
});

test('a scaled particle curve keeps the reach of its handles in time', () => {
  const bundle = new BundleWriter('batch2');
  const key = new AssetObject('cc.Key', { value: 3, rightTangent: 1, rightTangentWeight: 2, tangentWeightMode: 2 });
  const link = bundle.asset('curve', 'cc.Curve', { _times: [0.5], _values: [key] });
  return writtenSource(bundle)
    .source.read(link.id)
    .then((document) => {
      const [scaled] = readM7011ParticleSpline(document, document.instances[0], 2);
      expect(scaled).toMatchObject({ at: 0.5, value: 6, right: 2 });
      expect(scaled!.rightWeight! / Math.hypot(1, 2)).toBeCloseTo(2 / Math.hypot(1, 1));
      expect(scaled!.leftWeight).toBeUndefined();
    });
});
