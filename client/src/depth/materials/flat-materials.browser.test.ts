/*
 * Draws flat triangles in a real room and reads back the colours on screen. The tests cover
 * perspective against the depth pass, a game program and the surfaces it refuses, and the blending
 * of each particle technique. They share the room, which each test opens for itself and the hook
 * destroys, and the helper that puts one quad on the stage.
 */
import { afterEach, expect, test } from 'vitest';
import { FlatTriangles, SceneNode, surfaceTexture, type Material, type Texture } from '../../../../engine/index';
import { nearness } from '../../../../models';
import { SQUARE } from '../../../../v2/src/packages/model/testing/shapes';
import type { M7011OriginalSurface } from '../../../../v2/src/packages/model';
import { M7011DepthWorld } from '../depth-world';
import { TinyActor } from '../testing/actor';
import { DepthRoom } from '../testing/depth-room';
import { painted, plain, tinyModel } from '../testing/tiny-models';
import { createM7011FallbackBaseMaterial, createM7011Original2DMaterial, m7011ImpactMaterial } from './flat-materials';

let room: DepthRoom;
afterEach(() => room.stage.destroy());

/** Shows one quad, in pixels of the camera's plane. */
function show(material: Material, points: number[], uvs: ArrayLike<number>, colors: number[]): SceneNode {
  const node = room.root.add(new SceneNode());
  new FlatTriangles(node, material).add(points, uvs, [0, 1, 2, 0, 2, 3], colors);
  return node;
}

test('flat triangles show a picture in the same perspective as the depth pass', async () => {
  room = await DepthRoom.open();
  const stripes = painted('stripes', (pen, size) => {
    for (let i = 0; i < 8; i++) {
      pen.fillStyle = i % 2 ? '#ff0000' : '#00ff00';
      pen.fillRect(0, (i * size) / 8, size, size / 8);
    }
  });
  // The lower edge lies at z = 1 and the upper at z = -1.5, so the floor leans away and its
  // stripes narrow towards the top. An interpolation without perspective would space them evenly.
  const model = await tinyModel({ mesh: { ...SQUARE, points: [-1, -1, 1, 1, -1, 1, 1, 1, -1.5, -1, 1, -1.5] } });
  const world = M7011DepthWorld.create(room.camera, room.root)!;
  const floor = new TinyActor(world, model, stripes);
  floor.scale = 150;
  floor.pose();
  world.paint(0);
  // Samples run up the middle from y = -180 to y = 105. The last of them lie beyond the floor's
  // far edge and read as dots.
  const points = Array.from({ length: 20 }, (_, i) => [0, -180 + i * 15] as const);
  /** Stripes run into each other at their edges. */
  const stripesAt = () =>
    room
      .colorsAt(...points)
      .map((color) => (color.slice(1, 3) > color.slice(3, 5) ? 'r' : color === '#000000' ? '.' : 'g'))
      .join('');
  const expected = stripesAt();
  // The lower half is nearer, so its stripes are wider.
  expect(expected).toMatch(/^r+g+r+g+r+g+r+g+\.+$/);
  // The depth pass must be gone before the flat quad is drawn, or the last comparison could pass
  // on the old picture. The line below makes sure that it is.
  world.dispose();
  expect(stripesAt()).toMatch(/^\.+$/);

  const [part] = model.parts;
  const seen = SQUARE.points as number[];
  // The corners are scaled by 150 as the actor is, then projected by the same camera, so both
  // quads cover the same place on screen.
  const corners = Array.from({ length: seen.length / 3 }, (_, i) => {
    const [x, y, z] = part!.points.subarray(i * 3, i * 3 + 3);
    return room.camera.project({ x: x! * 150, y: y! * 150, z: z! * 150 })!;
  });
  // Depths are taken relative to the nearest corner: its ratio is 1, and a corner twice as far
  // away would get 0.5.
  const nearest = Math.min(...corners.map(({ depth }) => depth));
  const onScreen = corners.flatMap(({ x, y }) => [x, y]);
  const weights = corners.flatMap(({ depth }) => [...nearness(nearest / depth), 0, 1]);
  show(createM7011FallbackBaseMaterial(part!.surface!, stripes), onScreen, part!.uvs, weights);
  expect(stripesAt()).toBe(expected);
});

