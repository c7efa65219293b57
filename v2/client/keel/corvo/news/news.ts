import type { SyncRow } from '../../../../src/mirror-corvo/messages';
import type { CorvoRoomEvent, CorvoRoomState } from '../../../../src/mirror-corvo/room-state';
import { sourceCredits } from '../../../../src/numeric/money';
import type { AuthorityPlayer } from '../../../../src/records/authority';
import type { CorvoProjection } from '../projection';

/** One event on its way to the game, with the player whose it is. */
export interface News {
  readonly projection: CorvoProjection;
  readonly room: CorvoRoomState;
  readonly event: CorvoRoomEvent;
  readonly player: AuthorityPlayer;
}

export const isOwn = ({ projection, player }: News): boolean => player.userId === projection.gateway.identity.userId;

/** Whose event it is, what he has now, and when it happened. */
export const owner = ({ event, player }: News): Pick<SyncRow, 'location' | 'userPoint' | 'timeStamp'> => ({
  location: player.seat,
  userPoint: sourceCredits(event.balanceUnits ?? player.balanceUnits),
  timeStamp: event.at,
});
