import { takeUnlisted } from '../../gateway/listed-grants';
import type { Envelopes } from '../envelopes';
import type { VoskGrant } from '../room-state';
import { landUntold } from './item-bomb';

type Settle = (out: Envelopes, grant: VoskGrant) => void;

/** Whoever follows a grant ends it, unless he has heard of its end. */
const FOLLOWERS: readonly Settle[] = [
  ({ memory, room }, { grantId }) => memory.budgets.settle(grantId, room),
  ({ memory, room }, { grantId }) => memory.stages.settle(grantId, room),
  landUntold,
];

/**
 * Ends the bonus games that the room gives no sign of any more though nobody has told of their end, as after a long silence:
 * they would hold their players' cannons for good. The authority has paid them in full.
 */
export function endUntoldGames(out: Envelopes): void {
  const { listedGrants, faults, budgets, thrownBombs } = out.memory;
  const lastsUntil = ({ type, grantId, expiresAt }: VoskGrant) =>
    type === 'vosk-item-bomb' && !thrownBombs.has(grantId) ? expiresAt : budgets.grant(grantId)?.shinesUntil;
  const over = takeUnlisted(listedGrants, out.room, lastsUntil);
  faults.spareEach(over, (grant) => FOLLOWERS.forEach((settle) => settle(out, grant)));
}
