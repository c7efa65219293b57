import { displayBalance } from '../../../src/vosk/bridge';
import type { VoskBridgeInit, VoskMember } from '../../../src/vosk/records';
import { exported, instanceOf, type ModuleLoader, type ModuleRegistry } from '../../vosk-page/modules';
import type { PageMessage } from '../authority/PageRoom';
import type { HostedRequests } from '../authority/requests';
import { SPECS, type TolmoGame, type TolmoSpec } from '../games';
import type { GameMain, PlayerInfo } from '../hosted/game';

/** The room that the hosted game is started for. All its hooks share this. */
export class HookedRoom {
  readonly registry: ModuleRegistry = new Map();
  readonly game: TolmoGame;
  readonly spec: TolmoSpec;
  /** The player, and the coins that he enters with. */
  readonly own: VoskMember;
  readonly credit: number;
  /** Whether amounts and headings come to the last digit from the authority. */
  readonly isExact: boolean;
  readonly hasExchange: boolean;
  /** Comes once the game has started. What the player does before leads to nothing. */
  controller: HostedRequests | undefined;
  /** The game's main component, once it has started. */
  main: GameMain | undefined;

  constructor(
    readonly loader: ModuleLoader,
    readonly init: VoskBridgeInit,
    readonly onMain: (main: GameMain, registry: ModuleRegistry) => void,
    readonly emit: (message: PageMessage) => void,
  ) {
    const { gameType, members, ownSeat, amountScale, wdExchange } = init;
    this.game = gameType as TolmoGame;
    this.spec = SPECS[this.game];
    this.own = members.find(({ seat }) => seat === ownSeat)!;
    this.credit = displayBalance(this.own.balance);
    this.isExact = amountScale === 10000;
    this.hasExchange = wdExchange != null;
  }

  /** Works before the game has started, too. */
  readonly leave = (): void => this.emit({ type: 'vosk.intent.leave' });

  /** The main component while the player can act in the room. */
  get playedMain(): GameMain | undefined {
    return this.controller && this.main?.isEnterRoom ? this.main : undefined;
  }

  /** The game's manager of that name, without the game's prefix. */
  manager<Type>(name: string): Type {
    return instanceOf(this.registry, this.spec.prefix + name);
  }

  get info(): PlayerInfo {
    return exported(this.registry, 'FishGameInfo');
  }

  fail(code: string, error: unknown): void {
    const { message = String(error), stack = '' } = error instanceof Error ? error : {};
    this.emit({ type: 'vosk.bridge.error', code, message, stack });
  }
}
