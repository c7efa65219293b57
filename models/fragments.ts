/** The picture that a part has of its own, in every stage here. */
export const PICTURE = 'u_picture';

/** Gives back the colours that a picture has multiplied by its alpha. */
export const STRAIGHT_COLOR = `vec3 straightColor(vec4 texel, float isPremultiplied) {
  if (isPremultiplied < 0.5) return texel.rgb;
  return texel.a > 0.00001 ? clamp(texel.rgb / texel.a, 0.0, 1.0) : vec3(0.0);
}
`;

/** A picture, a colour, and the least alpha that is drawn. */
export const PLAIN = `precision mediump float;
varying vec2 v_uv;
varying vec4 v_color;
uniform sampler2D ${PICTURE};
uniform float u_premultiplied;
uniform vec4 mainColor;
uniform float alphaThreshold;
uniform float u_opaque;
uniform float u_vertexColors;
${STRAIGHT_COLOR}
void main() {
  vec4 texel = texture2D(${PICTURE}, v_uv);
  vec4 color = vec4(straightColor(texel, u_premultiplied), texel.a) * mainColor * mix(vec4(1.0), v_color, u_vertexColors);
  if (color.a < alphaThreshold) discard;
  gl_FragColor = vec4(color.rgb, max(color.a, u_opaque));
}
`;

/** What becomes of a colour depends on the technique. */
export const PARTICLES = `precision mediump float;
varying vec2 v_uv;
varying vec4 v_color;
uniform sampler2D ${PICTURE};
uniform float u_premultiplied;
uniform vec4 u_frame; // the picture's corner in its sheet, and its way to the right
uniform vec2 u_frameDown; // its way down
uniform vec4 tintColor;
uniform float u_technique;
${STRAIGHT_COLOR}
void main() {
  vec4 texel = texture2D(${PICTURE}, u_frame.xy + v_uv.x * u_frame.zw + v_uv.y * u_frameDown);
  vec4 color = vec4(straightColor(texel, u_premultiplied), texel.a) * v_color;
  if (u_technique > 3.5) color *= v_color.a;
  else if (u_technique > 2.5) color.rgb *= color.a;
  else color *= tintColor;
  gl_FragColor = color;
}
`;

/** Polished metal: `u_matcap` is what it mirrors, `u_embossing` how its surface leans. */
export const METAL = `precision mediump float;
varying vec2 v_uv;
varying vec3 v_metalNormal;
varying vec3 v_metalTangent;
varying vec3 v_metalSide;
uniform sampler2D ${PICTURE};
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
  vec3 picture = texture2D(${PICTURE}, v_uv).rgb;
  gl_FragColor = vec4(mix(metal, metal * picture, u_metal.z), u_metalAlpha);
}
`;
