import type { Point } from '../../../src/records/geometry';
import type { EngineComponent, EngineNode } from '../../vosk-page/game-engine';
import type { ExchangePanel } from './exchange-panel';
import type { RedEnvelopeUI } from './red-envelope';

/*
 * What the three hosted games offer alike, by the names that they give it. This page changes a game only through these
 * members. One that a game may lack is optional, and is asked for before it is used.
 */

/** A record of the games' own server protocol, with its short keys. */
export type Message = Readonly<Record<string, unknown>>;

export interface FishOption {
  fishID: number;
  fishType: number;
  /** Milliseconds by the page's clock. */
  creatTime: number;
  alreadyRunTime: number;
  pathId: number;
  isRevese: boolean;
  isBonus: boolean;
  isGrowUp: boolean;
  level: number;
  pathData: HostedPath;
  /** Set on the fish of a formation. */
  disableSpeed: boolean;
  /** Game 38002: what a set fish carries, and the three ways of the boss. */
  setFishID?: number;
  pathDataArr?: HostedPath[];
  isReverseArr?: boolean[];
  allTimeRoundArr?: number[];
}

export interface HostedPath {
  readonly allTime: number;
  getPositionByTime(ms: number): (Point & { readonly rotation: number }) | undefined;
}

export interface PathManager {
  getPath(pathId: number, reverse: boolean): HostedPath;
}

export interface FishScript {
  readonly fishID: number;
  readonly node: EngineNode;
  readonly type: number;
  level?: number;
  readonly option?: FishOption;
  finalRate?: number;
  /** Whether it is still on its way. */
  move?(now: number): boolean;
  closeFishCollider?(): void;
  setUnAttack?(): void;
  setFishDead?(): void;
  setFreezeStopMove?(): void;
  setLevelUp?(stage: number, previous: number, next: number): void;
  resetFish?(): void;
  playSwim?(): void;
  playExplode?(): void;
}

export interface FishManager {
  addFish(option: FishOption): FishScript | undefined;
  removeFish(id: number, ...rest: unknown[]): void;
  removeFishComingFish(id: number, ...rest: unknown[]): void;
  removeTotalFishs(): void;
  getFishScriptByID(id: number): FishScript | undefined;
  /** A fish of a formation. */
  getFishComingFishScriptByID?(id: number): FishScript | undefined;
  setFishLockIcon(fish: FishScript | undefined): void;
  readonly targetObjScript?: FishScript;
  /** 14003 and 38001: (id, dead, rate, bonus code); 38002: (script, id, dead, rate, bonus code). */
  hitFish(...parameters: unknown[]): unknown;
  playFishComingWave?(done: () => void): void;
  playBossComingWave?(done: () => void): void;
  readonly fishComingWave?: EngineNode;
  readonly bonusComingWave?: EngineNode;
}

export interface BulletScript {
  id: number;
  /** The weapon level. */
  readonly type: number;
  readonly node: EngineNode;
  isAllowCollision: boolean;
  lockFishID: number | string | undefined;
  x: number;
  y: number;
  velocityX: number;
  velocityY: number;
  /** Degrees, clockwise from upwards. */
  rotation: number;
  speed: number;
  angleRad: number;
  setBulletPos(): void;
  bulletHide(): void;
}

export interface BulletManager {
  totalBulletScriptList: BulletScript[];
  updateBulletsPosition(...parameters: unknown[]): unknown;
  getBulletScriptByID(id: number): BulletScript | undefined;
  backPointBullet(id: number): void;
  /** The lightning ball. 38001 has one for each seat. */
  lightBulletNode?: EngineNode;
  lightBulletNodeArr?: readonly EngineNode[];
  laserBulletNode?: EngineNode | (EngineNode | undefined)[];
  fireLaserBullet?(...parameters: unknown[]): unknown;
  closeLaserBullet?(seat: number): void;
  cancellockFishBullet?(fishId: number): void;
}

export interface TimerManager {
  setTimeout(callback: (...parameters: unknown[]) => void, seconds: number, ...rest: unknown[]): unknown;
}

/** Fires at a locked fish, again and again. */
export interface AutoShootManager {
  cancelFishLockAndAutoByID(fishId: number): void;
}

/** Holds the player's own shots back while a bonus game wants something else. */
export interface ShootManager {
  /** Ends the wait for the shot of a laser or a lightning. */
  cancelWaitForShoot?(): void;
  unlockShootByBonus(): void;
}

export interface UIManager {
  hidePlayerBySeat?(seat: number): void;
  /** Game 38001. */
  hideCreditExchangeUI?(): void;
  hideCashOutUI?(): void;
}

/** Game 38002: coins that fly to a seat. */
export interface Coin {
  fishid?: number;
  position: Point;
  seat: number;
  /** Whether they are the player's own. */
  isCustom: boolean;
  /** The fish's. */
  type: number;
  fishRate: number;
  score: number;
}

export interface CoinManager {
  showPlayerGetCoin(coin: Coin, ...rest: unknown[]): unknown;
}

/** A fish of a formation, and where it swims. Times are in seconds. */
export interface FormationRow {
  readonly fishid: number;
  readonly NodeData: readonly (Point & { readonly time: number })[];
}

