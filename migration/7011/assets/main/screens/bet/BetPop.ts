/*
 * Takes a group of nodes through a cycle of rising, waiting, shrinking and being hidden. Each
 * tween ends by calling the method of the next state, and each state first stops what still runs
 * on the group, so two motions never compete.
 */
import { Tween, tween, type Node } from '../../../../../../hosted/engine';

export const BetPopState = { MoveUp: 0, Wait: 1, MoveDown: 2, End: 3 } as const;
type State = (typeof BetPopState)[keyof typeof BetPopState];

const RISE = 20;
const HOLD = 1;

/** Lets a group of nodes rise, stay for a second, and shrink away. */
export class BetCtrlPopHandle {
  readonly originY: number;
  private _betPopState: State = BetPopState.End;

  constructor(private readonly group: Node) {
    this.originY = group.position.y;
  }

  /** One that is up stays longer. */
  play(): void {
    // A call during the wait starts it over: 0.6 seconds in, the group stays 1.6 in all. Calls
    // during the two motions change nothing.
    if (this._betPopState === BetPopState.End) this.moveUp();
    else if (this._betPopState === BetPopState.Wait) this.wait();
  }

  private enter(state: State): void {
    this._betPopState = state;
    Tween.stopAllByTarget(this.group);
  }

  private moveUp(): void {
    this.enter(BetPopState.MoveUp);
    const { group, originY } = this;
    group.active = true;
    // Starts RISE below the origin: with an originY of 100 it goes from 80 to 100.
    group.setPosition(0, originY - RISE);
    tween(group)
      .to(0.1, { position: { x: 0, y: originY } }, { easing: 'quadIn' })
      .delay(0.05)
      .to(0.1, { scale: { x: 1, y: 1 } }, { easing: 'circOut' })
      .call(() => this.wait())
      .start();
  }

  private wait(): void {
    this.enter(BetPopState.Wait);
    tween(this.group)
      .delay(HOLD)
      .call(() => this.moveDown())
      .start();
  }

  private moveDown(): void {
    this.enter(BetPopState.MoveDown);
    tween(this.group)
      .to(0.1, { scale: { x: 0, y: 0 } })
      .call(() => this.end())
      .start();
  }

  private end(): void {
    this.enter(BetPopState.End);
    this.group.active = false;
  }

  destroy(): void {
    // Otherwise a pending callback could still reach the destroyed group.
    Tween.stopAllByTarget(this.group);
    this.group.destroy();
  }
}
