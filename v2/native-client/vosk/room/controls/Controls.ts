import type { Rect, SceneNode } from '../../../../../engine/index';
import {
  createVoskBrannHud,
  createVoskPelkoHud,
  createVoskSeatHud,
  type VoskHudActions,
  type VoskRoomHud,
} from '../../hud';
import type { RoomFeatures } from '../joins';
import type { VoskPond } from '../VoskPond';
import { createPlainHud } from './plain-hud';

/** A game's controls, with what only some games' have. */
interface GameHud {
  readonly hud: VoskRoomHud;
  paint?(): void;
  /** The safe area and the whole screen, as the room's stage counts them. */
  layout?(safe: Rect, full: Rect): void;
}

/** The controls around the pond, kept in step with the room. */
export class Controls {
  private readonly game: GameHud;

  constructor(
    private readonly room: VoskPond,
    private readonly features: RoomFeatures,
    layer: SceneNode,
    actions: VoskHudActions,
  ) {
    this.game = gameHud(room, features, layer, actions);
  }

  paint(): void {
    const { seats, view, weapon, aim, purse } = this.room;
    const rows = seats.members.map((member) => ({
      ...member,
      balance: (member === seats.own && purse.shown) || member.balance,
      cost: seats.costOf(member.weaponLevel),
    }));
    const cannons = view.cannons.map((cannon) => view.viewPoint(cannon));
    const { isOn } = this.features.autoFire;
    this.game.hud.updateSeats(rows, seats.ownSeat, cannons, seats.costOf(weapon.level) ?? '', isOn, aim.lockMode);
    this.game.paint?.();
  }

  layout(safe: Rect, full: Rect): void {
    this.game.layout?.(safe, full);
  }

  tick(now: number): void {
    this.game.hud.draw(now);
  }
}

function gameHud(room: VoskPond, features: RoomFeatures, layer: SceneNode, actions: VoskHudActions): GameHud {
  const { art } = room;
  if (art.brannHud) {
    const hud = createVoskBrannHud(layer, art.brannHud, actions);
    return { hud, layout: (safe, full) => hud.layout(safe, full) };
  }
  if (art.pelkoHud) {
    const hud = createVoskPelkoHud(layer, art.pelkoHud, actions, room.time.now);
    const { props, autoFire } = features;
    if (props) props.onUse = (type, at, ms) => hud.startPropCooldown(type, at, ms);
    const paint = () => {
      hud.updateProps(props?.rows ?? [], room.time.serverAt);
      hud.setAutoPanelOpen(autoFire.isChoosing);
    };
    return { hud, paint };
  }
  if (!art.seatHud) return { hud: createPlainHud(layer, art.buttons, actions) };
  const hud = createVoskSeatHud(layer, art.seatHud, actions);
  const paint = () => {
    const { seats, isInGame } = room;
    const { name: roomName } = room.host.options.room;
    hud.updateQuillInfo({ account: seats.own?.displayName ?? '', roomName, minBet: seats.leastCost });
    hud.setQuillSpeedEnabled(!isInGame);
  };
  return { hud, paint };
}
