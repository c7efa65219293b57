import type { FireRow, SyncRow } from '../../../../v2/src/mirror-corvo/messages';
import type { Point, Rect } from '../../../../v2/src/records/geometry';
import type { Constructor, EngineComponent, EngineNode } from './engine';
import type { Table } from './forms';

/*
 * As much of the game as the page around it touches: its parts by the names under which they register, with the members that
 * the page asks for. The game may lack any of them, which then costs only what it is for.
 */

/** What all objects of a class share. */
interface Class<Instance> {
  readonly prototype: Instance;
}

/** One that nodes are asked for. */
type ComponentClass<Instance = object> = Constructor<Instance> & Class<Instance>;

/** A class of which the game keeps one object. */
interface Single<Instance> extends Class<Instance> {
  getInstance(): Instance | undefined;
}

/** By whose name the facade knows it. */
interface Named {
  readonly NAME: string;
}

// ── How its parts reach each other ───────────────────────────────────────────────────────────────────────────────────

export interface Facade {
  retrieveProxy(name: string): unknown;
  retrieveMediator(name: string): unknown;
  sendNotification(name: string, body?: unknown): void;
}

export interface Notification {
  getName(): string;
  getBody(): unknown;
}

// ── Seats ────────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface Player extends EngineComponent {
  readonly isUser: boolean;
  readonly location: number;
  extraBetMode: number;
  /** Shots that a gauss cannon has left. */
  freeCount: number;
  readonly hasFreeCount: boolean;
  /** A won weapon on its way to him. */
  readonly nodeFlyingTowardsHere: unknown;
  /** Adds up what a won weapon brings. */
  readonly accMedalComponent?: { readonly _callBack?: unknown } | null;
  screenPoint: number;
  readonly fortComponent: Fort;
  readonly betGroupComponent?: BetGroup;
  updatePoint(points: number, time: number): void;
  addScreenPoint(amount: number, reason: string): void;
  subScreenPoint(amount: number, reason: string): void;
  addPointToAccMedal(points: number): void;
  _checkFreeCount(): void;
}

export interface Fort extends EngineComponent {
  readonly type: number;
  readonly bulletMap: Table<Bullet>;
  setType(type: number): void;
  unscheduleAllCallbacks(): void;
}

export interface Bullet {
  readonly id: string;
  readonly node: EngineNode;
}

export interface BetGroup {
  readonly totalBetPoint: number;
  setBetByIndex?(index: number): void;
  setOtherTotalBet(bet: number): void;
  setType(type: number): void;
}

export interface PlayersProxy {
  /** The seats stand, and the players can be found. */
  readonly bindNodeDone: boolean;
  readonly user?: Player | undefined;
  /** The seats' nodes, by their places on the screen. */
  readonly _nodeChildren: readonly EngineNode[];
  readonly _playerComponentList: readonly Player[];
  /** Named so by the game. */
  getPlyerComponentByLocation(location: number): Player | null | undefined;
  setExtraBetMode?(location: number, mode: number): void;
}

export interface GameDataProxy {
  autoMode: boolean;
  lockMode: boolean;
  extraBetMode: number;
  readonly betRange?: readonly number[];
  readonly fishingRoomIndex: number;
  /** Whether the room is shown upside down. */
  readonly mirror?: boolean;
  readonly bossLoaded?: boolean;
  isSymbolLoaded?(symbol: number): boolean;
  getBanListByExtraBetMode?(mode: number): readonly number[] | null | undefined;
}

// ── Fish ─────────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface GameSymbol {
  readonly node?: EngineNode | null;
  recycle(): void;
}

/** A boss that may evolve when it is caught. */
export interface EvolutionSymbol {
  readonly _symbolType: number;
  extraBetMode: number;
  _setTargetOdds(odds: number): void;
}

/** Lets a fish swim. */
export interface SymbolController extends EngineComponent {
  update(seconds: number): void;
  /** It is at the end of its way. */
  moveCompleted(): void;
  getaway(): void;
  changeAnimation(name: string): void;
}

export interface SymbolSettings {
  readonly symbolType: number;
  readonly pathID: number;
  /** On top of its kind's own. */
  readonly speed: number;
  readonly isReverse: boolean;
  readonly isMirror: boolean;
  readonly isInvert: boolean;
  readonly zLayer: number;
}

export interface SymbolCenterProxy {
  /** Holds the fish, while the room is open. */
  readonly symbolLayer?: unknown;
  readonly symbolMap: Table<GameSymbol>;
  getSymbolConfigByType(type: number): { readonly speed: number } | null | undefined;
  createSymbolController(controllerId: string, settings: SymbolSettings, subId: string, from: number): unknown;
  setBanList?(types: readonly number[]): void;
}

