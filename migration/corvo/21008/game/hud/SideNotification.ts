/*
 * Shows banners at the edge one after another. The mediator passes each symbol to the queue, and
 * the queue hands one at a time to the view, which calls checkQueue again when it is done with it.
 */
import { Component } from '../../../../../hosted/engine';
import { Mediator, type GameNotification } from '../../../../shared/mvc';
import { playOnce } from '../art/spine';

const PLACE = { x: 805, y: 370 };
const GAUSS_FISH = 203;

/** What waits to be told at the edge. */
class NoticeQueue {
  private readonly waiting: number[] = [];
  private isBusy = false;

  constructor(private readonly view: SideNotificationView) {}

  add(symbol: number): void {
    this.waiting.push(symbol);
    if (!this.isBusy) this.checkQueue();
  }

  checkQueue(): void {
    const next = this.waiting.shift();
    // Set before the view is called, because a symbol without a banner comes back here within that
    // same call and may leave the queue idle. Comparing with undefined lets a symbol 0 count as
    // waiting.
    this.isBusy = next !== undefined;
    if (next !== undefined) this.view.show(next);
  }
}

/** Tells the player at the edge of the pond what he has won. */
export class SideNotificationView extends Component {
  readonly _proxy = new NoticeQueue(this);

  show(symbol: number): void {
    // Only this one symbol has a banner; others are passed over at once so that the queue doesn't
    // stall.
    if (symbol !== GAUSS_FISH) return this._proxy.checkQueue();
    playOnce(this.node, 'gaussBanner', PLACE, 'message_203', { scale: 0.82, over: () => this._proxy.checkQueue() });
  }
}

export class SideNotificationMediator extends Mediator {
  static override readonly NAME = 'SideNotificationMediator';
  static readonly SHOW = 'SideNotificationMediator.show';

  constructor(private readonly view: SideNotificationView) {
    super();
  }

  override listNotificationInterests(): string[] {
    return [SideNotificationMediator.SHOW];
  }

  override handleNotification(notification: GameNotification): void {
    this.receiveNotification(Number(notification.getBody()));
  }

  receiveNotification(symbol: number): void {
    this.view._proxy.add(symbol);
  }
}
