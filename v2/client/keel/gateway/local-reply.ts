/*
 * Turns what the gateway returns or throws into a reply under the request's own id, so a refusal
 * resolves the promise instead of rejecting it.
 */
import { codeOf, isRecord } from '../../../src/primitives';
import type { AuthorityRoomState } from '../../../src/records/authority';
import { isRefusedForGood } from '../../../src/records/operation';

export type LocalRoomReply =
  | { id: string; ok: true; body: unknown; serverNow?: number }
  | { id: string; ok: false; error: string; featureSequenceConfirmed?: true };

interface LocalGateway {
  readonly room: Pick<AuthorityRoomState, 'at'> | undefined;
  answer(method: string, body: unknown): Promise<unknown>;
}

/** Answers one request of the local room protocol; a failure is an answer too. */
export async function localReply(
  gateway: LocalGateway,
  id: string,
  method: string,
  input: unknown,
): Promise<LocalRoomReply> {
  try {
    const body = await gateway.answer(method, input);
    // The body's own time goes first: with 5000 there and 4000 in the room, `serverNow` is 5000.
    const at = isRecord(body) && typeof body.at === 'number' ? body.at : gateway.room?.at;
    return { id, ok: true, body, serverNow: at };
  } catch (error) {
    const reply = { id, ok: false, error: codeOf(error, 'REQUEST_FAILED') } as const;
    // Other failures, a timeout among them, may leave the step's fate open, so they carry no flag.
    const isConfirmed = method === 'room.feature' && isRefusedForGood(error);
    return isConfirmed ? { ...reply, featureSequenceConfirmed: true } : reply;
  }
}
