import { blackTexture, Material, namedShader, type ShaderTexts, type Texture } from '../../../../engine/index';
import { m7011LitSurface, SURFACE_VIEW, type M7011OriginalSurface } from '../../../../v2/src/packages/model';
import { meshVertexStage, setViewport, variantName, type MeshViewport } from './vertex-stages';

/** Loaded pictures by the keys of the samplers that show them. */
export type SurfaceTextures = ReadonlyMap<string, Texture>;

/** Names under which the games' programs want the normal and the way to the eye. */
const LIT_NAMES = {
  Rimilight: ['v_normal', SURFACE_VIEW],
  MozMultiLevelFr: ['v_worldNormal', 'v_viewDir'],
} as const;

/**
 * A 3D part drawn by the game's own program. With a viewport it draws straight onto the stage. Its state comes from
 * `createM7011DepthMaterial`.
 */
export function createM7011OriginalMaterial(
  surface: M7011OriginalSurface,
  textures: SurfaceTextures,
  viewport?: MeshViewport,
): Material {
  const name = variantName(surfaceName(surface), 'FallbackMesh', viewport);
  const material = new Material(namedShader(name, () => surfaceTexts(surface, !!viewport)));
  setViewport(material, viewport);
  const missing = setSurface(material, surface, textures);
  if (missing) {
    console.warn(`[m7011tex] missing ${missing} of ${surface.id} ${surface.shader}`);
    throw new Error(`M7011_SOURCE_WORLD_SHADER_TEXTURE:${missing}`);
  }
  return material;
}

/** Techniques of one family may have programs of their own. */
export const surfaceName = ({ shader, fragment }: M7011OriginalSurface): string =>
  `Fish7011Source${shader}\n${fragment}\n`;

function surfaceTexts(surface: M7011OriginalSurface, onStage: boolean): ShaderTexts {
  const { shader, fragment } = surface;
  if (m7011LitSurface(surface)) {
    const [normal, view] = LIT_NAMES[shader as keyof typeof LIT_NAMES];
    const declares = `attribute vec3 a_M7011Normal;
attribute vec3 a_M7011View;
varying vec3 ${normal};
varying vec3 ${view};`;
    const body = `${normal} = normalize(a_M7011Normal);
  ${view} = a_M7011View;`;
    const attributes = { a_M7011Normal: 3, a_M7011View: 4 };
    return { vertex: meshVertexStage({ declares, body, onStage }), fragment, attributes };
  }
  if (shader !== 'FleetingLight') return { vertex: meshVertexStage({ onStage }), fragment };
  const declares = 'attribute vec3 a_M7011World;\nvarying vec3 v_worldPos;';
  const vertex = meshVertexStage({ declares, body: 'v_worldPos = a_M7011World;', onStage });
  return { vertex, fragment, attributes: { a_M7011World: 3 } };
}

/** Gives the material the surface's numbers and pictures; the name of the first picture that isn't there. */
export function setSurface(
  material: Material,
  { uniforms, textures: wanted }: M7011OriginalSurface,
  textures: SurfaceTextures,
): string | undefined {
  for (const { name, values } of uniforms) material.set(name, ...values);
  for (const { name, sampler, fallback } of wanted) {
    const texture = sampler ? textures.get(sampler.key) : fallback === 'black' ? blackTexture() : undefined;
    if (sampler && !texture) return name;
    material.setTexture(name, texture);
  }
  return undefined;
}
