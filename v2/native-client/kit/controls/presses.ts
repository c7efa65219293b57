import { attachAccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { SceneNode, type PointerEvent, type Rect } from '../../../../engine/index';

export interface Pressed {
  readonly click?: (() => void) | undefined;
  /** Acts as soon as the pointer goes down. A click without that, as by the keyboard, counts too. */
  readonly press?: () => void;
  /** The pointer has gone down on it, or has let go or left. */
  readonly hold?: (isHeld: boolean) => void;
}

const stop = (event: PointerEvent): void => event.stop();

/** Keeps presses in that part of the node from all that lies below it, and hands out none. */
export function shield(node: SceneNode, area: Rect): void {
  node.input = 'box';
  node.hitArea = area;
  node.on('down', stop);
  node.on('click', stop);
}

/** Acts on clicks beside all that lies on the node. One that began there and slid off is none. */
export function onClickBeside(node: SceneNode, act: () => void): void {
  let pressed: SceneNode | undefined;
  node.on('up', ({ target }) => void (pressed = target));
  node.on('click', () => {
    if (pressed === node) act();
  });
}

/** Makes a part of the node take presses. None gets through to the battle: there it would be a shot. */
export function takePresses(node: SceneNode, area: Rect, caption: string, { click, press, hold }: Pressed): SceneNode {
  const touch = node.add(new SceneNode()).at(area.x, area.y).size(area.width, area.height);
  touch.input = 'box';
  let hasPressed = false;
  touch.on('down', (event) => {
    event.stop();
    hold?.(true);
    press?.();
    hasPressed = true;
  });
  const release = () => hold?.(false);
  touch.on('up', release);
  touch.on('out', release);
  touch.on('click', (event) => {
    event.stop();
    release();
    click?.();
    if (!hasPressed) press?.();
    hasPressed = false;
  });
  if (click ?? press) attachAccessibleButton(touch, caption);
  return touch;
}
