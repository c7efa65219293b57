/*
 * Turns what the game's page asks into a request for the room. `DIALECT` hands the reading of
 * intents and the check of replies to `ParentRequests`, which runs them. An intent is checked as
 * public data first, then its id, command and body, and the first failure throws a code of its
 * own.
 */
import { ParentRequests, readRequestId, type PageDialect, type PageIntent } from '../../projection/ParentRequests';
import { isRecord, requireValue } from '../../primitives';
import type { MirrorCorvoReply, MirrorCorvoRequest } from '../records';
import { assertMirrorCorvoPublic } from './public-data';
import { checkMirrorCorvoReply } from './reply-check';

/**
 * The serial has 1 to 16 digits and no leading zero, so one number can't be written in two ways.
 */
const OPERATION_ID = /^corvo_([0-9a-f]{32})_([1-9][0-9]{0,15})$/;
const COMMAND = /^\w{1,96}$/;
const MAX_SOCKETS = 2;

const DIALECT: PageDialect<MirrorCorvoRequest, MirrorCorvoReply> = {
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

function readIntent(intent: unknown): PageIntent<MirrorCorvoRequest> {
  // Comes first, so that the stringifying and cloning below meet only plain data of bounded size.
  assertMirrorCorvoPublic(intent);
  const fields = isRecord(intent) ? intent : {};
  const { socketId, kind, command, body } = fields;
  const id = readRequestId(fields, OPERATION_ID, MAX_SOCKETS, 'MIRROR_CORVO_REQUEST_ID');
  const isCommand = typeof command === 'string' && COMMAND.test(command);
  // A login must also be called "login"; an extension may have any name that fits `COMMAND`.
  const fitsKind = kind === 'extension' || (kind === 'login' && command === 'login');
  requireValue(isCommand && fitsKind, 'MIRROR_CORVO_REQUEST_COMMAND');
  requireValue(isRecord(body), 'MIRROR_CORVO_REQUEST_BODY');
  // The socket counts in the signature but isn't part of the request. The body is cloned, so later
  // changes to the intent don't reach it.
  return {
    ...id,
    signature: JSON.stringify([socketId, kind, command, body]),
    request: { operationId: id.operationId, kind, command, body: structuredClone(body) },
  };
}
