import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { takeAway } from '../../hosts/take-away';
import { acquireVoskLobbyModal, GAME_DOM_MODAL_Z_INDEX } from '../../vosk/VoskLobbyModal';
import type { Hall } from '../hall';
import type { Overlay } from '../Overlay';

export interface PageLayer {
  readonly element: HTMLElement;
  readonly overlay: Overlay;
}

/** Covers the window with an element for a hosted page. The canvas hall is hidden meanwhile, from the keyboard too. */
export function openPageLayer(hall: Hall, id: string, label: string): PageLayer {
  const overlay = hall.open();
  const element = document.createElement('div');
  Object.assign(element, { id, role: 'dialog', ariaModal: 'true', ariaLabel: label });
  element.style.cssText = `position:fixed;inset:0;z-index:${GAME_DOM_MODAL_Z_INDEX};background:#062a44`;
  document.body.append(element);
  overlay.onClose(() => takeAway(element));
  overlay.onClose(acquireVoskLobbyModal(hall.root, () => AccessibleButton.syncAll()));
  return { element, overlay };
}
