import { Button, Color, Component, director, Graphics, Node, UITransform, Vec3 } from '../../../../../hosted/engine';
import { ButtonUtil } from '../util/ButtonUtil';

/** Outlines all that can be touched, in every scene. */
class ButtonSigns extends Component {
  private pen!: Graphics;

  override onLoad(): void {
    this.pen = this.node.addComponent(Graphics);
    this.pen.lineWidth = 5;
    this.pen.strokeColor = Color.WHITE;
  }

  override update(): void {
    const { pen, node } = this;
    pen.clear();
    if (!ButtonUtil.showButtonRect) return;
    // In front of whatever has come since.
    node.siblingIndex = node.parent!.children.length - 1;
    for (const button of node.parent!.getComponentsInChildren(Button)) {
      const area = button.enabledInHierarchy && button.interactable && button.getComponent(UITransform);
      if (!area) continue;
      const { x, y, width, height } = area.worldBounds();
      const corner = node.fromWorld(new Vec3(x, y, 0));
      pen.rect(corner.x, corner.y, width, height);
    }
    pen.stroke();
  }
}

export function placeButtonSigns(): void {
  const canvas = director.getScene()?.getChildByName('Canvas');
  if (!canvas) return;
  const node = new Node('ButtonSigns');
  node.layer = canvas.layer;
  canvas.addChild(node);
  node.addComponent(ButtonSigns);
}
