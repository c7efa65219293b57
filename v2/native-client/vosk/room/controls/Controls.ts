/*
 * Holds the controls of one room and feeds them its state. The game brings its own controls if it
 * can, and otherwise the plain ones take their place. `paint` pushes seats, costs and the state of
 * the hand after a change, while `tick` draws by the clock.
 */
import type { Rect, SceneNode } from '../../../../../engine/index';
import type { VoskHudActions } from '../../hud';
import type { RoomFeatures } from '../joins';
import type { VoskPond } from '../VoskPond';
import type { GameControls } from './game-controls';
import { createPlainHud } from './plain-hud';

/** The controls around the pond, kept in step with the room. */
export class Controls {
  private readonly game: GameControls;

  constructor(
    private readonly room: VoskPond,
    features: RoomFeatures,
    layer: SceneNode,
    actions: VoskHudActions,
  ) {
    const own = room.game.controls(room, layer, actions, features);
    this.game = own ?? { hud: createPlainHud(layer, room.art.buttons, actions) };
  }

  paint(): void {
    const { seats, view, weapon, hand, purse } = this.room;
    const rows = seats.members.map((member) => ({
      ...member,
      balance: (member === seats.own && purse.shown) || member.balance,
      cost: seats.costOf(member.weaponLevel),
    }));
    const cannons = view.cannons.map((cannon) => view.viewPoint(cannon));
    this.game.hud.updateSeats(
      rows,
      seats.ownSeat,
      cannons,
      seats.costOf(weapon.level) ?? '',
      hand.isAutomatic,
      hand.isLocking,
    );
    this.game.paint?.();
  }

  layout(safe: Rect, full: Rect): void {
    this.game.layout?.(safe, full);
  }

  tick(now: number): void {
    this.game.hud.draw(now);
  }
}
