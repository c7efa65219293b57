import { tween } from '../../../hosted/engine';
import type { Fish } from './Fish';

const SECONDS = 1.5;
const FAR = 2300;

/** The fish hurries out of the sea, straight on. */
export function flee(fish: Fish, gone: () => void): void {
  fish.closeFishCollider();
  fish.setFreezeStopMove();
  const { x, y } = fish.node.position;
  const { ahead } = fish;
  tween(fish.node)
    .to(SECONDS, { position: { x: x + FAR * ahead.x, y: y + FAR * ahead.y } }, { easing: 'quadIn' })
    .call(gone)
    .start();
}
