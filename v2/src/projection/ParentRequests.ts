import { isInteger, requireValue, type Fields } from '../primitives';
import type { RoomScope } from '../records/authority';
import { isCapacity, PageRequests, type PageRequestId } from './PageRequests';
import { checkScope, isBridgeId } from './scope-check';

/** An intent of a game's page, checked and taken apart. */
export interface PageIntent<Request> extends PageRequestId {
  readonly request: Omit<Request, 'templateId' | 'scope'>;
}

/** What differs between the families whose pages ask their parent. */
export interface PageDialect<Request, Reply> {
  /** Begins the code of every refusal. */
  readonly codes: string;
  read(intent: unknown): PageIntent<Request>;
  checkReply(value: unknown): Reply;
}

/** Who asks: the operation, whose id holds the page's nonce and a serial, and one of the page's sockets. */
export function readRequestId({ operationId, socketId }: Fields, form: RegExp, maxSockets: number, code: string) {
  const [id = '', nonce = '', digits] = (typeof operationId === 'string' && form.exec(operationId)) || [];
  const serial = Number(digits);
  requireValue(isInteger(serial, 1) && isInteger(socketId, 1, maxSockets), code);
  return { operationId: id, nonce, serial };
}

type Send<Request> = (request: Request) => Promise<unknown>;

/**
 * The parent side of a game page's requests, for one stay in a room: each request is sent once however often the page
 * repeats it, and its reply is handed to the page once.
 */
export class ParentRequests<Request, Reply> {
  private readonly requests: PageRequests;
  private closed = false;

  constructor(
    private readonly dialect: PageDialect<Request, Reply>,
    private readonly templateId: string,
    capacity: number,
  ) {
    this.demand(isBridgeId(templateId), 'TEMPLATE_REQUIRED');
    this.demand(isCapacity(capacity), 'CACHE_LIMIT');
    this.requests = new PageRequests(`${dialect.codes}REQUEST_`, capacity);
  }

  get pending(): number {
    return this.requests.waiting.length;
  }

  /** Like `accept`, with every refusal as a rejection. */
  async execute(intent: unknown, send: Send<Request>, scope?: RoomScope): Promise<Reply> {
    return this.accept(intent, send, scope);
  }

  accept(intent: unknown, send: Send<Request>, scope?: RoomScope): Promise<Reply> {
    this.demand(!this.closed, 'CONTEXT_CLOSED');
    const { request, ...id } = this.dialect.read(intent);
    return this.requests.accept(id, () => this.run(this.commandOf(request, scope), send));
  }

  /** True once for every request that has settled: then its reply may go to the page. */
  takeDelivery(operationId: string): boolean {
    return this.requests.takeDelivery(operationId);
  }

  /** Waits until all requests that are under way now have settled, however they end. */
  async idle(): Promise<void> {
    await Promise.allSettled(this.requests.waiting);
  }

  close(): void {
    this.closed = true;
    this.requests.clear();
  }

  private commandOf(request: PageIntent<Request>['request'], scope: RoomScope | undefined): Request {
    const own = scope && { scope: checkScope(scope, `${this.dialect.codes}REQUEST_SCOPE`) };
    return { templateId: this.templateId, ...request, ...own } as Request;
  }

  private async run(command: Request, send: Send<Request>): Promise<Reply> {
    // The room may be closed in the same turn: then nothing is sent.
    await undefined;
    this.demand(!this.closed, 'CONTEXT_CLOSED');
    return this.dialect.checkReply(await send(command));
  }

  private demand(condition: boolean, code: string): void {
    requireValue(condition, this.dialect.codes + code);
  }
}
