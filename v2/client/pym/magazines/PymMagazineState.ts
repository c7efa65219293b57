import { isInteger, isRecord, isText } from '../../../src/primitives';
import { PYM_COUNT_UNITS } from '../../../src/pym/magazine';
import { isFreeSomewhere, PYM_DRILL, PYM_REFILL, PYM_WEAPONS, pymWeapon } from '../../../src/pym/weapons';
import type { PymCountUnit } from '../../../src/records/pym';
import type { HeldMagazine } from '../../battle-base/records';
import { findPymGame } from '../games';

export interface MagazineScope {
  packId: number;
  roomId: string;
  epoch: number;
}

/** The shot that brought a grant: whose it was, and the room's number of its impact. */
export interface GrantReceipt {
  sessionId: string;
  roomSeq: number;
}

interface SessionLedger {
  lastRoomSeq: number;
  ids: Set<string>;
}

const MAX_SESSIONS = 16;
const MAX_IDS = 1024;

const isId = (value: unknown): value is string => isText(value, 256);

/** Turns the magazine grants of captures into members' magazines, each grant once and none after a newer one. */
export class PymMagazineState {
  readonly counts = { accepted: 0, duplicates: 0, stale: 0, invalid: 0 };
  private scope?: MagazineScope;
  private sessions = new Map<string, SessionLedger>();

  /** Binds the ledger to a room. The same room keeps what it has seen; one of another family unbinds it. */
  configure({ packId, roomId, epoch }: MagazineScope): void {
    const { scope } = this;
    if (scope && scope.packId === packId && scope.roomId === roomId && scope.epoch === epoch) return;
    this.clear();
    if (Object.hasOwn(PYM_WEAPONS, packId) && isId(roomId) && isInteger(epoch)) this.scope = { packId, roomId, epoch };
  }

  clear(): void {
    this.scope = undefined;
    this.sessions.clear();
  }

  /**
   * The member's magazine after a grant: a new one, nothing when the grant leaves it empty, or the current one when the
   * grant is refused or known.
   */
  grant<Current extends HeldMagazine | null | undefined>(
    receipt: GrantReceipt,
    grant: unknown,
    current: Current,
    fallback: { power: number; cannonId: string },
  ): HeldMagazine | Current | undefined {
    const { sessionId, roomSeq } = receipt;
    const read = this.scope && isId(sessionId) && isInteger(roomSeq) && readGrant(this.scope.packId, grant, fallback);
    const ledger = read && this.ledgerOf(sessionId, roomSeq);
    if (!read || !ledger) {
      this.counts.invalid++;
      return current;
    }
    const id = read.id ?? `legacy:${roomSeq}:${read.magazine.type}`;
    if (ledger.ids.has(id)) {
      this.counts.duplicates++;
      return current;
    }
    if (roomSeq < ledger.lastRoomSeq) {
      this.counts.stale++;
      return current;
    }
    ledger.lastRoomSeq = roomSeq;
    ledger.ids.add(id);
    if (ledger.ids.size > MAX_IDS) ledger.ids.delete(ledger.ids.values().next().value!);
    this.sessions.set(sessionId, ledger);
    this.counts.accepted++;
    return read.magazine.remaining > 0 ? read.magazine : undefined;
  }

  private ledgerOf(sessionId: string, lastRoomSeq: number): SessionLedger | undefined {
    const known = this.sessions.get(sessionId);
    if (known) return known;
    return this.sessions.size < MAX_SESSIONS ? { lastRoomSeq, ids: new Set() } : undefined;
  }
}

/** A grant's magazine and the id that it is remembered by, which grants of the old form lack. */
function readGrant(
  pack: number,
  grant: unknown,
  fallback: { power: number; cannonId: string },
): { magazine: HeldMagazine; id?: string } | undefined {
  if (!isRecord(grant)) return undefined;
  const { type, count, countUnit: unit, grantId, refillId, inFlight } = grant;
  const limit = isInteger(type) ? pymWeapon(pack, type)?.rounds : undefined;
  if (!isInteger(type) || limit === undefined) return undefined;

  const mayBeOld = findPymGame(pack)?.olderRooms.grantState === true;
  const legacy = mayBeOld && grant.remaining === undefined && grantId === undefined;
  const remaining = legacy ? count : grant.remaining;
  if (!isInteger(count, 0, limit) || !isInteger(remaining, count, limit)) return undefined;
  if (unit !== undefined && !PYM_COUNT_UNITS.includes(unit as PymCountUnit)) return undefined;
  if (!legacy && (!isId(grantId) || unit === undefined)) return undefined;
  if (!legacy && (unit === 'launches') === (type === PYM_DRILL)) return undefined;
  if (unit === 'projectiles' && remaining > 1) return undefined;
  if (inFlight !== undefined && typeof inFlight !== 'boolean') return undefined;
  if (refillId !== undefined) {
    const refill = pack === PYM_REFILL.pack && type === PYM_REFILL.type && count === PYM_REFILL.count;
    if (!isId(refillId) || !refill) return undefined;
  }
  const { power = fallback.power, cannonId = fallback.cannonId } = grant;
  if (!isInteger(power, 1) || !isText(cannonId, 64)) return undefined;

  const magazine: HeldMagazine = { type, remaining, power, cannonId };
  if (unit !== undefined) magazine.countUnit = unit as PymCountUnit;
  if (inFlight !== undefined) magazine.inFlight = inFlight;
  if (legacy) return { magazine };
  magazine.grantId = grantId as string;
  return { magazine, id: (refillId ?? grantId) as string };
}

type Held = Pick<HeldMagazine, 'type' | 'remaining' | 'countUnit' | 'inFlight' | 'closing'> | null | undefined;

/** Whether a magazine is in force: it has shots left, or its one projectile still flies. */
export function pymMagazineActive(magazine: Held): boolean {
  if (!magazine || !isInteger(magazine.remaining)) return false;
  return magazine.remaining > 0 || (magazine.countUnit === 'projectiles' && magazine.inFlight === true);
}

/** While a free weapon's last shot is out, or its drill at all, the player can't fire. */
export function pymFreeWeaponInFlight(magazine: Held): boolean {
  if (!magazine || !isFreeSomewhere(magazine.type) || !isInteger(magazine.remaining)) return false;
  const { type, remaining, countUnit, inFlight, closing } = magazine;
  if (remaining === 0 && (inFlight || closing)) return true;
  return type === PYM_DRILL && countUnit !== undefined && countUnit !== 'launches' && inFlight === true;
}
