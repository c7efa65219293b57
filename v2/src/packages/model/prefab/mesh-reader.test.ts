/*
 * Writes a complete fish with mesh, material, skeleton and clip, and reads it back through the
 * mesh reader. The first test follows points through the nodes' transforms and the skin's motion.
 * The second damages or misnames the clip and expects the parts to arrive all the same, with the
 * trouble listed in `animationGaps`.
 */
import { expect, test } from 'vitest';
import { BundleWriter, component, modelNode, ModelWriter, moves, turns, vec4 } from '../../write';
import { M7011MeshReader } from '..';
import { writtenSource } from '../testing/written-source';

/**
 * Two triangles that share the diagonal from corner 0 to corner 2.
 */
const SQUARE = {
  points: [0, 0, 0, 1, 0, 0, 1, 1, 0, 0, 1, 0],
  uvs: [0, 1, 1, 1, 1, 0, 0, 0],
  indices: [0, 1, 2, 0, 2, 3],
};
/**
 * Nothing is set here, so the surface values expected below are those the reader gives by itself.
 */
const PLAIN = { depthStencilState: {}, properties: {} };

/** A fish with a fin that hangs on a bone and beats once a second. */
function writeFish() {
  const bundle = new BundleWriter('batch2');
  const models = new ModelWriter(bundle);
  const image = bundle.image('texture/scales', new Uint8Array([1]));
  const mainTexture = models.texture('texture/scales/texture', image);
  const effect = models.effect('effect/unlit', { name: 'builtin-unlit', techniques: [PLAIN] });
  const scales = models.material('material/scales', { effect, textures: { mainTexture } });
  const mesh = models.mesh('mesh/square', [SQUARE]);
  // Four joints and four weights for each of the four corners. Only every fourth weight is 1, so
  // each corner hangs wholly on joint 0.
  const weights = {
    joints: SQUARE.points.map(() => 0).concat(0, 0, 0, 0),
    weights: Array.from({ length: 16 }, (_, i) => (i % 4 ? 0 : 1)),
  };
  const finMesh = models.mesh('mesh/fin', [{ ...SQUARE, ...weights }]);
  const bone = modelNode('Fin', { at: [1, 0, 0] });
  const rig = modelNode('Rig', { children: [bone] });
  const skeleton = models.skeleton('mesh/skeleton', rig);
  // The first key puts the bone where it rests, so frame 0 shows the mesh undeformed.
  const beat = models.clip('animation/Beat', {
    duration: 1,
    tracks: new Map([['Fin', { position: moves({ 0: [1, 0, 0], 1: [1, 2, 0] }), rotation: turns({ 0: [0, 0, 0] }) }]]),
    events: [{ at: 500, name: 'splash', args: [2] }],
  });
  const body = modelNode('Body', {
    at: [0, 0, 5],
    scale: 2,
    components: [component('cc.MeshRenderer', { mesh, materials: [scales] })],
  });
  const fin = modelNode('FinMesh', {
    components: [
      component('cc.SkinnedMeshRenderer', { mesh: finMesh, materials: [scales], skeleton, skinningRoot: rig }),
    ],
  });
  const root = modelNode('Fish', {
    at: [10, 0, 0],
    turn: [0, 90, 0],
    children: [body, fin, rig],
    components: [component('cc.Animation', { clips: [beat] })],
  });
  bundle.prefab('3d/Fish', root);
  return writtenSource(bundle);
}

test('a written model reads back placed, textured and with its skin', async () => {
  const { source, readBinary } = writeFish();
  const reader = new M7011MeshReader(source, readBinary);
  const { parts, clip } = await reader.model(
    { bundle: 'batch2', path: '3d/Fish' },
    { clipName: 'beat', preferredScale: 10 },
  );
  const [body, fin] = parts;
  expect(reader.animationGaps).toEqual([]);
  expect(clip).toMatchObject({ duration: 1, events: [{ at: 500, name: 'splash', args: [2] }] });
  // (1, 1, 0) doubled, moved by 5 along z, turned a quarter about y, moved by 10 along x, and all of it ten times as large.
  expect(Array.from(body!.points.slice(6, 9), Math.round)).toEqual([150, 20, -20]);
  expect(body).toMatchObject({ image: expect.stringMatching(/\.png$/), surface: { compare: 1, cull: 2, cutoff: -1 } });
  expect(body!.skin).toBeUndefined();
  const skin = fin!.skin!;
  // 2500 milliseconds are two full rounds of the one-second clip and half of a third, which is
  // frame 12.
  expect(skin.frame(2500)).toBe(12);
  // The skin's points are sized but lack the root's move and turn: corner (1, 1, 0) is at (10, 10,
  // 0).
  expect([...skin.points(0)]).toEqual(SQUARE.points.map((value) => value * 10));
  // Half-way the bone has risen by 1.
  expect([...skin.points(12)]).toEqual(SQUARE.points.map((value, i) => (value + (i % 3 === 1 ? 1 : 0)) * 10));
  // Entries 12 to 14 of the matrix hold the place: the bone at (1, 1, 0), ten times as large.
  expect(skin.attachment(12, 'Fin')!.slice(12, 15)).toEqual(Float64Array.of(10, 10, 0));
  expect(skin.attachment(12, 'Tail')).toBeUndefined();
});

test('what is wrong with an animation costs the animation alone', async () => {
  const { source, readBinary } = writeFish();
  const reader = new M7011MeshReader(source, async (path) => {
    const bytes = await readBinary(path);
    // Losing its first byte spoils the header of the clip file, while other files pass unchanged.
    return path.endsWith('.cconb') ? bytes.slice(1) : bytes;
  });
  const ref = { bundle: 'batch2', path: '3d/Fish' };
  expect(await reader.model(ref, { clipName: 'Beat' })).toMatchObject({ parts: [{}, {}] });
  expect(await reader.model(ref, { clipName: 'Sleep' })).toMatchObject({ parts: [{}, {}] });
  // The list grows over both calls. The missing clip appears in lower case, as it was searched
  // for.
  expect(reader.animationGaps).toEqual(['3d/Fish M7011_CLIP_HEADER', '3d/Fish clip missing sleep']);
});

void vec4;
