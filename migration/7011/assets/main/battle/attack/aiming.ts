import { Vec3, type BoxCollider, type Node } from '../../../../../../hosted/engine';
import type { XY } from '../../../../../../hosted/engine/math';
import { mirror7011RayPlane } from '../../../../../../v2/src/mirror7011/fire-rules';
import { MIRROR7011_AIM_HEIGHT } from '../../../../../../v2/src/mirror7011/world/sea';
import { CanvasUtil } from '../../util/CanvasUtil';
import { CollideSymbolComponent } from '../collision/CollideProxy';

/*
 * From the player's finger to the sea. Fingers have the points of the flat scene, as cameras do.
 */

/** The place in the sea under a finger, as high as shots fly. */
export function placeAt(finger: XY): Vec3 | undefined {
  const { origin, direction } = CanvasUtil.checkCamera().screenPointToRay(finger);
  const place = mirror7011RayPlane({ o: origin, d: direction }, MIRROR7011_AIM_HEIGHT);
  return place && new Vec3(place.x, place.y, place.z);
}

/** Small targets are touched beside them, too. */
const SLACK = 14;
const corner = new Vec3();
const seen = new Vec3();

/** How far a finger is from the middle of a box as it is seen; Infinity outside of it. */
function distanceTo({ node, center, size }: BoxCollider, { x, y }: XY): number {
  const camera = CanvasUtil.checkCamera();
  let [left, right, low, high] = [Infinity, -Infinity, Infinity, -Infinity];
  for (let i = 0; i < 8; i++) {
    corner.set(
      center.x + (i & 1 ? size.x : -size.x) / 2,
      center.y + (i & 2 ? size.y : -size.y) / 2,
      center.z + (i & 4 ? size.z : -size.z) / 2,
    );
    camera.worldToScreen(node.toWorld(corner), seen);
    [left, right] = [Math.min(left, seen.x), Math.max(right, seen.x)];
    [low, high] = [Math.min(low, seen.y), Math.max(high, seen.y)];
  }
  const isOutside = x < left - SLACK || x > right + SLACK || y < low - SLACK || y > high + SLACK;
  return isOutside ? Infinity : Math.hypot(x - (left + right) / 2, y - (low + high) / 2);
}

/** Of several targets under a finger the one whose middle is nearest. */
export function targetAt(finger: XY, targets: Iterable<Node>): Node | undefined {
  let found: Node | undefined;
  let nearest = Infinity;
  for (const target of targets) {
    for (const box of target.getComponent(CollideSymbolComponent)?.getBoxes() ?? []) {
      const distance = distanceTo(box, finger);
      if (distance >= nearest) continue;
      nearest = distance;
      found = target;
    }
  }
  return found;
}
