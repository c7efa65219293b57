/*
 * Draws small coloured meshes and compares what the stage shows, as letters or colours, with what
 * is expected. `box` makes the meshes, which reach the stage by two ways: a `MeshLayer` works out
 * `u_stage` from its node, while `DepthTarget.paint` takes that matrix from the test and a
 * `TargetView` shows the result. Each test must fill the shared `stage`, which is destroyed after
 * it.
 */
import { afterEach, expect, test } from 'vitest';
import {
  DepthTarget,
  FLAT_VERTEX,
  Material,
  MeshLayer,
  namedShader,
  SceneNode,
  TargetView,
  STAGE_UNIFORMS,
  VertexMesh,
  type BlendEquation,
  type Comparison,
  type MeshDraw,
  type RenderState,
  type Stage,
} from '../index';
import { colorAt, letterStage, loseContext, picture, seen } from '../testing/pictures';

let stage: Stage;
afterEach(() => {
  stage.destroy();
  document.body.replaceChildren();
});

/** Shows a plain colour; the third number of a point is its depth. */
const plainShader = namedShader('test colours', () => ({
  vertex: `${STAGE_UNIFORMS}attribute vec4 a_position;
attribute vec4 a_color;
varying vec4 v_color;
void main() {
  gl_Position = vec4((u_stage * vec3(a_position.xy, 1.0)).xy, a_position.z, 1.0);
  v_color = a_color * u_alpha;
}`,
  fragment: 'precision mediump float; varying vec4 v_color; void main() { gl_FragColor = v_color; }',
}));

type Color = readonly [red: number, green: number, blue: number];
const RED: Color = [1, 0, 0];
const GREEN: Color = [0, 1, 0];

/** A rectangle in cells; seen in a node its corners run clockwise, which is a back to the eye. */
function box(
  color: Color,
  [x, y, width, height]: readonly number[],
  state: Partial<RenderState> = {},
  depth = 0,
): MeshDraw {
  const [, uv, tint] = FLAT_VERTEX;
  const mesh = new VertexMesh([{ place: 0, size: 3 }, uv!, tint!], 4, Uint16Array.of(0, 1, 2, 0, 2, 3));
  const corners = [x!, y!, x! + width!, y!, x! + width!, y! + height!, x!, y! + height!];
  // Nine numbers a corner: position with depth, two zeros for uv, colour with alpha 1. No `upload`
  // is needed, since the first draw sends the whole list.
  for (let i = 0; i < 4; i++)
    mesh.vertices.set([corners[i * 2]! * 10, corners[i * 2 + 1]! * 10, depth, 0, 0, ...color, 1], i * mesh.stride);
  const material = new Material(plainShader);
  material.state = { depthWrite: false, ...state };
  return { mesh, material, visible: true };
}

test.each(['wide', 'upright'] as const)(
  'in a %s window, meshes lie in their node as a picture does',
  async (window) => {
    stage = await letterStage(window);
    const node = stage.root.add(new SceneNode());
    node.draw.image(picture('bbbbb'), 0, 0);
    new MeshLayer(node, [box(RED, [1, 0, 3, 2])]);
    node.add(new SceneNode()).at(20, 0).draw.image(picture('y'), 0, 0);
    stage.root.add(new SceneNode()).at(0, 10).draw.image(picture('g'), 0, 0);
    expect(seen(stage)).toEqual(['bryrb', 'grrr']);
    node.clip = { x: 0, y: 0, width: 30, height: 10 };
    expect(seen(stage)).toEqual(['bry', 'g']);
    node.clip = undefined;
    const porthole = new SceneNode();
    // Opaque at cells 1 and 3 of the first row only, so the yellow child and the mesh's second row
    // vanish; the green picture isn't in this node and stays.
    porthole.draw.image(picture('w.w'), 10, 0);
    node.mask = porthole;
    expect(seen(stage)).toEqual(['.r.r', 'g']);
    node.mask = undefined;
    // Together with the move, (x, y) goes to (20 - y, x): columns become rows, and the second row
    // lands on the left, where green covers row 1.
    node.rotation = 90;
    node.at(20, 0);
    expect(seen(stage)).toEqual(['.b', 'rr', 'ry', 'rr', '.b'].map((row, i) => (i === 1 ? 'gr' : row)));
  },
);

