/*
 * Shows values of the running game in locked fields of a panel. A table gives each monitor the
 * notifications it hears, each with a reader that turns the body into text. MonitorField ties the
 * readers to its field, and the base mediator merges the handlers of all fields, so several
 * monitors can hear the same notification. A reader returns undefined to keep what is shown, and
 * an empty string to blank it.
 */
import { BulletEvent } from '../battle/bullets/events';
import { SeatEvent } from '../battle/seats/events';
import type { SeatData } from '../battle/seats/SeatData';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { SymbolEvent } from '../battle/targets/events';
import { FlowControlEvent } from '../battle/waves/events';
import {
  BonusEvent,
  BroadcastEvent,
  Coin3DEvent,
  CoinEvent,
  Effect3DEvent,
  EffectEvent,
  MedalEvent,
  PerformanceEvent,
  ScoreEvent,
} from '../effects/events';
import { FPSEvent } from '../effects/sea/events';
import { SoundEvent } from '../effects/sound/events';
import type { EventMap } from '../framework/mvc';
import { ProtocolEvent } from '../protocol/events';
import type { SCTurnProtocolData } from '../protocol/messages';
import { SceneEnum, SceneEvent, type SceneChange } from '../scene/events';
import type { BattleBGTableData, WaveRow } from '../tables/records';
import { tables } from '../tables/TableProxy';
import { BaseMockMediator, registerFeatures, type Area, type Feature } from './features';
import { TextField, type Folder } from './FloatingPanel';
import { particleLoad } from './particles';

interface Monitor {
  readonly area: Area;
  /**
   * Stays until the first text is heard, and for good where a monitor hears nothing, as with the
   * user agent.
   */
  readonly begins?: string;
  /** What is shown from then on; nothing leaves it as it is. */
  readonly hears: Readonly<Record<string, (body: never) => string | undefined>>;
}

/** How many nodes of a kind rest, and how many are in use. */
const pool = ({ ON_UPDATE_MAP_DONE }: { readonly ON_UPDATE_MAP_DONE: string }): Monitor => ({
  area: 'C',
  hears: { [ON_UPDATE_MAP_DONE]: (counts: readonly number[]) => (counts.length < 2 ? undefined : countsOf(counts)) },
});
/**
 * Takes the first two counts and ignores further ones, so the broadcasts' three can be passed as
 * well.
 */
const countsOf = ([idle, used]: readonly number[]) => `idle:${idle}, used:${used}`;

/** How many amounts the own seat holds. */
const held = (changed: string): Monitor => ({
  area: 'B',
  hears: { [changed]: (count: number) => `length:${count}` },
});

/**
 * Called for the text that getClientCreditCent leaves in the holder; its return value isn't used.
 * Without a seat the text stays empty, which blanks the field.
 */
const creditOf = (seat: SeatData | undefined) => {
  const holder = { log: '' };
  seat?.getClientCreditCent(holder);
  return holder.log;
};

/**
 * Counts and sounds arrive in separate notifications, so the latest of each is kept here to show
 * both on one line. Until the first counts come, the line begins with a comma.
 */
const heard = { counts: '', sound: '' };
const soundText = () => `${heard.counts}, ${heard.sound}`;

/**
 * The values are told apart only by their place, so this order has to match the sender's.
 */
type WaveNews = readonly [
  row: WaveRow | null,
  background: BattleBGTableData | undefined,
  turn: number,
  wave: number,
  scene: number,
  teams: number,
];

/**
 * The names matter: the base picks those that end in 'Monitor' and have no 'Base' in them, and
 * what is left without that ending becomes the field's label.
 */
