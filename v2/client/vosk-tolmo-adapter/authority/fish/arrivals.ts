import type { LocalFish } from '../../renderer/TolmoRenderer';
import type { PageRoom } from '../PageRoom';

/**
 * Fish that are new to the game, as they are by now: news of them may have waited until it had started. First those that
 * come alone, then those that come in formations, by the formation's number.
 */
export function arrivals(room: PageRoom, fish: readonly LocalFish[]) {
  const waitedMs = room.now() - room.receivedAt;
  const alone: LocalFish[] = [];
  const formations = new Map<number, LocalFish[]>();
  for (const { localId, fish: told } of fish) {
    const { formationId, elapsedMs, visibleInMs } = told.vosk;
    const vosk = { ...told.vosk, elapsedMs: elapsedMs + waitedMs };
    if (visibleInMs !== undefined) vosk.visibleInMs = Math.max(0, visibleInMs - waitedMs);
    const row = { localId, fish: { ...told, vosk } };
    const group = formationId === undefined ? alone : (formations.get(formationId) ?? []);
    group.push(row);
    if (formationId !== undefined) formations.set(formationId, group);
  }
  return { alone, formations };
}
