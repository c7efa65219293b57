import { SOURCES } from '../../../src/primitives/sources';
import type { HallRoom, HallWallet } from '../../../src/records/hall';
import { isCancellation } from '../../SubgameAssets';
import type { Hall } from '../hall';
import { roomEntryMoney } from '../HallAdmission';
import { CANNON_MISFIT, NO_CANNON, TIER_CHANGED, TIER_NOT_OPEN, tooFewCoins } from '../texts';
import { behindPicture } from './behind-picture';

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
    if (!shown) throw new Error(TIER_NOT_OPEN);
    // He sees at once that he was heard. The entry's own picture follows without a gap.
    const { rooms } = await behindPicture(hall, SOURCES[shown.productId], () => hall.refresh());
    if (!isOpen()) return;
    const room = findNow(shown, rooms);
    requireMoney(hall.data, room);
    requireCannons(hall.data, room, CANNON_MISFIT);
    await hall.whileBusy(() => hall.options.enter(room));
  } catch (error) {
    if (isCancellation(error) || !isOpen()) return;
    hall.close();
    hall.options.fail(error);
  }
}
