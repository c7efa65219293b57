import { SceneNode, type Point } from '../../../../engine/index';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { PymMovieClipRecord } from '../../../src/records/pym-art';
import { dragonData, dragonMovie } from '../art';
import { SCALE } from './LockReticle';

const LINE = 3;
const CLIP = 'AimGun_FireLine_Dragon1';
const HALF_WIDTH = 16;

/** The beam of 7001 from the player's cannon to his locked fish: as much of a long picture as the way needs. */
export class LockLine {
  private readonly node = new SceneNode('ombrel-lock-line');

  private constructor(layer: SceneNode, row: PymMovieClipRecord) {
    this.node.input = 'off';
    layer.add(this.node, 0);
    const beam = dragonMovie(row);
    this.node.add(beam.node).scale(SCALE);
    const { x, y, width, height } = beam.node.bounds(this.node);
    beam.node.at(-x - width / 2, -y - height);
  }

  /** Nothing for a pack that has another picture there. */
  static create(layer: SceneNode): LockLine | undefined {
    const row = packRow(dragonData(), 'MovieClipData', LINE) as unknown as PymMovieClipRecord | undefined;
    return row?.clipName === CLIP ? new LockLine(layer, row) : undefined;
  }

  show(from: Point, to: Point): void {
    const [dx, dy] = [to.x - from.x, to.y - from.y];
    const length = Math.hypot(dx, dy);
    this.node.at(from.x, from.y).rotation = (Math.atan2(dx, -dy) * 180) / Math.PI;
    this.node.clip = { x: -HALF_WIDTH, y: -length, width: 2 * HALF_WIDTH, height: length };
    this.node.visible = length > 0;
  }

  hide(): void {
    this.node.visible = false;
  }

  dispose(): void {
    this.node.destroy();
  }
}
