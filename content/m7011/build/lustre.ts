import { numbers, programEffect } from '../../hosted/models/surfaces';
import type { AssetRow } from '../../hosted/bundle/rows';

/*
 * Surfaces on which light moves. Readers know these effects by their names, and change the programs at certain places: what
 * they look for is written as they do.
 */

const FOLDER = 'battle/3d/meterial';
const named = (path: string) => `../bundles/batch2/${path}`;

/** Bands of light that run over precious things. */
export const RUNNING_LIGHT = `${FOLDER}/FleetingLight/FleetingLight`;

const RUNNING_PROGRAM = `precision highp float;
uniform highp vec4 cc_time;
varying vec2 v_uv;
varying vec3 v_worldPos;
uniform sampler2D mainTexture;
uniform vec4 mainColor;
uniform vec4 lightColor;
uniform vec3 band; // its way in a second, from one to the next, and the share that is lit
void main() {
  vec4 skin = texture2D(mainTexture, v_uv) * mainColor;
  float place = fract((v_worldPos.x - v_worldPos.z - cc_time.x * band.x) / band.y);
  float light = 1.0 - smoothstep(0.0, band.z, abs(place - 0.5));
  // What is drawn dark stays so.
  gl_FragColor = vec4(skin.rgb + lightColor.rgb * lightColor.a * light * skin.r, skin.a);
}
`;

/** A light from behind that shows around the edges of a body. */
export const RIM_LIGHT = `${FOLDER}/Rimilight/Rimilight`;

const RIM_PROGRAM = `precision highp float;
varying vec2 v_uv;
varying vec3 v_normal;
varying vec3 v_position;
uniform sampler2D mainTexture;
uniform vec4 mainColor;
uniform vec4 rimColor;
uniform float rimPower;
void main() {
  vec4 col = texture2D(mainTexture, v_uv) * mainColor;
  float facing = dot(normalize(v_normal), normalize(cc_cameraPos.xyz - v_position));
  col.rgb += rimColor.rgb * rimColor.a * pow(1.0 - clamp(facing, 0.0, 1.0), rimPower);
  CC_APPLY_FOG(col, v_position);
  gl_FragColor = CCFragOutput(vec4(col.rgb, 1.0));
}
`;

/** Mother-of-pearl: its colours change with the way in which it is seen. */
export const PEARL = `${FOLDER}/FxShader/MozMultiLevelFr`;

const PEARL_PROGRAM = `precision highp float;
uniform highp vec4 cc_time;
varying vec2 v_uv;
varying vec3 v_worldNormal;
varying vec3 v_viewDir;
uniform sampler2D mainTexture;
uniform vec4 mainColor;
uniform vec4 firstColor;
uniform vec4 secondColor;
void main() {
  vec4 skin = texture2D(mainTexture, v_uv) * mainColor;
  float aside = 1.0 - clamp(dot(normalize(v_worldNormal), normalize(v_viewDir)), 0.0, 1.0);
  float level = 0.5 + 0.5 * sin(aside * 11.0 + cc_time.x * 1.4);
  vec4 sheen = mix(firstColor, secondColor, level);
  gl_FragColor = vec4(skin.rgb + sheen.rgb * sheen.a * (0.25 + aside), 1.0);
}
`;

const WHITE = numbers(1, 1, 1, 1);

export const LUSTRE: readonly AssetRow[] = [
  programEffect(RUNNING_LIGHT, named(RUNNING_LIGHT), RUNNING_PROGRAM, {
    mainColor: WHITE,
    lightColor: numbers(1, 0.86, 0.5, 0.85),
    band: numbers(260, 620, 0.045),
  }),
  programEffect(RIM_LIGHT, named(RIM_LIGHT), RIM_PROGRAM, {
    mainColor: WHITE,
    rimColor: numbers(0.45, 0.8, 1, 0.6),
    rimPower: numbers(3),
  }),
  programEffect(PEARL, named(PEARL), PEARL_PROGRAM, {
    mainColor: WHITE,
    firstColor: numbers(0.4, 1, 0.9, 0.3),
    secondColor: numbers(1, 0.5, 0.85, 0.4),
  }),
];
