import type { CashbackClaimReceipt, CashbackClaimRequest, CashbackSummary } from '../../client/keel/cashback';
import { playerWallet, type PlayerWallet } from '../../client/keel/KeelCatalog';
import { saysNothing } from '../../client/keel/connection/refusals';
import { KeelConnection, type KeelConnectionOptions } from '../../client/keel/KeelConnection';
import { KeelGameGateway } from '../../client/keel/KeelGameGateway';
import { KeelPlayerApi } from '../../client/keel/KeelPlayerApi';
import { CHECK_MS, LineWatch } from '../../client/keel/LineWatch';
import type { HttpPort, SocketPort } from '../../client/keel/platform';
import { rendererRoute, type RendererRoute } from '../../client/keel/renderer-route';
import { codeOf, fail, requireValue, type Fields } from '../../src/primitives';
import type { RoomScope } from '../../src/records/authority';
import type { Catalog, HallRoom } from '../../src/records/hall';
import type { RoomPacket } from '../../src/records/room-packet';
import { BUILD } from '../build';
import type { GameCache } from './game-cache';
import { preparePackage, type Progress, type ReadyGame } from './prepare-game';
import { isForBrowsers } from './published';

export interface HallData {
  readonly wallet: PlayerWallet;
  readonly rooms: HallRoom[];
}

/** How the money of a lost room stands. `unclear`: the authority doesn't say, and the balance may still change. */
export type Settlement = 'settled' | 'awaited' | 'unclear';

/** The room that a lost line has left behind. */
interface LostRoom {
  readonly scope: RoomScope;
  /** How often the hall has looked for its settlement, and how often the authority had none to tell. */
  looks: number;
  answers: number;
}

const API_PATH = /^\/api\/(?:catalog|v3\/[A-Za-z]+)$/;
const LOOK_MS = 3000;
/** The hall looks every few seconds. Who hasn't heard of a settlement by then isn't kept waiting for word of it. */
const MOST_LOOKS = 15;
/** An authority that answers so often without a settlement has none to tell, or not soon. Then the wallet alone shows it. */
const MOST_ANSWERS = 2;

/**
 * The app's one player session: the API, the token and, while a room is played, the one connection to the authority.
 * Screens ask it, never the API or the socket.
 */
export class CurrentV2 {
  readonly api: KeelPlayerApi;
  /** Hears that the server has ended the login. Nothing of the player is left here then. */
  onEnded = (): void => {};
  private token = '';
  /** While a room is being entered or played. */
  private gateway: KeelGameGateway | undefined;
  private timer: ReturnType<typeof setInterval> | undefined;
  private readonly watch = new LineWatch();
  private tellSilence: (isSilent: boolean) => void = () => {};
  private lost: LostRoom | undefined;

  constructor(
    private readonly assets: GameCache,
    private readonly transport: HttpPort,
    private readonly createSocket: (url: string) => SocketPort,
  ) {
    const guarded: HttpPort = async (path, options) => {
      requireValue(API_PATH.test(path), 'TIDEWYN_NATIVE_ROUTE_INVALID');
      return transport(BUILD.server + path, options);
    };
    this.api = new KeelPlayerApi(() => this.token, guarded);
  }

  get rooms(): HallRoom[] {
    return this.api.rooms;
  }

  private get connection(): KeelConnection | undefined {
    return this.gateway?.connection;
  }

  async login(account: string, password: string): Promise<HallData> {
    requireValue(!this.connection, 'TIDEWYN_NATIVE_CONNECTION_ACTIVE');
    const catalog = this.api.loadCatalog();
    // Told below, and only to a player whose login holds.
    catalog.catch(() => {});
    const { token, userId } = await this.api.action('login', { account: account.trim(), password });
    const isConfirmed = typeof token === 'string' && token !== '' && typeof userId === 'string';
    requireValue(isConfirmed, 'TIDEWYN_NATIVE_LOGIN_UNCONFIRMED');
    this.token = token;
    try {
      const [wallet] = await Promise.all([this.refreshWallet(), catalog]);
      return { wallet, rooms: this.rooms };
    } catch (error) {
      this.token = '';
      throw error;
    }
  }

