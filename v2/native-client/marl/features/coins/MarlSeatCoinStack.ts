import { SceneNode, type Rect } from '../../../../../engine/index';
import { STACK_DIGITS, STACKED_COINS } from '../../../../src/mirror-marl/art/coins';
import { coins } from '../../../../src/numeric/money';
import { isInteger } from '../../../../src/primitives';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MakeSprite } from '../../art/sprites';
import { isPaid } from '../amounts';
import { ramp, share } from '../motion';
import { fitted } from '../nodes';
import type { CoinStyle } from './coin-style';

const SHRUNK = 0.65;
const COIN = { width: 56, height: 33 };
const MOST_COINS = 20;
const MOST_STACKS = 3;
const BETWEEN_STACKS = 60;
const STEP_MS = 500;
const BETWEEN_STEPS_MS = 1500;
const FADE_MS = 1000;
/** Between the foot of the row and what lies below it, and between its first amount and the buttons at its side. */
const GAP = { below: 16, beside: 32 };

interface Stack {
  readonly node: SceneNode;
  readonly index: number;
  retiredAt?: ServerMs;
}

/** What stands beside the row, in the corner that it grows from. */
export interface StackCorner {
  readonly isRight: boolean;
  /** How far buttons reach into the safe area from that side. */
  readonly buttons: number;
  /** The upper edge of the player's purse and cannon. */
  readonly floor: number;
}

export async function prepareMarlSeatCoinStack(
  art: MarlVexaArt,
  inset: CoinStyle['stack'],
): Promise<(hud: SceneNode) => MarlSeatCoinStack> {
  const [coin, digits] = await Promise.all([
    art.prepareSprite(STACKED_COINS[art.sourceId]),
    art.prepareLabelAtlas(STACK_DIGITS),
  ]);
  return (hud) => new MarlSeatCoinStack(hud, inset, coin, digits);
}

/** The player's last wins beside his seat: a stack for each, as high as it was many times the bet. */
export class MarlSeatCoinStack {
  private readonly root: SceneNode;
  private stacks: Stack[] = [];
  /** 1 where the row grows to the right, away from the left edge. */
  private side = 1;
  private nextIndex = 0;
  /** So many have left, and how many places the row had moved up when the last of them did. */
  private gone = 0;
  private movedBefore = 0;
  private steppedAt = -Infinity;
  private nextStep = Infinity;

  constructor(
    hud: SceneNode,
    private readonly inset: CoinStyle['stack'],
    private readonly coin: MakeSprite,
    private readonly digits: PaintNumber,
  ) {
    // Below all buttons: those that leave pass under them.
    this.root = hud.add(new SceneNode('coin-stacks'), 0).scale(inset.scale * SHRUNK);
    this.root.input = 'off';
  }

  place(safe: Rect, { isRight, buttons, floor }: StackCorner): void {
    const { x, y, scale } = this.inset;
    const inwards = Math.max(x * scale, buttons + GAP.beside);
    this.side = isRight ? -1 : 1;
    this.root.at(
      isRight ? safe.x + safe.width - inwards : safe.x + inwards,
      Math.min(safe.y + safe.height - y * scale, floor - GAP.below),
    );
  }

  show(units: UnitText, betUnits: number, at: ServerMs): void {
    if (!isPaid(units) || !isInteger(betUnits, 1)) return;
    const times = BigInt(units) / BigInt(betUnits);
    const height = Math.max(1, times > MOST_COINS ? MOST_COINS : Number(times));
    const node = this.root.add(new SceneNode('stack'));
    for (let i = 0; i < height; i++) node.add(fitted(this.coin(), COIN)).at(0, -10 * i);
    this.digits(node.add(new SceneNode('amount')).at(0, -10 * height - 30), coins(units), 23, 260);
    this.stacks.push({ node, index: this.nextIndex++ });
    this.nextStep = Math.min(this.nextStep, at + BETWEEN_STEPS_MS);
    this.draw(at);
  }

  /** The oldest stacks leave, and the others move up into their places. */
  private step(at: ServerMs, count: number): void {
    this.movedBefore = this.moved(at);
    this.steppedAt = at;
    this.gone += count;
    for (const stack of this.stacks) if (stack.index < this.gone) stack.retiredAt ??= at;
  }

  /** In places. */
  private moved(at: ServerMs): number {
    return ramp(this.movedBefore, this.gone, at - this.steppedAt, STEP_MS);
  }

  draw(at: ServerMs): void {
    if (this.stacks.length === 0) return;
    const standing = this.nextIndex - this.gone;
    const isDue = at >= this.nextStep;
    if (isDue) this.nextStep = at + BETWEEN_STEPS_MS;
    // However fast the player wins, the row stays short.
    const leaving = Math.max(standing - MOST_STACKS, isDue ? 1 : 0);
    if (standing > 0 && leaving > 0 && at - this.steppedAt >= STEP_MS) this.step(at, leaving);
    const moved = this.moved(at);
    this.stacks = this.stacks.filter(({ node, index, retiredAt = Infinity }) => {
      const isGone = at - retiredAt >= FADE_MS;
      const place = Math.max(-1, index - moved);
      if (isGone) node.destroy();
      else node.at(this.side * BETWEEN_STACKS * place, 0).alpha = 1 - share(at - retiredAt, FADE_MS);
      return !isGone;
    });
    if (this.stacks.length === 0) this.reset();
  }

  private reset(): void {
    this.nextIndex = this.gone = this.movedBefore = 0;
    this.steppedAt = -Infinity;
    this.nextStep = Infinity;
  }

  dispose(): void {
    this.root.destroy();
    this.stacks = [];
  }
}
