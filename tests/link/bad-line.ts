import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { WebSocket, WebSocketServer } from 'ws';
import { decodeFrame, type AuthorityPacket } from '../../v2/keel-client/wire-v4';
import type { Fields } from '../../v2/src/primitives';

/**
 * What happens to one message: the line breaks before it arrives, it comes too late, it comes twice, it comes damaged,
 * or the line goes dead without a sign to either end.
 */
export type Fault = 'cut' | 'late' | 'twice' | 'broken' | 'dead';

export interface Mishap {
  readonly fault: Fault;
  /** A method, the "… reply" to it, an event, or "ack". */
  readonly message: string;
  /** Which of them; the first when absent. */
  readonly nth?: number;
}

/** One direction of a connection. What is held back keeps its order, the end of the connection included. */
class Lane {
  private held: (() => void)[] | undefined;

  pass(step: () => void): void {
    if (this.held) this.held.push(step);
    else step();
  }

  hold(): void {
    this.held ??= [];
  }

  release(): void {
    const steps = this.held ?? [];
    this.held = undefined;
    for (const step of steps) step();
  }
}

/** A proxy before the authority whose line has one mishap. */
export class BadLine {
  happened = false;
  private left: number;
  private readonly methods = new Map<unknown, string>();
  private readonly lanes = [new Lane(), new Lane()];

  private constructor(
    private readonly server: WebSocketServer,
    private readonly site: string,
    private readonly mishap: Mishap,
  ) {
    this.left = mishap.nth ?? 1;
    server.on('connection', (client) => this.join(client));
  }

  static async open(site: string, mishap: Mishap): Promise<BadLine> {
    const server = new WebSocketServer({ port: 0 });
    await once(server, 'listening');
    return new BadLine(server, site, mishap);
  }

  get url(): string {
    return `http://localhost:${(this.server.address() as AddressInfo).port}`;
  }

  /** Lets go on what came late. */
  release(): void {
    for (const lane of this.lanes) lane.release();
  }

  close(): void {
    for (const client of this.server.clients) client.terminate();
    this.server.close();
  }

  private join(client: WebSocket): void {
    const authority = new WebSocket(`${this.site.replace('http', 'ws')}/ws`);
    const [up, down] = this.lanes as [Lane, Lane];
    client.pause();
    authority.on('open', () => client.resume());
    const ends = [client, authority];
    this.connect(client, authority, up, ends, (frame) => this.requestName(frame));
    this.connect(authority, client, down, ends, (frame) => this.packetNames(frame));
  }

  private connect(from: WebSocket, to: WebSocket, lane: Lane, ends: WebSocket[], namesOf: (frame: Fields) => string[]) {
    from.on('error', () => {});
    from.on('close', (code, reason) => lane.pass(() => (code === 1006 ? to.terminate() : to.close(1000, reason))));
    from.on('message', (data: Buffer) => {
      const send = (bytes = data) => lane.pass(() => to.readyState === to.OPEN && to.send(bytes));
      const isMeant = !this.happened && namesOf(decodeFrame(data) as Fields).includes(this.mishap.message);
      if (isMeant && --this.left === 0) this.strike(lane, ends, data, send);
      else send();
    });
  }

  private strike(lane: Lane, ends: WebSocket[], data: Buffer, send: (bytes?: Buffer) => void): void {
    this.happened = true;
    switch (this.mishap.fault) {
      case 'cut':
        for (const end of ends) end.terminate();
        break;
      case 'late':
        lane.hold();
        send();
        break;
      case 'twice':
        send();
        send();
        break;
      case 'broken':
        send(data.subarray(0, data.length >> 1));
        break;
      case 'dead':
        for (const end of ends) end.pause();
    }
  }

  private requestName({ id, method = 'ack' }: Fields): string[] {
    this.methods.set(id, String(method));
    return [String(method)];
  }

  private packetNames(frame: Fields): string[] {
    const { messages } = frame as unknown as AuthorityPacket;
    return messages.flatMap(({ id, event }) => [
      ...(id === undefined ? [] : [`${this.methods.get(id)} reply`]),
      ...(event === undefined ? [] : [event]),
    ]);
  }
}
