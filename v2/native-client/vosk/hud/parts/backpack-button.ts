/*
 * Puts together one button out of a pressable plate, an icon and a title picture. The two pictures
 * are children of the button's node, so a caller that moves the node moves everything.
 */
import type { SceneNode } from '../../../../../engine/index';
import { PictureButton, type Faces } from '../../../kit/controls/PictureButton';
import { around, picture, type Size, type Spot } from '../../../kit/controls/pictures';
import type { FrameArt } from '../../../kit/picture/frame-art';

interface BackpackFaces {
  readonly plate: Faces;
  readonly icon: FrameArt;
  readonly title: FrameArt;
}

interface BackpackPlan {
  readonly at: Spot;
  readonly iconY: number;
  readonly titleY: number;
  /** Where it takes presses. */
  readonly touch: Size;
}

/** The button that opens the backpack: an icon on a plate, with its name below. */
export function addBackpackButton(
  parent: SceneNode,
  { plate, icon, title }: BackpackFaces,
  { at, iconY, titleY, touch }: BackpackPlan,
  press: (() => void) | undefined,
): PictureButton {
  const button = new PictureButton(parent, {
    caption: '背包',
    at,
    size: [118, 118],
    offset: [0, iconY],
    faces: plate,
    area: around(touch),
    press,
  });
  picture(button.node, icon, [79, 79], 0, iconY);
  picture(button.node, title, [114, 33], 0, titleY);
  return button;
}
