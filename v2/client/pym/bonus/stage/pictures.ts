import { SceneNode } from '../../../../../engine/index';
import { dragonImage, type Armature } from '../../art';

interface Size {
  readonly width: number;
  readonly height: number;
}

/** An image of the pack, centred on its node and fitted into a box where one is given. One that is missing draws nothing. */
export function picture(name: string, box?: Size): SceneNode {
  const node = new SceneNode(name);
  node.input = 'off';
  const image = dragonImage(name);
  if (!image) return node;
  const fit = box ? Math.min(box.width / image.width, box.height / image.height) : 1;
  const [width, height] = [image.width * fit, image.height * fit];
  node.draw.image(image, -width / 2, -height / 2, width, height);
  return node;
}

/** Shrinks a number into its box and centres it on x; `above` of its own pixels lie over y. */
export function centred(number: SceneNode, x: number, y: number, widest: number, above = number.height / 2): SceneNode {
  const fit = Math.min(1, widest / Math.max(1, number.width));
  number.input = 'off';
  return number.scale(fit).at(x - (number.width * fit) / 2, y - above * fit);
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
