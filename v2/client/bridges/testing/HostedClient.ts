/*
 * Drives the client in tests from the hall into a hosted room, against scripted answers. `open`
 * connects the gateway to the authority, stubs what would load from outside, resets the shared
 * `state` and binds the calls; a test then enters `type`, waits for `page` and sends the room with
 * `push`. Requests run through the `rpc` spy into the gateway, and events come from the connection
 * into it. The state, the bound calls and the spies are shared by the whole module graph, so two
 * clients can't be used side by side.
 */
import { vi } from 'vitest';
import { SemanticStatus } from '../../../../client/src/platform/BrowserSemantics';
import type { Fields } from '../../../src/primitives';
import type { CatalogGame, HallRoom } from '../../../src/records/hall';
import { TestPage } from '../../hosts/testing/TestPage';
import { hallRooms } from '../../keel/KeelCatalog';
import { KeelConnection } from '../../keel/KeelConnection';
import { KeelGameGateway } from '../../keel/KeelGameGateway';
import { KeelPlayerApi } from '../../keel/KeelPlayerApi';
import { catalogGame, catalogue } from '../../keel/testing/catalogue';
import { FakeRoom } from '../../keel/testing/FakeRoom';
import { ScriptedAuthority } from '../../keel/testing/ScriptedAuthority';
import { bindCalls, bindPart as bindSession, calls, roomLifecycle, state } from '../../main';
import { initialState } from '../../main/state';
import { registry } from '../../SubgameAssets';
import { bindPart } from '../index';

// Both parts are bound once, as the module loads; each `connect` then puts its own log, fail,
// closeRoomSocket, showHall and rpc on top.
bindSession();
bindPart();

/**
 * The client in its hall, about to enter a hosted game: the room flow, the gateway, the projections and the frames are
 * the real ones. The authority is scripted, and the page is the tests' own.
 */
export class HostedClient {
  readonly room = new FakeRoom();
  readonly authority = new ScriptedAuthority();
  readonly log = vi.fn<(text: string) => void>();
  readonly fail = vi.fn<(error: unknown) => void>();
  readonly closeRoomSocket = vi.fn();
  /**
   * The gateway is looked up when a request is made, since `connect` sets it long after this
   * field.
   */
  readonly rpc = vi.fn((method: string, body?: unknown) => this.gateway.answer(method, body));
  /** The room that the player has chosen. */
  type!: HallRoom;
  private gateway!: KeelGameGateway;

  static async open(productId: string, fields: Partial<CatalogGame> = {}): Promise<HostedClient> {
    const client = new HostedClient();
    await client.connect(catalogGame(productId, fields));
    return client;
  }

  private async connect(game: CatalogGame): Promise<void> {
    const { room, authority, log, fail, closeRoomSocket, rpc } = this;
    Object.assign(authority.answers, {
      auth: { ...(authority.answers.auth as Fields), userId: 'user_0' },
      enter: { ...room.scope },
      snapshot: () => ({ ...room.next() }),
      // Echoes the number of the shot, because `fire` compares it with the one it has sent.
      fire: ({ seq }: Fields) => ({ seq, at: room.at, balanceUnits: '9', costUnits: '1', shotIntervalMs: 200 }),
      leave: { sessionId: room.scope.sessionId },
    });
    const api = new KeelPlayerApi(() => '');
    const catalog = catalogue(game);
    api.games = catalog.games;
    api.rooms = hallRooms(catalog);
    const connection = new KeelConnection({
      ...authority.platform,
      url: 'ws://authority/ws',
      token: '',
      games: api.games,
      deferEvents: true,
      // The gateway needs the connection first, so this handler finds it only when an event comes.
      // It must be set before `open` is called.
      onEvent: (event, body) => this.gateway.receive(event, body),
      onClosed: () => {},
    });
    this.gateway = new KeelGameGateway(connection, api, calls.dispatchRoomPacket);
    await connection.open();

    TestPage.serve();
    vi.spyOn(registry, 'url').mockImplementation((_, path) => `/games/${path}`);
    vi.spyOn(registry, 'holds').mockReturnValue(true);
    vi.spyOn(window, 'fetch').mockResolvedValue(new Response(null, { status: 404 }));
    // Filled in place, because the other modules hold this same object.
    Object.assign(state, initialState(), { screen: 'hall', me: 'user_0', semantic: new SemanticStatus() });
    const showHall = async () => {
      roomLifecycle.reset();
      calls.clearBattle();
      state.screen = 'hall';
    };
    bindCalls({ log, fail, closeRoomSocket, showHall, rpc: rpc as typeof calls.rpc });
    this.type = api.rooms[0]!;
  }

  /** What the server tells of the game from now on. */
  async publish(fields: Partial<CatalogGame> = {}) {
    const catalog = catalogue({ ...this.gateway.game, ...fields });
    // A body can be read only once, so each fetch gets a new response.
    vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json(catalog));
    return catalog;
  }

  /** The page of the open room, once it has its port. */
  async page(): Promise<TestPage> {
    const iframe = await vi.waitUntil(() => document.querySelector('iframe'), { timeout: 5000 });
    return TestPage.in({ iframe });
  }

  /** Sends the room as it is now. */
  push(): void {
    // Takes the way of a server's event: through the connection into the gateway.
    this.authority.push({ event: 'room', body: { ...this.room.next() } });
  }
}
