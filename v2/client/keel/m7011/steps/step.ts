/*
 * Sends one choice of the player to whoever holds the game. Under the owned rules a claim with the
 * command's id goes to collectBowl; otherwise a game in memory.nativeSpecials goes to stepNative
 * while a rule version is set, and what remains is played here on session objects in memory. A
 * missing scope or room ends the call with NOT_IN_ROOM.
 */
import type {
  Mirror7011SpecialCommand,
  Mirror7011SpecialReply,
  Mirror7011SpecialSessions,
} from '../../../../src/mirror7011/specials/Mirror7011SpecialSessions';
import { isCardOpen } from '../../../../src/mirror7011/specials/stages';
import { MIRROR7011_OWNED_RULES } from '../../../../src/mirror7011/source-state';
import { fail, requireValue } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { ProjectionGateway } from '../../gateway/projection-port';
import type { M7011Memory } from '../memory';
import type { M7011RoomState } from '../room-state';
import { sourceStatesOf } from '../room/source-states';
import { collectBowl } from './collect';
import { stepNative } from './native-step';
import { earlierReply, keepReply } from './replies';

/** One choice of the player: in a game that the client plays itself, in one of the authority's, or between his bowls. */
export async function stepSpecial(
  memory: M7011Memory,
  gateway: ProjectionGateway,
  command: Mirror7011SpecialCommand,
): Promise<Mirror7011SpecialReply> {
  const scope = gateway.scope ?? fail('NOT_IN_ROOM');
  const room = (gateway.room ?? fail('NOT_IN_ROOM')) as M7011RoomState;
  const { specialId } = command;
  const owner = scope.sessionId;
  if (memory.ruleVersion === MIRROR7011_OWNED_RULES) {
    // The result is dropped: the call is made for its effect, and has to come before the lookup in
    // memory.claims.
    sourceStatesOf(memory, room);
    const claim = memory.claims.byId.get(specialId);
    // An id without a claim passes, since it may belong to an ordinary game.
    requireValue(!claim || claim.owner === owner, 'KEEL_7011_BOWL_OWNER');
    if (claim) return collectBowl(memory, gateway, scope, command, claim);
  }
  const native = memory.nativeSpecials.get(specialId);
  if (native && memory.ruleVersion) return stepNative(memory, gateway, scope, command, native, memory.ruleVersion);

  const at = Math.floor(room.at);
  if (!native) return stepLocal(memory.specials, owner, command, at);
  // Without rules, a repeated operation gets the kept reply, marked as replayed, and isn't played
  // a second time.
  const earlier = earlierReply(memory, owner, command);
  if (earlier) return { ...earlier, replayed: true };
  return keepReply(memory, owner, command, stepLocal(native.sessions, owner, command, at));
}

function stepLocal(
  sessions: Mirror7011SpecialSessions,
  owner: string,
  command: Mirror7011SpecialCommand,
  at: ServerMs,
): Mirror7011SpecialReply {
  const { specialId, expectedRevision, choice } = command;
  const special = sessions.snapshot(at).find(({ id }) => id === specialId);
  // Counts only at the current revision: once card 2 was opened at revision 0, choosing it with
  // revision 1 fails here, while a command that still says revision 0 goes on to sessions.action.
  const isOpened =
    special?.sourceResult.provenance === 'derived' &&
    special.revision === expectedRevision &&
    isCardOpen(special, choice);
  requireValue(!isOpened, 'KEEL_7011_CARD_ALREADY_OPENED');
  return sessions.action(owner, command, at);
}
