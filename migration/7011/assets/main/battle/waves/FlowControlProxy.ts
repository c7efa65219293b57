import { AssetsEvent } from '../../assets/events';
import { seaAfter } from '../../effects/sea/SeaProxy';
import { BattleEvent } from '../../framework/events';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { GameCoreDefine } from '../../framework/settings';
import { ProtocolEvent } from '../../protocol/events';
import type { SCRoomLoginProtocolData, SCTurnProtocolData } from '../../protocol/messages';
import { SceneEvent } from '../../scene/events';
import { SymbolTableEnum, type BattleBGTableData, type HolidayTableData, type WaveRow } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { Logger } from '../../util/Logger';
import { BattleProxy, whileInBattle } from '../BattleProxy';
import { SymbolEvent } from '../targets/events';
import { SymbolComponent } from '../targets/SymbolComponent';
import type { SymbolData } from '../targets/SymbolData';
import { SymbolProxy } from '../targets/SymbolProxy';
import { FlowControlEvent } from './events';
import { firstTurnOfRun, lengthOfRun, planWaves, WAVE_COMING_FC_ID, waveOfTurn, type WavePlan } from './schedule';
import { membersOf, slotsOf } from './teams';

export const FlowControlConfig = { WAVE_INTERVAL_TIME_SECOND: 4, WAVE_COMING_FC_ID } as const;
const WAVE = FlowControlConfig.WAVE_INTERVAL_TIME_SECOND;

/** Seconds that the server's word for the next turn may be late. Then the turn begins without it. */
const PATIENCE = 0.5;

const BOSS = SymbolTableEnum.Symbol_100;
/** So long ago whoever has set out may still be there when a player comes: the boss takes 48 seconds. */
const TURNS_AGO = 12;

/** The room's tables have names of their own for each type of room. */
export const FCTableUtil = {
  getFCTableArray: (roomType: number): WaveRow[] => tables()[`room${roomType as 0 | 1 | 2}FCTableDataArray`],
  getFCTableDataByIndex: (index: number, roomType: number): WaveRow | undefined =>
    FCTableUtil.getFCTableArray(roomType)[index],
  getFCTableDataByID: (id: number, roomType: number): WaveRow | null =>
    tables()[`getRoom${roomType as 0 | 1 | 2}FCTableData`](id),
};

/** Something that is to set out later in its wave. */
interface Waiting {
  readonly at: number;
  /** `elapsed`: seconds since its turn began. */
  readonly make: (elapsed: number) => SymbolData[];
}

/**
 * Which targets come, and when. The server only counts turns, and needn't tell of each: every client of a room works out the same
 * waves, so that all shoot at the same targets.
 */
export class FlowControlProxy extends BattleProxy {
  static override readonly NAME = 'FlowControlProxy';

  /** Off, nobody sets out any more. */
  isOn = true;
  isUseExtraBet = false;
  isUseHoliday = false;

  private roomType = 0;
  private roomID = 0;
  /** The turn that is played, and when it began. Nothing before the player is logged in: a new room is at turn 0. */
  private turn: number | undefined;
  private begunAt = 0;
  private plan: (WavePlan & { readonly turn: number }) | undefined;
  /** Seconds of the turn that have been shown. */
  private clock = 0;
  private waiting: Waiting[] = [];
  /** The player has just come, or has hidden the page for whole turns. */
  private isBehind = false;

  /** On holidays more targets come. */
  setHoliday(row: HolidayTableData | undefined): void {
    this.isUseHoliday = row !== undefined && row.name !== GameCoreDefine.DEFAULT_HOLIDAY;
  }

  onLogin({ iRoomType, iRoomNum = 0, llTurn }: SCRoomLoginProtocolData): void {
    this.roomType = iRoomType;
    this.roomID = iRoomNum ?? 0;
    this.hear(llTurn);
    this.onLoginDone();
  }

  private hear(turn: number): void {
    this.turn = turn;
    this.begunAt = performance.now();
  }

  protected override begin(): void {
    if (this.turn === undefined) return;
    notify(FlowControlEvent.MODIFY_TURN_ID_BY_LOGIN_COMPLETE, this.turn);
    // With the next frame: the time that it took to build the view would count twice.
    this.isBehind = true;
  }

