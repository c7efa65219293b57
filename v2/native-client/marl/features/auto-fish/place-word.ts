import { SceneNode } from '../../../../../engine/index';
import type { MakeSprite } from '../../art/sprites';
import { fitted } from '../nodes';

/** Shows the picture of a word in the place of what a node of the panel draws itself, where the game has one. */
export function placeWord(target: SceneNode, make: MakeSprite | undefined, isLeft = false): SceneNode {
  if (!make) return target.add(new SceneNode('word'));
  target.draw.clear();
  return target.add(fitted(make(), target)).at(isLeft ? target.width / 2 : 0, 0);
}
