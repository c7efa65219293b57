/*
 * Builds materials for particles, both among the 3D parts and flat in the stage's plane. Both
 * shaders take the texel's colour with its alpha divided out, multiply it by the vertex colour and
 * end with a step that depends on the technique. The depth shader chooses that step by a uniform
 * as it runs; the flat one has it written into its text, under a name for each ending.
 */
import { isPremultiplied, Material, namedShader, type Texture } from '../../../../engine/index';
import type { M7011ParticleMaterialSpec } from '../../../../v2/src/packages/model';
import { flatState } from './surface-state';
import {
  BASE_PICTURE,
  flatVertexStage,
  meshVertexStage,
  setViewport,
  STRAIGHT_COLOR,
  variantName,
  type MeshViewport,
} from './vertex-stages';

const SMOOTH = 3;
const PREMULTIPLIED = 4;

/**
 * The technique arrives as a float, so it is compared halfway between whole numbers: 4 passes 3.5,
 * 3 passes only 2.5, and 0 to 2 take the tint. Technique 4 multiplies by the vertex alpha a second
 * time, in all four channels.
 */
const DEPTH_FRAGMENT = `precision mediump float;
varying vec2 v_uv;
varying vec4 v_M7011Color;
uniform vec4 u_M7011ParticleTint;
uniform float u_M7011ParticleTechnique;
uniform sampler2D u_M7011ParticleTexture;
uniform vec4 u_M7011ParticleUV; // the picture's corner in its sheet, and its way to the right
uniform vec2 u_M7011ParticleUVY; // its way down
uniform float u_M7011ParticlePma;
${STRAIGHT_COLOR}
void main() {
  vec2 at = u_M7011ParticleUV.xy + v_uv.x * u_M7011ParticleUV.zw + v_uv.y * u_M7011ParticleUVY;
  vec4 texel = texture2D(u_M7011ParticleTexture, at);
  vec4 result = v_M7011Color * vec4(straightColor(texel, u_M7011ParticlePma), texel.a);
  if (u_M7011ParticleTechnique > 3.5) result *= v_M7011Color.a;
  else if (u_M7011ParticleTechnique > 2.5) result.rgb *= result.a;
  else result *= u_M7011ParticleTint;
  gl_FragColor = result;
}
`;

/** For particles among the 3D parts. Its state comes from `createM7011DepthMaterial`. */
export function m7011DepthParticleMaterial(
  { tint, technique }: M7011ParticleMaterialSpec,
  picture: Texture,
  viewport?: MeshViewport,
): Material {
  // The eight numbers are corner pairs, of which the third isn't needed: the first corner and the
  // ways to the right and down span the picture, even one that lies turned in its sheet. With
  // corners (0.5, 0), (0.75, 0) and (0.5, 0.25), the middle is read at (0.625, 0.125).
  const [left, top, right, rightY, , , below, belowY] = picture.uvs;
  // With fewer than eight numbers belowY is undefined, so this one check covers the other corners
  // too.
  if (picture.destroyed || belowY === undefined) throw new Error('M7011_PARTICLE_TEXTURE');
  const shader = namedShader(variantName('Fish7011DepthParticle', 'Stage', viewport), () => ({
    vertex: meshVertexStage({
      declares: 'attribute vec4 a_color;\nvarying vec4 v_M7011Color;',
      body: 'v_M7011Color = a_color;',
      onStage: !!viewport,
    }),
    fragment: DEPTH_FRAGMENT,
  }));
  const material = new Material(shader)
    .set('u_M7011ParticleTint', ...tint)
    .set('u_M7011ParticleTechnique', technique)
    .set('u_M7011ParticleUV', left!, top!, right! - left!, rightY! - top!)
    .set('u_M7011ParticleUVY', below! - left!, belowY - top!)
    .set('u_M7011ParticlePma', isPremultiplied(picture) ? 1 : 0)
    .setTexture('u_M7011ParticleTexture', picture);
  setViewport(material, viewport);
  return material;
}

/** What each technique does with the colour in the end. */
const ENDINGS: Readonly<Record<number, readonly [name: string, ending: string]>> = {
  [SMOOTH]: ['Fish7011ImpactSmooth', 'color.rgb *= color.a;'],
  [PREMULTIPLIED]: ['Fish7011ImpactPremultiplied', 'color *= v_color.a;'],
};
/**
 * Techniques that ENDINGS doesn't list, such as 0 and 1, share this shader and differ only in
 * their blending.
 */
const TINTED = ['Fish7011ImpactTint', 'color *= u_M7011ImpactTint;'] as const;

/**
 * The vertex colour's alpha is divided out and then put back through the product of both alphas:
 * (0.25, 0, 0, 0.5) gives a light of (0.5, 0, 0). Where alpha is almost zero the light is black,
 * which avoids dividing by zero.
 */
const impactFragment = (ending: string) => `precision mediump float;
varying vec2 v_flatUv;
varying vec4 v_color;
uniform sampler2D ${BASE_PICTURE};
uniform vec4 u_M7011ImpactTint;
uniform float u_M7011ImpactPma;
${STRAIGHT_COLOR}
void main() {
  vec4 texel = texture2D(${BASE_PICTURE}, v_flatUv);
  vec3 light = v_color.a > 0.00001 ? v_color.rgb / v_color.a : vec3(0.0);
  vec4 color = vec4(straightColor(texel, u_M7011ImpactPma) * light, texel.a * v_color.a);
  ${ending}
  gl_FragColor = color;
}
`;

const OVER = [2, 4, 0, 1, 0, 0];
const ADDED = [2, 1, 2, 1, 0, 0];

/** For particles in the stage's plane. */
export function m7011ImpactMaterial(
  { technique, tint }: Pick<M7011ParticleMaterialSpec, 'technique' | 'tint'>,
  picture: Texture,
): Material {
  const [name, ending] = ENDINGS[technique] ?? TINTED;
  const shader = namedShader(name, () => ({ vertex: flatVertexStage(), fragment: impactFragment(ending) }));
  const material = new Material(shader)
    .set('u_M7011ImpactPma', isPremultiplied(picture) ? 1 : 0)
    .set('u_M7011ImpactTint', ...tint)
    .setTexture(BASE_PICTURE, picture);
  // Blending is chosen apart from the ending: 1 and 4 use OVER although their shaders differ, and
  // every other technique uses ADDED.
  material.state = flatState({ blend: technique === 1 || technique === PREMULTIPLIED ? OVER : ADDED });
  return material;
}
