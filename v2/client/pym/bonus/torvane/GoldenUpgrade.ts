/*
 * Plays one light for each dragon and, after a wait, moves them all to the stone. The starting
 * points are taken once in the constructor, from a bone of the dragon or else its seat, so later
 * movement of the dragon doesn't change them.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import type { Cast } from '../stage/Cast';
import type { Dragon } from './Dragons';

const SKELETON = 'Bonus_Symbol_103_XerUP';
const LEAVES_MS = 1200;
const FLIGHT_MS = 300;

/** Each dragon sends its light into a stone, whose ball turns golden. */
export class GoldenUpgrade {
  private readonly lights: readonly { readonly node: SceneNode; readonly from: Point }[];

  constructor(
    art: SceneNode,
    cast: Cast,
    dragons: readonly Dragon[],
    private readonly stone: Point,
    private readonly at: ServerMs,
  ) {
    this.lights = dragons.map((dragon) => {
      const { seat } = dragon;
      // The art calls the dark dragon's light by its colour.
      const colour = seat.colour === 'Black' ? 'Purple' : seat.colour;
      const { node } = cast.figure(art, SKELETON, 'BallFly').play(`${colour}_In`, 1, at);
      return { node, from: dragon.bone('Ball_Position') ?? seat };
    });
  }

  tick(now: ServerMs): void {
    // Negative during the wait, when the lights stay at their dragons. At 1350 ms it is 0.5: x is
    // halfway and y a quarter of the way. From 1500 ms on they are hidden.
    const share = (now - this.at - LEAVES_MS) / FLIGHT_MS;
    const way = Math.min(1, Math.max(0, share));
    for (const { node, from } of this.lights) {
      node.at(from.x + (this.stone.x - from.x) * way, from.y + (this.stone.y - from.y) * way ** 2);
      node.visible = share < 1;
    }
  }
}
