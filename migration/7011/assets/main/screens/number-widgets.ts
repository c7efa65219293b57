import { Component, Node, Tween, tween, UITransform, type Label } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { getCreditStringByAIMenu } from '../util/numbers';

const heightOf = ({ node }: Component) => node.getComponent(UITransform)?.height ?? 0;

/** A digit that rolls on to the next one as its value's fraction grows. */
export class ScrollDigit extends Component {
  /** Holds both labels, and moves. */
  content: Node | null = null;
  currentDigit: Label | null = null;
  nextDigit: Label | null = null;
  private shown = 0;

  get value(): number {
    return this.shown;
  }

  set value(value: number) {
    const { content, currentDigit, nextDigit } = this;
    if (!currentDigit) return;
    const size = Math.abs(value);
    this.shown = size % 10;
    const digit = Math.floor(this.shown);
    if (currentDigit.string !== String(digit)) {
      currentDigit.string = String(digit);
      if (nextDigit) nextDigit.string = String((digit + 1) % 10);
    }
    if (!content || !nextDigit) return;
    const from = (content.getComponent(UITransform)?.height ?? 0) - heightOf(currentDigit) / 2;
    const to = heightOf(nextDigit) / 2;
    content.setPosition(content.position.x, from + (to - from) * (1 - (size % 1)));
  }
}

export interface ScrollScoreRun {
  readonly start: number;
  readonly end: number;
  readonly sec: number;
  readonly easing?: string;
  readonly onComplete?: () => void;
}

/** Counts from one amount to another. */
export class ScrollScore extends Component {
  label: Label | null = null;
  /** Stands before the amount. */
  currency = '';
  config: ScrollScoreRun | undefined;
  private _currNum = 0;
  private readonly counter = { value: 0 };

  get currNum(): number {
    return this._currNum;
  }

  /** A count that still runs is broken off, and never tells its end. */
  run(config: ScrollScoreRun, _total?: number): void {
    const { start, end, sec, easing = 'linear', onComplete } = config;
    this.abort();
    this.config = config;
    this.node.active = true;
    this._currNum = this.counter.value = start;
    tween(this.counter)
      .to(sec, { value: end }, { easing, onUpdate: () => this.updateScore(this.counter.value) })
      .call(() => onComplete?.())
      .start();
  }

  updateScore(score: number): void {
    this._currNum = score;
    if (this.label) this.label.string = this.currency + getCreditStringByAIMenu(score);
  }

  abort(): void {
    Tween.stopAllByTarget(this.counter);
  }

  override onDestroy(): void {
    this.abort();
  }
}

/** A row of a list, which gives each of its rows the data to show. */
export class ScrollListItem extends Component {
  onItemRender(_item: unknown): void {}
}

/** Makes its node smaller where it is wider than what it lies in. */
export class ShrinkNode extends Component {
  override start(): void {
    this.node.on(Node.EventType.SIZE_CHANGED, () => this.enabled && this.fit());
  }

  private fit(): void {
    const width = this.node.getComponent(UITransform)?.width ?? 0;
    const room = this.node.parent?.getComponent(UITransform)?.width ?? width;
    const scale = room < width ? room / width : 1;
    this.node.setScale(scale, scale, 1);
  }
}

script('NumberWidgets', { ScrollDigit, ScrollScore, ScrollListItem, ShrinkNode });
