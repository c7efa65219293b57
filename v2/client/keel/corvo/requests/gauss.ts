/*
 * Ends the player's own gauss grant through the gateway, sending nothing when there is no grant or
 * its budget is spent.
 */
import type { MirrorCorvoReply, MirrorCorvoRequest } from '../../../../src/mirror-corvo/records';
import type { Fields } from '../../../../src/primitives';
import { gaussGrants, ownedGauss } from '../gauss';
import { inRoom, own, roomOf, type CorvoProjection } from '../projection';

/** The player lays the gauss cannon down; the authority pays what is left of its budget. */
export async function finishGauss(
  projection: CorvoProjection,
  _: Fields,
  { operationId }: MirrorCorvoRequest,
): Promise<MirrorCorvoReply> {
  const { sessionId } = own(projection);
  const grant = gaussGrants(roomOf(projection)).find((feature) => feature.sessionId === sessionId);
  if (grant) {
    const { budgetRemaining } = ownedGauss(grant, 'MIRROR_CORVO_GAUSS_STATE');
    // BigInt compares whole units exactly; a budget of 0 skips the call, so finishing again still
    // gets an ordinary answer.
    if (BigInt(budgetRemaining!) > 0n) await projection.gateway.feature({ operationId, kind: 'finishGauss' });
  }
  return inRoom(projection);
}
