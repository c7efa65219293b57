import type { HallRoom, HallWallet } from '../../../src/records/hall';
import type { Hall } from '../hall';
import { roomEntryMoney } from '../HallAdmission';
import { CANNON_MISFIT, NO_CANNON, TIER_CHANGED, TIER_NOT_OPEN, tooFewCoins } from '../texts';

export function requireMoney(wallet: HallWallet, room: HallRoom): void {
  const { enough, minimumText } = roomEntryMoney(wallet, room);
  if (!enough) throw new Error(tooFewCoins(minimumText));
}

/** One owned cannon must fit the room, and so must the one in use. */
export function requireCannons({ cannons, equipped }: HallWallet, { cannonIds }: HallRoom, noneFits = NO_CANNON): void {
  if (!cannons.some(({ id }) => cannonIds.includes(id))) throw new Error(noneFits);
  if (equipped && !cannonIds.includes(equipped)) throw new Error(CANNON_MISFIT);
}

/** The room as it is published now, which must still be the one that the player was shown. */
export function currentRoom(shown: HallRoom, rooms: readonly HallRoom[]): HallRoom {
  const { productId, roomTypeId, releaseId } = shown;
  const room = rooms.find((each) => each.productId === productId && each.roomTypeId === roomTypeId);
  if (room?.releaseId !== releaseId) throw new Error(TIER_CHANGED);
  return room;
}

/** Enters the room of a chosen tier after a last look at rooms and wallet. `isOpen`: the player still sees the choice. */
export async function enterTier(
  hall: Hall,
  isOpen: () => boolean,
  shown: HallRoom | undefined,
  findNow = currentRoom,
): Promise<void> {
  if (hall.busy || !isOpen()) return;
  try {
    await hall.whileBusy(async () => {
      if (!shown) throw new Error(TIER_NOT_OPEN);
      const { rooms } = await hall.refresh();
      if (!isOpen()) return;
      const room = findNow(shown, rooms);
      requireMoney(hall.data, room);
      requireCannons(hall.data, room, CANNON_MISFIT);
      await hall.options.enter(room);
    });
  } catch (error) {
    if (!isOpen()) return;
    hall.close();
    hall.options.fail(error);
  }
}
