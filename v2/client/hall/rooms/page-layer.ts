import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import type { Hall } from '../hall';
import type { Overlay } from '../Overlay';

/** Above the canvas and its buttons, below the loading dialog. */
const Z_INDEX = 3000;

export interface PageLayer {
  readonly element: HTMLElement;
  readonly overlay: Overlay;
}

/** Covers the window with an element for a hosted page. The canvas hall is hidden meanwhile, from the keyboard too. */
export function openPageLayer(hall: Hall, id: string, label: string): PageLayer {
  const overlay = hall.open();
  const element = document.createElement('div');
  Object.assign(element, { id, role: 'dialog', ariaModal: 'true', ariaLabel: label });
  element.style.cssText = `position:fixed;inset:0;z-index:${Z_INDEX};background:#062a44`;
  document.body.append(element);
  hall.root.visible = false;
  overlay.onClose(() => {
    element.remove();
    hall.root.visible = true;
  });
  AccessibleButton.syncAll();
  return { element, overlay };
}
