import { Label, type Color, type SceneNode } from '../../../../engine/index';
import { drawVoskBitmap, type VoskBitmapFont } from '../art';
import { label } from '../room/controls/room-button';

export interface NumberLook {
  readonly size: number;
  /** Of plain letters, and their top above the middle. As the others if not given. */
  readonly plainSize?: number;
  readonly rise?: number;
  /** Of plain letters; the game's own have theirs. */
  readonly color: Color;
  readonly tint?: '#ffffff' | '#808080';
}

/** Writes a number in the game's own digits, or plainly where it has none. It takes the place of the last one. */
export function writeNumber(
  node: SceneNode,
  font: VoskBitmapFont | undefined,
  text: string,
  { size, plainSize = size, rise = size / 2, color, tint }: NumberLook,
): void {
  node.draw.clear();
  const [plain] = node.children;
  if (plain) plain.visible = false;
  if (drawVoskBitmap(node, font, text, size, tint)) return;
  if (!(plain instanceof Label)) {
    label(node, text, 0, -rise, plainSize, color);
    return;
  }
  plain.visible = true;
  plain.text = text;
}
