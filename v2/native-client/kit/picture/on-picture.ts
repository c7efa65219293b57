import { lacksPicture, type Point, type SceneNode } from '../../../../engine/index';

const MIDDLE: Point = { x: 0, y: 0 };

/**
 * For texts on a picture that may still be on its way: they would stand bare on the sea, or tell what it is to cover. Ask in
 * each frame, when the picture has been drawn. `at` is a point of the picture, in the space of its node.
 */
export function showOnPicture(texts: readonly SceneNode[], picture: SceneNode, at = MIDDLE): void {
  const isBare = lacksPicture(picture, at);
  for (const text of texts) text.visible = !isBare;
}
