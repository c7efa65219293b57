import type { PymImpactBody } from '../../../../src/records/pym';
import { nextSerial, type PymMemory } from '../memory';
import type { PymRoomEvent, PymRoomState } from '../room-state';

type Combat = PymImpactBody['combat'];

/** An impact of a shooter's shot: what isn't given is empty. Each takes the room's next impact number. */
export function impactBody(
  memory: PymMemory,
  { roomId, epoch }: PymRoomState,
  { at }: PymRoomEvent,
  shooter: Pick<PymImpactBody, 'sessionId' | 'shotSeq' | 'balance'> & Pick<Combat, 'seat'>,
  combat: Partial<Combat> & Pick<Combat, 'mechanic'>,
): PymImpactBody {
  const { sessionId, shotSeq, balance, seat } = shooter;
  return {
    roomId,
    epoch,
    sessionId,
    shotSeq,
    roomSeq: nextSerial(memory),
    balance,
    at,
    combat: {
      weaponId: 1,
      seat,
      projectiles: [],
      impacts: [],
      captures: [],
      bonus: { gold: '0', fish: '0' },
      ...combat,
    },
  };
}
