import { AnimationState, type AnimationClip, type Node, type Quat, type Vec3 } from '../../../hosted/engine';

/** What belongs to the players' side, not to the sea: cannons and bowls, below which the flat screen has their plates. */
const CARRIED: ReadonlySet<string> = new Set(['FortBaseLayer', 'Fort3DLayer', 'JuBaoPenLayer']);

interface Pose {
  readonly node: Node;
  readonly position: Vec3;
  readonly rotation: Quat;
}

const poseOf = (node: Node): Pose => ({ node, position: node.position.clone(), rotation: node.rotation.clone() });

/** The sea's cameras fly along a clip, and take with them what stays in its place on the screen. */
export class CameraFlight {
  private readonly eyes: readonly (Pose & { readonly flight: AnimationState })[];
  private readonly carried: readonly Pose[];

  /** `eyes`: the cameras, first the one that sees the players' side. `stage` has the layers. */
  constructor(clip: AnimationClip, eyes: readonly Node[], stage: Node | null | undefined) {
    this.eyes = eyes.map((node) => ({ ...poseOf(node), flight: new AnimationState(clip, node) }));
    this.carried = (stage?.children ?? []).filter(({ name }) => CARRIED.has(name)).map(poseOf);
  }

  /** Where they are after so many seconds. */
  at(seconds: number): void {
    for (const { node, flight } of this.eyes) {
      if (!node.isValid) continue;
      flight.setTime(seconds);
      flight.sample();
    }
    const [eye] = this.eyes;
    if (!eye?.node.isValid) return;
    const { position, rotation } = eye.node;
    const turn = rotation.multiply(eye.rotation.clone().invert());
    for (const each of this.carried) {
      if (!each.node.isValid) continue;
      const { x, y, z } = turn.rotate(each.position.clone().subtract(eye.position));
      each.node.setPosition(position.x + x, position.y + y, position.z + z);
      each.node.setRotation(turn.clone().multiply(each.rotation));
    }
  }

  end(): void {
    for (const { node, position, rotation } of [...this.eyes, ...this.carried]) {
      if (!node.isValid) continue;
      node.setPosition(position);
      node.setRotation(rotation);
    }
  }
}