  async register(request: object): Promise<Fields> {
    requireValue(!this.connection && !this.token, 'TIDEWYN_NATIVE_CONNECTION_ACTIVE');
    return this.api.action('register', request);
  }

  async loadRulesCatalog(): Promise<Catalog> {
    return this.api.loadCatalog();
  }

  async refreshHall(): Promise<HallData> {
    this.requireHall('AUTH_REQUIRED');
    const [wallet] = await Promise.all([this.refreshWallet(), this.api.loadCatalog()]);
    return { wallet, rooms: this.rooms };
  }

  async readCashback(): Promise<CashbackSummary> {
    this.requireHall('CASHBACK_HALL_ONLY');
    return this.asPlayer(this.api.readCashback());
  }

  async claimCashback(request: CashbackClaimRequest): Promise<CashbackClaimReceipt> {
    this.requireHall('CASHBACK_HALL_ONLY');
    return this.asPlayer(this.api.claimCashback(request));
  }

  private requireHall(code: string): void {
    requireValue(this.token && !this.connection, code);
  }

  /** Finds a room by its tier and sees to its game's package. */
  async prepareRoom(
    productId: string,
    roomTypeId: string,
  ): Promise<{ room: HallRoom; route: RendererRoute; assets: ReadyGame }> {
    requireValue(this.token, 'AUTH_REQUIRED');
    requireValue(!this.connection?.scope, 'KEEL_SESSION_UNSETTLED');
    const isWanted = (room: HallRoom) => room.productId === productId && room.roomTypeId === roomTypeId;
    const room = this.rooms.find(isWanted) ?? fail('ROOM_CLOSED');
    const route = rendererRoute(room);
    if (route.kind === 'legacy') fail('TIDEWYN_NATIVE_RENDERER_UNBOUND');
    return { room, route, assets: await this.prepareGame(route.sourceId) };
  }

  async prepareGame(sourceId: number, progress: Progress = () => {}): Promise<ReadyGame> {
    const isOpen = this.token && this.rooms.some(({ keel }) => keel?.sourceId === sourceId);
    requireValue(isOpen, 'ROOM_CLOSED');
    requireValue(!this.connection?.scope, 'KEEL_SESSION_UNSETTLED');
    return preparePackage(this.assets, sourceId, progress);
  }

  /** The app can't open such a game, so that its package would come for nothing. */
  isForBrowsers(sourceId: number): Promise<boolean> {
    return isForBrowsers(this.transport, sourceId);
  }

  /** Once the player can shoot, his line has time for what he may need later. */
  completeGame(sourceId: number): void {
    if (!BUILD.embeddedSubgames) this.assets.complete(String(sourceId));
  }

  cancelGameDownload(sourceId: number): Promise<boolean> {
    return this.assets.cancel(String(sourceId));
  }

  /**
   * Connects for one room. `onClosed` hears of the end, whoever brought it about, and `tellSilence` once a second whether the
   * server has fallen silent.
   */
  async open(
    deliver: (packet: RoomPacket) => void,
    onClosed: (reason: string) => void,
    tellSilence: (isSilent: boolean) => void = () => {},
  ): Promise<KeelGameGateway> {
    requireValue(this.token, 'AUTH_REQUIRED');
    requireValue(!this.connection, 'TIDEWYN_NATIVE_CONNECTION_ACTIVE');
    const connection = this.connect(
      (event, body) => gateway.receive(event, body),
      (reason) => {
        // An older connection may end late.
        if (this.connection !== connection) return;
        clearInterval(this.timer);
        this.watch.forget();
        gateway.keepBalance();
        this.gateway = undefined;
        this.lost = connection.scope && { scope: connection.scope, looks: 0, answers: 0 };
        onClosed(reason);
      },
    );
    const gateway = new KeelGameGateway(connection, this.api, deliver);
    this.gateway = gateway;
    try {
      await connection.open();
    } catch (error) {
      connection.close('AUTH_FAILED');
      throw error;
    }
    if (this.connection === connection) {
      this.tellSilence = tellSilence;
      this.timer = setInterval(() => this.reconcileRoomSocket(), CHECK_MS);
    }
    return gateway;
  }

