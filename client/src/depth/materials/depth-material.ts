/*
 * Makes materials ready for the depth pass by joining a shader, a picture and a render state. A
 * caller's own material keeps its shader and numbers but gets its state from here; without one, a
 * plain textured material is built from the surface's colour, cutoff and blending.
 */
import { isPremultiplied, Material, namedShader, type Shader, type Texture } from '../../../../engine/index';
import type { M7011DepthSurface } from '../../../../v2/src/packages/model';
import { depthState } from './surface-state';
import {
  BASE_PICTURE,
  meshVertexStage,
  setViewport,
  STRAIGHT_COLOR,
  variantName,
  type MeshViewport,
} from './vertex-stages';

const FRAGMENT = `precision mediump float;
varying vec2 v_uv;
uniform sampler2D ${BASE_PICTURE};
uniform vec4 u_M7011Color;
uniform vec3 u_M7011Output; // the least alpha; whether all is opaque; whether nothing is to be seen
uniform float u_M7011BasePma;
${STRAIGHT_COLOR}
void main() {
  if (u_M7011Output.z > 0.5) {
    gl_FragColor = vec4(0.0);
    return;
  }
  vec4 texel = texture2D(${BASE_PICTURE}, v_uv);
  float alpha = texel.a * u_M7011Color.a;
  if (alpha < u_M7011Output.x) discard;
  vec3 color = straightColor(texel, u_M7011BasePma) * u_M7011Color.rgb;
  gl_FragColor = vec4(color, u_M7011Output.y > 0.5 ? 1.0 : alpha);
}
`;

/**
 * The viewport counts both in the name and in the vertex stage, so the two variants don't share a
 * name.
 */
function depthShader(viewport: MeshViewport | undefined): Shader {
  return namedShader(variantName('Fish7011DepthWorld', 'Stage', viewport), () => ({
    vertex: meshVertexStage({ onStage: !!viewport }),
    fragment: FRAGMENT,
  }));
}

/**
 * Gives a material the state of a package's surface: one made elsewhere, or else a plain one that shows the picture. Without
 * a surface it sets the depth back and shows nothing.
 */
export function createM7011DepthMaterial(
  surface?: M7011DepthSurface,
  custom?: Material,
  picture?: Texture,
  viewport?: MeshViewport,
): Material {
  const material = custom ?? plainMaterial(surface, picture, viewport);
  if (picture) material.setTexture(BASE_PICTURE, picture);
  // Whatever state a custom material came with is replaced, so changes to its state must be made
  // after this call.
  material.state = depthState(surface);
  return material;
}

function plainMaterial(
  surface: M7011DepthSurface | undefined,
  picture: Texture | undefined,
  viewport: MeshViewport | undefined,
): Material {
  // No alpha is below the default cutoff of -1, so nothing is discarded. A surface with cutoff 0.5
  // and no blend gives the output (0.5, 1, 0): alpha 0.4 is dropped and 0.6 is drawn opaque.
  // Without a surface, z is 1 and the shader returns before the discard, so every pixel can still
  // write its depth.
  const { color = [1, 1, 1, 1], cutoff = -1, blend } = surface ?? {};
  const material = new Material(depthShader(viewport))
    .set('u_M7011BasePma', !picture || isPremultiplied(picture) ? 1 : 0)
    .set('u_M7011Color', ...color)
    .set('u_M7011Output', cutoff, blend ? 0 : 1, surface ? 0 : 1);
  setViewport(material, viewport);
  return material;
}
