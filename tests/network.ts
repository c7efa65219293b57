import { once } from 'node:events';
import { connect, createServer, type AddressInfo, type Server, type Socket } from 'node:net';
import { SharedLine, type LineSpeed } from './shared-line';

const AT_ONCE: LineSpeed = { bytesPerSecond: Infinity, journeyMs: 0 };

/**
 * Lies between a browser and the authority, and can be pulled: then lines break and none can be made. When it goes quiet,
 * as around a phone in a tunnel, lines stay open and carry nothing, and neither end is told. With a speed, documents, files and
 * the socket share a line that is as slow.
 */
export class Network {
  private readonly sockets = new Set<Socket>();
  private isUp = true;
  private readonly up: SharedLine;
  /** To the browser. */
  readonly down: SharedLine;

  private constructor(
    private readonly server: Server,
    private readonly authority: URL,
    speed: LineSpeed,
  ) {
    [this.up, this.down] = [new SharedLine(speed), new SharedLine(speed)];
    server.on('connection', (socket) => this.join(socket));
  }

  static async open(authority: string, speed = AT_ONCE): Promise<Network> {
    const server = createServer({ pauseOnConnect: true });
    server.listen(0, 'localhost');
    await once(server, 'listening');
    return new Network(server, new URL(authority), speed);
  }

  /** Bytes that have passed, both ways. */
  get carried(): number {
    return this.up.bytes + this.down.bytes;
  }

  get url(): string {
    return `http://localhost:${(this.server.address() as AddressInfo).port}`;
  }

  /** From now on it is as slow as that. */
  slow(speed: LineSpeed): void {
    for (const line of [this.up, this.down]) line.speed = speed;
  }

  pull(): void {
    this.isUp = false;
    for (const socket of this.sockets) socket.destroy();
  }

  quiet(): void {
    for (const line of [this.up, this.down]) line.quiet();
  }

  /** Everything works again; what was held back arrives late. */
  restore(): void {
    this.isUp = true;
    for (const line of [this.up, this.down]) line.restore();
  }

  close(): void {
    this.pull();
    this.server.close();
  }

  private join(client: Socket): void {
    if (!this.isUp) return void client.destroy();
    const authority = connect({ host: this.authority.hostname, port: Number(this.authority.port) });
    this.pass(client, authority, this.up);
    this.pass(authority, client, this.down);
    // Both ends have to greet each other before anything is sent.
    setTimeout(() => client.resume(), this.up.speed.journeyMs);
  }

  private pass(from: Socket, to: Socket, line: SharedLine): void {
    this.sockets.add(from);
    let sent: Promise<void> | undefined;
    from.on('data', async (bytes) => {
      from.pause();
      await (sent = line.carry(bytes, to));
      from.resume();
    });
    // The close that follows does the work.
    from.on('error', () => {});
    from.on('close', async () => {
      this.sockets.delete(from);
      await sent;
      line.arrive(() => to.destroySoon());
    });
  }
}
