/*
 * Follows one start of the game and writes its milestones to the page's log. `CheckPointMediator`
 * turns notifications into a checkpoint and a status, either straight from `MILESTONES` or through
 * handlers that add a bundle or a scene. `CheckPointReporter` drops repeats, adds what is known of
 * the player and the route, and hands the record to `LogStoreProxy`. Branch, currency and route
 * are kept between reports, so a record carries what was known when it was made. These listeners
 * have to hear a notification before those that act on it, or the log would show effects ahead of
 * their causes.
 */
import { BUNDLES, bundleName } from '../assets/bundles';
import { AssetsEvent, type BundleNews } from '../assets/events';
import { RootMediator, type EventMap } from '../framework/mvc';
import { GameServerEvent, ProtocolEvent } from '../protocol/events';
import { SceneEnum, SceneEvent, type SceneChange } from '../scene/events';
import { WebEvent } from './events';
import { LogStoreProxy } from './logs';
import type { UserInfoWebData } from './records';

/** The way from the start to the first shot, and what loads after it. */
export const CheckPointKeywordEnum = {
  GameBoot: 'fish_7011_game_boot',
  WebInit: 'fish_7011_web_init',
  BundlePreload: 'fish_7011_bundle_preload',
  BundleBatch0: 'fish_7011_bundle_batch0',
  GameServerConnection: 'fish_7011_gameserver_connection',
  GameServerLogin: 'fish_7011_gameserver_login',
  BundleBatch1: 'fish_7011_bundle_batch1',
  GameLogin: 'fish_7011_game_login',
  RoomLogin: 'fish_7011_room_login',
  BundleBatch2: 'fish_7011_bundle_batch2',
  GameReady: 'fish_7011_game_ready',
  LobbyFallback: 'fish_7011_lobby_fallback',
  SceneLobby: 'fish_7011_scene_lobby',
  SceneBattle: 'fish_7011_scene_battle',
  FirstFire: 'fish_7011_first_fire',
  BundleBonus1: 'fish_7011_bundle_bonus1',
  BundleBonus2: 'fish_7011_bundle_bonus2',
} as const;

export const CheckPointStatusEnum = {
  Start: 'start',
  Request: 'request',
  Done: 'done',
  Enter: 'enter',
  Fail: 'fail',
  Timeout: 'timeout',
  Lost: 'lost',
} as const;

/**
 * The route is `unknown` until the loading scene is left for the lobby or the battle, so earlier
 * records carry that.
 */
export const CheckPointRouteEnum = {
  Unknown: 'unknown',
  DirectBattle: 'direct_battle',
  LobbyFallback: 'lobby_fallback',
} as const;

/**
 * Taken from the values of the table, so a new entry there widens the type by itself.
 */
type CheckPoint = (typeof CheckPointKeywordEnum)[keyof typeof CheckPointKeywordEnum];
type Status = (typeof CheckPointStatusEnum)[keyof typeof CheckPointStatusEnum];
type Route = (typeof CheckPointRouteEnum)[keyof typeof CheckPointRouteEnum];

/** What else is known of a checkpoint. */
interface Details {
  readonly bundle?: string;
  readonly bundleUrl?: string;
  readonly resourceUrl?: string;
  readonly elapsedMs?: number;
  readonly errorCode?: string;
  readonly errorMessage?: string;
  readonly fallbackReason?: string;
}

const LONGEST_MESSAGE = 300;

/**
 * Takes what follows the last '@': 'name@one@two' gives 'two'. Without an '@' the result is
 * `undefined` rather than empty, which lets the callers fall back on what they have.
 */
const branchOf = (userId: string) => (userId.includes('@') ? userId.slice(userId.lastIndexOf('@') + 1) : undefined);

/** Reports how one start of the game goes: each checkpoint and status once. */
export class CheckPointReporter {
  static readonly LOG_TYPE = 'fish_7011_checkpoint';

  readonly bootAt = Date.now();
  /**
   * Fields are set in the order they are written, so `bootAt` has to stand above this one. The
   * random part tells apart two starts within the same millisecond.
   */
  readonly traceId = `${this.bootAt}-${Math.random().toString(36).slice(2, 10)}`;
  /**
   * Holds keys of checkpoint and status together, so one checkpoint can still report both
   * `request` and `done`.
   */
  private readonly sentKeys = new Set<string>();
  private sequence = 0;
  private route: Route = CheckPointRouteEnum.Unknown;
  private currency = '';
  private branch = '';

  constructor(private readonly write: (logType: string, record: object) => void) {}

  report(checkPoint: CheckPoint, status: Status, extra: Details = {}): void {
    const key = `${checkPoint}:${status}`;
    // Some notifications come again and again: `ON_SET_CS_FIRE_DONE` stands for `FirstFire`, and
    // this check is what leaves later shots out.
    if (this.sentKeys.has(key)) return;
    const { traceId, route, currency, branch } = this;
    // The default applies to `undefined` alone, so a given 0 stays 0 instead of becoming the time
    // since the start.
    const { elapsedMs = Date.now() - this.bootAt, bundle, bundleUrl, resourceUrl } = extra;
    const { errorCode, errorMessage, fallbackReason } = extra;
    // Read in this order.
    const record = {
      checkPoint,
      status,
      traceId,
      sequence: ++this.sequence,
      elapsedMs,
      bundle,
      bundleUrl,
      resourceUrl,
      route,
      currency,
      branch,
      errorCode,
      errorMessage: errorMessage?.slice(0, LONGEST_MESSAGE) || undefined,
      fallbackReason,
    };
    // Reports are made while a notification is being handled, so a log that fails ends in a
    // warning here and doesn't disturb the caller.
    try {
      this.write(CheckPointReporter.LOG_TYPE, record);
      // Marked after the write: a throw skips this line, and the same checkpoint and status can be
      // tried again. The sequence number isn't taken back, so a gap in the numbers shows a record
      // that didn't get through.
      this.sentKeys.add(key);
    } catch (error) {
      console.warn('[CheckPointReporter] unable to report checkpoint', checkPoint, status, error);
    }
  }

