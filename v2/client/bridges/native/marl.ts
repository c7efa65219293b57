/*
 * Describes the fourth family to the native bridge: where its page lies, which of its connections
 * may send requests, and how refusals and departures are told. The page announces its connections,
 * which are gathered in `stay.sockets`, and one of them becomes the room's in `stay.socketId`. A
 * shot refused for want of coins takes two steps: `refuseShot` tells the page and remembers the
 * shot, and `confirmRefusal` leaves once the page has confirmed that very shot.
 */
import { checkMirrorMarlMessages, MirrorMarlParentRequests } from '../../../src/mirror-marl/bridge';
import { isInteger, isRecord, type Fields } from '../../../src/primitives';
import { MirrorMarlHost } from '../../hosts/MirrorMarlHost';
import { subgameUrl } from '../../SubgameAssets';
import type { NativeFamily, NativeStay } from './family';
import { exit } from './stay';

/** The games' numbers for parts of their server. */
const HEARTBEAT = 0;
const LOGIN = 1;
const GAME = 21;
const FIRE = 8;
const WEAPONS = 38;
const USE_WEAPON = 3;
const CHAIN_WEAPON = 52;

const NO_COINS = 'INSUFFICIENT_COINS';
const NO_CHAIN = 'MIRROR_MARL_CHAIN_POINT';

const folder = (sourceId: number) => subgameUrl(sourceId, 'migration/marl/');
const text = (value: unknown) => String(value ?? '');

/** The fourth family. */
export const MARL: NativeFamily = {
  name: 'mirrorMarl',
  codes: 'MIRROR_MARL_',
  elementId: 'mirror-marl-original-host',
  address: (sourceId) => `${folder(sourceId)}${sourceId}/index.html`,
  mount(root, { keel, shotIntervalMs }, sourceId, hear) {
    // Without `keel` the page gets just its `sourceId`, and neither the interval nor the scale.
    const init = { sourceId, ...(keel && { shotIntervalMs, amountScale: 10000 as const }) };
    return new MirrorMarlHost(root, init, hear, folder(sourceId));
  },
  makeRequests: (templateId) => new MirrorMarlParentRequests(templateId),
  checkMessages: checkMirrorMarlMessages,

  /** The connection that speaks to the game itself is the room's. */
  admits(stay, { socketId, service }) {
    if (!stay.sockets.has(socketId)) return false;
    // With connections 1 and 2 opened in that order, the room's is first 1. A game request on 2
    // moves it to 2, and closing 1 then no longer ends the stay.
    if (service === GAME) stay.socketId = socketId as number;
    return true;
  },

  isInRoom: ({ service }) => service !== HEARTBEAT && service !== LOGIN,

  refused(stay, { service, cmd, operationId, body }, code) {
    const fields = isRecord(body) ? body : {};
    if (service === GAME && cmd === FIRE && code === NO_COINS) refuseShot(stay, operationId, fields);
    const isChain = service === WEAPONS && cmd === USE_WEAPON && fields.type === CHAIN_WEAPON;
    if (!isChain || code !== NO_CHAIN) return;
    const bulletId = text(isRecord(fields.weapon) ? fields.weapon.bulletid : undefined);
    // Named as in a refused shot: the bridge keeps back whatever has a field "token".
    stay.host.receive({ type: 'mirrorMarl.request.rejected', service, cmd, operationId, bulletId, code });
  },

  hear(stay, message) {
    const { type, socketId } = message;
    switch (type) {
      case 'mirrorMarl.intent.leave':
        return exit(stay);
      case 'mirrorMarl.socket.open':
        if (!isInteger(socketId, 1)) return;
        stay.sockets.add(socketId);
        // The first connection serves until one speaks to the game.
        stay.socketId ??= socketId;
        return;
      case 'mirrorMarl.socket.close':
        stay.sockets.delete(socketId);
        if (socketId === stay.socketId) exit(stay);
        return;
      case 'mirrorMarl.fire.refusal.applied':
        confirmRefusal(stay, message);
    }
  },
};

/** Without coins the player has to leave, but not before the page has told him. */
function refuseShot(stay: NativeStay, operationId: unknown, { uid, bulletid }: Fields): void {
  // A refusal whose delivery is already taken is neither told nor remembered again.
  if (!stay.requests.takeDelivery(operationId as string)) return;
  // Kept as text, since the confirmation is compared strictly: a `uid` of 100 is told as '100' and
  // has to come back as that.
  const shot = { operationId, uid: text(uid), bulletId: text(bulletid) };
  stay.refusedShot = shot;
  stay.host.receive({ type: 'mirrorMarl.fire.rejected', service: GAME, cmd: FIRE, ...shot, code: NO_COINS });
}

function confirmRefusal(stay: NativeStay, { code, operationId, uid, bulletId }: Fields): void {
  const shot = stay.refusedShot;
  const isOwn = shot?.operationId === operationId && shot?.uid === uid && shot?.bulletId === bulletId;
  // `!shot` is needed beside `isOwn`: with no shot remembered, a message without ids would match
  // undefined with undefined.
  if (!shot || !isOwn || code !== NO_COINS) return;
  // Cleared first, so that a repeated confirmation finds no shot and does not exit twice.
  stay.refusedShot = undefined;
  exit(stay);
}
