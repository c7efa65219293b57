/*
 * Gives a player the weapon that was won, Gauss or lightning. Each win opens a medal and prepares
 * an arming step, which runs at once where nothing can be shown flying, and otherwise when the
 * flight has reached the cannon. Arming sets the bet, the multiplier and the type of the cannon
 * together. A repeated Gauss grant arms nothing and only adds its shots and shows or sounds the
 * win.
 */
import { tween, type Node } from '../../../../../hosted/engine';
import { notify, proxyOf } from '../../../../shared/mvc';
import type { CorvoGaussNews, CorvoWager } from '../../../../../v2/src/mirror-corvo/room-state';
import type { Point } from '../../../../../v2/src/records/geometry';
import { addSpine, playOnce, playSpine } from '../art/spine';
import { showScore, ShowLayer } from '../awards/shows';
import { SideNotificationMediator } from '../hud/SideNotification';
import { AudioProxy, playSound } from '../data/AudioProxy';
import { FortType, GameEvent, type FortTypeValue } from '../data/types';
import type { PlayerComponent } from '../seats/PlayerComponent';

const GAUSS_FISH = 203;
const LIGHTNING_METER: Point = { x: 47.653, y: 350 };

/** A weapon's shots have the bet that it was won with. The authority may leave out what follows from the rest. */
function bindWager(
  player: PlayerComponent,
  { power, extraBetMode = 1, basisPower = power / extraBetMode }: CorvoWager,
  type: FortTypeValue,
): void {
  // Where `basisPower` is left out, a power of 300 in mode 3 gives a bet of 100. Without a mode
  // the divisor is 1, and the bet is the power itself.
  player.betGroupComponent.setOtherTotalBet(basisPower);
  player.setExtraBetMode(extraBetMode);
  player.fortComponent.setType(type);
  player.betGroupComponent.setType(type);
  // Sent last, because listeners run within this call and must find the new bet and type.
  notify(GameEvent.CONTROLS);
}

/** Something flies from where it was won to the cannon. */
function flyTo(player: PlayerComponent, node: Node, landed: () => void): void {
  player.nodeFlyingTowardsHere = node;
  const { x, y } = player.fortPlace;
  tween(node)
    .to(0.2, { scale: { x: 1.6, y: 1.6 } })
    .to(0.6, { position: { x, y }, scale: { x: 0.8, y: 0.8 } }, { easing: 'quadIn' })
    .call(() => {
      node.destroy();
      // The player may be gone after the 0.8 seconds of the flight; then nothing is armed.
      if (!player.isValid) return;
      player.nodeFlyingTowardsHere = null;
      landed();
    })
    .start();
}

/** The first grant opens a medal; more of them add shots. There is no medal where the first came before the player did. */
export function winGauss(
  player: PlayerComponent,
  wager: CorvoGaussNews,
  shots: number,
  points: number,
  from?: Point,
): void {
  // Counted before the branch, so first and later grants both add up, even while the first is
  // still flying: 30 and then 10 make 40.
  player.freeCount += shots;
  if (wager.triggerCount > 0) {
    if (!player.accMedalComponent) showScore(from ?? player.fortPlace, player, points);
    return playSound(34);
  }
  player.openAccMedal(GAUSS_FISH, points);
  const arm = () => {
    // Asked for again, as arming may come after the flight, when the layer can be gone or another
    // one.
    const layer = ShowLayer.current;
    if (layer) playOnce(layer.node, 'gaussFortChange', player.fortPlace, 'idle');
    bindWager(player, wager, FortType.GAUSS);
  };
  const layer = ShowLayer.current;
  if (!from || !layer) return arm();
  if (player.isUser) {
    playSound(27);
    notify(SideNotificationMediator.SHOW, GAUSS_FISH);
  }
  const ball = addSpine(layer.node, 'gaussBullet', from);
  playSpine(ball, 'bullet_04', true);
  flyTo(player, ball.node, arm);
}

export function winLightning(player: PlayerComponent, wager: CorvoWager): void {
  player.openAccMedal(204, 0);
  const arm = () => {
    bindWager(player, wager, FortType.LIGHTNING);
    // Goes on until `createBullet` fires the beam and stops it.
    if (player.isUser) proxyOf(AudioProxy).loop(24);
  };
  const layer = ShowLayer.current;
  // The pickup flies from the user's own meter, so the cannons of others are armed at once.
  if (!player.isUser || !layer) return arm();
  playSound(23);
  const pickup = addSpine(layer.node, 'lightningPickup', LIGHTNING_METER);
  playSpine(pickup, 'idle', true);
  flyTo(player, pickup.node, arm);
}
