/*
 * Draws one seat's place on the HUD: a sign while nobody sits there, and credit, bet and free
 * shots once somebody does. The constructor hangs all nodes once, at positions looked up by the
 * seat's index, and paint() then only switches what is visible, enables the bet buttons and fades
 * the sign by the clock. It leaves balance and wager alone, so their texts have to be shown by
 * whoever holds the plate.
 */
import { SceneNode } from '../../../../../engine/index';
import { CORVO_PLANE } from '../../../../src/mirror-corvo/geometry';
import { CORVO_SEAT_PLATES } from '../../../../src/mirror-corvo/seat-plates';
import type { Point } from '../../../../src/records/geometry';
import type { Spot } from '../../../kit/controls/pictures';
import { drawArt, type FrameArt } from '../../../kit/picture/frame-art';
import { TEXTS } from '../../texts';
import type { CorvoPond } from '../CorvoPond';
import { HudButton } from './HudButton';
import { PaintedNumber } from './PaintedNumber';

/** An empty seat's sign breathes. */
const PULSE = { ms: 2500, fallMs: 1000, lowest: 120 / 255 };

/** The plane's y runs up. */
const spot = ({ x, y }: Point): Spot => [x, CORVO_PLANE.height - y];

/**
 * Gives the art a node of its own, so that it can be hidden or faded together with whatever hangs
 * on it.
 */
export const framed = (parent: SceneNode, art: FrameArt, [x, y]: Spot = [0, 0]): SceneNode => {
  const node = parent.add(new SceneNode()).at(x, y);
  drawArt(node, art);
  return node;
};

export interface PlateState {
  readonly isTaken: boolean;
  /** Whose bet can be changed has buttons for it. */
  readonly canBet?: boolean;
  readonly isOwn: boolean;
  /** Nothing without the gauss cannon. */
  readonly freeShots: number | undefined;
}

/** One of the four places at the edges: what its player has and bets, or that it is free. */
export class SeatPlate {
  /** The seat's own skeleton goes below the balance. */
  readonly credit: SceneNode;
  readonly balance: PaintedNumber;
  readonly wager: PaintedNumber;
  private readonly bet: SceneNode;
  private readonly waiting: SceneNode;
  private readonly free: SceneNode;
  private readonly freeCount: PaintedNumber;
  private readonly steps: readonly HudButton[];

  constructor({ art, layers }: CorvoPond, place: number, step: (by: 1 | -1) => void) {
    const { hud } = art;
    // The place has to be an index of the table; for another one the destructuring throws.
    const { credit, bet, wait, free, digits } = CORVO_SEAT_PLATES[place]!;
    this.waiting = framed(layers.hud, hud.waiting, spot(wait));
    this.credit = layers.hud.add(new SceneNode('credit')).at(...spot(credit));
    this.balance = new PaintedNumber(this.credit, hud.fonts.numbers, 135, [11.868, 2.381]);
    this.bet = framed(layers.hud, hud.bet, spot(bet));
    this.wager = new PaintedNumber(this.bet, hud.fonts.numbers, 62, [0, 0.788]);
    const { lessBet, moreBet } = TEXTS.controls;
    this.steps = [
      new HudButton(this.bet, lessBet, [hud.minus, hud.minusPressed, hud.minusDisabled], [-52, 0], () => step(-1)),
      new HudButton(this.bet, moreBet, [hud.plus, hud.plusPressed, hud.plusDisabled], [52, 0], () => step(1)),
    ];
    // Medals hang here, too: what they have brought lies over it.
    this.free = framed(layers.effects, free.x < 480 ? hud.gauss.left : hud.gauss.right, spot(free));
    this.freeCount = new PaintedNumber(this.free, hud.fonts.gaussCount, 90, [digits, -8.143]);
    this.freeCount.node.scale(0.6);
  }

  paint({ isTaken, isOwn, canBet = false, freeShots }: PlateState, now: number): void {
    this.waiting.visible = !isTaken;
    this.credit.visible = this.bet.visible = isTaken;
    for (const button of this.steps) {
      // Other seats show their bet without buttons. On the own plate the buttons stay and are only
      // disabled while the bet can't be changed.
      button.node.visible = isOwn;
      button.enable(canBet);
    }
    this.free.visible = freeShots !== undefined;
    // 0 is still shown as a count; only undefined hides it.
    if (freeShots !== undefined) this.freeCount.show(String(freeShots));
    const phase = now % PULSE.ms;
    // Falls from 0 to 1 in the first 1000 ms and takes 1500 ms back. At phase 500 and again at
    // 1750 it is 0.5, which makes the alpha about 0.74; at 1000 the alpha is lowest, about 0.47.
    const fall = phase <= PULSE.fallMs ? phase / PULSE.fallMs : (PULSE.ms - phase) / (PULSE.ms - PULSE.fallMs);
    this.waiting.alpha = 1 - (1 - PULSE.lowest) * fall;
  }
}
