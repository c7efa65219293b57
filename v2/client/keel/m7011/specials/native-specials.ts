import { copyOf } from '../../../../src/mirror7011/specials/copy';
import { sameMirror7011JackpotAward } from '../../../../src/mirror7011/specials/jackpot';
import { SPECIAL_CHOICE_MS, specialGoneAt } from '../../../../src/mirror7011/specials/make-special';
import { Mirror7011SpecialSessions } from '../../../../src/mirror7011/specials/Mirror7011SpecialSessions';
import { validateMirror7011Special } from '../../../../src/mirror7011/specials/validate-special';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import { MIRROR7011_OWNED_RULES } from '../../../../src/mirror7011/source-state';
import { isRecord, requireValue } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { M7011Memory } from '../memory';
import { playerOf, type M7011RoomState } from '../room-state';

/** A bonus game that the authority has opened. */
export interface NativeSpecial {
  readonly owner: string;
  /** The latest that the authority has said of it. */
  readonly value: Mirror7011Special;
  /** Under the owned rules nothing else is shown; otherwise the game goes on in `sessions` until the authority tells more. */
  readonly isOwned: boolean;
  readonly sessions: Mirror7011SpecialSessions;
}

const MOST_SPECIALS = 96;

/** Takes what the authority says of a special, unless it is known already. */
export function registerSpecial(
  { nativeSpecials }: Pick<M7011Memory, 'nativeSpecials'>,
  owner: string,
  special: Mirror7011Special,
): void {
  const known = nativeSpecials.get(special.id);
  if (known) {
    requireValue(known.owner === owner, 'KEEL_7011_SOURCE_SPECIAL_OWNER');
    const keepsAward = sameMirror7011JackpotAward(known.value, special);
    requireValue(keepsAward, 'KEEL_7011_SOURCE_SPECIAL_CHANGED_AWARD');
    if (special.revision <= known.value.revision) return;
  }
  const sessions = new Mirror7011SpecialSessions(SPECIAL_CHOICE_MS);
  sessions.add(owner, special);
  const isOwned = special.sourceResult.ruleVersion === MIRROR7011_OWNED_RULES;
  nativeSpecials.set(special.id, { owner, value: copyOf(special), isOwned, sessions });
}

/** Takes over the authority's list of specials, where the state carries one. */
export function hydrateSpecials(memory: M7011Memory, room: M7011RoomState): void {
  const { sourceSpecials: rows } = room;
  if (rows == null) return;
  requireValue(Array.isArray(rows) && rows.length <= MOST_SPECIALS, 'KEEL_7011_SOURCE_SPECIAL_STATE');
  const listed = new Set<string>();
  memory.faults.spareEach(rows, (row: unknown) => {
    requireValue(isRecord(row), 'KEEL_7011_SOURCE_SPECIAL_STATE');
    const special = readSpecial(memory, row.value, room);
    requireValue(!listed.has(special.id), 'KEEL_7011_SOURCE_SPECIAL_DUPLICATE');
    listed.add(special.id);
    const owner = playerOf(room, row.sessionId as string);
    if (specialGoneAt(special) <= room.at || (special.phase === 'ended' && !owner)) {
      memory.nativeSpecials.delete(special.id);
      return;
    }
    requireValue(owner?.seat === special.ownerSeat, 'KEEL_7011_SOURCE_SPECIAL_OWNER');
    registerSpecial(memory, owner.sessionId, special);
  });
  for (const id of memory.nativeSpecials.keys()) if (!listed.has(id)) memory.nativeSpecials.delete(id);
}

/** Most rows repeat what is known. Those aren't checked again: it would take as long as all the rest of a state. */
function readSpecial(
  { nativeSpecials }: M7011Memory,
  row: unknown,
  { roomId, epoch }: M7011RoomState,
): Mirror7011Special {
  const known = isRecord(row) && isRecord(row.sourceResult) && nativeSpecials.get(row.id as string)?.value;
  return known && isRepeat(known, row as unknown as Mirror7011Special)
    ? known
    : validateMirror7011Special(row, roomId, epoch);
}

const isRepeat = (known: Mirror7011Special, next: Mirror7011Special) =>
  known.revision === next.revision && sameMirror7011JackpotAward(known, next);

/** All specials that are shown now, the client's own first. */
export function specialsOf({ specials, nativeSpecials }: M7011Memory, at: ServerMs): Mirror7011Special[] {
  const shown = specials.snapshot(at);
  for (const [id, { value, isOwned, sessions }] of nativeSpecials) {
    if (isOwned) {
      shown.push(copyOf(value));
      continue;
    }
    sessions.expire(at);
    const own = sessions.snapshot(at);
    if (own.length === 0) nativeSpecials.delete(id);
    shown.push(...own);
  }
  return shown;
}
