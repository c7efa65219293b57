import type { RoomPart } from '../joins';
import type { VoskBattle } from '../VoskBattle';
import { FreeShotBars } from './FreeShotBars';
import { FreeSpins } from './FreeSpins';

/** From a weapon's level to the grade of its bar. */
const firstGrade = (sourceId: number) => (sourceId === 38001 ? 2 : 1);

/** What shows at the cannons which players have free shots, as the game has it. */
export function seatMarks(room: VoskBattle): RoomPart[] {
  const { freeSpin, freeShotSeats, sourceId } = room.art;
  return [
    ...(freeSpin ? [new FreeSpins(room, freeSpin)] : []),
    ...(freeShotSeats ? [new FreeShotBars(room, freeShotSeats, firstGrade(sourceId))] : []),
  ];
}
