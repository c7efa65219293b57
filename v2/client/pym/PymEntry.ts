/*
 * Asks for a room's snapshot, checks it and hands it to the installer. The reply is untyped until
 * the validation has passed, and nothing is installed before that. Since the player may leave
 * while the request is on its way, the scope is checked before the request and again after its
 * reply or failure. A stale entry is an ordinary result, while a bad snapshot or a failed request
 * for a current room rejects.
 */
import { isInteger, isRecord, requireValue } from '../../src/primitives';
import { SOURCE_PACKS } from '../../src/numeric/source-packs';
import { isPaidSomewhere } from '../../src/pym/weapons';
import type { RoomScope } from '../../src/records/authority';
import type { PymEntrySnapshot } from '../../src/records/pym';

/** The snapshot that opens a room must be that room's, with the player in it exactly once. */
export function validatePymEntrySnapshot(
  snapshot: unknown,
  scope: RoomScope,
  userId: string,
  sourceId: number,
): asserts snapshot is PymEntrySnapshot {
  // What the caller asks for is checked first, so a bad request isn't blamed on the snapshot.
  const entering = SOURCE_PACKS.has(sourceId) && userId && scope.roomId && scope.sessionId && isInteger(scope.epoch, 1);
  requireValue(entering, 'PYM_ENTRY_SCOPE_INVALID');

  // Anything that isn't a record counts as an empty one: null doesn't break the destructuring but
  // fails the next check for want of a room.
  const { at, room, world, fish, featureStates, paidBulletTypes } = isRecord(snapshot) ? snapshot : {};
  const sameRoom = isRecord(room) && room.roomId === scope.roomId && room.epoch === scope.epoch;
  const samePack = isRecord(world) && world.gamePack === `dragon${sourceId}-v1`;
  requireValue(sameRoom && samePack, 'PYM_ENTRY_SNAPSHOT_SCOPE');

  const { members } = room;
  // The lists must be proven before `filter`, `every` and `Set` use them below. Of the fish and
  // feature states only the list itself is checked, not what it holds.
  const complete = Number.isFinite(at) && Array.isArray(fish) && Array.isArray(members) && Array.isArray(featureStates);
  requireValue(complete && Array.isArray(paidBulletTypes), 'PYM_ENTRY_SNAPSHOT_INVALID');

  const own = members.filter((member) => isRecord(member) && member.userId === userId);
  // The session has to match as well: the same user with an older session is refused.
  requireValue(own.length === 1 && own[0].sessionId === scope.sessionId, 'PYM_ENTRY_SNAPSHOT_OWNER');

  const known = paidBulletTypes.every((type) => isPaidSomewhere(type));
  // A set drops repeats: [11, 11] leaves one entry of two and is refused.
  requireValue(known && new Set(paidBulletTypes).size === paidBulletTypes.length, 'PYM_ENTRY_CAPABILITIES_INVALID');
}

export interface PymEntryOptions {
  scope: RoomScope;
  /** Whether that scope is still the room being entered. */
  isCurrent(scope: RoomScope): boolean;
  requestSnapshot(scope: RoomScope): Promise<unknown>;
  userId: string;
  /** The game, 7001, 7003 or 7004. */
  sourceId: number;
  install(snapshot: PymEntrySnapshot): void;
}

export type PymEntryResult = { installed: true; fish: number } | { installed: false; reason: 'stale' };

/** Opens a room with its snapshot, unless the player has left it meanwhile: then every outcome is dropped. */
export async function initializePymEntry(options: PymEntryOptions): Promise<PymEntryResult> {
  const { isCurrent, requestSnapshot, userId, sourceId, install } = options;
  // A frozen copy, so that every check compares the same scope even if the caller's object changes
  // during the request.
  const scope = Object.freeze({ ...options.scope });
  const stale = { installed: false, reason: 'stale' } as const;
  if (!isCurrent(scope)) return stale;
  let snapshot: unknown;
  try {
    snapshot = await requestSnapshot(scope);
  } catch (error) {
    // A failure matters only to a player who is still entering; for one who has left it ends as
    // stale.
    if (!isCurrent(scope)) return stale;
    throw error;
  }
  // Nothing is awaited between this check and `install`, so its answer still holds when the room
  // opens.
  if (!isCurrent(scope)) return stale;
  validatePymEntrySnapshot(snapshot, scope, userId, sourceId);
  install(snapshot);
  return { installed: true, fish: snapshot.fish.length };
}
