import { WebSocket } from 'ws';
import { registration } from '../../authority/testing/player';
import { KeelConnection } from '../../v2/client/keel/KeelConnection';
import { KeelGameGateway } from '../../v2/client/keel/KeelGameGateway';
import { KeelPlayerApi } from '../../v2/client/keel/KeelPlayerApi';
import type { SocketPort } from '../../v2/client/keel/platform';
import type { AuthorityRoomEvent, AuthorityRoomState } from '../../v2/src/records/authority';
import type { RoomPacket } from '../../v2/src/records/room-packet';

let accounts = 0;

/** The client's own API, connection and gateway, put together as its room socket does, without a page around them. */
export class LinkedClient {
  readonly packets: RoomPacket[] = [];
  /** Everything that was told of the room, once and in order. */
  readonly told = new Map<number, AuthorityRoomEvent>();
  connection!: KeelConnection;
  gateway!: KeelGameGateway;
  /** Why the connection has stopped. */
  closed: string | undefined;
  private waiting: (() => void)[] = [];

  private constructor(
    private readonly site: string,
    readonly api: KeelPlayerApi,
    private readonly token: string,
  ) {}

  static async enrol(site: string): Promise<LinkedClient> {
    const account = `linked_${++accounts}`;
    let token = '';
    const api = new KeelPlayerApi(
      () => token,
      (url, options) => fetch(site + url, options),
    );
    const { password } = registration(account);
    await api.call('/api/register', registration(account));
    token = String((await api.call('/api/login', { account, password })).token);
    await api.call('/api/hall');
    return new LinkedClient(site, api, token);
  }

  /** Opens a fresh connection, to the authority itself or to whatever stands before it. */
  async connect(address = this.site, timeoutMs = 5000): Promise<void> {
    this.closed = undefined;
    this.connection = new KeelConnection({
      url: `${address.replace('http', 'ws')}/ws`,
      token: this.token,
      games: this.api.games,
      timeoutMs,
      deferEvents: true,
      createSocket: (url) => new WebSocket(url) as unknown as SocketPort,
      onEvent: (event, body) => this.receive(event, body),
      onClosed: (reason) => (this.closed = reason),
    });
    this.gateway = new KeelGameGateway(this.connection, this.api, (packet) => this.packets.push(packet));
    await this.connection.open();
  }

  private receive(event: string, body: unknown): void {
    // Read before the gateway does, which leaves out what came during a long silence.
    if (event === 'room') for (const news of (body as AuthorityRoomState).events) this.told.set(news.eventSeq, news);
    this.gateway.receive(event, body);
    for (const look of this.waiting.splice(0)) look();
  }

  /** Waits for the event after which `look` finds something. */
  async until<Found>(look: () => Found | undefined | false): Promise<Found> {
    for (;;) {
      const found = look();
      if (found !== undefined && found !== false) return found;
      await new Promise<void>((resolve) => this.waiting.push(resolve));
    }
  }

  /** What the books say. */
  async balance(): Promise<number> {
    return Number((await this.api.call('/api/hall')).balanceUnits);
  }
}
