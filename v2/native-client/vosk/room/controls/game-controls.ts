/*
 * Builds the controls for each kind of game from the pictures in the room's art. Each function
 * returns undefined when those pictures are missing, and `Controls` then falls back to the plain
 * ones. What a game needs beyond the common HUD goes into the optional `paint` and `layout`, which
 * `Controls` calls after the seats are updated and when the screen is laid out.
 */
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

/** A game's controls, with what only some games' have. */
export interface GameControls {
  readonly hud: VoskRoomHud;
  paint?(): void;
  /** The safe area and the whole screen, as the room's stage counts them. */
  layout?(safe: Rect, full: Rect): void;
}

/** Nothing where the game's own pictures are missing. */
export type CreateControls = (
  room: VoskPond,
  layer: SceneNode,
  actions: VoskHudActions,
  features: RoomFeatures,
) => GameControls | undefined;

export const brannControls: CreateControls = ({ art }, layer, actions) => {
  if (!art.brannHud) return undefined;
  const hud = createVoskBrannHud(layer, art.brannHud, actions);
  return { hud, layout: (safe, full) => hud.layout(safe, full) };
};

export const pelkoControls: CreateControls = ({ art, time }, layer, actions, { props, autoFire }) => {
  if (!art.pelkoHud) return undefined;
  const hud = createVoskPelkoHud(layer, art.pelkoHud, actions, time.now);
  // The cooldown is shown when the props report a use, not when the button is pressed.
  if (props) props.onUse = (type, at, ms) => hud.startPropCooldown(type, at, ms);
  const paint = () => {
    // A room without props still clears the row, with an empty list.
    hud.updateProps(props?.rows ?? [], time.serverAt);
    hud.setAutoPanelOpen(autoFire.isChoosing);
  };
  return { hud, paint };
};

/** Of games 14003 and 38002. */
export const seatControls: CreateControls = (room, layer, actions) => {
  const { seatHud } = room.art;
  if (!seatHud) return undefined;
  const hud = createVoskSeatHud(layer, seatHud, actions);
  const paint = () => {
    const { seats, isInGame } = room;
    const { name: roomName } = room.host.options.room;
    hud.updateQuillInfo({ account: seats.own?.displayName ?? '', roomName, minBet: seats.leastCost });
    // The speed can't be changed while the player is in a bonus game.
    hud.setQuillSpeedEnabled(!isInGame);
  };
  return { hud, paint };
};
