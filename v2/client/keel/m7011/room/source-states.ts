import { projectMirror7011SourceState, type Mirror7011SourceState } from '../../../../src/mirror7011/source-state';
import { requireValue } from '../../../../src/primitives';
import type { M7011Memory } from '../memory';
import { playerOf, type M7011OwnerRow, type M7011RoomState } from '../room-state';

/** A player's right to empty his treasure bowls, as he last saw it. */
export interface NativeClaim {
  readonly owner: string;
  readonly state: Mirror7011SourceState;
}

/** The claims of one room and epoch. */
export interface NativeClaims {
  scope: string;
  readonly byId: Map<string, NativeClaim>;
}

const ownerOf = (room: M7011RoomState, { sessionId, ownerSeat }: M7011OwnerRow) =>
  sessionId === undefined ? room.players.find(({ seat }) => seat === ownerSeat) : playerOf(room, sessionId);

/** The owners' bowls, jackpots and magazines. Claims among them are kept for their collection. */
export function sourceStatesOf(
  { claims, faults }: Pick<M7011Memory, 'claims' | 'faults'>,
  room: M7011RoomState,
): Mirror7011SourceState[] {
  const scope = JSON.stringify([room.roomId, room.epoch]);
  if (claims.scope !== scope) claims.byId.clear();
  claims.scope = scope;
  return (room.sourceStates ?? []).flatMap((row) => {
    const owner = ownerOf(room, row);
    const read = () => {
      requireValue(owner?.seat === row.ownerSeat, 'KEEL_7011_SOURCE_STATE_OWNER');
      const state = projectMirror7011SourceState(row);
      // Whichever bowl he then takes pays what both hold. Not every authority tells the sum.
      if (state.claimRoute === 'dual')
        state.ownedBowlUnits ??= String(BigInt(state.faBudgetUnits) + BigInt(state.caiBudgetUnits));
      if (state.claimId !== undefined) claims.byId.set(state.claimId, { owner: owner.sessionId, state });
      return state;
    };
    return faults.spare(owner ?? row, read) ?? [];
  });
}
