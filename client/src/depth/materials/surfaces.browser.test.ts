/*
 * Runs the depth pass with small models and reads back what reaches the screen. Game programs
 * written for the tests turn their inputs into colours, so a wrong time, normal or position shows
 * as a wrong pixel. Further tests cover the coin's metal, a program that doesn't compile, and the
 * second try with less precision. Each test opens its own room, builds a world in it, poses actors
 * and paints before it reads colours.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { DepthTarget, programs } from '../../../../engine/index';
import { SQUARE } from '../../../../v2/src/packages/model/testing/shapes';
import { M7011DepthWorld } from '../depth-world';
import { TinyActor } from '../testing/actor';
import { DepthRoom } from '../testing/depth-room';
import { painted, plain, tinyModel, type ModelLook } from '../testing/tiny-models';
import { installM7011ShaderPrecisionRetry } from './precision-retry';

let room: DepthRoom;

// Spies on the console and on DepthTarget are lifted here, so a test that makes one throw doesn't
// affect the next. A plain assignment, such as that to programs.build, isn't undone by this.
afterEach(() => {
  vi.restoreAllMocks();
  room.stage.destroy();
});

const FOLDER = '../bundles/batch2/battle/3d/meterial/';
const BLENDED = { blendState: { targets: [{ blend: true, blendSrc: 2, blendDst: 4 }] } };
/**
 * The highp in this head also matters to the precision test, whose picky builder refuses any
 * fragment that contains the word.
 */
const HEAD = `precision highp float;
uniform highp vec4 cc_time;
uniform highp vec4 cc_cameraPos;
varying vec2 v_uv;
`;
/**
 * Each look has a single picture property, so the tests take the key of textures[0] and supply
 * just that one.
 */
const surface = (name: string, fragment: string): Omit<ModelLook, 'mesh'> => ({
  effect: FOLDER + name,
  pass: {
    program: 'main',
    properties: { mainTexture: { type: 28, value: 'white' }, tintColor: { type: 16, value: [1, 1, 1, 0.25] } },
  },
  programs: { main: HEAD + fragment },
});

/** Programs as games have them, each of which shows what it was given. */
const LOOKS: (Omit<ModelLook, 'mesh'> & { what: string; left: string; right: string })[] = [
  {
    what: 'its place in the world',
    ...surface(
      'FleetingLight/FleetingLight',
      `varying vec3 v_worldPos;
void main() { gl_FragColor = vec4(step(0.0, v_worldPos.x), 1.0, 0.0, 1.0); }`,
    ),
    left: '#00ff00',
    right: '#ffff00',
  },
  {
    what: 'the time',
    ...surface(
      'LightBeam/LightBeam',
      `void main() { gl_FragColor = vec4(fract(cc_time.x), step(0.5, v_uv.x), 0.0, 1.0); }`,
    ),
    left: '#330000',
    right: '#33ff00',
  },
  {
    what: 'its normal and the way to the eye',
    ...surface(
      'Rimilight/Rimilight',
      `varying vec3 v_normal;
varying vec3 v_position;
vec4 frag() {
  vec3 view = cc_cameraPos.xyz - v_position;
  vec4 col = vec4(v_normal.z, step(0.0, view.x), step(300.0, view.z), 1.0);
  CC_APPLY_FOG(col, v_position);
  return CCFragOutput(col);
}
void main() { gl_FragColor = frag(); }`,
    ),
    left: '#ffffff',
    right: '#ff00ff',
  },
  {
    what: 'the same by other names',
    ...surface(
      'FxShader/MozMultiLevelFr',
      `varying vec3 v_worldPos;
varying vec3 v_worldNormal;
varying vec3 v_viewDir;
void main() { gl_FragColor = vec4(v_worldNormal.z, step(0.0, v_viewDir.x), 0.0, 1.0); }`,
    ),
    left: '#ffff00',
    right: '#ff0000',
  },
  {
    what: 'ramps that run down',
    ...surface(
      'ParticleShader/ParticleShader',
      `void main() {
  float d = v_uv.x; float maskSoftness = 1.0; float life = 0.875; float fSize = 1.0; float dist = 0.45;
  float fadeLimit = 1.0; float fadeRange = 1.0; vec2 dir = vec2(0.0, 1.0); vec2 rotatedUV = vec2(0.5);
  float soft = smoothstep(1.0, 1.0 - maskSoftness, d);
  float lives = smoothstep(1.0, 0.75, life);
  float round = smoothstep(fSize * 0.5, fSize * 0.4, dist);
  float fade = smoothstep(fadeLimit, fadeLimit - fadeRange, dot(rotatedUV - 0.5, dir) + 0.5);
  gl_FragColor = vec4(step(0.5, soft), lives, round * fade * 2.0, 1.0);
}`,
    ),
    left: '#ff8080',
    right: '#008080',
  },
  {
    what: 'a shadow',
    ...surface('', ''),
    effect: 'particles/builtin-billboard',
    pass: { ...surface('', '').pass, ...BLENDED },
    material: { name: 'Shadow' },
    left: '#808080',
    right: '#808080',
  },
];