  /** The sea as it is now for all who have been here. */
  private catchUp(): void {
    const seconds = (performance.now() - this.begunAt) / 1000;
    const turn = this.goOn(Math.max(0, Math.floor((seconds - PATIENCE) / WAVE)));
    this.isBehind = false;
    this.clock = Math.min(WAVE, (performance.now() - this.begunAt) / 1000);
    // Whoever is dying may finish.
    for (const node of Array.from(SymbolProxy.getInstance().getSymbolMap().values()))
      if (!node.getComponent(SymbolComponent)!.isDeath()) notify(SymbolEvent.ON_PLAY_DONE, node);
    notify(BattleEvent.SYNC_BACKGROUND_SETTING, this.backgroundAt(turn));
    for (let ago = TURNS_AGO; ago > 0; ago--) {
      const members = this.teamsOf(turn - ago).flatMap(({ make }) => make(ago * WAVE + this.clock));
      this.show(
        this.isSwept(turn - ago, turn) ? members.filter(({ tableEntityID }) => tableEntityID === BOSS) : members,
      );
    }
    this.waiting = this.teamsOf(turn);
    this.advance(0);
    notify(FlowControlEvent.CREATE_SYMBOL_TEAM_BY_LOGIN_COMPLETE);
  }

  /** Whether the sea has changed since. It has taken along all but the boss. */
  private isSwept(since: number, now: number): boolean {
    for (let turn = Math.max(1, since + 1); turn <= now; turn++) {
      const { flowControlIDArray: ids } = this.planFor(turn);
      if (ids[waveOfTurn(turn, ids.length || 1) - 1] === WAVE_COMING_FC_ID) return true;
    }
    return false;
  }

  protected override end(): void {
    this.waiting = [];
    this.plan = undefined;
    this.turn = undefined;
    this.isBehind = false;
  }

  onTurnDone({ llTurn: turn }: SCTurnProtocolData): void {
    if (!this.isOn || this.turn === undefined) return;
    // The player is still on his way in.
    if (!this.activity && turn <= this.turn) return;
    const steps = turn - this.turn;
    this.hear(turn);
    if (!this.activity) return;
    notify(FlowControlEvent.MODIFY_TURN_ID_BY_SYNC_COMPLETE, turn);
    this.isBehind ||= this.clock === 0 || steps < 0 || steps > 1;
    if (this.isBehind) return;
    this.clock = 0;
    // Otherwise it has begun without the server's word.
    if (steps === 1) this.play(turn);
  }

  /** So many turns on, without a word from the server. */
  private goOn(turns: number): number {
    this.begunAt += turns * WAVE * 1000;
    return (this.turn = (this.turn ?? 0) + turns);
  }

  private play(turn: number): void {
    // Whoever is late sets out now.
    this.setOut(Infinity);
    const { flowControlIDArray } = this.planFor(turn);
    if (!flowControlIDArray.length) return;
    const wave = waveOfTurn(turn, flowControlIDArray.length);
    const id = flowControlIDArray[wave - 1]!;
    const comings = flowControlIDArray.flatMap((each, i) => (each === WAVE_COMING_FC_ID ? i + 1 : []));
    const row = FCTableUtil.getFCTableDataByID(id, this.roomType);
    const background = this.backgroundAt(turn);
    notify(FlowControlEvent.MODIFY_FC_INDEX_COMPLETE, [wave, comings]);
    if (id === WAVE_COMING_FC_ID) notify(BattleEvent.CHANGE_BACKGROUND);
    this.waiting = this.teamsOf(turn);
    notify(FlowControlEvent.MODIFY_FC_VALUE_COMPLETE, [
      row,
      background,
      turn,
      wave,
      background?.id,
      this.waiting.length,
    ]);
  }

  /** All turns of a run have one plan. */
  private planFor(turn: number): WavePlan {
    const fixed = tables().bossAndWeaponFCTableDataArray;
    const first = firstTurnOfRun(turn, lengthOfRun({ fixed }) || 1);
    if (this.plan?.turn !== first) {
      const room = FCTableUtil.getFCTableArray(this.roomType);
      const plan = planWaves(first, this.roomID, { fixed, room, paths: tables().symbolPathTableDataArray });
      this.plan = { ...plan, turn: first };
      if (plan.pathsByScene.size === 0)
        Logger.e('createFishPathIDArrayByRandom, fishPathIDArrayByRandomMap.size == 0', this);
      notify(FlowControlEvent.MODIFY_FC_CREATE_COMPLETE, [first, plan.flowControlIDArray]);
    }
    return this.plan;
  }

