import { codeOf, DomainError, fail, isRecord, requireValue, type Fields } from '../../src/primitives';
import type { AuthorityRoomState, RoomScope, UnitText } from '../../src/records/authority';
import type { CatalogGame, HallRoom } from '../../src/records/hall';
import type {
  AuthorityReply,
  FeatureCommand,
  FireReply,
  GatewayFireCommand,
  RoomPacket,
} from '../../src/records/room-packet';
import { FeatureOperationSequence } from './features/FeatureOperationSequence';
import { commonSnapshot } from './gateway/common-snapshot';
import type { FamilyRoom, NativePrefix, NativeReply } from './gateway/family-room';
import { readNativeCommand } from './gateway/native-instance';
import { shotRequest } from './gateway/shot-request';
import { validateBinding } from './KeelCatalog';
import type { KeelConnection } from './KeelConnection';
import type { KeelPlayerApi } from './KeelPlayerApi';
import type { ProjectionGateway } from './gateway/projection-port';
import { fetchProjection, type ProjectRoom } from './gateway/projections';
import { KeelNativeReceipts } from './receipts';
import { sameRoom, sameState, scopeOf } from './scope';

/** Room methods that only some families answer, and what the others say. */
const FAMILY_METHODS: Readonly<Record<string, string>> = {
  'room.fire': 'KEEL_SOURCE_ADAPTER_PENDING',
  'room.feature': 'KEEL_SOURCE_ADAPTER_PENDING',
  'room.accumulator': 'SOURCE_ACCUMULATOR_DISABLED',
  'room.mirror7011.special': 'KEEL_SOURCE_MISMATCH',
};

const EXTRA_BET_MODES: readonly unknown[] = [1, 1.5, 3, 6];

interface NativeInstance {
  readonly name: string;
  readonly templateId: unknown;
  readonly receipts: KeelNativeReceipts;
}

/**
 * Stands between every room presentation and the authority connection: local room requests become authority
 * operations, authority events become room packets. What is particular to a family lies in its projection.
 */
export class KeelGameGateway implements ProjectionGateway {
  private selection: HallRoom | undefined;
  private frozenGame: CatalogGame | undefined;
  private tierOptions: HallRoom[] = [];
  private family: FamilyRoom | undefined;
  private state: AuthorityRoomState | undefined;
  private nextSequence = 0;
  private joining: Promise<AuthorityReply> | undefined;
  private native: NativeInstance | undefined;
  private choosing: Promise<unknown> = Promise.resolve();
  private readonly featureOperations = new FeatureOperationSequence();

  constructor(
    readonly connection: KeelConnection,
    private readonly api: KeelPlayerApi,
    private readonly deliver: (packet: RoomPacket) => void,
    private readonly fetchRoom = fetchProjection,
  ) {}

  get scope(): RoomScope | undefined {
    return this.connection.scope;
  }

  get identity() {
    return this.connection.identity ?? fail('AUTH_REQUIRED');
  }

  get selected(): HallRoom {
    return this.selection ?? fail('KEEL_TEMPLATE_REQUIRED');
  }

  /** The game as the catalogue had it at selection; later catalogues don't change a room in play. */
  get game(): CatalogGame {
    return this.frozenGame ?? fail('KEEL_CATALOG_INVALID');
  }

  get room(): AuthorityRoomState | undefined {
    return this.state;
  }

  /** Answers one local room request. */
  async request(method: string, body?: unknown): Promise<unknown> {
    const fields = isRecord(body) ? body : {};
    switch (method) {
      case 'auth':
        return this.identity;
      case 'room.enter':
        return this.enter(fields);
      case 'room.leave':
        this.requireScope(fields);
        return this.leave();
      case 'room.snapshot':
        this.requireScope(fields);
        return this.legacySnapshot(await this.snapshot());
      case 'room.mirrorCorvo.request':
        return this.nativeRequest(fields, 'corvo');
      case 'room.mirrorMarl.request':
        return this.nativeRequest(fields, 'marl');
    }
    const answer = this.family?.methods[method];
    const refusal = FAMILY_METHODS[method];
    if (!answer && !refusal) fail('KEEL_SOURCE_ADAPTER_PENDING');
    this.requireScope(fields);
    return answer ? answer(fields) : fail(refusal!);
  }

  /** Takes one authority event, in packet order. What it throws ends the connection. */
  receive(event: string, body: unknown): void {
    if (event === 'room') this.receiveState(body as AuthorityRoomState);
    else if (event === 'maintenance') this.deliver({ event, body });
    else if (event === 'kicked') this.receiveKick(body as Fields);
  }

  private receiveState(pushed: AuthorityRoomState): void {
    const { family, scope } = this;
    if (!family || !sameState(pushed, scope)) return;
    const state = this.install(pushed);
    const { roomId, epoch, at, paused } = pushed;
    this.deliver({ event: 'source.clock', body: { roomId, epoch, at, paused: paused === true }, scope });
    for (const packet of family.receive(state, pushed)) this.deliver(packet);
  }

