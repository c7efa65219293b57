/*
 * Vets what comes back from the hosted game before a page gets it. A reply is rebuilt field by
 * field, so unknown fields drop out and absent optional ones stay absent. Its messages and its
 * world each go through the public-data check.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import type { MirrorMarlMessage, MirrorMarlReply } from '../records';
import { assertMirrorMarlPublic } from './public-data';
import { checkScope } from '../../projection/scope-check';
import { checkMirrorMarlWorldDescriptor } from './world-check';

const MAX_MESSAGES = 1024;

/** The range that the games' protocol gives to services and commands. */
export const isCommand = (message: Fields): message is Fields & Pick<MirrorMarlMessage, 'service' | 'cmd'> =>
  isInteger(message.service, 0, 127) && isInteger(message.cmd, 0, 511);

export function checkMirrorMarlMessages(list: unknown): MirrorMarlMessage[] {
  requireValue(Array.isArray(list) && list.length <= MAX_MESSAGES, 'MIRROR_MARL_MESSAGES');
  // Runs over the whole list at once, so the text limit holds for all messages together.
  assertMirrorMarlPublic(list);
  for (const message of list as unknown[]) {
    requireValue(isRecord(message) && isCommand(message) && isRecord(message.body), 'MIRROR_MARL_MESSAGE');
  }
  // The same array is returned, not a copy: the caller shares it and its bodies with whoever
  // passed it in.
  return list;
}

/** Gives only the fields of a reply that a page may see. */
export function checkMirrorMarlReply(value: unknown): MirrorMarlReply {
  requireValue(isRecord(value), 'MIRROR_MARL_REPLY');
  const { messages, scope, leaveRequested, world } = value;
  const reply: MirrorMarlReply = { messages: checkMirrorMarlMessages(messages) };
  if (scope !== undefined) reply.scope = checkScope(scope, 'MIRROR_MARL_REPLY_SCOPE');
  if (leaveRequested !== undefined) {
    requireValue(typeof leaveRequested === 'boolean', 'MIRROR_MARL_REPLY_LEAVE');
    reply.leaveRequested = leaveRequested;
  }
  if (world !== undefined) reply.world = checkMirrorMarlWorldDescriptor(world);
  return reply;
}