/** By the formation's number. */
export type FormationTable = Readonly<Record<number, { readonly Formation: readonly FormationRow[] } | undefined>>;

export interface GameModel {
  customSeatID?: number;
  isAutoExchange?: boolean;
  addPureCreditByseat?(seat: number, delta: number): void;
  setPureCreditByseat?(seat: number, credit: number): void;
  clearPureCreditBySeat?(seat: number): void;
  clearAllPureCredit?(): void;
  getPlayerData?(seat: number): { readonly state: number; readonly playerId: unknown } | undefined;
  setPlayerBonusType?(seat: number, kind: number): void;
  setExchangeLock?(locked: boolean): void;
}

/** What the game knows of its player. */
export interface PlayerInfo {
  account: string;
  id: number;
  userTag: string;
  /** Game 38002: the coins in the player's bank. */
  balance?: number;
  credit: number;
  hadMission: boolean;
  isAutoExchange: boolean;
  isTransferAll: boolean;
  ratio: string;
  ratioValue: number;
  currentRoomIndex: number;
  ratiosArr: string[];
  customSeatID?: number;
  customCannonLV?: number;
  isFlip?: boolean;
  items?: unknown[];
}

export interface PlayerInfoUI {
  updatePureCreditBySeat(seat: number): void;
  playSeatBonusAnimationOn?(seat: number, code: number): void;
  playSeatBonusAnimationOff?(...parameters: unknown[]): void;
  readonly fishTreasure?: {
    setTreasureActive(shown: boolean): void;
    setTotalNum(total: number): void;
    setTreasureBarTimes(times: number): void;
  };
}

/** Shows free shots, tips and the backpack, in 38001 and 38002. */
export interface AchievementPanel extends EngineComponent {
  platformRequestCheck: () => unknown;
  setFreeShotLB(count: number): void;
  setTipMsg(text: string): void;
  activeTip(): void;
  activeBagBtn(): void;
  hideBagBtn(): void;
  hideTaskBtn(): void;
  readonly backpack?: { readonly node: EngineNode; updateBackpack(): void };
  updateSubFreeShotLB?: () => void;
  updatePlusFreeShotLB?: () => void;
  reCycleLightCycleNode?(seat: number): void;
}

type Handler = (message: Message, full?: boolean) => void;

/** The component that is the game. Its handlers take the messages of the game's own server. */
export interface GameMain extends EngineComponent {
  _onEnterRoom: Handler;
  _onGetWeaponScore: Handler;
  _onGetFishSetting: Handler;
  _onUpdateSeat: Handler;
  _onGetFish: Handler;
  _onGetFishComing: Handler;
  _onGetBulletCanFire: Handler;
  _onSpin: Handler;
  _onGetBackPoint: Handler;
  _onGetSwitchWeapon: Handler;
  _onGetBonusGame: Handler;
  _onGetEndGame: Handler;
  _onGetBombSpin: Handler;
  _onGetLuckyBonus: Handler;
  _onGetItemUse?: Handler;
  _onGetBossComing?: Handler;
  _onSpin2?: Handler;
  _onLeaveRoom?: Handler;
  _onGetAchievement?: Handler;
  onHitedFish?: (message: Message) => unknown;
  onHitBonusGame(weapon: number, hit: Message, seat: Message, own: boolean): void;
  sendMessage?: (route: number | string, payload?: Message) => unknown;
  /** Game 14003: its lobby. */
  onEnterGame?(): void;
  readonly fishGameLobby?: { playShowAnim(): void; onEnterRoom(): void };
  readonly playerInfoUI: PlayerInfoUI;
  readonly cannonUI?: { setCannonBtnEnabled(enabled: boolean): void };
  readonly settingUI?: { setExchangeBtnEnable(enabled: boolean): void };
  readonly pcSettingUIManager?: { setExchangeBtnEnable(enabled: boolean): void };
  achievementMsg?: AchievementPanel;
  readonly achievementNodeOut?: EngineNode;
  isEnterRoom?: boolean;
  inBonusGameType?: number;
  customBonusGameType?: number;
  luckyBonusShootTotal?: number;
  luckyBonusShootCnt?: number;
  isBossComing?: boolean;
  /** Game 38002: the music of a wave of fish. */
  getRandomFishComingBGM?(): unknown;
  hideBgMask?(): void;
  readonly lobbyUI?: { readonly node?: EngineNode };
  readonly exchangeUI?: ExchangePanel;
  isSendExchange?: boolean;
  isFastExchangeFlag?: boolean;
  setIsnotEnoughtFalse?(): void;
  readonly redEnvelopeUI?: RedEnvelopeUI;
  readonly weaponMenuUI?: { hideMenu(): void };
  /** Free bullets are counted down by seat. */
  readonly freeBulletloadingBar?: readonly ({ readonly active: boolean } | undefined)[];
  cancelFreeBulletBarWait?(seat: number): void;
  /** How long they last, and since when by the page's clock. */
  readonly CD_TIME?: Record<number, number>;
  readonly startTime?: Record<number, number>;
  readonly loadingBarWidth?: number;
  setFreeBulletBarWidth?(width: number, seat: number): void;
  getTouchFireBullet?(): void;
  /** Ends automatic fire, and that at a finger which is still down. */
  stopFire?(): void;
}
