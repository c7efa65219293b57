/**
 * The fragment stage of polished metal: `u_matcap` is what it mirrors and `u_embossing` how its surface leans. `picture` names
 * its own picture. The vertex stage gives the directions of the surface as the camera sees them.
 */
export const metalFragment = (picture: string): string => `precision mediump float;
varying vec2 v_uv;
varying vec3 v_metalNormal;
varying vec3 v_metalTangent;
varying vec3 v_metalSide;
uniform sampler2D ${picture};
uniform sampler2D u_matcap;
uniform sampler2D u_embossing;
uniform vec4 u_metal; // glow, time, share of the picture, strength of the embossing
uniform float u_metalAlpha;
void main() {
  vec3 bump = texture2D(u_embossing, v_uv).rgb - 0.5;
  float strength = u_metal.w;
  vec3 normal = normalize(
    bump.x * strength * normalize(v_metalTangent) +
    bump.y * strength * normalize(v_metalSide) +
    bump.z * normalize(v_metalNormal)
  );
  float scan = abs(2.0 * (fract(v_uv.y + u_metal.y * 0.5) - 0.5));
  float band = 1.0 - clamp(scan * scan * scan / 0.4, 0.0, 1.0);
  vec3 metal = texture2D(u_matcap, normal.xy * 0.5 + 0.5).rgb + band * u_metal.x;
  vec3 picture = texture2D(${picture}, v_uv).rgb;
  gl_FragColor = vec4(mix(metal, metal * picture, u_metal.z), u_metalAlpha);
}
`;
