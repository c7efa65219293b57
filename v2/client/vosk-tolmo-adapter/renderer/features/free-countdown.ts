import { fail } from '../../../../src/primitives';
import type { GameMain } from '../../hosted/game';
import type { HostedRoom } from '../room/HostedRoom';

/** Stops the seat's countdown of free bullets, so that the next one doesn't end with it. */
export function cancelFreeCountdown(main: GameMain, seat: number): void {
  if (!main.freeBulletloadingBar?.[seat]?.active) return;
  if (!main.cancelFreeBulletBarWait) fail('VOSK_FREE_TIMER_CONTRACT');
  main.cancelFreeBulletBarWait(seat);
}

/** Game 38001 holds the player's shots back when a bonus game begins, also for free bullets. */
export function unlockFreeShots(room: HostedRoom, seat: number): void {
  if (room.game === 38001 && room.isOwn(seat)) room.manager('ShootManager').unlockShootByBonus();
}
