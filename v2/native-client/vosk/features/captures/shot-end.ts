import type { VoskImpactEvent, VoskRefundEvent } from '../../../../src/vosk/records';
import type { VoskPond } from '../../room/VoskPond';
import type { Captures } from './Captures';
import { explodeRangeShot } from './range-blast';

/** Shows where a shot has ended. One that is given back just goes, unless it has struck a place without a fish. */
export function showShotEnd(room: VoskPond, captures: Captures, event: VoskImpactEvent | VoskRefundEvent): void {
  room.shots.remove(event);
  const isSeen = event.kind === 'impact' || ('rangeEmpty' in event && event.rangeEmpty === true);
  if (!isSeen || (event.attackMode && explodeRangeShot(room, captures, event))) return;
  const { seat, hits, attackMode } = event;
  if (event.kind === 'impact') captures.show(attackMode ? { seat, hits } : event);
}
