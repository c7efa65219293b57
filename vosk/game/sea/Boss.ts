import type { BossScript } from '../../../v2/client/vosk-tolmo-adapter/syncs/boss-move';
import { WD_BOSS_PACE } from '../../../v2/src/vosk/paths/path-table';
import { model } from '../room/GameModel';
import { fallDown } from './farewells';
import { Fish } from './Fish';

/** Swims three ways, one after the other. The page around the game leads it, and turns its node as it does. */
export class Boss extends Fish implements BossScript {
  pathIDCount = 0;
  readonly fishSpeed = WD_BOSS_PACE;
  /** When he began his present way. */
  fishCreateTime: number | undefined;

  get pathDataArr() {
    return this.option.pathDataArr;
  }

  get isReverseArr() {
    return this.option.isReverseArr;
  }

  override move(now: number): boolean {
    if (this.isFishFreeze) return true;
    const pose = this.poseAt(now);
    if (!pose) return false;
    this.node.setPosition(pose.x, pose.y);
    this.node.angle = -pose.rotation;
    return true;
  }

  protected override poseAt(now: number) {
    const { alreadyRunTime, creatTime, pathData } = this.option;
    const path = this.pathDataArr?.[this.pathIDCount] ?? pathData;
    return path.getPositionByTime((now - (this.fishCreateTime ?? creatTime - alreadyRunTime)) * this.fishSpeed);
  }

  override sayFarewell(): void {
    fallDown(this);
  }

  /** Its belly hangs down whatever turns it. */
  override lateUpdate(): void {
    const { angle } = this.node;
    this.body.face(angle, model.isFlipped ? 180 : 0, angle);
  }
}
