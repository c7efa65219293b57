/*
 * Checks a launch or an impact envelope and returns a function that carries it out, so a caller
 * can hold back the display until the checks have passed. A launch files its shot under the
 * envelope's bulletId, together with a new local id. An impact looks that shot up by the same key,
 * so the launch must have been carried out before its impact is prepared. Both need the shooter's
 * seat among the balance updates that come along.
 */
import { fail, requireValue, type Fields } from '../../../../src/primitives';
import { displayBalance, finite, identity, integer } from '../../../../src/vosk/bridge';
import type { VoskMember } from '../../../../src/vosk/records';
import type { HitRecord, HitRow } from '../../renderer/TolmoRenderer';
import { checkImpactAwards, hasBonus, isRatePaid } from '../awards/impact-awards';
import { checkedKey } from '../fish/check-fish';
import type { AdapterParts } from '../parts';
import { hitRows } from '../shots/hit-rows';

/*
 * Shots as envelopes of their own. The authority's room tells of them as events; a plainer one may send these.
 */

const SPECIALS: readonly unknown[] = ['none', 'free', 'FreeSpin', 'FreeBullets'];
const CENTS = 100;

/**
 * Sums of decimals drift as floats, so amounts are compared as whole hundredths: 0.1 + 0.2 and 0.3
 * both give 30.
 */
const cents = (coins: number) => Math.round(coins * CENTS);

/**
 * An envelope without `vosk` becomes an empty record, so it fails on its missing `special` with a
 * proper code, not with a type error.
 */
function shotOf({ vosk }: Fields): Fields {
  const shot = (vosk ?? {}) as Fields;
  requireValue(SPECIALS.includes(shot.special), 'VOSK_UNSUPPORTED_SPECIAL');
  return shot;
}

/** Whoever fires or catches has another balance by then. */
const requireBalance = (updates: readonly VoskMember[], seat: number) =>
  requireValue(
    updates.some((row) => row.seat === seat),
    'VOSK_AUTHORITATIVE_BALANCE_REQUIRED',
  );

export function prepareLaunch(parts: AdapterParts, envelope: Fields, updates: readonly VoskMember[]): () => void {
  const { room, shots, fire } = parts;
  const { free, special, ...shot } = shotOf(envelope);
  const key = identity(shot.bulletId);
  const seat = integer(shot.seat, 0, 3);
  const rotation = finite(shot.rotation, 0, 180);
  const weaponLevel = integer(shot.weaponLevel, -1, 8);
  room.weapon(weaponLevel);
  // Only a shot still held as in flight counts as a duplicate: landing deletes the key.
  requireValue(!shots.get(key), 'VOSK_DUPLICATE_BULLET');
  requireBalance(updates, seat);
  const localId = room.newLocalId();
  return () => {
    // Any special but 'none' makes the shot free, even when the envelope doesn't set `free`.
    const isFree = Boolean(free) || special !== 'none';
    room.renderer.launch({ seat, bulletId: localId, weaponLevel, rotation, free: isFree });
    shots.launch(key, { localId, seat, weaponLevel });
    // Only the player's own launch ends his wait. This sets no pace for the next shot.
    if (seat === room.ownSeat) fire.release();
  };
}

export function prepareImpact(parts: AdapterParts, envelope: Fields, updates: readonly VoskMember[]): () => void {
  const { room, shots, fish } = parts;
  const impact = shotOf(envelope);
  const key = identity(impact.bulletId);
  const seat = integer(impact.seat, 0, 3);
  const told = impact.hits as Fields[];
  requireValue(Array.isArray(told) && told.length > 0 && told.length <= 64, 'VOSK_HITS');
  const shot = shots.get(key) ?? fail('VOSK_IMPACT_BEFORE_LAUNCH');
  // A shot launched from another seat is treated like one that was never launched.
  requireValue(shot.seat === seat, 'VOSK_IMPACT_BEFORE_LAUNCH');
  requireBalance(updates, seat);
  const { cost } = room.weapon(shot.weaponLevel);
  // The keys, the hits and `told` share one order. The index pairs them below, both in the checks
  // and when fish are retired.
  const keys = told.map(checkedKey);
  const hits = hitRows(
    parts,
    told.map(({ id, ...hit }) => ({ ...hit, fishId: id, fish: undefined })),
  );
  hits.forEach((hit, index) => requireSettled(hit, told[index]!, cost));
  const totalReward = displayBalance(impact.reward);
  // One hit with a welfare reward is enough to treat the whole impact as welfare.
  const isWelfare = told.some(({ welfareReward }) => welfareReward != null);
  if (isWelfare) {
    const { basePoint = '0' } = (impact.presentation ?? {}) as Fields;
    const isFree = impact.special !== 'none';
    checkImpactAwards(room, fish, { told, hits, cost, basePoint, total: totalReward, isFree });
  }
  // With welfare, each hit's `bp` counts on top of its reward. Rewards of 5 and 3 with a `bp` of 2
  // on the first must come to a total of 10; without welfare they must come to 8.
  const paid = hits.reduce((sum, { reward, source }) => sum + reward + (isWelfare ? (source?.bp ?? 0) : 0), 0);
  requireValue(cents(paid) === cents(totalReward), 'VOSK_REWARD_SUM');
  return () => {
    const source = impact.source as HitRecord['source'];
    room.renderer.hit({ seat, bulletId: shot.localId, hits, totalReward, ...(source && { source }) });
    shots.land(key);
    hits.forEach(({ captured, localId }, index) => captured && fish.retire(keys[index]!, localId));
  };
}

/**
 * A captured fish needs a rate above 0; one that got away needs both rate and reward at 0. The
 * flag is read from the raw hit, because the row has already turned it into a boolean and would
 * hide a missing one.
 */
function requireSettled(hit: HitRow, { captured }: Fields, cost: number): void {
  requireValue(typeof captured === 'boolean', 'VOSK_CAPTURE_FLAG');
  const isSettled = captured ? hit.rate > 0 : hit.rate === 0 && hit.reward === 0;
  requireValue(isSettled, 'VOSK_CAPTURE_RESULT');
  requireValue(hasBonus(hit) || isRatePaid(CENTS, cost, hit), 'VOSK_SOURCE_RATE_REWARD_MISMATCH');
}
