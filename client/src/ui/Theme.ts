/*
 * Builds the plain controls that screens share, in one set of colours. Panels, labels and fields
 * are added to the given parent at once. A button joins a drawn node with a page button, and its
 * methods keep the two in step.
 */
import { Label, SceneNode, TextInput, type Color } from '../../../engine/index';
import { attachAccessibleButton, type AccessibleButton } from './AccessibleButton';

export const Theme = {
  background: '#0c1824',
  panel: '#142635',
  panelLight: '#1b3342',
  border: '#2d4855',
  text: '#f3f5ee',
  muted: '#91aab7',
  jade: '#64d9b2',
  jadeDark: '#143f36',
  gold: '#e0c588',
  danger: '#f0988a',
} as const;

const LEADING = 4;
/** Keeps a long caption off the button's border. */
const CAPTION_MARGIN = 8;

/** A rounded surface with a thin border. */
export function panel(
  parent: SceneNode,
  x: number,
  y: number,
  width: number,
  height: number,
  fill: Color = Theme.panel,
  radius = 20,
): SceneNode {
  const node = parent.add(new SceneNode()).at(x, y).size(width, height);
  node.draw.roundRect(0, 0, width, height, radius, { fill, line: Theme.border });
  return node;
}

/** Text of one or more lines; shrinks when it is longer than its width. */
export function text(
  parent: SceneNode,
  value: string,
  x: number,
  y: number,
  size = 20,
  color: Color = Theme.text,
  width = 600,
): Label {
  const lines = value.split('\n').length;
  // The floor of three letter sizes wins for short text: at size 20, two lines need 52 and get 60,
  // while three lines get 76.
  const height = Math.max(3 * size, lines * (size + LEADING) + LEADING);
  const label = new Label(value, { font: 'Arial', size, color, leading: LEADING, overflow: 'shrink', width, height });
  label.input = 'off';
  return parent.add(label).at(x, y);
}

/** A line of input on a panel of its own. */
export function input(
  parent: SceneNode,
  value: string,
  prompt: string,
  x: number,
  y: number,
  width = 360,
  password = false,
): TextInput {
  const ground = panel(parent, x, y, width, 54, Theme.background, 10);
  // The panel takes clicks in the margin around the field, 16 at the sides and 8 above and below,
  // and hands the focus on.
  ground.input = 'box';
  const field = new TextInput({
    font: 'Arial',
    size: 22,
    color: Theme.text,
    prompt,
    promptColor: Theme.muted,
    password,
    maxLength: password ? 128 : 32,
    width: width - 32,
    height: 38,
  });
  field.text = value;
  ground.on('click', () => field.focus());
  return ground.add(field).at(16, 8);
}

/** Takes the pointer over the node's whole box, and over its drawing where that reaches further. */
export function imageButtonHitArea(node: SceneNode): (x: number, y: number) => boolean {
  return (x, y) => {
    // Read at each test, so art drawn after the button was made counts too. Box and art are joined
    // into one rectangle, gaps included.
    const art = node.drawingBounds();
    return (
      x >= Math.min(0, art.x) &&
      y >= Math.min(0, art.y) &&
      x <= Math.max(node.width, art.x + art.width) &&
      y <= Math.max(node.height, art.y + art.height)
    );
  };
}

/**
 * A captioned button that runs its action while it is enabled. Change that through setEnabled:
 * writing the field alone leaves the node's look and input and the page button as they were.
 */
export class ActionButton {
  readonly node: SceneNode;
  readonly label: Label;
  readonly accessible: AccessibleButton;
  enabled = true;

  constructor(
    parent: SceneNode,
    caption: string,
    x: number,
    y: number,
    width: number,
    action: () => void,
    primary = true,
    height = 52,
  ) {
    const node = parent.add(new SceneNode(caption)).at(x, y).size(width, height);
    const { fill, line, color } = primary
      ? { fill: Theme.jade, line: Theme.jade, color: Theme.background }
      : { fill: Theme.panelLight, line: Theme.border, color: Theme.text };
    node.draw.roundRect(0, 0, width, height, 10, { fill, line });
    node.input = 'box';
    node.hitArea = imageButtonHitArea(node);
    this.node = node;
    const room = width - 2 * CAPTION_MARGIN;
    this.label = text(node, caption, CAPTION_MARGIN, 0, 23, color, room).restyle({ align: 'center', valign: 'middle' });
    // The label came with a height of 3 * 23 = 69; left so, its middle would lie below the centre
    // of a button of 52.
    this.label.height = height;
    // Checked here too, since node.click() arrives even when the node's input is off.
    node.on('click', () => {
      if (this.enabled) action();
    });
    node.on('over', () => {
      if (this.enabled) node.alpha = 0.86;
    });
    node.on('out', () => this.showEnabled());
    this.accessible = attachAccessibleButton(node, caption);
  }

  setEnabled(enabled: boolean): void {
    // Compared before the field is overwritten, so a repeated call with the same value leaves the
    // page button alone.
    const changes = enabled !== this.enabled;
    this.enabled = enabled;
    this.node.input = enabled ? 'box' : 'off';
    this.showEnabled();
    // A page button that is still shut would swallow the first press.
    if (changes) this.accessible.sync();
  }

  setCaption(value: string): void {
    this.label.text = value;
    this.accessible.setCaption(value);
  }

  /** For buttons that stay on or off. */
  setPressed(pressed: boolean): void {
    this.accessible.setPressed(pressed);
  }

  private showEnabled(): void {
    this.node.alpha = this.enabled ? 1 : 0.42;
  }
}
