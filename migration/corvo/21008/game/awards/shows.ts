/*
 * Draws the short-lived pictures of a win: coins, amounts, deaths and a bear's bomb. They all hang
 * on the layer that `ShowLayer` has put in `current`; the functions look it up at each call and
 * show nothing without it. Each picture destroys itself when its tween or clip is over, so callers
 * keep no hold of it. `rainCoins` does more than draw: it also tells the player to collect.
 */
import { Component, tween, UIOpacity } from '../../../../../hosted/engine';
import { addNode } from '../../../../../hosted/kit/nodes';
import { proxyOf } from '../../../../shared/mvc';
import { CORVO_SCOPE_ART } from '../../../../../v2/src/mirror-corvo/art';
import { clearOfAmounts, corvoBlowout, corvoCatchSound } from '../../../../../v2/src/mirror-corvo/catch-look';
import type { Point } from '../../../../../v2/src/records/geometry';
import { tableOf } from '../art/art';
import { addSpine, playOnce, playSpine } from '../art/spine';
import { playSound } from '../data/AudioProxy';
import { money } from '../data/ConfigProxy';
import { addNumber } from '../hud/numbers';
import type { PlayerComponent } from '../seats/PlayerComponent';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';

/**
 * The timings are in seconds and follow one another: burst, hang, flight. `scope` is how far coins
 * scatter up or down.
 */
interface CoinLevel {
  readonly count: number;
  readonly scope: number;
  readonly firstMoveTiming: number;
  readonly secondMoveTiming: number;
  readonly collectMoveTiming: number;
}

/** Each coin is a figure of its own. */
const MOST_COINS = 16;
const OTHERS = 130;
const JUMP = 100;
const SCORE = 'Score';
const SCORE_SIZE = { width: 110, height: 27 };

/** Everything that a win lets be seen lies on one layer. */
export class ShowLayer extends Component {
  static current: ShowLayer | undefined;

  override onLoad(): void {
    ShowLayer.current = this;
  }

  override onDestroy(): void {
    // A newer layer may have taken over already, and must not be cleared by the old one's end.
    if (ShowLayer.current === this) ShowLayer.current = undefined;
  }
}

/** Coins burst out of a place and fly to the player. */
export function rainCoins(from: Point, player: PlayerComponent, symbol: number): void {
  const layer = ShowLayer.current;
  const { coinLevel = 0 } = proxyOf(SymbolCenterProxy).getSymbolConfigByType(symbol) ?? {};
  const level = tableOf('coins')[coinLevel] as CoinLevel | undefined;
  // Without a layer or a level the player isn't told to collect either.
  if (!layer || !level) return;
  const { firstMoveTiming: burst, secondMoveTiming: hang, collectMoveTiming: flight, scope } = level;
  if (player.isUser) playSound(corvoCatchSound(coinLevel));
  const count = Math.min(MOST_COINS, level.count);
  for (let i = 0; i < count; i++) {
    const coin = addSpine(layer.node, 'coin', from);
    if (!player.isUser) coin.node.addComponent(UIOpacity).opacity = OTHERS;
    playSpine(coin, i % 2 ? 'coin_01' : 'coin_02', true);
    // Wider than high: a scope of 50 scatters up to 80 sideways and 50 up or down.
    const [x, y] = [from.x + spread(scope * 1.6), from.y + spread(scope)];
    tween(coin.node)
      .to(burst, { position: { x, y } }, { easing: 'quadOut' })
      .delay(hang + i * 0.015)
      .to(flight, { position: player.creditPlace }, { easing: 'quadIn' })
      .call(() => coin.node.destroy())
      .start();
  }
  // Once for the whole rain, when the first coin arrives. Each later one hangs 0.015 seconds
  // longer, so the last of 16 comes 0.225 seconds after it.
  layer.scheduleOnce(
    () => {
      // The player may have left while the coins flew.
      if (!player.isValid) return;
      player.collect();
      if (player.isUser) playSound(35);
    },
    burst + hang + flight,
  );
}

const spread = (scope: number) => (Math.random() * 2 - 1) * scope;

/** An amount over the place where it was won. */
export function showScore(at: Point, player: PlayerComponent, points: number): void {
  const layer = ShowLayer.current;
  if (!layer || points <= 0) return;
  const { ownNumber, peerNumber } = CORVO_SCOPE_ART.fonts;
  // Keeps an amount 90 away from the edges of the 960 by 540 pond: an x of 20 becomes 90, one of
  // 950 becomes 870.
  const within = (place: number, size: number) => Math.min(size - 90, Math.max(90, place));
  // Amounts still on show are found by their node's name, which is why the new one is named below.
  const shown = layer.node.children.flatMap(({ name, position }) => (name === SCORE ? [position] : []));
  const place = clearOfAmounts({ x: within(at.x, 960), y: within(at.y, 540) }, shown, SCORE_SIZE, 1);
  const label = addNumber(layer.node, player.isUser ? ownNumber : peerNumber, place, 300);
  label.string = money(points);
  const { node } = label;
  node.name = SCORE;
  node.setScale(0.2, 0.2);
  tween(node)
    .to(0.18, { scale: { x: 0.62, y: 0.62 } }, { easing: 'backOut' })
    .delay(0.8)
    .by(0.3, { position: { x: 0, y: 30 } })
    .call(() => node.destroy())
    .start();
}

export function showDeath(at: Point, symbol: number): void {
  const layer = ShowLayer.current;
  const { clip, scale } = corvoBlowout(symbol);
  if (layer) playOnce(layer.node, 'death', at, clip, { scale });
}

/** A bear's bomb jumps from one place to the next, each time in so many seconds. */
export function throwBear(from: Point, places: readonly Point[], seconds: number): void {
  const layer = ShowLayer.current;
  if (!layer) return;
  // The outer node travels in a straight line and the bomb inside it only goes up and down;
  // together they make the arc.
  const way = addNode(layer.node, 'Bear', from);
  const bomb = addSpine(way, 'bear');
  playSpine(bomb, 'bear_Bomb', true);
  const [flight, jumps] = [tween(way), tween(bomb.node)];
  // Both tweens get the same time for each place, such as 0.6 seconds along and 0.3 up plus 0.3
  // down, so the bomb is down whenever it reaches one.
  for (const { x, y } of places) {
    flight.to(seconds, { position: { x, y } });
    jumps
      .to(seconds / 2, { position: { x: 0, y: JUMP } }, { easing: 'quadOut' })
      .to(seconds / 2, { position: { x: 0, y: 0 } }, { easing: 'quadIn' });
  }
  jumps.start();
  // Takes the bomb with it, as its child.
  flight.call(() => way.destroy()).start();
}
