/*
 * Puts the pack's plus or minus picture on a bet button and swaps it while the button is held.
 * Presses come from the canvas node or from the accessible page element, and both feed one pressed
 * flag, so the picture is redrawn only when that flag changes.
 */
import type { ActionButton } from '../../../../client/src/ui/Theme';
import { controlPicture } from './control-art';
import { controlNames } from './control-names';
import { fitImage } from './fit-image';

/** Dresses the button that lowers (a direction below 0) or raises the bet. Gives what takes its listeners off again. */
export function skinPymNativeBetButton(button: ActionButton, pack: number, direction: number): () => void {
  const { node, label } = button;
  const step = direction < 0 ? 'minus' : 'plus';
  const show = (image: string) => {
    node.draw.clear();
    fitImage(node, controlPicture(pack, image).texture, node.width, node.height);
  };
  const { [step]: idle, pressed: held } = controlNames(pack);
  show(idle);
  label.visible = false;
  node.hitArea = { x: 0, y: 0, width: node.width, height: node.height };
  // Without held pictures no listeners are added, so there is nothing to take off.
  if (!held) return () => {};
  return followPress(button, (pressed) => show(pressed ? held[step] : idle));
}

/** Tells when a button is held, by the canvas or by its page twin. */
function followPress({ node, accessible }: ActionButton, show: (pressed: boolean) => void): () => void {
  let pressed = false;
  const press = (held: boolean) => {
    // A button whose input is off can't start to look pressed, but a release still gets through.
    const next = held && node.input !== 'off';
    if (next === pressed) return;
    pressed = next;
    show(next);
  };
  const release = () => press(false);
  const ends = [node.on('down', () => press(true)), node.on('up', release), node.on('out', release)];

  let element: Element | undefined;
  const isOver = ({ clientX, clientY }: PointerEvent) => {
    // Without a pressed element this is false, so moves after a release don't press the button
    // again. The right and bottom edges count as outside.
    const box = element?.getBoundingClientRect();
    return !!box && clientX >= box.left && clientX < box.right && clientY >= box.top && clientY < box.bottom;
  };
  accessible.setPointerHandlers({
    down({ target }) {
      if (node.input === 'off' || !(target instanceof Element)) return false;
      element = target;
      press(true);
      return true;
    },
    move: (event) => press(isOver(event)),
    up(event) {
      // Must be read before the element is cleared, or each release would count as outside and
      // never click.
      const hit = isOver(event);
      element = undefined;
      release();
      if (hit) node.click();
    },
    cancel() {
      element = undefined;
      release();
    },
  });
  // Takes off the listeners alone: the picture, the hit area and the hidden label stay as they
  // are.
  return () => {
    accessible.setPointerHandlers();
    for (const end of ends) end();
  };
}
