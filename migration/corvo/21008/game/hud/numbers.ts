/*
 * Makes a label in one of the game's picture fonts whose text shrinks to stay within the given
 * width.
 */
import { Label, type Node } from '../../../../../hosted/engine';
import { addNode, setBox } from '../../../../../hosted/kit/nodes';
import type { CorvoAssetName } from '../../../../../v2/src/mirror-corvo/art';
import type { Point } from '../../../../../v2/src/records/geometry';
import { fontOf } from '../art/art';

/** An amount in letters of the game's own, which shrinks to fit. */
export function addNumber(parent: Node, font: CorvoAssetName, at: Point, width: number): Label {
  const node = addNode(parent, 'number', at);
  const label = node.addComponent(Label);
  const face = fontOf(font);
  label.font = face;
  // A font that isn't there leaves a size of 16, and the box below is then 25.6 high.
  label.fontSize = face?.fontSize ?? 16;
  label.overflow = Label.Overflow.SHRINK;
  setBox(node, [width, label.fontSize * 1.6]);
  return label;
}
