import { Finger } from '../../../room/Finger';
import type { MarlSea } from '../MarlSea';
import type { Gun } from './Gun';

/** The player's finger on the sea: it aims, and holds the trigger. */
export function followFinger({ layers, world }: MarlSea, gun: Gun): Finger {
  return new Finger(layers.touch, {
    pointOf: (event) => world.aimAt(layers.touch.fromStage(event)),
    begin: (point) => gun.press(point),
    move: (point) => gun.move(point),
    stop: () => gun.release(),
    suspend: () => gun.stop(),
  });
}
