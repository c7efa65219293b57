/*
 * Draws one small scene in a real browser and compares the picture cell by cell. The scene is
 * written, opened and loaded once, and the tests share it along with the stage. Changes that a
 * test leaves behind, such as the mirrored green square or its black colour, are there for the
 * next, so the order of the tests matters. Expected rows run from top to bottom, with a letter for
 * the colour of each cell of 10 by 10 units and a dot for black.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Stage } from '../../../engine/index';
import { colorAt, letterStage, seen } from '../../../engine/testing/pictures';
import { MOST_JOINTS } from '../../../models';
import { SQUARE } from '../../../v2/src/packages/model/testing/shapes';
import {
  BundleWriter,
  component,
  modelNode,
  ModelWriter,
  moves,
  node,
  solidParticles,
  sprite,
  type AssetObject,
} from '../../../v2/src/packages/write';
import {
  Animation,
  Camera,
  Color,
  director,
  find,
  game,
  Layers,
  MeshRenderer,
  ParticleSystem,
  Skeleton,
  SkinnedMeshRenderer,
  type Scene,
} from '..';
import { openWritten, plainPng } from '../testing/written-bundle';

/** A square whose right side hangs on a bone. */
const BENDING = {
  ...SQUARE,
  joints: [0, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0],
  weights: [1, 0, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 1, 0, 0, 0],
};

/**
 * Squares of two by two cells, seen without perspective: a red one far away behind a green one, a yellow one that a clip
 * bends, sparks, and a blue picture of the interface over them all.
 */
async function writeSea(): Promise<BundleWriter> {
  const bundle = new BundleWriter('sea');
  const models = new ModelWriter(bundle);
  const effect = models.effect('effect', { name: 'builtin-unlit', techniques: [{}] });
  const skin = async (color: string) => {
    const picture = models.texture(`${color}/texture`, bundle.image(color, await plainPng(color)));
    return models.material(`${color}/material`, { effect, textures: { mainTexture: picture } });
  };
  const [red, green, yellow] = await Promise.all(['#ff0000', '#00ff00', '#ffff00'].map(skin));
  const square = models.mesh('square', [SQUARE]);
  // A scale of 10 makes a square 20 units wide, which is two cells, with `at` in its middle.
  const solid = (name: string, at: [number, number, number], ...components: AssetObject[]) =>
    modelNode(name, { at, scale: 10, components });

  const rig = modelNode('Rig', { children: [modelNode('Left'), modelNode('Right')] });
  // Two units inside the fish, which is scaled by 10, move the right side by 20 units in the
  // world.
  const stretch = { position: moves({ 0: [0, 0, 0], 1: [2, 0, 0] }) };
  const swim = models.clip('swim', { duration: 1, tracks: new Map([['Rig/Right', stretch]]) });
  const fish = solid(
    'Fish',
    [20, 10, 0],
    component('cc.SkinnedMeshRenderer', {
      mesh: models.mesh('bending', [BENDING]),
      materials: [yellow!],
      skeleton: models.skeleton('bones', rig),
      skinningRoot: rig,
    }),
    component('cc.Animation', { clips: [swim] }),
  );
  // The rig becomes a child only now, because `solid` takes no children. It has to lie below the
  // fish for the bones to share its place and scale.
  (fish.fields._children as AssetObject[]) = [rig];
  // They wait for play, so that the tests before theirs see nothing in the upper right corner. A
  // single spark that doesn't loop lets the system end.
  const sparks = solidParticles({
    picture: bundle.image('spark', await plainPng('#ffffff')),
    life: 9,
    size: 20,
    bursts: { 0: 1 },
    loop: false,
    playOnLoad: false,
  });
  const blue = bundle.frame('blue', bundle.image('blue', await plainPng('#0000ff')), {
    rect: { x: 0, y: 0, width: 8, height: 8 },
  });
  // The height counts from the middle, so from (40, 30) the camera sees 0 to 80 across and 0 to 60
  // up, and a unit of the world is as large as one of the design.
  const view = component('cc.Camera', { projection: 0, orthoHeight: 30 });
  bundle.scene('Sea', [
    modelNode('Camera', { at: [40, 30, 100], components: [view] }),
    modelNode('Stage', {
      children: [
        solid('Near', [20, 40, 10], component('cc.MeshRenderer', { mesh: square, materials: [green!] })),
        solid('Far', [30, 40, 0], component('cc.MeshRenderer', { mesh: square, materials: [red!] })),
        fish,
        modelNode('Sparks', { at: [70, 50, 0], components: [sparks] }),
      ],
    }),
    node('Canvas', {
      children: [node('sign', { at: [25, 45], size: [10, 10], components: [sprite(blue, { stretched: true })] })],
    }),
  ]);
  return bundle;
}

let stage: Stage;
let scene: Scene;

