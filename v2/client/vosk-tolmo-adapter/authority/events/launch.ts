/*
 * Shows a shot leaving its cannon and stores it under its key, where the later impact or refund
 * finds it. A key that is in flight or settled is passed over, so a launch told again shows
 * nothing.
 */
import { projectileView } from '../shots/projectile-view';
import { shotKey } from '../shots/Shots';
import type { Teller } from './happening';

export const tellLaunch: Teller = (parts, { event, seat, member, weapon, presentation }) => {
  const { room, fish, shots, fire } = parts;
  const key = shotKey(event);
  if (shots.get(key) || shots.isSettled(key)) return;
  const { rotation = presentation.rotation } = event;
  const isFree = Boolean(event.free || presentation.free);
  const launch = { ...event, seat, weaponLevel: weapon, rotation, free: isFree };
  const view = projectileView(room, fish, launch, room.newLocalId());
  room.renderer.launch(view);
  room.renderer.projectiles([view]);
  // Rotation and aim are stored as the view has them, and an impact on an area is later compared
  // with this aim.
  shots.launch(key, {
    localId: view.bulletId,
    seat,
    weaponLevel: weapon,
    rotation: view.rotation,
    ...(member && { playerId: member.playerId }),
    ...(view.aim && { aim: view.aim }),
  });
  if (seat === room.ownSeat) fire.launched(event, weapon, isFree);
};
