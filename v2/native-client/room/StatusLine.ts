import { text } from '../../../client/src/ui/Theme';
import { frames, type Label, type SceneNode } from '../../../engine/index';
import { LAYER } from '../layers';

const SHOWN_MS = 6500;

/** What the player of a room is told. It never takes the pointer. */
export class StatusLine {
  private readonly label: Label;

  constructor(root: SceneNode, y: number) {
    this.label = text(root, '', 220, y, 22, undefined, 840);
    this.label.restyle({ align: 'center', bold: true, outline: { color: '#031727', width: 4 } });
    this.label.z = LAYER.status;
  }

  /** Until something else is told. */
  tell(words: string): void {
    frames.clear(this.label);
    if (!this.label.destroyed) this.label.text = words;
  }

  /** For a while. */
  mention(words: string): void {
    this.tell(words);
    if (words) frames.after(this.label, SHOWN_MS, () => this.tell(''));
  }

  remove(): void {
    frames.clear(this.label);
    this.label.destroy();
  }
}
