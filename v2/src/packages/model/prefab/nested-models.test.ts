import { expect, test } from 'vitest';
import { M7011MeshReader } from '..';
import { BundleWriter, component, curve, modelNode, ModelWriter, writeClip, type AssetLink } from '../../write';
import { change, identified, mount, named, nested } from '../testing/prefab-parts';
import { writtenSource } from '../testing/written-source';

const TRIANGLE = { points: [0, 0, 0, 1, 0, 0, 0, 1, 0], uvs: [0, 0, 1, 0, 0, 1], indices: [0, 1, 2] };
const BEAM = '../bundles/batch2/battle/3d/meterial/LightBeam/LightBeam';
const PLANE = 'battle/3d/prefab/FX/Shader_Model_Plane';

/** A bundle with a fish whose bones can carry something, and a plane to carry. */
function writeParts() {
  const bundle = new BundleWriter('batch2');
  const models = new ModelWriter(bundle);
  const effect = models.effect('beam', {
    name: BEAM,
    techniques: [{ program: 'beam' }],
    programs: { beam: 'varying vec2 v_uv;' },
  });
  const material = (name: string) => {
    const mainTexture = models.texture(`${name}/texture`, bundle.image(name, new Uint8Array([1])));
    return models.material(`${name}/material`, { effect, textures: { mainTexture } });
  };
  const mesh = models.mesh('mesh', [TRIANGLE]);
  const renderer = (id: string, look: AssetLink) =>
    identified(id, component('cc.MeshRenderer', { mesh, materials: [look] }));
  const tail = named('tail', modelNode('Tail', { at: [0, 0, 3] }));
  const body = named('body', modelNode('Body', { at: [0, 5, 0], children: [tail] }));
  const scales = material('scales');
  const fish = bundle.prefab('Fish', modelNode('Fish', { components: [renderer('skin', scales)], children: [body] }));
  const sheet = named('sheet', modelNode('Sheet', { components: [renderer('shine', material('shine'))] }));
  const plane = bundle.prefab(PLANE, named('plane', modelNode('Plane', { scale: 2, children: [sheet] })));
  return { bundle, models, material, fish, plane };
}

function reading(bundle: BundleWriter) {
  const { source, readBinary } = writtenSource(bundle);
  return new M7011MeshReader(source, readBinary);
}

test('a prefab that is made from another one takes its meshes, and may change their materials', async () => {
  const { bundle, material, fish } = writeParts();
  const gold = change('skin', ['_materials', '0'], material('gold'));
  bundle.prefab('GoldFish', modelNode('Root', { children: [nested(fish, [gold])] }));
  const reader = reading(bundle);
  const images = async (path: string) => {
    const { parts } = await reader.model({ bundle: 'batch2', path });
    return parts.map(({ image }) => image);
  };
  const [plain] = await images('Fish');
  const [changed] = await images('GoldFish');
  expect(changed).toMatch(/\.png$/);
  expect(changed).not.toBe(plain);
  await expect(images('Nobody')).rejects.toThrow('MISSING:Nobody');
});

test('a fish carries planes on a bone, but for those that are switched off', async () => {
  const { bundle, material, fish, plane } = writeParts();
  const moonlight = change('shine', ['_materials', '0'], material('moon'));
  const planes = [
    nested(plane),
    nested(plane, [moonlight]),
    nested(plane, [change('other', ['_active'], false)]),
    nested(plane, [change('shine', ['_enabled'], false)]),
    nested(plane, [change('sheet', ['_active'], false)]),
    nested(fish),
  ];
  const ex = modelNode('EX', { at: [1, 0, 0], children: planes });
  const carried = nested(fish, [], [mount('tail', [ex])]);
  bundle.prefab('Symbol/Symbol_100', modelNode('Root', { children: [carried] }));
  bundle.prefab('Symbol/Symbol_18', modelNode('Root', { children: [nested(fish, [], [mount('tail', [ex])])] }));
  const reader = reading(bundle);
  const { parts } = await reader.model({ bundle: 'batch2', path: 'Symbol/Symbol_100' }, { preferredScale: 10 });
  expect(parts).toHaveLength(4);
  const [, first, second] = parts;
  expect(first!.attachment).toEqual({ path: 'Body/Tail', points: Float32Array.of(1, 0, 0, 3, 0, 0, 1, 2, 0) });
  expect([...first!.points.subarray(0, 3)]).toEqual([10, 50, 30]);
  expect(second!.image).not.toBe(first!.image);
  const other = reader.model({ bundle: 'batch2', path: 'Symbol/Symbol_18' });
  await expect(other).rejects.toThrow('M7011_SOURCE_FISH_ATTACHMENT_COUNT:Symbol/Symbol_18:3');
});

test('two fish of the first family move by clips that nothing names', async () => {
  const { bundle, models } = writeParts();
  const mesh = models.mesh('ball', [TRIANGLE]);
  const mainTexture = models.texture('ball/texture', bundle.image('ball', new Uint8Array([1])));
  const effect = models.effect('plain', { name: 'builtin-unlit', techniques: [{}] });
  const look = models.material('ball/material', { effect, textures: { mainTexture } });
  const ball = modelNode('Ball', {
    at: [1, 0, 0],
    components: [component('cc.MeshRenderer', { mesh, materials: [look] })],
  });
  bundle.prefab('prefab/fish/3d/fish_20', modelNode('Root', { at: [0, 0, 100], children: [ball] }));
  const clip = writeClip({
    duration: 1,
    speed: 1,
    frames: [],
    events: [],
    channels: new Map([['Ball', [curve('position.y', { 0: 0, 1: 24 }), curve('angle', { 0: 90 })]]]),
  });
  bundle.clipFile('float', clip, '9eehDthppCsIn0gqDIuM2x');
  const reader = reading(bundle);
  const ref = { bundle: 'batch2', path: 'prefab/fish/3d/fish_20' };
  const [part] = (await reader.model(ref, { includeSkinRoot: true })).parts;
  const { motion } = part!;
  expect(reader.animationGaps).toEqual([]);
  expect([-5, 250, 1000].map((ms) => motion!.frame(ms))).toEqual([0, 6, 0]);
  // Its second corner, at (1, 0, 0), is turned to (0, 1, 0).
  expect(Array.from(motion!.points(6).subarray(3, 6), Math.round)).toEqual([1, 7, 100]);
  expect((await reader.model(ref)).parts[0]!.motion).toBeUndefined();
});