export interface RoutePoint extends Point {
  readonly z: number;
  /** Seconds from the route's start at speed 1. */
  readonly elapsedTime: number;
  /** Since the point before. */
  readonly durationTime: number;
  /** Until the route's end. */
  readonly reverseElapsedTime: number;
}

export interface RouteData {
  points: readonly RoutePoint[];
  runningTime: number;
}

export interface PathProxy {
  readonly routeList: Table<RouteData> | readonly RouteData[];
  getRouteDataByPathID(id: number): RouteData | null | undefined;
  /** Ends the game's own way of a node. */
  stop(node: EngineNode): void;
}

/** Lets fish come by a programme of the game's own. */
export interface ScriptProxy {
  serverTurnID: number;
  clientTurnID: number;
  initTurnID(turn: number): void;
  playProgramme(): void;
  receiveTurnID(turn: number): void;
  startFishing(): void;
  _resume(): void;
  _pause(): void;
}

// ── Fire ─────────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface ShootComponent {
  readonly _gameDataProxy: Pick<GameDataProxy, 'autoMode' | 'lockMode'>;
  onFortFire(): void;
  stopShooting(): void;
}

export interface BulletControlProxy {
  readonly _playersProxy: PlayersProxy;
  /** The last shot that the own player has fired. */
  readonly _fireRequest?: Partial<FireRow> | undefined;
  onFire(...details: unknown[]): void;
  createBullet?(location: number, _: null, angle: number, bulletId: string): Beam | null | undefined;
  recycleBullet(bullet: Bullet): void;
}

export interface NormalBulletComponent {
  _xRange: readonly number[];
  _yRange: readonly number[];
  _afterInit(): void;
}

export interface BaseBulletComponent {
  readonly bulletType: string | number;
  _checkHitSymbolComponent(target: { readonly config: { readonly type: number } }): unknown;
}

export interface AimPoint extends EngineComponent {
  /** A fish is followed so far beyond the edges. */
  readonly OFFSET_LOCK_RANGE: number;
  stop(): void;
  /** The authority has refused a shot that was locked on this fish. Only our own game takes it. */
  refuse?(fishId: string): void;
  update(seconds: number): void;
  _updatePosition(point: Point): void;
}

// ── Won weapons ──────────────────────────────────────────────────────────────────────────────────────────────────────

/** The beam of a lightning cannon. */
export interface Beam {
  /** What plays now, with both times in seconds. */
  readonly track?: { readonly name: string; readonly duration: number; trackTime?: number };
  setAnimation(state: string | number): void;
}

export interface LightningCannonProxy {
  /** Beams by seat. */
  readonly bullet: Table<unknown>;
  updateRate(rate: number, base: number): void;
  /** How full the meter is for a bet: 1 is full. */
  convertRateByBetPoint(bet: number): number;
  createBullet?(location: number, _: null, angle: number, bulletId: string): Beam | null | undefined;
}

export interface LightningCannonView {
  setMeter(rate: number): void;
  _showTip(): void;
}

export interface LightningCannonMediator {
  readonly _playersProxy: PlayersProxy;
  readonly _lightningCannonProxy?: LightningCannonProxy;
  readonly _view?: LightningCannonView;
  handleNotification(notification: Notification): unknown;
}

// ── Wins ─────────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface ParsePublicSyncCommand {
  readonly _playersProxy: PlayersProxy;
  execute(notification: Notification): void;
  _checkSpecialWeapon(row: SyncRow): unknown;
}

export interface EvolutionMedal extends EngineComponent {
  readonly _isEvolution: boolean;
  _createEvolutionAnimation(): void;
  _close(): void;
}

/** Stands beside a player with a won weapon. */
export interface WeaponMedal extends EngineComponent {
  readonly data?: { readonly symbolType: number };
  readonly winTxt: { readonly node: EngineNode };
  _setPosition(): void;
}

// ── The scene ────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface GameMediator {
  readonly _fishingComponent?: FishingComponent;
  _playWarning?(symbol: number): void;
}

export interface FishingComponent {
  readonly backgroundGroupCp?: BackgroundGroup;
  readonly warningCp?: { transferBackground?(covered: () => void): void };
}

export interface BackgroundGroup {
  readonly _currentImg?: unknown;
  /** Shows while a boss is announced. */
  readonly _warningNode?: { readonly active: boolean };
  readonly _resDataProxy?: { getRes(kind: string | number, name: string): unknown };
  forceChangeBackground?(id: number): void;
  fadeOutBackground?(id: number): void;
  fadeOutBackgroundMusic?(): void;
  playBackgroundMusic?(event: string | null): void;
  fadeInWormhole?(name: string): void;
  fadeOutWormhole?(): void;
}

