/*
 * Places, turns and trims one prefab line in every draw, working only from where the cannon and
 * the gun's target are now. It keeps no state between draws.
 */
import type { SceneNode } from '../../../../../engine/index';
import { LOCK_LINE_PREFAB } from '../../../../src/mirror-marl/art/seats';
import type { MarlPart } from '../MarlPart';
import type { MarlTable } from '../MarlTable';

/** From the cannon, before the first dot. */
const START = 100;

/** A line of dots from the player's cannon to the fish that he has locked. */
export class LockLine implements MarlPart {
  constructor(
    private readonly room: MarlTable,
    private readonly line: SceneNode,
  ) {
    room.layers.effects.add(line).visible = false;
  }

  static async build(room: MarlTable): Promise<LockLine> {
    return new LockLine(room, await room.art.prefabNode(LOCK_LINE_PREFAB, 'LockLineNode'));
  }

  draw(): void {
    const { line, room } = this;
    const { world, gun, seats } = room;
    const target = seats.own.player && gun.lockTarget;
    const from = seats.cannon(room.ownSeat);
    // Hidden first, so that each early return below leaves no stale line.
    line.visible = false;
    if (!target || !from) return;
    const [dx, dy] = [target.x - from.x, target.y - from.y];
    const distance = Math.hypot(dx, dy);
    // Dividing by the scale gives the line's own units, in which the dots are placed: 300 on the
    // screen at scale 0.5 are 600, less the gap.
    const length = distance / world.scale - room.game.lockLineGap;
    if (length <= 0) return;
    // A share of the way, not a length: at scale 0.5 and distance 500 it is 50 / 500 = 0.1.
    const start = (START * world.scale) / distance;
    line.at(from.x + dx * start, from.y + dy * start).scale(world.scale);
    line.rotation = (Math.atan2(dy, dx) * 180) / Math.PI;
    for (const dot of line.children) dot.visible = dot.x + dot.width / 2 <= length;
    line.visible = true;
  }
}
