import { isRangeLevel } from '../../../../src/vosk/weapons';
import type { VoskBridgeInit } from '../../../../src/vosk/records';
import { fail } from '../../../../src/primitives';
import { Undos } from '../../../vosk-page/Undos';
import { ENGINE, exported, instanceOf, virtual, type ModuleRegistry } from '../../../vosk-page/modules';
import { SPECS, type TolmoGame } from '../../games';
import type { EngineNode, HostedEngine } from '../../../vosk-page/game-engine';
import type {
  AutoShootManager,
  BulletManager,
  CoinManager,
  FishManager,
  GameMain,
  GameModel,
  PathManager,
  PlayerInfo,
  ShootManager,
  TimerManager,
  UIManager,
} from '../../hosted/game';

/** The game's own managers, by their names without the game's prefix. */
interface Managers {
  AutoShootManager: AutoShootManager;
  BulletManager: BulletManager;
  CoinManager: CoinManager;
  FishManager: FishManager;
  PathManager: PathManager;
  ShootManager: ShootManager;
  TimerManager: TimerManager;
  UIManager: UIManager;
}

/** The room that is shown, and the hosted game that shows it. */
export class HostedRoom {
  readonly game: TolmoGame;
  readonly model: GameModel;
  readonly info: PlayerInfo;
  readonly fishManager: FishManager;
  /** Whether shots and amounts come to the last digit from the authority. */
  readonly isExact: boolean;
  readonly undos = new Undos();

  constructor(
    readonly init: VoskBridgeInit,
    readonly main: GameMain,
    private readonly registry: ModuleRegistry,
    /** Milliseconds of the page's calendar clock, by which the hosted games time their fish. */
    readonly now: () => number,
  ) {
    this.game = init.gameType as TolmoGame;
    this.isExact = init.amountScale === 10000;
    this.model = this.script(SPECS[this.game].model);
    this.info =
      this.game === 14003 ? this.script<{ userInfo: PlayerInfo }>('GameConfig').userInfo : this.script('FishGameInfo');
    this.fishManager = this.manager('FishManager');
  }

  hasScript(name: string): boolean {
    return this.registry.has(virtual(name));
  }

  /** What one of the game's scripts exports. */
  script<Type>(name: string, key?: string): Type {
    return exported(this.registry, name, key);
  }

  /** The same for a script whose name begins with the game's prefix. */
  ownScript<Type>(name: string): Type {
    return this.script(SPECS[this.game].prefix + name);
  }

  manager<Name extends keyof Managers>(name: Name): Managers[Name] {
    return instanceOf(this.registry, SPECS[this.game].prefix + name);
  }

  get engine(): HostedEngine {
    return this.registry.get(ENGINE) as unknown as HostedEngine;
  }

  readonly cloneNode = (node: EngineNode): EngineNode =>
    this.engine?.instantiate ? this.engine.instantiate(node) : fail('VOSK_ORIGINAL_NODE_FACTORY');

  isOwn(seat: number): boolean {
    return seat === this.init.ownSeat;
  }

  /** Whether shots of that weapon strike where they aim, without a bullet. */
  isRange(weaponLevel: number): boolean {
    return isRangeLevel(this.game, weaponLevel);
  }

  /** What a shot costs, in coins. */
  costOf(weaponLevel: number, code: string): number {
    return this.init.settings.weapons.find(({ level }) => level === weaponLevel)?.cost ?? fail(code);
  }
}
