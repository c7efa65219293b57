import { isRecord, requireValue, type Fields } from '../../../src/primitives';
import type { AuthorityPlayer, AuthorityRoomState } from '../../../src/records/authority';

/**
 * The lists of a room state that every reader walks, and the names by which all of them find a row. What else a row
 * says is checked where it is read, under a code of its own.
 */
const LISTS: readonly { list: keyof AuthorityRoomState; rowNames: readonly string[] }[] = [
  { list: 'players', rowNames: ['sessionId', 'userId'] },
  { list: 'fish', rowNames: [] },
  { list: 'projectiles', rowNames: [] },
  { list: 'events', rowNames: ['kind'] },
  { list: 'features', rowNames: [] },
];

/**
 * Refuses a state that its readers would break off in the middle of. A list that was left out is an empty one. `own` is the
 * session of who reads it.
 */
export function readState(state: Fields, own = state.mySessionId): AuthorityRoomState {
  for (const { list, rowNames } of LISTS) {
    const rows = (state[list] ??= []);
    requireValue(Array.isArray(rows), 'PRESENTATION_PROTOCOL_INVALID');
    for (const row of rows as unknown[]) {
      const isNamed = isRecord(row) && rowNames.every((name) => typeof row[name] === 'string');
      requireValue(isNamed, 'PRESENTATION_PROTOCOL_INVALID');
    }
  }
  const told = state as Fields & AuthorityRoomState;
  leaveOutReplaced(told, own);
  for (const rows of [told.projectiles, told.events, told.features]) seatOwners(rows, told.players);
  return told;
}

/**
 * While a player's place is being closed, he may be back at the table, or another may have his seat. Every game knows one
 * player a seat and one seat a player: the old place goes, with what is listed as its own. Who reads the state keeps his.
 */
function leaveOutReplaced(state: Fields & AuthorityRoomState, own: unknown): void {
  const rank = ({ sessionId, closing }: AuthorityPlayer) => (sessionId === own ? 0 : closing ? 2 : 1);
  const seated: AuthorityPlayer[] = [];
  const replaced = new Set<unknown>();
  for (const player of state.players.slice().sort((one, other) => rank(one) - rank(other))) {
    const isReplaced = seated.some(
      ({ seat, userId, closing }) => (closing || player.closing) && (seat === player.seat || userId === player.userId),
    );
    if (isReplaced) replaced.add(player.sessionId);
    else seated.push(player);
  }
  if (replaced.size === 0) return;
  for (const [name, rows] of Object.entries(state)) {
    if (!Array.isArray(rows)) continue;
    const isOld = (row: unknown): row is Fields => isRecord(row) && replaced.has(row.sessionId);
    if (name !== 'events') state[name] = rows.filter((row) => !isOld(row));
    // They still tell what became of the fish. Whoever has the seat by now has nothing to do with it.
    else for (const row of rows) if (isOld(row)) delete row.seat;
  }
}

/** Whose a row is tells the seat, too. Its readers turn the cannon by it, and show there what was won. */
function seatOwners(rows: readonly { sessionId?: string; seat?: number }[], players: readonly AuthorityPlayer[]): void {
  for (const row of rows) {
    if (row.seat !== undefined || row.sessionId === undefined) continue;
    const owner = players.find(({ sessionId }) => sessionId === row.sessionId);
    if (owner) row.seat = owner.seat;
  }
}
