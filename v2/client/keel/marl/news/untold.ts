/*
 * Makes up for lost events by comparing the listed beams with those in memory: beams that the
 * memory lacks are restored, and those that takeUnlisted reports as gone are ended. givenUp links
 * the two, so that a beam ended here can return if it is listed again.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { AuthorityFeatureGrant } from '../../../../src/records/authority';
import { takeUnlisted } from '../../gateway/listed-grants';
import { restoreBeams } from '../beams/state';
import type { MarlProjection } from '../projection';
import type { MarlRoomState } from '../room-state';
import { beamPaid } from './beams';

/** What has become of the players' features, where the news of it were lost. Weapons and lasers are shown by their rows. */
export function untoldGames(projection: MarlProjection, room: MarlRoomState): MirrorMarlMessage[] {
  const { memory, stage2, faults } = projection;
  const isNew = ({ type, grantId, sessionId }: AuthorityFeatureGrant) =>
    type === 'beam' && memory.grants.get(sessionId!)?.id !== grantId;
  // delete answers true only for an id that was in givenUp, so the filter finds the returned
  // grants and clears them in one go.
  const back = room.features.filter(({ grantId }) => memory.givenUp.delete(grantId));
  // After a gap all is restored without a look at the grants. Otherwise one new beam is enough,
  // sought among all features if the room is unheard and else only among the returned.
  const hasChanged = room.hasGap === true || (room.isUnheard === true ? room.features : back).some(isNew);
  const begun = hasChanged ? restoreBeams(projection, room) : [];
  const shinesUntil = ({ grantId, sessionId }: AuthorityFeatureGrant) => {
    const beam = memory.grants.get(sessionId!);
    return beam?.active && beam.id === grantId ? beam.expiresAt : undefined;
  };
  const ended = faults.spareEach(takeUnlisted(memory.listedGrants, room, shinesUntil), ({ grantId, sessionId }) => {
    stage2.giveUp(grantId);
    memory.givenUp.set(grantId, true);
    const player = room.players.find((candidate) => candidate.sessionId === sessionId)!;
    // An end made up for the game: it carries no reward and goes through beamPaid like a real one.
    const event = { eventSeq: 0, kind: 'beam', at: room.at, grantId, reason: 'finish' };
    return beamPaid({ projection, room, event, player });
  });
  return [...begun, ...ended.flat()].filter((each) => each !== undefined);
}
