import { onTouch } from '../../page/engine/cc';
import type { Node } from '../../page/engine/members';

export interface Tap {
  /** Asked when the finger comes, and again when it goes. */
  allows?(): boolean;
  pressed?(): void;
  run(): void;
}

/** Runs when one finger has come and gone on the node. What lies below hears nothing of it. Gives what ends it. */
export function onTap(node: Node, { allows = () => true, pressed, run }: Tap): () => void {
  let finger: number | undefined;
  return onTouch(node, ({ type, pointerId }) => {
    if (type === 'start') {
      if (finger === undefined && allows()) finger = pointerId;
      pressed?.();
    } else if (type !== 'move' && pointerId === finger) {
      finger = undefined;
      if (type === 'end' && allows()) run();
    }
  });
}

/** Lets nothing through to what lies below. */
export const shield = (node: Node): void => void onTouch(node, () => {});