const MONITORS: Readonly<Record<string, Monitor>> = {
  ClientCreditMonitor: {
    area: 'A',
    hears: {
      [SeatEvent.INIT_SELF_SEAT_DATA_DONE]: creditOf,
      // Comes with the number of a seat; changes on other seats return undefined and leave the own
      // credit on view.
      [SeatEvent.ON_CLIENT_CREDIT_CHANGED](seatId: number) {
        const own = SeatProxy.getInstance().getSelfSeatData();
        return own?.seatId === seatId ? creditOf(own) : undefined;
      },
    },
  },
  FCCreateMonitor: {
    area: 'A',
    hears: {
      [FlowControlEvent.MODIFY_FC_CREATE_COMPLETE]: ([turn, waves]: readonly [number, readonly number[]]) =>
        `c:${turn},i:${waves.length}`,
    },
  },
  FCIndexMonitor: {
    area: 'A',
    hears: {
      // The array is joined by commas: [2, [3, 5]] shows 'index:2, waveIndexArray:3,5'.
      [FlowControlEvent.MODIFY_FC_INDEX_COMPLETE]: ([wave, comings]: readonly [number, readonly number[]]) =>
        `index:${wave}, waveIndexArray:${comings}`,
    },
  },
  FCValueMonitor: {
    area: 'A',
    hears: {
      // A missing row or background is shown as 'undefined' instead of throwing.
      [FlowControlEvent.MODIFY_FC_VALUE_COMPLETE]: ([row, background, turn, wave, scene, teams]: WaveNews) =>
        `fcID:${row?.id},b:${background?.id},s:${turn},c:${wave},p:${scene},n:${teams}`,
    },
  },
  FPSValueMonitor: {
    area: 'A',
    hears: { [FPSEvent.MODIFY_AVERAGE_FPS_COMPLETE]: (average: number) => `averageFPS:${average}` },
  },
  ParticleSystemMonitor: {
    area: 'A',
    hears: {
      [SceneEvent.ENTER_BATTLE_FRAME]: particleLoad,
      // Blanks the field on leaving a battle; leaving another scene changes nothing.
      [SceneEvent.ON_BEFORE_CHANGE]: ([left]: SceneChange) => (left === SceneEnum.Battle ? '' : undefined),
    },
  },
  TurnIDMonitor: {
    area: 'A',
    hears: { [ProtocolEvent.ON_SET_SC_TURN_DONE]: ({ llTurn }: SCTurnProtocolData) => String(llTurn) },
  },
  HoldAccWinMonitor: held(SeatEvent.ON_HOLD_ACC_WIN_MAP_CHANGED),
  HoldCostMonitor: held(SeatEvent.ON_HOLD_COST_MAP_CHANGED),
  HoldWinMonitor: held(SeatEvent.ON_HOLD_WIN_MAP_CHANGED),
  BonusMonitor: pool(BonusEvent),
  BroadcastMonitor: {
    area: 'C',
    hears: {
      // Needs a third count for the queue: [4, 2, 1] shows 'idle:4, used:2, queue:1', and a
      // shorter body is passed over.
      [BroadcastEvent.ON_UPDATE_MAP_DONE]: (counts: readonly number[]) =>
        counts.length < 3 ? undefined : `${countsOf(counts)}, queue:${counts[2]}`,
    },
  },
  BulletMonitor: pool(BulletEvent),
  Coin3DMonitor: pool(Coin3DEvent),
  CoinMonitor: pool(CoinEvent),
  Effect3DMonitor: pool(Effect3DEvent),
  EffectMonitor: pool(EffectEvent),
  MedalMonitor: pool(MedalEvent),
  PerformanceMonitor: pool(PerformanceEvent),
  ScoreMonitor: pool(ScoreEvent),
  SoundMonitor: {
    area: 'C',
    hears: {
      [SoundEvent.ON_UPDATE_MAP_DONE](counts: readonly number[]) {
        if (counts.length < 2) return undefined;
        heard.counts = countsOf(counts);
        return soundText();
      },
      [SoundEvent.PLAY](id: number) {
        const row = tables().soundTableDataArray.find((each) => each.id === id);
        // Uses || and not ??, so that an empty note falls through to the sound's name, and then to
        // its number.
        heard.sound = row?.enumNote || row?.soundName || String(id);
        return soundText();
      },
    },
  },
  SymbolMonitor: pool(SymbolEvent),
  UserAgentMonitor: { area: 'C', begins: navigator.userAgent, hears: {} },
};

/** Shows a value of the running game. */
class MonitorField implements Feature {
  private field: TextField | undefined;

  constructor(
    private readonly name: string,
    private readonly monitor: Monitor,
  ) {}

  get area(): Area {
    return this.monitor.area;
  }

  setGUI(folder: Folder): void {
    this.field = folder.add(new TextField(this.name.replace('Monitor', '')));
    this.field.text = this.monitor.begins ?? 'text';
    this.field.lock();
  }

  registerNotification(): EventMap {
    const showing = ([name, read]: [string, (body: never) => string | undefined]) => [
      name,
      (body: never) => {
        const text = read(body);
        // Compares with undefined because an empty string has to get through to clear the field.
        if (text !== undefined && this.field) this.field.text = text;
      },
    ];
    return Object.fromEntries(Object.entries(this.monitor.hears).map(showing));
  }
}

// Runs as the module loads, so the names exist before the constructor below lets the base search
// for them.
registerFeatures(MonitorField, MONITORS);

export class MonitorMediator extends BaseMockMediator {
  static override readonly NAME = 'MonitorMediator';

  constructor() {
    super('MonitorEvent', 'Monitor');
  }
}
