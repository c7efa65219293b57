import type { HostedRoom } from '../room/HostedRoom';

/** The player's cannon lets go of the fish. */
export function clearSelection(room: HostedRoom, localId: number): void {
  room.manager('AutoShootManager').cancelFishLockAndAutoByID(localId);
  const { fishManager } = room;
  if (fishManager.targetObjScript?.fishID === localId) fishManager.setFishLockIcon(undefined);
}
