/*
 * Checks the fixed facts a room's presentation starts from and hands them on as a new object. The
 * model calls it first in its constructor, then reads the snapshot, players and wallet from the
 * result.
 */
import { isInteger, isRecord, requireValue } from '../../primitives';
import { assertMirror7011Public } from '../public-data';
import type { Mirror7011PublicPlayer } from '../public-players';
import type { Mirror7011Battle } from '../records';
import { isSeat } from './entities';

/** What a room's presentation starts from. */
export interface Mirror7011RoomInit {
  /**
   * With `epoch`, this is what the model compares with later snapshots and events; a record of
   * another room or epoch is refused.
   */
  roomId: string;
  epoch: number;
  selfUserId: string;
  selfSeat: number;
  /** What a shot may cost, rising. */
  betCredits: number[];
  fireIntervalMs: number;
  snapshot: Mirror7011Battle;
  players: Mirror7011PublicPlayer[];
  walletCredit: number;
  /** Credits in a coin. */
  amountScale: 1000 | 10000;
}

/** Checks all but the room's state, which the model reads. */
export function validateMirror7011RoomInit(init: unknown): Mirror7011RoomInit {
  assertMirror7011Public(init);
  const fields = isRecord(init) ? init : {};
  const { roomId, epoch, selfUserId, selfSeat, betCredits, fireIntervalMs } = fields;
  requireValue(typeof roomId === 'string' && roomId !== '' && isInteger(epoch, 1), 'MIRROR7011_ROOM_SCOPE');
  requireValue(typeof selfUserId === 'string' && isSeat(selfSeat), 'MIRROR7011_SEAT');
  requireValue(areBets(betCredits), 'MIRROR7011_BETS');
  requireValue(isInterval(fireIntervalMs), 'MIRROR7011_INTERVAL');
  // The copy is shallow: the bets get an array of their own, while the snapshot and players are
  // still the caller's objects.
  return { ...(fields as unknown as Mirror7011RoomInit), betCredits: [...betCredits] };
}

/** Milliseconds between two shots. */
export const isInterval = (value: unknown): value is number => isInteger(value, 50, 10_000);

/**
 * A bet must be at least one above the bet before it: [1, 5] passes, but in [5, 5] the second
 * would have to be 6 or more. An empty list fails.
 */
const areBets = (value: unknown): value is number[] =>
  Array.isArray(value) &&
  value.length > 0 &&
  value.every((bet, index) => isInteger(bet, index === 0 ? 1 : value[index - 1] + 1));