  private connect(
    onEvent: KeelConnectionOptions['onEvent'],
    onClosed: KeelConnectionOptions['onClosed'],
    timeoutMs?: number,
  ): KeelConnection {
    const url = `${BUILD.server.replace(/^http/, 'ws')}/ws`;
    const { token, createSocket, api } = this;
    const { games } = api;
    return new KeelConnection({ url, token, games, createSocket, timeoutMs, deferEvents: true, onEvent, onClosed });
  }

  /** Looks how the room stands that a lost line has left behind. Until it is settled, the balance will change. */
  async settleLost(): Promise<Settlement> {
    const { lost } = this;
    if (!lost) return 'settled';
    lost.looks += 1;
    const isSettled = lost.answers < MOST_ANSWERS && (await this.askForSettlement(lost));
    if (!isSettled) return lost.answers < MOST_ANSWERS && lost.looks < MOST_LOOKS ? 'awaited' : 'unclear';
    if (this.lost === lost) this.lost = undefined;
    return 'settled';
  }

  private async askForSettlement(lost: LostRoom): Promise<boolean> {
    const nothing = () => {};
    const connection = this.connect(nothing, nothing, LOOK_MS);
    try {
      await connection.open();
      connection.scope = lost.scope;
      await connection.request('leave', lost.scope);
      return true;
    } catch (error) {
      // It can't be reached or still holds the seat for the old line; or it knows of none, by whatever name.
      const isAnswer = connection.ready && connection.scope && !saysNothing(error);
      if (isAnswer && codeOf(error) !== 'SESSION_UNSETTLED') lost.answers += 1;
      return false;
    } finally {
      connection.close();
    }
  }

  /** Tells of a server that has fallen silent, and ends a connection that holds a room and hears nothing more of it. */
  reconcileRoomSocket(): void {
    const { connection } = this;
    if (!connection) return;
    const line = connection.ready ? this.watch.check(connection, 'room') : 'dead';
    if (line !== 'dead') this.tellSilence(line === 'silent');
    else if (connection.scope) connection.close('CONNECTION_CLOSED');
  }

  /** Leaves the room, if there is one, and then disconnects. A room that doesn't let go keeps its connection. */
  async close(): Promise<void> {
    const { gateway } = this;
    if (gateway?.scope) await gateway.leave();
    gateway?.connection.close();
  }

  async refreshWallet(): Promise<PlayerWallet> {
    return (this.api.wallet = playerWallet(await this.asPlayer(this.api.action('me'))));
  }

  /** Waits for an answer that only a logged-in player gets. */
  private async asPlayer<Reply>(answer: Promise<Reply>): Promise<Reply> {
    const { token } = this;
    try {
      return await answer;
    } catch (error) {
      if (codeOf(error) === 'AUTH_REQUIRED' && token && token === this.token) {
        this.forgetPlayer();
        this.onEnded();
      }
      throw error;
    }
  }

  async logout(): Promise<void> {
    await this.close();
    if (this.token) {
      await this.api.action('logout').catch((error: unknown) => {
        // The server has ended the session already. The player must still get back to the login.
        if (codeOf(error) !== 'AUTH_REQUIRED') throw error;
      });
    }
    this.forgetPlayer();
  }

  private forgetPlayer(): void {
    this.token = '';
    this.lost = undefined;
    Object.assign(this.api, { wallet: undefined, rooms: [], games: [] });
  }
}
