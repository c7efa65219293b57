/*
 * Translates the touches on its node into the three background notifications. The pointer that
 * goes down first is remembered, and moves and ends count only if they come from it.
 */
import { Component, Node, type NodeTouch } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { BattleEvent } from '../../framework/events';
import { notify } from '../../framework/mvc';

const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL } = Node.EventType;

/** Lies below all buttons, and tells where the player touches the sea. The first finger aims; others don't disturb it. */
export class AttackTouchLayerComponent extends Component {
  private finger: number | undefined;

  override onEnable(): void {
    const { node } = this;
    node.on(TOUCH_START, this.begin, this);
    node.on(TOUCH_MOVE, this.move, this);
    node.on(TOUCH_END, this.leave, this);
    node.on(TOUCH_CANCEL, this.leave, this);
  }

  override onDisable(): void {
    this.node.targetOff(this);
    // With the listeners gone, the finger's end would never be heard, so it is told here, without
    // a point.
    if (this.finger !== undefined) notify(BattleEvent.BACKGROUND_TOUCH_END);
    this.finger = undefined;
  }

  private begin({ pointerId, point }: NodeTouch): void {
    if (this.finger !== undefined) return;
    this.finger = pointerId;
    notify(BattleEvent.BACKGROUND_TOUCH_BEGIN, point);
  }

  private move({ pointerId, point }: NodeTouch): void {
    if (pointerId === this.finger) notify(BattleEvent.BACKGROUND_TOUCH_MOVE, point);
  }

  private leave({ pointerId, point }: NodeTouch): void {
    if (pointerId !== this.finger) return;
    // A second finger that is still down doesn't take over: its moves match no remembered ID until
    // it is lifted and put down again.
    this.finger = undefined;
    notify(BattleEvent.BACKGROUND_TOUCH_END, point);
  }
}

script('AttackTouchLayer', { AttackTouchLayerComponent });
