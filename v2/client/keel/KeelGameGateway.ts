import { isUnitText } from '../../src/numeric/money';
import { fail, requireValue, type Fields } from '../../src/primitives';
import type { AuthorityRoomState, RoomScope, UnitText } from '../../src/records/authority';
import type { RoomCommandName, RoomReply, RoomRequest } from '../../src/records/commands/room';
import type { CatalogGame, HallRoom } from '../../src/records/hall';
import type {
  AuthorityReply,
  FeatureCommand,
  FireReply,
  GatewayFireCommand,
  RoomPacket,
} from '../../src/records/room-packet';
import { AuthorityEvents } from './gateway/AuthorityEvents';
import { LocalRequests } from './gateway/LocalRequests';
import type { GatewayParts } from './gateway/parts';
import type { ProjectionGateway } from './gateway/projection-port';
import { fetchProjection } from './gateway/projections';
import { RoomOperations } from './gateway/RoomOperations';
import { RoomSelection } from './gateway/RoomSelection';
import { RoomStates } from './gateway/RoomStates';
import type { KeelConnection } from './KeelConnection';
import type { KeelPlayerApi } from './KeelPlayerApi';

/**
 * Stands between every room presentation and the authority connection: local room requests become authority
 * operations, authority events become room packets. What is particular to a family lies in its projection, which sees
 * the gateway as a `ProjectionGateway`.
 */
export class KeelGameGateway implements ProjectionGateway {
  private readonly parts: GatewayParts;
  private readonly requests: LocalRequests;
  private readonly events: AuthorityEvents;

  constructor(
    readonly connection: KeelConnection,
    api: KeelPlayerApi,
    deliver: (packet: RoomPacket) => void,
    fetchRoom = fetchProjection,
  ) {
    const selection = new RoomSelection(api, fetchRoom);
    const operations = new RoomOperations(connection);
    const states = new RoomStates(connection);
    this.parts = { connection, api, selection, operations, states, deliver };
    this.requests = new LocalRequests(this.parts, this);
    this.events = new AuthorityEvents(this.parts, this);
  }

  /** Answers one command of the room's presentation. */
  async request<Name extends RoomCommandName>(method: Name, body: RoomRequest<Name>): Promise<RoomReply<Name>> {
    return this.answer(method, body) as Promise<RoomReply<Name>>;
  }

  /** The same for one that comes as text: its name and its fields may be anything. */
  async answer(method: string, body?: unknown): Promise<unknown> {
    return this.requests.answer(method, body);
  }

  /** Takes one authority event, in packet order. What it throws ends the connection. */
  receive(event: string, body: unknown): void {
    this.events.receive(event, body);
  }

  get scope(): RoomScope | undefined {
    return this.connection.scope;
  }

  get identity() {
    return this.connection.identity ?? fail('AUTH_REQUIRED');
  }

  get selected(): HallRoom {
    return this.parts.selection.room;
  }

  get game(): CatalogGame {
    return this.parts.selection.game;
  }

  get room(): AuthorityRoomState | undefined {
    return this.parts.states.newest;
  }

  selectTier(tierId: string): void {
    this.parts.operations.requireSettled();
    this.parts.selection.chooseTier(tierId);
  }

  async join(): Promise<AuthorityReply> {
    return this.parts.operations.join(this.selected);
  }

  async leave(): Promise<AuthorityReply> {
    const { scope } = this;
    const settlement = await this.parts.operations.leave();
    this.keepBalance(scope, settlement);
    return settlement;
  }

  /**
   * What shows the player's money after a room goes by its last word, for the wallet was read before it: by his settlement, or by
   * what he was last shown there.
   */
  keepBalance(stay = this.scope, { balanceUnits }: Fields = {}): void {
    const { api } = this.parts;
    const last = isUnitText(balanceUnits) ? balanceUnits : this.walletUnits(stay);
    if (api.wallet) api.wallet = { ...api.wallet, balanceUnits: last };
  }

  async fire(command: GatewayFireCommand, onSequence?: (seq: number) => void): Promise<FireReply> {
    const { operations, selection } = this.parts;
    return operations.fire(command, selection.chosen?.keel?.sourceId, onSequence);
  }

  async feature(command: FeatureCommand): Promise<AuthorityReply> {
    return this.parts.operations.feature(command);
  }

  /** Fetches the room's state and installs it. */
  async snapshot(): Promise<AuthorityRoomState> {
    const { operations, states } = this.parts;
    return operations.orLeave(() => states.fetch());
  }

  async readSnapshot(): Promise<AuthorityRoomState> {
    const { selection, states } = this.parts;
    const { chosen } = selection;
    const state = await states.fetchOwn();
    requireValue(selection.chosen === chosen, 'STALE_ROUTE');
    return state;
  }

  async now(): Promise<number> {
    return this.parts.states.now();
  }

  walletUnits(stay = this.scope): UnitText {
    const own = this.room?.players.find(({ sessionId }) => sessionId === stay?.sessionId);
    return own?.balanceUnits ?? this.parts.api.wallet?.balanceUnits ?? '0';
  }
}
