import { fail } from '../../v2/src/primitives';
import type { Player } from './player';
import type { Table } from './table';
import { trueTime } from './true-time';

const PATIENCE_MS = 60_000;

/** The authority's word of what he has caught since an event, as long as it remembers. */
export const catchOf = ({ played, seat }: Table, symbolId: number, since = 0) =>
  played.events.find(
    (event) =>
      event.captured && event.sessionId === seat.sessionId && event.symbolId === symbolId && event.eventSeq > since,
  );

/** Fires until he has caught a fish of that kind, which the room shows at once: his shots find it. Gives the authority's word of it. */
export async function win(table: Table, player: Player, show: string, symbolId: number) {
  const { played, seat } = table;
  Object.assign(played, { show });
  const { lastEvent } = played;
  const won = () => catchOf(table, symbolId, lastEvent);
  for (const latest = trueTime() + PATIENCE_MS; !won() && trueTime() < latest;) {
    await player.tap(100);
    const target = [...played.fish.values()].find(({ species }) => species.symbolId === symbolId);
    for (const shot of played.shots) if (shot.seat === seat) Object.assign(shot, { target });
  }
  Object.assign(played, { show: undefined });
  return won() ?? fail('NEVER_WON');
}
