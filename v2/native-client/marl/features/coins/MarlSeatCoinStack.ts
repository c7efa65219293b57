import { SceneNode, type Rect } from '../../../../../engine/index';
import { STACK_DIGITS, STACKED_COINS } from '../../../../src/mirror-marl/art/coins';
import { coins } from '../../../../src/numeric/money';
import { isInteger } from '../../../../src/primitives';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MakeSprite } from '../../art/sprites';
import { isPaid } from '../amounts';
import { share } from '../motion';
import { fitted } from '../nodes';
import type { CoinStyle } from './coin-style';

const SHRUNK = 0.65;
const COIN = { width: 56, height: 33 };
const MOST_COINS = 20;
const MOST_STACKS = 3;
const BETWEEN_STACKS = 60;
const STEP = 39;
const STEP_MS = 500;
const BETWEEN_STEPS_MS = 1500;
const FADE_MS = 1000;

interface Stack {
  readonly node: SceneNode;
  readonly index: number;
  retiredAt?: ServerMs;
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
  /** How far the row has moved towards the edge. */
  private travel = 0;
  private steppedAt = -Infinity;
  private nextStep = Infinity;

  constructor(
    hud: SceneNode,
    private readonly inset: CoinStyle['stack'],
    private readonly coin: MakeSprite,
    private readonly digits: PaintNumber,
  ) {
    this.root = hud.add(new SceneNode('coin-stacks')).scale(inset.scale * SHRUNK);
    this.root.input = 'off';
  }

  place(safe: Rect, ownDisplaySeat: number): void {
    const { x, y, scale } = this.inset;
    const isRight = ownDisplaySeat % 2 === 1;
    this.side = isRight ? -1 : 1;
    this.root.at(isRight ? safe.x + safe.width - x * scale : safe.x + x * scale, safe.y + safe.height - y * scale);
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
    if (this.stacks.filter(({ retiredAt }) => retiredAt === undefined).length > MOST_STACKS) this.step(at);
    this.draw(at);
  }

  /** The oldest stack leaves, and the others move up. */
  private step(at: ServerMs): void {
    const oldest = this.stacks.find(({ retiredAt }) => retiredAt === undefined);
    if (!oldest || at - this.steppedAt < STEP_MS) return;
    if (Number.isFinite(this.steppedAt)) this.travel += STEP;
    oldest.retiredAt = at;
    this.steppedAt = at;
  }

  draw(at: ServerMs): void {
    if (this.stacks.length === 0) return;
    if (at >= this.nextStep) {
      this.step(at);
      this.nextStep = at + BETWEEN_STEPS_MS;
    }
    const hasStepped = Number.isFinite(this.steppedAt);
    const moved = this.travel + (hasStepped ? STEP * share(at - this.steppedAt, STEP_MS) : 0);
    this.stacks = this.stacks.filter(({ node, index, retiredAt = Infinity }) => {
      const isGone = at - retiredAt >= FADE_MS;
      if (isGone) node.destroy();
      else node.at(this.side * (BETWEEN_STACKS * index - moved), 0).alpha = 1 - share(at - retiredAt, FADE_MS);
      return !isGone;
    });
    if (this.stacks.length === 0) this.reset();
  }

  private reset(): void {
    this.nextIndex = this.travel = 0;
    this.steppedAt = -Infinity;
    this.nextStep = Infinity;
  }

  dispose(): void {
    this.root.destroy();
    this.stacks = [];
  }
}