beforeAll(async () => {
  stage = await letterStage();
  await game.init({ stage, overrideSettings: { screen: { designResolution: { width: 80, height: 60 } } } });
  await openWritten(await writeSea());
  scene = await new Promise<Scene>((resolve, reject) =>
    director.loadScene('Sea', (error, made) => (error ? reject(error) : resolve(made!))),
  );
});
afterAll(() => stage.destroy());

test('models hide each other by depth, under the interface', () => {
  // In the second row green covers 10 to 30 and red 20 to 40, but the blue sign lies over both
  // from 20 to 30. The row below has no sign, and there green hides red.
  expect(seen(stage)).toEqual(['', '.gbr', '.ggr', '', '.yy', '.yy']);
  // At 20 the red square is nearer to the camera than the green one at 10, and takes the cell that
  // they share. The sign keeps its own.
  find('Stage/Far')!.setPosition(30, 40, 20);
  expect(seen(stage).slice(0, 3)).toEqual(['', '.gbr', '.grr']);
  find('Stage/Far')!.setPosition(30, 40, 0);
  // A mirrored model still shows its front.
  find('Stage/Near')!.setScale(-10, 10, 10);
  expect(seen(stage)[2]).toBe('.ggr');
});

test('a clip bends a skinned model through its bones', () => {
  // Mirrored bones show the front of what hangs on them, too.
  find('Stage/Fish/Rig')!.setScale(-1, 1, 1);
  // The square lies evenly about the rig, so mirroring only swaps its sides and the same cells
  // stay yellow. If the bones' mirroring were missed, the back would be turned to the camera.
  expect(seen(stage).slice(4)).toEqual(['.yy', '.yy']);
  find('Stage/Fish/Rig')!.setScale(1, 1, 1);
  find('Stage/Fish')!.getComponent(Animation)!.play('swim');
  // One step reaches the end of the clip: the right edge goes from 30 to 50, two cells further.
  director.tick(1);
  expect(seen(stage).slice(4)).toEqual(['.yyyy', '.yyyy']);
  // More joints than the graphics card has room for.
  const renderer = find('Stage/Fish')!.getComponent(SkinnedMeshRenderer)!;
  const { joints, inverseBind } = renderer.skeleton!;
  // Copies of the first joint are added at the end, so the mesh's joint numbers still mean the
  // same bones while the count passes MOST_JOINTS.
  const more = <Row>(rows: readonly Row[]) => [...rows, ...Array<Row>(MOST_JOINTS).fill(rows[0]!)];
  // It must be a new object: the renderer binds its bones again only when the skeleton isn't the
  // one it knows. With this many joints it bends the vertices itself, and the picture has to stay
  // the same.
  renderer.skeleton = Object.assign(new Skeleton(), { joints: more(joints), inverseBind: more(inverseBind) });
  expect(seen(stage).slice(4)).toEqual(['.yyyy', '.yyyy']);
});

test('particles face the camera, fade out of its layers, and end', () => {
  const sparks = find('Stage/Sparks')!.getComponent(ParticleSystem)!;
  const ended: unknown[] = [];
  sparks.node.on(ParticleSystem.STOPPED, (system) => ended.push(system));
  sparks.play();
  director.tick(0.1);
  // Points count from the top here, so this one lies at a height of 45, inside the spark around
  // (70, 50).
  expect(colorAt(stage, 65, 15)).toBe('#ffffff');
  sparks.node.layer = Layers.UI_2D;
  expect(colorAt(stage, 65, 15)).toBe('#000000');
  // Ten seconds outlast the spark's life of nine.
  for (let i = 0; i < 100; i++) director.tick(0.1);
  expect([ended, sparks.isStopped]).toEqual([[sparks], true]);
});

test('a colour of its own leaves the other models as they are', () => {
  const near = find('Stage/Near')!.getComponent(MeshRenderer)!;
  // Far takes the shared green before Near gets an instance of its own. Black on Near must then
  // leave Far green, and Near still hides it where they overlap.
  find('Stage/Far')!.getComponent(MeshRenderer)!.materials = near.materials;
  near.getMaterialInstance().setProperty('mainColor', new Color(0, 0, 0));
  expect(seen(stage).slice(1, 3)).toEqual(['..bg', '...g']);
});

test('a camera of the interface puts it below what others show', () => {
  const eye = find('Camera')!.getComponent(Camera)!;
  eye.priority = 1;
  // As long as the interface has no camera, it stays on top whatever the priority of the other
  // one.
  expect(seen(stage)[1]).toBe('..bg');
  const flat = scene.getChildByName('Canvas')!.addComponent(Camera);
  flat.visibility = Layers.UI_2D;
  // The new camera comes before the one with priority 1, so the black square now covers the sign.
  // A priority of 2 brings the sign back on top.
  expect(seen(stage)[1]).toBe('...g');
  flat.priority = 2;
  expect(seen(stage)[1]).toBe('..bg');
  eye.enabled = false;
  expect(seen(stage)).toEqual(['', '..b']);
});
