import { Node, type NodeTouch } from '../../../../hosted/engine';

export interface Tap {
  /** Asked when the finger comes, and again when it goes. */
  allows?(): boolean;
  pressed?(): void;
  run(): void;
}

const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL } = Node.EventType;

/** Runs when one finger has come and gone on the node. What lies below hears nothing of it. Gives what ends it. */
export function onTap(node: Node, { allows = () => true, pressed, run }: Tap): () => void {
  let finger: number | undefined;
  const start = (touch: NodeTouch) => {
    touch.stop();
    if (finger === undefined && allows()) finger = touch.pointerId;
    pressed?.();
  };
  const end = (touch: NodeTouch) => {
    touch.stop();
    if (touch.pointerId !== finger) return;
    finger = undefined;
    if (touch.type === TOUCH_END && allows()) run();
  };
  const listeners = [
    [TOUCH_START, start],
    [TOUCH_END, end],
    [TOUCH_CANCEL, end],
  ] as const;
  for (const [type, listener] of listeners) node.on(type, listener);
  return () => {
    for (const [type, listener] of listeners) node.off(type, listener);
  };
}

/** Lets nothing through to what lies below. */
export function shield(node: Node): void {
  for (const type of [TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL]) node.on(type, (touch) => touch.stop());
}
