import type { KeyValueStore } from '../../../client/src/platform/RuntimeHost';
import type { SceneNode, Texture } from '../../../engine/index';
import { DomainError, type Fields } from '../../src/primitives';
import type { ServerMs } from '../../src/records/authority';
import type { RoomCommand, RoomCommandName, RoomReply, RoomRequest } from '../../src/records/commands/room';
import type { HallRoom, HallWallet } from '../../src/records/hall';
import type { RoomPacket } from '../../src/records/room-packet';
import type { Credentials } from '../AccountForm';
import type { CashbackClaimReceipt, CashbackClaimRequest, CashbackSummary } from '../keel/cashback';
import type { PlayerRoutes } from '../keel/KeelPlayerApi';
import type { OriginalKeelSocket } from '../keel/OriginalKeelSocket';
import { attempt } from '../battle-base/attempt';
import type { CashbackFlow, HallScreen } from './state';

/** When a room request's reply arrived, on the server's clock and on the page's monotonic one. */
export interface ReplyReceipt {
  serverNow: ServerMs;
  receivedMonoMs: number;
}

/** The session core: bound by the files of this folder. */
export interface SessionCalls {
  /** Writes the status line; an empty text hides it. */
  log(text: string): void;
  /** Tells the player of a failure; never throws and changes no client state. */
  fail(error: unknown): void;
  api<Route extends keyof PlayerRoutes>(url: Route, body?: unknown, timeoutMs?: number): Promise<PlayerRoutes[Route]>;
  /** True the first time a key is seen. */
  receipt(key: string): boolean;
  rpc<Name extends RoomCommandName>(
    method: Name,
    body: RoomRequest<Name>,
    id?: string,
    onReceipt?: (receipt: ReplyReceipt) => void,
  ): Promise<RoomReply<Name>>;
  /** `rpc` from the player's room, for a battle's controls: its result is dropped when the room has changed meanwhile. */
  roomAction<Name extends RoomCommandName>(method: Name, command: RoomCommand<Name>): Promise<RoomReply<Name>>;
  /** Opens, registers and authenticates a room socket. */
  connectSocket(path: string, productId?: string): Promise<OriginalKeelSocket>;
  /** For a request whose fate is unknown: the authority then settles the room, and the player logs in anew. */
  closeRoomSocket(): void;
  login(credentials: Credentials): Promise<void>;
  loggedOut(message?: string): void;
  ensureProductSocket(type: HallRoom): Promise<void>;
  enterRoom(type: HallRoom): Promise<void>;
  /** See `HallOptions`. */
  expectRoom(sourceId: number, isWanted: () => boolean): void;
  /** See `HallOptions`. */
  roomFiles(sourceId: number): Promise<readonly string[]>;
  /** Enters a room whose resources are there already. */
  enterLoadedRoom(type: HallRoom): Promise<void>;
  leaveRoom(): Promise<void>;
  roomDeparture(event: string, body: unknown): void;
  showHall(message?: string): Promise<void>;
  dispatchRoomPacket(packet: Partial<RoomPacket>): void;
}

/** Bound by `v2/client/hall`, which is loaded behind the login form. */
export interface HallCalls {
  /** Every picture that the hall draws with. */
  hallAssets(): readonly string[];
  openHall(options: HallOptions): HallScreen;
  makeCashbackFlow(options: CashbackFlowOptions): CashbackFlow;
  /** The newer of two wallet records of one player. */
  latestHallSnapshot(current: HallWallet, incoming: HallWallet): HallWallet;
  /** The balance as the hall writes it. */
  hallBankText(wallet: HallWallet): string;
}

export interface HallOptions {
  parent: SceneNode;
  data: HallWallet;
  enter(room: HallRoom): Promise<void>;
  /** The player chooses among a game's tiers: what their rooms need may come ahead, as long as he does. */
  expect?(sourceId: number, isWanted: () => boolean): void;
  /** Addresses of what a game's rooms begin with; needed to prepare a game while the player looks at the hall. */
  roomFiles?(sourceId: number): Promise<readonly string[]>;
  fail(error: unknown): void;
  logout(): void;
  refresh(): Promise<HallWallet>;
  cashback: CashbackFlow;
}

