import { tween, UIOpacity } from '../../../hosted/engine';
import { Layers } from '../room/Layers';
import { addText } from '../room/nodes';

const AT = { x: 960, y: 700 };
const SECONDS = 2;

/** A sentence for the player, which fades by itself. A new one takes its place. */
export function showTip(text: string): void {
  const { titles } = Layers.getInstance();
  titles.getChildByName('tip')?.destroy();
  const { node } = addText(titles, 'tip', text, AT, { size: 42, color: '#fff2bc', outline: 4 });
  tween(node.addComponent(UIOpacity))
    .delay(SECONDS)
    .to(0.4, { opacity: 0 })
    .call(() => node.destroy())
    .start();
}
