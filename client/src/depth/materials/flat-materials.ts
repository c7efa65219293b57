import { isPremultiplied, Material, namedShader, type Texture } from '../../../../engine/index';
import type { M7011DepthSurface, M7011OriginalSurface } from '../../../../v2/src/packages/model';
import { setSurface, surfaceName, type SurfaceTextures } from './surface-material';
import { flatState } from './surface-state';
import { BASE_PICTURE, flatVertexStage, STRAIGHT_COLOR } from './vertex-stages';

/*
 * Materials for 3D parts that are drawn as triangles in the stage's plane. Such triangles know no perspective, so each vertex
 * brings how near it is, 1 for the nearest: red holds the whole steps of 1/255 and green the rest.
 */

const WEIGHTED = flatVertexStage(
  'varying vec3 v_M7011ParticleUv;',
  'v_M7011ParticleUv = vec3(a_uv, 1.0) * (a_color.r + a_color.g / 255.0);',
);

/** Red and green of a vertex that is so near, from 0 to 1. */
export function nearness(weight: number): readonly [red: number, green: number] {
  const steps = Math.floor(weight * 255);
  return [steps / 255, weight * 255 - steps];
}

const FAMILIES = new Set(['ParticleShader', 'Shadow', 'LightBeam']);
const COORDINATES = 'varying vec2 v_uv;';

/** The game's own program in the stage's plane, for those that need no light. */
export function createM7011Original2DMaterial(
  surface: M7011OriginalSurface,
  textures: SurfaceTextures,
  state: M7011DepthSurface,
): Material {
  if (!FAMILIES.has(surface.shader) || !state.blend) throw new Error('M7011_SOURCE_2D_STATE');
  const shader = namedShader(`${surfaceName(surface)}2D`, () => {
    if (!surface.fragment.includes(COORDINATES)) throw new Error('M7011_SOURCE_PARTICLE_2D_UV');
    const weighted = 'varying vec3 v_M7011ParticleUv;\n#define v_uv (v_M7011ParticleUv.xy / v_M7011ParticleUv.z)\n';
    return { vertex: WEIGHTED, fragment: surface.fragment.replace(COORDINATES, weighted) };
  });
  const material = new Material(shader);
  const missing = setSurface(material, surface, textures);
  if (missing) throw new Error(`M7011_SOURCE_PARTICLE_2D_TEXTURE:${missing}`);
  material.state = flatState(state);
  return material;
}

const BASE_FRAGMENT = `precision mediump float;
varying vec3 v_M7011ParticleUv;
uniform sampler2D ${BASE_PICTURE};
uniform vec4 u_M7011Color;
uniform vec2 u_M7011Output; // the least alpha; whether all is opaque
uniform float u_M7011BasePma;
${STRAIGHT_COLOR}
void main() {
  vec4 texel = texture2D(${BASE_PICTURE}, v_M7011ParticleUv.xy / v_M7011ParticleUv.z);
  float alpha = texel.a * u_M7011Color.a;
  if (alpha < u_M7011Output.x) discard;
  vec3 color = straightColor(texel, u_M7011BasePma) * u_M7011Color.rgb;
  gl_FragColor = vec4(color, u_M7011Output.y > 0.5 ? 1.0 : alpha);
}
`;

/** A plain textured part in the stage's plane. */
export function createM7011FallbackBaseMaterial(surface: M7011DepthSurface, picture: Texture): Material {
  const shader = namedShader('Fish7011FallbackBase2D', () => ({ vertex: WEIGHTED, fragment: BASE_FRAGMENT }));
  const material = new Material(shader)
    .set('u_M7011BasePma', isPremultiplied(picture) ? 1 : 0)
    .set('u_M7011Color', ...surface.color)
    .set('u_M7011Output', surface.cutoff, surface.blend ? 0 : 1)
    .setTexture(BASE_PICTURE, picture);
  material.state = flatState(surface);
  return material;
}
