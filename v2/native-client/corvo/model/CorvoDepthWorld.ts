import { startedStage } from '../../../../client/src/platform/RuntimeHost';
import { perfBegin, perfEnd, perfNote } from '../../../../client/src/shared/Perf';
import {
  DepthParts,
  DepthTarget,
  drawsMeshes,
  Material,
  SceneNode,
  TargetView,
  VERTEX,
  VertexMesh,
  type DepthPart,
  type RenderState,
  type Texture,
} from '../../../../engine/index';
import { CLIPPED, surfaceShader } from '../../../../models';
import { CORVO_PLANE } from '../../../src/mirror-corvo/geometry';

const NEAR = 1;
const FAR = 4096;
const LONGEST_SIDE = 2048;

/** Clip-space x, y, z and w, and the picture's coordinates. */
const MESH_LAYOUT = [
  { place: VERTEX.a_position, size: 4 },
  { place: VERTEX.a_uv, size: 2 },
];
/** With a colour for each corner. */
const PARTICLE_LAYOUT = [...MESH_LAYOUT, { place: VERTEX.a_color, size: 4 }];

/** What a particle's picture does with its colours. 2 expects them apart from their alpha, all others multiplied by it. */
export type CorvoShaderMode = 0 | 2 | 3 | 4;

const PICTURE = 'u_picture';
const TINT = 'u_tint';

const surface = surfaceShader(
  'corvo fish',
  `precision mediump float;
varying vec2 v_uv;
uniform sampler2D ${PICTURE};
uniform vec4 ${TINT};
void main() {
  vec4 texel = texture2D(${PICTURE}, v_uv);
  // Where a fish has no body it must not hide what swims behind it.
  if (texel.a < 0.05) discard;
  gl_FragColor = vec4(texel.rgb * ${TINT}.rgb * ${TINT}.a, min(1.0, texel.a * ${TINT}.a));
}
`,
  CLIPPED,
);

/** By mode: how much of a colour and how much alpha a texel gives. */
const MODES: Readonly<Record<CorvoShaderMode, readonly [strength: string, alpha: string]>> = {
  0: ['min(v_color.a, 1.0 / max(texel.a, 0.000001))', 'texel.a * v_color.a'],
  2: ['min((1.0 - texel.a) * v_color.a, 1.0)', '(1.0 - texel.a) * v_color.a'],
  3: ['v_color.a * min(texel.a * v_color.a, 1.0)', 'texel.a * v_color.a'],
  4: ['v_color.a * min(v_color.a * v_color.a, 1.0 / max(texel.a, 0.000001))', 'texel.a * v_color.a * v_color.a'],
};

const BLENDING = {
  source: 'one',
  target: 'oneMinusSourceAlpha',
  sourceAlpha: 'one',
  targetAlpha: 'oneMinusSourceAlpha',
  equation: 'add',
  alphaEquation: 'add',
} as const;

const SOLID: RenderState = { depthTest: 'less', depthWrite: true, blending: BLENDING };
const SEEN_THROUGH: RenderState = { ...SOLID, depthWrite: false };

const material = (shader: Material['shader'], state: RenderState) => Object.assign(new Material(shader), { state });

/** Light that is added hides nothing: it leaves no alpha. */
function particleMaterial(mode: CorvoShaderMode, isLight: boolean): Material {
  const [strength, alpha] = MODES[mode];
  const fragment = `precision mediump float;
varying vec2 v_uv;
varying vec4 v_color;
uniform sampler2D ${PICTURE};
void main() {
  vec4 texel = texture2D(${PICTURE}, v_uv);
  gl_FragColor = vec4(texel.rgb * v_color.rgb * ${strength}, ${isLight ? '0.0' : `min(1.0, ${alpha})`});
}
`;
  return material(surfaceShader(`corvo particles ${mode} ${isLight}`, fragment, CLIPPED), SEEN_THROUGH);
}

/** Particles are drawn over all fish that don't hide them. */
const FISH = 0;
const PARTICLES = 1;

/** A mesh of the layer. Its owner writes its corners in every frame in which it is to be seen. */
export interface CorvoDepthPart {
  readonly mesh: VertexMesh;
  dispose(): void;
}

export interface CorvoDepthSurface extends CorvoDepthPart {
  /** `distance`: from the eye, by which the farthest is drawn first. */
  show(distance: number, texture: Texture, hit: boolean, alpha: number): void;
}

export interface CorvoDepthParticles extends CorvoDepthPart {
  show(distance: number): void;
}

/**
 * Draws the room's fish and their particles so that they hide each other, into one picture among the room's layers. Where the
 * device can't do that the layer switches itself off for good, and everybody draws flat triangles instead.
 */
export class CorvoDepthWorld {
  private readonly parts = new DepthParts();
  private readonly surface = material(surface, SOLID);
  private readonly particles = new Map<string, Material>();
  private readonly output = new SceneNode('corvo-depth');
  private readonly view = new TargetView(this.output);
  private target: DepthTarget | undefined;
  private isActive = true;
  private scaleX = 1;
  private scaleY = 1;

