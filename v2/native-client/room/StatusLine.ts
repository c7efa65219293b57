import { text } from '../../../client/src/ui/Theme';
import { SceneNode, type Label } from '../../../engine/index';
import { LAYER } from '../layers';

const WIDTH = 840;
const HEIGHT = 44;
const MARGIN = 22;

/** What the player of a room is told, on a dark plate. It never takes the pointer. */
export class StatusLine {
  private readonly plate = new SceneNode('room-status').size(WIDTH, HEIGHT);
  private readonly label: Label;

  /** `y`: where the letters begin. */
  constructor(root: SceneNode, y: number) {
    const { plate } = this;
    plate.input = 'off';
    plate.z = LAYER.status;
    root.add(plate).at(220, y - 9);
    this.label = text(plate, '', 0, 0, 22, undefined, WIDTH).restyle({ align: 'center', valign: 'middle', bold: true });
    this.label.height = HEIGHT;
  }

  /** Until something else is told. */
  tell(words: string): void {
    const { plate, label } = this;
    if (plate.destroyed) return;
    label.text = words;
    plate.draw.clear();
    if (!words) return;
    const width = Math.min(label.textWidth, WIDTH) + 2 * MARGIN;
    plate.draw.roundRect((WIDTH - width) / 2, 0, width, HEIGHT, HEIGHT / 2, { fill: '#02131fe0' });
  }

  remove(): void {
    this.plate.destroy();
  }
}
