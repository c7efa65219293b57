import type { Point } from '../../v2/src/records/geometry';
import { tween, UIOpacity, type Node } from '../engine';
import { addText } from './nodes';

const SECONDS = 2;

/** A sentence for the player, which fades by itself. A new one on the same layer takes its place. */
export function showTip(layer: Node, text: string, at: Point): void {
  layer.getChildByName('tip')?.destroy();
  const { node } = addText(layer, 'tip', text, at, { size: 42, color: '#fff2bc', outline: 4 });
  tween(node.addComponent(UIOpacity))
    .delay(SECONDS)
    .to(0.4, { opacity: 0 })
    .call(() => node.destroy())
    .start();
}
