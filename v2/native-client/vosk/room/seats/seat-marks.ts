import type { VoskPart } from '../joins';
import type { VoskPond } from '../VoskPond';
import { FreeShotBars } from './FreeShotBars';
import { FreeSpins } from './FreeSpins';

/** What shows at the cannons which players have free shots, as the game has it. */
export function seatMarks(room: VoskPond): VoskPart[] {
  const { freeSpin, freeShotSeats } = room.art;
  const { firstBarGrade } = room.game;
  return [
    ...(freeSpin ? [new FreeSpins(room, freeSpin)] : []),
    ...(freeShotSeats && firstBarGrade !== undefined ? [new FreeShotBars(room, freeShotSeats, firstBarGrade)] : []),
  ];
}
