import type {
  AuthorityPlayer,
  AuthorityProjectile,
  AuthorityRoomEvent,
  ServerMs,
} from '../../../src/records/authority';

/** A state may be older than a grant that an event has brought, and an end may be told a little after the last sign of a game. */
const ENDS_WITHIN_MS = 3000;

interface Grant {
  readonly grantId: string;
  readonly sessionId?: string;
}

interface Listing<Row> {
  readonly at: ServerMs;
  readonly features: readonly Row[];
}

interface Room<Row> extends Listing<Row> {
  readonly players: readonly AuthorityPlayer[];
  readonly projectiles: readonly AuthorityProjectile[];
  readonly events: readonly AuthorityRoomEvent[];
}

/** The bonus games that aren't known to be over, and when the room last gave a sign of each. */
export type ListedGrants<Row> = Map<string, { readonly grant: Row; readonly at: ServerMs }>;

export function noteGrants<Row extends Grant>(listed: ListedGrants<Row>, { features, at }: Listing<Row>): void {
  for (const grant of features) listed.set(grant.grantId, { grant, at });
}

/**
 * Notes what the room lists, and takes out the games of its players that it gives no sign of any more. Their ends may have been
 * told or not, as after a long silence: whoever still follows one has to end it, for nobody will tell of it again. `lastsUntil`
 * tells until when a game's beam shines, or the game waits for its player: nothing else may speak of it until then.
 */
export function takeUnlisted<Row extends Grant>(
  listed: ListedGrants<Row>,
  room: Room<Row>,
  lastsUntil: (grant: Row) => ServerMs | undefined,
): Row[] {
  noteGrants(listed, room);
  const present = new Set(room.players.map(({ sessionId }) => sessionId));
  const over: Row[] = [];
  for (const [grantId, { grant, at: before }] of listed) {
    if (before === room.at) continue;
    const at = Math.max(before, lastSign(grant, room));
    listed.set(grantId, { grant, at });
    if (room.at >= Math.max(at, lastsUntil(grant) ?? 0) + ENDS_WITHIN_MS) over.push(grant);
  }
  for (const { grantId } of over) listed.delete(grantId);
  return over.filter(({ sessionId }) => present.has(sessionId!));
}

/** An authority may list a game no more while its last shot still flies, or while it pays what the game has brought. */
function lastSign<Row extends Grant>({ grantId, sessionId }: Row, room: Room<Row>): ServerMs {
  const isOnly = room.features.every((other) => other.sessionId !== sessionId);
  const flies = room.projectiles.some((shot) =>
    shot.grantId === undefined
      ? isOnly && shot.free === true && shot.sessionId === sessionId
      : shot.grantId === grantId,
  );
  if (flies) return room.at;
  return Math.max(0, ...room.events.filter((event) => event.grantId === grantId).map(({ at }) => at));
}
