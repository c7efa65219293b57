import type { AuthorityPlayer, AuthorityRoomState } from '../../v2/src/records/authority';
import { isKept } from './events';
import type { Room, Seat } from './room';

/**
 * The whole room as one player's session reads it. `after` is the last event that the session has surely seen: later
 * ones are repeated in every state until then, because a client may install a state without showing its events.
 */
export function stateFor(room: Room, seat: Seat, after: number): AuthorityRoomState {
  const { now, rules } = room;
  return {
    roomId: room.id,
    epoch: room.epoch,
    tick: ++room.tick,
    at: now,
    paused: room.paused,
    mySessionId: seat.sessionId,
    players: room.seats.map(playerRow),
    fish: [...room.fish.values(), ...room.prey].map((fish) => rules.fishRow(fish, now)),
    projectiles: Array.from(room.shots, (shot) => rules.projectileRow(shot, now)),
    events: room.events.filter(({ eventSeq }) => eventSeq > after),
    features: [],
    ...Object.assign({}, ...room.features.map((feature) => feature.state?.(seat))),
  };
}

export const playerRow = ({ player, sessionId, number, purse, lastSeq, goneAt }: Seat): AuthorityPlayer => ({
  sessionId,
  ...player,
  seat: number,
  balanceUnits: String(purse.balance),
  lastSeq,
  ...(goneAt !== undefined && { closing: true }),
});

/** The room as a newcomer finds it, with the old events that explain it. Shown once more, they would be taken for news. */
export function firstStateFor(room: Room, seat: Seat): AuthorityRoomState {
  return { ...stateFor(room, seat, room.lastEvent), events: room.events.filter((event) => isKept(room, event)) };
}
