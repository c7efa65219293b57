import { takeUnlisted } from '../../gateway/listed-grants';
import type { Envelopes } from '../envelopes';
import type { VoskEvent, VoskGrant, VoskRoomState } from '../room-state';
import { tellItemBomb } from './item-bomb';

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

/**
 * Ends the bonus games that the room doesn't list any more though nobody has told of their end, as after a long silence: they
 * would hold their players' cannons for good. The authority has paid them in full.
 */
export function endUntoldGames(out: Envelopes): void {
  const { listedGrants, faults } = out.memory;
  const over = takeUnlisted(listedGrants, out.room);
  faults.spareEach(over, (grant) => FOLLOWERS.forEach((settle) => settle(out, grant)));
}
