import { copyOf } from '../../../../src/mirror7011/specials/copy';
import type {
  Mirror7011SpecialCommand,
  Mirror7011SpecialReply,
} from '../../../../src/mirror7011/specials/Mirror7011SpecialSessions';
import { fail, requireValue } from '../../../../src/primitives';
import type { AuthorityReply } from '../../../../src/records/room-packet';
import type { RoomScope } from '../../../../src/records/authority';
import { canonical } from '../../features/canonical';
import type { ProjectionGateway } from '../../gateway/projection-port';
import { sameRoom } from '../../scope';
import type { M7011Memory } from '../memory';

/** The answer to an operation that concerned one of the authority's specials. */
export interface NativeReply {
  readonly signature: string;
  readonly reply: Mirror7011SpecialReply;
}

const keyOf = (owner: string, { operationId }: Mirror7011SpecialCommand) => `${owner}:${operationId}`;

/** What the operation was answered before. An operation id stands for one question only. */
export function earlierReply(
  { nativeReplies }: M7011Memory,
  owner: string,
  command: Mirror7011SpecialCommand,
): Mirror7011SpecialReply | undefined {
  const earlier = nativeReplies.get(keyOf(owner, command));
  requireValue(!earlier || earlier.signature === canonical(command), 'KEEL_7011_OPERATION_REUSED');
  return earlier && copyOf(earlier.reply);
}

export function keepReply(
  { nativeReplies }: M7011Memory,
  owner: string,
  command: Mirror7011SpecialCommand,
  reply: Mirror7011SpecialReply,
): Mirror7011SpecialReply {
  nativeReplies.set(keyOf(owner, command), { signature: canonical(command), reply: copyOf(reply) });
  return reply;
}

/** The authority's reply, once it has accepted the request and the player is still in the room that he asked in. */
export async function askAuthority(
  gateway: ProjectionGateway,
  scope: RoomScope,
  kind: 'm7011-special-step' | 'm7011-bowl-collect',
  ruleVersion: string,
  command: Mirror7011SpecialCommand,
  rejected: string,
): Promise<AuthorityReply> {
  const reply = await gateway.feature({ ...command, kind, ruleVersion });
  requireValue(sameRoom(scope, gateway.scope), 'STALE_ROUTE');
  const { featureRejected, featureError } = reply;
  if (featureRejected) fail(typeof featureError === 'string' && featureError !== '' ? featureError : rejected);
  return reply;
}

const isNone = (amount: unknown) => amount === undefined || amount === '0';

/** Refuses a reply that moves money in one of these fields. */
export function requireNoMoney(reply: AuthorityReply, fields: readonly string[]): void {
  const isFree = fields.every((field) => isNone(reply[field]));
  requireValue(isFree, 'KEEL_7011_SOURCE_SPECIAL_FINANCIAL');
}
