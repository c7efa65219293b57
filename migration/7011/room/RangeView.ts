/*
 * Draws each range attack into one reused outline and hides it again once its time on the
 * presentation clock is over, for which tick has to be called.
 */
import { mirror7011RangeOutline } from '../../../v2/src/mirror7011/range';
import type { Mirror7011RangeAttack } from '../../../v2/src/mirror7011/records';
import { addNode } from '../page/engine/build';
import { cc } from '../page/engine/cc';
import type { Lines } from '../page/engine/members';
import type { RoomParts } from './parts';

const SHOWN = 700;

/** The circle in which a range attack hits, for a moment. */
export class Mirror7011RangeView {
  /**
   * The count goes up with each call of show, but the targets are those of the last one only.
   */
  readonly evidence = { provenance: 'derived', shown: 0, targetRefs: [] as string[], localAwarding: false };
  private readonly lines: Lines;
  private hideAt = 0;

  constructor(private readonly parts: RoomParts) {
    const node = addNode(parts.screen.controls, 'Derived_Native9_Area');
    node.active = false;
    this.lines = node.addComponent(cc.Graphics);
    this.lines.lineWidth = 3;
    this.lines.strokeColor = new cc.Color(255, 216, 66, 220);
  }

  show(range: Mirror7011RangeAttack): void {
    const { lines } = this;
    // The outline must have at least one point, as the drawing starts from the first.
    const [first, ...rest] = mirror7011RangeOutline(range, this.parts.screen.pointOf);
    lines.clear();
    lines.moveTo(first!.x, first!.y);
    for (const { x, y } of rest) lines.lineTo(x, y);
    lines.close();
    lines.stroke();
    lines.node.active = true;
    // A new attack starts the time afresh: shown at 1000 and again at 1500, the outline goes at
    // 2200, not at 1700.
    this.hideAt = this.parts.presentationNow() + SHOWN;
    this.evidence.shown++;
    this.evidence.targetRefs = range.targetRefs.map(({ fishId }) => fishId);
  }

  tick(): void {
    if (this.lines.node.active && this.parts.presentationNow() >= this.hideAt) this.lines.node.active = false;
  }
}
