import { checkMirrorCorvoMessages, MirrorCorvoParentRequests } from '../../../src/mirror-corvo/bridge';
import { isInteger, isRecord, type Fields } from '../../../src/primitives';
import { MirrorCorvoHost } from '../../hosts/MirrorCorvoHost';
import { subgameUrl } from '../../SubgameAssets';
import type { NativeFamily } from './family';
import { exit } from './stay';

const SOURCE_ID = 21008;
const SOCKETS = 2;
const BULLET_ID = /^[A-Za-z0-9_-]{1,64}$/;
const TARGET_GONE = 'MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE';

const folder = () => subgameUrl(SOURCE_ID, 'migration/corvo/21008/');

/** The third family. */
export const CORVO: NativeFamily = {
  name: 'mirrorCorvo',
  codes: 'MIRROR_CORVO_',
  elementId: 'mirror-corvo-original-host',
  address: () => `${folder()}index.html`,
  mount: (root, { keel, powers }, _, hear) =>
    new MirrorCorvoHost(root, hear, folder(), keel ? 10000 : 100, keel ? powers : []),
  makeRequests: (templateId) => new MirrorCorvoParentRequests(templateId),
  checkMessages: checkMirrorCorvoMessages,

  /** The connection that logs in is the room's for good. */
  admits(stay, { socketId, kind }) {
    const isOwn = stay.socketId === undefined ? kind === 'login' : socketId === stay.socketId;
    if (!isInteger(socketId, 1, SOCKETS) || !isOwn) return false;
    stay.socketId = socketId;
    return true;
  },

  isInRoom: ({ kind }) => kind === 'extension',

  refused({ host }, { socketId, command, body }, code) {
    const tell = (refusal: string, about: Fields) => {
      const messages = [{ kind: 'public', command: refusal, body: about }];
      host.receive({ type: 'mirrorCorvo.messages', socketId, messages });
    };
    if (command === 'EV_GS_JOIN_FISHING') return tell('V2_JOIN_REJECTED', { error: code });
    // What has become of a shot without an answer, nobody knows.
    if (command !== 'EV_GS_FIRE' || code === 'REQUEST_TIMEOUT') return;
    const fields = isRecord(body) ? body : {};
    const bulletID = String(fields.bulletID);
    if (!BULLET_ID.test(bulletID)) return;
    // The page keeps a shot open that is refused with a code that it doesn't know, and with ten open shots it fires no more.
    const error = code === TARGET_GONE ? code : 'MIRROR_CORVO_BULLET_LIMIT';
    tell('V2_FIRE_REJECTED', { bulletID, bulletType: String(fields.bulletType), error });
  },

  hear(stay, { type, socketId }) {
    const isGone = type === 'mirrorCorvo.disconnect' && socketId === stay.socketId;
    if (type === 'mirrorCorvo.exit' || isGone) exit(stay);
  },
};
