import type { SceneNode } from '../../../../../engine/index';
import type { MakeSprite } from '../../art/sprites';
import { fitted } from '../nodes';

/** Shows the picture of a word in the place of what a node of the panel draws itself. */
export function placeWord(target: SceneNode, make: MakeSprite, isLeft = false): SceneNode {
  target.draw.clear();
  return target.add(fitted(make(), target)).at(isLeft ? target.width / 2 : 0, 0);
}
