/*
 * Gathers the free-shot magazines of a room from two places, the owners' source states and the
 * room's feature grants, and gives them one shape. Those from source states come first and win
 * over a grant of the same id.
 */
import type { Mirror7011Magazine } from '../../../../src/mirror7011/magazine';
import type { Mirror7011SourceMagazine, Mirror7011SourceState } from '../../../../src/mirror7011/source-state';
import type { AuthorityFeatureGrant, UnitText } from '../../../../src/records/authority';
import { playerOf, type M7011RoomState } from '../room-state';

/** All free shots of the room. A magazine that its owner's state lists isn't told a second time by its grant. */
export function magazinesOf(room: M7011RoomState, states: readonly Mirror7011SourceState[]): Mirror7011Magazine[] {
  const owned = states.flatMap(({ magazines }) => magazines ?? []).map(ofSource);
  const known = new Set(owned.map(({ id }) => id));
  // If a state lists magazine 'a' and the grants are 'a' and 'b', the result is 'a' as the state
  // tells it, then 'b' from its grant.
  const granted = room.features.filter(({ type, grantId }) => type === 'free-magazine' && !known.has(grantId));
  return [...owned, ...granted.flatMap((grant) => ofGrant(room, grant) ?? [])];
}

const ofSource = (magazine: Mirror7011SourceMagazine): Mirror7011Magazine => ({
  id: magazine.id,
  ownerSeat: magazine.ownerSeat,
  bulletType: 5,
  power: magazine.lockedPower,
  remaining: magazine.remaining,
  countUnit: 'shots',
  expectedRemainingReward: magazine.remainingUnits,
  availableShots: magazine.availableShots,
  rangeTokens: magazine.rangeTokens,
  inFlight: magazine.inFlight,
  closing: magazine.closing,
});

/** Nothing once its owner has left the room. */
function ofGrant(room: M7011RoomState, grant: AuthorityFeatureGrant): Mirror7011Magazine | undefined {
  const { grantId, sessionId, power, remaining, budgetRemaining, inFlight, closing } = grant;
  const owner = playerOf(room, sessionId);
  if (!owner) return undefined;
  // The match is on the session alone, so a free shot counts for each grant of that player.
  const flies = room.projectiles.some((shot) => shot.sessionId === sessionId && shot.free === true);
  const isUnderWay = flies || inFlight !== undefined || closing !== undefined;
  // A told `inFlight` of false wins over a flying shot, since `??` falls back on `flies` only for
  // null or undefined. With no sign of use, both fields are left off instead of being set to
  // false.
  return {
    id: grantId,
    ownerSeat: owner.seat,
    bulletType: 5,
    power: power!,
    remaining: remaining!,
    countUnit: 'shots',
    expectedRemainingReward: budgetRemaining as UnitText,
    ...(isUnderWay && { inFlight: (inFlight as boolean | undefined) ?? flies, closing: closing === true }),
  };
}
