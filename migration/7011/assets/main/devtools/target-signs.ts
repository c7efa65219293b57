/*
 * Marks the battle's active targets for developers, with outlines of their hit boxes and with
 * names. The two flags in `shown` are set from outside and read afresh in each update, so a switch
 * takes effect by the next frame. Outlines are wiped and drawn again every time, while labels are
 * kept by target and destroyed once their target is no longer named.
 */
import { Color, Component, Graphics, Label, Node, Vec3, type BoxCollider } from '../../../../../hosted/engine';
import { CollideSymbolComponent } from '../battle/collision/CollideProxy';
import { SymbolProxy } from '../battle/targets/SymbolProxy';
import { partsOf } from '../battle/targets/swimming';
import { CanvasUtil } from '../util/CanvasUtil';

/** What is shown of all targets. */
export const shown = { boxes: false, names: false };

/**
 * Shares of a box's size, measured from its center: with center 10 and size 4 the sides lie at 8
 * and 12.
 */
const SIDES = [-0.5, 0.5] as const;
/** Around one side of a box. */
const CORNERS = [SIDES[0], SIDES[1]].flatMap((x) =>
  (x < 0 ? SIDES : SIDES.slice().reverse()).map((y) => [x, y] as const),
);

/** Says what each target is, and outlines where it is hit. */
export class TargetSigns extends Component {
  private pen!: Graphics;
  /**
   * After each update it holds just the targets that were named in it.
   */
  private readonly labels = new Map<Node, Label>();

  override onLoad(): void {
    this.pen = this.node.addComponent(Graphics);
    this.pen.lineWidth = 2;
    this.pen.strokeColor = new Color(255, 255, 0, 255);
  }

  override update(): void {
    const targets = Array.from(SymbolProxy.getInstance().getSymbolMap().values()).filter(({ active }) => active);
    // Comes before the flag is asked, so that switching off also removes the last outlines.
    this.pen.clear();
    if (shown.boxes) for (const target of targets) this.outline(target);
    // Dying targets lose their name but are still outlined while they are active.
    const named = shown.names ? targets.filter((target) => !partsOf(target).symbol.isDeath()) : [];
    for (const target of named) this.name(target);
    // With names switched off `named` is empty, and all labels go. A Map allows the current entry
    // to be deleted on the way.
    for (const [target, label] of this.labels) {
      if (named.includes(target)) continue;
      label.node.destroy();
      this.labels.delete(target);
    }
  }

  private outline(target: Node): void {
    const { pen } = this;
    for (const box of target.getComponent(CollideSymbolComponent)?.getBoxes() ?? []) {
      if (!box.enabledInHierarchy) continue;
      // Both faces list their corners in the same order, so corner i of one belongs to corner i of
      // the other.
      const [near, far] = SIDES.map((z) => CORNERS.map(([x, y]) => cornerOf(box, x, y, z)));
      for (const [first, ...others] of [near!, far!]) {
        pen.moveTo(first!.x, first!.y);
        for (const { x, y } of others) pen.lineTo(x, y);
        pen.close();
      }
      // These four edges join the faces, whose outlines have four each: twelve in all.
      for (const [i, { x, y }] of near!.entries()) {
        pen.moveTo(x, y);
        pen.lineTo(far![i]!.x, far![i]!.y);
      }
    }
    pen.stroke();
  }

  private name(target: Node): void {
    let label = this.labels.get(target);
    if (!label) {
      const node = new Node('TargetName');
      // Cameras choose by layer, so the label takes that of its parent to be seen along with it.
      node.layer = this.node.layer;
      label = node.addComponent(Label);
      label.fontSize = label.lineHeight = 16;
      this.node.addChild(node);
      this.labels.set(target, label);
    }
    // Set in every update, for the target moves on and its message may change.
    label.string = partsOf(target).symbol.getData().logMessage;
    label.node.setPosition(CanvasUtil.getVecPosition(target));
  }
}

/** On the screen. */
function cornerOf({ node, center, size }: BoxCollider, x: number, y: number, z: number): Vec3 {
  // Still in the node's own space; `toWorld` places it before it is projected.
  const corner = new Vec3(center.x + size.x * x, center.y + size.y * y, center.z + size.z * z);
  return CanvasUtil.getPointPosition(node.toWorld(corner));
}
