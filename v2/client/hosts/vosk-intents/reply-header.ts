import type { VoskEntry } from './entry';

/** What every answer to a page begins with. */
export const replyHeader = ({ gameType, gamePack, roomId, epoch, ownSeat }: VoskEntry) => ({
  protocol: 1,
  gameType,
  gamePack,
  roomId,
  epoch,
  ownSeat,
});
