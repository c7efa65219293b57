/*
 * Hosts the page for choosing a hall and passes its choices, back presses and errors to the
 * caller's options. The validated cards are sent as the greeting and serve again to check each
 * selection. A loading layer covers the page until it reports ready, its start fails or the caller
 * clears it.
 */
import { validateMirror7011Cards, type Mirror7011HallCard } from '../../src/mirror7011';
import { isRecord } from '../../src/primitives';
import { MIRROR_7011_HALL, type PageMessage } from './dialects';
import { gameName } from './game-name';
import { LoadingLayer } from './LoadingLayer';
import { PageHost } from './PageHost';

export interface Mirror7011SelectorOptions {
  readonly cards: readonly Mirror7011HallCard[];
  onSelect(roomTypeId: string): void;
  onBack?(): void;
  /** The page has failed. A page that doesn't start only rejects `ready`. */
  onError?(code: string): void;
}

/** Lets the player choose one of the fifth family's halls on the game's own screen. */
export class Mirror7011SelectorHost extends PageHost {
  private readonly cards: Mirror7011HallCard[];
  private readonly loading: LoadingLayer;

  constructor(
    container: HTMLElement,
    private readonly options: Mirror7011SelectorOptions,
    base = '/migration/7011/',
  ) {
    // Held in a local because `this` can't be used before super returns. If validation throws, no
    // frame has been made.
    const cards = validateMirror7011Cards(options.cards);
    super({ container, address: `${base}selector.html`, title: `${gameName(7011)} 选厅` }, MIRROR_7011_HALL);
    this.cards = cards;
    this.loading = new LoadingLayer(container, 7011, '正在加载原版选厅');
  }

  clearLoading(): void {
    this.loading.clear();
  }

  /** Lets the page take another choice. */
  unlock(): void {
    if (!this.closed) this.post({ type: 'mirror7011.hall.unlock' });
  }

  protected override greeting(): PageMessage[] {
    return [{ type: 'mirror7011.hall.init', cards: this.cards }];
  }

  protected override fail(error: unknown): void {
    // dispose in the base class also comes through here, so the layer goes with the page. Clearing
    // it twice does no harm.
    this.clearLoading();
    super.fail(error);
  }

  protected override hear(message: unknown): void {
    const { type, roomTypeId } = isRecord(message) ? message : {};
    switch (type) {
      case 'mirror7011.hall.ready':
        return this.clearLoading();
      case 'mirror7011.hall.back':
        return this.options.onBack?.();
      case 'mirror7011.hall.error':
        return this.options.onError?.(this.errorIn(message).code);
      case 'mirror7011.hall.select':
        // An unknown or disabled hall is ignored without an answer. A card that leaves out enabled
        // counts as open, since only false shuts it.
        if (this.cards.some((card) => card.roomTypeId === roomTypeId && card.enabled !== false)) {
          this.options.onSelect(roomTypeId as string);
        }
    }
  }
}
