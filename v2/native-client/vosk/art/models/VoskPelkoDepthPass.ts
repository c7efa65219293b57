import {
  DepthParts,
  DepthTarget,
  drawsMeshes,
  TargetView,
  VERTEX,
  VertexMesh,
  type DepthPart,
  type Material,
  type SceneNode,
  type VertexField,
} from '../../../../../engine/index';
import { startedStage } from '../../../../../client/src/platform/RuntimeHost';
import { lookMaterial, PICTURE, plainLook, STRAIGHT_COLOR, type Look, type VertexForm } from '../../../../../models';
import { multiplyInto, type Matrix4 } from '../../../../src/packages/model';
import { STAGE } from '../stage';
import type { VoskTexturedPart } from './model';
import { depthAt, isMirror, POND_LENS } from './pond-space';

const SECOND_UV = 3;

const LAYOUT: readonly VertexField[] = [
  { place: VERTEX.a_position, size: 3 },
  { place: VERTEX.a_uv, size: 2 },
  { place: SECOND_UV, size: 2 },
  { place: VERTEX.a_color, size: 4 },
];

/** Points of a model, which the graphics card puts into the pond: a fish that only swims on costs no vertices. */
const PONDED: VertexForm = {
  name: 'in a pond',
  attributes: {
    a_position: ['vec3', VERTEX.a_position],
    a_color: ['vec4', VERTEX.a_color],
    a_uv: ['vec2', VERTEX.a_uv],
    a_uv2: ['vec2', SECOND_UV],
  },
  declares: `uniform mat4 u_place;
uniform vec4 u_tiling;
`,
  position: 'u_place * vec4(a_position, 1.0)',
  varyings: { v_uv: 'a_uv * u_tiling.xy + u_tiling.zw', v_uv2: 'a_uv2', v_color: 'a_color' },
};

const WAVE = `precision mediump float;
varying vec2 v_uv;
varying vec2 v_uv2;
uniform sampler2D ${PICTURE};
uniform sampler2D u_wave;
uniform vec4 mainColor;
uniform vec4 u_waveColor;
uniform vec4 u_waveWay; // how far it runs in a second, how often it repeats, and the least alpha that is drawn
uniform float u_time;
${STRAIGHT_COLOR}
void main() {
  vec4 texel = texture2D(${PICTURE}, v_uv);
  if (texel.a < u_waveWay.w) discard;
  vec4 wave = texture2D(u_wave, v_uv2 * u_waveWay.z + u_waveWay.xy * u_time);
  gl_FragColor = vec4(straightColor(texel, 1.0) * mainColor.rgb + straightColor(wave, 1.0) * u_waveColor.rgb, 1.0);
}
`;

function lookOf({ surface, texture, wave, waveTexture, useVertexColors }: VoskTexturedPart): Look {
  const plain = plainLook(surface, texture);
  if (!wave || !waveTexture) {
    const { numbers } = plain;
    // What is clear in an opaque picture must hide nothing.
    const cutoff = surface?.blend || (surface && surface.cutoff >= 0) ? numbers.alphaThreshold! : [1 / 255];
    return { ...plain, numbers: { ...numbers, alphaThreshold: cutoff, u_vertexColors: [useVertexColors ? 1 : 0] } };
  }
  const { color, offset, speed, tiling, alphaTest } = wave;
  return {
    ...plain,
    name: 'pond wave',
    fragment: WAVE,
    numbers: {
      ...plain.numbers,
      u_waveColor: color,
      u_waveWay: [offset[0] * speed, offset[1] * speed, tiling, alphaTest ? 0.5 : 0],
    },
    textures: { ...plain.textures, u_wave: waveTexture },
  };
}

/** How a part is coloured: red, green, blue and alpha up to 1, and the size and place of its picture. */
export interface PartLook {
  readonly color: readonly number[];
  readonly tiling?: readonly number[] | undefined;
}

/** A part of one model in the pass. */
export interface DepthRow {
  /** Shows the part with these points, from its own space to the pond. */
  show(points: Float32Array, place: Matrix4, look: PartLook): void;
  hide(): void;
}

const NO_TILING = [1, 1, 0, 0];

/** Draws the models of a room into one picture, in which they hide each other. */
export class VoskPelkoDepthPass {
  private readonly parts = new DepthParts();
  private readonly materials = new Map<VoskTexturedPart, Material>();
  private readonly seconds = new Float32Array(1);
  private isOpen = true;