  private receiveKick(kick: Fields): void {
    const { scope } = this;
    if (!scope || kick.userId !== this.identity.userId) return;
    if (kick.phase === 'settling') {
      this.deliver(departure('room.departing', scope));
      return;
    }
    requireValue(kick.phase === 'settled', 'FINANCE_ADMIN_PHASE_INVALID');
    this.connection
      .settleAdministrative(kick)
      .then((left) => {
        this.state = undefined;
        this.deliver(departure('room.left', left));
      })
      .catch((error: unknown) => this.connection.close(codeOf(error, 'PRESENTATION_PROTOCOL_INVALID')));
  }

  private requireScope(input: Fields): void {
    requireValue(sameRoom(input, this.scope), 'STALE_ROUTE');
  }

  private requireSettled(): void {
    requireValue(!this.scope && !this.joining, 'KEEL_SESSION_UNSETTLED');
  }

  /**
   * What makes the projection of a room that a request is about to choose. Requests take turns: none overtakes another
   * that has to wait longer.
   */
  private projectionOf(room: HallRoom | undefined): Promise<ProjectRoom | undefined> {
    const fetch = async () => room && this.fetchRoom(validateBinding(room).sourceId);
    const fetched = this.choosing.then(fetch, fetch);
    this.choosing = fetched;
    return fetched;
  }

  private select(room: HallRoom, project: ProjectRoom): void {
    const { contentVersion } = validateBinding(room);
    this.selection = room;
    this.state = undefined;
    this.nextSequence = 0;
    this.family = undefined;
    const game = this.api.games.find(({ gameId }) => gameId === room.productId);
    this.frozenGame = structuredClone(game) ?? fail('KEEL_CATALOG_INVALID');
    this.tierOptions = this.api.rooms.filter(
      ({ productId, keel }) => productId === room.productId && keel?.contentVersion === contentVersion,
    );
    this.family = project(this, this.deliver);
  }

  selectTier(tierId: string): void {
    this.requireSettled();
    this.selection = this.tierOptions.find(({ keel }) => keel?.tierId === tierId) ?? fail('ROOM_CLOSED');
  }

  private async enter({ productId, roomTypeId }: Fields): Promise<AuthorityReply> {
    const room = this.api.rooms.find((row) => row.productId === productId && row.roomTypeId === roomTypeId);
    const project = await this.projectionOf(room);
    if (!room || !project) fail('ROOM_CLOSED');
    this.requireSettled();
    this.select(room, project);
    // The fourth family joins with a command of its page.
    if (this.family?.native?.prefix === 'marl') fail('KEEL_SOURCE_ADAPTER_PENDING');
    const admission = await this.join();
    const state = await this.snapshot();
    return this.orLeave(async () => ({ ...admission, template: this.selected, ...this.family?.admission?.(state) }));
  }

  async join(): Promise<AuthorityReply> {
    if (this.scope) return { ...this.scope };
    this.joining ??= this.sendEnter().finally(() => {
      this.joining = undefined;
    });
    return this.joining;
  }

  private sendEnter(): Promise<AuthorityReply> {
    const { gameId, tierId, contentVersion, revision } = validateBinding(this.selected);
    const body = { gameId, tierId, expectedContentVersion: contentVersion, expectedRevision: revision };
    return this.settleOrClose(this.connection.request('enter', body));
  }

  /**
   * A money request without an answer may have been carried out. Closing the connection makes the authority settle
   * the room, so that the next login finds the true balance and no seat is held unseen.
   */
  private async settleOrClose<Reply>(request: Promise<Reply>): Promise<Reply> {
    try {
      return await request;
    } catch (error) {
      if (codeOf(error) === 'REQUEST_TIMEOUT') this.connection.close('REQUEST_TIMEOUT');
      throw error;
    }
  }

  async leave(): Promise<AuthorityReply> {
    return this.connection.request('leave', this.scope ?? fail('NOT_IN_ROOM'));
  }

  /** Fetches the room's state and installs it. */
  async snapshot(): Promise<AuthorityRoomState> {
    return this.orLeave(async () => {
      const state = await this.connection.request('snapshot', this.scope);
      return this.install(state as unknown as AuthorityRoomState);
    });
  }

  /** A room that can't be shown is left again: its seat would hold the player's money unseen. */
  private async orLeave<Result>(show: () => Promise<Result>): Promise<Result> {
    try {
      return await show();
    } catch (error) {
      if (this.scope) await this.leave().catch(() => this.connection.close('ENTRY_SETTLEMENT_REQUIRED'));
      throw error;
    }
  }

