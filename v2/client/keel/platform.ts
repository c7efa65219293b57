import type { After } from '../../keel-client/wire-v4';

/** The part of a page WebSocket that the authority connection uses. */
export interface SocketPort {
  /** 1 while open, as in a page WebSocket. */
  readonly readyState: number;
  binaryType: string;
  onopen: (() => void) | null;
  onmessage: ((event: { data: unknown }) => void) | null;
  onclose: (() => void) | null;
  onerror: (() => void) | null;
  send(data: Uint8Array<ArrayBuffer>): void;
  close(code?: number, reason?: string): void;
}

export interface HttpOptions {
  method?: string;
  headers?: Record<string, string>;
  body?: string;
  signal?: AbortSignal;
  cache?: 'no-store';
}

export interface HttpReply {
  readonly ok: boolean;
  readonly status: number;
  /** Nothing where the server has said nothing. */
  json(): Promise<unknown>;
}

export const readJson = (text: string): unknown => (text.trim() === '' ? undefined : JSON.parse(text));

export type HttpPort = (url: string, options: HttpOptions) => Promise<HttpReply>;

/** What the link to the server needs of the machine that it runs on. A shell swaps the members that it has its own of. */
export interface Platform {
  createSocket(url: string): SocketPort;
  fetch: HttpPort;
  /** Monotonic milliseconds. */
  now(): number;
  /** Milliseconds of the calendar. */
  wallNow(): number;
  after: After;
  /** Runs `work` once the current step and everything it has promised are done; the returned function cancels it. */
  soon(work: () => void): () => void;
  /** The player can't see the client now. */
  isHidden(): boolean;
}

export const pagePlatform: Platform = {
  createSocket: (url) => new WebSocket(url) as SocketPort,
  async fetch(url, options) {
    const reply = await fetch(url, options);
    return { ok: reply.ok, status: reply.status, json: async () => readJson(await reply.text()) };
  },
  now: () => performance.now(),
  wallNow: () => Date.now(),
  after(ms, work) {
    const timer = setTimeout(work, ms);
    return () => clearTimeout(timer);
  },
  // Hidden tabs hold timers back by a second or more; they pass messages on at once.
  soon(work) {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      work();
    };
    port2.postMessage(null);
    return () => port1.close();
  },
  isHidden: () => typeof document !== 'undefined' && document.hidden,
};
