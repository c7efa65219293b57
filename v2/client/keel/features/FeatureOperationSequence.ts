/*
 * Queues the feature commands of a room admission and passes them to the caller's `send` one after
 * another, each with a sequence number. `execute` checks a command, looks its id up in the
 * admission's memory and either returns the promise that is already there or queues the command
 * for `drain`, the loop that does the sending. An answer that confirms the number moves the count
 * on; one that leaves it open blocks the admission until the same command is executed again.
 * Queue, memory and count live in one `Admission` object, which is replaced as a whole when room,
 * epoch or session changes.
 */
import { DomainError, isInteger, isRecord, requireValue, type Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import type { AuthorityRequest, FeatureCommand } from '../../../src/records/commands/authority';
import type { AuthorityReply } from '../../../src/records/room-packet';
import { deferred, type Deferred } from '../deferred';
import { canonical } from './canonical';
import { FeatureUntaken } from './feature-refusal';
import { laneOf, type OperationLane } from './operation-lane';
import { OperationMemory, type MemoryLimits } from './operation-memory';

type Scope = RoomScope | undefined;
type Send = (body: AuthorityRequest<'feature'>) => Promise<AuthorityReply>;

interface Operation {
  readonly id: string;
  /**
   * The canonical JSON of the payload. It is compared when an id comes again, and parsed back to
   * make the body that is sent.
   */
  readonly signature: string;
  readonly lane: OperationLane | undefined;
  send: Send;
  /** Its number, kept when it has to be sent again. */
  seq?: number;
  answer: Deferred<AuthorityReply>;
}

/** The operations of one room admission. A new admission starts with a fresh one. */
interface Admission {
  readonly owner: string | undefined;
  readonly memory: OperationMemory<Operation>;
  /** The last number that the authority confirmed. */
  high: number;
  queue: Operation[];
  active?: Operation;
  /** The operation that left the numbering in doubt. Nothing else is sent until it is tried again. */
  blocked?: Operation;
}

const MAX_ID_BYTES = 100;
const MAX_PAYLOAD = 16384;

/** Sends a room's feature operations one at a time, numbered without gaps, each at most once. */
export class FeatureOperationSequence {
  private readonly limits: MemoryLimits;
  private admission: Admission;

  constructor(
    capacity = 512,
    maxOpaque = 4096,
    maxLanes = 16,
    private readonly maxPending = 256,
  ) {
    const isSound = [capacity, maxOpaque, maxLanes, maxPending].every((limit) => isInteger(limit, 1));
    requireValue(isSound, 'FEATURE_SEQUENCE_CAPACITY');
    this.limits = { capacity, maxOpaque, maxLanes };
    this.admission = this.admit(undefined);
  }

  /** Starts anew when the scope is another admission; whatever still waits fails. */
  reset(scope: Scope): void {
    const owner = ownerOf(scope);
    const { owner: previous, queue, active } = this.admission;
    if (owner === previous) return;
    this.admission = this.admit(owner);
    // The old admission's `drain` finds itself replaced after its await and drops the outcome, so
    // the active operation has to be rejected here. A blocked one is not in the list: its answer
    // was rejected when it blocked.
    for (const operation of active ? [active, ...queue] : queue)
      operation.answer.reject(new DomainError('STALE_ROUTE'));
  }

  private admit(owner: string | undefined): Admission {
    return { owner, memory: new OperationMemory(this.limits), high: 0, queue: [] };
  }

  async execute(scope: Scope, command: unknown, send: Send, currentScope: () => Scope): Promise<AuthorityReply> {
    this.reset(scope);
    const { id, signature } = readCommand(command, scope);
    const { admission } = this;
    const known = admission.memory.find(id);
    if (known) {
      requireValue(known.signature === signature, 'OPERATION_REUSED');
      // A repeat shares the first promise, whether that is still pending or already settled, and
      // nothing is sent again.
      if (known !== admission.blocked) return known.answer.promise;
      admission.blocked = undefined;
      // The old promise has been rejected, so the retry needs a new one. `seq` is left as it is:
      // what went out as 5 goes out as 5 again.
      Object.assign(known, { send, answer: deferred() });
    }
    const operation = known ?? this.remember(id, signature, send);
    admission.queue.push(operation);
    void this.drain(admission, currentScope);
    return operation.answer.promise;
  }

  private remember(id: string, signature: string, send: Send): Operation {
    const { blocked, queue, active, memory } = this.admission;
    // Ids that are in memory don't come here, so repeats of earlier operations are still answered
    // during a block.
    requireValue(!blocked, 'FEATURE_SEQUENCE_BLOCKED');
    // The operation being sent counts too: with a limit of 256, one active and 255 queued refuse
    // the next.
    requireValue(queue.length + (active ? 1 : 0) < this.maxPending, 'FEATURE_SEQUENCE_BACKPRESSURE');
    const operation: Operation = { id, signature, lane: laneOf(id), send, answer: deferred() };
    memory.add(operation);
    return operation;
  }

  private async drain(admission: Admission, currentScope: () => Scope): Promise<void> {
    // The running loop reaches the new entry by itself. A second loop would have two operations
    // under way at once.
    if (admission.active) return;
    while (this.isCurrent(admission, currentScope)) {
      const operation = admission.queue.shift();
      // An empty queue sets this to undefined, which lets the next `execute` start the loop again.
      admission.active = operation;
      if (!operation) return;
      if (admission.high === Number.MAX_SAFE_INTEGER && operation.seq === undefined) {
        this.block(admission, operation, new DomainError('FEATURE_SEQUENCE_EXHAUSTED'));
        return;
      }
      // `high` moves on confirmation, not on sending. With 4 confirmed a new operation takes 5,
      // while a retried one keeps the number it had.
      const featureSeq = (operation.seq ??= admission.high + 1);
      const { roomId, sessionId, epoch } = currentScope()!;
      const body = { ...(JSON.parse(operation.signature) as FeatureCommand), roomId, sessionId, epoch, featureSeq };
      const outcome = await outcomeOf(operation.send, body);
      if (!this.isCurrent(admission, currentScope)) return;

      const refused = 'error' in outcome;
      // This has to come before `confirms`: the class adds no number of its own, so the check
      // below would block the admission. `high` stays, and if this operation went out as 5, the
      // next one does too.
      if (refused && outcome.error instanceof FeatureUntaken) {
        admission.memory.forget(operation);
        operation.answer.reject(outcome.error);
        continue;
      }
      if (!confirms(refused ? outcome.error : outcome.reply, featureSeq)) {
        this.block(admission, operation, refused ? outcome.error : new DomainError('FEATURE_SEQUENCE_UNCONFIRMED'));
        return;
      }
      admission.high = featureSeq;
      admission.memory.settle(operation);
      if (refused) operation.answer.reject(outcome.error);
      else operation.answer.resolve(outcome.reply);
    }
  }

  /** Whether the room is still the one whose operations are being sent. If it isn't, the new one takes over. */
  private isCurrent(admission: Admission, currentScope: () => Scope): boolean {
    if (this.admission === admission) this.reset(currentScope());
    return this.admission === admission;
  }

  private block(admission: Admission, operation: Operation, error: unknown): void {
    const { queue, memory } = admission;
    admission.active = undefined;
    admission.blocked = operation;
    admission.queue = [];
    operation.answer.reject(error);
    // These were still waiting for their turn, so they are forgotten rather than settled, and
    // their ids can be used again once the block is lifted.
    for (const waiting of queue) {
      memory.forget(waiting);
      waiting.answer.reject(new DomainError('FEATURE_SEQUENCE_BLOCKED'));
    }
  }
}

function ownerOf(scope: Scope): string | undefined {
  return scope && JSON.stringify([scope.roomId, scope.epoch, scope.sessionId]);
}

async function outcomeOf(
  send: Send,
  body: AuthorityRequest<'feature'>,
): Promise<{ reply: AuthorityReply } | { error: unknown }> {
  try {
    // The await belongs inside the `try`, so that a rejection becomes a value too. `drain` looks
    // for the `error` key, which works even if undefined was thrown.
    return { reply: await send(body) };
  } catch (error) {
    return { error };
  }
}

/** Whether a reply, or a refusal, says that the authority has used up this number. */
function confirms(answer: unknown, featureSeq: number): boolean {
  const { featureSequenceConfirmed, featureSeq: confirmed } = (answer ?? {}) as Fields;
  // Both must hold: an answer to number 5 that confirms 4 leaves 5 in doubt.
  return featureSequenceConfirmed === true && confirmed === featureSeq;
}

/** The operation's id and the text of its payload: the command without the scope that it may repeat. */
function readCommand(command: unknown, scope: Scope): { id: string; signature: string } {
  requireValue(isRecord(command), 'FEATURE_PAYLOAD_INVALID');
  requireValue(command.featureSeq === undefined, 'FEATURE_SEQUENCE_RESERVED');
  // The scope fields are compared and then left out of the signature, so a command that repeats
  // them equals one that doesn't.
  const { roomId, sessionId, epoch, ...payload } = command;
  const isOwn =
    (roomId === undefined || roomId === scope?.roomId) &&
    (sessionId === undefined || sessionId === scope?.sessionId) &&
    (epoch === undefined || epoch === scope?.epoch);
  requireValue(isOwn, 'STALE_ROUTE');

  const id = payload.operationId;
  requireValue(typeof id === 'string' && id !== '', 'INVALID_OPERATION_ID');
  // Counted in UTF-8 bytes: of letters that take two bytes, 50 fit. The payload limit below counts
  // the string's length instead.
  requireValue(new TextEncoder().encode(id).length <= MAX_ID_BYTES, 'INVALID_OPERATION_ID');
  const signature = canonical(payload);
  requireValue(signature.length <= MAX_PAYLOAD, 'FEATURE_PAYLOAD_LIMIT');
  return { id, signature };
}
