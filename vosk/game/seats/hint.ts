/*
 * Puts a bouncing sign above the player's own cannon. It fades and destroys itself, so the caller
 * has nothing to take away.
 */
import { tween, UIOpacity } from '../../../hosted/engine';
import { model } from '../room/GameModel';
import { Layers, turned } from '../room/Layers';
import { addNode, addText } from '../../../hosted/kit/nodes';
import { addArt } from '../room/art-store';
import { cannonAt } from '../shots/shot';
import { TEXTS } from '../texts';

const UP = 300;
const BOUNCES = 6;

/** Shows the player which cannon is his, for some seconds. */
export function hintOwnSeat(): void {
  const { x, y } = turned(cannonAt(model.customSeatID));
  const at = { x, y: y + UP };
  // Prizes fly over it.
  const hint = addNode(Layers.getInstance().seats, 'here', at);
  addArt(hint, 'here', { x: 0, y: -40 });
  addText(hint, 'text', TEXTS.ownSeat, { x: 0, y: 40 }, { size: 44, color: '#ffe278', outline: 4 });
  tween(hint)
    .to(0.4, { position: { y: at.y - 30 } }, { easing: 'sineInOut' })
    .to(0.4, { position: { y: at.y } }, { easing: 'sineInOut' })
    .repeat(BOUNCES)
    .start();
  // Waits for the bounces, each 0.4 down and 0.4 up: 6 * 0.8 = 4.8 seconds, then 0.4 to fade, 5.2
  // in all. The 0.8 has to change along with the steps above.
  tween(hint.addComponent(UIOpacity))
    .delay(BOUNCES * 0.8)
    .to(0.4, { opacity: 0 })
    .call(() => hint.destroy())
    .start();
}
