import type { Vec2 } from '../math';
import type { Node } from '../node/node';
import { boxOf } from '../node/ui-transform';
import { callHandlers, type ClickHandler } from './handlers';
import { ScrollView } from './scroll-view';

/** The speed of a finger that turns the page, wherever it has come to. */
const FLICK = 500;
const SECONDS = 0.3;

/** Shows one child of its content at a time. They lie side by side, each as wide as the view, and snap into place. */
export class PageView extends ScrollView {
  static override readonly EventType = { ...ScrollView.EventType, PAGE_TURNING: 'page-turning' };

  override horizontal = true;
  override vertical = false;
  /** Called with the view when another page comes. */
  pageHandlers: ClickHandler[] = [];
  #page = 0;

  override onEnable(): void {
    super.onEnable();
    this.arrange();
  }

  get pages(): readonly Node[] {
    return this.content?.children ?? [];
  }

  get currentPage(): number {
    return this.#page;
  }

  /** Lays the pages out: after one was added or taken away. */
  arrange(): void {
    const { width } = boxOf(this.node);
    for (const [i, page] of this.pages.entries()) page.setPosition(i * width, page.position.y);
    const { content } = this;
    if (content) {
      const box = boxOf(content);
      box.setAnchorPoint(0.5 / Math.max(1, this.pages.length), 0.5);
      box.setContentSize(width * this.pages.length, boxOf(this.node).height);
    }
    this.scrollToPage(this.#page, 0);
  }

  scrollToPage(index: number, seconds = SECONDS): void {
    const page = Math.max(0, Math.min(index, this.pages.length - 1));
    const isOther = page !== this.#page;
    this.#page = page;
    this.glide({ x: -page * boxOf(this.node).width, y: this.content?.position.y ?? 0 }, seconds);
    if (!isOther) return;
    callHandlers(this.pageHandlers, this);
    this.node.emit(PageView.EventType.PAGE_TURNING!, this);
  }

  protected override letGo({ x: speed }: Vec2): void {
    const { width } = boxOf(this.node);
    const nearest = Math.round(-(this.content?.position.x ?? 0) / width);
    const flicked = nearest === this.#page && Math.abs(speed) > FLICK ? -Math.sign(speed) : 0;
    this.scrollToPage(nearest + flicked);
  }
}
