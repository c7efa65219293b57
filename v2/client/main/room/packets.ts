import { isRecord, type Fields } from '../../../src/primitives';
import type { RoomPacket } from '../../../src/records/room-packet';
import { rendererRoute, type RendererRoute } from '../../keel/renderer-route';
import { sameState } from '../../keel/scope';
import { attempt } from '../../battle-base/attempt';
import { calls } from '../calls';
import { state } from '../state';
import { leaveWord, takeBack } from '../status-line';

/** Each hosted page takes its own packets and no others. */
const HOSTED: Readonly<Partial<Record<RendererRoute['kind'], (event: string, body: Fields) => void>>> = {
  mirrorCorvo(event, body) {
    if (event === 'mirrorCorvo') reportTo(calls.corvoError, () => calls.receiveMirrorCorvo(body));
  },
  mirrorMarl(event, body) {
    if (event === 'mirrorMarl') reportTo(calls.marlError, () => calls.receiveMirrorMarl(body));
  },
  mirror7011: (event, body) => calls.receiveMirror(event, body),
  vosk(event, body) {
    if (event === 'vosk.authority') calls.receiveVosk(body);
  },
};

function reportTo(report: (error: unknown) => void, work: () => void): void {
  try {
    work();
  } catch (error) {
    report(error);
  }
}

/**
 * Hands a packet to whatever shows the room. A fault in there must not reach the connection, which would close and log
 * the player out over a missing picture.
 */
export function dispatchRoomPacket(packet: Partial<RoomPacket>): void {
  attempt(() => route(packet));
}

function route({ event, body, scope }: Partial<RoomPacket>): void {
  if (event === undefined) return;
  const fields = isRecord(body) ? body : {};
  if (event === 'room.departing' || event === 'room.left') return calls.roomDeparture(event, fields);
  if (event === 'source.clock') {
    if (!state.route || !sameState(scope, state.route)) return;
    const isStill = fields.paused === true;
    calls.pauseHostedPage(isStill);
    return holdNotice(isStill);
  }
  if (event === 'maintenance') {
    calls.stopFire();
    notice = { text: String(fields.message ?? ''), isHeld: false };
    return calls.log(notice.text);
  }
  if (!acceptBattleEvent(fields, scope)) return;
  const hosted = state.currentType && HOSTED[rendererRoute(state.currentType).kind];
  if (hosted) hosted(event, fields);
  else calls.receiveBattle(event, fields);
}

/** What the authority has said of its maintenance, until the table that it stops goes on. */
let notice = { text: '', isHeld: false };

/** Why the player's table stands still, where it does for maintenance. */
export const heldNotice = (): string => (notice.isHeld ? notice.text : '');

/** The player reads why his table stands still for as long as it does. */
function holdNotice(isStill: boolean): void {
  const { text, isHeld } = notice;
  if (!text || isStill === isHeld) return;
  notice = { text: isStill ? text : '', isHeld: isStill };
  if (isStill) leaveWord(text);
  else takeBack(text);
}

/** Whether a packet belongs to the entered room. Its body may name the room again, and then has to name the same. */
export function acceptBattleEvent(body: Fields, scope: RoomPacket['scope']): boolean {
  const { route: own, screen } = state;
  if (!own || screen === 'login' || screen === 'hall' || !sameState(scope, own)) return false;
  const room = isRecord(body.room) ? body.room : {};
  const roomId = body.roomId ?? room.roomId ?? own.roomId;
  const epoch = body.epoch ?? room.epoch ?? own.epoch;
  return roomId === own.roomId && epoch === own.epoch;
}