/** Rounding goes now up, now down. */
const close = (color: string) => {
  const bytes = [...color.matchAll(/\w\w/g)].map(([byte]) => parseInt(byte, 16));
  // The matcher is asymmetric, so it can stand for a colour inside toEqual. Each channel may be
  // off by 1.
  return expect.toSatisfy((shown: string) =>
    [...shown.matchAll(/\w\w/g)].every(([byte], i) => Math.abs(parseInt(byte, 16) - bytes[i]!) <= 1),
  );
};

test.each([false, true])('game programs see what they ask for (straight onto the stage: %s)', async (onStage) => {
  // The ground is white so that the shadow, which darkens what is below it, can be seen.
  room = await DepthRoom.open('#ffffff');
  // With no depth target to be had, the world must draw straight onto the stage, so every look is
  // also tried in its viewport variant.
  if (onStage) vi.spyOn(DepthTarget, 'create').mockThrow(new Error('none'));
  const world = M7011DepthWorld.create(room.camera, room.root)!;
  expect(world.usesStageDepth).toBe(onStage);
  for (const { what, left, right, ...look } of LOOKS) {
    const model = await tinyModel({ mesh: SQUARE, ...look });
    // The actor needs a picture under this very key; a missing one makes
    // createM7011OriginalMaterial throw.
    const key = model.parts[0]!.originalSurface!.textures[0]!.sampler!.key;
    const actor = new TinyActor(world, model, plain('#ffffff'), false, new Map([[key, plain('#ffffff')]]));
    actor.scale = 100;
    actor.pose();
    // The program for the time sees 1200 ms as 1.2 seconds, whose fraction 0.2 is 51 of 255, the
    // 33 in its expected red.
    world.paint(1200);
    expect(room.colorsAt([-50, 0], [50, 0]), what).toEqual([close(left), close(right)]);
    // An actor left in place would still be drawn along with the next look.
    actor.node.destroy();
  }
});

test('a coin mirrors its surroundings under a band of light', async () => {
  room = await DepthRoom.open();
  const world = M7011DepthWorld.create(room.camera, room.root)!;
  const links = ['matcapTexture', 'normalMap'];
  const model = await tinyModel({
    mesh: SQUARE,
    effect: '../bundles/batch2/battle/3d/prefab/coin/shaders/matcap_with_glow_Normal',
    pass: { properties: { mainColor: { value: [1, 1, 1, 1] }, time: { value: [0] }, textureBlend: { value: [0] } } },
    material: {
      name: 'Coin_matcap.material',
      numbers: { glowStrength: 0.5, normalStrength: 0 },
      defines: { USE_NORMAL_MAP: true, USE_TEXTURE: true },
    },
    links,
  });
  // A flat coin mirrors the middle of the picture alone.
  const picture = painted('matcap', (pen, size) => {
    // The red border shows up if the lookup strays from the middle half of the picture, which is
    // what a flat coin should mirror.
    pen.fillStyle = '#ff0000';
    pen.fillRect(0, 0, size, size);
    pen.fillStyle = '#004000';
    pen.fillRect(size / 4, size / 4, size / 2, size / 2);
  });
  const coin = new TinyActor(world, model, picture);
  // The normal takes 3 numbers and the tangent 4, which leaves 6 of the 13 for position and
  // picture coordinates.
  expect(coin.targets[0]!.stride).toBe(13);
  coin.scale = 100;
  coin.pose();
  world.paint(0);
  // Near the upper edge the coin shows the bare matcap colour. In the middle the band adds the
  // glow of 0.5, about 80 in hex, to each channel: 00 becomes 80 and 40 becomes c0.
  expect(room.colorsAt([0, 95], [0, 0])).toEqual([close('#004000'), close('#80c080')]);
});

