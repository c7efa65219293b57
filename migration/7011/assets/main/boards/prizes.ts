/* How prizes are shown: odds in letters by their size, jackpots by their names and by what has multiplied them. */
import { Tween, tween, type Node } from '../../../../../hosted/engine';
import { mirror7011OddsLetters } from '../../../../../v2/src/mirror7011/specials/panels';
import type { Element } from './board';
import { nodeBelow, showOnly, write } from './elements';
import { amountOf, multiplierOf, tierOf } from './records';

/** All letters carry the text; those of the odds are seen. */
export function writeOdds(node: Node, odds: number, text: string): void {
  write(node, text);
  const letters = mirror7011OddsLetters(odds);
  showOnly(node.children, (name) => name.includes(letters));
}

/** A grand jackpot has a board of its own: of it only the multiplier is shown. */
function showJackpot(node: Node, prize: string, multiplier = multiplierOf(prize)): void {
  const tier = tierOf(prize);
  const hit = nodeBelow(node, 'Hit');
  showOnly(node.children, (name) => name === tier);
  showOnly(hit.children, (name) => !!tier && name === `Hit_${multiplier}X`);
  hit.active = hit.children.some(({ active }) => active);
}

interface Flight {
  readonly prize: string | undefined;
  /** The win, where it isn't a jackpot. */
  readonly win: string;
  /** Of a jackpot that doesn't name its own. */
  readonly multiplier?: number;
  readonly from: Node;
  readonly to: Node;
}

const SECONDS = { shown: 0.5, flight: 0.45 };

/** What has been won flies from where it has come out to the sum. */
export class FlyingPrize {
  readonly element: Element = { reset: () => this.hide(), onComplete: () => this.hide() };
  private readonly amount: Node;
  private readonly jackpot: Node;

  constructor(
    private readonly node: Node,
    amount: string,
  ) {
    this.amount = nodeBelow(node, amount);
    this.jackpot = nodeBelow(node, 'Reward_JP');
  }

  private hide(): void {
    Tween.stopAllByTarget(this.node);
    this.node.active = false;
  }

  fly({ prize = '', win, multiplier, from, to }: Flight, arrived: () => void): void {
    const { node, amount, jackpot } = this;
    const odds = amountOf(prize);
    amount.active = odds !== undefined;
    jackpot.active = !amount.active;
    if (odds === undefined) showJackpot(jackpot, prize, multiplier);
    else writeOdds(amount, odds, win);
    const { x, y } = to.position;
    node.active = true;
    node.setPosition(from.position);
    node.setScale(0.4, 0.4, 1);
    tween(node)
      .to(0.25, { scale: { x: 1.3, y: 1.3 } }, { easing: 'backOut' })
      .delay(SECONDS.shown)
      .to(SECONDS.flight, { position: { x, y }, scale: { x: 0.7, y: 0.7 } }, { easing: 'quadIn' })
      .call(() => {
        this.hide();
        arrived();
      })
      .start();
  }
}
