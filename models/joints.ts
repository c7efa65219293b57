import type { VertexField, VertexMesh } from '../engine/index';
import type { M7011SkinWeights } from '../v2/src/packages/model/motion/skin';
import type { Matrix4 } from '../v2/src/packages/model/space/matrix';
import type { VertexForm } from './vertex-forms';

/*
 * Bodies that bend. The graphics card moves each vertex with its joints: a mesh is sent once for all who show it, and a body
 * costs no more than its joints.
 */

/** One more is for vertices that hang on none. With that every graphics card of WebGL2 has room for them, and nearly every older one. */
export const MOST_JOINTS = 63;

/** Three rows of four numbers. */
const JOINT_SIZE = 12;
const INFLUENCES = 4;

/** What vertices need besides those of the form: see `writeInfluences`. */
export const INFLUENCE_FIELDS: readonly VertexField[] = [
  { place: 5, size: INFLUENCES },
  { place: 6, size: INFLUENCES },
];

const row = (number: number): string =>
  ['x', 'y', 'z', 'w'].map((i) => `a_weights.${i} * u_joints[int(a_joints.${i}) + ${number}]`).join(' + ');

const MOVED = /\ba_(position|normal|tangent)\b/g;

/** The form for vertices that hang on joints; `u_joints` is what `packJoints` writes. */
export function jointed(form: VertexForm): VertexForm {
  const { attributes, declares = '', body = '', position, varyings } = form;
  const bent = (text: string) => text.replace(MOVED, 'bent_$1');
  const direction = (name: string) => `mat3(bend) * a_${name}.xyz`;
  return {
    name: `jointed ${form.name}`,
    attributes: {
      ...attributes,
      a_joints: ['vec4', INFLUENCE_FIELDS[0]!.place],
      a_weights: ['vec4', INFLUENCE_FIELDS[1]!.place],
    },
    declares: `${declares}uniform vec4 u_joints[${(MOST_JOINTS + 1) * 3}];\n`,
    body: `vec4 bendX = ${row(0)};
  vec4 bendY = ${row(1)};
  vec4 bendZ = ${row(2)};
  mat3 bend = mat3(bendX.x, bendY.x, bendZ.x, bendX.y, bendY.y, bendZ.y, bendX.z, bendY.z, bendZ.z);
  vec4 bent_position = vec4(bend * a_position.xyz + vec3(bendX.w, bendY.w, bendZ.w), 1.0);
${attributes.a_normal ? `  vec3 bent_normal = ${direction('normal')};\n` : ''}${
      attributes.a_tangent ? `  vec4 bent_tangent = vec4(${direction('tangent')}, a_tangent.w);\n` : ''
    }  ${bent(body)}`,
    position: bent(position),
    varyings: Object.fromEntries(Object.entries(varyings).map(([name, value]) => [name, bent(value)])),
  };
}

/** Writes what each vertex hangs on, from that number of the vertex on. Joints that the skeleton lacks don't count. */
export function writeInfluences(
  { vertices, stride }: VertexMesh,
  offset: number,
  { joints, weights }: M7011SkinWeights,
  jointCount: number,
): void {
  for (let from = 0, to = offset; from < weights.length; from += INFLUENCES, to += stride) {
    let total = 0;
    for (let i = 0; i < INFLUENCES; i++) {
      const weight = joints[from + i]! < jointCount ? Math.max(0, weights[from + i]!) : 0;
      total += weight;
      vertices[to + i] = weight > 0 ? (joints[from + i]! + 1) * 3 : 0;
      vertices[to + INFLUENCES + i] = weight;
    }
    if (total > 0) for (let i = 0; i < INFLUENCES; i++) vertices[to + INFLUENCES + i]! /= total;
    else vertices[to + INFLUENCES] = 1;
  }
}

export const roomForJoints = (count: number): Float32Array => new Float32Array((count + 1) * JOINT_SIZE);

/** Writes what becomes of vertices that hang on no joint, and then how the joints have moved. */
export function packJoints(rest: Matrix4, joints: readonly Matrix4[], out: Float32Array): Float32Array {
  packMatrix(rest, out, 0);
  for (let i = 0; i < joints.length; i++) packMatrix(joints[i]!, out, (i + 1) * JOINT_SIZE);
  return out;
}

function packMatrix(m: Matrix4, out: Float32Array, from: number): void {
  for (let row = 0, at = from; row < 3; row++, at += 4) {
    out[at] = m[row]!;
    out[at + 1] = m[row + 4]!;
    out[at + 2] = m[row + 8]!;
    out[at + 3] = m[row + 12]!;
  }
}
