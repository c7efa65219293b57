import { once } from 'node:events';
import { connect, createServer, type AddressInfo, type Server, type Socket } from 'node:net';

/**
 * Lies between a browser and the authority, and can be pulled: then lines break and none can be made. When it goes quiet,
 * as around a phone in a tunnel, lines stay open and carry nothing, and neither end is told.
 */
export class Network {
  private readonly sockets = new Set<Socket>();
  private isUp = true;
  private isQuiet = false;

  private constructor(
    private readonly server: Server,
    private readonly authority: URL,
  ) {
    server.on('connection', (socket) => this.join(socket));
  }

  static async open(authority: string): Promise<Network> {
    const server = createServer({ pauseOnConnect: true });
    server.listen(0, 'localhost');
    await once(server, 'listening');
    return new Network(server, new URL(authority));
  }

  get url(): string {
    return `http://localhost:${(this.server.address() as AddressInfo).port}`;
  }

  pull(): void {
    this.isUp = false;
    for (const socket of this.sockets) socket.destroy();
  }

  quiet(): void {
    this.isQuiet = true;
    for (const socket of this.sockets) socket.pause();
  }

  /** Everything works again; what was held back arrives late. */
  restore(): void {
    this.isUp = true;
    this.isQuiet = false;
    for (const socket of this.sockets) socket.resume();
  }

  close(): void {
    this.pull();
    this.server.close();
  }

  private join(client: Socket): void {
    if (!this.isUp) return void client.destroy();
    const authority = connect({ host: this.authority.hostname, port: Number(this.authority.port) });
    this.pass(client, authority);
    this.pass(authority, client);
  }

  private pass(from: Socket, to: Socket): void {
    this.sockets.add(from);
    if (!this.isQuiet) from.resume();
    from.on('data', (bytes) => to.write(bytes));
    // The close that follows does the work.
    from.on('error', () => {});
    from.on('close', () => {
      this.sockets.delete(from);
      to.destroySoon();
    });
  }
}
