import { tween, UIOpacity } from '../../../hosted/engine';
import { Layers } from '../room/Layers';
import type { Fish } from './Fish';

const POP_SECONDS = 0.35;
const TURN_SECONDS = 0.33;

/** The fish is gone at once; its picture swells and fades. */
export function sayFarewell({ node }: Fish): void {
  const picture = node.children.at(-1);
  if (!picture) return;
  const ghost = node.copyAlone();
  Layers.getInstance().strikes.addChild(ghost);
  ghost.addChild(picture);
  const opacity = ghost.addComponent(UIOpacity);
  tween(ghost)
    .to(POP_SECONDS, { scale: { x: 1.35, y: 1.35 } }, { easing: 'quadOut' })
    .start();
  tween(opacity)
    .to(POP_SECONDS, { opacity: 0 })
    .call(() => ghost.destroy())
    .start();
}

/** A large fish turns round and round, larger and larger, until it is taken away. */
export function spinAway({ node }: Fish, seconds: number): void {
  const rounds = Math.ceil(seconds / TURN_SECONDS);
  tween(node).by(TURN_SECONDS, { angle: 180 }).repeat(rounds).start();
  tween(node)
    .to(seconds * 0.25, { scale: { x: 1.3, y: 1.3 } }, { easing: 'backOut' })
    .to(seconds * 0.75, { scale: { x: 0.6, y: 0.6 } }, { easing: 'quadIn' })
    .start();
}
