import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { PELKO_GAME } from '../../../../src/vosk/bridge';
import type { FishId } from '../../hosted/fish';

/** What the boss's roar pays a player. */
export interface RoarAward {
  /** The boss. */
  readonly fishId: FishId;
  readonly seat: number;
  /** Counts the roars. */
  readonly ordinal: number;
  /** Tells the award from all others of the same roar. */
  readonly key: string;
  /** In points. */
  readonly amount: number;
}

const isName = (value: unknown): value is string => typeof value === 'string' && value !== '' && value.length <= 200;

/** Reads the award from its event. It must be for a player who sits there now. */
export function pelkoRoarAward(
  event: Fields,
  roomId: string,
  members: ReadonlyMap<number, unknown>,
  sessions: unknown,
): RoarAward {
  const { seat, at, sessionId, roarWaveId, roarWaveOrdinal: ordinal, originFishId: fishId, reward } = event;
  const isOfRoom = event.sourceId === PELKO_GAME && event.roomId === roomId;
  const isRoar = isInteger(seat, 0, 3) && isInteger(at) && isInteger(ordinal, 1);
  requireValue(isOfRoom && isRoar && [sessionId, roarWaveId, fishId].every(isName), 'PELKO_ROAR_SCOPE');
  const rows = Array.isArray(sessions) ? sessions.filter((row) => isRecord(row) && row.seat === seat) : [];
  const isSeated = members.has(seat) && rows.length === 1 && rows[0].sessionId === sessionId;
  requireValue(isSeated, 'PELKO_ROAR_SESSION');
  const amount = typeof reward === 'string' && /^[0-9]+$/.test(reward) ? Number(reward) : Number.NaN;
  requireValue(Number.isSafeInteger(amount), 'PELKO_ROAR_POINTS');
  return { fishId: fishId as string, seat, ordinal, key: JSON.stringify([roomId, roarWaveId, sessionId]), amount };
}

/** Lets each award be shown once, and none of a roar that is over. */
export class PelkoRoarDisplayFence {
  private readonly seats = new Map<number, { ordinal: number; readonly keys: Set<string> }>();

  take({ seat, ordinal, key, amount }: RoarAward): boolean {
    const known = this.seats.get(seat);
    if (known && ordinal < known.ordinal) return false;
    const keys = known?.ordinal === ordinal ? known.keys : new Set<string>();
    if (keys.has(key)) return false;
    keys.add(key);
    this.seats.set(seat, { ordinal, keys });
    return amount > 0;
  }
}
