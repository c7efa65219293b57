import { SceneNode } from '../../../engine/index';
import type { Node } from './node';

/** What the stage shows of a node. Pictures of its own may lie below the children's. */
export class NodeView extends SceneNode {
  /** How many views at the bottom are no children. */
  under = 0;

  constructor(readonly owner: Node | undefined) {
    super();
  }

  /** Puts a picture below all children. */
  addUnder<T extends SceneNode>(picture: T): T {
    this.add(picture, this.under);
    this.under++;
    return picture;
  }

  removeUnder(picture: SceneNode): void {
    if (picture.parent !== this) return;
    picture.detach();
    this.under--;
  }
}
