import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { readUnits } from '../../../../src/mirror-marl/values';
import type { AuthorityPlayer, UnitText } from '../../../../src/records/authority';
import type { MarlProjection } from '../projection';
import type { MarlRoomEvent, MarlRoomState } from '../room-state';

/** An event that the game wasn't told of, with the player whose it is. */
export interface News {
  readonly projection: MarlProjection;
  readonly room: MarlRoomState;
  readonly event: MarlRoomEvent;
  readonly player: AuthorityPlayer;
}

/** Tells of one kind of event. */
export type Teller = (news: News) => readonly (MirrorMarlMessage | undefined)[];

/** What the player has after the event. */
export const balanceOf = ({ event, player }: News): UnitText => readUnits(event.balanceUnits ?? player.balanceUnits);
