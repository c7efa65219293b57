/*
 * Turns points of the screen into aims in the sea, and fish into points of the screen. A finger's
 * point goes along a ray from the camera to the plane of aim, and fishAt looks for a fish at the
 * same point. For a fish that is already chosen, trackable tells whether it can still be followed
 * and where it is seen. Nothing is kept between calls: each reads the model, the nodes and the
 * clock as they are.
 */
import {
  isSwimming,
  mirror7011ArcFishAllowed,
  mirror7011RayPlane,
  type Mirror7011Aim,
  type Mirror7011Target,
} from '../../../../v2/src/mirror7011/fire-rules';
import type { Mirror7011Fish, Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import { mirror7011BoundAim } from '../../../../v2/src/mirror7011/room';
import { MIRROR7011_DESIGN } from '../../../../v2/src/mirror7011/screen';
import { PAID_CANNONS } from '../../../../v2/src/mirror7011/weapons';
import { MIRROR7011_AIM_HEIGHT, MIRROR7011_SEATS } from '../../../../v2/src/mirror7011/world/sea';
import type { Point } from '../../../../v2/src/records/geometry';
import type { Node } from '../../page/engine/members';
import { toWorld } from '../../page/engine/places';
import { marksOf } from '../art/pieces';
import type { RoomParts } from '../parts';
import type { Fish } from '../sea/Fish';

/** A fish that can be followed. */
export interface Tracked {
  readonly fish: Mirror7011Fish;
  /** What the aim points at. */
  readonly mark: Node;
  /** Where that is seen. */
  readonly point: Point;
}

/**
 * The origin is the middle of the screen, and the edges count as seen. With a width of 1000, x may
 * go from -500 to 500.
 */
const isSeen = ({ x, y }: Point) =>
  Math.abs(x) <= MIRROR7011_DESIGN.width / 2 && Math.abs(y) <= MIRROR7011_DESIGN.height / 2;

/** What the player sees under his finger and along his barrel. */
export class Sight {
  constructor(
    private readonly parts: RoomParts,
    private readonly fish: Fish,
  ) {}

  private get seat(): Readonly<Mirror7011Point> {
    return MIRROR7011_SEATS[this.parts.selfSeat]!;
  }

  /** The sea under a point of the screen, as far as shots reach. */
  aimAt(point: Point): Mirror7011Aim | undefined {
    if (!isSeen(point)) return undefined;
    return this.towards(mirror7011RayPlane(this.parts.stage.eye.rayAt(point), MIRROR7011_AIM_HEIGHT));
  }

  towards(target: Mirror7011Point | undefined): Mirror7011Aim | undefined {
    // Finger and followed fish both come through here, so the same boundary holds for either.
    return mirror7011BoundAim(this.seat, target, this.parts.art.table.bulletBoundary);
  }

  /** The fish under a point: of several the one whose middle is nearest. */
  fishAt({ x, y }: Point, type: number): Mirror7011Target | undefined {
    let found: Mirror7011Target | undefined;
    let nearest = Infinity;
    for (const [id, node] of this.fish.living()) {
      const fish = this.parts.model.fish.get(id);
      // A node may still be drawn when the model has no such fish any more. Such a node is passed
      // over.
      if (!fish || !this.isAllowed(fish, type)) continue;
      for (const box of marksOf(node).pickBoxes) {
        const { left, right, low, high } = this.seen(box);
        if (x < left || x > right || y < low || y > high) continue;
        // The squared distance is enough to compare. For a box seen from (0, 0) to (40, 20) the
        // middle is (20, 10), so a finger at (30, 10) scores 100.
        const distance = (x - (left + right) / 2) ** 2 + (y - (low + high) / 2) ** 2;
        // Of two boxes equally near, the first one found stays.
        if (distance >= nearest) continue;
        nearest = distance;
        found = { targetFishId: id, targetGeneration: fish.generation };
      }
    }
    return found;
  }

  private isAllowed(fish: Mirror7011Fish, type: number): boolean {
    // Cannons that are not paid may go for any fish. For paid ones the answer depends on the time,
    // so it can change for the same fish.
    return !PAID_CANNONS.has(type) || mirror7011ArcFishAllowed(type, fish, this.parts.clock.now());
  }

  /** The rectangle in which all corners of a box are seen. */
  private seen({ node, center, size }: ReturnType<typeof marksOf>['pickBoxes'][number]) {
    // Inside out at first, so that the first corner sets all four sides.
    const area = { left: Infinity, right: -Infinity, low: Infinity, high: -Infinity };
    // Each bit of i picks a side on one axis. 5 is binary 101, which gives +x, -y and +z; a size
    // of 4 puts the corner 2 away from the center.
    for (let i = 0; i < 8; i++) {
      const corner = {
        x: center.x + (i & 1 ? size.x : -size.x) / 2,
        y: center.y + (i & 2 ? size.y : -size.y) / 2,
        z: center.z + (i & 4 ? size.z : -size.z) / 2,
      };
      const { x, y } = this.parts.screen.pointOf(toWorld(node, corner));
      area.left = Math.min(area.left, x);
      area.right = Math.max(area.right, x);
      area.low = Math.min(area.low, y);
      area.high = Math.max(area.high, y);
    }
    return area;
  }

  trackable(id: string | undefined, type: number): Tracked | undefined {
    const fish = this.parts.model.fish.get(id ?? '');
    const node = fish && this.fish.nodeOf(fish.id);
    // Asked anew in every call, because a fish can stop swimming or become forbidden to this
    // cannon while it is followed.
    if (!node || !isSwimming(fish, this.parts.clock.now()) || !this.isAllowed(fish, type)) return undefined;
    const mark = marksOf(node).lockNode ?? node;
    const point = this.parts.screen.pointOf(mark.worldPosition);
    // The mark decides, not the body: a fish whose mark has left the screen can't be followed,
    // even if part of it still shows.
    return isSeen(point) ? { fish, mark, point } : undefined;
  }
}
