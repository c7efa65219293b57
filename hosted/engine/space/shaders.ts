/*
 * Builds the shaders and the vertex layouts for what cameras see in space. solidShader takes a
 * fragment stage and has vertexStage write the vertex stage to match: the varyings that the
 * fragment declares are looked up in VARYINGS, so a fragment gets a value just by declaring its
 * name. The number of joints is rounded up first, and both the shader's name and the size of its
 * joint array go by that room.
 */
import { namedShader, STAGE_UNIFORMS, VERTEX, type Shader, type VertexField } from '../../../engine/index';
import { SURFACE_VIEW } from '../../../v2/src/packages/model/material/surface-program';

/**
 * The layouts and the shader's attributes both take their places from here, so the two can't drift
 * apart.
 */
const PLACES = { a_normal: 3, a_joints: 4, a_weights: 5, a_tangent: 6 };

/**
 * Twelve numbers a vertex; joints and weights make it 20, and tangents as well make it 24.
 */
const SOLID_VERTEX: readonly VertexField[] = [
  { place: VERTEX.a_position, size: 3 },
  { place: VERTEX.a_uv, size: 2 },
  { place: PLACES.a_normal, size: 3 },
  { place: VERTEX.a_color, size: 4 },
];

/** The numbers of a mesh's vertices; joints and their weights, and tangents, only where it has them. */
export const solidVertex = (hasJoints: boolean, hasTangents: boolean): readonly VertexField[] => [
  ...SOLID_VERTEX,
  ...(hasJoints ? [PLACES.a_joints, PLACES.a_weights].map((place) => ({ place, size: 4 })) : []),
  ...(hasTangents ? [{ place: PLACES.a_tangent, size: 4 }] : []),
];

/**
 * Nine numbers a vertex, without a normal.
 */
export const PARTICLE_VERTEX: readonly VertexField[] = [
  { place: VERTEX.a_position, size: 3 },
  { place: VERTEX.a_uv, size: 2 },
  { place: VERTEX.a_color, size: 4 },
];

/** What the programs of packages may ask of a point, by the names that they have for it. */
const VARYINGS: Readonly<Record<string, string>> = {
  v_uv: 'a_uv * u_tiling.xy + u_tiling.zw + u_scroll * u_time',
  v_color: 'a_color',
  v_worldPos: 'world.xyz',
  v_normal: 'normal',
  v_worldNormal: 'normal',
  v_viewDir: 'u_eye - world.xyz',
  [SURFACE_VIEW]: 'u_eye - world.xyz',
  v_metalNormal: 'u_sight * normal',
  v_metalTangent: 'u_sight * tangent',
  v_metalSide: 'u_sight * cross(normal, tangent) * a_tangent.w',
};

/** Joints come as the three upper rows of their matrices. A vertex that hangs on none stays with its node. */
const bending = (joints: number) => `
attribute vec4 a_joints;
attribute vec4 a_weights;
uniform vec4 u_joints[${joints * 3}];
mat4 joint(float index) {
  int at = int(index) * 3;
  vec4 x = u_joints[at];
  vec4 y = u_joints[at + 1];
  vec4 z = u_joints[at + 2];
  return mat4(x.x, y.x, z.x, 0.0, x.y, y.y, z.y, 0.0, x.z, y.z, z.z, 0.0, x.w, y.w, z.w, 1.0);
}
mat4 modelMatrix() {
  float total = a_weights.x + a_weights.y + a_weights.z + a_weights.w;
  if (total <= 0.0) return u_model;
  return (joint(a_joints.x) * a_weights.x + joint(a_joints.y) * a_weights.y + joint(a_joints.z) * a_weights.z +
    joint(a_joints.w) * a_weights.w) / total;
}
`;

/**
 * Without joints, modelMatrix just gives u_model. A varying whose name VARYINGS lacks is still
 * declared and set to zero, since a program doesn't link when its fragment stage reads a varying
 * that the vertex stage doesn't declare.
 */
