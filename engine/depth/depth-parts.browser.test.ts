/*
 * Paints four overlapping one-colour meshes through DepthParts into a DepthTarget and reads the
 * stage back as letters. Each step changes one owner or texture, then arranges and paints again,
 * so later expectations build on earlier ones.
 */
import { afterEach, expect, test } from 'vitest';
import {
  DepthParts,
  DepthTarget,
  Material,
  namedShader,
  SceneNode,
  TargetView,
  VertexMesh,
  type DrawPlace,
  type Stage,
  type Texture,
} from '../index';
import { letterStage, picture, seen } from '../testing/pictures';

let stage: Stage;
afterEach(() => stage.destroy());

/**
 * Every pixel samples the picture's centre, so a mesh shows one flat colour.
 */
const shader = namedShader('test pictures', () => ({
  vertex: 'attribute vec4 a_position; void main() { gl_Position = a_position; }',
  fragment: `precision mediump float;
uniform sampler2D u_picture;
void main() { gl_FragColor = texture2D(u_picture, vec2(0.5)); }`,
}));

test('parts hide each other, far ones are drawn first, and each goes with its owner', async () => {
  stage = await letterStage();
  const material = new Material(shader);
  material.state = { depthTest: 'less', depthWrite: true };
  const parts = new DepthParts();
  /** Fills a part of the target, from -1 to 1. */
  const add = (color: string, [left, right]: [number, number], place: Partial<DrawPlace>, z = 0) => {
    const mesh = new VertexMesh([{ place: 0, size: 3 }], 4, Uint16Array.of(0, 1, 2, 0, 2, 3));
    mesh.vertices.set([left, -1, z, right, -1, z, right, 1, z, left, 1, z]);
    const textures = new Map<string, Texture>([['u_picture', picture(color)]]);
    const owner = stage.root.add(new SceneNode());
    const { group = 0, distance = 0 } = place;
    // `parts.add` resets distance to 0 and shown to false, so both are set after it.
    return Object.assign(parts.add({ mesh, material, textures, owner, group }), { distance, shown: true });
  };
  add('b', [-1, 1], { group: -1 }, -0.9);
  const fish = add('r', [-1, 0], {});
  // Equally deep, so the first that is drawn hides the others.
  const far = add('g', [-0.5, 1], { group: 1, distance: 9 });
  add('y', [0, 1], { group: 1, distance: 5 });

  const target = DepthTarget.create(40, 20, 'depth24');
  const view = new TargetView(stage.root, target, { x: 20, y: 10, width: 40, height: 20 });
  const shown = () => {
    // Must come before `paint`: it refills the `draws` list that is painted.
    const count = parts.arrange();
    target.paint(parts.draws);
    return [count, seen(stage)[1]];
  };
  // Drawn as b, r, g, y. Depth is cleared after b, so its nearer -0.9 hides nothing; g then fails
  // 'less' against r from -0.5 to 0, and y against g from 0 to 1.
  expect(shown()).toEqual([4, '..rrgg']);
  far.owner.visible = false;
  fish.textures = new Map([['u_picture', picture('m')]]);
  expect(shown()).toEqual([3, '..mmyy']);
  fish.owner.destroy();
  // The backdrop shows where the fish was; `arrange` itself dropped the part of the destroyed
  // owner.
  expect(shown()).toEqual([2, '..bbyy']);
  expect(parts.all.has(fish)).toBe(false);
  // Nothing is painted again: the same picture is stretched from 40 by 20 to 80 by 60.
  view.show(target, { x: 0, y: 0, width: 80, height: 60 });
  expect(seen(stage)).toEqual(Array.from({ length: 6 }, () => 'bbbbyyyy'));
});
