/*
 * Wires a room's events to what shows them, and hands back the parts, desk and automatic fire that
 * go with them. Hits and refunds share one handler, as do waves and boss warnings. One chest, if
 * there is any, serves both lucky events and is also listed among the parts.
 */
import type { VoskRoomEvent } from '../../../../src/vosk/records';
import type { RoomFeatures } from '../joins';
import { LuckyChest } from '../seats/LuckyChest';
import type { VoskBattle } from '../VoskBattle';
import { showImpact, showWin } from './impact';
import { showLaunch } from './launch';
import { PlainAutoFire } from './PlainAutoFire';
import { Waves } from './Waves';

const LUCKY = { left: { x: 200, y: 200 }, right: { x: 1755, y: 200 } };

/** What a room shows by itself: shots, hits, wins, waves and the treasure. Bonus games are settled without being seen. */
export function plainFeatures(room: VoskBattle): RoomFeatures {
  const waves = new Waves(room);
  const { luckyTreasure } = room.art;
  // Without its art, or with a progress setting of 0, there is no chest; the win is then shown
  // directly.
  const chest = luckyTreasure && room.init.settings.luckyProgress > 0 ? new LuckyChest(room, luckyTreasure) : undefined;
  const impact = (event: Parameters<typeof showImpact>[1]) => showImpact(room, event);
  const announce = (event: VoskRoomEvent) => waves.announce(event);
  return {
    events: {
      launch: (event) => showLaunch(room, event),
      impact,
      refund: impact,
      wave: announce,
      'boss-warning': announce,
      lucky(event) {
        const { seat, at, lucky, reward } = event as VoskRoomEvent & { seat: number; at: number; reward: string };
        if (!room.seats.isOwn(seat)) return;
        chest?.update(lucky);
        // Seats 0 and 3 take their win from x 200, the others from x 1755.
        const side = seat === 0 || seat === 3 ? 'left' : 'right';
        // With a chest, the amount flies only if opening it returns true.
        if (!chest || chest.open(at)) showWin(room, LUCKY[side], reward, seat);
      },
      'lucky-progress'({ seat, lucky }) {
        if (seat === room.seats.ownSeat) chest?.update(lucky);
      },
    },
    parts: [waves, ...(chest ? [chest] : [])],
    desk: { current: undefined, step: async () => {} },
    autoFire: new PlainAutoFire(room),
  };
}
