import { MIRROR7011_JACKPOT_MODE, type Mirror7011SourceState } from '../../../v2/src/mirror7011/source-state';
import type { Feature, Room, Seat } from '../../rooms/room';
import { Bowls } from './bowls';
import { Jackpots } from './jackpots';
import { Magazines } from './magazines';
import { STAMP } from './rule-records';

/** Tells each player's own things in one row: his bowls, his free shots, and the jackpots that he may win. */
export class SourceStates implements Feature {
  constructor(private readonly room: Room) {}

  state() {
    const here = this.room.seats.filter(({ goneAt }) => goneAt === undefined);
    return { sourceStates: here.map((seat) => ({ sessionId: seat.sessionId, ...this.rowOf(seat) })) };
  }

  private rowOf(seat: Seat): Mirror7011SourceState {
    const { room } = this;
    const magazines = Magazines.of(room).rowsOf(seat);
    return {
      schema: 'm7011-source-state-v1',
      ruleVersion: STAMP.ruleVersion,
      ownerSeat: seat.number,
      // Clients only ask which of two rows is the newer one.
      revision: room.tick,
      ...Bowls.of(room).fieldsOf(seat),
      jackpotMode: MIRROR7011_JACKPOT_MODE,
      jackpotUnits: Jackpots.of(room).units(),
      ...(magazines.length > 0 && { magazines }),
    };
  }
}
