import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { ownSession, type MarlProjection } from '../projection';
import type { MarlRoomState } from '../room-state';
import { withMarker } from './marker';
import { festivalMessages, marlOwnedTanabataMessages } from './messages';
import { marlOwnedTanabata } from './owned';

/** How far the festival is that the player takes part in: his own, or the one that all share. */
export function festivalProgress(
  projection: MarlProjection,
  room: MarlRoomState,
  { restore = false, shared = room.tanabata } = {},
): MirrorMarlMessage[] {
  if (projection.ownedTanabata !== undefined) return ownProgress(projection, room, restore);
  return MARL_TRAITS[projection.sourceId].festival === 'shared' && shared
    ? festivalMessages(shared, room.at, restore)
    : [];
}

function ownProgress(projection: MarlProjection, room: MarlRoomState, restore: boolean): MirrorMarlMessage[] {
  const { sourceId, memory } = projection;
  const session = ownSession(projection);
  if (session === undefined) return [];
  const own = marlOwnedTanabata(sourceId, room, session);
  const signature = JSON.stringify([session, own?.revision, own?.phase]);
  if (!restore && signature === memory.ownedStateSignature) return [];
  memory.ownedStateSignature = signature;
  const [activity, progress] = marlOwnedTanabataMessages(sourceId, room, session, restore);
  if (!activity || !progress) return [];
  // Says that none of the own festival fish is left in the sea.
  const body = own?.phase === 'active' ? progress.body : withMarker(projection, progress.body, { fishIds: [] });
  return [activity, { ...progress, body }];
}
