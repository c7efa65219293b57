import { backOut, between, clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { PymArmatureActor } from '../../art';
import type { BubblePlan } from './lantern-contract';

export const SPREAD_MS = 1000;

/** Its way to the winner, from a moment of the lantern's life on. */
export interface Leave {
  readonly at: number;
  readonly to: Point;
  readonly ms: number;
  /** In a bow, else straight. */
  readonly bowed: boolean;
}

/** A bubble that springs to its place, waits there, and flies to the winner. Times count from the lantern's capture. */
export class LanternBubble {
  leave: Leave | undefined;
  isHome = false;

  constructor(
    readonly actor: PymArmatureActor,
    readonly plan: BubblePlan,
    private readonly course: { readonly from: Point; readonly to: Point; readonly at: number; readonly grows: boolean },
  ) {}

  /** Since it has sprung, in milliseconds. */
  ageAt(ms: number): number {
    return ms - this.course.at;
  }

  /** How long its way to a point takes, where 500 of the pack's units take `pace`. */
  flightMs(to: Point, pace: number): number {
    const { x, y } = this.course.to;
    return (Math.hypot(to.x - x, to.y - y) / SOURCE_SCALE / 500) * pace;
  }

  tick(ms: number): void {
    const { node } = this.actor;
    const { leave, course } = this;
    const age = this.ageAt(ms);
    node.visible = age >= 0 && !this.isHome;
    if (!node.visible) return;
    if (leave && ms >= leave.at) {
      const share = clamped((ms - leave.at) / Math.max(1, leave.ms));
      const [alongX, alongY] = leave.bowed ? bow(share) : [share, share];
      const { x, y } = between(course.to, leave.to, alongX, alongY);
      node.at(x, y);
      this.isHome = share === 1;
      node.visible = !this.isHome;
      return;
    }
    const share = clamped(age / SPREAD_MS);
    const { x, y } = between(course.from, course.to, backOut(share));
    node.at(x, y).scale(course.grows ? SOURCE_SCALE * (0.1 + 0.9 * share) : SOURCE_SCALE);
  }
}

const bow = (share: number) => [Math.sin((share * Math.PI) / 2), (1 - Math.cos(share * Math.PI)) / 2] as const;
