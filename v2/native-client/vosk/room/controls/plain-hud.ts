/*
 * Draws simple buttons and seat labels that work without a game's own HUD pictures. The buttons
 * and the three labels of the controls are made once, and the labels of a seat when somebody first
 * sits there. From then on `updateSeats` only changes texts, places and visibility, so there is
 * nothing to draw by the clock.
 */
import type { Label, SceneNode } from '../../../../../engine/index';
import type { VoskFrameArt } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { STAGE } from '../../art/stage';
import type { VoskHudActions, VoskRoomHud } from '../../hud';
import { button, label } from './room-button';

type Action = Extract<keyof VoskHudActions, 'exit' | 'settings' | 'minus' | 'plus' | 'auto' | 'lock' | 'inventory'>;

const BUTTONS: readonly (readonly [action: Action, caption: string, x: number, y: number])[] = [
  ['exit', '退出', 1760, 45],
  ['settings', '声音设置', 1430, 45],
  ['minus', '－', 804, 1025],
  ['plus', '＋', 1116, 1025],
  ['auto', '自动', 1760, 855],
  ['lock', '锁定', 1760, 741],
  ['inventory', '道具', 1560, 45],
];

const ON = '开启';
/** Names stand behind the cannons, with the balances below them. */
const LINES = { bottom: 24, top: -73, next: 23 } as const;

/** Seats and controls for a game whose own ones are missing. */
export function createPlainHud(
  parent: SceneNode,
  art: ReadonlyMap<string, VoskFrameArt>,
  actions: VoskHudActions,
): VoskRoomHud {
  const cost = label(parent, '', 960, 1026, 34);
  const auto = label(parent, '', 1760, 897, 22);
  const lock = label(parent, '', 1760, 783, 22);
  for (const [action, caption, x, y] of BUTTONS) {
    const press = actions[action];
    // Actions that the room doesn't offer, such as an inventory, get no button. Art is optional
    // too: without it the button shows its caption.
    if (press) button(parent, caption, { x, y, art: art.get(action) }, press);
  }
  const seats = new Map<number, { readonly node: SceneNode; readonly name: Label; readonly balance: Label }>();
  const seatAt = (seat: number) => {
    const node = effectNode(parent);
    // Seats 0 and 1 have their name 24 below the cannon's point and the balance at 47. The others
    // have them above it, at -73 and -50.
    const y = seat < 2 ? LINES.bottom : LINES.top;
    const name = label(node, '', 0, y, 18, '#fbf6ed');
    return { node, name, balance: label(node, '', 0, y + LINES.next, 24) };
  };
  return {
    updateSeats(rows, _, cannons, ownCost, isAuto, isLocked) {
      // An empty cost leaves the last one standing.
      if (ownCost) cost.text = ownCost;
      auto.text = isAuto ? ON : '';
      lock.text = isLocked ? ON : '';
      // All are hidden first, so that a seat whose player has left, and which has no row any more,
      // disappears. Its labels are kept for the next player.
      for (const { node } of seats.values()) node.visible = false;
      for (const { seat, displayName, balance } of rows) {
        const cannon = cannons[seat];
        if (!cannon) continue;
        const shown = seats.get(seat) ?? seatAt(seat);
        seats.set(seat, shown);
        shown.node.visible = true;
        // Cannons are given with y upwards, but the stage counts it downwards.
        shown.node.at(cannon.x, STAGE.height - cannon.y);
        shown.name.text = displayName;
        shown.balance.text = balance;
      }
    },
    draw: () => {},
  };
}
