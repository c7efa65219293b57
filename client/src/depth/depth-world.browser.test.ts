/*
 * Paints small models through the depth pass in a real browser and reads single pixels back. Each
 * test opens a room, gives actors to its world, poses them, paints and then compares colours.
 * Posing comes first because painting shows the vertices as they were last uploaded. The first
 * three tests run once for each kind of output and expect the same picture from both.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { DepthTarget, SceneNode } from '../../../engine/index';
import { M7011DepthWorld, m7011DepthFailure } from './depth-world';
import { TinyActor } from './testing/actor';
import { DepthRoom } from './testing/depth-room';
import { spindle, SQUARE } from '../../../v2/src/packages/model/testing/shapes';
import { ADDED, plain, tinyModel } from './testing/tiny-models';

/**
 * Set by `open` and destroyed after each test, so a test that never opens a room would trip over
 * the one before.
 */
let room: DepthRoom;

afterEach(() => {
  vi.restoreAllMocks();
  room.stage.destroy();
});

const OUTPUTS = ['a picture of its own', 'the stage'];

/** A room with its depth pass, which draws to one or the other. */
async function open(output: string, background?: string): Promise<M7011DepthWorld> {
  room = await DepthRoom.open(background);
  if (output === 'the stage') {
    // Both offscreen ways go through this call, so the 24-bit and the 16-bit attempt fail and
    // `create` ends at the stage.
    vi.spyOn(DepthTarget, 'create').mockImplementation(() => {
      throw new Error('FRAMEBUFFER_INCOMPLETE:1');
    });
  }
  const world = M7011DepthWorld.create(room.camera, room.root)!;
  // Makes sure the run tests the output it is named after.
  expect(world.usesStageDepth).toBe(output === 'the stage');
  return world;
}

function placed(actor: TinyActor, place: Partial<Pick<TinyActor, 'position' | 'yaw' | 'scale'>>): TinyActor {
  // The scale of 100 comes first, so that a place with its own scale replaces it.
  return Object.assign(actor, { scale: 100, ...place });
}

test.each(OUTPUTS)(
  'on %s, models that pass through each other hide each other where they are nearer',
  async (output) => {
    const world = await open(output, '#404040');
    const square = await tinyModel({ mesh: SQUARE });
    const red = placed(new TinyActor(world, square, plain('#ff0000')), { yaw: 30 });
    const blue = placed(new TinyActor(world, square, plain('#0000ff')), { yaw: -30 });
    const points = [
      [-50, 0],
      [50, 0],
      [150, 0],
    ] as const;
    for (const each of [red, blue]) each.pose();
    expect(room.colorsAt(...points)).toEqual(['#404040', '#404040', '#404040']);
    world.paint(0);
    // Turned by 30 and -30 degrees, the squares cross in the middle: red is nearer on the left,
    // blue on the right. The third point lies beside both.
    expect(room.colorsAt(...points)).toEqual(['#ff0000', '#0000ff', '#404040']);

    // A hidden owner takes its part along; a destroyed one for good.
    const above = room.root.add(new SceneNode());
    above.add(red.node);
    above.visible = false;
    world.paint(0);
    // Without red, blue shows at both points, so blue was there all along and merely hidden on the
    // left.
    expect(room.colorsAt(...points)).toEqual(['#0000ff', '#0000ff', '#404040']);
    blue.node.destroy();
    world.paint(0);
    expect(room.colorsAt(...points)).toEqual(['#404040', '#404040', '#404040']);
  },
);

test.each(OUTPUTS)('on %s, a model with bones bends', async (output) => {
  const world = await open(output);
  const fish = placed(new TinyActor(world, await tinyModel({ mesh: spindle(0.2, true) }), plain('#00ff00')), {});
  const tail = [
    [-70, 0],
    [-35, -61],
    [-35, 61],
    [70, 0],
  ] as const;
  const seenAt = (age: number) => {
    fish.pose(age);
    world.paint(age);
    return room.colorsAt(...tail).map((color) => color === '#00ff00');
  };
  // One row for each age, one column for each point. The last point stays green while the other
  // end swings from the middle to one side and then to the other.
  expect([0, 500, 1500].map(seenAt)).toEqual([
    [true, false, false, true],
    [false, true, false, true],
    [false, false, true, true],
  ]);
});

