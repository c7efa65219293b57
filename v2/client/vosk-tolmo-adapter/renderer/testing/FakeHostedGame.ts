/*
 * Builds a fake game whose managers are entered in a module registry under the names that the
 * given source uses. Messages to main either change the fake state, such as fish, bullets, credits
 * and free shots, or are just written to told. Timers don't run by themselves: their callbacks
 * wait in a list until a test calls them. A formation therefore appears only after its title's
 * callback has been run.
 */
import { virtual, type ModuleRegistry } from '../../../vosk-page/modules';
import { SPECS, type TolmoGame } from '../../games';
import type { Coin, FishOption, GameMain, Message } from '../../hosted/game';
import { FakeBulletManager } from './FakeBulletManager';
import { FakeFishManager } from './FakeFishManager';
import { fakeNode } from './fake-node';

class FakeOption {}

const optionOf = (fields: Partial<FishOption>) => Object.assign(new FakeOption(), fields) as FishOption;

/** The first formation has a large fish in front and two small ones. */
const FORMATIONS = {
  0: {
    Formation: [20, 1, 1].map((fishid) => ({
      fishid,
      NodeData: [0, 1].map((time) => ({ x: time * 100, y: 0, time })),
    })),
  },
};

/**
 * A hosted game that the renderer can drive. It makes fish and bullets of what it is told, counts credit along as the real
 * ones do, and writes down everything else.
 */
export class FakeHostedGame {
  readonly registry: ModuleRegistry = new Map();
  readonly bullets = new FakeBulletManager();
  /**
   * Each row is the handler's name followed by the arguments it was called with.
   */
  readonly told: (readonly unknown[])[] = [];
  /** What the seats show. */
  readonly credits = new Map<number, number>();
  readonly coins: Coin[] = [];
  freeShots = 10;
  readonly info = {} as Record<string, unknown>;
  readonly model = {
    setPureCreditByseat: (seat: number, credit: number) => void this.credits.set(seat, credit),
    // A seat without an entry counts from 0, and nothing keeps the sum from going below it.
    addPureCreditByseat: (seat: number, delta: number) =>
      void this.credits.set(seat, (this.credits.get(seat) ?? 0) + delta),
    clearPureCreditBySeat: (seat: number) => void this.credits.delete(seat),
    clearAllPureCredit: () => this.credits.clear(),
  };
  readonly coinManager = { showPlayerGetCoin: (coin: Coin) => void this.coins.push(coin) };
  /**
   * The delay is dropped. The list is declared below, which works because it is read only when a
   * timeout is set.
   */
  readonly timer = { setTimeout: (callback: () => void) => void this.timeouts.push(callback) };
  readonly timeouts: (() => void)[] = [];
  /**
   * Has to come after timer, since fields are set in the order of their declaration.
   */
  readonly fishManager = new FakeFishManager(this.timer);
  readonly main: GameMain;
  /** By fish type, how the game presents it. */
  private kinds: readonly number[] = [];

  constructor(readonly sourceId: TolmoGame) {
    const { prefix, model } = SPECS[sourceId];
    const isFirst = sourceId === 14003;
    // Needs note, which is a field declared further down. All fields are set before the
    // constructor's body runs, so it is there by now.
    this.main = this.createMain();
    const single = (instance: object) => ({ getInstance: () => instance });
    const shooter = { cancelWaitForShoot: this.note('cancelWaitForShoot'), unlockShootByBonus: this.note('unlock') };
    const ui = { hidePlayerBySeat: this.note('hide'), hideCreditExchangeUI() {}, hideCashOutUI() {} };
    const path = { getPath: (id: number) => ({ id, allTime: 1000 }) };
    this.define(model, this.model);
    this.define(`${prefix}FishManager`, single(this.fishManager));
    this.define(`${prefix}BulletManager`, single(this.bullets));
    this.define(`${prefix}CoinManager`, single(this.coinManager));
    this.define(`${prefix}TimerManager`, single(this.timer));
    this.define(`${prefix}ShootManager`, single(shooter));
    this.define(`${prefix}AutoShootManager`, single({ cancelFishLockAndAutoByID: this.note('unlockFish') }));
    this.define(`${prefix}UIManager`, single(ui));
    this.define(`${prefix}PathManager`, single(path));
    this.define(`${prefix}FishPath`, class {});
    this.define(`${prefix}FishFormation`, FORMATIONS);
    this.define(isFirst ? 'QVFishBase' : `${prefix}FishSetting`, { FishOptionData: FakeOption }, true);
    if (sourceId === 38002) this.define('WDSetting', { CoinEffectData: class {} }, true);
    this.registry.set('cc', { Vec2: FakePoint });
    if (isFirst) this.define('GameConfig', { userInfo: this.info });
    else this.define('FishGameInfo', this.info);
    this.define('GameEventDispatcher', { instance: { notify: this.note('notify') } });
    this.define('NetworkEvent', { GameEvent: { UPDATE_PLAYER_CREDIT: 'onUpdatePlayerCredit' } }, true);
    // Global to the whole test process: it stays after this game is done with, and each new game
    // sets it again.
    Object.assign(globalThis, { FB_FISH_FORMATION: FORMATIONS });
  }

