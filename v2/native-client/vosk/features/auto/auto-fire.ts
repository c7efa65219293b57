import { PlainAutoFire } from '../../room/events/PlainAutoFire';
import type { AutoFire, RoomPart } from '../../room/joins';
import type { VoskBattle } from '../../room/VoskBattle';
import { BrannAutoFire } from './BrannAutoFire';
import { WendAutoFire } from './WendAutoFire';

/** Automatic fire as the game has it. Game 38003 joins here with its panel. */
export function autoFire(room: VoskBattle): AutoFire & RoomPart {
  const { sourceId, wendAutoSettings } = room.art;
  if (sourceId === 38001) return new BrannAutoFire(room);
  return wendAutoSettings ? new WendAutoFire(room, wendAutoSettings) : new PlainAutoFire(room);
}
