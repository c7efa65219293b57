import { Button, Node, UITransform, type ClickHandler } from '../../../../../hosted/engine';

/** Areas of the screen that answer a tap. */
export const ButtonUtil = {
  /** Developers see where they are. */
  showButtonRect: false,

  /** A click calls that method of that component of the target. */
  attachButtonNode(
    parent: Node,
    target: Node,
    component: string,
    handler: string,
    data: unknown,
    width: number,
    height: number,
  ): Button {
    const node = new Node('Button');
    node.layer = parent.layer;
    node.addComponent(UITransform).setContentSize(width, height);
    const button = node.addComponent(Button);
    button.handlers = [ButtonUtil.makeEventHandler(target, component, handler, data)];
    parent.addChild(node);
    return button;
  },

  makeEventHandler: (node: Node, script: string, method: string, data: unknown): ClickHandler => ({
    node,
    script,
    method,
    data,
  }),

  /** As if it had been tapped. */
  fakeTouchButton(node: Node): void {
    const button = node.getComponent(Button);
    if (button?.interactable && button.enabledInHierarchy) button.click();
  },
};
