import { newHand, type Hand } from '../../src/hand/hand';
import { BATTLE_HAND } from '../../src/hand/rules';
import type { SemanticStatus } from '../../../client/src/platform/BrowserSemantics';
import type { LoginArtwork } from '../../../client/src/ui/LoginArtwork';
import type { SceneNode, Texture } from '../../../engine/index';
import type { RoomScope } from '../../src/records/authority';
import type { Point } from '../../src/records/geometry';
import type { HallRoom, HallWallet } from '../../src/records/hall';
import type { PymWorldRecord } from '../../src/records/pym';
import type { KeelGameGateway } from '../keel/KeelGameGateway';
import type { OriginalKeelSocket } from '../keel/OriginalKeelSocket';
import { RoomLifecycle } from '../keel/RoomLifecycle';
import type { LoadingHandle } from '../SubgameAssets';

export type ScreenState = 'login' | 'hall' | 'entering' | 'battle' | 'leaving';

/** A player at the table, as snapshots and pose packets deliver it. Families add fields of their own. */
export interface RoomMember {
  sessionId: string;
  userId: string;
  nickname?: string;
  seat: number;
  /** Money units as text in second-family rooms, coins in first-generation ones. */
  balance: string | number;
  power?: number;
  [familyField: string]: unknown;
}

export interface RoomRecord {
  roomId: string;
  epoch: number;
  members: RoomMember[];
  [familyField: string]: unknown;
}

/** The sea that a battle is played in. Without a game pack of the second family it is one of the first generation. */
export interface WorldRecord extends Partial<PymWorldRecord> {
  directedCase?: unknown;
}

/** The hall screen while it shows. */
export interface HallScreen {
  update(data: HallWallet): void;
  dispose(): void;
}

/** What room entry asks of the hall's cashback. */
export interface CashbackFlow {
  /** A claim is being confirmed: its money is on the way, so no room may be entered. */
  readonly busy: boolean;
}

/** The operations of the battle view that entering and leaving a room use. */
export interface BattleView {
  /** 0 in a first-generation room. */
  readonly pymPack: number;
  readonly field: SceneNode;
  setPymSource(pack: number, creditScale?: number): void;
  open(name: string, powers: readonly number[], power: number, background: string, tier?: string): void;
  setBackground(texture: Texture): void;
  setLeaving(leaving: boolean): void;
}

/** The battle scene as the room flow sees it; the battle's driver makes it once and keeps much more in it. */
export interface BattleScene {
  readonly view: BattleView;
  readonly fish: ReadonlyMap<string, unknown>;
}

/** The app shell, while it runs a room in this battle: it has a session and a hall of its own. */
export interface NativeBattleHost {
  readonly root: SceneNode;
  readonly gateway: KeelGameGateway;
  /** Shown until the next one; an empty text ends it. */
  status(text: string): void;
  returnToHall(text: string): Promise<void>;
}

/**
 * What every screen of the web client shares: one record per page, read and written by the files of this folder, the
 * hall, the battle and the bridges. State that only one of them needs lives with it.
 */
export interface ClientState {
  screen: ScreenState;
  /** Bearer token; kept in memory only. */
  token: string;
  /** User id of the player who logged in last. */
  me: string;
  /** The entered room. */
  route: RoomScope | undefined;
  room: RoomRecord | undefined;
  /** The type of the room that is being entered or played. */
  currentType: HallRoom | undefined;
  worldState: WorldRecord | undefined;
  hallData: HallWallet | undefined;
  hall: HallScreen | undefined;
  cashbackFlow: CashbackFlow | undefined;
  /** The 1280x720 root of every screen, fitted to the stage. */
  design: SceneNode | undefined;
  loginArt: LoginArtwork | undefined;
  /** Hidden text that names the present screen to screen readers. */
  semantic: SemanticStatus | undefined;
  /** The room socket in use. */
  ws: OriginalKeelSocket | undefined;
  /** The loading dialog of the entry in progress. */
  entryLoad: LoadingHandle | undefined;
  /** A newer build that the server has announced: the page reloads once no room is entered. */
  pendingVersion: string | undefined;
  battle: BattleScene | undefined;
  nativeBattleHost: NativeBattleHost | undefined;
  /** Server time minus `performance.now()`. */
  clockOffset: number;
  /** Sequence number of the last accepted own shot. */
  seq: number;
  /** Aims and fires in the client's own battle. */
  hand: Hand;
  /** Cannon of the first-generation rooms. */
  weapon: number;
  /** The chosen bet. */
  power: number;
  stroke: Point;
}

export const initialState = (): ClientState => ({
  screen: 'login',
  token: '',
  me: '',
  route: undefined,
  room: undefined,
  currentType: undefined,
  worldState: undefined,
  hallData: undefined,
  hall: undefined,
  cashbackFlow: undefined,
  design: undefined,
  loginArt: undefined,
  semantic: undefined,
  ws: undefined,
  entryLoad: undefined,
  pendingVersion: undefined,
  battle: undefined,
  nativeBattleHost: undefined,
  clockOffset: 0,
  seq: 0,
  hand: newHand(BATTLE_HAND, { x: 640, y: 300 }),
  weapon: 6,
  power: 1,
  stroke: { x: 500, y: 300 },
});

export const state: ClientState = initialState();

/** Marks each entry, leave and departure: a step that waited goes on only while its generation is current. */
export const roomLifecycle = new RoomLifecycle();
