/*
 * Plays a burst where a fish was caught while a ball flies to the cannon of a seat, then removes
 * both and calls landed. Without art it still waits and calls landed.
 */
import { tween } from '../../../hosted/engine';
import type { Point } from '../../../v2/src/records/geometry';
import { addNode, playMotion } from '../../../hosted/kit/nodes';
import { nodeOf } from '../room/art-store';
import { Layers, turned } from '../room/Layers';
import { after } from '../room/TimerManager';
import { cannonAt } from '../shots/shot';

const SECONDS = 0.7;

/** An envelope bursts out of a fish and flies to the cannon that has caught it. */
export function flyEnvelope(from: Point, seat: number, landed: () => void = () => {}): void {
  const { coins } = Layers.getInstance();
  const layer = addNode(coins, 'envelope', turned(from));
  const [burst, ball] = [nodeOf('envelopeBurst'), nodeOf('envelopeBall')];
  for (const node of [burst, ball]) {
    if (!node) continue;
    layer.addChild(node);
    node.setPosition(0, 0);
  }
  if (burst) playMotion(burst, 'RedEnvelope_Explode');
  if (ball) {
    playMotion(ball, 'RedEnvelope_FlyBall');
    const to = turned(cannonAt(seat));
    // The ball moves inside the layer, so its goal is relative: with the layer at x 500 and the
    // cannon at 960, it moves to 460.
    tween(ball)
      .to(SECONDS, { position: { x: to.x - layer.position.x, y: to.y - layer.position.y } }, { easing: 'quadIn' })
      .start();
  }
  after(SECONDS, () => {
    layer.destroy();
    landed();
  });
}
