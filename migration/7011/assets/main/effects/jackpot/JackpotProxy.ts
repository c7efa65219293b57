/*
 * Keeps the jackpot pools and decides whether their board may be seen. The mediator turns
 * notifications into calls: the page's data and the login settle whether jackpots are supported,
 * and the login and later broadcasts bring the values. The proxy stores them, hands them to the
 * layer and tells its listeners. The record of a bonus game has to arrive before that game is
 * shown, because the bet and the frozen values come from it.
 */
import { whileInBattle } from '../../battle/BattleProxy';
import { LayeredProxy } from '../../battle/LayeredProxy';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import type { GameDataWebData } from '../../host/records';
import { ProtocolEvent } from '../../protocol/events';
import type { JackpotPoolProtocolData, SCRoomLoginProtocolData } from '../../protocol/messages';
import type { JackpotValues } from '../../protocol/requests';
import { tables } from '../../tables/TableProxy';
import { BonusEvent } from '../events';
import { inCredits, POOLS, type JackpotBonusData, type Pool } from './amounts';
import { JackpotEvent } from './events';

export interface IJackpotLayer {
  setPools(values: JackpotValues): void;
  setShown(isShown: boolean): void;
  /** For a prize board. */
  makeRoom(isBoardOpen: boolean): void;
  /** In credits. */
  onBonusShow(betCent: number, values: JackpotValues): void;
  onBonusHide(): void;
}

export interface IJackpotSupportListener {
  onJackpotSupportResolved(isSupported: boolean): void;
}
export interface IJackpotGrandValueListener {
  onGrandValueChanged(value: number): void;
}
interface DebugLayer {
  setJackpotDebug(isOn: boolean): void;
}

/** What the three jackpots hold. */
export class JackpotProxy extends LayeredProxy<IJackpotLayer> {
  static override readonly NAME = 'JackpotProxy';

  private pools: Record<Pool, number> | undefined;
  /**
   * Undefined until the login has settled it. Listeners that register earlier are told then, and
   * the board stays hidden meanwhile.
   */
  private isSupported: boolean | undefined;
  private isWanted: boolean | undefined;
  private bonus: JackpotBonusData | undefined;
  private debugLayer: DebugLayer | undefined;
  private isDebug = false;
  private readonly supportListeners = new Set<IJackpotSupportListener>();
  private readonly grandListeners = new Set<IJackpotGrandValueListener>();

  /** Thousandths of a credit. Before the server has told of them they are what they begin with. */
  getJackpotValuesForProtocol(): JackpotValues {
    if (this.pools) return this.pools;
    const [row] = tables().jackpotTableDataArray;
    return { grand: row?.grand_Default ?? 0, major: row?.major_Default ?? 0, mini: row?.mini_Default ?? 0 };
  }

  // ── From the server and the page ───────────────────────────────────────────────────────────────────────────────────

  setWebData({ isShowJackpot }: GameDataWebData): void {
    // Counts for the logins that follow. It neither changes the present answer nor tells the
    // listeners.
    this.isWanted = isShowJackpot;
  }

  onRoomLogin({ jpPools }: SCRoomLoginProtocolData): void {
    // Only an explicit false from the page refuses: with nothing said and one pool sent, jackpots
    // are supported; with false, or with no pools, they are not.
    this.isSupported = this.isWanted !== false && jpPools.length > 0;
    // Before the support listeners are told, so that one that asks for the values at once gets
    // those of this login.
    this.setPools(jpPools);
    for (const listener of this.supportListeners) listener.onJackpotSupportResolved(this.isSupported);
  }

  setPools(pools: readonly JackpotPoolProtocolData[]): void {
    const told = pools.flatMap(({ poolType, poolAmount }) => {
      // Names are compared in lower case, so "GRAND" finds `grand`. Types that are not in `POOLS`
      // are dropped, and if nothing is left the stored values stay as they are.
      const pool = POOLS.find((name) => name === String(poolType).toLowerCase());
      return pool ? [[pool, poolAmount] as const] : [];
    });
    if (told.length === 0) return;
    // Pools that the message leaves out keep their former values, or their defaults if none were
    // told: a message with `grand` alone leaves `major` and `mini` alone.
    this.pools = { ...this.getJackpotValuesForProtocol(), ...Object.fromEntries(told) };
    // Without an activity only the store changes. `begin` hands the layer the values later.
    if (this.activity) this.layer?.setPools(this.pools);
    for (const listener of this.grandListeners) listener.onGrandValueChanged(this.pools.grand);
  }

  protected override begin(): void {
    this.layer?.setShown(this.isSupported === true);
    this.layer?.setPools(this.getJackpotValuesForProtocol());
  }

