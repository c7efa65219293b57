import { isInteger, requireValue } from '../../src/primitives';
import { LOBBY_HIDDEN } from '../../src/vosk/lobby-nodes';
import type { VoskLobbyModel } from '../vosk/lobby/model';
import type { RoomButton } from './chosen-look';
import { classNamed } from './class-names';
import type { LobbyEngine, LobbyNode } from './engine';
import { LOBBY_GAMES } from './games';
import { restorePublishedLobbyArtwork } from './labels/restore';
import { walkLobby } from './tree';

/** The hall shows the player and his settings, and the game's own way out would leave it alone. */
const HIDDEN: ReadonlySet<string> = new Set([...LOBBY_HIDDEN, 'CloseBtn', 'Close_BTN']);

export interface LobbySlots {
  readonly nodes: readonly LobbyNode[];
  /** The games' own animations may switch buttons: this puts them right. */
  maintain(): void;
}

/** Whether a card can be chosen. */
export const isOpen = ({ cards }: VoskLobbyModel, visualSlot: unknown): visualSlot is number =>
  isInteger(visualSlot) && cards[visualSlot]?.status === 'available';

/** Has the game's own cards show the rooms, and tell of a press on one that is open. */
export function bindPublishedLobby(
  engine: LobbyEngine,
  lobby: LobbyNode,
  model: VoskLobbyModel,
  select: (visualSlot: number) => void,
  focus: (visualSlot: number) => void,
): LobbySlots {
  const { sourceId, visualSlots } = model.source;
  const { TOUCH_END, MOUSE_ENTER } = engine.Node.EventType;
  const { slots, roomButton } = LOBBY_GAMES[sourceId];
  const nodes = slots(lobby);
  requireValue(nodes.length >= visualSlots, 'VOSK_LOBBY_SOURCE_SLOTS');
  for (const node of walkLobby(lobby)) if (HIDDEN.has(node.name)) node.active = false;

  for (const [i, slot] of nodes.entries()) {
    const card = model.cards[i];
    slot.active = card !== undefined;
    if (!card) continue;
    restorePublishedLobbyArtwork(engine, slot, card, sourceId);
    const press = () => {
      if (isOpen(model, i)) select(i);
    };
    if (isOpen(model, i) && roomButton && classNamed(engine, roomButton)) {
      const script = slot.getComponent<RoomButton>(roomButton) ?? slot.addComponent<RoomButton>(roomButton);
      script.onSingleRoomBtnClickCB = press;
    }
    slot.on(TOUCH_END, press);
    slot.on(MOUSE_ENTER, () => focus(i));
  }

  const maintain = () => {
    for (const [i, slot] of nodes.entries()) {
      const button = slot.getComponent(engine.Button);
      if (button) button.interactable = isOpen(model, i);
    }
  };
  maintain();
  return { nodes, maintain };
}
