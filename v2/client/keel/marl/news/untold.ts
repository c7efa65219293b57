import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { takeUnlisted } from '../../gateway/listed-grants';
import { restoreBeams } from '../beams/state';
import type { MarlProjection } from '../projection';
import type { MarlRoomState } from '../room-state';
import { beamPaid } from './beams';

/** What has become of the players' features, where the news of it were lost. Weapons and lasers are shown by their rows. */
export function untoldGames(projection: MarlProjection, room: MarlRoomState): MirrorMarlMessage[] {
  const { memory, stage2 } = projection;
  const messages = room.hasGap ? restoreBeams(projection, room) : [];
  for (const { grantId, sessionId } of takeUnlisted(memory.listedGrants, room)) {
    stage2.giveUp(grantId);
    const player = room.players.find((candidate) => candidate.sessionId === sessionId)!;
    const event = { eventSeq: 0, kind: 'beam', at: room.at, grantId, reason: 'finish' };
    messages.push(...beamPaid({ projection, room, event, player }).flatMap((each) => each ?? []));
  }
  return messages;
}