  protected override end(): void {
    // Otherwise a bonus game of the next battle could be shown with the bet and values of this
    // one.
    this.bonus = undefined;
  }

  // ── The bowls' games ───────────────────────────────────────────────────────────────────────────────────────────────

  onBonusSyncData(bonus: JackpotBonusData): void {
    this.bonus = bonus;
  }

  makeRoom(isBoardOpen: boolean): void {
    this.layer?.makeRoom(isBoardOpen);
  }

  onBonusShow(): void {
    // Room is made even if no record of the game has come. The plate and the frozen values need
    // that record and are left out without it.
    this.makeRoom(true);
    if (!this.bonus) return;
    this.setBoardShown(true);
    this.layer?.onBonusShow(this.bonus.betCent, inCredits(this.bonus));
  }

  /**
   * The record is kept: a later `onBonusShow` uses it again unless a new one has replaced it or
   * the battle has ended.
   */
  onBonusHide(): void {
    this.makeRoom(false);
    this.layer?.onBonusHide();
  }

  setBoardShown(isShown: boolean): void {
    // Hiding goes through in any case, showing only once jackpots are known to be supported.
    this.layer?.setShown(isShown && this.isSupported === true);
  }

  // ── Who wants to know ──────────────────────────────────────────────────────────────────────────────────────────────

  registerJackpotSupportListener(listener: IJackpotSupportListener): void {
    this.supportListeners.add(listener);
    // Whoever comes after the login gets the answer at once. Later logins tell all registered
    // listeners again.
    if (this.isSupported !== undefined) listener.onJackpotSupportResolved(this.isSupported);
  }

  unregisterJackpotSupportListener(listener: IJackpotSupportListener): void {
    this.supportListeners.delete(listener);
  }

  registerJackpotGrandListener(listener: IJackpotGrandValueListener): void {
    this.grandListeners.add(listener);
    // The first call comes during registration, possibly with the table's default, so the listener
    // must be ready before it registers.
    listener.onGrandValueChanged(this.getJackpotValuesForProtocol().grand);
  }

  unregisterJackpotGrandListener(listener: IJackpotGrandValueListener): void {
    this.grandListeners.delete(listener);
  }

  setDebug(layer: DebugLayer): void {
    this.debugLayer = layer;
  }

  getJackpotDebug(): boolean {
    return this.isDebug;
  }

  /**
   * Called without an argument it toggles. The state is kept even when no debug layer is there to
   * be told.
   */
  setJackpotDebug(isOn = !this.isDebug): void {
    this.isDebug = isOn;
    this.debugLayer?.setJackpotDebug(isOn);
  }

  onDebugDestroy(): void {
    this.debugLayer = undefined;
  }
}

export class JackpotMediator extends RootMediator {
  static override readonly NAME = 'JackpotMediator';

  override registerNotification(): EventMap {
    // A function, so that the handlers below look the proxy up at each notification instead of
    // holding one instance.
    const jackpot = () => JackpotProxy.getInstance();
    return {
      ...whileInBattle(jackpot),
      [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: (login: SCRoomLoginProtocolData) => {
        // Goes first, so that support and pools are settled when `onLoginDone` runs.
        jackpot().onRoomLogin(login);
        jackpot().onLoginDone();
      },
      [ProtocolEvent.ON_SET_SC_JACKPOT_POOL_BROADCAST_DONE]: ({
        jpPools,
      }: {
        readonly jpPools: readonly JackpotPoolProtocolData[];
      }) => jackpot().setPools(jpPools),
      [WebEvent.ON_GET_GAME_DATA_DONE]: (data: GameDataWebData) => jackpot().setWebData(data),
      // The board moves aside as long as at least one bonus node is in use: [2, 1] makes room, [3,
      // 0] puts it back.
      [BonusEvent.ON_UPDATE_MAP_DONE]: ([, used]: readonly [idle: number, used: number]) =>
        jackpot().makeRoom(used > 0),
      [JackpotEvent.NOTIFY_BONUS_JP_DATA]: (bonus: JackpotBonusData) => jackpot().onBonusSyncData(bonus),
      [JackpotEvent.ON_BONUS_SHOW]: () => jackpot().onBonusShow(),
      [JackpotEvent.ON_BONUS_HIDE]: () => jackpot().onBonusHide(),
      [JackpotEvent.ON_JACKPOT_BOARD_SHOW]: () => jackpot().setBoardShown(true),
      [JackpotEvent.ON_JACKPOT_BOARD_HIDE]: () => jackpot().setBoardShown(false),
    };
  }
}
