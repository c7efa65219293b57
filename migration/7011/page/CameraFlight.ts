import { AnimationState, Quat, Vec3, type AnimationClip, type Node } from '../../../hosted/engine';
import type { Mirror7011Point } from '../../../v2/src/mirror7011/records';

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
  /** From where the first camera rests to where it is. */
  private turn = new Quat();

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
    this.turn = eye.node.rotation.clone().multiply(eye.rotation.clone().invert());
    for (const { node, position, rotation } of this.carried) {
      if (!node.isValid) continue;
      node.setPosition(this.carry(position));
      node.setRotation(this.turn.clone().multiply(rotation));
    }
  }

  /** Where something has to be now to be seen where it stands. */
  carry({ x, y, z }: Readonly<Mirror7011Point>): Vec3 {
    const [eye] = this.eyes;
    if (!eye?.node.isValid) return new Vec3(x, y, z);
    return this.turn.rotate(new Vec3(x, y, z).subtract(eye.position)).add(eye.node.position);
  }

  end(): void {
    for (const { node, position, rotation } of [...this.eyes, ...this.carried]) {
      if (!node.isValid) continue;
      node.setPosition(position);
      node.setRotation(rotation);
    }
  }
}