function vertexStage(fragment: string, joints: number): string {
  // Takes "varying mediump vec2 v_uv;" apart into vec2 and v_uv. A fragment must declare each
  // varying by itself, as a float or a vector: of several names after one type only the first is
  // found.
  const found = Array.from(fragment.matchAll(/\bvarying\s+(?:(?:low|medium|high)p\s+)?(float|vec[234])\s+(\w+)/g));
  const varyings = found.map(([, type, name]) => ({ type: type!, name: name! }));
  // Cross products of the matrix's columns keep normals upright on stretched surfaces: with x
  // scaled by 2, the normal (1, 1, 0) turns towards (1, 2, 0). The sign undoes the flip that a
  // mirroring matrix brings, and the tiny vectors keep normalize from dividing by zero where a
  // mesh has no normals or tangents. The pixel is still multiplied by w, with y turned downwards:
  // on a design of 80 by 60, the middle of the view at w = 1 gives (40, 30, 1) before u_stage
  // places it. Depth and w pass unchanged.
  return `${STAGE_UNIFORMS}attribute vec4 a_position;
attribute vec2 a_uv;
attribute vec3 a_normal;
attribute vec4 a_tangent;
attribute vec4 a_color;
uniform mat3 u_sight; // from the world's axes to the camera's
uniform vec2 u_design;
uniform mat4 u_camera;
uniform mat4 u_model;
uniform vec3 u_eye;
uniform vec4 u_tiling; // the picture's size, and where it begins
uniform vec2 u_scroll;
uniform float u_time;
${varyings.map(({ type, name }) => `varying ${type} ${name};`).join('\n')}
${joints ? bending(joints) : 'mat4 modelMatrix() { return u_model; }'}
void main() {
  mat4 model = modelMatrix();
  vec4 world = model * a_position;
  // Normals lean against what stretches the surface.
  vec3 x = model[0].xyz;
  vec3 y = model[1].xyz;
  vec3 z = model[2].xyz;
  vec3 leaning = cross(y, z) * a_normal.x + cross(z, x) * a_normal.y + cross(x, y) * a_normal.z;
  vec3 normal = normalize(leaning * sign(dot(x, cross(y, z))) + vec3(0.0, 0.0, 1e-12));
  vec3 tangent = normalize(mat3(model) * a_tangent.xyz + vec3(1e-12, 0.0, 0.0));
  vec4 seen = u_camera * world;
  vec3 pixel = vec3((seen.x + seen.w) * u_design.x, (seen.w - seen.y) * u_design.y, seen.w * 2.0) * 0.5;
  gl_Position = vec4((u_stage * pixel).xy, seen.zw);
${varyings.map(({ type, name }) => `  ${name} = ${VARYINGS[name] ?? `${type}(0.0)`};`).join('\n')}
}
`;
}

/** Few sizes, so that few programs are made. */
const jointRoom = (joints: number) => (joints ? Math.max(16, 2 ** Math.ceil(Math.log2(joints))) : 0);

/** Draws meshes among those of a camera, with a fragment stage of their own. */
export function solidShader(name: string, fragment: string, joints = 0): Shader {
  // Five joints get room for 16, seventeen get 32, and none get 0, which leaves the bending out.
  // Each joint takes three vectors, so room for 16 is an array of 48.
  const room = jointRoom(joints);
  // The name holds the room and not the count, so meshes with 5 and with 12 joints ask for the
  // same shader.
  return namedShader(`solid ${name} ${room}`, () => ({
    vertex: vertexStage(fragment, room),
    fragment,
    attributes: PLACES,
  }));
}

/** A picture, a colour, and the least alpha that is drawn. */
export const PLAIN = `precision mediump float;
varying vec2 v_uv;
varying vec4 v_color;
uniform sampler2D mainTexture;
uniform vec4 mainColor;
uniform float alphaThreshold;
uniform float u_opaque;
uniform float u_vertexColors;
void main() {
  vec4 color = texture2D(mainTexture, v_uv) * mainColor * mix(vec4(1.0), v_color, u_vertexColors);
  if (color.a < alphaThreshold) discard;
  gl_FragColor = vec4(color.rgb, max(color.a, u_opaque));
}
`;

/** What becomes of a colour depends on the technique. */
export const PARTICLES = `precision mediump float;
varying vec2 v_uv;
varying vec4 v_color;
uniform sampler2D mainTexture;
uniform vec4 tintColor;
uniform float u_technique;
uniform float u_premultiplied;
void main() {
  vec4 texel = texture2D(mainTexture, v_uv);
  if (u_premultiplied > 0.5) texel.rgb /= max(texel.a, 0.00001);
  vec4 color = texel * v_color;
  if (u_technique > 3.5) color *= v_color.a;
  else if (u_technique > 2.5) color.rgb *= color.a;
  else color *= tintColor;
  gl_FragColor = color;
}
`;
