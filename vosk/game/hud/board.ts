import { addText, type Size } from '../../../hosted/kit/nodes';
import type { BonusPanel } from '../bonus/BonusPanel';
import { addButton, addStretched } from './controls';

/** Of its band, where the title stands. */
const BAND = 98;

/** Lays a titled board into the middle of a panel, with the button that closes it. */
export function addBoard(panel: BonusPanel, title: string, [width, height]: Size): void {
  const { content } = panel;
  addStretched(content, 'board', [width, height]);
  const y = (height - BAND) / 2;
  addText(content, 'title', title, { x: 0, y }, { size: 46, color: '#ffe5a0', outline: 5 });
  addButton(content, { x: width / 2 - 24, y: height / 2 - 24 }, { up: 'close' }, () => panel.close());
}