export interface CashbackFlowOptions {
  userId: string;
  storage: KeyValueStore;
  read(): Promise<CashbackSummary>;
  claim(request: CashbackClaimRequest): Promise<CashbackClaimReceipt>;
  refreshWallet(): Promise<void>;
  inHall(): boolean;
}

/** Bound by `v2/client/battle-driver`, which is loaded with the first battle room. `ensureBattle` sets `state.battle`. */
export interface BattleCalls {
  ensureBattle(legacy: boolean): Promise<void>;
  /** A second-family pack's art, then its bet controls and money panels. `told`: how much is there, from 0 to 1. */
  loadPymPack(sourceId: number, told?: (share: number) => void): Promise<void>;
  /** Addresses of that art. */
  pymFiles(sourceId: number): Promise<readonly string[]>;
  /** The same art, fetched ahead for as long as it is wanted. */
  fetchPymPack(sourceId: number, isWanted: () => boolean): Promise<void>;
  setPymCreditScale(scale: number): void;
  /** The active pack's background, counted from 1. */
  dragonBackground(index: number): Texture | undefined;
  install(snapshot: unknown): void;
  /** Brings the battle in line with a packet of its room. */
  receiveBattle(event: string, body: Fields): void;
  updateMembers(): void;
  mountPymPresentation(
    pack: number,
    generation: number,
    scope: { roomId: string; sessionId: string; epoch: number },
    productId: string,
  ): void;
}

/** Bound by `v2/client/bridges`, which is loaded with the first room that a hosted page shows. */
export interface BridgeCalls {
  enterVoskRoom(type: HallRoom, sourceId: number): Promise<void>;
  enterMirrorCorvo(type: HallRoom): Promise<void>;
  enterMirrorMarl(type: HallRoom, sourceId: number): Promise<void>;
  enterMirrorRoom(type: HallRoom): Promise<void>;
  receiveVosk(envelope: unknown): void;
  receiveMirrorCorvo(body: unknown): void;
  receiveMirrorMarl(body: unknown): void;
  receiveMirror(event: string, body: unknown): void;
  corvoError(error: unknown): void;
  marlError(error: unknown): void;
}

/**
 * Calls that every loaded part answers for itself: each binding adds to the ones before it, and with none nothing
 * happens. An error in one is reported and never keeps the others from running.
 */
export interface SharedCalls {
  /** Ends all firing, in the battle and in hosted pages. */
  stopFire(): void;
  /** Halts or resumes the engine of the open hosted page while the table is paused. */
  pauseHostedPage(paused: boolean): void;
  /** Closes the second family's room menu and its help. */
  clearPymPresentation(): void;
  /** Readies the open presentation for the settlement: closes its dialogs, stops its fire, locks its controls. */
  beginLeaving(): void;
  /** The settlement failed and the player is still in the room. */
  cancelLeaving(): void;
  /** Releases all that belongs to the room. Must tolerate that there is none. */
  clearBattle(): void;
}

export type ClientCalls = SessionCalls & HallCalls & BattleCalls & BridgeCalls & SharedCalls;

const SHARED: ReadonlySet<string> = new Set<keyof SharedCalls>([
  'stopFire',
  'pauseHostedPage',
  'clearPymPresentation',
  'beginLeaving',
  'cancelLeaving',
  'clearBattle',
]);

const bound: Partial<ClientCalls> = {};
type Answer = (...details: unknown[]) => void;
const answers = new Map<string, Answer[]>();

/** Each part of the client binds its own operations once, when it is loaded. */
export function bindCalls(part: Partial<ClientCalls>): void {
  for (const [name, call] of Object.entries(part)) {
    if (SHARED.has(name)) answers.set(name, [...(answers.get(name) ?? []), call as Answer]);
    else Object.assign(bound, { [name]: call });
  }
}

function callAll(name: string, details: unknown[]): void {
  for (const answer of answers.get(name) ?? []) attempt(() => answer(...details));
}

/**
 * Operations that the client's parts call in circles. Late binding keeps them apart: no import does work, and the large
 * parts are fetched when they are needed. A call that nobody has bound says that its feature isn't there.
 */
export const calls = new Proxy({} as ClientCalls, {
  get: (_, name: string) => {
    if (SHARED.has(name)) return (...details: unknown[]) => callAll(name, details);
    return (
      bound[name as keyof ClientCalls] ??
      (() => {
        throw new DomainError('FEATURE_NOT_AVAILABLE');
      })
    );
  },
});
