import type { MirrorMarlReply } from '../../../../src/mirror-marl/records';
import { fail } from '../../../../src/primitives';
import { marlWheelGrants } from '../features/wheel';
import { epochOf, ownPlayer, ownSession, roomOf, type MarlProjection } from '../projection';
import { inRoom, type Answer } from './answer';

const QUERY = 64;

/** 21/45 without a second stage: the player's first open wheel has turned, and is paid. */
export const completeWheel: Answer = (projection, _, { operationId }) => {
  const { sourceId, memory } = projection;
  const { sessionId } = ownPlayer(projection) ?? fail('NOT_IN_ROOM');
  const next = marlWheelGrants(sourceId, roomOf(projection)).find(
    ({ grantId, pendingUnits, ...wheel }) =>
      wheel.sessionId === sessionId && Number(pendingUnits) > 0 && !memory.wheelAcknowledged.has(grantId),
  );
  if (!next) return inRoom(projection);
  const { grantId, ruleVersion } = next;
  const known = memory.wheelCompleting.get(grantId);
  if (known) return known;
  const complete = async (): Promise<MirrorMarlReply> => {
    try {
      await projection.gateway.feature({ operationId, kind: 'marl-wheel-complete', grantId, ruleVersion });
      if (projection.gateway.scope?.sessionId === sessionId) memory.wheelAcknowledged.set(grantId, true);
      return inRoom(projection);
    } finally {
      memory.wheelCompleting.delete(grantId);
    }
  };
  const completion = complete();
  memory.wheelCompleting.set(grantId, completion);
  return completion;
};

/** 21/45, 21/52 and 21/57: the player has played a second-stage feature, or begins to. */
export const confirmStage2: Answer = async (projection, body, { cmd, operationId }) => {
  const { stage2, gateway } = projection;
  const command = stage2.callback(sessionOf(projection), cmd, body, operationId);
  if (!command) return inRoom(projection);
  try {
    await gateway.feature(command);
  } catch (error) {
    stage2.retry(command);
    // It may have been paid unheard.
    if (!stage2.isUnlisted(command)) throw error;
  }
  return inRoom(projection);
};

/** 21/49, 21/61 and 21/64: how the player's shots are charged. */
export const changeMode: Answer = async (projection, body, { service, cmd, operationId }) => {
  const { stage2, gateway } = projection;
  const request = { service, cmd, body, operationId };
  const command = stage2.modeIntent(roomOf(projection), sessionOf(projection), request);
  if (command) {
    await gateway.feature(command);
    // The next choice is checked against the room's modes: they must be those that the player has now.
    if (!stage2.shows(roomOf(projection), sessionOf(projection), command)) await gateway.snapshot();
  }
  const room = roomOf(projection);
  return inRoom(projection, ...stage2.states(room, epochOf(projection, room), ownSession(projection), cmd === QUERY));
};

const sessionOf = ({ gateway }: MarlProjection): string => gateway.scope?.sessionId ?? fail('STALE_ROUTE');
