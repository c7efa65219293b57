import { rotate } from '../../../v2/src/packages/model/space/vector';
import { cc } from './engine/cc';
import { remove } from './engine/classes';
import type { Animation, AnimationState, Clip, Node, Place, Turn } from './engine/members';
import { listed, turned } from './engine/places';

/** What belongs to the players' side, not to the sea: cannons and bowls, below which the flat screen has their plates. */
const CARRIED: ReadonlySet<string> = new Set(['FortBaseLayer', 'Fort3DLayer', 'JuBaoPenLayer']);

interface Pose {
  readonly node: Node;
  readonly position: Place;
  readonly rotation: Turn;
}

interface Flyer extends Pose {
  readonly animation: Animation;
  readonly flight: AnimationState;
}

const poseOf = (node: Node): Pose => {
  const { x, y, z } = node.position;
  const { rotation } = node;
  return { node, position: { x, y, z }, rotation: { x: rotation.x, y: rotation.y, z: rotation.z, w: rotation.w } };
};

/** The sea's cameras fly along a clip, and take with them what stays in its place on the screen. */
export class CameraFlight {
  private readonly eyes: readonly Flyer[];
  private readonly carried: readonly Pose[];
  /** From where the first camera rests to where it is. */
  private turn: Turn = { x: 0, y: 0, z: 0, w: 1 };

  /** `eyes`: the cameras, first the one that sees the players' side. `stage` has the layers. */
  constructor(clip: Clip, eyes: readonly Node[], stage: Node | null | undefined) {
    this.eyes = eyes.map((node) => {
      const pose = poseOf(node);
      const animation = node.addComponent(cc.Animation);
      animation.addClip(clip);
      animation.play(clip.name);
      return { ...pose, animation, flight: animation.getState(clip.name)! };
    });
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
    const { x, y, z, w } = eye.rotation;
    this.turn = turned(eye.node.rotation, { x: -x, y: -y, z: -z, w });
    for (const { node, position, rotation } of this.carried) {
      if (!node.isValid) continue;
      put(node, this.carry(position), turned(this.turn, rotation));
    }
  }

  /** Where something has to be now to be seen where it stands. */
  carry(place: Place): Place {
    const [eye] = this.eyes;
    if (!eye?.node.isValid) return place;
    const { position: rest } = eye;
    const { x, y, z } = rotate({ x: place.x - rest.x, y: place.y - rest.y, z: place.z - rest.z }, listed(this.turn));
    const now = eye.node.position;
    return { x: x + now.x, y: y + now.y, z: z + now.z };
  }

  end(): void {
    for (const { node, animation } of this.eyes) if (node.isValid) remove(animation);
    for (const { node, position, rotation } of [...this.eyes, ...this.carried])
      if (node.isValid) put(node, position, rotation);
  }
}

function put(node: Node, { x, y, z }: Place, rotation: Turn): void {
  node.setPosition(x, y, z);
  node.setRotation(rotation);
}