test('faces are those that the eye sees, in mirrored nodes and in pictures of the stage too', async () => {
  stage = await letterStage();
  const node = stage.root.add(new SceneNode());
  new MeshLayer(node, [box(RED, [0, 0, 1, 1], { cull: 'back' }), box(GREEN, [0, 0, 1, 1], { cull: 'front' })]);
  const both = () => [seen(stage)[0], [...stage.pixels({ x: 5, y: 5, width: 1, height: 1 })].slice(0, 3).join()];
  const first = both();
  // Mirroring reverses the winding, which `MeshView` makes up for by the sign of the determinant;
  // x = 10 brings the cell back from -10..0 to 0..10.
  node.scaleX = -1;
  node.x = 10;
  expect([first, both()]).toEqual([
    ['g', '0,255,0'],
    ['g', '0,255,0'],
  ]);
});

/**
 * One letter for each box, at depths -0.5, 0 and 0.5 over a ground at 0: `less` passes only the
 * first, `notEqual` the outer two.
 */
const COMPARED: Record<Comparison, string> = {
  never: '',
  less: 'g',
  equal: '.g',
  lessOrEqual: 'gg',
  greater: '..g',
  notEqual: 'g.g',
  greaterOrEqual: '.gg',
  always: 'ggg',
};

test('in a target, depth decides what is seen', async () => {
  stage = await letterStage();
  const target = DepthTarget.create(80, 60, 'depth16');
  new TargetView(stage.root, target);
  // Covers the whole target in black at depth 0, so that no round sees the boxes of the one
  // before. `always` is needed because WebGL writes depth only while testing is on.
  const ground = box([0, 0, 0], [-4, -3, 8, 6], { depthTest: 'always', depthWrite: true });
  // Cells from the middle, y upwards.
  const toScreen = Float32Array.of(1 / 40, 0, 0, 0, 1 / 30, 0, 0, 0, 1);
  const shared = new Map([
    ['u_stage', toScreen],
    ['u_alpha', Float32Array.of(1)],
  ]);
  const shown = Object.keys(COMPARED).map((depthTest) => {
    const state = { depthTest: depthTest as Comparison };
    // The first box begins at (0 - 4) * 10 / 40 = -1, the left edge.
    const boxes = [-0.5, 0, 0.5].map((depth, i) => box(GREEN, [i - 4, 2, 1, 1], state, depth));
    target.paint([ground, ...boxes], shared);
    return [depthTest, seen(stage)[0] ?? ''];
  });
  expect(Object.fromEntries(shown)).toEqual(COMPARED);
  target.destroy();
});

/**
 * #c04080 drawn onto #808040, by channel: `add` cuts c0 + 80 off at ff, `subtract` stops 40 - 80
 * at 00.
 */
const BLENDED: Record<BlendEquation, string> = {
  add: '#ffc0c0',
  subtract: '#400040',
  reverseSubtract: '#004000',
  minimum: '#804040',
  maximum: '#c08080',
};

test('colours meet by every equation', async () => {
  stage = await letterStage();
  stage.root.draw.rect(0, 0, 80, 60, { fill: '#808040' });
  const all = { source: 'one', target: 'one', sourceAlpha: 'one', targetAlpha: 'one' } as const;
  const equations = Object.keys(BLENDED) as BlendEquation[];
  const boxes = equations.map((equation, i) => {
    // The larger of alpha 1 and 1 stays 1; subtracting would leave 0.
    const blending = { ...all, equation, alphaEquation: 'maximum' } as const;
    return box([0xc0 / 255, 0x40 / 255, 0x80 / 255], [i, 0, 1, 1], { blending });
  });
  new MeshLayer(stage.root, boxes);
  const shown = equations.map((equation, i) => [equation, colorAt(stage, i * 10 + 5, 5)]);
  expect(Object.fromEntries(shown)).toEqual(BLENDED);
});

test('meshes and targets come back with a lost context', async () => {
  stage = await letterStage();
  const target = DepthTarget.create(80, 60, 'depth24');
  new TargetView(stage.root, target);
  const draws = [box(RED, [-1, -1, 2, 2], { depthTest: 'less', depthWrite: true })];
  const shared = new Map([
    ['u_stage', Float32Array.of(0.1, 0, 0, 0, 0.1, 0, 0, 0, 1)],
    ['u_alpha', Float32Array.of(1)],
  ]);
  // Paints before it reads, so the colour after the loss needs the program and the mesh's buffers
  // built anew.
  const paint = () => {
    target.paint(draws, shared);
    return colorAt(stage, 40, 30);
  };
  expect(paint()).toBe('#ff0000');
  await loseContext(stage, paint);
  expect(paint()).toBe('#ff0000');
});
