/*
 * Turns the authority's room events into one news record and hands it to the envelopes' source.
 * The event's own fields come first, then those that its kind calls for, then the ids of source
 * and room, so that later ones replace earlier ones.
 */
import { keelVoskRoomState } from '../../../../src/vosk/room-state';
import type { VoskRoomEvent } from '../../../../src/vosk/records';
import type { Envelopes } from '../envelopes';
import type { VoskEvent, VoskRoomState } from '../room-state';
import { sceneFish } from '../rows/fish';

/** News of the whole room: its boss, its status, and the waves of fish. */
export function tellRoomNews(out: Envelopes, event: VoskEvent): void {
  const { memory, room } = out;
  const { kind, phase } = event;
  const isWave = kind === 'vosk-wave';
  if (isWave && phase === 'ended') return;
  const { sourceId } = memory;
  const at = event.at ?? room.at;
  // A wave that brings no fish gets those of its formation that swim in the room; other events
  // without fish tell of none.
  const rows = event.fish ?? (isWave ? formationFish(room, event.sourceFormationId!) : undefined);
  const news: VoskRoomEvent = {
    ...event,
    ...(kind === 'vosk-room' && bossNews(event, out)),
    ...(isWave && waveNews(event)),
    sourceId,
    roomId: room.roomId,
    ...(rows && { fish: rows.map((fish) => sceneFish(memory, fish, at)) }),
  };
  out.source(news);
}

function bossNews(event: VoskEvent, { memory }: Envelopes) {
  const fields = keelVoskRoomState(memory.sourceId, event);
  return { ...fields, kind: fields.bossLifecycle?.phase === 'warning' ? 'boss-warning' : 'boss-lifecycle' };
}

function waveNews({ sourceFormationId: formationId, presentation }: VoskEvent) {
  return { kind: 'wave', formationId, presentation: { ...presentation, formationId } };
}

/** Fish of a formation are known by their paths. */
function formationFish({ fish }: VoskRoomState, formationId: number) {
  // Each formation owns a thousand path ids: formation 12 has 712000 up to 712999.
  const first = 700_000 + 1000 * formationId;
  return fish.filter(({ pathId }) => pathId >= first && pathId < first + 1000);
}
