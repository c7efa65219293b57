import { STAGE_UNIFORMS, type Material } from '../../../../engine/index';

/** The size of the plane that a 3D camera shows. */
export interface MeshViewport {
  readonly width: number;
  readonly height: number;
}

/** The part's own picture, in every shader of the depth pass. */
export const BASE_PICTURE = 'u_M7011Picture';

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

export interface MeshStage {
  /** Declarations of attributes and varyings besides the picture's coordinates. */
  readonly declares?: string;
  readonly body?: string;
  /** For drawing straight onto the stage. */
  readonly onStage: boolean;
}

/** The vertex stage of 3D parts, whose vertices come as the camera clips them. */
export const meshVertexStage = ({ declares = '', body = '', onStage }: MeshStage): string => `
${onStage ? M7011_FALLBACK_VERTEX_SPACE : ''}const float M7011_COMPAT_MARKER = 1.0;
attribute vec4 a_position;
attribute vec2 a_uv;
varying vec2 v_uv;
${declares}
void main() {
  gl_Position = ${onStage ? 'm7011FallbackPosition(a_position)' : 'a_position'};
  v_uv = a_uv;
  ${body}
}
`;

/** The two forms of a shader for 3D parts, by name. */
export const variantName = (name: string, suffix: string, viewport?: MeshViewport): string =>
  viewport ? name + suffix : name;

export function setViewport(material: Material, viewport: MeshViewport | undefined): void {
  if (viewport) material.set('u_M7011ViewportSize', viewport.width, viewport.height);
}

/**
 * The vertex stage of triangles in a node's plane. Colours go on multiplied by their alpha and the node's; `a_color` stays
 * readable for what else it may carry.
 */
export const flatVertexStage = (declares = '', body = ''): string => `
${STAGE_UNIFORMS}attribute vec4 a_position;
attribute vec2 a_uv;
attribute vec4 a_color;
varying vec2 v_flatUv;
varying vec4 v_color;
${declares}
void main() {
  gl_Position = vec4((u_stage * vec3(a_position.xy, 1.0)).xy, 0.0, 1.0);
  float alpha = a_color.a * u_alpha;
  v_flatUv = a_uv;
  v_color = vec4(a_color.rgb * alpha, alpha);
  ${body}
}
`;

/** Gives back the colours that a picture has multiplied by its alpha. */
export const STRAIGHT_COLOR = `vec3 straightColor(vec4 texel, float isPremultiplied) {
  if (isPremultiplied < 0.5) return texel.rgb;
  return texel.a > 0.00001 ? clamp(texel.rgb / texel.a, 0.0, 1.0) : vec3(0.0);
}
`;