  /**
   * An id without '@' keeps the earlier branch, and an empty currency keeps the earlier currency.
   */
  setUserContext(userId: string, currency: string): void {
    this.branch = branchOf(userId) ?? this.branch;
    this.currency = currency || this.currency;
  }

  setBranch(userId: string): void {
    this.branch ||= branchOf(userId) ?? '';
  }

  setRoute(route: Route): void {
    this.route = route;
  }
}

const { Start, Request, Done, Enter, Fail, Lost } = CheckPointStatusEnum;
const Point = CheckPointKeywordEnum;

/** What each notification says of the start. */
const MILESTONES: Readonly<Record<string, readonly [CheckPoint, Status]>> = {
  [WebEvent.ON_INIT_DONE]: [Point.WebInit, Done],
  [GameServerEvent.ON_CS_CONNECTION_DONE]: [Point.GameServerConnection, Request],
  [GameServerEvent.ON_SC_CONNECTION_DONE]: [Point.GameServerConnection, Done],
  [GameServerEvent.ON_SC_CONNECTION_FAIL]: [Point.GameServerConnection, Fail],
  [GameServerEvent.ON_SC_CONNECTION_LOST]: [Point.GameServerConnection, Lost],
  [GameServerEvent.ON_CS_LOGIN_DONE]: [Point.GameServerLogin, Request],
  [GameServerEvent.ON_SC_LOGIN_DONE]: [Point.GameServerLogin, Done],
  [GameServerEvent.ON_SC_LOGIN_FAIL]: [Point.GameServerLogin, Fail],
  [ProtocolEvent.ON_SET_CS_GAME_LOGIN_DONE]: [Point.GameLogin, Request],
  [ProtocolEvent.ON_SET_SC_GAME_LOGIN_DONE]: [Point.GameLogin, Done],
  [ProtocolEvent.ON_SET_CS_QUICK_ROOM_LOGIN_DONE]: [Point.RoomLogin, Request],
  [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: [Point.RoomLogin, Done],
  [ProtocolEvent.ON_SET_SC_QUICK_ROOM_LOGIN_FAIL_DONE]: [Point.RoomLogin, Fail],
  [ProtocolEvent.ON_SET_CS_FIRE_DONE]: [Point.FirstFire, Done],
};

/** By the bundle's own name. */
const checkPointByBundle: Readonly<Record<string, CheckPoint>> = Object.fromEntries(
  Object.entries(Point).flatMap(([name, point]) =>
    name.startsWith('Bundle') ? [[name.slice('Bundle'.length).toLowerCase(), point]] : [],
  ),
);

export class CheckPointMediator extends RootMediator {
  static override readonly NAME = 'CheckPointMediator';

  /**
   * The log's proxy is fetched at each report, so it needn't exist yet when this mediator is made.
   */
  readonly reporter = new CheckPointReporter((type, record) => LogStoreProxy.getInstance().k(type, record));

  override registerNotification(): EventMap {
    const { reporter } = this;
    // Makes the handler for one status. The keys of `checkPointByBundle` are lower case and lack
    // the prefix, so `BundleBatch1` is found under 'batch1'. A bundle without such a key isn't
    // reported.
    const bundle = (status: Status) => (news: BundleNews & { readonly url?: string; readonly data?: string }) => {
      const name = bundleName(news.type);
      const point = checkPointByBundle[name];
      const { type: bundleUrl, url: resourceUrl, data: errorMessage } = news;
      if (point) reporter.report(point, status, { bundle: name, bundleUrl, resourceUrl, errorMessage });
    };
    return {
      ...Object.fromEntries(
        Object.entries(MILESTONES).map(([event, [point, status]]) => [event, () => reporter.report(point, status)]),
      ),
      // Its answers come first, and carry what all reports say.
      [WebEvent.ON_GET_USER_INFO_DONE]: ({ uid, currency }: UserInfoWebData) => reporter.setUserContext(uid, currency),
      [WebEvent.ON_GET_VERSION_DONE]: () => reporter.report(Point.GameBoot, Start),
      OnLoadDirStartCommand: bundle(Start),
      ...Object.fromEntries(BUNDLES.map(({ done }) => [done, bundle(Done)])),
      [AssetsEvent.ON_LOAD_ERROR]: bundle(Fail),
      [SceneEvent.ON_CHANGE_DONE]: (change: SceneChange) => this.enterScene(change),
    };
  }

  private enterScene([left, entered]: SceneChange): void {
    const { reporter } = this;
    if (entered !== SceneEnum.Lobby && entered !== SceneEnum.Battle) return;
    const isBattle = entered === SceneEnum.Battle;
    // Only leaving the loading scene decides the route: a later move from the lobby to the battle
    // keeps `lobby_fallback`. It is set before the reports below, so that they carry it already.
    if (left === SceneEnum.Loading) {
      reporter.setRoute(isBattle ? CheckPointRouteEnum.DirectBattle : CheckPointRouteEnum.LobbyFallback);
      if (!isBattle) reporter.report(Point.LobbyFallback, Enter, { fallbackReason: 'several rooms' });
    }
    // Asked for at each entry to the lobby or the battle; the reporter lets it through once.
    reporter.report(Point.GameReady, Done);
    reporter.report(isBattle ? Point.SceneBattle : Point.SceneLobby, Enter);
  }
}
