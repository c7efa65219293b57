/*
 * Checks what comes back from the room before the page gets it. The list of messages goes through
 * three steps: its length, the check for public data, then the shape of each message. The reply is
 * built anew from known fields, but the list in it is the one that came in, so extra fields of a
 * message stay.
 */
import { checkScope } from '../../projection/scope-check';
import { isRecord, requireValue } from '../../primitives';
import type { MirrorCorvoMessage, MirrorCorvoReply } from '../records';
import { assertMirrorCorvoPublic } from './public-data';

const MAX_MESSAGES = 1024;
const LONGEST_COMMAND = 128;
/**
 * Typed as unknown so that `includes` takes a kind that hasn't been checked yet.
 */
const KINDS: readonly unknown[] = ['login', 'loginError', 'extension', 'public', 'ping', 'lost'];

export function checkMirrorCorvoMessages(list: unknown): MirrorCorvoMessage[] {
  // The length comes first, so a list that is too long is refused before the walk through its
  // contents.
  requireValue(Array.isArray(list) && list.length <= MAX_MESSAGES, 'MIRROR_CORVO_MESSAGES');
  assertMirrorCorvoPublic(list);
  requireValue(list.every(isMessage), 'MIRROR_CORVO_MESSAGE');
  return list;
}

function isMessage(value: unknown): value is MirrorCorvoMessage {
  if (!isRecord(value)) return false;
  const { kind, command, body } = value;
  const isCommand = typeof command === 'string' && command.length <= LONGEST_COMMAND;
  // A message may lack its command or body, but a command of null is refused.
  return KINDS.includes(kind) && (command === undefined || isCommand) && (body === undefined || isRecord(body));
}

/** Gives only the fields of a reply that the page's side reads. */
export function checkMirrorCorvoReply(value: unknown): MirrorCorvoReply {
  requireValue(isRecord(value), 'MIRROR_CORVO_REPLY');
  const { messages, scope, leaveRequested } = value;
  const reply: MirrorCorvoReply = { messages: checkMirrorCorvoMessages(messages) };
  // Fields that didn't come stay absent instead of being set to undefined.
  if (scope !== undefined) reply.scope = checkScope(scope, 'MIRROR_CORVO_REPLY_SCOPE');
  if (leaveRequested !== undefined) {
    requireValue(typeof leaveRequested === 'boolean', 'MIRROR_CORVO_REPLY_LEAVE');
    reply.leaveRequested = leaveRequested;
  }
  return reply;
}
