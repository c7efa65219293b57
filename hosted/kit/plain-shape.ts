import { Label, SceneNode } from '../../engine/index';
import { Component, Sprite, UITransform, type Node } from '../engine';

const LOOK = { fill: '#1b3342', line: '#e0c588', lineWidth: 4 } as const;
const WORDS = { size: 40, margin: 8 };

/** Whether a tree has no pictures at all, or one that should be seen now isn't there. */
function lacksPicture(art: Node): boolean {
  const pictures = art.getComponentsInChildren(Sprite).filter(({ spriteFrame }) => spriteFrame);
  return pictures.length === 0 || pictures.some((each) => each.enabledInHierarchy && !each.spriteFrame!.texture);
}

/** Fills its node's box for as long as a picture is missing. */
class PlainShape extends Component {
  art!: Node;
  words = '';
  #shape: SceneNode | undefined;

  override lateUpdate(): void {
    const isPlain = lacksPicture(this.art);
    if (isPlain === !!this.#shape) return;
    if (isPlain) this.#show();
    else this.#hide();
  }

  override onDestroy(): void {
    this.#hide();
  }

  #show(): void {
    const { x, y, width, height } = this.getComponent(UITransform)!.area;
    const shape = this.node.view.addUnder(new SceneNode('plain')).at(x, y);
    // The line stays within the box, by whose size a mask may hide it.
    const edge = LOOK.lineWidth / 2;
    const radius = Math.min(width, height) / 8;
    shape.draw.roundRect(edge, edge, width - 2 * edge, height - 2 * edge, radius, LOOK);
    const { size, margin } = WORDS;
    // The game writes the prize on a card: the words stand above it.
    const part = height > width / 2 ? 0.4 : 1;
    const box = { width: width - 2 * margin, height: height * part, overflow: 'shrink' } as const;
    shape.add(new Label(this.words, { ...box, size, bold: true, align: 'center', valign: 'middle' })).at(margin, 0);
    this.#shape = shape;
  }

  #hide(): void {
    if (!this.#shape) return;
    this.node.view.removeUnder(this.#shape);
    this.#shape.destroy();
    this.#shape = undefined;
  }
}

/** What can be pressed is seen in any case: a plain shape with these words is in the place of whatever `art` still lacks. */
export function showPlain(pressed: Node, words = '', art = pressed): void {
  Object.assign(pressed.getComponent(PlainShape) ?? pressed.addComponent(PlainShape), { words, art });
}
