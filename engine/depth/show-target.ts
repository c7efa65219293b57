import type { SceneNode } from '../node';
import type { DepthTarget } from './depth-target';
import { FlatTriangles } from './flat-triangles';
import { Material } from './material';
import { namedShader, STAGE_UNIFORMS } from './shader';

const TEXTS = {
  vertex: `${STAGE_UNIFORMS}attribute vec4 a_position;
attribute vec2 a_uv;
varying vec2 v_uv;
varying float v_alpha;
void main() {
  gl_Position = vec4((u_stage * vec3(a_position.xy, 1.0)).xy, 0.0, 1.0);
  v_uv = a_uv;
  v_alpha = u_alpha;
}
`,
  fragment: `precision mediump float;
varying vec2 v_uv;
varying float v_alpha;
uniform sampler2D u_picture;
void main() {
  gl_FragColor = texture2D(u_picture, v_uv) * v_alpha;
}
`,
};

/**
 * Shows what is painted in a target, from the node's corner on. `draw.image` would do so too, but for light that was added
 * where nothing else is: a drawing never shines more than it hides.
 */
export function showTarget(node: SceneNode, { texture, width, height }: DepthTarget): void {
  const material = new Material(namedShader('picture of a target', () => TEXTS)).setTexture('u_picture', texture);
  const blending = { equation: 'add', alphaEquation: 'add', source: 'one', sourceAlpha: 'one' } as const;
  const rest = 'oneMinusSourceAlpha';
  material.state = { depthWrite: false, blending: { ...blending, target: rest, targetAlpha: rest } };
  const corners = [0, 0, width, 0, width, height, 0, height];
  new FlatTriangles(node, material).add(corners, texture.uvs, [0, 1, 2, 0, 2, 3]);
}