test.each(OUTPUTS)('on %s, light is added and what is clear is laid from far to near', async (output) => {
  const world = await open(output, '#200000');
  const over = { blendState: { targets: [{ blend: true, blendSrc: 2, blendDst: 4, blendDstAlpha: 4 }] } };
  const pane = await tinyModel({ mesh: SQUARE, pass: over });
  // The near pane is added before the far one, so the right colours come only from sorting. Drawn
  // in the order they were added, the opaque green would cover the blue.
  const near = placed(new TinyActor(world, pane, plain('#0000ff80')), { position: { x: 0, y: 0, z: 10 } });
  const far = placed(new TinyActor(world, pane, plain('#00ff00')), { position: { x: 0, y: 0, z: -10 } });
  const light = await tinyModel({ mesh: SQUARE, pass: { ...ADDED, depthStencilState: { depthWrite: false } } });
  const lamp = placed(new TinyActor(world, light, plain('#600060')), { position: { x: 110, y: 0, z: 20 } });
  for (const each of [near, far, lamp]) each.pose();
  world.paint(0);
  const [panes, both, alone] = room.colorsAt([-50, 0], [50, 0], [200, 0]);
  // Half of blue over full green leaves about 7f of each; either rounding will do. The red ground
  // is gone, as the green covers it.
  expect(panes).toMatch(/^#00(7f|80)(7f|80)$/);
  // The lamp adds 60 to red and to blue: 00 becomes 60, and 7f or 80 becomes df or e0.
  expect(both).toMatch(/^#60(7f|80)(df|e0)$/);
  // Only the lamp reaches this point, on the bare ground: 20 + 60 = 80 in red.
  expect(alone).toBe('#800060');
});

test('a backdrop hides nothing, however near it is', async () => {
  const world = await open('a picture of its own');
  const square = await tinyModel({ mesh: SQUARE });
  const ground = placed(new TinyActor(world, square, plain('#ffffff'), true), {
    position: { x: 0, y: 0, z: 100 },
  });
  const fish = placed(new TinyActor(world, square, plain('#ff0000')), { scale: 50 });
  for (const each of [ground, fish]) each.pose();
  world.paint(0);
  // The ground stands nearer, yet the fish shows in front of it. The second point is past the edge
  // of the smaller fish.
  expect(room.colorsAt([0, 0], [70, 0])).toEqual(['#ff0000', '#ffffff']);
});

test('a pass that fails goes on with less, and in the end makes room for flat pictures', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const world = await open('a picture of its own');
  const fish = placed(new TinyActor(world, await tinyModel({ mesh: SQUARE }), plain('#ff0000')), {});
  const below = room.root.children.length;
  const above = room.root.add(new SceneNode());
  fish.pose();
  // Breaks painting for both offscreen formats but not for the stage, which draws without a
  // DepthTarget. The error is no ShaderError, so the 16-bit buffer gets its try first.
  const paint = vi.spyOn(DepthTarget.prototype, 'paint').mockImplementation(() => {
    throw new Error('lost');
  });
  world.paint(0);
  expect([world.available, world.usesStageDepth]).toEqual([true, false]);
  world.paint(0);
  expect([world.available, world.usesStageDepth]).toEqual([true, true]);
  paint.mockRestore();
  world.paint(0);
  expect(room.colorsAt([0, 0])).toEqual(['#ff0000']);
  // Each move puts the new node next to the old one before the old one goes. Had it been put on
  // top instead, `above` would have slipped down by one.
  expect(room.root.children.indexOf(above)).toBe(below);
  expect(m7011DepthFailure()).toBe('');

  // Nothing makes up for a material that can't be had.
  const { parts } = await tinyModel({ mesh: SQUARE });
  const material = {} as never;
  // On the stage the given material is passed over and `onStage` is asked for one. There is none
  // here, so the pass gives up, which makes an empty object enough.
  expect(world.addCustom(fish.node, parts[0]!, undefined, material, false)).toBeUndefined();
  expect([world.available, m7011DepthFailure()]).toEqual([false, 'M7011_STAGE_CUSTOM_MATERIAL']);
  fish.pose();
  world.paint(0);
  expect(room.colorsAt([0, 0])).toEqual(['#000000']);
  // One warning for each of the two moves and one for giving up.
  expect(warn).toHaveBeenCalledTimes(3);
});
