/*
 * Builds the seats and controls of one room under a single root node and returns the functions
 * that keep them current. The layout function moves what belongs to a screen edge, updateSeats
 * spreads the room's rows, cannons and switches over seats and buttons, and draw passes the frame
 * time on to the drawer alone. The menu hangs beside root, not under it, and opens through the
 * callback the drawer is given.
 */
import { SceneNode, type Rect } from '../../../../../engine/index';
import { addBackpackButton } from '../parts/backpack-button';
import { BetButtons } from '../parts/BetButtons';
import { seatViews } from '../parts/seat-views';
import { SEATS, STAGE, type VoskHudActions, type VoskRoomHud } from '../room-controls';
import { BrannDrawer } from './BrannDrawer';
import { BrannSeat } from './BrannSeat';
import type { VoskBrannHudArt } from './hud-art';
import { createVoskBrannMenu } from './menu';

export interface VoskBrannHud extends VoskRoomHud {
  /** The safe area and the whole screen, in the room's space. */
  layout(safe: Rect, visible: Rect): void;
}

/** How far the weapon buttons stand below the player's own cannon, by his seat. */
const BETS_BELOW = [-36, -46, 46, 46] as const;

/** The seats and controls of game 38001. */
export function createVoskBrannHud(parent: SceneNode, art: VoskBrannHudArt, actions: VoskHudActions): VoskBrannHud {
  const root = parent.add(new SceneNode('brann-hud')).size(STAGE.width, STAGE.height);
  const seats = SEATS.map((seat) => new BrannSeat(root, art, seat));
  const bets = new BetButtons(root, art, { size: [128, 128], across: 160 }, actions);
  const menu = createVoskBrannMenu(parent, art.menu, actions);
  const drawer = new BrannDrawer(root, art, actions, () => menu.show());
  const backpack = addBackpackButton(
    root,
    { plate: { up: art.bag, down: art.bagDown }, icon: art.bagIcon, title: art.bagTitle },
    { at: [1830, 564], iconY: -24, titleY: 67, touch: [124, 178] },
    actions.inventory,
  );
  return {
    layout(safe, visible) {
      drawer.layout(safe.x);
      backpack.node.x = safe.x + safe.width - 152;
      menu.layout(safe.x, visible);
    },
    updateSeats(rows, ownSeat, cannons, ownCost, isAuto, isLocked) {
      for (const [seat, view] of seatViews(rows, ownSeat, cannons, ownCost).entries()) seats[seat]!.show(view);
      const own = cannons[ownSeat];
      // Cannon heights count up from the bottom edge, so they are turned over here. On a stage
      // 1080 high, a cannon at height 128 in seat 2 gives 952 + 46 = 998. Without an own cannon
      // the buttons get undefined and hide.
      bets.place(own && { x: own.x, y: STAGE.height - own.y + (BETS_BELOW[ownSeat] ?? 0) });
      drawer.auto.switch(isAuto);
      drawer.lock.switch(isLocked);
    },
    draw: (now) => drawer.draw(now),
  };
}