  /** What the game was last told by a handler. */
  last(name: string): unknown {
    // Gives the first argument of the latest call, or undefined if the handler wasn't called.
    return this.told.findLast(([known]) => known === name)?.[1];
  }

  /**
   * Without isWhole the value becomes an export with the module's own name, so GameConfig holds {
   * GameConfig: { userInfo } }. With it, the value is the exports object itself.
   */
  private define(module: string, value: unknown, isWhole = false): void {
    this.registry.set(virtual(module), isWhole ? (value as Record<string, unknown>) : { [module]: value });
  }

  /**
   * Makes a handler that does nothing but write down its name and arguments.
   */
  private readonly note =
    (name: string) =>
    (...told: unknown[]): void =>
      void this.told.push([name, ...told]);

  private createMain(): GameMain {
    const handlers = [
      '_onEnterRoom _onGetWeaponScore _onUpdateSeat _onSpin _onGetBackPoint _onGetSwitchWeapon _onGetBonusGame',
      '_onGetEndGame _onGetBombSpin _onGetLuckyBonus _onGetItemUse _onGetBossComing _onSpin2 _onLeaveRoom',
      '_onGetAchievement onHitedFish onHitBonusGame unscheduleAllCallbacks',
    ];
    // Splits the lines above into single names and gives each a recording handler.
    const notes = handlers.flatMap((line) => line.split(' ')).map((name) => [name, this.note(name)]);
    return {
      ...Object.fromEntries(notes),
      node: fakeNode(),
      playerInfoUI: {
        updatePureCreditBySeat() {},
        playSeatBonusAnimationOff: this.note('bonusOff'),
        fishTreasure: {
          setTreasureActive: this.note('treasure'),
          setTotalNum: this.note('treasureTotal'),
          setTreasureBarTimes: this.note('treasureCount'),
        },
      },
      ...(this.sourceId !== 14003 && { achievementMsg: this.createPanel() }),
      // Must be told before any fish come, because the length of a fish's row is read from these
      // kinds.
      _onGetFishSetting: ({ t }: Message) => void (this.kinds = t as number[]),
      _onGetFish: ({ fs }: Message) => this.addFish(fs as unknown[]),
      _onGetFishComing: (message: Message) => this.addFormation(message),
      // A shot costs its seat one credit and takes one free shot off the panel, if there is one:
      // 14003 has none. The panel is looked up at each call, so a member replaced in the meantime
      // is the one that runs.
      _onGetBulletCanFire: ({ s: seat, id, w: level }: Message) => {
        this.bullets.fire(id as number, level as number);
        this.model.addPureCreditByseat(seat as number, -1);
        this.main.achievementMsg?.updateSubFreeShotLB?.();
      },
    } as unknown as GameMain;
  }

  /**
   * A count kept without limits: taking one off at 0 gives -1.
   */
  private createPanel() {
    return {
      setFreeShotLB: (count: number) => void (this.freeShots = count),
      updateSubFreeShotLB: () => void this.freeShots--,
      updatePlusFreeShotLB: () => void this.freeShots++,
      activeBagBtn() {},
      hideTaskBtn() {},
    };
  }

  /** The rows have no marks between them: how long one is depends on its fish. */
  private addFish(entries: readonly unknown[]): void {
    for (let at = 0; at < entries.length;) {
      // In a row of five, extra is already the next row's fish id. It may be used only where the
      // kind or the set says that the row has six.
      const [fishID, fishType, alreadyRunTime, pathId, , extra] = entries.slice(at) as number[];
      // Fish types count from 1, so type 1 has its kind at index 0.
      const kind = this.kinds[fishType! - 1]!;
      const isSet = this.sourceId === 38002 && fishType! >= 19 && fishType! <= 21;
      const more = { isGrowUp: kind === 6, ...(kind === 6 && { level: extra }), ...(isSet && { setFishID: extra }) };
      this.fishManager.addFish(optionOf({ fishID, fishType, alreadyRunTime, pathId, ...more }));
      // With kinds [1, 6], a fish of type 1 takes five fields and one of type 2 takes six. In a
      // list of both, the second row starts at 5 and the loop ends at 11. A wrong length here
      // would shift all later rows.
      at += isSet || kind >= 5 ? 6 : 5;
    }
  }

  /** They would swim from the start, once the title has gone. */
  private addFormation({ id, fs }: Message): void {
    // Ids are matched to the formation by place: for fs [11, 12, 13], fish 11 is the large one of
    // type 20.
    const rows = FORMATIONS[id as 0].Formation.map(({ fishid }, row) =>
      optionOf({ fishID: (fs as number[])[row], fishType: fishid, alreadyRunTime: 0, disableSpeed: true }),
    );
    // The options are made now, but the fish are added when the title's callback runs.
    this.fishManager.playFishComingWave(() => rows.forEach((row) => this.fishManager.addFish(row)));
  }
}

/**
 * The constructor above reads this class when a game is made, by which time the whole module has
 * run.
 */
class FakePoint {
  constructor(
    readonly x: number,
    readonly y: number,
  ) {}
}
