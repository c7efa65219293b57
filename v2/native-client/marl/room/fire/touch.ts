import type { MarlSea } from '../MarlSea';
import type { Gun } from './Gun';

/** The player's finger on the sea: it aims, and holds the trigger. */
export const followFinger = ({ layers, world, host }: MarlSea, gun: Gun): void =>
  host.followFinger(layers.touch, {
    pointOf: (event) => world.aimAt(layers.touch.fromStage(event)),
    begin: (point) => gun.takesTouch(point),
    pressed: () => gun.fire(),
  });