export interface ScreenTool {
  /** What is seen of the plane, and beyond. */
  _screenRect?: Rect | undefined;
  /** Darkens all that lies below, and gives the node that does. */
  addBlackBackground(parent: EngineNode, ...looks: unknown[]): EngineNode;
}

export interface GuideGroup extends EngineComponent {
  /** Holds the figure that points at the buttons. */
  readonly _guideNode?: EngineNode;
  onLoad(): void;
}

/** The dialogs that lie over the whole window. */
export const DIALOGS = [
  'GuideGroupComponent',
  'MessageView',
  'WarningComponent',
  'CustomWarningComponent',
  'SyncTipComponent',
] as const;

// ── All of them ──────────────────────────────────────────────────────────────────────────────────────────────────────

/** By their names in the facade. */
export interface GameProxies {
  readonly BulletControlProxy: BulletControlProxy;
  readonly ControlProxy: {
    updateBtnState(): void;
    /** The authority has refused a shot as too early. Only our own game takes it. */
    fireAgain?(): void;
  };
  readonly GameDataProxy: GameDataProxy;
  readonly LightningCannonProxy: LightningCannonProxy;
  readonly LoadBossResourceProxy: { loadBossResource(): void };
  readonly LockModeProxy: { readonly aimPointCp?: Pick<AimPoint, 'stop' | 'refuse'> | undefined };
  readonly NodePoolProxy: { putNode(pool: string, node: EngineNode): void };
  readonly PathProxy: PathProxy;
  readonly PlayersProxy: PlayersProxy;
  readonly SymbolCenterProxy: SymbolCenterProxy;
}

/** By their names in the game's registry. */
export interface GameModules {
  readonly AimPointComponent: Class<AimPoint>;
  readonly AudioCategory: { readonly SE: string | number };
  readonly AudioProxy: Single<{
    readonly _pagehide?: boolean;
    stop?(category: string | number, sound: number): void;
    stopAll?(): void;
  }>;
  readonly BaseBulletComponent: Class<BaseBulletComponent>;
  readonly BulletControlProxy: Class<BulletControlProxy>;
  readonly ConfigProxy: Single<{ moneyRatio: number; decimalPoint: number }>;
  readonly EvolutionSymbol: Class<EvolutionSymbol>;
  readonly ExtraBetMode: { readonly NONE: number; readonly LEVEL_2: number };
  readonly Facade: Single<Facade>;
  readonly FishingEvent: { readonly TRANSFER_BACKGROUND: string };
  readonly FortState: { readonly WAIT: string | number };
  readonly FortType: {
    readonly LEVEL_1: number;
    readonly LEVEL_2: number;
    readonly LEVEL_3: number;
    readonly GAUSS: number;
    readonly LIGHTNING: number;
  };
  readonly LightningCannonEvent: { readonly SET_METER: string; readonly UPDATE_RATE: string };
  readonly LightningCannonMediator: Class<LightningCannonMediator> & Named;
  readonly Lobby: Class<{
    readonly _gameDataProxy: GameDataProxy;
    getBetRange(min: number, max: number): readonly number[];
  }>;
  readonly MedalACComponent: Class<EvolutionMedal>;
  readonly MedalGComponent: Class<WeaponMedal>;
  readonly NodePool: { readonly BULLET_NORMAL_FIRE: string };
  readonly NormalBulletComponent: Class<NormalBulletComponent>;
  readonly ParsePublicSyncCommand: Class<ParsePublicSyncCommand>;
  readonly PlayerComponent: Class<Player>;
  readonly ResourceType: { readonly IMG: string | number };
  readonly RoomMenuView: Class<{ _selectRoom: number; onLoad(): void; _turnMenuByIndex(room: number): void }>;
  readonly RouteData: new () => RouteData;
  readonly RunOutWeaponCommand: Named;
  readonly ScreenTool: ScreenTool;
  readonly ScriptProxy: Class<ScriptProxy>;
  readonly ShootComponent: ComponentClass<ShootComponent>;
  readonly SideNotificationMediator: Class<{ receiveNotification(symbol: number): void }>;
  readonly SideNotificationView: Class<{ readonly _proxy: { checkQueue(): void }; show(symbol: number): void }>;
  readonly SymbolControllerComponent: ComponentClass<SymbolController>;
  readonly ThreeDimensionalTool: { onScreen(point: Point, rect: Rect): boolean };
  readonly GuideGroupComponent: ComponentClass<GuideGroup>;
  readonly MessageView: ComponentClass;
  readonly WarningComponent: ComponentClass;
  readonly CustomWarningComponent?: ComponentClass;
  readonly SyncTipComponent?: ComponentClass;
}
