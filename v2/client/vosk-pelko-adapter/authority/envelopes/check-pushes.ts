import { requireValue } from '../../../../src/primitives';
import { pelkoDisplayBalance, validatePelkoSource } from '../../../../src/vosk/bridge';
import type { PelkoPush } from '../../renderer/PelkoDriver';
import type { PelkoRoom } from '../PelkoRoom';
import type { Envelope } from './envelope';

/** The messages that say what a seat has: its balance, a shot, its return, and a hit. */
const PAID: ReadonlySet<unknown> = new Set([9, 14, 15, 16]);

/** Nothing reaches the game that its own server couldn't have said, or that shows other money than the players have. */
export function checkPushes({ init }: PelkoRoom, pushes: readonly PelkoPush[], { members }: Envelope): void {
  const { amountScale = 100 } = init;
  for (const push of pushes) {
    validatePelkoSource(push, init);
    if (!PAID.has(Number(push.opcode))) continue;
    const { s, p } = push.payload;
    const member = members.get(s as number);
    const units = (coins: number) => Math.round(coins * amountScale);
    const isPaid = member && units(pelkoDisplayBalance(member.balance)) === units(p as number);
    requireValue(isPaid, 'PELKO_AUTHORITATIVE_BALANCE_REQUIRED');
  }
}
