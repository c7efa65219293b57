import { isInteger, requireValue, type Fields } from '../../primitives';
import { forgetOldestEnded } from '../../projection/recent';
import type { RoomScope } from '../../records/authority';
import { checkScope, isBridgeId } from './scope-check';

/** An intent of a game's page, checked and taken apart. */
export interface PageIntent {
  readonly operationId: string;
  /** Names the page instance that asks. */
  readonly nonce: string;
  readonly serial: number;
  /** Equal for repeats only. */
  readonly signature: string;
  /** The request's fields beside template and scope. */
  readonly request: Fields;
}

/** What differs between the families whose pages ask their parent. */
export interface PageDialect<Reply> {
  /** Begins the code of every refusal. */
  readonly codes: string;
  read(intent: unknown): PageIntent;
  checkReply(value: unknown): Reply;
}

/** Who asks: the operation, whose id holds the page's nonce and a serial, and one of the page's sockets. */
export function readRequestId({ operationId, socketId }: Fields, form: RegExp, maxSockets: number, code: string) {
  const [id = '', nonce = '', digits] = (typeof operationId === 'string' && form.exec(operationId)) || [];
  const serial = Number(digits);
  requireValue(isInteger(serial, 1) && isInteger(socketId, 1, maxSockets), code);
  return { operationId: id, nonce, serial };
}

interface Entry<Reply> {
  readonly signature: string;
  readonly reply: Promise<Reply>;
  pending: boolean;
  delivered: boolean;
}

type Send<Request> = (request: Request) => Promise<unknown>;

/**
 * The parent side of a game page's requests, for one stay in a room: each request is sent once however often the page
 * repeats it, and its reply is handed to the page once.
 */
export class ParentRequests<Request, Reply> {
  private readonly entries = new Map<string, Entry<Reply>>();
  private nonce: string | undefined;
  private highest = 0;
  private closed = false;

  constructor(
    private readonly dialect: PageDialect<Reply>,
    private readonly templateId: string,
    private readonly capacity: number,
  ) {
    this.demand(isBridgeId(templateId), 'TEMPLATE_REQUIRED');
    this.demand(isInteger(capacity, 1, 4096), 'CACHE_LIMIT');
  }

  get pending(): number {
    return this.waiting().length;
  }

  /** Like `accept`, with every refusal as a rejection. */
  async execute(intent: unknown, send: Send<Request>, scope?: RoomScope): Promise<Reply> {
    return this.accept(intent, send, scope);
  }

  accept(intent: unknown, send: Send<Request>, scope?: RoomScope): Promise<Reply> {
    this.demand(!this.closed, 'CONTEXT_CLOSED');
    const { operationId, nonce, serial, signature, request } = this.dialect.read(intent);
    const known = this.entries.get(operationId);
    if (known) {
      this.demand(known.signature === signature, 'REQUEST_CONTENT_CONFLICT');
      return known.reply;
    }
    this.demand(this.nonce === undefined || this.nonce === nonce, 'REQUEST_INSTANCE');
    this.demand(serial > this.highest, 'REQUEST_EXPIRED');
    const full = this.entries.size >= this.capacity;
    this.demand(!full || forgetOldestEnded(this.entries, ({ pending }) => !pending), 'REQUEST_BUSY');

    const command: Fields = { templateId: this.templateId, ...request };
    if (scope !== undefined) command.scope = checkScope(scope, `${this.dialect.codes}REQUEST_SCOPE`);
    this.nonce = nonce;
    this.highest = serial;
    const entry = { signature, reply: this.run(command as Request, send), pending: true, delivered: false };
    const settle = () => {
      entry.pending = false;
    };
    entry.reply.then(settle, settle);
    this.entries.set(operationId, entry);
    return entry.reply;
  }

  /** True once for every request that has settled: then its reply may go to the page. */
  takeDelivery(operationId: string): boolean {
    const entry = this.entries.get(operationId);
    if (!entry || entry.pending || entry.delivered) return false;
    entry.delivered = true;
    return true;
  }

  /** Waits until all requests that are under way now have settled, however they end. */
  async idle(): Promise<void> {
    await Promise.allSettled(this.waiting().map(({ reply }) => reply));
  }

  close(): void {
    this.closed = true;
    this.entries.clear();
  }

  private async run(command: Request, send: Send<Request>): Promise<Reply> {
    // The room may be closed in the same turn: then nothing is sent.
    await undefined;
    this.demand(!this.closed, 'CONTEXT_CLOSED');
    return this.dialect.checkReply(await send(command));
  }

  private waiting(): Entry<Reply>[] {
    return [...this.entries.values()].filter(({ pending }) => pending);
  }

  private demand(condition: boolean, code: string): void {
    requireValue(condition, this.dialect.codes + code);
  }
}
