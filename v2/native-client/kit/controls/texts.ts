import { Label, type SceneNode, type TextStyle } from '../../../../engine/index';
import type { Size } from './pictures';

/** A text in the middle of a box around x and y. Amounts and captions shrink to fit; cut digits would tell another amount. */
export function centredText(
  parent: SceneNode,
  text: string,
  [width, height]: Size,
  x: number,
  y: number,
  style: TextStyle,
): Label {
  const label = new Label(text, { width, height, align: 'center', valign: 'middle', overflow: 'shrink', ...style });
  return parent.add(label).at(x - width / 2, y - height / 2);
}
