import { ParentRequests, type PageDialect, type PageIntent } from '../../mirror-marl/bridge/ParentRequests';
import { isInteger, isRecord, requireValue } from '../../primitives';
import type { MirrorCorvoReply, MirrorCorvoRequest } from '../records';
import { assertMirrorCorvoPublic } from './public-data';
import { checkMirrorCorvoReply } from './reply-check';

const OPERATION_ID = /^corvo_([0-9a-f]{32})_([1-9][0-9]{0,15})$/;
const COMMAND = /^\w{1,96}$/;
const MAX_SOCKETS = 2;

const DIALECT: PageDialect<MirrorCorvoReply> = {
  codes: 'MIRROR_CORVO_',
  read: readIntent,
  checkReply: checkMirrorCorvoReply,
};

/** The requests of the third family's game frame; each becomes one "room.mirrorCorvo.request". */
export class MirrorCorvoParentRequests extends ParentRequests<MirrorCorvoRequest, MirrorCorvoReply> {
  constructor(templateId: string, capacity = 512) {
    super(DIALECT, templateId, capacity);
  }
}

function readIntent(intent: unknown): PageIntent {
  assertMirrorCorvoPublic(intent);
  const { operationId, socketId, kind, command, body } = isRecord(intent) ? intent : {};
  const [, nonce = '', digits = ''] = (typeof operationId === 'string' && OPERATION_ID.exec(operationId)) || [];
  const serial = Number(digits);
  requireValue(isInteger(serial, 1) && isInteger(socketId, 1, MAX_SOCKETS), 'MIRROR_CORVO_REQUEST_ID');
  const isCommand = typeof command === 'string' && COMMAND.test(command);
  const fitsKind = kind === 'extension' || (kind === 'login' && command === 'login');
  requireValue(isCommand && fitsKind, 'MIRROR_CORVO_REQUEST_COMMAND');
  requireValue(isRecord(body), 'MIRROR_CORVO_REQUEST_BODY');
  return {
    operationId: operationId as string,
    nonce,
    serial,
    signature: JSON.stringify([socketId, kind, command, body]),
    request: { operationId, kind, command, body: structuredClone(body) },
  };
}
