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
import {
  INFLUENCE_FIELDS,
  jointed,
  lookMaterial,
  MOST_JOINTS,
  packJoints,
  PICTURE,
  plainLook,
  roomForJoints,
  STRAIGHT_COLOR,
  writeInfluences,
  type Look,
  type VertexForm,
} from '../../../../../models';
import { isMirror, multiplyInto, trs, type M7011Skin, type Matrix4 } from '../../../../src/packages/model';
import { STAGE_AND_MARGIN } from '../stage';
import { pointsAt, type VoskTexturedPart } from './model';
import { depthAt, POND_LENS } from './pond-space';

const SECOND_UV = 3;

const LAYOUT: readonly VertexField[] = [
  { place: VERTEX.a_position, size: 3 },
  { place: VERTEX.a_uv, size: 2 },
  { place: SECOND_UV, size: 2 },
  { place: VERTEX.a_color, size: 4 },
];

/** Numbers of a vertex that doesn't bend. */
const LENGTH = 11;

/** Points of a model, which the graphics card puts into the pond: a fish that only swims on costs no vertices. */
const PONDED: VertexForm = {
  name: 'in a pond',
  attributes: {
    a_position: ['vec4', VERTEX.a_position],
    a_color: ['vec4', VERTEX.a_color],
    a_uv: ['vec2', VERTEX.a_uv],
    a_uv2: ['vec2', SECOND_UV],
  },
  declares: `uniform mat4 u_place;
uniform vec4 u_tiling;
`,
  position: 'u_place * a_position',
  varyings: { v_uv: 'a_uv * u_tiling.xy + u_tiling.zw', v_uv2: 'a_uv2', v_color: 'a_color' },
};
const BENT = jointed(PONDED);

