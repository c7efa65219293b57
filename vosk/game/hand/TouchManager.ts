/*
 * Passes touches and mouse moves on to one shared hand, whose state the aim, automatic fire and
 * the lock all read. Screen points go through turned first, so they can be compared with the
 * places of fish. In lock mode a press also chooses the fish beneath it.
 */
import { Node, type NodeTouch } from '../../../hosted/engine';
import * as hands from '../../../v2/src/hand/hand';
import { PAGE_HANDS } from '../../../v2/src/hand/rules';
import type { Point } from '../../../v2/src/records/geometry';
import { model } from '../room/GameModel';
import { Layers, turned } from '../room/Layers';
import { Manager } from '../room/Manager';
import type { Fish } from '../sea/Fish';
import { FishManager } from '../sea/FishManager';
import { fishAt, quarryOf } from './lockable-fish';

const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL, MOUSE_MOVE } = Node.EventType;
const MIDDLE = { x: 960, y: 540 };

/** The player's hand on the sea. Its points are the pond's. */
export class TouchManager extends Manager {
  hand!: hands.Hand;

  get aim(): Point {
    return this.hand.point;
  }

  get isDown(): boolean {
    return this.hand.finger !== undefined;
  }

  override onLoad(): void {
    super.onLoad();
    this.hand = hands.newHand(PAGE_HANDS[model.sourceId], MIDDLE);
    const { touch } = Layers.getInstance();
    touch.on(TOUCH_START, (event: NodeTouch) => this.onTouchLayerMouseDown(event));
    for (const type of [TOUCH_MOVE, MOUSE_MOVE]) {
      touch.on(type, ({ pointerId, point }: NodeTouch) => hands.move(this.hand, pointerId, turned(point)));
    }
    for (const type of [TOUCH_END, TOUCH_CANCEL]) {
      touch.on(type, ({ pointerId }: NodeTouch) => hands.lift(this.hand, pointerId));
    }
  }

  onTouchLayerMouseDown({ pointerId, point }: NodeTouch): void {
    const { hand } = this;
    // The press is recorded before lock mode is looked at, so it counts in either mode; a refused
    // press chooses no fish.
    if (!hands.press(hand, pointerId, turned(point), performance.now()) || !hand.isLocking) return;
    const fish = fishAt(FishManager.getInstance().all, hand.point);
    if (fish) this.onTouchFishDown(fish);
    else hands.choose(hand, undefined);
  }

  onTouchFishDown(fish: Fish): void {
    hands.choose(this.hand, quarryOf(fish));
    FishManager.getInstance().setFishLockIcon(fish);
  }

  override onDisable(): void {
    // Without this, a finger that was down would still count as down afterwards.
    hands.letGo(this.hand);
  }
}
