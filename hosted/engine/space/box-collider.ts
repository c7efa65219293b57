import { Vec3 } from '../math';
import { Component } from '../node/component';

/** A box in the world: its middle, and from there the ways to the middles of three sides. */
interface Standing {
  readonly middle: Vec3;
  readonly halves: readonly [Vec3, Vec3, Vec3];
}

const standing = (): Standing => ({ middle: new Vec3(), halves: [new Vec3(), new Vec3(), new Vec3()] });
const [one, other] = [standing(), standing()];
const way = new Vec3();
const axis = new Vec3();

/** A box around a part of its node, by which scripts find out what meets. It stands and grows with the node. */
export class BoxCollider extends Component {
  center: Readonly<Vec3> = Vec3.ZERO;
  size: Readonly<Vec3> = Vec3.ONE;
  /** Whether it only tells what it meets; nothing is ever pushed here. */
  isTrigger = false;

  get worldCenter(): Vec3 {
    return this.node.toWorld(new Vec3().set(this.center));
  }

  /** Whether both boxes share any room now. One that is off or hidden meets nothing. */
  meets(box: BoxCollider): boolean {
    if (!this.enabledInHierarchy || !box.enabledInHierarchy) return false;
    this.#stand(one);
    box.#stand(other);
    way.set(other.middle).subtract(one.middle);
    if (isApart(way)) return false;
    for (let i = 0; i < 3; i++) {
      if (isApart(one.halves[i]!) || isApart(other.halves[i]!)) return false;
      // Two edges that pass each other.
      for (let k = 0; k < 3; k++) if (isApart(across(one.halves[i]!, other.halves[k]!))) return false;
    }
    return true;
  }

  #stand({ middle, halves }: Standing): void {
    const { node, center, size } = this;
    node.toWorld(middle.set(center));
    node.toWorld(halves[0].set(center.x + size.x / 2, center.y, center.z)).subtract(middle);
    node.toWorld(halves[1].set(center.x, center.y + size.y / 2, center.z)).subtract(middle);
    node.toWorld(halves[2].set(center.x, center.y, center.z + size.z / 2)).subtract(middle);
  }
}

const across = (a: Vec3, b: Vec3) => axis.set(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
const along = (vector: Vec3, by: Vec3) => Math.abs(vector.x * by.x + vector.y * by.y + vector.z * by.z);
const reach = ({ halves: [a, b, c] }: Standing, by: Vec3) => along(a, by) + along(b, by) + along(c, by);

/** Whether a plane across that direction has the boxes on either side. A direction without a length tells nothing. */
const isApart = (by: Vec3) => along(way, by) > reach(one, by) + reach(other, by);
