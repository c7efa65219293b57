/*
 * Puts together a game that the renderer can drive without the engine: model, main and module
 * registry, over the fake fish and bullets. Messages come in through the model's serverResBack and
 * go to take, which notes the opcode and then changes seats, credits, fish and bullets
 * accordingly. Calls that would only show or sound something are kept in lists for the tests to
 * read. Members sit on plain objects so that a driver can replace them, and frame calls them by
 * name so that the replacements run.
 */
import { vi } from 'vitest';
import type { Fields } from '../../../../src/primitives';
import { ENGINE, virtual, type ModuleRegistry } from '../../../vosk-page/modules';
import type { EffectView, ShownAnimation } from '../../hosted/effects';
import type { FishId, HostedFish } from '../../hosted/fish';
import type { GameSetting, PelkoMain, PelkoModel, ServerResult } from '../../hosted/game';
import type { GameLogic } from '../../hosted/logic';
import { fakeExchangePanel } from './fake-exchange-panel';
import { FakeBulletSystem } from './FakeBulletSystem';
import { FakeFishView } from './FakeFishView';
import { SpaceNode } from './SpaceNode';

/**
 * The values are the keys that getViewUserData is called with. The effects below act on 'get' and
 * 'remove', and answer undefined to the others.
 */
const DEFINITIONS = {
  GameViewMediatorUser: { FishView: 'fish' },
  GameViewMediatorUserDataKey: {
    Fish_getFishById: 'get',
    Fish_hitFishAniComplete: 'flashed',
    Fish_removeSinglePathUnitByFishId: 'unpath',
    Fish_removeFishById: 'remove',
  },
};

/** As much of hosted game 38003 as the page plays. It takes its server's messages as the game does. */
export class FakePelkoGame {
  readonly fish = new FakeFishView();
  readonly bullets: FakeBulletSystem;
  /** Who sits at the table, and what each has. */
  readonly players = new Map<number, number>();
  /**
   * Set by each message that carries a credit. It isn't cleared with the seats, so a player who
   * has left keeps his last entry here.
   */
  readonly credits = new Map<number, number>();
  /** What the pointer was last told to have. */
  clickCredit = Number.NaN;
  /** Fish whose capture was shown, and where. */
  readonly caught: { id: FishId; x: number; y: number }[] = [];
  readonly animations: ShownAnimation[] = [];
  readonly effects: { command: number; other: object }[] = [];
  readonly sent: [route: string, data: Fields][] = [];
  readonly sounds: string[] = [];
  /**
   * Opcodes in the order they reached the game. A message that was held back on the way leaves no
   * trace here.
   */
  readonly messages: number[] = [];
  readonly setting: GameSetting = { UserID: 0, Credit: 0, Balance: 0 };
  readonly mask = new SpaceNode('mask');
  readonly exchange = fakeExchangePanel();
  readonly model: PelkoModel;
  readonly main: PelkoMain;
  readonly registry: ModuleRegistry;

  constructor(readonly ownSeat = 0) {
    // Bullets and model come first, since main holds both. The registry hands out the setting,
    // mask and exchange panel, which the field initialisers have made by then.
    this.bullets = new FakeBulletSystem(ownSeat);
    this.model = this.makeModel();
    this.main = {
      node: new SpaceNode('main'),
      _model: this.model,
      _fishSystem: this.fish,
      _bulletSystem: this.bullets,
      _guiSystem: {
        _creditExchange: this.exchange,
        _firstOpen: false,
        _openExchangePanel: true,
        _cannonGuiCenter: {
          rotationCannon: vi.fn(),
          // Points are the stage's.
          getCannonPosition: () => ({ p: { x: 960, y: 540 }, r: { x: 960, y: 640 } }),
          changeBulletStyle: vi.fn(),
        },
        init() {},
        getPlayerTextDigitsInfoData: () => ({ 0: { x: 5, y: 6 }, 1: { x: 7, y: 8 } }),
        removeMessages: vi.fn(),
      },
      _gameLogic: this.makeLogic(),
      _aniEffectViewSystem: this.makeEffects(),
      setLocalDebugMode() {},
      unscheduleAllCallbacks: vi.fn(),
    };
    this.registry = this.makeRegistry();
  }