  private constructor(
    private readonly output: SceneNode,
    private readonly target: DepthTarget,
  ) {
    new TargetView(output, target);
    output.visible = false;
    output.once('destroyed', () => this.dispose());
  }

  /** Shows the picture in that node. Nothing where the graphics card can't do that: models are drawn flat then. */
  static acquire(output: SceneNode): VoskPelkoDepthPass | undefined {
    // Without a stage there is nobody to see it.
    if (!startedStage() || !drawsMeshes()) return undefined;
    try {
      return new VoskPelkoDepthPass(output, DepthTarget.create(STAGE.width, STAGE.height, 'depth24'));
    } catch (error) {
      console.warn('VOSK 38003 Main depth unavailable', error);
      return undefined;
    }
  }

  get available(): boolean {
    return this.isOpen;
  }

  /** The part is seen while its owner is, and goes with it. */
  add(owner: SceneNode, part: VoskTexturedPart): DepthRow {
    const mesh = meshOf(part);
    const place = new Float32Array(16);
    const color = new Float32Array(4);
    const tiling = new Float32Array(4);
    const numbers = new Map([
      ['u_place', place],
      ['mainColor', color],
      ['u_tiling', tiling],
    ]);
    const row: DepthPart = this.parts.add({
      mesh,
      material: this.materialOf(part),
      owner,
      group: groupOf(part),
      numbers,
    });
    const middle = middleOf(part.points);
    const clipped: Matrix4 = new Float64Array(16);
    let shown: Float32Array | undefined;
    return {
      show(points, to, look) {
        if (points !== shown) writePoints(mesh, points);
        shown = points;
        place.set(multiplyInto(POND_LENS, to, clipped));
        color.set(look.color);
        tiling.set(look.tiling ?? NO_TILING);
        Object.assign(row, { shown: true, distance: -depthAt(to, ...middle), mirrored: isMirror(to) });
      },
      hide: () => void (row.shown = false),
    };
  }

  private materialOf(part: VoskTexturedPart): Material {
    let material = this.materials.get(part);
    if (!material) this.materials.set(part, (material = lookMaterial(lookOf(part), PONDED)));
    return material;
  }

  /** Once a frame, when all parts have been shown. */
  tick(now: number): void {
    if (!this.isOpen) return;
    this.seconds[0] = now / 1000;
    const count = this.parts.arrange();
    this.output.visible = count > 0;
    if (count === 0) return;
    try {
      this.target.paint(this.parts.draws, new Map([['u_time', this.seconds]]));
    } catch (error) {
      console.warn('VOSK 38003 Main depth unavailable', error);
      this.dispose();
    }
  }

  dispose(): void {
    if (!this.isOpen) return;
    this.isOpen = false;
    this.parts.destroy();
    this.target.destroy();
    this.output.visible = false;
  }
}

/** What can be seen through is drawn over all that can't. */
const groupOf = ({ surface }: VoskTexturedPart): number => (surface?.blend ? 1 : 0);

function meshOf({ uvs, uvs2, indices, vertexColors }: VoskTexturedPart): VertexMesh {
  const count = uvs.length / 2;
  const mesh = new VertexMesh(LAYOUT, count, indices);
  const { vertices, stride } = mesh;
  for (let i = 0; i < count; i++) {
    const at = i * stride + 3;
    vertices.set(uvs.subarray(2 * i, 2 * i + 2), at);
    if (uvs2) vertices.set(uvs2.subarray(2 * i, 2 * i + 2), at + 2);
    if (vertexColors) vertices.set(vertexColors.subarray(4 * i, 4 * i + 4), at + 4);
    else vertices.fill(1, at + 4, at + 8);
  }
  return mesh;
}

function writePoints(mesh: VertexMesh, points: Float32Array): void {
  const { vertices, stride } = mesh;
  for (let from = 0, to = 0; from < points.length; from += 3, to += stride) {
    vertices[to] = points[from]!;
    vertices[to + 1] = points[from + 1]!;
    vertices[to + 2] = points[from + 2]!;
  }
  mesh.upload();
}

function middleOf(points: Float32Array): [x: number, y: number, z: number] {
  const [low, high] = [
    [Infinity, Infinity, Infinity],
    [-Infinity, -Infinity, -Infinity],
  ];
  for (let i = 0; i < points.length; i++) {
    const axis = i % 3;
    low[axis] = Math.min(low[axis]!, points[i]!);
    high[axis] = Math.max(high[axis]!, points[i]!);
  }
  return [0, 1, 2].map((axis) => (low[axis]! + high[axis]!) / 2) as [number, number, number];
}
