/*
 * Draws the dragon's warning and the signs and scroll after its capture, all on the stage's
 * message layer. Each one is a holder node that tweens bring in and `fadeAway` removes, so nothing
 * has to be cleaned up by the caller. `showDragonKill` leads on to `showResult` by way of the
 * `later` that it is given.
 */
import { tween, UIOpacity, type Node } from '../../../hosted/engine';
import { addNode, addText } from '../../../hosted/kit/nodes';
import { maskedName } from '../../../v2/client/vosk/masked-name';
import { addArt } from '../art';
import { coinText } from '../../game/room/amounts';
import { PictureNumber } from '../hud/PictureNumber';
import { play } from '../room/sounds';
import type { Stage } from '../room/Stage';

type Later = (seconds: number, work: () => void) => void;

/**
 * Gives the node an opacity component of its own and destroys the node `after` + 0.3 seconds from
 * now.
 */
const fadeAway = (node: Node, after: number) =>
  tween(node.addComponent(UIOpacity))
    .delay(after)
    .to(0.3, { opacity: 0 })
    .call(() => node.destroy())
    .start();

/** The golden dragon is on its way. */
export function showDragonWarning({ messages }: Stage): void {
  play('dragonRoar');
  const banner = addNode(messages, 'dragon');
  // Side 1 puts the band at x = -405, side -1 puts it at 405 with a negative scale, so the right
  // half mirrors the left.
  for (const side of [1, -1]) {
    const half = addArt(banner, 'warningBand', { x: -side * 405, y: 0 });
    half.setScale(side * 2, 2);
  }
  const words = addArt(banner, 'word.bossComing');
  banner.setScale(0.2, 0.2);
  tween(banner)
    .to(0.2, { scale: { x: 1.1, y: 1.1 } }, { easing: 'quadOut' })
    .to(0.2, { scale: { x: 0.95, y: 0.95 } })
    .start();
  tween(words)
    .to(0.2, { scale: { x: 1.08, y: 1.08 } })
    .to(0.2, { scale: { x: 1, y: 1 } })
    .repeat(5)
    .start();
  fadeAway(banner, 2.2);
}

/** Seconds until it is told what the dragon has paid. */
export const RESULT_AFTER = 3;

/** The dragon is caught: four great signs, and then who has won how much. */
export function showDragonKill(stage: Stage, name: string, amount: number, later: Later): void {
  play('dragonKilled');
  const banner = addNode(stage.messages, 'killed');
  addArt(banner, 'killBrush');
  // Each sign starts 0.08 seconds after the one before: the fourth begins at 0.24 and has settled
  // at 0.74. The keys count from 1, hence `i + 1`.
  for (const [i, x] of [-345, -115, 115, 345].entries()) {
    const sign = addArt(banner, `word.killed${i + 1}`, { x, y: 0 });
    sign.setScale(0, 0);
    tween(sign)
      .delay(i * 0.08)
      .to(0.2, { scale: { x: 2.4, y: 2.4 } })
      .to(0.3, { scale: { x: 1, y: 1 } }, { easing: 'backOut' })
      .start();
  }
  fadeAway(banner, 2.4);
  // The signs are gone after 2.7 seconds, so the scroll at 3 doesn't cover them.
  later(RESULT_AFTER, () => showResult(stage, name, amount));
}

function showResult({ messages }: Stage, name: string, amount: number): void {
  play('coinsDrop');
  const scroll = addNode(messages, 'result');
  const reel = addArt(scroll, 'scroll');
  // Begins almost rolled up. The rods start in the middle and run outwards with the same time and
  // easing as the reel, so that they stay at its edges.
  reel.setScale(0.05, 1);
  tween(reel)
    .to(0.5, { scale: { x: 1 } }, { easing: 'backOut' })
    .start();
  for (const side of [-1, 1]) {
    const rod = addArt(scroll, 'scrollRod');
    tween(rod)
      .to(0.5, { position: { x: side * 470 } }, { easing: 'backOut' })
      .start();
  }
  const content = addNode(scroll, 'content');
  addArt(content, 'word.congratulate', { x: -300, y: 60 });
  addArt(content, 'word.get', { x: -300, y: -50 });
  addText(content, 'name', maskedName(name), { x: 100, y: 60 }, { size: 50, color: '#3a1400' });
  new PictureNumber(content, { x: 100, y: -50 }, 'prize', 500, 0.7).text = coinText(amount);
  // On `content` and not on `scroll`, whose opacity belongs to `fadeAway`. The text stays hidden
  // for the 0.5 seconds in which the reel opens.
  const clear = content.addComponent(UIOpacity);
  clear.opacity = 0;
  tween(clear).delay(0.5).to(0.2, { opacity: 255 }).start();
  fadeAway(scroll, 3.4);
}
