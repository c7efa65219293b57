import { text } from '../../../client/src/ui/Theme';
import { SceneNode, type Label } from '../../../engine/index';
import { LINE_UNSTEADY } from '../../client/main/player-texts';
import type { Family } from '../../src/primitives/sources';
import { LAYER } from '../layers';

const WIDTH = 840;
const HEIGHT = 44;
const MARGIN = 22;

/** Where the line stands in a family's rooms: clear of the controls of all its games. */
export const STATUS_Y: Readonly<Record<Family, number>> = { vosk: 120, pym: 95, corvo: 120, marl: 605, m7011: 605 };

/** What the player of a room is told, on a dark plate. It never takes the pointer. */
export class StatusLine {
  private readonly plate = new SceneNode('room-status').size(WIDTH, HEIGHT);
  private readonly label: Label;
  private words = '';
  private isSilent = false;

  /** `y`: where the letters begin. */
  constructor(root: SceneNode, y: number) {
    const { plate } = this;
    plate.input = 'off';
    root.add(plate).at(220, y - 9);
    this.label = text(plate, '', 0, 0, 22, undefined, WIDTH).restyle({ align: 'center', valign: 'middle', bold: true });
    this.label.height = HEIGHT;
  }

  /** Until something else is told. */
  tell(words: string): void {
    this.words = words;
    this.paint();
  }

  /** A server that says nothing takes the place of all that is told, over every dialog, until it speaks again. */
  readonly tellSilence = (isSilent: boolean): void => {
    if (isSilent === this.isSilent) return;
    this.isSilent = isSilent;
    this.paint();
  };

  private paint(): void {
    const { plate, label, isSilent } = this;
    if (plate.destroyed) return;
    const words = isSilent ? LINE_UNSTEADY : this.words;
    plate.z = isSilent ? LAYER.silence : LAYER.status;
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
