/*
 * Sends a fish out of the sea. Its collider is closed and its own swimming stopped first, so that
 * nothing else moves the node while the tween does. The way out depends on where it is and where
 * it looks, and `gone` is called once the motion is over.
 */
import { tween, type Node } from '../../../hosted/engine';
import { wayOut } from '../../../v2/src/presentation/way-out';
import type { Point } from '../../../v2/src/records/geometry';
import { POND } from '../../../v2/src/vosk/lightning-motion';
import type { Fish } from './Fish';

const SECONDS = 1.5;
const FAR = 2300;

/** The fish hurries out of the sea. */
export function flee(fish: Fish, gone: () => void): void {
  fish.closeFishCollider();
  fish.setFreezeStopMove();
  hurryOut(fish.node, fish.ahead, gone);
}

/** `ahead`: a step of length 1 to where it looks. */
export function hurryOut(node: Node, ahead: Point, gone: () => void): void {
  const { x, y } = node.position;
  const way = wayOut({ x: 0, y: 0, ...POND }, { x, y }, ahead);
  tween(node)
    .to(SECONDS, { position: { x: x + FAR * way.x, y: y + FAR * way.y } }, { easing: 'quadIn' })
    .call(gone)
    .start();
}
