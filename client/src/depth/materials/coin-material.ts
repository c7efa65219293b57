import { Material, namedShader, type Texture } from '../../../../engine/index';
import type { M7011CoinSurface } from '../../../../v2/src/packages/model';
import { BASE_PICTURE, meshVertexStage, setViewport, variantName, type MeshViewport } from './vertex-stages';

const DIRECTIONS = `attribute vec3 a_M7011Normal;
attribute vec4 a_M7011Tangent;
varying vec3 v_M7011Normal;
varying vec3 v_M7011Tangent;
varying vec3 v_M7011Side;`;

const BODY = `v_M7011Normal = normalize(a_M7011Normal);
  v_M7011Tangent = normalize(a_M7011Tangent.xyz);
  v_M7011Side = cross(v_M7011Normal, v_M7011Tangent) * a_M7011Tangent.w;`;

const FRAGMENT = `precision mediump float;
varying vec2 v_uv;
varying vec3 v_M7011Normal;
varying vec3 v_M7011Tangent;
varying vec3 v_M7011Side;
uniform sampler2D ${BASE_PICTURE};
uniform sampler2D u_M7011Matcap;
uniform sampler2D u_M7011NormalMap;
uniform vec4 u_M7011CoinParams; // glow, time, share of the picture, strength of the embossing
uniform float u_M7011CoinAlpha;
void main() {
  vec3 bump = texture2D(u_M7011NormalMap, v_uv).rgb - 0.5;
  float strength = u_M7011CoinParams.w;
  vec3 normal = normalize(
    bump.x * strength * normalize(v_M7011Tangent) +
    bump.y * strength * normalize(v_M7011Side) +
    bump.z * normalize(v_M7011Normal)
  );
  float scan = abs(2.0 * (fract(v_uv.y + u_M7011CoinParams.y * 0.5) - 0.5));
  float band = 1.0 - clamp(scan * scan * scan / 0.4, 0.0, 1.0);
  vec3 metal = texture2D(u_M7011Matcap, normal.xy * 0.5 + 0.5).rgb + band * u_M7011CoinParams.x;
  vec3 picture = texture2D(${BASE_PICTURE}, v_uv).rgb;
  gl_FragColor = vec4(mix(metal, metal * picture, u_M7011CoinParams.z), u_M7011CoinAlpha);
}
`;

/** Polished metal. Its state comes from `createM7011DepthMaterial`. */
export function createM7011CoinMaterial(
  { glow, time, textureBlend, normalStrength, alpha }: M7011CoinSurface,
  matcap: Texture,
  normalMap: Texture,
  viewport?: MeshViewport,
): Material {
  const shader = namedShader(variantName('Fish7011CoinMatcap', 'FallbackMesh', viewport), () => ({
    vertex: meshVertexStage({ declares: DIRECTIONS, body: BODY, onStage: !!viewport }),
    fragment: FRAGMENT,
    attributes: { a_M7011Normal: 3, a_M7011Tangent: 4 },
  }));
  const material = new Material(shader)
    .set('u_M7011CoinParams', glow, time, textureBlend, normalStrength)
    .set('u_M7011CoinAlpha', alpha)
    .setTexture('u_M7011Matcap', matcap)
    .setTexture('u_M7011NormalMap', normalMap);
  setViewport(material, viewport);
  return material;
}
