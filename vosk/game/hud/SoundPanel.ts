/*
 * Shows a bar with a minus and a plus button for each volume and passes changes to
 * `AudioController`, which holds the volumes. A press or a drag goes through `set`, which stores
 * the value and then draws the row from what the controller holds. Opening draws all rows first,
 * since the volumes may have changed elsewhere.
 */
import { Node, type Label, type NodeTouch } from '../../../hosted/engine';
import { addText, setBox } from '../../../hosted/kit/nodes';
import { BonusPanel } from '../bonus/BonusPanel';
import { stopFiring } from '../hand/let-go';
import { AudioController, type Volume } from '../room/AudioController';
import { WIDTH } from '../room/Layers';
import { addBoard } from './board';
import { addButton, addPlate, addStretched } from './controls';
import { TEXTS } from '../texts';

const ROWS: readonly (readonly [Volume, title: string, y: number])[] = [
  ['music', TEXTS.music, 70],
  ['effects', TEXTS.effects, -40],
];
const STEP = 0.1;
const BAR = { x: 95, width: 300, height: 54, rim: 8 };
/**
 * Distance of the small buttons from the middle of the bar: 150 + 58 = 208, so they stand at x =
 * -113 and 303.
 */
const BESIDE_BAR = BAR.width / 2 + 58;

interface Row {
  readonly fill: Node;
  readonly value: Label;
}

/** Volumes of music and sounds. */
export class SoundPanel {
  private readonly panel: BonusPanel;
  private readonly rows = new Map<Volume, Row>();

  constructor(parent: Node) {
    this.panel = new BonusPanel(parent, 'sounds');
    const { content } = this.panel;
    addBoard(this.panel, TEXTS.soundSettings, [880, 520]);
    for (const [volume, title, y] of ROWS) {
      addText(content, title, title, { x: -300, y }, { size: 36, outline: 4 });
      this.rows.set(volume, this.addBar(volume, y));
      // Reads the volume when pressed, not when the panel is built, so that each step starts from
      // the present value.
      const step = (by: number) => () => this.set(volume, AudioController.instance.volumes[volume] + by);
      addButton(content, { x: BAR.x - BESIDE_BAR, y }, { up: 'minus', down: 'minusDown' }, step(-STEP)).node.setScale(
        0.7,
        0.7,
      );
      addButton(content, { x: BAR.x + BESIDE_BAR, y }, { up: 'plus', down: 'plusDown' }, step(STEP)).node.setScale(
        0.7,
        0.7,
      );
    }
    addPlate(content, TEXTS.backToSea, { x: 0, y: -175 }, 280, () => this.panel.close());
  }

  /** It follows the finger. */
  private addBar(volume: Volume, y: number): Row {
    const bar = addStretched(this.panel.content, 'line', [BAR.width, BAR.height], { x: BAR.x, y });
    const fill = addStretched(bar, 'volumeFill', [BAR.width, BAR.height - 2 * BAR.rim], {
      x: BAR.rim - BAR.width / 2,
      y: 0,
    });
    // The left edge of the bar on the screen, half the width less 55. This counts on the panel's
    // middle being the middle of the screen; touches are measured on the screen, not in the bar.
    const left = WIDTH / 2 + BAR.x - BAR.width / 2;
    // A finger 75 to the right of that edge gives 75 / 300 = 0.25. A drag past an end gives less
    // than 0 or more than 1.
    const follow = ({ point }: NodeTouch) => this.set(volume, (point.x - left) / BAR.width);
    for (const touch of [Node.EventType.TOUCH_START, Node.EventType.TOUCH_MOVE]) bar.on(touch, follow);
    return { fill, value: addText(bar, 'value', '', undefined, { size: 30, outline: 4 }) };
  }

  open(): void {
    stopFiring();
    for (const [volume] of ROWS) this.show(volume);
    this.panel.open();
  }

  private set(volume: Volume, to: number): void {
    AudioController.instance.setVolume(volume, to);
    this.show(volume);
  }

  private show(volume: Volume): void {
    const { fill, value } = this.rows.get(volume)!;
    const loud = AudioController.instance.volumes[volume];
    value.string = `${Math.round(loud * 100)}%`;
    fill.active = loud > 0;
    // The fill is anchored at its left end, so it grows to the right. Within the rims it has 284
    // to fill: at half volume it is 142 wide.
    setBox(fill, [(BAR.width - 2 * BAR.rim) * loud, BAR.height - 2 * BAR.rim], { x: 0, y: 0.5 });
  }
}