  private makeModel(): PelkoModel {
    // A new record at each call, so the props and the other players' runs don't share their
    // counts.
    const run = () => ({ time: 0, timeCount: 0, isRunning: false, isFinish: true });
    return {
      _props: { 1: { count: 0 }, 2: { count: 0 }, 3: { count: 0 } },
      _propRunData: { 1: run(), 2: run(), 3: run() },
      _otherPlayerUseProp: [],
      _playerTableId: this.ownSeat,
      // An arrow function, so take runs on this game even when a wrapper calls it with the model
      // as its receiver.
      serverResBack: (result: ServerResult) => this.take(result),
      setRoomCredit: vi.fn(),
      // Counts nothing and reports nothing running. Whatever time passes for a prop comes from a
      // replacement.
      playerUsePropTimer: () => false,
      usePropByTime: vi.fn(),
      otherUseCrazyPropByTime(seat: number) {
        // Here the receiver is the model, so it must be called as the model's method. The run
        // starts at zero and not running, for the caller to fill in.
        (this as unknown as PelkoModel)._otherPlayerUseProp.push({ table: seat, ...run() });
      },
      sendServer: (route: string, data: Fields) => this.sent.push([route, data]),
    } as unknown as PelkoModel;
  }

  private makeLogic(): GameLogic {
    return {
      _mouseContainerNode: new SpaceNode('mouse', { x: 960, y: 500 }),
      _arySpFishType: [21],
      _autoShootStatus: false,
      _viewModel: { _playerTableId: this.ownSeat },
      _mouseBehavior: {
        // Keeps only the last value. Before the first call clickCredit is NaN, which equals no
        // credit, not even 0.
        setCreditToClickArea: (credit) => void (this.clickCredit = credit),
        blockALL() {},
        unBlockALL() {},
        resetClickStatus: vi.fn(),
        reStartAutoShoot: vi.fn(),
        _autoShoot: false,
        _strMouse2dAction: 'down',
        _flagLongpress: true,
        _leaveClick: false,
      },
      checkFishDataInBaundary: ({ fishMesh }) => ({ pos: fishMesh.position }),
      processModelData: vi.fn(() => 'processed'),
    };
  }

  private makeEffects(): EffectView {
    // Taken out here because hitFish is called with the effect view as its receiver, not with the
    // game.
    const { fish, caught } = this;
    return {
      _afterAniDataMap: new Map(),
      _gameMediator: {
        getViewUserData(_user, key, subject) {
          if (key === 'get') return fish.getFishById(subject as FishId);
          if (key === 'remove') fish.removeFishById(subject as FishId);
          return undefined;
        },
      },
      executeAnimation: (animation) => void this.animations.push(animation),
      hitFish(event) {
        // Handles each fish of the kill list in turn. It must still be listed when its turn comes,
        // since its id and place are read from it.
        for (const { fid } of (event as { hf: { kf: { fid: FishId }[] } }).hf.kf) {
          // Asked through the mediator as it is at the moment of the call, so one that was
          // replaced or wrapped takes part.
          const target = this._gameMediator!.getViewUserData('fish', 'get', fid) as HostedFish;
          // The place is that of the flock unit, not of the mesh, and is noted before the fish is
          // removed.
          caught.push({ id: target.id, ...target.fishFlockUnit.position });
          this._gameMediator!.getViewUserData('fish', 'remove', fid);
        }
      },
      _aniEffect: {
        executeAnimation: (effect) => void this.effects.push(effect),
        getCommand: () => ({ _moneyEffect: { _positionInfo: { 0: { x: 1, y: 1 }, 1: { x: 2, y: 2 } } } }),
      },
    };
  }

