import { namedShader, STAGE_UNIFORMS, VERTEX, type Shader } from '../engine/index';
import { SURFACE_VIEW } from '../v2/src/packages/model/material/surface-program';

/**
 * How vertices come to the graphics card, and what they tell a fragment stage by the names that it has for it. `surfaceShader`
 * makes the vertex stage: whatever the fragment stage declares as `varying` and the form doesn't know is zero.
 */
export interface VertexForm {
  readonly name: string;
  /** Type and place of each. A vertex stage declares those that it reads. */
  readonly attributes: Readonly<Record<string, readonly [type: string, place: number]>>;
  readonly declares?: string;
  readonly body?: string;
  readonly position: string;
  readonly varyings: Readonly<Record<string, string>>;
}

/**
 * For vertex stages that draw 3D vertices straight onto the stage: `m7011FallbackPosition` takes a point as the camera
 * clips it and puts it where the node shows the camera's plane. Depth and w stay, so the picture keeps its perspective.
 */
export const M7011_FALLBACK_VERTEX_SPACE = `${STAGE_UNIFORMS}uniform vec2 u_M7011ViewportSize;
vec4 m7011FallbackPosition(vec4 p) {
  vec3 pixel = vec3((p.x + p.w) * u_M7011ViewportSize.x * 0.5, (p.w - p.y) * u_M7011ViewportSize.y * 0.5, p.w);
  return vec4((u_stage * pixel).xy, p.z, p.w);
}
`;

const SHARED = {
  a_position: ['vec4', VERTEX.a_position],
  a_color: ['vec4', VERTEX.a_color],
  a_uv: ['vec2', VERTEX.a_uv],
} as const;

/** Points as a camera clips them. What else a vertex holds is in the world's space; of metal, in the camera's. */
export const CLIPPED: VertexForm = {
  name: 'clipped',
  attributes: {
    ...SHARED,
    // A mesh has one of those at each place.
    a_uv2: ['vec2', 3],
    a_world: ['vec3', 3],
    a_normal: ['vec3', 3],
    a_view: ['vec3', 4],
    a_tangent: ['vec4', 4],
  },
  position: 'a_position',
  varyings: {
    v_uv: 'a_uv',
    v_uv2: 'a_uv2',
    v_color: 'a_color',
    v_worldPos: 'a_world',
    v_normal: 'normalize(a_normal)',
    v_worldNormal: 'normalize(a_normal)',
    v_viewDir: 'a_view',
    [SURFACE_VIEW]: 'a_view',
    v_metalNormal: 'normalize(a_normal)',
    v_metalTangent: 'normalize(a_tangent.xyz)',
    v_metalSide: 'cross(normalize(a_normal), normalize(a_tangent.xyz)) * a_tangent.w',
  },
};

/** The same for a `MeshLayer`. The size of the camera's plane is `u_M7011ViewportSize`. */
export const CLIPPED_ON_STAGE: VertexForm = {
  ...CLIPPED,
  name: 'clipped on the stage',
  declares: M7011_FALLBACK_VERTEX_SPACE,
  position: 'm7011FallbackPosition(a_position)',
};

