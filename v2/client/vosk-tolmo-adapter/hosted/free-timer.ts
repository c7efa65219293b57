/*
 * Checks the remaining time and the game's timer fields before it writes any, then backdates the
 * seat's start and sets the bar to match.
 */
import { fail, requireValue } from '../../../src/primitives';
import { isFiniteNumber } from '../../../src/vosk/numbers';
import { LONGEST_FREE_MS } from '../../../src/vosk/page/free-time';
import type { GameMain } from './game';

const BAR_WIDTH = 0.83333;

/** Sets the game's own countdown of free bullets so that it ends when the authority's does. */
export function restoreNativeFreeTimer(main: GameMain, seat: number, remainingMs: number, now = Date.now()): void {
  requireValue(isFiniteNumber(remainingMs, 0, LONGEST_FREE_MS), 'VOSK_FREE_CLOCK');
  const { CD_TIME: lengths, startTime: starts, loadingBarWidth: width = BAR_WIDTH } = main;
  if (!lengths || !starts || !main.setFreeBulletBarWidth) fail('VOSK_FREE_TIMER_CONTRACT');
  requireValue(isFiniteNumber(width, Number.MIN_VALUE), 'VOSK_FREE_TIMER_CONTRACT');
  lengths[seat] = LONGEST_FREE_MS;
  // With a quarter of LONGEST_FREE_MS left, the start lies three quarters of it in the past, and a
  // bar of 0.83333 shrinks to about 0.20833.
  starts[seat] = now - (LONGEST_FREE_MS - remainingMs);
  main.setFreeBulletBarWidth((width * remainingMs) / LONGEST_FREE_MS, seat);
}
