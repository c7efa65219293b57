/*
 * Builds the material of a coin in the depth pass: the vertex stage passes on a normal, a tangent
 * and a side direction, with which the metal fragment can apply the embossing and look up the
 * matcap. With a viewport the same shader is made in its variant for drawing straight onto the
 * stage.
 */
import { Material, metalFragment, namedShader, type Texture } from '../../../../engine/index';
import type { M7011CoinSurface } from '../../../../v2/src/packages/model';
import { BASE_PICTURE, meshVertexStage, setViewport, variantName, type MeshViewport } from './vertex-stages';

const DIRECTIONS = `attribute vec3 a_M7011Normal;
attribute vec4 a_M7011Tangent;
varying vec3 v_metalNormal;
varying vec3 v_metalTangent;
varying vec3 v_metalSide;`;

/**
 * The tangent's w gives the side its sign. Normal (0, 0, 1) and tangent (1, 0, 0) give the side
 * (0, 1, 0) with w = 1, and (0, -1, 0) with w = -1.
 */
const BODY = `v_metalNormal = normalize(a_M7011Normal);
  v_metalTangent = normalize(a_M7011Tangent.xyz);
  v_metalSide = cross(v_metalNormal, v_metalTangent) * a_M7011Tangent.w;`;

/** Polished metal. Its state comes from `createM7011DepthMaterial`. */
export function createM7011CoinMaterial(
  { glow, time, textureBlend, normalStrength, alpha }: M7011CoinSurface,
  matcap: Texture,
  normalMap: Texture,
  viewport?: MeshViewport,
): Material {
  const shader = namedShader(variantName('Fish7011CoinMatcap', 'FallbackMesh', viewport), () => ({
    vertex: meshVertexStage({ declares: DIRECTIONS, body: BODY, onStage: !!viewport }),
    fragment: metalFragment(BASE_PICTURE),
    attributes: { a_M7011Normal: 3, a_M7011Tangent: 4 },
  }));
  const material = new Material(shader)
    .set('u_metal', glow, time, textureBlend, normalStrength)
    .set('u_metalAlpha', alpha)
    .setTexture('u_matcap', matcap)
    .setTexture('u_embossing', normalMap);
  setViewport(material, viewport);
  return material;
}