  /** Seas take turns: each wave-coming brings the next one. */
  private backgroundAt(turn: number): BattleBGTableData | undefined {
    const { flowControlIDArray } = this.planFor(turn);
    const isComing = (id: number) => id === WAVE_COMING_FC_ID;
    const perRun = flowControlIDArray.filter(isComing).length;
    const runs = Math.floor((turn - 1) / (flowControlIDArray.length || 1));
    const here = flowControlIDArray.slice(0, waveOfTurn(turn, flowControlIDArray.length || 1)).filter(isComing).length;
    return seaAfter(runs * perRun + here);
  }

  /** Who sets out in a turn. */
  private teamsOf(turn: number): Waiting[] {
    if (turn < 0) return [];
    const { flowControlIDArray, pathsByScene } = this.planFor(turn);
    const wave = waveOfTurn(turn, flowControlIDArray.length || 1);
    const row = FCTableUtil.getFCTableDataByID(flowControlIDArray[wave - 1] ?? 0, this.roomType);
    if (!row) return [];
    const paths = pathsByScene.get(this.backgroundAt(turn)?.id ?? 0) ?? [];
    return slotsOf(row, this).map((slot) => {
      const pathID = slot.path || (paths[(wave * 4 + slot.slot) % paths.length] ?? 0);
      return { at: slot.at, make: (elapsed) => membersOf(slot, { turn, pathID, elapsed: Math.max(elapsed, slot.at) }) };
    });
  }

  /** Seconds of a frame. */
  advance(seconds: number): void {
    if (!this.activity) return;
    this.clock += seconds;
    this.isBehind ||= !this.isOn || this.clock >= 2 * WAVE;
    if (!this.isOn) return;
    if (this.isBehind) return this.catchUp();
    if (this.clock >= WAVE + PATIENCE) {
      this.clock -= WAVE;
      this.play(this.goOn(1));
    }
    this.setOut(this.clock);
  }

  /** Those whose time has come. */
  private setOut(clock: number): void {
    const due = this.waiting.filter(({ at }) => at <= clock);
    if (!due.length) return;
    this.waiting = this.waiting.filter((each) => !due.includes(each));
    // A slow frame finds them on their way.
    for (const { make } of due) this.show(make(Math.min(clock, WAVE)));
  }

  private show(members: readonly SymbolData[]): void {
    for (const data of members) this.createSymbol(data);
  }

  createSymbol(data: SymbolData): void {
    notify(SymbolEvent.PLAY, data);
  }

  /** A developer wants to see a row of the table. */
  onPlayTest(id: number): void {
    const row = FCTableUtil.getFCTableDataByID(id, this.roomType);
    if (!row || !this.plan) return;
    const turn = Math.floor(performance.now());
    const paths = [...this.plan.pathsByScene.values()][0] ?? [];
    for (const slot of slotsOf(row, this)) {
      const pathID = slot.path || (paths[slot.slot % paths.length] ?? 0);
      this.show(membersOf(slot, { turn, pathID, elapsed: slot.at }));
    }
  }
}

export class FlowControlMediator extends RootMediator {
  static override readonly NAME = 'FlowControlMediator';

  override registerNotification(): EventMap {
    const waves = () => FlowControlProxy.getInstance();
    return {
      ...whileInBattle(waves),
      [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: (login: SCRoomLoginProtocolData) => waves().onLogin(login),
      [ProtocolEvent.ON_SET_SC_TURN_DONE]: (turn: SCTurnProtocolData) => waves().onTurnDone(turn),
      [SceneEvent.ENTER_BATTLE_FRAME]: (seconds: number) => waves().advance(seconds),
      [AssetsEvent.ON_SET_HOLIDAY_DONE]: ([, row]: readonly [string, HolidayTableData?]) => waves().setHoliday(row),
      [FlowControlEvent.PLAY_TEST]: (id: number) => waves().onPlayTest(id),
    };
  }
}
