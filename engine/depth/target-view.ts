import type { Rect } from '../geometry';
import type { SceneNode } from '../node/node';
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
  fragment: `precision highp float;
varying vec2 v_uv;
varying float v_alpha;
uniform sampler2D u_picture;
void main() {
  gl_FragColor = texture2D(u_picture, v_uv) * v_alpha;
}
`,
};

/**
 * Shows in a node what is painted in a target. `draw.image` would do so too, but for light that was added where nothing else
 * is: a drawing never shines more than it hides.
 */
export class TargetView {
  private readonly material = new Material(namedShader('picture of a target', () => TEXTS));
  private readonly triangles: FlatTriangles;

  constructor(node: SceneNode, target?: DepthTarget, place?: Rect) {
    const blending = { equation: 'add', alphaEquation: 'add', source: 'one', sourceAlpha: 'one' } as const;
    const rest = 'oneMinusSourceAlpha';
    this.material.state = { depthWrite: false, blending: { ...blending, target: rest, targetAlpha: rest } };
    this.triangles = new FlatTriangles(node, this.material);
    if (target) this.show(target, place);
  }

  /** Fills a rectangle of the node with the target's picture; without one it lies there in its own size. */
  show({ texture, width: ownWidth, height: ownHeight }: DepthTarget, place?: Rect): void {
    const { x, y, width, height } = place ?? { x: 0, y: 0, width: ownWidth, height: ownHeight };
    this.material.setTexture('u_picture', texture);
    const corners = [x, y, x + width, y, x + width, y + height, x, y + height];
    this.triangles.clear().add(corners, texture.uvs, [0, 1, 2, 0, 2, 3]);
  }
}
