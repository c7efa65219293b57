import { SceneNode } from '../../../../../engine/index';
import { dragonImageFrame, type Armature } from '../../art';

interface Size {
  readonly width: number;
  readonly height: number;
}

/**
 * An image of the pack, centred on its node. A box takes what is drawn of it as large as it fits; otherwise the empty edges
 * count, which place it on its stage. One that is missing draws nothing.
 */
export function picture(name: string, box?: Size): SceneNode {
  const { texture, width = 0, height = 0 } = dragonImageFrame(name) ?? {};
  if (!box || !texture) return pinned(name, width / 2, height / 2);
  const fit = Math.min(box.width / texture.width, box.height / texture.height);
  const node = Object.assign(new SceneNode(name), { input: 'off' as const });
  const [w, h] = [texture.width * fit, texture.height * fit];
  node.draw.image(texture, -w / 2, -h / 2, w, h);
  return node;
}

/** An image of the pack with one of its own points on the node's origin. */
export function pinned(name: string, x: number, y: number): SceneNode {
  const node = new SceneNode(name);
  node.input = 'off';
  const image = dragonImageFrame(name);
  if (!image) return node;
  const { texture, offsetX, offsetY } = image;
  node.draw.image(texture, offsetX - x, offsetY - y);
  return node;
}

interface Place {
  readonly x?: number;
  readonly y?: number;
  readonly widest: number;
  readonly highest?: number;
  /** How much of the number's row lies over y, in its own pixels. Without it the digits' middle lies there. */
  readonly above?: number;
}

/** Shrinks a number into its box and centres it on x. */
export function centred(number: SceneNode, { x = 0, y = 0, widest, highest = Infinity, above }: Place): SceneNode {
  const { width } = number;
  // The row of a number is equally high in all fonts; its digits aren't.
  const digits = number.drawingBounds();
  const fit = Math.min(1, widest / Math.max(1, width), highest / Math.max(1, digits.height));
  number.input = 'off';
  return number.scale(fit).at(x - (width * fit) / 2, y - (above ?? digits.y + digits.height / 2) * fit);
}

/** No animation has this name, so none changes what the slot shows. */
const FIXED = 'bonus';

/** Shows one of the slot's own pictures, whatever the figure plays. False when the slot has none of that name. */
export function fixPicture(armature: Armature, slotName: string, wanted: string): boolean {
  const slot = armature.getSlot(slotName);
  const pictures = armature.armatureData.defaultSkin?.getDisplays(slotName) ?? [];
  const index = pictures.findIndex((each) => each?.name === wanted || each?.path === wanted);
  if (!slot || index < 0) return false;
  slot.displayController = FIXED;
  slot.displayIndex = index;
  return true;
}
