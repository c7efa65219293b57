import type { Envelopes } from '../envelopes';
import type { VoskMemory } from '../memory';
import type { VoskEvent, VoskGrant, VoskRoomState } from '../room-state';
import { tellItemBomb } from './item-bomb';

/** A state may be older than a grant that an event has brought, and an end may be told a little after the last listing. */
const ENDS_WITHIN_MS = 3000;

type Settle = (out: Envelopes, grant: VoskGrant) => void;

/** Whoever follows a grant ends it, unless he has heard of its end. */
const FOLLOWERS: readonly Settle[] = [
  ({ memory, room }, { grantId }) => memory.budgets.settle(grantId, room),
  ({ memory, room }, { grantId }) => memory.stages.settle(grantId, room),
  (out, grant) => {
    if (grant.type === 'vosk-item-bomb') tellItemBomb(out, endOfBomb(grant, out.room));
  },
];

const endOfBomb = ({ grantId, sessionId, seat, lockedWeapon }: VoskGrant, { at }: VoskRoomState): VoskEvent => ({
  eventSeq: 0,
  kind: 'vosk-item-bomb-stage',
  at,
  grantId,
  sessionId,
  seat,
  nativeWeaponType: lockedWeapon,
  final: true,
});

export function noteGrants({ listedGrants }: VoskMemory, { features, at }: VoskRoomState): void {
  for (const grant of features) listedGrants.set(grant.grantId, { grant, at });
}

/**
 * Ends the bonus games that the room doesn't list any more though nobody has told of their end, as after a long silence: they
 * would hold their players' cannons for good. The authority has paid them in full.
 */
export function endUntoldGames(out: Envelopes): void {
  const { memory, room } = out;
  const { listedGrants, faults } = memory;
  noteGrants(memory, room);
  for (const [grantId, { grant, at }] of listedGrants) {
    if (room.at < at + ENDS_WITHIN_MS) continue;
    listedGrants.delete(grantId);
    const isPresent = room.players.some(({ sessionId }) => sessionId === grant.sessionId);
    if (isPresent) faults.spare(grant, () => FOLLOWERS.forEach((settle) => settle(out, grant)));
  }
}