const BLENDED = {
  test: true,
  write: false,
  compare: 1,
  cull: 0,
  cutoff: -1,
  color: [1, 1, 1, 1],
  blend: [2, 4, 0, 1, 0, 0],
} as const;
const BEAM: M7011OriginalSurface = {
  id: 'beam',
  shader: 'LightBeam',
  fragment:
    'precision highp float;\nvarying vec2 v_uv;\nvoid main() { gl_FragColor = vec4(step(0.5, v_uv.x), 0.0, 1.0, 0.5); }',
  uniforms: [],
  textures: [],
};
/** Around the middle. */
const MIDDLE = [682, 220, 882, 220, 882, 420, 682, 420];
/**
 * These follow the order of the corners in MIDDLE, so u grows to the right: x = -50 samples u =
 * 0.25 and x = 50 samples u = 0.75, on either side of the program's step at 0.5.
 */
const WHOLE = [0, 0, 1, 0, 1, 1, 0, 1];

test('a game program draws flat where it needs no light', async () => {
  room = await DepthRoom.open();
  show(createM7011Original2DMaterial(BEAM, new Map(), BLENDED), MIDDLE, WHOLE, [1, 0, 0, 1]);
  // An alpha of 0.5 over black halves full blue to 127.5, which may be stored as 7f or 80.
  const [left, right] = room.colorsAt([-50, 0], [50, 0]);
  expect([left, right]).toEqual([
    expect.stringMatching(/^#0000(7f|80)$/),
    expect.stringMatching(/^#(7f|80)00(7f|80)$/),
  ]);
  // Only the family differs from BEAM, so the refusal must come from the shader's name. The next
  // case keeps the family and takes away the blending.
  const lit = { ...BEAM, shader: 'Rimilight' } as const;
  expect(() => createM7011Original2DMaterial(lit, new Map(), BLENDED)).toThrow('M7011_SOURCE_2D_STATE');
  expect(() => createM7011Original2DMaterial(BEAM, new Map(), { ...BLENDED, blend: undefined })).toThrow('2D_STATE');
});

/** Half clear orange, stored with and without its colours multiplied. */
async function straight(): Promise<Texture> {
  // The picture goes through an encoded image, since surfaceTexture takes the bytes of a file and
  // is told here not to multiply the colours.
  const canvas = new OffscreenCanvas(8, 8);
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = '#ff800080';
  pen.fillRect(0, 0, 8, 8);
  return surfaceTexture(await (await canvas.convertToBlob()).arrayBuffer(), { premultiplied: false });
}

/** 0x80 of orange over 0x404040, under a vertex colour that may be half clear. */
const PARTICLES = [
  { technique: 1, tint: [1, 1, 1, 1], alpha: 1, color: [160, 96, 32] },
  { technique: 1, tint: [1, 0, 1, 2], alpha: 0.5, color: [160, 32, 32] },
  { technique: 0, tint: [1, 1, 1, 1], alpha: 1, color: [192, 128, 64] },
  { technique: 3, tint: [0, 0, 0, 0], alpha: 1, color: [128, 96, 64] },
  { technique: 4, tint: [0, 0, 0, 0], alpha: 0.5, color: [72, 64, 56] },
];

test('particles of each technique meet what is there, however their picture is stored', async () => {
  room = await DepthRoom.open('#404040');
  // The expected colours are the same for both ways of storing, so a shader that multiplied by
  // alpha once too often, or too seldom, would fail for one of the two.
  for (const picture of [plain('#ff800080'), await straight()]) {
    for (const { technique, tint, alpha, color } of PARTICLES) {
      const node = show(m7011ImpactMaterial({ technique, tint }, picture), MIDDLE, WHOLE, [1, 1, 1, alpha]);
      const [shown] = room.colorsAt([0, 0]);
      const bytes = [...shown!.matchAll(/\w\w/g)].map(([byte]) => parseInt(byte, 16));
      // For technique 1 the red is 255 / 2 + 64 / 2, about 160; for technique 0 it is 255 / 2 +
      // 64, about 192. Rounding in the picture and in the blending may shift a byte by up to 2.
      const isClose = bytes.every((byte, i) => Math.abs(byte - color[i]!) <= 2);
      expect(isClose, `technique ${technique}: ${bytes.join()} for ${color.join()}`).toBe(true);
      // Without this the next particle would be blended over this one instead of over the bare
      // ground.
      node.destroy();
    }
  }
});
