import { Button, Color, Component, director, Graphics, Node, UITransform, Vec3 } from '../../../../../hosted/engine';
import { ButtonUtil } from '../util/ButtonUtil';

/** Buttons do, and what listens to fingers itself, as the pockets of a draw. */
function takesTouch(area: UITransform): boolean {
  const button = area.getComponent(Button);
  const isOn = button ? button.enabled && button.interactable : area.node.hasEventListener(Node.EventType.TOUCH_END);
  return isOn && area.node.activeInHierarchy;
}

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
    for (const area of node.parent!.getComponentsInChildren(UITransform)) {
      if (!takesTouch(area)) continue;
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
