import type { BossScript } from '../../../v2/client/vosk-tolmo-adapter/syncs/boss-move';
import { model } from '../room/GameModel';
import { Fish } from './Fish';

/** Swims three ways, one after the other. The page around the game leads it, and turns its node as it does. */
export class Boss extends Fish implements BossScript {
  pathIDCount = 0;

  get pathDataArr() {
    return this.option.pathDataArr;
  }

  get isReverseArr() {
    return this.option.isReverseArr;
  }

  get fishSpeed(): number {
    return model.paceOf(this.type);
  }

  override move(now: number): boolean {
    if (this.isFishFreeze) return true;
    const pose = this.poseAt(now);
    if (!pose) return false;
    this.node.setPosition(pose.x, pose.y);
    this.node.angle = -pose.rotation;
    return true;
  }

  /** Its belly hangs down whatever turns it. */
  override lateUpdate(): void {
    const { angle } = this.node;
    this.body.face(angle, model.isFlipped ? 180 : 0, angle);
  }
}
