import type { After } from '../../../keel-client/wire-v4';
import { DomainError } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import type { AuthorityReply } from '../../../src/records/room-packet';

export interface SentRequest {
  readonly method: string;
  readonly sentAt: number;
  /** The room that the player was in then. */
  readonly scope: RoomScope | undefined;
  /** Of a feature operation: the number that it was sent with. */
  readonly featureSeq?: number;
}

export interface PendingRequest extends SentRequest {
  resolve(reply: AuthorityReply): void;
  reject(error: unknown): void;
}

/** The requests that wait for their replies, each with its time limit. */
export class PendingRequests {
  private readonly waiting = new Map<string, PendingRequest & { disarm(): void }>();

  constructor(
    private readonly after: After,
    private readonly timeoutMs: number,
  ) {}

  get size(): number {
    return this.waiting.size;
  }

  has(id: string): boolean {
    return this.waiting.has(id);
  }

  includes(methods: ReadonlySet<string>): boolean {
    return [...this.waiting.values()].some(({ method }) => methods.has(method));
  }

  add(id: string, request: SentRequest, timeoutMs = this.timeoutMs): Promise<AuthorityReply> {
    return new Promise((resolve, reject) => {
      const disarm = this.after(timeoutMs, () => this.take(id)?.reject(new DomainError('REQUEST_TIMEOUT')));
      this.waiting.set(id, { ...request, resolve, reject, disarm });
    });
  }

  /** Removes the request: whoever takes it settles it. */
  take(id: string): PendingRequest | undefined {
    const request = this.waiting.get(id);
    this.waiting.delete(id);
    request?.disarm();
    return request;
  }

  failAll(reason: string): void {
    for (const id of this.waiting.keys()) this.take(id)?.reject(new DomainError(reason));
  }
}
