import { Button, Node, type sp } from '../../../../../hosted/engine';
import { addNode, addPicture, setBox, type Size } from '../../../../../hosted/kit/nodes';
import type { CorvoAssetName, CorvoSkeletonName } from '../../../../../v2/src/mirror-corvo/art';
import type { Point } from '../../../../../v2/src/records/geometry';
import { frameOf } from '../art/art';
import { addSpine, playSpine } from '../art/spine';

type Faces = readonly [up: CorvoAssetName, down?: CorvoAssetName, disabled?: CorvoAssetName];

/** A button of up to three pictures. */
export function addPictureButton(parent: Node, name: string, faces: Faces, at: Point, click: () => void): Button {
  const [up, down = up, disabled = up] = faces;
  const node = addPicture(parent, name, frameOf(up), at);
  if (!frameOf(up)) drawPlain(node);
  const button = node.addComponent(Button);
  button.transition = Button.Transition.SPRITE;
  button.normalSprite = button.hoverSprite = frameOf(up);
  button.pressedSprite = frameOf(down);
  button.disabledSprite = frameOf(disabled);
  node.on(Button.EventType.CLICK, click);
  return button;
}

const PLAIN = 60;

/** A picture that is lost takes its button's size with it, and nobody could press that. */
function drawPlain(node: Node): void {
  setBox(node, [PLAIN, PLAIN]);
  const look = { fill: '#8a4a1c', line: '#ffd27a', lineWidth: 2 };
  addNode(node, 'plain').view.draw.roundRect(-PLAIN / 2, -PLAIN / 2, PLAIN, PLAIN, 14, look);
}

/** A button that is a figure: its clips show what it is at. */
export class SpineButton {
  readonly node: Node;
  readonly spine: sp.Skeleton;

  constructor(parent: Node, name: string, art: CorvoSkeletonName, at: Point, size: Size, click: () => void) {
    this.spine = addSpine(parent, art, at);
    this.node = this.spine.node;
    this.node.name = name;
    setBox(this.node, size);
    this.show('close');
    this.node.on(Node.EventType.TOUCH_END, click);
    // Else the finger would also fire at what lies below.
    this.node.on(Node.EventType.TOUCH_START, (touch) => touch.stop());
  }

  show(...clips: readonly string[]): void {
    playSpine(this.spine, clips, true);
  }
}
