import { Node, type NodeTouch } from '../../../hosted/engine';
import type { Point } from '../../../v2/src/records/geometry';
import { Layers, turned } from '../room/Layers';
import { Manager } from '../room/Manager';
import type { Fish } from '../sea/Fish';
import { FishManager } from '../sea/FishManager';
import { AutoShootManager } from './AutoShootManager';
import { fishAt } from './fish-at';

const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL, MOUSE_MOVE } = Node.EventType;

/** The player's finger on the sea. */
export class TouchManager extends Manager {
  /** Where it points to in the pond. */
  aim: Point = { x: 960, y: 540 };
  isDown = false;
  private pointerId: number | undefined;

  override onLoad(): void {
    super.onLoad();
    const { touch } = Layers.getInstance();
    touch.on(TOUCH_START, (event: NodeTouch) => this.onTouchLayerMouseDown(event));
    touch.on(TOUCH_MOVE, (event: NodeTouch) => this.follow(event));
    touch.on(MOUSE_MOVE, (event: NodeTouch) => !this.isDown && (this.aim = turned(event.point)));
    for (const end of [TOUCH_END, TOUCH_CANCEL]) touch.on(end, (event: NodeTouch) => this.release(event));
  }

  onTouchLayerMouseDown(event: NodeTouch): void {
    // A second finger changes nothing.
    if (this.isDown) return;
    this.isDown = true;
    this.pointerId = event.pointerId;
    this.aim = turned(event.point);
    if (!AutoShootManager.getInstance().isLockMode) return;
    const fish = fishAt(FishManager.getInstance().all, this.aim);
    if (fish) this.onTouchFishDown(fish);
  }

  onTouchFishDown(fish: Fish): void {
    AutoShootManager.getInstance().setLockFish(fish);
  }

  private follow(event: NodeTouch): void {
    if (event.pointerId === this.pointerId) this.aim = turned(event.point);
  }

  private release(event: NodeTouch): void {
    if (event.pointerId === this.pointerId) this.isDown = false;
  }

  override onDisable(): void {
    this.isDown = false;
  }
}
