import { SceneNode } from '../../../../../engine/index';
import type { Spot } from '../../../kit/controls/pictures';
import { drawArt, type FrameArt } from '../../../kit/picture/frame-art';
import type { CorvoPond } from '../CorvoPond';
import { HudButton } from './HudButton';
import { PaintedNumber } from './PaintedNumber';

interface PlateRow {
  readonly credit: Spot;
  readonly bet: Spot;
  readonly wait: Spot;
  readonly free: Spot;
  /** Of the count on the plate of free shots. */
  readonly digits: number;
}

/** Places 0 and 1 lie at the bottom, 2 and 3 at the top. */
// prettier-ignore
const corvoHudSeatPositions: readonly PlateRow[] = [
  { credit: [112, 514], bet: [286.611, 516], wait: [292.626, 500.23], free: [120.901, 458], digits: 11.431 },
  { credit: [862, 515], bet: [676.37, 516],  wait: [675.072, 500.23], free: [835.749, 458], digits: -12.799 },
  { credit: [112, 36],  bet: [286.548, 24],  wait: [293.726, 41.587], free: [120.901, 84],  digits: 11.526 },
  { credit: [862, 36],  bet: [675.975, 24],  wait: [674.601, 42.782], free: [835.749, 84],  digits: -15.887 },
];

/** An empty seat's sign breathes. */
const PULSE = { ms: 2500, fallMs: 1000, lowest: 120 / 255 };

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
    const { credit, bet, wait, free, digits } = corvoHudSeatPositions[place]!;
    this.waiting = framed(layers.hud, hud.waiting, wait);
    this.credit = layers.hud.add(new SceneNode('credit')).at(...credit);
    this.balance = new PaintedNumber(this.credit, hud.fonts.numbers, 135, [11.868, 2.381]);
    this.bet = framed(layers.hud, hud.bet, bet);
    this.wager = new PaintedNumber(this.bet, hud.fonts.numbers, 62, [0, 0.788]);
    this.steps = [
      new HudButton(this.bet, '减少押注', [hud.minus, hud.minusPressed, hud.minusDisabled], [-52, 0], () => step(-1)),
      new HudButton(this.bet, '增加押注', [hud.plus, hud.plusPressed, hud.plusDisabled], [52, 0], () => step(1)),
    ];
    this.free = framed(layers.hud, free[0] < 480 ? hud.gauss.left : hud.gauss.right, free);
    this.freeCount = new PaintedNumber(this.free, hud.fonts.gaussCount, 90, [digits, -8.143]);
    this.freeCount.node.scale(0.6);
  }

  paint({ isTaken, isOwn, canBet = false, freeShots }: PlateState, now: number): void {
    this.waiting.visible = !isTaken;
    this.credit.visible = this.bet.visible = isTaken;
    for (const button of this.steps) {
      button.node.visible = isOwn;
      button.enable(canBet);
    }
    this.free.visible = freeShots !== undefined;
    if (freeShots !== undefined) this.freeCount.show(String(freeShots));
    const phase = now % PULSE.ms;
    const fall = phase <= PULSE.fallMs ? phase / PULSE.fallMs : (PULSE.ms - phase) / (PULSE.ms - PULSE.fallMs);
    this.waiting.alpha = 1 - (1 - PULSE.lowest) * fall;
  }
}
