/*
 * Measures how long a room full of moving models takes, as a ratio to the time of plain sprites,
 * and returns it with its limit; comparing the two is left to the caller.
 */
import { inSprites, stopDrawing } from '../../../engine/testing/plain-sprites';
import { spindle } from '../../../v2/src/packages/model/testing/shapes';
import { M7011DepthWorld } from './depth-world';
import { TinyActor } from './testing/actor';
import { DepthRoom } from './testing/depth-room';
import { plain, tinyModel } from './testing/tiny-models';

const BODIES = 40;
const KINDS = 10;

/** A full room of the app: 40 fish of 425 corners bend, swim and hide each other. */
export async function measureBodies(): Promise<Record<string, { ratio: number; limit: number }>> {
  const room = await DepthRoom.open();
  stopDrawing(room.stage.canvas.getContext('webgl2')!);
  const world = M7011DepthWorld.create(room.camera, room.root)!;
  const kinds = await Promise.all(Array.from({ length: KINDS }, () => tinyModel({ mesh: spindle(0.3, true) })));
  const skin = plain('#40a0ff');
  // Four fish share each of the ten models, and their yaws spread from 0 to 351 degrees.
  const fish = Array.from({ length: BODIES }, (_, i) =>
    Object.assign(new TinyActor(world, kinds[i % KINDS]!, skin), { scale: 60, yaw: i * 9 }),
  );
  const ratio = await inSprites((frame) => {
    fish.forEach((each, i) => {
      // Each fish moves by one a frame and wraps from 749 to -750. Fish 39 starts at 3783 % 1500 -
      // 750 = 33. Every fish has a `z` of its own.
      each.position = { x: ((i * 97 + frame) % 1500) - 750, y: 0, z: -i };
      each.pose(frame * 16 + i * 130);
    });
    world.paint(frame * 16);
    room.stage.step();
  });
  room.stage.destroy();
  return { "40 models in a room of the app, in 10,000 sprites' time": { ratio, limit: 0.65 } };
}
