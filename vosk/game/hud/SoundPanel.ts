import type { Label, Node } from '../../../hosted/engine';
import { BonusPanel } from '../bonus/BonusPanel';
import { stopFiring } from '../hand/let-go';
import { AudioController, type Volume } from '../room/AudioController';
import { addText } from '../../../hosted/kit/nodes';
import { addPlate } from './controls';

const ROWS: readonly (readonly [Volume, title: string, y: number])[] = [
  ['music', '背景音乐', 50],
  ['effects', '游戏音效', -50],
];
const STEP = 0.1;

/** Volumes of music and sounds. */
export class SoundPanel {
  private readonly panel: BonusPanel;
  private readonly values = new Map<Volume, Label>();

  constructor(parent: Node) {
    this.panel = new BonusPanel(parent, 'sounds');
    const { content } = this.panel;
    content.view.draw.roundRect(-330, -220, 660, 440, 28, { fill: '#12374eF0', line: '#d4ae63', lineWidth: 4 });
    addText(content, 'title', '声音设置', { x: 0, y: 160 }, { size: 42, color: '#ffe5a0' });
    for (const [volume, title, y] of ROWS) {
      addText(content, title, title, { x: -200, y }, { size: 32 });
      addPlate(content, '－', { x: -40, y }, 70, () => this.change(volume, -STEP));
      this.values.set(volume, addText(content, 'value', '', { x: 70, y }, { size: 34, color: '#fff2cc' }));
      addPlate(content, '＋', { x: 180, y }, 70, () => this.change(volume, STEP));
    }
    addPlate(content, '返回鱼场', { x: 0, y: -155 }, 240, () => this.panel.close());
  }

  open(): void {
    stopFiring();
    for (const [volume] of ROWS) this.show(volume);
    this.panel.open();
  }

  private change(volume: Volume, step: number): void {
    const audio = AudioController.instance;
    audio.setVolume(volume, audio.volumes[volume] + step);
    this.show(volume);
  }

  private show(volume: Volume): void {
    this.values.get(volume)!.string = `${Math.round(AudioController.instance.volumes[volume] * 100)}%`;
  }
}