  private install(state: AuthorityRoomState): AuthorityRoomState {
    requireValue(sameState(state, this.scope), 'STALE_ROUTE');
    // A page may have left one room and joined another: ticks compare within a room only.
    const { state: installed } = this;
    if (installed && sameState(installed, state) && state.tick < installed.tick) return installed;
    this.state = state;
    return state;
  }

  /** The player's own fresh view of the room. It is not installed: projections go by the broadcast states. */
  async readSnapshot(): Promise<AuthorityRoomState> {
    const scope = scopeOf(this.scope ?? fail('NOT_IN_ROOM'));
    const { selection } = this;
    const { userId } = this.identity;
    const reply = await this.connection.request('snapshot', scope);
    const state = reply as unknown as AuthorityRoomState;
    const isOwn =
      sameRoom(scope, this.scope) &&
      this.selection === selection &&
      this.connection.identity?.userId === userId &&
      sameState(state, scope) &&
      state.mySessionId === scope.sessionId &&
      Array.isArray(state.players) &&
      state.players.some((player) => player.sessionId === scope.sessionId && player.userId === userId);
    requireValue(isOwn, 'STALE_ROUTE');
    return state;
  }

  private legacySnapshot(state: AuthorityRoomState): unknown {
    if (this.family?.snapshot) return this.family.snapshot(state);
    const current = this.api.games.find(({ gameId }) => gameId === this.selected.productId);
    return commonSnapshot(state, this.selected, current?.shotIntervalMs);
  }

  async fire(command: GatewayFireCommand, onSequence?: (seq: number) => void): Promise<FireReply> {
    const scope = this.scope ?? fail('NOT_IN_ROOM');
    const { corvoExtraBetMode } = command;
    if (corvoExtraBetMode !== undefined) {
      requireValue(this.selected.keel?.sourceId === 21008, 'KEEL_SOURCE_MISMATCH');
      requireValue(EXTRA_BET_MODES.includes(corvoExtraBetMode), 'MIRROR_CORVO_EXTRA_BET_MODE');
    }
    const seq = ++this.nextSequence;
    onSequence?.(seq);
    const shot = shotRequest(scope, seq, command);
    try {
      return (await this.settleOrClose(this.connection.request('fire', shot))) as FireReply;
    } catch (error) {
      throw codeOf(error) === 'INSUFFICIENT_BALANCE' ? new DomainError('INSUFFICIENT_COINS') : error;
    }
  }

  async feature(command: FeatureCommand): Promise<AuthorityReply> {
    const { scope } = this;
    if (!scope) {
      this.featureOperations.reset(undefined);
      fail('NOT_IN_ROOM');
    }
    const send = (body: object) => this.connection.request('feature', body);
    const answer = this.featureOperations.execute(scopeOf(scope), command, send, () => this.scope);
    return this.settleOrClose(answer);
  }

  /** Server time in milliseconds. */
  async now(): Promise<number> {
    if (this.state) return this.state.at;
    const { serverSendMonoMs } = await this.connection.request('time.probe', {
      clientSendMonoMs: this.connection.now(),
    });
    return typeof serverSendMonoMs === 'number' ? serverSendMonoMs : fail('WIRE_REPLY_INVALID');
  }

  walletUnits(): UnitText {
    const own = this.state?.players.find(({ userId }) => userId === this.connection.identity?.userId);
    return own?.balanceUnits ?? this.api.wallet?.balanceUnits ?? '0';
  }

  /** A command of a third- or fourth-family page. Each runs once; a repeat gets the first reply. */
  private async nativeRequest(body: Fields, prefix: NativePrefix): Promise<NativeReply> {
    const { instance, serial } = readNativeCommand(body.operationId, prefix);
    const { templateId } = body;
    const room = this.api.rooms.find(({ releaseId }) => releaseId === templateId);
    const project = await this.projectionOf(room);
    if (this.native?.name !== instance) {
      this.requireSettled();
      if (!room || !project) fail('KEEL_TEMPLATE_NOT_PUBLISHED');
      this.select(room, project);
      this.native = { name: instance, templateId, receipts: new KeelNativeReceipts() };
    }
    requireValue(this.native.templateId === templateId, 'KEEL_TEMPLATE_CHANGED');
    return this.native.receipts.execute(serial, JSON.stringify(body), () => this.runNative(body, prefix));
  }

  private async runNative(body: Fields, prefix: NativePrefix): Promise<NativeReply> {
    const { scope } = this;
    const native = this.family?.native;
    if (native?.prefix !== prefix) return fail('KEEL_SOURCE_MISMATCH');
    const reply = await native.request(body);
    if (reply.leaveRequested && scope) this.deliver(departure('room.left', scope));
    return reply;
  }
}

function departure(event: 'room.departing' | 'room.left', { roomId, sessionId, epoch }: RoomScope): RoomPacket {
  const scope = { roomId, sessionId, epoch };
  return { event, body: { ...scope, reason: 'manual' }, scope };
}
