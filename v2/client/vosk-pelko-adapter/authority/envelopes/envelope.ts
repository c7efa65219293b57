import { requireValue, type Fields } from '../../../../src/primitives';
import { pelkoDisplayBalance } from '../../../../src/vosk/bridge';
import { pelkoMembers, type PelkoMember } from '../../../../src/vosk/bridge/pelko-members';
import type { VoskBossLifecycle } from '../../../../src/vosk/room-state';
import type { SessionProps } from '../../renderer/PelkoDriver';
import { validatePelkoBossLifecycle } from '../../syncs/poses/boss-lifecycle';
import { fieldsOf, integer, number, seatOf } from '../values';

/** What an envelope says of the room besides its fish or its event. */
export interface Envelope {
  /** By seat. */
  readonly members: ReadonlyMap<number, PelkoMember>;
  readonly sessions: readonly SessionProps[] | undefined;
  /** Until when each seat's cannon rages. An event may change it. */
  readonly rage: Map<number, number>;
  readonly lifecycle: VoskBossLifecycle | undefined;
}

/** The prop that makes a cannon rage. */
export const RAGE = 3;

export function readEnvelope(message: Fields, event: Fields | undefined, known: ReadonlyMap<number, number>): Envelope {
  const members = pelkoMembers(message.members ?? []);
  const rage = new Map(known);
  const { sessions } = message;
  if (sessions !== undefined) readSessions(sessions, rage);
  const lifecycle = message.bossLifecycle ?? event?.bossLifecycle ?? undefined;
  if (lifecycle !== undefined) validatePelkoBossLifecycle(lifecycle);
  return { members, sessions: sessions as SessionProps[] | undefined, rage, lifecycle };
}

function readSessions(sessions: unknown, rage: Map<number, number>): void {
  requireValue(Array.isArray(sessions), 'PELKO_SESSIONS');
  for (const session of sessions.map(fieldsOf)) {
    const seat = seatOf(session);
    const { props = [] } = session;
    requireValue(Array.isArray(props), 'PELKO_SESSIONS');
    for (const prop of props) {
      const { type, count, cooldownUntil, activeUntil } = fieldsOf(prop);
      integer(type, 1, RAGE);
      integer(count);
      number(cooldownUntil);
      if (type === RAGE) rage.set(seat, number(activeUntil));
      else number(activeUntil);
    }
  }
}

/** What a seat has after this envelope. Nothing is shown to be paid without it. */
export function balanceOf({ members }: Envelope, seat: number): number {
  const member = members.get(seat);
  requireValue(member, 'PELKO_AUTHORITATIVE_BALANCE_REQUIRED');
  return pelkoDisplayBalance(member.balance);
}