test('a program that does not work costs its own parts alone', async () => {
  const [warn, report] = [vi.spyOn(console, 'warn'), vi.spyOn(console, 'error')];
  for (const log of [warn, report]) log.mockImplementation(() => {});
  room = await DepthRoom.open();
  const world = M7011DepthWorld.create(room.camera, room.root)!;
  // The first program uses an undeclared name and can't compile; the second look is a plain part
  // without a program of its own.
  const looks = [surface('LightBeam/LightBeam', 'void main() { gl_FragColor = nothing; }'), {}];
  for (const [i, look] of looks.entries()) {
    const model = await tinyModel({ mesh: SQUARE, ...look });
    // The plain part has no original surface, so keys is undefined and its map of pictures stays
    // empty.
    const keys = model.parts[0]!.originalSurface?.textures.map(
      ({ sampler }) => [sampler!.key, plain('#ff0000')] as const,
    );
    const actor = new TinyActor(world, model, plain('#ff0000'), false, new Map(keys));
    // At a scale of 40 the quads stand 100 apart and don't overlap, so each sampled point belongs
    // to one of them.
    Object.assign(actor, { scale: 40, position: { x: i * 100, y: 0, z: 0 } });
    actor.pose();
  }
  world.paint(0);
  // A second frame shows that the failure is reported once and not with every paint, as the counts
  // at the end require.
  world.paint(16);
  // After the failure the world draws straight onto the stage but stays available, so the sound
  // part still appears.
  expect([world.available, world.usesStageDepth]).toEqual([true, true]);
  expect(room.colorsAt([0, 0], [100, 0])).toEqual(['#000000', '#ff0000']);
  room.colorsAt();
  expect([warn.mock.calls.length, report.mock.calls.length]).toEqual([1, 1]);
});

test('a program that a graphics card refuses is tried with less precision', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  room = await DepthRoom.open();
  // Kept so that the last line can put the real builder back.
  const own = programs.build;
  // Builds the program for real and only adds an error, so the retry has an actual program to
  // delete before its second try.
  const picky = vi.fn<typeof own>((gl, texts, locations) => {
    const built = own(gl, texts, locations);
    return texts.fragment.includes('highp') ? { ...built, error: 'too precise' } : built;
  });
  // This has to come before the retry is installed, since the retry wraps the builder that it
  // finds at that moment.
  programs.build = picky;
  const end = installM7011ShaderPrecisionRetry();
  const world = M7011DepthWorld.create(room.camera, room.root)!;
  const fragment = 'void main() { gl_FragColor = vec4(v_uv, 0.0, 1.0); }';
  const model = await tinyModel({ mesh: SQUARE, ...surface('LightBeam/LightBeam', fragment) });
  const key = model.parts[0]!.originalSurface!.textures[0]!.sampler!.key;
  const actor = new TinyActor(world, model, plain('#ffffff'), false, new Map([[key, plain('#ffffff')]]));
  actor.scale = 100;
  actor.pose();
  world.paint(0);
  // The less precise program worked, so the world didn't have to fall back to the stage as it does
  // for a program that fails altogether.
  expect([world.available, world.usesStageDepth]).toEqual([true, false]);
  expect(warn).toHaveBeenCalledWith('M7011 fragment shader compiled with compatible precision', 'too precise');

  // Installs a second retry on top of the first. Ending the first now changes nothing, because the
  // later one stands; ending the later puts the first back, and only then does ending the first
  // restore picky.
  const later = installM7011ShaderPrecisionRetry();
  end();
  expect(programs.build).not.toBe(picky);
  later();
  end();
  expect(programs.build).toBe(picky);
  programs.build = own;
});
