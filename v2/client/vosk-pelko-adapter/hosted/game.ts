import type { Fields } from '../../../src/primitives';
import type { Point } from '../../../src/records/geometry';
import type { BulletSystem } from './bullets';
import type { EffectView } from './effects';
import type { EngineComponent, Point3, StageNode } from './engine';
import type { FishView } from './fish';
import type { GuiSystem } from './interface';
import type { GameLogic } from './logic';

/*
 * What hosted game 38003 offers, by the names that it gives it. This page changes the game only through these members. One
 * that the game may lack is optional, and is asked for before it is used. Each file beside this one is one of its systems.
 */

/** The main component, of the module "Fish1GameMain". */
export interface PelkoMain extends EngineComponent {
  readonly _model: PelkoModel;
  readonly _fishSystem: FishView;
  readonly _bulletSystem: BulletSystem;
  readonly _guiSystem: GuiSystem;
  readonly _gameLogic: GameLogic;
  readonly _aniEffectViewSystem: EffectView;
  readonly _loadingProgress?: { remove(): void };
  setLocalDebugMode(isOn: boolean): void;
  playSound?(): void;
}

/** The time that a prop still runs. In seconds. */
export interface PropRun {
  time: number;
  timeCount: number;
  isRunning: boolean;
  isFinish: boolean;
}

/** A server's message as the game's own strategy has translated it. */
export interface ServerResult {
  readonly type: unknown;
  readonly sendObject: object;
}

/** What the game knows. Assigning a field tells the views of it, so records in it are replaced as a whole. */
export interface PelkoModel {
  _uid: number;
  _loginName: string;
  _hallID: string;
  /** The player's seat. */
  readonly _playerTableId: number;
  readonly _aryRoomInfo?: Readonly<Record<number, { readonly userID: number } | null | undefined>>;
  readonly _credit: number;
  /** What a shot of the first cannon costs, and each cannon's costs by its level. */
  _defualtGunValue: number;
  _aryScorePool: number[][];

  /** The bank beside the table: its coins, and the ratio as the game writes it in three places. */
  _balance: number;
  _base: string;
  _betBase: string;
  _defaultBase: string;
  /** Coins for a point. */
  _exchangeRatio: number;
  _autoCreditExchange: boolean;
  _firstgetAutoCreditExchange: boolean;
  _noExchange: boolean;
  _onCreditExchange: boolean;

  /** By prop type. */
  _props: Record<number, { readonly count: number }>;
  _propRunData: Record<number, PropRun>;
  _useProp: { readonly propType: number; readonly index: number };
  _useCrazyProp: { readonly index: number; readonly open: boolean };
  _otherPlayerUseProp: (PropRun & { readonly table: number })[];

  /** Shown in the game's message box. */
  _inGameMessage: { readonly type: string; readonly code: number; readonly msg: string };

  serverResBack(result: ServerResult): unknown;
  setRoomCredit(...parameters: unknown[]): unknown;
  /** Counts the props down; tells whether any still runs. */
  playerUsePropTimer?(seconds: number): boolean;
  usePropByTime?(propType: number): void;
  otherUseCrazyPropByTime?(seat: number): void;
  sendServer(route: string, data: Fields): unknown;
}

/** Module "Fish1ConnectStrategy". Its method is named after the kind of server that the build was made for. */
export type ConnectStrategy = Readonly<
  Record<`strategyConnectDataFrom${string}`, (code: string, payload: object) => ServerResult>
>;

/** What the game shows of its player. */
export interface GameSetting {
  UserID: number;
  Credit: number;
  Balance: number;
}

/** Module "GameUtils". */
export interface GameUtils {
  /** Where a camera sees a point of the scene, in the node's own space. */
  conver3dposTo2dpos?(anchor: StageNode, uiCamera: string, mainCamera: string, point: Point3): Point;
}

/** Module "SoundsManager". */
export interface SoundsManager {
  readonly _isMute?: boolean;
  play(key: string, ...rest: unknown[]): unknown;
}
