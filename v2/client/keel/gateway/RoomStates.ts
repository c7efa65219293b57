import { fail, isRecord, requireValue, type Fields } from '../../../src/primitives';
import type { AuthorityRoomState, RoomScope, ServerMs } from '../../../src/records/authority';
import { isBusy } from '../connection/refusals';
import type { KeelConnection } from '../KeelConnection';
import { sameState } from '../scope';
import { insist } from './insist';
import { readState } from './read-state';

/** States overtake each other by moments. One that is later by more proves that the newest had a wrong number. */
const LATE_MS = 5000;

/** The newest state of the entered room, and the ways to a fresh one. */
export class RoomStates {
  newest: AuthorityRoomState | undefined;
  /** The stay that it was shown in. */
  private scope: RoomScope | undefined;

  constructor(private readonly connection: KeelConnection) {}

  /** Takes a state in unless a newer one is known, and returns the newest. */
  install(fields: Fields): AuthorityRoomState {
    const { scope } = this.connection;
    requireValue(sameState(fields, scope), 'STALE_ROUTE');
    const state = readState(fields, scope?.sessionId);
    // A page may have left its room and joined another, or the same again: ticks compare within a stay only.
    const { newest } = this;
    const isOlder = newest && scope === this.scope && state.tick < newest.tick;
    if (isOlder && state.at < newest.at + LATE_MS) return newest;
    this.newest = state;
    this.scope = scope;
    return state;
  }

  async fetch(): Promise<AuthorityRoomState> {
    const { connection } = this;
    const ask = () => connection.request('snapshot', connection.scope ?? fail('NOT_IN_ROOM'));
    try {
      return this.install(await insist(connection, ask));
    } catch (refusal) {
      // Whoever is shown the room already needn't leave it for that.
      if (isBusy(refusal) && this.newest && this.scope === connection.scope) return this.newest;
      throw refusal;
    }
  }

  /** The player's own fresh view of the room. It is not installed: projections go by the broadcast states. */
  async fetchOwn(): Promise<AuthorityRoomState> {
    const { connection } = this;
    const scope = connection.scope ?? fail('NOT_IN_ROOM');
    const { userId } = connection.identity ?? fail('AUTH_REQUIRED');
    const ask = async () => (connection.scope === scope ? connection.request('snapshot', scope) : fail('STALE_ROUTE'));
    const view = await insist(connection, ask);
    const isOwn =
      scope === connection.scope &&
      connection.identity?.userId === userId &&
      sameState(view, scope) &&
      view.mySessionId === scope.sessionId &&
      Array.isArray(view.players) &&
      view.players.some((row) => isRecord(row) && row.sessionId === scope.sessionId && row.userId === userId);
    requireValue(isOwn, 'STALE_ROUTE');
    return readState(view, scope.sessionId);
  }

  /** The time on the authority's clock. */
  async now(): Promise<ServerMs> {
    const { connection, newest } = this;
    // Of a room that was left, no newer state comes.
    if (newest && connection.scope) return newest.at;
    const { serverSendMonoMs } = await connection.request('time.probe', { clientSendMonoMs: connection.now() });
    return typeof serverSendMonoMs === 'number' ? serverSendMonoMs : fail('WIRE_REPLY_INVALID');
  }
}
