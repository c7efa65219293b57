import type { ButtonComponent, LobbyNode } from './engine';
import { walkLobby } from './tree';

/** The games' own scripts on their cards, of which each game has some. */
export interface RoomButton {
  onSingleRoomBtnClickCB?: () => void;
  playAllAnimation?(): void;
  reset?(): void;
}

interface PressedButton {
  Active?(): void;
  onEnable?(): void;
  reset?(): void;
}

interface PressedClip {
  readonly playClip?: unknown;
  ButtonDown?(): void;
}

const PRESSED_BUTTON = 'BtnFuntion';
const ROOM_BUTTON = 'BNRoomBtn';

/** Has a card look chosen, as the game's own scripts do it. */
export function showChosen(slot: LobbyNode): void {
  slot.getComponent<PressedButton>(PRESSED_BUTTON)?.Active?.();
  for (const node of walkLobby(slot)) {
    const clip = node.getComponent<PressedClip>('PlayAnimation');
    if (clip?.playClip) clip.ButtonDown?.();
  }
  slot.getComponent<RoomButton>(ROOM_BUTTON)?.playAllAnimation?.();
}

/** Has it look as before. */
export function resetOriginalLobbySelection(slot: LobbyNode): void {
  const pressed = slot.getComponent<PressedButton>(PRESSED_BUTTON);
  if (pressed?.onEnable) pressed.onEnable();
  else pressed?.reset?.();
  slot.getComponent<RoomButton>(ROOM_BUTTON)?.reset?.();
  const button = slot.getComponent<ButtonComponent>('cc.Button');
  if (button) button.interactable = true;
  slot.scale = { x: 1, y: 1, z: 1 };
}
