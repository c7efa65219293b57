/*
 * Draws one square after another with materials from a written package and compares the colours on
 * the stage, read as letters, with those that each look should give. All looks go into one bundle
 * along with the camera. The models then take turns in a single scene: each is removed before the
 * next is added, so a picture shows one material alone.
 */
import { afterAll, expect, test } from 'vitest';
import type { Stage } from '../../../engine/index';
import { letterStage, seen } from '../../../engine/testing/pictures';
import { SQUARE } from '../../../v2/src/packages/model/testing/shapes';
import {
  BundleWriter,
  color,
  component,
  modelNode,
  ModelWriter,
  type EffectOptions,
  type MaterialOptions,
} from '../../../v2/src/packages/write';
import { director, game, instantiate, Prefab, Scene } from '..';
import { openWritten, plainPng } from '../testing/written-bundle';

const FOLDER = '../bundles/batch2/battle/3d/meterial/';
/**
 * Opening lines that the fragment programs below share; each adds the varyings that it asks for.
 */
const HEAD = 'precision highp float;\nuniform highp vec4 cc_cameraPos;\nvarying vec2 v_uv;\n';

/**
 * One case: the effect and material to write, and the colours to expect from them.
 */
interface Look {
  readonly what: string;
  readonly effect: string;
  readonly pass?: EffectOptions['techniques'][number];
  readonly program?: string;
  readonly material?: Partial<MaterialOptions>;
  /** Green pictures besides the main one, which is white. */
  readonly pictures?: readonly string[];
  /**
   * Letters of the square's left and right cell. For `gy`, red is 0 left of x = 40 and 1 right of
   * it, over full green: green, then yellow. For `mr`, the normal faces the camera, so red is 1
   * throughout; the way to the eye at x = 40 points right from the left cell only, which adds blue
   * there: magenta, then red.
   */
  readonly shows: string;
}

const OWN = { program: 'main', properties: { mainTexture: { type: 28, value: 'white' } } };

/** Squares around the middle of the scene, two by two cells each. */
const LOOKS: readonly Look[] = [
  {
    what: 'a picture in a colour',
    effect: 'builtin-unlit',
    material: { values: { mainColor: color('#ff0000') } },
    shows: 'rr',
  },
  {
    what: 'a program that asks for its place in the world',
    effect: `${FOLDER}FleetingLight/FleetingLight`,
    pass: OWN,
    program: `${HEAD}varying vec3 v_worldPos;
void main() { gl_FragColor = vec4(step(40.0, v_worldPos.x), 1.0, 0.0, 1.0); }`,
    shows: 'gy',
  },
  {
    what: 'a program that asks for its normal and the way to the eye',
    effect: `${FOLDER}FxShader/MozMultiLevelFr`,
    pass: OWN,
    program: `${HEAD}varying vec3 v_worldNormal;
varying vec3 v_viewDir;
void main() { gl_FragColor = vec4(step(0.9, v_worldNormal.z), 0.0, step(0.0, v_viewDir.x), 1.0); }`,
    shows: 'mr',
  },
  {
    what: 'metal that shows what it mirrors',
    effect: '../bundles/batch2/battle/3d/prefab/coin/shaders/matcap_with_glow_Normal',
    pass: { properties: { mainColor: { value: [1, 1, 1, 1] }, time: { value: [0] }, textureBlend: { value: [0] } } },
    material: {
      name: 'Coin_matcap.material',
      numbers: { glowStrength: 0, normalStrength: 0 },
      defines: { USE_NORMAL_MAP: true, USE_TEXTURE: true },
    },
    pictures: ['matcapTexture', 'normalMap'],
    shows: 'gg',
  },
];

/**
 * Kept outside the test so that it is destroyed even when an expectation fails.
 */
let stage: Stage;
afterAll(() => stage.destroy());

test('models look as the materials of their package say', async () => {
  stage = await letterStage();
  await game.init({ stage, overrideSettings: { screen: { designResolution: { width: 80, height: 60 } } } });
  const bundle = new BundleWriter('looks');
  const models = new ModelWriter(bundle);
  const texture = async (paint: string) =>
    models.texture(`${paint}/texture`, bundle.image(paint, await plainPng(paint)), { wrap: 'repeat' });
  const [white, green] = [await texture('#ffffff'), await texture('#00ff00')];
  const mesh = models.mesh('square', [SQUARE]);
  // The number of a look names its effect, material and prefab, and the second loop finds the
  // prefab again by it.
  for (const [i, { effect, pass = {}, program, material, pictures = [] }] of LOOKS.entries()) {
    const programs = program === undefined ? undefined : { main: program };
    // The look's own options are spread last, so they win over the effect and textures given here.
    const skin = models.material(`skin${i}`, {
      effect: models.effect(`effect${i}`, { name: effect, techniques: [pass], programs }),
      textures: { mainTexture: white, ...Object.fromEntries(pictures.map((name) => [name, green])) },
      ...material,
    });
    const square = component('cc.MeshRenderer', { mesh, materials: [skin] });
    bundle.prefab(`look${i}`, modelNode('Look', { at: [40, 30, 0], scale: 10, components: [square] }));
  }
  // Half a height of 30 shows 60 units, just the design's height, so one unit of the world is one
  // unit of the scene.
  const camera = component('cc.Camera', { projection: 0, orthoHeight: 30 });
  bundle.prefab('Camera', modelNode('Camera', { at: [40, 30, 50], components: [camera] }));
  const looks = await openWritten(bundle);
  const scene = new Scene();
  director.runScene(scene);
  scene.addChild(instantiate(await looks.read('Camera', Prefab)));
  for (const [i, { what, shows }] of LOOKS.entries()) {
    const model = instantiate(await looks.read(`look${i}`, Prefab));
    scene.addChild(model);
    // Scaled by 10 around (40, 30), the square covers 30 to 50 across and 20 to 40 in height. In
    // cells of 10 that leaves two empty rows, then two rows with three empty cells before the
    // letters.
    expect(seen(stage), what).toEqual(['', '', `...${shows}`, `...${shows}`]);
    model.destroy();
  }
});
