/*
 * Shows that a seat has won coins. showPrize sends coins from the catch to the seat's balance and
 * then shows the amount in one of two ways: at the catch itself, or from BIG_RATE on as the great
 * coin, which starts after a delay. Each effect gets its own node from layerFor, which dims it if
 * the seat isn't the player's own, and sounds play for the own seat only. No balance is changed
 * here: amount and rate are shown as given.
 */
import { Label, tween, UIOpacity, type Node } from '../../../hosted/engine';
import type { Point } from '../../../v2/src/records/geometry';
import { coinText } from '../room/amounts';
import { addNode, addText, playMotion } from '../../../hosted/kit/nodes';
import { clipOf, nodeOf } from '../room/art-store';
import { playEffect } from '../room/AudioController';
import { model } from '../room/GameModel';
import { HEIGHT, Layers, turned, WIDTH } from '../room/Layers';
import { after } from '../room/TimerManager';
import { cannonAt } from '../shots/shot';
import { CoinFlight } from '../../../hosted/kit/coin-flight';

/** From this multiple on, a prize is celebrated. */
export const BIG_RATE = 20;
/** Of an amount, by the multiple. */
const SIZES = [
  [10, 1],
  [4, 0.8],
  [0, 0.62],
] as const;
const MOST_COINS = 20;
const EDGE = 200;
const PEER_OPACITY = 150;
const NUMBER_SECONDS = 1.4;
const BIG_SECONDS = 3.1;
/** A big win follows its coins. */
const BIG_AFTER = 0.9;
const COIN_FLIES_AFTER = 0.6;

export interface Prize {
  /** Where it was won, on the screen. */
  readonly at: Point;
  readonly seat: number;
  /** In coins. */
  readonly amount: number;
  /** As a multiple of the shot. */
  readonly rate: number;
}

/**
 * Keeps a place at least EDGE from both ends of a length: of 1000, 50 becomes 200 and 950 becomes
 * 800.
 */
const clamp = (value: number, length: number) => Math.min(length - EDGE, Math.max(EDGE, value));

/** Where a seat's balance is. */
function purseOf(seat: number): Point {
  // The turned place of the cannon only decides which of the four corners the coins fly to; its
  // exact coordinates aren't used.
  const { x, y } = turned(cannonAt(seat));
  return { x: x > WIDTH / 2 ? 1605 : 45, y: y > HEIGHT / 2 ? 1040 : 94 };
}

/** Coins fly from a caught fish to the seat of whoever has caught it. */
export function showPrize({ at, seat, amount, rate }: Prize): void {
  // Put as a negation so that NaN is turned away too, along with zero and amounts below it.
  if (!(amount > 0)) return;
  const isOwn = model.isOwn(seat);
  const from = { x: clamp(at.x, WIDTH), y: clamp(at.y, HEIGHT) };
  const clip = clipOf(isOwn ? 'goldCoin' : 'silverCoin');
  if (clip) {
    const node = layerFor(isOwn);
    // At least one coin and at most MOST_COINS, with fractions rounded up: a rate of 0.5 gives 1
    // coin, 2.3 gives 3 and 50 gives 20.
    const count = Math.ceil(Math.min(MOST_COINS, Math.max(1, rate)));
    node.addComponent(CoinFlight).begin({ clip, from, to: purseOf(seat), count });
  }
  if (isOwn) {
    playEffect('coinJump');
    after(COIN_FLIES_AFTER, () => playEffect('coinFly'));
  }
  // The amount appears only once, either in the great coin or at the catch. SIZES is searched from
  // its highest limit down, so a rate of 12 gives size 1, 5 gives 0.8 and 2 gives 0.62. The rate
  // must not be below 0, as no row would match it.
  if (rate >= BIG_RATE) after(BIG_AFTER, () => showBigWin(seat, amount));
  else showAmount(from, amount, isOwn, SIZES.find(([least]) => rate >= least)![1]);
}

/**
 * A new node for each call, so that showAmount and showBigWin can destroy theirs whole without
 * touching another prize that is still on the screen.
 */
function layerFor(isOwn: boolean): Node {
  const node = addNode(Layers.getInstance().coins, 'prize');
  if (!isOwn) node.addComponent(UIOpacity).opacity = PEER_OPACITY;
  return node;
}

function showAmount(at: Point, amount: number, isOwn: boolean, size: number): void {
  const layer = layerFor(isOwn);
  const text = `+${coinText(amount)}`;
  const number = nodeOf(isOwn ? 'goldNumber' : 'silverNumber');
  if (number) {
    layer.addChild(number);
    number.setPosition(at.x, at.y);
    number.setScale(size, size);
    setText(number, text);
    // If playMotion gives no length, the fixed time stands in; with 0 seconds the number would
    // vanish at once.
    const seconds = playMotion(number, 'gold_num') || NUMBER_SECONDS;
    return after(seconds, () => layer.destroy());
  }
  const color = isOwn ? '#ffe278' : '#e3e8ef';
  const { node } = addText(layer, 'amount', text, at, { size: 56 * size, color, outline: 4 });
  tween(node)
    .to(NUMBER_SECONDS, { position: { y: at.y + 90 } }, { easing: 'quadOut' })
    .call(() => layer.destroy())
    .start();
}

/** The great coin of a large prize, before the cannon that has won it. */
export function showBigWin(seat: number, amount: number): void {
  if (!(amount > 0)) return;
  const isOwn = model.isOwn(seat);
  const cannon = turned(cannonAt(seat));
  const at = { x: cannon.x, y: cannon.y > HEIGHT / 2 ? 720 : 360 };
  const layer = layerFor(isOwn);
  const coin = nodeOf('bigCoin') ?? addNode(layer, 'big');
  // A coin from nodeOf still has to be hung in the layer, while the one made by addNode is there
  // already.
  if (coin.parent !== layer) layer.addChild(coin);
  coin.setPosition(at.x, at.y);
  const text = coin.getComponentInChildren(Label) ?? addText(coin, 'Label', '', undefined, BIG_TEXT);
  playMotion(coin, 'bigcoin');
  countUp(text, amount);
  if (isOwn) playEffect('bigWin');
  after(BIG_SECONDS, () => layer.destroy());
}

const BIG_TEXT = { size: 90, color: '#ffe278', outline: 6 };

/** The amount runs up to its end. */
function countUp(label: Label, amount: number): void {
  // The tween runs on this plain object and not on the label, which may be destroyed before the
  // end; hence the isValid check in show.
  const count = { share: 0 };
  const show = () => {
    // On the way the amount is cut to tenths: a share of 0.333 of 250 shows 83.2. At the end the
    // amount itself is taken, so that smaller decimals aren't lost.
    const shown = count.share < 1 ? Math.floor(amount * count.share * 10) / 10 : amount;
    if (label.isValid) label.string = `+${coinText(shown)}`;
  };
  show();
  tween(count).to(1, { share: 1 }, { easing: 'quadOut', onUpdate: show }).start();
}

function setText(node: Node, text: string): void {
  const label = node.getComponentInChildren(Label);
  if (label) label.string = text;
}
