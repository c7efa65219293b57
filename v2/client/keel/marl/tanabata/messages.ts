import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import { message } from '../../../../src/mirror-marl/messages';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { marlOwnedTanabata } from './owned';

/** A festival's progress, shared or a player's own. */
interface Festival {
  readonly phase: string;
  readonly totalScore: number;
  readonly score: number;
  readonly spawnAt: ServerMs;
  readonly endAt: ServerMs;
}

const MAX_SECONDS = 2 ** 32 - 1;
/** The games want an end of the activity; it has none, so it is always a day away. */
const DAY_MS = 86_400_000;

/** What a festival shows. Whoever comes in while its meter is full doesn't see it burst again. */
export function festivalMessages(festival: Festival, at: ServerMs, restore: boolean): MirrorMarlMessage[] {
  const { phase, totalScore, score, spawnAt, endAt } = festival;
  const end = Math.min(MAX_SECONDS, Math.ceil(Math.max(at + DAY_MS, endAt) / 1000));
  const bursts = phase === 'warning' && !restore;
  const changesAt = { warning: spawnAt, active: endAt }[phase] ?? 0;
  return [
    message('activity', {
      info: [{ uid: '1', type: 4, pos: 0, show_start_time: 0, show_end_time: end, start_time: 0, end_time: end }],
    }),
    message('festival', {
      total_score: totalScore,
      score: phase === 'collecting' || bursts ? score : 0,
      explode: bursts,
      end_time: String(changesAt),
    }),
  ];
}

/** The same for a player's own festival; nothing when he has none. */
export function marlOwnedTanabataMessages(
  sourceId: MarlSourceId,
  room: AuthorityRoomState,
  sessionId: string,
  restore: boolean,
): MirrorMarlMessage[] {
  const own = marlOwnedTanabata(sourceId, room, sessionId);
  return own ? festivalMessages(own, room.at, restore) : [];
}
