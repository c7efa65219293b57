import { SceneNode, type Point, type Texture } from '../../../../engine/index';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { PymMovieClipRecord } from '../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { dragonData, dragonMovieImage } from '../art';

const LINE = 3;
const CLIP = 'AimGun_FireLine_Dragon1';
/** Of the way that the picture shows, in its own pixels. */
const WIDEST = 24;

/** The beam from the player's cannon to his locked fish: as much of a long picture as the way needs. */
export class LockLine {
  private readonly node = new SceneNode('ombrel-lock-line').scale(SOURCE_SCALE);

  private constructor(
    layer: SceneNode,
    private readonly beam: Texture | undefined,
  ) {
    this.node.input = 'off';
    layer.add(this.node, 0);
  }

  /** Nothing for a pack that has another picture there. */
  static create(layer: SceneNode): LockLine | undefined {
    const row = packRow(dragonData(), 'MovieClipData', LINE) as unknown as PymMovieClipRecord | undefined;
    if (row?.clipName !== CLIP) return undefined;
    const line = new LockLine(layer, dragonMovieImage(row));
    if (row.blendType === 'add') line.node.blend = 'add';
    return line;
  }

  /** The picture is cut and not clipped: a clip that is turned needs the stencil in every frame. */
  show(from: Point, to: Point): void {
    const { node, beam } = this;
    const [dx, dy] = [to.x - from.x, to.y - from.y];
    node.at(from.x, from.y).rotation = (Math.atan2(dx, -dy) * 180) / Math.PI;
    node.visible = true;
    node.draw.clear();
    if (!beam) return;
    const width = Math.min(WIDEST, beam.width);
    const height = Math.min(Math.hypot(dx, dy) / SOURCE_SCALE, beam.height);
    const uvs = beam.corners({ x: (beam.width - width) / 2, y: beam.height - height, width, height });
    node.draw.image(beam, -width / 2, -height, width, height, { uvs });
  }

  hide(): void {
    this.node.visible = false;
  }

  dispose(): void {
    this.node.destroy();
  }
}
