import { AnimationState, type AnimationClip, type Node, type Quat, type Vec3 } from '../../../../../../hosted/engine';
import { CanvasUtil } from '../../util/CanvasUtil';

/** What belongs to the players' side, not to the sea: cannons and bowls, below which the flat screen has their plates. */
const CARRIED = ['FortBaseLayer', 'Fort3DLayer', 'JuBaoPenLayer'];

interface Pose {
  readonly node: Node;
  readonly position: Vec3;
  readonly rotation: Quat;
}

const poseOf = (node: Node): Pose => ({ node, position: node.position.clone(), rotation: node.rotation.clone() });

/** The sea's camera flies along a clip, and takes with it what stays in its place on the screen. */
export class CameraFlight {
  /** One at a time: the next would take the flying camera's place for its home. */
  static isUnderWay = false;
  private readonly eye = poseOf(CanvasUtil.checkCamera().node);
  private readonly carried: readonly Pose[];
  private readonly state: AnimationState;

  constructor(clip: AnimationClip) {
    const { node } = this.eye;
    // Above the camera there is one more node, which shakes it.
    const stage = node.parent?.parent;
    this.carried = CARRIED.flatMap((name) => stage?.getChildByName(name) ?? []).map(poseOf);
    this.state = new AnimationState(clip, node);
    CameraFlight.isUnderWay = true;
  }

  /** Where it is after so many seconds. */
  at(seconds: number): void {
    if (!this.eye.node.isValid) return;
    this.state.setTime(seconds);
    this.state.sample();
    const { position, rotation } = this.eye.node;
    const turn = rotation.multiply(this.eye.rotation.clone().invert());
    for (const each of this.carried) {
      if (!each.node.isValid) continue;
      const { x, y, z } = turn.rotate(each.position.clone().subtract(this.eye.position));
      each.node.setPosition(position.x + x, position.y + y, position.z + z);
      each.node.setRotation(turn.clone().multiply(each.rotation));
    }
  }

  end(): void {
    CameraFlight.isUnderWay = false;
    for (const { node, position, rotation } of [this.eye, ...this.carried]) {
      if (!node.isValid) continue;
      node.setPosition(position);
      node.setRotation(rotation);
    }
  }
}