  /** Nothing where the device can't draw meshes. */
  static create(parent: SceneNode, cameraZ: number): CorvoDepthWorld | undefined {
    return startedStage() && drawsMeshes() ? new CorvoDepthWorld(parent, cameraZ) : undefined;
  }

  private constructor(
    parent: SceneNode,
    readonly cameraZ: number,
  ) {
    this.output.input = 'off';
    this.output.visible = false;
    parent.add(this.output);
  }

  get available(): boolean {
    return this.isActive && this.target !== undefined;
  }

  /** The view in pixels, and what is seen of the plane. */
  resize(width: number, height: number, planeWidth: number, planeHeight: number): void {
    this.attempt(() => {
      const share = Math.min(1, LONGEST_SIDE / Math.max(width, height));
      const [across, down] = [width, height].map((side) => Math.max(1, Math.round(side * share)));
      this.scaleX = (2 * this.cameraZ) / planeWidth;
      this.scaleY = (2 * this.cameraZ) / planeHeight;
      const known = this.target;
      const fits = known && known.width === across && known.height === down;
      if (!fits) known?.destroy();
      const target = (this.target = fits ? known : DepthTarget.create(across!, down!, 'depth24'));
      const x = (CORVO_PLANE.width - planeWidth) / 2;
      const y = (CORVO_PLANE.height - planeHeight) / 2;
      this.view.show(target, { x, y, width: planeWidth, height: planeHeight });
      this.output.visible = false;
    });
  }

  /** Only what is shown from now on is seen in the next picture. */
  beginFrame(): void {
    for (const part of this.parts.all) part.shown = false;
  }

  /** Writes a point of the plane, whose y runs up, as the eye clips it. */
  clip(x: number, y: number, z: number, out: Float32Array, at: number): void {
    const w = this.cameraZ - z;
    out[at] = (x - CORVO_PLANE.width / 2) * this.scaleX;
    out[at + 1] = (y - CORVO_PLANE.height / 2) * this.scaleY;
    out[at + 2] = ((FAR + NEAR) * w - 2 * FAR * NEAR) / (FAR - NEAR);
    out[at + 3] = w;
  }

  /** Nothing while the layer isn't there. */
  add(owner: SceneNode, uvs: Float32Array, indices: Uint16Array): CorvoDepthSurface | undefined {
    if (!this.available) return undefined;
    const mesh = new VertexMesh(MESH_LAYOUT, uvs.length / 2, indices);
    for (let i = 0; i < uvs.length; i++) mesh.vertices[(i >> 1) * mesh.stride + 4 + (i & 1)] = uvs[i]!;
    const tint = new Float32Array(4);
    const textures = new Map<string, Texture>();
    const numbers = new Map([[TINT, tint]]);
    const part = this.parts.add({ mesh, material: this.surface, owner, group: FISH, numbers, textures });
    return {
      mesh,
      show: (distance, texture, hit, alpha) => {
        tint.set([1, hit ? 120 / 255 : 1, hit ? 120 / 255 : 1, alpha]);
        textures.set(PICTURE, texture);
        show(part, distance);
      },
      dispose: () => this.parts.remove(part),
    };
  }

  /** All particles that share a picture are one mesh, with as many corners as are written. */
  addParticles(
    owner: SceneNode,
    texture: Texture,
    isLight: boolean,
    mode: CorvoShaderMode = 0,
  ): CorvoDepthParticles | undefined {
    if (!this.available) return undefined;
    const key = `${mode}:${isLight}`;
    const known = this.particles.get(key) ?? particleMaterial(mode, isLight);
    this.particles.set(key, known);
    const mesh = new VertexMesh(PARTICLE_LAYOUT, 4, new Uint16Array(6));
    const textures = new Map([[PICTURE, texture]]);
    const part = this.parts.add({ mesh, material: known, owner, group: PARTICLES, textures });
    // There may have been many more of them once.
    const used = () => (mesh.indexCount / 6) * 4 * mesh.stride;
    return { mesh, show: (distance) => show(part, distance, used()), dispose: () => this.parts.remove(part) };
  }

  /** Once a frame, when everything has been written. */
  paint(): void {
    perfNote('corvo.depthAvailable', this.available);
    const { target } = this;
    if (!this.available || !target) return;
    const begin = perfBegin();
    this.attempt(() => {
      this.output.visible = this.parts.arrange() > 0;
      if (this.output.visible) target.paint(this.parts.draws);
    });
    perfEnd('corvo.depth.paint', begin);
  }

  dispose(): void {
    if (!this.isActive) return;
    this.isActive = false;
    this.parts.destroy();
    this.output.destroy();
    this.target?.destroy();
  }

  private attempt(step: () => void): void {
    if (!this.isActive) return;
    try {
      step();
    } catch (error) {
      console.warn('CORVO 21008 depth unavailable', error);
      this.dispose();
    }
  }
}

function show(part: DepthPart, distance: number, numbers?: number): void {
  part.mesh.upload(numbers);
  part.distance = distance;
  part.shown = true;
}
