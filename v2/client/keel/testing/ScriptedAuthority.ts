/*
 * Plays the server's side of a socket connection, with a clock that a test moves by hand. The
 * client under test gets `platform`; its frames are decoded, recorded and answered from the
 * `answers` table, and the replies travel back as encoded packets. Opening and answering happen in
 * microtasks and timers run only in pass, so a test waits with settled or passUntil.
 */
import {
  decodeFrame,
  encodeFrame,
  FINANCE_VERSION,
  PRESENTATION_VERSION,
  readClientFrame,
  WIRE_EXTENSIONS,
  WIRE_VERSION,
  type AuthorityMessage,
} from '../../../keel-client/wire-v4';
import type { Fields } from '../../../src/primitives';
import { pagePlatform, type Platform, type SocketPort } from '../platform';

export interface Sent {
  id: string;
  method: string;
  body: Fields;
}

type Answer = Fields | string | undefined;

export const SCOPE = { roomId: 'room_1', sessionId: 'session_1', epoch: 1 };

/**
 * The other end of a connection under test. It answers each method from a table: a record is the reply, a text the
 * refusal's code, nothing leaves the request waiting. Time stands still until `pass` moves it.
 */
export class ScriptedAuthority {
  readonly sent: Sent[] = [];
  readonly acks: number[] = [];
  readonly closes: string[] = [];
  /**
   * A test may replace entries at any time, since the table is read when a request arrives. A
   * method without an entry is left waiting.
   */
  answers: Record<string, Answer | ((body: Fields) => Answer)> = {
    auth: {
      userId: 'user_1',
      displayId: '1001',
      nickname: 'Ann',
      transport: WIRE_VERSION,
      financeVersion: FINANCE_VERSION,
      presentationVersion: PRESENTATION_VERSION,
      amountScale: 10000,
      wireExtensions: [...WIRE_EXTENSIONS],
    },
    enter: { ...SCOPE },
    leave: { sessionId: SCOPE.sessionId },
    snapshot: () => ({ ...SCOPE, tick: 1, at: 1000, mySessionId: SCOPE.sessionId, players: [] }),
    // Confirms whatever number the request carried.
    feature: ({ featureSeq }) => ({ featureSeq, featureSequenceConfirmed: true }),
  };
  /** Whether a new socket opens by itself. */
  accepts = true;
  /**
   * The latest socket; unset until the client first connects.
   */
  socket!: SocketPort & { readyState: number };

  private time = 0;
  /**
   * Numbers the packets across all sockets: a reconnect doesn't start it again.
   */
  private seq = 0;
  private timers: { at: number; work: () => void }[] = [];

  readonly platform: Platform = {
    ...pagePlatform,
    createSocket: () => this.connect(),
    now: () => this.time,
    after: (ms, work) => {
      const timer = { at: this.time + ms, work };
      this.timers.push(timer);
      // Cancels by identity, so two timers due at the same moment stay apart.
      return () => {
        this.timers = this.timers.filter((other) => other !== timer);
      };
    },
  };

  pass(ms: number): void {
    this.time += ms;
    // Due timers are taken out before any of them runs. One that is set by such work waits for a
    // later pass, even when its delay is 0. After pass(250) from 0, work that asks for 100 ms more
    // is due at 350.
    const due = this.timers.filter(({ at }) => at <= this.time);
    this.timers = this.timers.filter(({ at }) => at > this.time);
    for (const { work } of due) work();
  }

  /** Lets time go on until something is done. */
  async passUntil<Result>(work: Promise<Result>): Promise<Result> {
    let isDone = false;
    const end = () => void (isDone = true);
    // Both outcomes end the loop; a rejection then reaches the caller through the returned
    // promise.
    work.then(end, end);
    // Messages are delivered before the clock moves, so work that needs no timer finishes without
    // any time passing.
    for (await settled(); !isDone; await settled()) this.pass(250);
    return work;
  }

  /** Sends one packet. */
  push(...messages: AuthorityMessage[]): void {
    this.seq += 1;
    this.pushRaw(encodeFrame({ seq: this.seq, messages }).slice().buffer);
  }

  /**
   * Takes anything, so a test can also deliver data that is no proper frame.
   */
  pushRaw(data: unknown): void {
    this.socket.onmessage?.({ data });
  }

  /**
   * Answers by hand a request that the table left waiting.
   */
  reply({ id }: Sent, body: Fields): void {
    this.push({ id, ok: true, body });
  }

  last(method: string): Sent {
    const sent = this.sent.findLast((request) => request.method === method);
    if (!sent) throw new Error(`no ${method} was sent`);
    return sent;
  }

  private connect(): SocketPort {
    const socket = {
      readyState: 0,
      binaryType: '',
      onopen: null,
      onmessage: null,
      onclose: null,
      onerror: null,
      send: (data: Uint8Array) => this.take(data),
      // Records the reason but doesn't call onclose; a test that needs the event calls it on the
      // socket.
      close: (_code?: number, reason = '') => {
        this.closes.push(reason);
        socket.readyState = 3;
      },
    } as SocketPort & { readyState: number };
    this.socket = socket;
    if (this.accepts) {
      // Opens a little later, because the client can set its handlers only once it holds the
      // socket.
      queueMicrotask(() => {
        socket.readyState = 1;
        socket.onopen?.();
      });
    }
    return socket;
  }

  private take(data: Uint8Array): void {
    const { kind, frame } = readClientFrame(decodeFrame(data));
    if (kind === 'ack') {
      // Acknowledgements are kept apart from requests and get no answer.
      this.acks.push(frame.ack);
      return;
    }
    // An auth frame has no separate body, so a copy of the whole frame serves as one.
    const request = { id: frame.id, method: frame.method, body: kind === 'auth' ? { ...frame } : frame.body };
    this.sent.push(request);
    const script = this.answers[request.method];
    const answer = typeof script === 'function' ? script(request.body) : script;
    if (answer === undefined) return;
    const result = typeof answer === 'string' ? { ok: false, error: answer } : { ok: true, body: answer };
    // The reply waits until send has returned, as it would on a real connection.
    queueMicrotask(() => this.push({ id: request.id, ...result }));
  }
}

/** Lets every message that is on its way arrive, and the events in them be delivered. */
export async function settled(): Promise<void> {
  // Each turn lets the pending microtasks run out, and what they start gets the turns after it.
  for (let turn = 0; turn < 3; turn += 1) await new Promise((resolve) => setImmediate(resolve));
}
