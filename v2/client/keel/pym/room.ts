/*
 * Turns the authority's room state into the client's room record. The state gives the players,
 * features and projectiles, while the memory gives the source, the selected product, the game's
 * shot interval and each seat's loadout. The record is built afresh from both on each call, and
 * nothing is written back to either. A member's free weapon is worked out from two lists, its
 * feature row and the projectiles in flight, because what is left depends on both.
 */
import { countUnitOf } from '../../../src/pym/magazine';
import type { PymMagazine, PymMemberRecord, PymRoomRecord } from '../../../src/records/pym';
import type { SourcePackId } from '../../../src/records/source-pack';
import type { PymMemory } from './memory';
import type { PymMagazineRow, PymRoomState } from './room-state';

/** A session's free weapon; the authority lists the one in use first. */
export function magazineOf(sourceId: SourcePackId, sessionId: string, state: PymRoomState): PymMagazine | null {
  const row = state.features.find((feature) => feature.sessionId === sessionId);
  // A row without a weapon type counts as no free weapon, just like a missing row. The check is
  // against undefined, so type 0 would still give a magazine.
  if (row?.nativeWeaponType === undefined) return null;
  const inFlight = state.projectiles.some(({ sessionId: owner, free }) => owner === sessionId && free === true);
  const countUnit = countUnitOf(sourceId, row.nativeWeaponType);
  return {
    type: row.nativeWeaponType,
    countUnit,
    inFlight,
    remaining: remainingOf(row, countUnit, inFlight),
    closing: row.closing === true,
    grantId: row.grantId,
    power: row.power,
    cannonId: '1',
  };
}

/**
 * What the row's number means depends on the unit. With 3 remaining and a free projectile in
 * flight, a weapon counted in contacts gives 4, one counted in projectiles gives 0, and any other
 * gives 3. A closing weapon gives 0 whatever its row says.
 */
function remainingOf(row: PymMagazineRow, countUnit: PymMagazine['countUnit'], inFlight: boolean): number {
  const { closing, remaining = 0 } = row;
  if (closing) return 0;
  if (countUnit === 'projectiles') return !inFlight && remaining > 0 ? 1 : 0;
  // The projectile on its way still has the contact that it was launched for.
  return countUnit === 'contacts' && inFlight ? remaining + 1 : remaining;
}

function members({ sourceId, selected, game, loadouts }: PymMemory, state: PymRoomState): PymMemberRecord[] {
  return state.players.map((player) => {
    const { sessionId, balanceUnits } = player;
    const loadout = loadouts.get(sessionId);
    // The player is copied into a new object, so the accumulator set below lands on the member and
    // not on the authority's own state.
    const member: PymMemberRecord = Object.assign({}, player, {
      balance: balanceUnits,
      cannonId: '1',
      power: loadout?.power ?? selected.powers[0]!,
      shotIntervalMs: game.shotIntervalMs,
      pymMode: loadout?.mode ?? 'normal',
      magazine: magazineOf(sourceId, sessionId, state),
      bonusGold: '0',
      bonusFish: '0',
    });
    const accumulator = state.accumulators?.find((row) => row.sessionId === sessionId);
    if (accumulator) member.accumulator = accumulator;
    return member;
  });
}

export function roomRecord(memory: PymMemory, state: PymRoomState): PymRoomRecord {
  const { productId, roomTypeId, currency } = memory.selected;
  return {
    roomId: state.roomId,
    epoch: state.epoch,
    productId,
    roomTypeId,
    members: members(memory, state),
    currency,
  };
}
