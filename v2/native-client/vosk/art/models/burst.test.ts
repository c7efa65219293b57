/*
 * Follows bursts from their art to the triangles they draw. The first test writes a bundle with a
 * prefab, two materials and two clips, opens it as game 38003 and takes it through `readBurst` and
 * `createBurst`; the second hands `createBurst` a finished part. Neither gives a depth pass, so
 * the view draws flat and the spied `triangles` sees the points, uvs and tint.
 */
import { expect, test, vi } from 'vitest';
import { SceneNode, type Texture } from '../../../../../engine/index';
import { trs } from '../../../../src/packages/model';
import { SQUARE } from '../../../../src/packages/model/testing/shapes';
import { BundleWriter, component, curve, modelNode, ModelWriter, moves, Packed } from '../../../../src/packages/write';
import { blankPng, useBundles } from '../../../kit/testing/plain-package';
import { VoskSourceArt } from '../package/VoskSourceArt';
import { createBurst, readBurst } from './burst';

const STILL = { position: [], rotation: [], scale: [] };
const PLAN = { prefab: 'prefab/Flash', root: 'Flash', motion: 'grows', colors: 'fades', code: 'FLASH' };
const RED = new Packed([4, 0xff0000ff]);
/**
 * Repeats the picture twice across and once down without shifting it, so uvs that end at 1 are
 * drawn up to 2 across.
 */
const TWICE = new Packed([2, 2, 1, 0, 0]);

async function flash() {
  const bundle = new BundleWriter('GameResources');
  const models = new ModelWriter(bundle);
  const picture = models.texture('texture', bundle.image('ray', blankPng(8, 8)));
  const material = (name: string, effectName: string, more: object) => {
    const effect = models.effect(`${name} effect`, { name: effectName, techniques: [{}] });
    return models.material(name, { effect, textures: { mainTexture: picture }, ...more });
  };
  const ray = material('ray material', 'builtin-unlit', { values: { tilingOffset: TWICE } });
  const ring = material('ring material', '../game/material/effects/wave-mesh', {
    textures: { mainTexture: picture, _waveTexture: picture },
    values: { _waveBaseColor: RED },
    defines: { HAS_SECOND_UV: true, USE_TILLING_OFFSET: true, USE_VERTEX_COLOR: true },
  });
  const mesh = models.mesh('mesh', [SQUARE]);
  const sheet = (name: string, look: typeof ray, enabled = true) =>
    modelNode(name, { components: [component('cc.MeshRenderer', { mesh, materials: [look], enabled })] });
  const grows = models.clip('grows', {
    duration: 1,
    tracks: new Map([['Ray', { scale: moves({ 0: [1, 1, 1], 1: [2, 2, 2] }) }]]),
  });
  // Holds red at 64 of 255, about a quarter, and names no other component, so only the first two
  // digits of the tint change.
  const fades = bundle.clip('fades', {
    duration: 1,
    curves: { Ray: [{ ...curve('mainColor.a', { 0: 64 }), component: 0 }] },
  });
  const components = [component('cc.Animation', { clips: [fades, grows], defaultClip: fades })];
  // The third sheet is switched off and must be left out: `count` is 2, and a third part would
  // fail the reading with FLASH_COUNT.
  const children = [sheet('Ray', ray), sheet('Ring', ring), sheet('Left over', ray, false)];
  bundle.prefab(PLAN.prefab, modelNode(PLAN.root, { components, children }));
  useBundles({ 'vosk/38003/remote/GameResources': bundle });
  return VoskSourceArt.open(38003);
}

test('a burst is made of what is switched on, and shows as its materials and clips say', async () => {
  const art = await readBurst(await flash(), { ...PLAN, count: 2 });
  expect(art.parts.map(({ part }) => part.wave?.color)).toEqual([undefined, [1, 0, 0, 1]]);

  // At age 0 both sheets are equally deep and the sort keeps their order, so the first call
  // belongs to Ray.
  const node = new SceneNode();
  const triangles = vi.spyOn(node.draw, 'triangles').mockReturnThis();
  createBurst(node, art).draw(0);
  const [, , uvs, , look] = triangles.mock.calls[0]!;
  // A quarter of the light looks half as bright.
  expect([Math.max(...uvs.filter((_, i) => i % 2 === 0)), look?.tint]).toEqual([2, '#80ffff']);
});

test('a bomb swells as its own clip says', () => {
  // The frame is the age itself and becomes the size of the triangle, so the largest coordinate
  // tells which frame was drawn.
  const at = (size: number) => Float32Array.of(0, 0, 0, size, 0, 0, 0, size, 0);
  const motion = { frame: (ms: number) => ms, points: at, color: () => undefined };
  const texture = { destroyed: true } as Texture;
  const part = {
    image: '',
    points: at(1),
    uvs: new Float32Array(6),
    indices: Uint16Array.of(0, 1, 2),
    motion,
    texture,
  };
  // It lasts 500 ms, so both ages fall within it. Without tracks or a chain, only the part's own
  // motion can change the points.
  const clip = { duration: 0.5, speed: 1, tracks: new Map(), events: [], particles: [] };
  const node = new SceneNode();
  const triangles = vi.spyOn(node.draw, 'triangles').mockReturnThis();
  const burst = createBurst(node, { parts: [{ part, chain: [], colors: [] }], root: trs(STILL), motion: clip });
  for (const age of [100, 400]) burst.draw(age);
  expect(triangles.mock.calls.map(([, points]) => Math.max(...points))).toEqual([100, 400]);
});
