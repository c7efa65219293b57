/*
 * Walks through an unknown record from the outside in: credentials and depth, protocol and pack,
 * room and seats, exchange, then the settings. Each step throws its own code at the first fault.
 * The order matters, since later steps use what earlier ones have proved: the cannons are compared
 * with checked members, and the exchange with the player on the own seat. On success the input
 * itself is returned, not a copy, so unknown extra fields stay on it.
 */
import { isRecord, requireValue, type Fields } from '../../primitives';
import { validateWdSelection } from '../fish-settings';
import type { VoskSourceId } from '../products';
import type { VoskBridgeInit, VoskMember } from '../records';
import { VOSK_WEAPONS } from '../weapons';
import { assertNoSecrets, finite, identity, integer } from './checks';
import { validateWdExchangeView } from './exchange';
import { member } from './member';

export const VOSK_SUPPORTED: readonly number[] = [14003, 38001, 38002];

/** Checks the record that a game page of 14003, 38001 or 38002 starts from, and hands it on. */
export function validateInit(input: unknown): VoskBridgeInit {
  // Comes first, so that the depth is bounded and credentials are refused whatever else is wrong.
  assertNoSecrets(input);
  requireValue(isRecord(input) && input.type === 'vosk.bridge.init' && input.protocol === 1, 'VOSK_PROTOCOL');
  const { gameType, amountScale, settings, wdExchange } = input;
  requireValue(VOSK_SUPPORTED.includes(gameType as number), 'VOSK_UNSUPPORTED_GAME');
  const sourceId = gameType as VoskSourceId;
  requireValue(input.gamePack === `vosk${sourceId}-v1`, 'VOSK_PACK_MISMATCH');
  identity(input.roomId);
  integer(input.epoch, 1);
  integer(input.revision);
  integer(input.ownSeat, 0, 3);
  requireValue(amountScale === undefined || amountScale === 100 || amountScale === 10000, 'VOSK_AMOUNT_SCALE');

  const members = membersOf(input);
  if (wdExchange != null) {
    requireValue(sourceId === 38002, 'WD_EXCHANGE_SCOPE');
    const own = members.find(({ seat }) => seat === input.ownSeat);
    // Both are compared as text: a balance of '12.0' doesn't match a credit of '12'. `own` exists
    // because `membersOf` has found the own seat taken.
    requireValue(validateWdExchangeView(wdExchange).credit === own!.balance, 'WD_EXCHANGE_CREDIT_MISMATCH');
  }
  // Missing settings become an empty record, so they fail below with 'VOSK_WEAPONS' instead of a
  // TypeError.
  const { weapons, allowedPathIds, fish, luckyProgress } = (settings ?? {}) as Fields;
  requireWeapons(sourceId, weapons, members);
  requireValue(Array.isArray(allowedPathIds) && allowedPathIds.length > 0, 'VOSK_PATHS');
  for (const pathId of allowedPathIds) integer(pathId, 100_000, 399_999);
  requireFish(sourceId, fish);
  finite(luckyProgress);
  return input as unknown as VoskBridgeInit;
}

function membersOf({ members, ownSeat }: Fields): VoskMember[] {
  requireValue(Array.isArray(members) && members.length > 0 && members.length <= 4, 'VOSK_MEMBERS');
  const rows = members.map(member);
  const seats = new Set(rows.map(({ seat }) => seat));
  // Two players on one seat make the set smaller than the list.
  requireValue(seats.size === rows.length && seats.has(ownSeat as number), 'VOSK_SEATS');
  return rows;
}

function requireWeapons(sourceId: VoskSourceId, weapons: unknown, members: readonly VoskMember[]): void {
  requireValue(Array.isArray(weapons) && weapons.length > 0, 'VOSK_WEAPONS');
  const { firstLevel, lastLevel } = VOSK_WEAPONS[sourceId];
  const rows = weapons as Fields[];
  // Levels must follow each other without a gap from the game's first one: -1, 0, 1 passes for
  // 14003, while 0, 0, 1 fails at index 0. The list may end before the last level.
  const inOrder = rows.every(({ level }, index) => level === firstLevel + index && level <= lastLevel);
  requireValue(inOrder, 'VOSK_WEAPON_INDEX');
  for (const { cost, speed, catchNum, intervalMs, basePoint } of rows) {
    finite(cost, 0.01);
    finite(speed, 1, 10_000);
    integer(catchNum, 1, 64);
    if (intervalMs !== undefined) integer(intervalMs, 1, 60_000);
    if (basePoint !== undefined) finite(basePoint);
  }
  // A member's own check only bounds his level to -1 to 10; here it must be one of the listed
  // cannons.
  const isKnown = members.every(({ weaponLevel }) => rows.some(({ level }) => level === weaponLevel));
  requireValue(isKnown, 'VOSK_MEMBER_WEAPON');
}

function requireFish(sourceId: VoskSourceId, fish: unknown): void {
  // These are minimum lengths. Longer tables pass, but their extra entries are checked as well.
  const count = sourceId === 38002 ? 22 : 31;
  const { selection, types, speeds } = (fish ?? {}) as Fields;
  const isTable = (list: unknown) => Array.isArray(list) && list.length >= count;
  requireValue(Array.isArray(selection) && isTable(types) && isTable(speeds), 'VOSK_FISH_SETTINGS');
  if (sourceId === 38002) validateWdSelection(selection);
  for (const type of types as unknown[]) integer(type, 0, 6);
  for (const speed of speeds as unknown[]) finite(speed, 0.01, 10);
}
