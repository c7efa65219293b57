/*
 * Places a pair of buttons at equal distances left and right of a moving point, and hides both
 * while there is no such point. The owner fixes size, distance and callbacks once, then calls
 * place whenever the cannon may have moved.
 */
import type { Point, Rect, SceneNode } from '../../../../../engine/index';
import type { VoskHudActions } from '../room-controls';
import { PictureButton } from '../../../kit/controls/PictureButton';
import type { Size } from '../../../kit/controls/pictures';
import type { FrameArt } from '../../../kit/picture/frame-art';

export type BetFaces = Readonly<Record<'minus' | 'minusDown' | 'plus' | 'plusDown', FrameArt>>;

interface BetPlan {
  readonly size: Size;
  /** How far each stands from the cannon. */
  readonly across: number;
  readonly area?: Rect;
}

/** One weapon down and up, on both sides of the player's own cannon. */
export class BetButtons {
  private readonly minus: PictureButton;
  private readonly plus: PictureButton;
  private readonly across: number;

  constructor(
    parent: SceneNode,
    art: BetFaces,
    { size, across, area }: BetPlan,
    actions: Pick<VoskHudActions, 'minus' | 'plus'>,
  ) {
    // Kept because place needs it on every move; the rest of the plan goes straight into the
    // buttons.
    this.across = across;
    const both = { size, area };
    const { minus, minusDown, plus, plusDown } = art;
    const faces = { minus: { up: minus, down: minusDown }, plus: { up: plus, down: plusDown } };
    this.minus = new PictureButton(parent, { ...both, caption: '减炮', faces: faces.minus, press: actions.minus });
    this.plus = new PictureButton(parent, { ...both, caption: '加炮', faces: faces.plus, press: actions.plus });
    // Both begin hidden, since no cannon is known yet.
    this.place(undefined);
  }

  /** The point between them, on the stage. Hidden without one. */
  place(middle: Point | undefined): void {
    const { minus, plus, across } = this;
    minus.node.visible = plus.node.visible = !!middle;
    // The old position stays as it was, which doesn't show while the buttons are hidden.
    if (!middle) return;
    // With a distance of 160 and the middle at x 516, minus goes to 356 and plus to 676.
    minus.node.at(middle.x - across, middle.y);
    plus.node.at(middle.x + across, middle.y);
  }
}
