import type { AuthorityPlayer, ServerMs } from '../../../src/records/authority';

/** A state may be older than a grant that an event has brought, and an end may be told a little after the last listing. */
const ENDS_WITHIN_MS = 3000;

interface Grant {
  readonly grantId: string;
  readonly sessionId?: string;
}

interface Room<Row> {
  readonly at: ServerMs;
  readonly features: readonly Row[];
  readonly players: readonly AuthorityPlayer[];
}

/** The bonus games that aren't known to be over, and when the room last listed each. */
export type ListedGrants<Row> = Map<string, { readonly grant: Row; readonly at: ServerMs }>;

export function noteGrants<Row extends Grant>(listed: ListedGrants<Row>, { features, at }: Room<Row>): void {
  for (const grant of features) listed.set(grant.grantId, { grant, at });
}

/**
 * Notes what the room lists, and takes out the games of its players that it doesn't list any more. Their ends may have been
 * told or not, as after a long silence: whoever still follows one has to end it, for nobody will tell of it again.
 */
export function takeUnlisted<Row extends Grant>(listed: ListedGrants<Row>, room: Room<Row>): Row[] {
  noteGrants(listed, room);
  const present = new Set(room.players.map(({ sessionId }) => sessionId));
  const over = [...listed.values()].filter(({ at }) => room.at >= at + ENDS_WITHIN_MS).map(({ grant }) => grant);
  for (const { grantId } of over) listed.delete(grantId);
  return over.filter(({ sessionId }) => present.has(sessionId!));
}
