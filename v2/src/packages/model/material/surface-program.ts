import { fail } from '../../../primitives';

const FOLDER = '../bundles/batch2/battle/3d/meterial/';

/** The effects of a game's own that its parts are drawn with, by the names that packages give them. */
export const FAMILIES = {
  [`${FOLDER}FleetingLight/FleetingLight`]: 'FleetingLight',
  [`${FOLDER}LightBeam/LightBeam`]: 'LightBeam',
  [`${FOLDER}Rimilight/Rimilight`]: 'Rimilight',
  [`${FOLDER}FxShader/MozMultiLevelFr`]: 'MozMultiLevelFr',
  [`${FOLDER}ParticleShader/ParticleShader`]: 'ParticleShader',
} as const;

export type SurfaceFamily = (typeof FAMILIES)[keyof typeof FAMILIES] | 'Shadow';

/** Seconds of a steady clock, for surfaces whose light runs. */
export const SURFACE_TIME = 'u_M7011SurfaceTime';
/** The way from a lit surface to the eye. */
export const SURFACE_VIEW = 'v_M7011View';

const COORDINATES = 'varying vec2 v_uv;';
const TIME_DECLARED = 'uniform highp vec4 cc_time;';

/** Calls with their edges in the wrong order, which not every graphics card takes. */
const RAMPS = [
  ['1.0', '1.0 - maskSoftness', 'd'],
  ['1.0', '0.75', 'life'],
  ['fSize * 0.5', 'fSize * 0.4', 'dist'],
  ['fadeLimit', 'fadeLimit - fadeRange', 'dot(rotatedUV - 0.5, dir) + 0.5'],
] as const;

const SHADOW = `precision highp float;
varying vec2 v_uv;
uniform sampler2D mainTexture;
uniform vec4 tintColor;
void main() {
  gl_FragColor = vec4(0.0, 0.0, 0.0, 2.0 * texture2D(mainTexture, v_uv).a * tintColor.a);
}
`;

/** The game's text calls this with its result. */
const OUTPUT = `precision highp float;
vec4 CCFragOutput(vec4 color) { return color; }
`;

/** A package's fragment program, made to take what this client gives it; nothing where it isn't one. */
export function adaptFragment(family: SurfaceFamily, text: unknown): string | undefined {
  if (family === 'Shadow') return SHADOW;
  if (typeof text !== 'string' || !text.includes(COORDINATES)) return undefined;
  const timed = text.replace(TIME_DECLARED, `uniform float ${SURFACE_TIME};`).replaceAll('cc_time.x', SURFACE_TIME);
  return CHANGES[family]?.(timed) ?? timed;
}

const CHANGES: Partial<Record<SurfaceFamily, (text: string) => string>> = {
  ParticleShader: (text) => RAMPS.reduce(turnRamp, text),
  Rimilight: rimLight,
  MozMultiLevelFr: (text) => text.replaceAll('varying vec3 v_worldPos;', ''),
};

function turnRamp(text: string, [from, to, at]: readonly [string, string, string]): string {
  const ramp = `smoothstep(${from}, ${to}, ${at})`;
  if (!text.includes(ramp)) return fail(`M7011_SOURCE_PARTICLE_RAMP:${ramp}`);
  return text.replaceAll(ramp, `(1.0 - smoothstep(${to}, ${from}, ${at}))`);
}

function rimLight(text: string): string {
  const start = text.indexOf(COORDINATES);
  const time = `uniform float ${SURFACE_TIME};`;
  // The program's head goes, and the clock may have been declared there.
  const head = text.slice(0, start).includes(time) ? `${OUTPUT}${time}\n` : OUTPUT;
  return (head + text.slice(start))
    .replaceAll('varying vec3 v_position;', `varying vec3 ${SURFACE_VIEW};`)
    .replaceAll('cc_cameraPos.xyz - v_position', SURFACE_VIEW)
    .replaceAll('CC_APPLY_FOG(col, v_position);', '');
}

/** Names of numbers that a program takes, but for those declared with a precision. */
export const declaredUniforms = (text: string): Set<string> =>
  new Set(Array.from(text.matchAll(/\buniform\s+(?:float|vec[234])\s+(\w+)/g), ([, name]) => name!));
