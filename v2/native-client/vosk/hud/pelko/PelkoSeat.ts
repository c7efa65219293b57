/*
 * Shows one seat either as taken, with balance, name and shot cost, or as free, with a waiting
 * sign. All nodes are made once and start hidden; each call of show then works out from the
 * cannon's place which corner the seat belongs to and moves everything there. The bar's parts are
 * placed from the screen edge, while the sign and the cost box stand in the parent's space.
 */
import { SceneNode, type Label, type Point } from '../../../../../engine/index';
import { FrameDigits } from '../../../kit/controls/FrameDigits';
import { picture } from '../../../kit/controls/pictures';
import type { SeatView } from '../parts/seat-views';
import { centredText } from '../../../kit/controls/texts';
import { STAGE } from '../room-controls';
import type { VoskPelkoHudArt } from './hud-art';
import { groupAmount } from '../../../kit/picture/amount-text';

/** Where a cannon stands whose place isn't known. */
const usualPlace = (seat: number): Point => ({ x: seat % 2 ? 1404 : 516, y: seat < 2 ? 996 : 128 });

const BELOW_NAME = 32;
/** A cannon that stands lower hides what lies in the bar. */
const LOWEST_CLEAR = 957;
/** From the bar's middle to the strip along the edge. */
const ON_STRIP = 42;

/** A player's bar at the edge, and the cost box on his cannon; a sign where the seat is free. */
export class PelkoSeat {
  private readonly wait: SceneNode;
  private readonly bar: SceneNode;
  private readonly ground: SceneNode;
  private readonly balanceBox: SceneNode;
  private readonly coin: SceneNode;
  private readonly balance: FrameDigits;
  private readonly nameBox: SceneNode;
  private readonly name: Label;
  private readonly costBox: SceneNode;
  private readonly cost: FrameDigits;

  constructor(
    parent: SceneNode,
    art: VoskPelkoHudArt,
    private readonly seat: number,
  ) {
    this.wait = picture(parent, art.wait, [303, 132]);
    this.bar = parent.add(new SceneNode());
    this.ground = picture(this.bar, art.playerBar, [724, 64]);
    this.balanceBox = picture(this.bar, art.scoreBox, [300, 40]);
    this.coin = picture(this.bar, art.coin, [49, 49]);
    this.balance = new FrameDigits(this.bar, art.balanceDigits, { width: 238, scale: 0.8, color: '#ffde49' });
    this.nameBox = picture(this.bar, art.scoreBox, [366, 40]);
    this.name = centredText(this.nameBox, '', [346, 38], 0, 0, { size: 28, overflow: 'hidden' });
    this.costBox = picture(parent, art.cannonScore, [129, 81]);
    this.cost = new FrameDigits(this.costBox, art.cannonDigits, {
      at: [0, 2],
      width: 100,
      scale: 1,
      color: '#54e0ff',
    });
    this.wait.visible = this.bar.visible = this.costBox.visible = false;
  }

  /**
   * Hides only the text, not its box. The choice outlasts later calls of show, which change the
   * text but not its visibility.
   */
  showName(isShown: boolean): void {
    this.name.visible = isShown;
  }

  show({ row, cannon, cost }: SeatView): void {
    const { wait, bar, costBox } = this;
    const { x, y: height } = cannon ?? usualPlace(this.seat);
    // Cannon heights count from the bottom, node positions from the top. On a stage 1080 high, a
    // height of 996 becomes 84, which is in the upper half.
    const y = STAGE.height - height;
    const isRight = x > STAGE.width / 2;
    const isTop = y < STAGE.height / 2;
    wait.at(isRight ? 1402 : 521, isTop ? 90 : 950).visible = !row;
    bar.visible = costBox.visible = !!row;
    // A free seat keeps its old texts and positions; they are hidden and get replaced when someone
    // sits down.
    if (!row) return;
    const edge = isRight ? STAGE.width : 0;
    // One set of distances serves both sides: the coin is 34 from the left edge or, with the sign
    // turned, 34 from the right. The ground picture is mirrored in the same way.
    const inwards = isRight ? -1 : 1;
    bar.at(edge, isTop ? 55 : 1018);
    this.ground.at(362 * inwards, 0).scaleX = inwards;
    this.balanceBox.at(164 * inwards, -2);
    this.coin.at(34 * inwards, -2);
    this.balance.at(182 * inwards, -2);
    this.balance.show(groupAmount(row.balance));
    // The bar's origin is at the edge, so the cannon's x has to be made relative to it. On a stage
    // 1920 wide, a cannon at 1404 on the right gives -516, which puts the name in line with the
    // cannon.
    this.nameBox.at(x - edge, y > LOWEST_CLEAR ? ON_STRIP : -2);
    this.name.text = row.displayName;
    // At the top the cost makes room for the name.
    costBox.at(x, isTop ? y + BELOW_NAME : y);
    this.cost.show(cost);
  }
}
