import type { Node } from '../node/node';
import { Animation } from './animation';

/** A node that goes where a bone goes. */
interface Socket {
  /** From the animated node to the bone. */
  readonly path: string;
  readonly target: Node | null;
}

/** Plays clips that move bones, and takes what the model carries along. */
export class SkeletalAnimation extends Animation {
  sockets: Socket[] = [];

  override advance(seconds: number): void {
    super.advance(seconds);
    for (const { path, target } of this.sockets) {
      const bone = target && this.node.getChildByPath(path);
      if (!bone) continue;
      target.setWorldPosition(bone.worldPosition);
      target.setWorldRotation(bone.worldRotation);
      target.setWorldScale(bone.worldScale);
    }
  }
}
