/*
 * Brings the page in line with a full list of the shots in flight. Missing ones are first told as
 * resumed launches, then the renderer gets the views of all that are known.
 */
import { requireValue, type Fields } from '../../../../src/primitives';
import type { VoskMember } from '../../../../src/vosk/records';
import { tellEvent } from '../events/tell-event';
import type { AdapterParts } from '../parts';
import { projectileView } from './projectile-view';
import { shotKey } from './Shots';

const MOST = 4096;

/** Takes all shots that are in flight. Those that the page hasn't seen launched are launched now. */
export function syncProjectiles(parts: AdapterParts, list: unknown, updates: readonly VoskMember[]): void {
  const { room, fish, shots } = parts;
  requireValue(Array.isArray(list) && list.length <= MOST, 'VOSK_PROJECTILES');
  // Rows with the same key fall together in the map, so a smaller size gives a duplicate away.
  const rows = new Map((list as Fields[]).map((row) => [shotKey(row), row]));
  requireValue(rows.size === list.length, 'VOSK_DUPLICATE_BULLET');
  const views = [...rows].flatMap(([key, row]) => {
    if (!shots.get(key)) tellEvent(parts, { ...row, kind: 'launch', resume: true }, updates);
    // Looked up again, since the launch may just have filed it. A shot still unknown has no local
    // id and is left out.
    const shot = shots.get(key);
    return shot ? [projectileView(room, fish, row, shot.localId)] : [];
  });
  room.renderer.projectiles(views, true);
}