  private makeRegistry(): ModuleRegistry {
    const sounds = { play: (key: string) => this.sounds.push(key) };
    class Fish1ConnectStrategy {
      /**
       * Gives the message the shape that take expects, with a copy of the payload as sendObject.
       */
      strategyConnectDataFromHarbour(type: string, payload: object) {
        return { type, sendObject: { ...payload } };
      }
    }
    const modules: Record<string, Record<string, unknown>> = {
      Fish1ConnectStrategy: { Fish1ConnectStrategy },
      TolmoGameSetting: { TolmoGameSetting: this.setting },
      GuisSystemView: { default: { BGMask: this.mask } },
      SoundsManager: { SoundsManager: { getInstance: () => sounds } },
      GameUtils: {
        GameUtils: { conver3dposTo2dpos: (_: unknown, _ui: string, _main: string, { x, y }: never) => ({ x, y }) },
      },
      FishGameLogicDefinitions: DEFINITIONS,
      AniEffectDefinitions: {
        AniEffectTypeMap: { ANI_showPayoffMoneyAndDigits: 3 },
        AniEffectID: { ANI_Money: 1, ANI_JumpDigits: 2 },
      },
    };
    // The modules are registered under the ids that virtual makes of their names. The engine has a
    // key of its own and comes from the exchange panel, so both work with the same one.
    return new Map([
      ...Object.entries(modules).map(([name, exports]) => [virtual(name), exports] as const),
      [ENGINE, this.exchange.engine as unknown as Record<string, unknown>] as const,
    ]);
  }

  /** What the game makes of its server's messages. */
  private take({ type, sendObject }: ServerResult): void {
    const message = sendObject as Fields;
    const { s, p, id, ids, fs, f, si, l } = message;
    // The type may arrive as text, such as '9', while the opcodes below are compared as numbers.
    const opcode = Number(type);
    this.messages.push(opcode);
    // The payload is an object of rows. Their keys don't matter, as each row names its seat in s.
    if (opcode === 5) this.seat(Object.values(message) as Fields[]);
    // Only the list of players changes. The seat's credit and its entry in the model's
    // _aryRoomInfo stay.
    if (opcode === 10) this.players.delete(s as number);
    // All four tell what the seat has afterwards, not what it won or paid, so the value replaces
    // the old one.
    if ([9, 14, 15, 16].includes(opcode)) this.earn(s as number, p as number);
    if (opcode === 12) for (const row of fs as Fields[]) this.fish.add(row);
    // The fish is optional in this message, and without one nothing is added.
    if (opcode === 19 && f) this.fish.add(f as Fields);
    if (opcode === 14) {
      const { a, f: isFree, c } = si as Fields;
      const info = { actionId: a, isFree, isCrazy: c as boolean };
      // Called on the bullets by name, so a launch goes through whatever has taken the place of
      // beforeaddBullets.
      this.bullets.beforeaddBullets({ sn: id as FishId, siteIndex: s, info, lockTarget: l });
    }
    // A hit names its one bullet in id. Other messages may list several in ids, and without that
    // list nothing is removed.
    for (const shot of opcode === 16 ? [id] : ((ids ?? []) as unknown[]))
      this.bullets.removeSingleBullet(shot as FishId);
    // Comes after the bullet is gone. For opcode 16 the message must have hf, and the capture is
    // shown only if its d is set.
    if (opcode === 16 && (message.hf as Fields).d) this.main._aniEffectViewSystem.hitFish!(message);
  }

  private seat(rows: readonly Fields[]): void {
    // The rows replace the whole table: who isn't among them no longer sits there.
    this.players.clear();
    // A row with player 0 is an empty seat, so it enters neither the players nor the room info.
    const taken = rows.filter(({ p }) => p !== 0);
    for (const { s, p } of taken) this.players.set(s as number, p as number);
    // Keyed by seat with the player's id as userID, which is what ClickCredit compares before it
    // believes the model's credit.
    Object.assign(this.model, { _aryRoomInfo: Object.fromEntries(taken.map(({ s, p }) => [s, { userID: p }])) });
  }

  private earn(seat: number, credit: number): void {
    this.credits.set(seat, credit);
    // The model has room for one credit, that of its own player. Other seats are kept in credits
    // alone.
    if (seat === this.ownSeat) Object.assign(this.model, { _credit: credit });
  }

  /** One frame of the game. */
  frame(seconds = 1 / 60): void {
    // Fish that were marked dead since the last frame go before the others move.
    this.fish.updateFish();
    this.fish.renderFish(seconds);
    this.bullets.updateAction();
    // After the movement, so a bullet that reaches its end in this frame is gone when the frame is
    // over.
    this.bullets.removeBullets();
    this.model.playerUsePropTimer!(seconds);
  }
}
