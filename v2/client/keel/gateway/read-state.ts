import { isRecord, requireValue, type Fields } from '../../../src/primitives';
import type { AuthorityRoomState } from '../../../src/records/authority';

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

/** Refuses a state that its readers would break off in the middle of. A list that was left out is an empty one. */
export function readState(state: Fields): AuthorityRoomState {
  for (const { list, rowNames } of LISTS) {
    const rows = (state[list] ??= []);
    requireValue(Array.isArray(rows), 'PRESENTATION_PROTOCOL_INVALID');
    for (const row of rows as unknown[]) {
      const isNamed = isRecord(row) && rowNames.every((name) => typeof row[name] === 'string');
      requireValue(isNamed, 'PRESENTATION_PROTOCOL_INVALID');
    }
  }
  return state as Fields & AuthorityRoomState;
}