/** Points in a model's own space, for a `MeshLayer`: `u_model` leads to the world, and `u_camera` to what the camera clips. */
export const PLACED: VertexForm = {
  name: 'placed',
  attributes: {
    ...SHARED,
    a_normal: ['vec3', 3],
    a_tangent: ['vec4', 4],
  },
  declares: `${M7011_FALLBACK_VERTEX_SPACE}uniform mat4 u_model;
uniform mat4 u_camera;
uniform mat3 u_sight; // from the world's axes to the camera's
uniform vec3 u_eye;
uniform vec4 u_tiling; // the picture's size, and where it begins
uniform vec2 u_scroll;
uniform float u_time;
`,
  body: `vec4 world = u_model * a_position;
  // Normals lean against what stretches the surface.
  vec3 x = u_model[0].xyz;
  vec3 y = u_model[1].xyz;
  vec3 z = u_model[2].xyz;
  vec3 leaning = cross(y, z) * a_normal.x + cross(z, x) * a_normal.y + cross(x, y) * a_normal.z;
  vec3 normal = normalize(leaning * sign(dot(x, cross(y, z))) + vec3(0.0, 0.0, 1e-12));
  vec3 tangent = normalize(mat3(u_model) * a_tangent.xyz + vec3(1e-12, 0.0, 0.0));`,
  position: 'm7011FallbackPosition(u_camera * world)',
  varyings: {
    // Fragment stages may keep few digits. Two pictures further on, even a mirrored one looks the same.
    v_uv: 'a_uv * u_tiling.xy + u_tiling.zw + mod(u_scroll * u_time, 2.0)',
    v_color: 'a_color',
    v_worldPos: 'world.xyz',
    v_normal: 'normal',
    v_worldNormal: 'normal',
    v_viewDir: 'u_eye - world.xyz',
    [SURFACE_VIEW]: 'u_eye - world.xyz',
    v_metalNormal: 'u_sight * normal',
    v_metalTangent: 'u_sight * tangent',
    v_metalSide: 'u_sight * cross(normal, tangent) * a_tangent.w',
  },
};

/** Triangles in a node's own plane: see `FlatTriangles`. */
export const FLAT: VertexForm = {
  name: 'flat',
  attributes: SHARED,
  declares: STAGE_UNIFORMS,
  position: 'vec4((u_stage * vec3(a_position.xy, 1.0)).xy, 0.0, 1.0)',
  varyings: {
    v_uv: 'a_uv',
    v_color: 'vec4(a_color.rgb, a_color.a * u_alpha)',
    v_alpha: 'u_alpha',
    // The colour exactly as it was written, for what else it may carry.
    v_data: 'a_color',
    v_nearUv: 'vec3(a_uv, 1.0) * (a_color.r + a_color.g / 255.0)',
  },
};

const COORDINATES = 'varying vec2 v_uv;';

/**
 * A fragment stage for 3D parts that are drawn as flat triangles. These know no perspective, so their red and green say how
 * near each vertex is: see `nearness`. Nothing where the stage reads no picture.
 */
export const inPerspective = (fragment: string): string | undefined =>
  fragment.includes(COORDINATES)
    ? fragment.replace(COORDINATES, 'varying vec3 v_nearUv;\n#define v_uv (v_nearUv.xy / v_nearUv.z)\n')
    : undefined;

/** Red and green of a vertex that is so near, 1 for the nearest: the whole steps of 1/255, and the rest. */
export function nearness(weight: number): readonly [red: number, green: number] {
  const steps = Math.floor(weight * 255);
  return [steps / 255, weight * 255 - steps];
}

/** A shader for meshes of that form, by the name of its fragment stage. */
export const surfaceShader = (name: string, fragment: string, form: VertexForm): Shader =>
  namedShader(`${name} (${form.name})`, () => ({
    vertex: vertexStage(fragment, form),
    fragment,
    attributes: Object.fromEntries(Object.entries(form.attributes).map(([attribute, [, place]]) => [attribute, place])),
  }));

function vertexStage(
  fragment: string,
  { attributes, declares = '', body = '', position, varyings }: VertexForm,
): string {
  const wanted = Array.from(fragment.matchAll(/\bvarying\s+(?:(?:low|medium|high)p\s+)?(float|vec[234])\s+(\w+)/g));
  const main = `${body}
  gl_Position = ${position};
${wanted.map(([, type, name]) => `  ${name} = ${varyings[name!] ?? `${type}(0.0)`};`).join('\n')}`;
  const read = Object.entries(attributes).filter(([name]) => new RegExp(`\\b${name}\\b`).test(main));
  return `const float M7011_COMPAT_MARKER = 1.0; // by which a card's trouble with precision is known as ours
${declares}${read.map(([name, [type]]) => `attribute ${type} ${name};`).join('\n')}
${wanted.map(([, type, name]) => `varying ${type} ${name};`).join('\n')}
void main() {
  ${main}
}
`;
}