const WAVE = `precision mediump float;
varying vec2 v_uv;
varying vec2 v_uv2;
varying vec4 v_color;
uniform sampler2D ${PICTURE};
uniform sampler2D u_wave;
uniform vec4 mainColor;
uniform vec4 u_waveColor;
uniform vec4 u_waveWay; // how far it runs in a second, how often it repeats, and the least alpha that is drawn
uniform highp float u_time;
uniform float u_vertexColors;
${STRAIGHT_COLOR}
void main() {
  vec4 texel = texture2D(${PICTURE}, v_uv);
  // Whatever fades it leaves fewer dots of it.
  if (texel.a * mainColor.a * mix(1.0, v_color.a, u_vertexColors) < u_waveWay.w) discard;
  vec4 wave = texture2D(u_wave, v_uv2 * u_waveWay.z + fract(u_waveWay.xy * u_time));
  gl_FragColor = vec4(straightColor(texel, 1.0) * mainColor.rgb * mainColor.rgb + straightColor(wave, 1.0) * u_waveColor.rgb, 1.0);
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
      u_vertexColors: [useVertexColors ? 1 : 0],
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
  /** Shows the part at a frame of its clip, from its own space to the pond. */
  show(frame: number, place: Matrix4, look: PartLook): void;
  hide(): void;
}

const NO_TILING = [1, 1, 0, 0];

/** Draws the models of a room into one picture, in which they hide each other. */
export class VoskPelkoDepthPass {
  private readonly parts = new DepthParts();
  private readonly bodies = new Map<VoskTexturedPart, Body>();
  private readonly seconds = new Float32Array(1);
  private begunAt: number | undefined;
  private isOpen = true;

  private constructor(
    private readonly output: SceneNode,
    private readonly target: DepthTarget,
  ) {
    new TargetView(output, target, STAGE_AND_MARGIN);
    output.visible = false;
    output.once('destroyed', () => this.dispose());
  }

  /** Shows the picture in that node. Nothing where the graphics card can't do that: models are drawn flat then. */
  static acquire(output: SceneNode): VoskPelkoDepthPass | undefined {
    // Without a stage there is nobody to see it.
    if (!startedStage() || !drawsMeshes()) return undefined;
    try {
      const { width, height } = STAGE_AND_MARGIN;
      return new VoskPelkoDepthPass(output, DepthTarget.create(width, height, 'depth24'));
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
    const { material, mesh, poses } = this.bodyOf(part);
    const place = new Float32Array(16);
    const color = new Float32Array(4);
    const tiling = new Float32Array(4);
    const numbers = new Map<string, Float32Array>([
      ['u_place', place],
      ['mainColor', color],
      ['u_tiling', tiling],
    ]);
    const isClear = part.surface?.blend !== undefined;
    const own = mesh ?? meshOf(part);
    const row: DepthPart = this.parts.add({
      mesh: own,
      sharesMesh: own === mesh,
      material,
      owner,
      // What can be seen through is drawn over all that can't.
      group: isClear ? 1 : 0,
      numbers,
    });
    const middle = isClear ? middleOf(part.points) : undefined;
    let shown: number | undefined;
    return {
      show(frame, to, look) {
        if (frame !== shown && poses) numbers.set('u_joints', poses.at(frame));
        else if (frame !== shown && own !== mesh) writePoints(own, pointsAt(part, frame));
        shown = frame;
        place.set(multiplyInto(POND_LENS, to, clipped));
        color.set(look.color);
        tiling.set(look.tiling ?? NO_TILING);
        row.shown = true;
        row.mirrored = isMirror(to);
        if (middle) row.distance = -depthAt(to, ...middle);
      },
      hide: () => void (row.shown = false),
    };
  }

  private bodyOf(part: VoskTexturedPart): Body {
    let body = this.bodies.get(part);
    if (!body) this.bodies.set(part, (body = makeBody(part)));
    return body;
  }

  /** Once a frame, when all parts have been shown. */
  tick(now: number): void {
    if (!this.isOpen) return;
    // From the first frame on: the graphics card counts with few digits.
    this.seconds[0] = (now - (this.begunAt ??= now)) / 1000;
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
    for (const { mesh } of this.bodies.values()) mesh?.destroy();
    this.target.destroy();
    this.output.visible = false;
  }
}

const clipped: Matrix4 = new Float64Array(16);

/** What all who show a part have in common. */
interface Body {
  readonly material: Material;
  /** Missing where each has to write its own: the part moves, and the graphics card can't move it. */
  readonly mesh?: VertexMesh;
  readonly poses?: Poses;
}

function makeBody(part: VoskTexturedPart): Body {
  const { skin, motion } = part;
  if (skin && skin.joints(0).length <= MOST_JOINTS)
    return { material: lookMaterial(lookOf(part), BENT), mesh: bentMesh(part, skin), poses: new Poses(skin) };
  const material = lookMaterial(lookOf(part), PONDED);
  if (skin ?? motion) return { material };
  const mesh = meshOf(part);
  writePoints(mesh, part.points);
  return { material, mesh };
}

const UNMOVED = trs({ position: [], rotation: [], scale: [] });

/** The joints at each frame of a clip, found once for all who swim by it. */
class Poses {
  private readonly known = new Map<number, Float32Array>();

  constructor(private readonly skin: M7011Skin) {}

  at(frame: number): Float32Array {
    let pose = this.known.get(frame);
    if (!pose) {
      const joints = this.skin.joints(frame);
      this.known.set(frame, (pose = packJoints(UNMOVED, joints, roomForJoints(joints.length))));
    }
    return pose;
  }
}

function bentMesh(part: VoskTexturedPart, skin: M7011Skin): VertexMesh {
  const mesh = meshOf(part, [...LAYOUT, ...INFLUENCE_FIELDS]);
  writeInfluences(mesh, LENGTH, skin.weights, skin.joints(0).length);
  writePoints(mesh, skin.vertices);
  return mesh;
}

function meshOf({ uvs, uvs2, indices, vertexColors }: VoskTexturedPart, layout = LAYOUT): VertexMesh {
  const count = uvs.length / 2;
  const mesh = new VertexMesh(layout, count, indices);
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
