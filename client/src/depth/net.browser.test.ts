/*
 * Casts a net of one square mesh and checks the pixels it leaves, once through the depth pass and
 * once as flat triangles, with the same expectations for both. Each look draws the net, lets the
 * depth pass paint if there is one, and only then reads two points of the stage.
 */
import { afterEach, expect, test } from 'vitest';
import { SceneNode } from '../../../engine/index';
import { M7011MeshReader, readM7011Net } from '../../../v2/src/packages/model';
import { writeNet } from '../../../v2/src/packages/model/testing/net-prefab';
import { writtenSource } from '../../../v2/src/packages/model/testing/written-source';
import { BundleWriter } from '../../../v2/src/packages/write';
import { M7011DepthWorld } from './depth-world';
import { m7011ImpactMaterial } from './materials/flat-materials';
import { M7011Net } from './net';
import { DepthRoom } from './testing/depth-room';
import { SQUARE } from '../../../v2/src/packages/model/testing/shapes';
import { painted } from './testing/tiny-models';

let room: DepthRoom;
afterEach(() => room.stage.destroy());

/** Four tiles: red, green, blue and white. */
const tiles = () =>
  painted('tiles', (pen, size) => {
    ['#ff0000', '#00ff00', '#0000ff', '#ffffff'].forEach((color, i) => {
      pen.fillStyle = color;
      // At size 64, blue has i = 2 and fills the 32 by 32 square at (0, 32): column 0 of row 1.
      pen.fillRect(((i % 2) * size) / 2, (Math.floor(i / 2) * size) / 2, size / 2, size / 2);
    });
  });

test.each(['the depth pass', 'flat triangles'])('a net turns through its tiles and fades, by %s', async (way) => {
  room = await DepthRoom.open();
  const bundle = new BundleWriter('batch2');
  const link = writeNet(bundle, { mesh: SQUARE });
  const { source, readBinary } = writtenSource(bundle);
  const ref = { bundle: 'batch2', path: 'net/Net' };
  const meshes = new M7011MeshReader(source, readBinary);
  const art = await readM7011Net(source, meshes, ref, await source.read(link.id), async () => tiles(), 'Gun_Net_01');
  // Without a world the net gets no depth targets, so its parts can only go to the flat triangles.
  const world = way === 'the depth pass' ? M7011DepthWorld.create(room.camera, room.root) : undefined;
  const effects = room.root.add(new SceneNode());
  const net = new M7011Net(art, { x: 100, y: 0, z: 0 }, 180, m7011ImpactMaterial(art.material, art.texture), world);
  effects.add(net.node);
  // One unit above the hit, and ten to each side.
  const seenAt = (elapsed: number) => {
    net.draw(room.camera, elapsed);
    world?.paint(elapsed);
    return room.colorsAt([100, 1], [80, 1]);
  };
  expect(seenAt(0)).toEqual(['#ff0000', '#000000']);
  const [later] = seenAt(500);
  // Tile 2 at half alpha over black: 127.5 of 255, which may round either way.
  expect(later).toMatch(/^#0000(7f|80|81)$/);
  // The net stays at x = 100 in the world, so flat triangles must be projected anew to leave both
  // points.
  room.camera.pose({ x: 100, y: 0, z: 320 }, { x: 0, y: 0, z: 0 });
  expect(seenAt(10)).toEqual(['#000000', '#000000']);
  room.camera.pose();
  seenAt(1000);
  expect(net.node.destroyed).toBe(true);
  expect(room.colorsAt([100, 1])).toEqual(['#000000']);
});
