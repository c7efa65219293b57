/*
 * Answers a shot at the player's own festival fish without firing it. The first touch of a fish
 * sends the request and keeps its promise in memory; later shots wait for the same promise, and
 * each gets its own bullet back. Errors are thrown on to fireShot, which decides whether the
 * bullet returns.
 */
import type { MirrorMarlReply, MirrorMarlRequest } from '../../../../src/mirror-marl/records';
import { readUnits } from '../../../../src/mirror-marl/values';
import { fail } from '../../../../src/primitives';
import type { AuthorityReply } from '../../../../src/records/room-packet';
import type { MarlShotRecord } from '../memory';
import { shotReturned } from '../../../../src/mirror-marl/messages';
import { ownPlayer, ownSession, roomOf, walletUnits, type MarlProjection } from '../projection';
import { marlOwnedTanabataIntent } from '../tanabata/interaction';
import { inRoom } from './answer';

/**
 * A shot at the own festival fish costs nothing: the authority is asked once whether the fish is caught, and every such
 * bullet returns.
 */
export async function touchFestivalFish(
  projection: MarlProjection,
  { operationId }: MirrorMarlRequest,
  shot: MarlShotRecord,
  fishId: string,
): Promise<MirrorMarlReply> {
  const { ownedRequests: touches, ownedTokens } = projection.memory;
  const known = touches.get(fishId);
  const touch = known ?? ask(projection, fishId, operationId);
  if (!known) {
    // Both entries are set before the first await, so a second shot during the wait finds the
    // touch.
    ownedTokens.set(fishId, shot.bulletid);
    touches.set(fishId, touch);
  }
  let reply: AuthorityReply;
  try {
    reply = await touch;
  } catch (error) {
    // Several bullets may wait for one failed touch. The comparison stops a late one from deleting
    // a newer touch that has taken its place.
    if (touches.get(fishId) === touch) touches.delete(fishId);
    throw error;
  }
  if (ownPlayer(projection)?.sessionId !== projection.gateway.scope?.sessionId) return inRoom(projection);
  return inRoom(projection, shotReturned(shot, readUnits(reply.balanceUnits ?? walletUnits(projection))));
}

/**
 * Being async, it turns a missing session into a rejection, which the caller's catch clears like
 * any other failure.
 */
async function ask(projection: MarlProjection, fishId: string, operationId: string): Promise<AuthorityReply> {
  const { gateway, sourceId } = projection;
  const session = ownSession(projection) ?? fail('NOT_IN_ROOM');
  return gateway.feature(marlOwnedTanabataIntent(sourceId, roomOf(projection), session, fishId, operationId));
}
