import { SceneNode, type Stage } from '../../../../engine/index';
import { fromEuler, M7011Camera } from '../../../../v2/src/packages/model';
import { stageIn } from '../../ui/testStage';

/** A stage that shows the camera's plane at half its size, and what the tests see there. */
export class DepthRoom {
  readonly camera = new M7011Camera({ x: 0, y: 0, z: 320 }, fromEuler({ x: 0, y: 0, z: 0 }), 90, 1, 1000);
  readonly root: SceneNode;

  private constructor(readonly stage: Stage) {
    this.root = stage.root.add(new SceneNode());
    this.root.scaleX = this.root.scaleY = 0.5;
  }

  static async open(background = '#000000'): Promise<DepthRoom> {
    const stage = await stageIn(782, 320);
    stage.root.draw.rect(0, 0, 782, 320, { fill: background });
    return new DepthRoom(stage);
  }

  /** The colours at points of the world's plane z = 0, one unit of which is one pixel of the camera's. */
  colorsAt(...points: (readonly [x: number, y: number])[]): string[] {
    const { stage } = this;
    stage.step();
    const { clientWidth: width, clientHeight: height } = stage.canvas;
    const copy = new OffscreenCanvas(width, height).getContext('2d')!;
    copy.drawImage(stage.canvas, 0, 0, width, height);
    const { data } = copy.getImageData(0, 0, width, height);
    return points.map(([x, y]) => {
      const at = (Math.floor(160 - y / 2) * width + Math.floor(391 + x / 2)) * 4;
      return `#${Array.from(data.subarray(at, at + 3), (byte) => byte.toString(16).padStart(2, '0')).join('')}`;
    });
  }
}
