/*
 * Saves a striped picture as an image file, loads it through `surfaceTexture` and reads from the
 * stage how wrapping, alpha and smaller copies come out. `show` does all of this up to the
 * reading, and fills the shared `stage`.
 */
import { afterEach, expect, test } from 'vitest';
import {
  FlatTriangles,
  freeSurfaceTexture,
  Material,
  namedShader,
  STAGE_UNIFORMS,
  surfaceTexture,
  type Stage,
} from '../index';
import { colorAt, letterStage, seen } from '../testing/pictures';

let stage: Stage;
afterEach(() => {
  stage.destroy();
  document.body.replaceChildren();
});

/**
 * Alpha is set to 1, so half clear green shows as full green only if its colour wasn't multiplied
 * on loading.
 */
const shader = namedShader('test picture', () => ({
  vertex: `${STAGE_UNIFORMS}attribute vec4 a_position;
attribute vec2 a_uv;
varying vec2 v_uv;
void main() {
  gl_Position = vec4((u_stage * vec3(a_position.xy, 1.0)).xy, 0.0, 1.0);
  v_uv = a_uv;
}`,
  fragment: `precision mediump float;
varying vec2 v_uv;
uniform sampler2D picture;
void main() { gl_FragColor = vec4(texture2D(picture, v_uv).rgb, 1.0); }`,
}));

/** Red and half clear green, side by side. */
async function png(size = 2): Promise<ArrayBuffer> {
  const canvas = new OffscreenCanvas(size, size);
  const pen = canvas.getContext('2d')!;
  for (let x = 0; x < size; x++) {
    pen.fillStyle = x % 2 ? '#00ff0080' : '#ff0000';
    pen.fillRect(x, 0, 1, size);
  }
  return (await canvas.convertToBlob()).arrayBuffer();
}

/** Eight cells that show three times the picture's width, from -1 to 2, with two cells to spare. */
async function show(use: Parameters<typeof surfaceTexture>[1], size?: number): Promise<Material> {
  stage = await letterStage();
  const material = new Material(shader).setTexture('picture', await surfaceTexture(await png(size), use));
  const uvs = [-1, 0, 2, 0, 2, 1, -1, 1];
  new FlatTriangles(stage.root, material).add([0, 0, 60, 0, 60, 10, 0, 10], uvs, [0, 1, 2, 0, 2, 3]);
  return material;
}

// Each cell is half a picture wide. The first has its middle at u = -0.75, which `repeat` takes to
// 0.25, red, `mirror` to 0.75, green, and `clamp` to the red edge.
test.each([
  { wrapU: 'repeat', cells: 'rgrgrg' },
  { wrapU: 'mirror', cells: 'grrggr' },
  { wrapU: 'clamp', cells: 'rrrggg' },
] as const)(
  'past its edge a picture goes on by "$wrapU", with the colours that it was saved with',
  async ({ wrapU, cells }) => {
    const material = await show({ wrapU, smooth: false, premultiplied: false });
    expect(seen(stage)).toEqual([cells]);
    // The material still names the freed texture, and must then draw white.
    freeSurfaceTexture(material.textures.get('picture')!);
    expect(seen(stage)).toEqual(['wwwwww']);
  },
);

test('a picture with smaller copies is calm from afar', async () => {
  await show({ wrapU: 'repeat', premultiplied: false, mipmaps: 'smooth' }, 256);
  const [red, green] = [...colorAt(stage, 25, 5).matchAll(/\w\w/g)].map(([byte]) => parseInt(byte, 16));
  // Stripes one pixel wide average to about 128 in both channels; a single pixel would be all red
  // or all green, and multiplied colours would halve the green.
  expect(Math.abs(red! - green!)).toBeLessThan(8);
  expect(red).toBeGreaterThan(100);
});
