/*
 * Turns what a game's frame asks into checked requests to its parent. The dialect hands the shared
 * base class the prefix of refusal codes, the reader of intents and the check of replies. The
 * reader screens the whole intent first, then takes identity, command, body and world stamp in
 * turn, so the first rule broken names the refusal.
 */
import { isRecord, requireValue } from '../../primitives';
import type { MirrorMarlReply, MirrorMarlRequest } from '../records';
import { ParentRequests, readRequestId, type PageDialect, type PageIntent } from '../../projection/ParentRequests';
import { assertMirrorMarlPublic } from './public-data';
import { checkMirrorMarlReply, isCommand } from './reply-check';
import { checkMirrorMarlWorldStamp } from './world-check';

/**
 * The serial may not begin with 0, so "6" has one spelling and "06" is refused.
 */
const OPERATION_ID = /^marl:([0-9a-fA-F]{32}):([1-9][0-9]{0,15})$/;
const MAX_SOCKETS = 32;

const DIALECT: PageDialect<MirrorMarlRequest, MirrorMarlReply> = {
  codes: 'MIRROR_MARL_',
  read: readIntent,
  checkReply: checkMirrorMarlReply,
};

/** The requests of a fourth-family game's frame; each becomes one "room.mirrorMarl.request". */
export class MirrorMarlParentRequests extends ParentRequests<MirrorMarlRequest, MirrorMarlReply> {
  constructor(templateId: string, capacity = 512) {
    super(DIALECT, templateId, capacity);
  }
}

function readIntent(intent: unknown): PageIntent<MirrorMarlRequest> {
  assertMirrorMarlPublic(intent);
  const fields = isRecord(intent) ? intent : {};
  const { socketId, body } = fields;
  const id = readRequestId(fields, OPERATION_ID, MAX_SOCKETS, 'MIRROR_MARL_REQUEST_ID');
  requireValue(isCommand(fields), 'MIRROR_MARL_REQUEST_COMMAND');
  const { service, cmd } = fields;
  requireValue(isRecord(body), 'MIRROR_MARL_REQUEST_BODY');
  const clientWorld = fields.clientWorld === undefined ? undefined : checkMirrorMarlWorldStamp(fields.clientWorld);
  // The signature holds null for an absent stamp, while the request leaves the key out. The body
  // is cloned, so later changes to the intent's object don't reach the request.
  return {
    ...id,
    signature: JSON.stringify([socketId, service, cmd, body, clientWorld ?? null]),
    request: {
      operationId: `marl_${id.nonce}_${id.serial}`,
      service,
      cmd,
      body: structuredClone(body),
      ...(clientWorld && { clientWorld }),
    },
  };
}
