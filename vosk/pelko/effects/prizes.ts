/*
 * Shows a payout in the effects layer: coins that fly to the winner's seat, and the amount that
 * rises from where the fish was. Both dim what other players win to the same opacity, set on the
 * holder node.
 */
import { tween, UIOpacity } from '../../../hosted/engine';
import { CoinFlight } from '../../../hosted/kit/coin-flight';
import { addNode } from '../../../hosted/kit/nodes';
import type { Point } from '../../../v2/src/records/geometry';
import { clipOf } from '../art';
import { coinText } from '../../game/room/amounts';
import { PictureNumber } from '../hud/PictureNumber';
import type { Stage } from '../room/Stage';

/** Coins from a point of the screen to a seat. */
export interface Money extends Point {
  readonly isPlayer: boolean;
  readonly playerIndex: number;
}

export interface Digits extends Point {
  readonly showNumber: number;
  /** Another player's. */
  readonly isPeer?: boolean;
}

/**
 * The player's own catch sends twice as many coins as a peer's.
 */
const COINS = { own: 10, peer: 5 };
/** What others win is fainter: the player sees at once what is his. */
const PEER_OPACITY = 130;
const RISE = { by: 90, grows: 0.16, stays: 0.7, goes: 0.3 };

export function flyCoins({ effects }: Stage, { x, y, isPlayer }: Money, to: Point): void {
  const clip = clipOf('turningCoin');
  // Without the clip the coins are left out; the digits don't depend on it.
  if (!clip) return;
  const count = isPlayer ? COINS.own : COINS.peer;
  const coins = addNode(effects, 'coins');
  if (!isPlayer) coins.addComponent(UIOpacity).opacity = PEER_OPACITY;
  coins.addComponent(CoinFlight).begin({ clip, from: { x, y }, to, count });
}

/** What a fish pays jumps out of the sea. */
export function jumpDigits({ effects }: Stage, { showNumber, isPeer, x, y }: Digits): void {
  const holder = addNode(effects, 'amount', { x, y });
  if (isPeer) holder.addComponent(UIOpacity).opacity = PEER_OPACITY;
  const amount = new PictureNumber(holder, { x: 0, y: 0 }, 'prize', 420, 0.8);
  amount.text = `+${coinText(showNumber)}`;
  holder.setScale(0.2, 0.2);
  // Position is absolute here, so the rise is added to the starting `y`: an amount at 100 ends at
  // 190.
  tween(holder)
    .to(RISE.grows, { scale: { x: 1, y: 1 } }, { easing: 'backOut' })
    .to(RISE.stays, { position: { y: y + RISE.by } }, { easing: 'quadOut' })
    .start();
  // A second tween beside the first. Its delay equals the first one's length, 0.16 + 0.7, so the
  // fade starts when the rise ends and the holder goes after 1.16 seconds. If the times in `RISE`
  // change, both follow.
  tween(amount.opacity)
    .delay(RISE.grows + RISE.stays)
    .to(RISE.goes, { opacity: 0 })
    .call(() => holder.destroy())
    .start();
}
