import { SeatQueue } from '../battle/seats/SeatProxy';
import type { SCSyncProtocolData } from '../protocol/sync';

/*
 * What a hit brings counts for the winner once he has seen it. Several shows may tell of one hit, side by side or one after the
 * other: its win is kept back once, until the last of them is over.
 */

interface HeldWin {
  readonly win: SeatQueue;
  shows: number;
}

const held = new WeakMap<SCSyncProtocolData, HeldWin>();

/** A show of this hit waits or begins. */
export function holdWin(sync: SCSyncProtocolData): void {
  const known = held.get(sync);
  if (known) return void (known.shows += 1);
  const { playerId, spinResult, historyId } = sync;
  const win = new SeatQueue(playerId, spinResult?.mechanismResult.totalWin ?? 0, historyId);
  held.set(sync, { win, shows: 1 });
  win.queueWinCent();
}

/** It is over. */
export function releaseWin(sync: SCSyncProtocolData): void {
  const known = held.get(sync);
  if (!known || --known.shows > 0) return;
  held.delete(sync);
  known.win.deQueueWinCent();
}
