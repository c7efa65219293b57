/*
 * Holds the state of the game and tells a watcher about assignments to a chosen set of fields. The
 * constructor turns each entry of TOLD into a getter and setter, so a plain assignment is enough
 * to have the screen follow. Results from the server go out through take and requests through
 * route; the model interprets neither. The running times of props are kept here too, and advance
 * only when playerUsePropTimer is called.
 */
import type { Fields } from '../../../v2/src/primitives';
import type {
  PelkoModel as HostedModel,
  PropRun,
  ServerResult,
} from '../../../v2/client/vosk-pelko-adapter/hosted/game';

type Watcher = (name: string, values: readonly unknown[]) => void;
type Route = (route: string, data: Fields) => unknown;

export interface Seat {
  /** 0 on a free one. */
  readonly userID: number;
  readonly name: string;
  readonly credit: number;
  readonly weaponLevel: number;
}

/**
 * A new object for each slot, because runs are changed in place and must not share their counts.
 */
const idle = (): PropRun => ({ time: 0, timeCount: 0, isRunning: false, isFinish: true });

/** Fields whose every assignment is told, and what they begin with. */
const TOLD = {
  _credit: 0,
  _aryRoomInfo: {} as Readonly<Record<number, Seat | null>>,
  _props: { 1: { count: 0 }, 2: { count: 0 }, 3: { count: 0 } } as Record<number, { readonly count: number }>,
  _propRunData: { 1: idle(), 2: idle(), 3: idle() } as Record<number, PropRun>,
  _useProp: { propType: 0, index: -1 },
  _useCrazyProp: { index: -1, open: false },
  _inGameMessage: { type: '', code: 0, msg: '' },
  _aryScorePool: [[2], [5], [10], [20], [50]],
  _weaponLevel: 0,
};

/** What the game knows. Whoever assigns a field that is told changes what the player sees. */
export class PelkoModel implements HostedModel {
  _uid = 0;
  _loginName = '';
  _hallID = '';
  _playerTableId = -1;
  _defualtGunValue = 0;
  _balance = 0;
  _base = '';
  _betBase = '';
  _defaultBase = '';
  _exchangeRatio = 1;
  _autoCreditExchange = false;
  _firstgetAutoCreditExchange = false;
  _noExchange = true;
  _onCreditExchange = false;
  /** Who was last at each seat: a shot may hit after its player has left. */
  readonly names = new Map<number, string>();
  _otherPlayerUseProp: (PropRun & { readonly table: number })[] = [];
  /**
   * Types only: the accessors come from TOLD, so a field declared here also needs its first value
   * there.
   */
  declare _credit: number;
  declare _aryRoomInfo: Readonly<Record<number, Seat | null>>;
  declare _props: Record<number, { readonly count: number }>;
  declare _propRunData: Record<number, PropRun>;
  declare _useProp: { readonly propType: number; readonly index: number };
  declare _useCrazyProp: { readonly index: number; readonly open: boolean };
  declare _inGameMessage: { readonly type: string; readonly code: number; readonly msg: string };
  declare _aryScorePool: number[][];
  /** The player's own cannon. */
  declare _weaponLevel: number;

  constructor(
    private readonly take: (code: number, payload: never) => void,
    private readonly route: Route,
    tell: Watcher,
  ) {
    // First values are not told. Later the value is stored before tell runs, so a watcher reads
    // the new one. Assigning an equal value is told again, while a change inside an object or
    // array is not.
    for (const [name, first] of Object.entries(TOLD)) {
      let value: unknown = first;
      Object.defineProperty(this, name, {
        get: () => value,
        set(changed: unknown) {
          value = changed;
          tell(name, [changed]);
        },
      });
    }
  }

  serverResBack({ type, sendObject }: ServerResult): void {
    this.take(Number(type), sendObject as never);
  }

  setRoomCredit(credit: number): void {
    this._credit = credit;
  }

  sendServer(route: string, data: Fields): unknown {
    return this.route(route, data);
  }

  /** What a shot of the player's cannon costs. */
  get cost(): number {
    // Level 3 costs 20; a level outside the pool costs 0.
    return this._aryScorePool[this._weaponLevel]?.[0] ?? 0;
  }

  isOwn(seat: number): boolean {
    return seat === this._playerTableId;
  }

  // ── Props ──────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Counts the player's props on. Tells whether any still runs. */
  playerUsePropTimer(seconds: number): boolean {
    // Chosen before counting, so the step that ends the last prop still returns true. A run at 9.8
    // of 10 seconds, counted on by 0.5, stops at 10 and is finished; the next call returns false.
    const runs = Object.values(this._propRunData).filter(({ isRunning }) => isRunning);
    for (const run of runs) {
      run.timeCount = Math.min(run.time, run.timeCount + seconds);
      run.isFinish = run.timeCount >= run.time;
      run.isRunning = !run.isFinish;
    }
    return runs.length > 0;
  }

  usePropByTime(propType: number): void {
    const run = this._propRunData[propType];
    // Begins again from zero but keeps the run's length. An unknown type is ignored.
    if (run) Object.assign(run, { timeCount: 0, isRunning: true, isFinish: false });
  }

  otherUseCrazyPropByTime(table: number): void {
    // Another player's run lasts as long as the player's own prop 3, whose length must therefore
    // be set first.
    const { time } = this._propRunData[3]!;
    this._otherPlayerUseProp.push({ table, time, timeCount: 0, isRunning: true, isFinish: false });
  }
}
