/*
 * Plays a client against a running server: it registers and logs in over HTTP, then opens a
 * WebSocket and authenticates on it. A request goes out under an id, and the resolver kept for
 * that id in `waiting` is called when `receive` finds the reply in a packet. Pushed room states
 * and other events pile up in `states` and `events`, where a test looks for them through `until`.
 * `enter` comes before `fire`, as it sets the scope that a shot is sent with.
 */
import { once } from 'node:events';
import { WebSocket, type ClientOptions } from 'ws';
import {
  decodeFrame,
  encodeFrame,
  FINANCE_VERSION,
  PRESENTATION_VERSION,
  WIRE_EXTENSIONS,
  WIRE_VERSION,
  type AuthorityMessage,
  type AuthorityPacket,
} from '../../v2/keel-client/wire-v4';
import { fail, type Fields } from '../../v2/src/primitives';
import type { AuthorityRoomState, RoomScope } from '../../v2/src/records/authority';
import type { Catalog } from '../../v2/src/records/hall';

const PASSWORD = 'correct horse';
let accounts = 0;

/** An HTTP action; a refusal throws its code. */
export async function act(url: string, name: string, body: Fields = {}, token = ''): Promise<Fields> {
  const headers = { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) };
  const reply = await fetch(`${url}/api/v3/${name}`, { method: 'POST', headers, body: JSON.stringify(body) });
  const read = (await reply.json()) as Fields;
  return reply.ok ? read : fail(String(read.error));
}

/**
 * The id depends on the account alone, so registering the same name again repeats the same
 * operation. "player_1" is padded to 16 characters, whose 16 bytes give exactly 32 hex digits; of
 * a longer name only the first 16 bytes count.
 */
export const registration = (account: string) => ({
  operationId: `register_${Buffer.from(account.padEnd(16, '_')).toString('hex').slice(0, 32)}`,
  account,
  nickname: account,
  password: PASSWORD,
});

/** A scripted player with one connection, who acknowledges every packet as a client does. */
export class TestPlayer {
  readonly events: { event: string; body: Fields }[] = [];
  readonly states: AuthorityRoomState[] = [];
  scope: RoomScope | undefined;
  private readonly waiting = new Map<string, (message: AuthorityMessage) => void>();
  private serial = 0;

  private constructor(
    readonly url: string,
    readonly userId: string,
    readonly token: string,
    readonly socket: WebSocket,
  ) {
    // Listens before `connect` sends the auth frame, so its reply can't slip by.
    socket.on('message', (data: Buffer) => this.receive(decodeFrame(data) as AuthorityPacket));
  }

  static async join(url: string, account = `player_${++accounts}`, line?: ClientOptions): Promise<TestPlayer> {
    await act(url, 'register', registration(account));
    return TestPlayer.login(url, account, line);
  }

  static async login(url: string, account: string, line?: ClientOptions): Promise<TestPlayer> {
    return TestPlayer.connect(url, await act(url, 'login', { account, password: PASSWORD }), '/ws', line);
  }

  /**
   * Takes the reply of a login. Another path serves sockets that need a query, such as one with a
   * ticket.
   */
  static async connect(
    url: string,
    { token, userId }: Fields,
    path: unknown = '/ws',
    line?: ClientOptions,
  ): Promise<TestPlayer> {
    const socket = new WebSocket(`${url.replace('http', 'ws')}${String(path)}`, line);
    await once(socket, 'open');
    const player = new TestPlayer(url, String(userId), String(token), socket);
    // An auth frame carries its fields at the top and not in a `body`, so it goes through `send`
    // rather than `request`.
    await player.send({
      id: 'auth',
      method: 'auth',
      token,
      transport: WIRE_VERSION,
      financeVersion: FINANCE_VERSION,
      presentationVersion: PRESENTATION_VERSION,
      wireExtensions: WIRE_EXTENSIONS,
    });
    return player;
  }

  act(name: string, body?: Fields): Promise<Fields> {
    return act(this.url, name, body, this.token);
  }

  request(method: string, body: Fields = {}): Promise<Fields> {
    return this.send({ v: WIRE_VERSION, id: `request_${++this.serial}`, method, body });
  }

  /** Sends a frame as it is and gives the body of its reply. */
  async send(frame: Fields): Promise<Fields> {
    // The resolver is stored before the frame leaves. Ids must differ among open requests: a
    // second one under the same id would take the place of the first, which would then wait for
    // ever.
    const reply = new Promise<AuthorityMessage>((resolve) => this.waiting.set(String(frame.id), resolve));
    this.socket.send(encodeFrame(frame));
    const { ok, error, body } = await reply;
    return ok ? (body as Fields) : fail(error!);
  }

  /**
   * Names the version and revision just read from the catalog, then asks for a snapshot, because
   * the server pushes no states before the first one.
   */
  async enter(sourceId: number, tierId = 'beginner'): Promise<AuthorityRoomState> {
    const catalog = (await (await fetch(`${this.url}/api/catalog`)).json()) as Catalog;
    const game = catalog.games.find((row) => row.sourceId === sourceId)!;
    const { gameId, contentVersion: expectedContentVersion, revision: expectedRevision } = game;
    this.scope = (await this.request('enter', {
      gameId,
      tierId,
      expectedContentVersion,
      expectedRevision,
    })) as unknown as RoomScope;
    return (await this.request('snapshot', { ...this.scope })) as unknown as AuthorityRoomState;
  }

  /**
   * The caller counts `seq` himself. His fields come last and so replace the defaults, even the
   * scope.
   */
  fire(seq: number, fields: Fields = {}): Promise<Fields> {
    return this.request('fire', { ...this.scope, seq, betUnits: '10000', aimX: 640, aimY: 300, ...fields });
  }

  /** Waits until a state or event comes that satisfies the test. */
  async until<Found>(look: () => Found | undefined): Promise<Found> {
    // Looks before it waits, so what has already arrived counts. The constructor's listener was
    // added first and has stored the new message by the time this one wakes. A falsy find, such as
    // 0, counts as nothing found.
    for (let found = look(); ; found = look()) {
      if (found) return found;
      await once(this.socket, 'message');
    }
  }

  async close(): Promise<void> {
    this.socket.close();
    await once(this.socket, 'close');
  }

  private receive({ seq, messages }: AuthorityPacket): void {
    for (const message of messages) {
      const { id, event, body } = message;
      if (id !== undefined) this.waiting.get(id)?.(message);
      if (event === 'room') this.states.push(body as AuthorityRoomState);
      else if (event !== undefined) this.events.push({ event, body: body as Fields });
    }
    // Without this the server would stop pushing states once 16 packets are unacknowledged.
    this.socket.send(encodeFrame({ v: WIRE_VERSION, ack: seq }));
  }
}
