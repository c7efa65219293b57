/*
 * Draws a chain of lightning over a list of points for a second: a mark on each point and a column
 * between pairs of them. Nodes are taken from two pools or copied from the originals that init
 * names, so the originals must be set before the first chain. What is on the screen is noted in
 * shown, and hideAllObj gives it all back to the pools.
 */
import { instantiate, Node, NodePool } from '../../../hosted/engine';
import type { LightManager as HostedLights } from '../../../v2/client/vosk-tolmo-adapter/hosted/lightning';
import type { Point } from '../../../v2/src/records/geometry';
import { toDegrees } from '../../../v2/src/vosk/numbers';
import { playMotion } from '../../../hosted/kit/nodes';
import { nodeOf } from '../room/art-store';
import { playEffect } from '../room/AudioController';
import { Layers } from '../room/Layers';
import { Manager } from '../room/Manager';
import { after } from '../room/TimerManager';

const COLUMN_LENGTH = 2000;
const SECONDS = 1;

/** Links the fish that a lightning has caught. The page around the game copies it with its node for each chain. */
export class LightManager extends Manager implements HostedLights {
  bulletGroupsNode!: Node;
  lightingColumn!: Node;
  lightingPoint!: Node;
  lightingPool: NodePool | null = null;
  pointPool: NodePool | null = null;
  private shown: [pool: NodePool, node: Node][] = [];

  /** Names what chains are made of; the copies get the same. */
  init(): void {
    this.bulletGroupsNode = Layers.getInstance().strikes;
    this.lightingColumn = nodeOf('lightColumn') ?? new Node();
    this.lightingPoint = nodeOf('lightPoint') ?? new Node();
  }

  showLightPositions(own: boolean, points: readonly Point[], done?: () => void): void {
    const columns = (this.lightingPool ??= new NodePool());
    const marks = (this.pointPool ??= new NodePool());
    this.node.active = true;
    for (const [index, point] of points.entries()) {
      this.add(marks, this.lightingPoint, 'LightingPoint', point);
      if (index === 0) continue;
      // Any earlier point may be the start: the second point joins the first, the fourth one of
      // the three before it. So every point hangs together with the first, directly or through
      // others.
      const from = points[Math.floor(Math.random() * index)]!;
      const [dx, dy] = [point.x - from.x, point.y - from.y];
      const column = this.add(columns, this.lightingColumn, 'LightingColumn', from);
      column.angle = toDegrees(Math.atan2(dy, dx));
      // The column is taken to be COLUMN_LENGTH long at full scale: for 300 across and 400 up the
      // distance is 500 and the scale 0.25.
      column.setScale(Math.hypot(dx, dy) / COLUMN_LENGTH, 0.6);
    }
    if (own) playEffect('lightning');
    after(SECONDS, () => {
      // Cleared before done is called, so that a chain started from there isn't hidden along with
      // this one.
      this.hideAllObj();
      done?.();
    });
  }

  hideAllObj(): void {
    // splice empties the list as it hands over the entries, so a second call finds nothing and no
    // node is put back twice.
    for (const [pool, node] of this.shown.splice(0)) pool.put(node);
    this.node.active = false;
  }

  private add(pool: NodePool, original: Node, motion: string, at: Point): Node {
    const node = pool.get() ?? instantiate(original);
    this.bulletGroupsNode.addChild(node);
    node.setPosition(at.x, at.y);
    playMotion(node, motion);
    // The pool is noted with the node, since marks and columns must return to different ones.
    this.shown.push([pool, node]);
    return node;
  }
}
