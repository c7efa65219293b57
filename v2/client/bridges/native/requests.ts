import { codeOf, DomainError, requireValue, type Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import { sameRoom } from '../../keel/scope';
import { calls, roomLifecycle, state } from '../../main';
import type { NativeStay } from './family';
import { leaveOutdated, report } from './stay';

/** Carries a request of the page to the room, and the answer back to the connection that has asked. */
export function takeRequest(stay: NativeStay, intent: Fields): void {
  const { family, answers } = stay;
  if (stay.isClosing) return;
  if (!family.admits(stay, intent)) return report(family.name, new DomainError(`${family.codes}SOCKET_SCOPE`));
  const answer = answerRequest(stay, intent)
    .catch((error: unknown) => report(family.name, error))
    .finally(() => answers.delete(answer));
  answers.add(answer);
}

async function answerRequest(stay: NativeStay, intent: Fields): Promise<void> {
  const { family, requests, host, isCurrent } = stay;
  const { name } = family;
  const scope = state.route && family.isInRoom(intent) ? { ...state.route } : undefined;
  try {
    const reply = await requests.execute(intent, (request) => calls.rpc(`room.${name}.request`, request), scope);
    if (!isCurrent()) return;
    if (reply.scope) bindRoom(stay, reply.scope);
    if (!requests.takeDelivery(intent.operationId as string)) return;
    if (reply.world) host.receive({ type: `${name}.world`, world: reply.world });
    host.receive({ type: `${name}.messages`, socketId: intent.socketId, messages: reply.messages });
  } catch (error) {
    if (!isCurrent()) return;
    const code = codeOf(error, 'REQUEST_FAILED');
    family.refused(stay, intent, code);
    report(name, error);
    if (state.route) return;
    // It may have entered a room that nobody here knows of. Closing makes the authority settle it.
    if (code === 'REQUEST_TIMEOUT') calls.closeRoomSocket();
    // When the server can't tell, the player may still try again.
    else leaveOutdated(stay).catch(() => {});
  }
}

/** The first answer that names a room has entered it; all later ones must name the same. */
function bindRoom({ family }: NativeStay, scope: RoomScope): void {
  if (state.route) return requireValue(sameRoom(scope, state.route), `${family.codes}SCOPE_CHANGED`);
  requireValue(roomLifecycle.bind(scope, roomLifecycle.capture()), `${family.codes}SCOPE_BIND`);
  state.route = scope;
  state.screen = 'battle';
  if (state.semantic) state.semantic.textContent = '原版捕鱼房间';
  calls.log('');
}
