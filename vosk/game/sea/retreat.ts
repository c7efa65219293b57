import { tween } from '../../../hosted/engine';
import type { Fish } from './Fish';

const SECONDS = 1.5;
const FAR = 2300;

/** The fish hurries out of the sea the way it came. */
export function flee(fish: Fish, gone: () => void): void {
  fish.closeFishCollider();
  fish.setFreezeStopMove();
  const { x, y } = fish.node.position;
  const side = x < 960 ? -1 : 1;
  tween(fish.node)
    .to(SECONDS, { position: { x: x + side * FAR, y } }, { easing: 'quadIn' })
    .call(gone)
    .start();
}
