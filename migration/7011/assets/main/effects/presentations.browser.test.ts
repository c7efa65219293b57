/*
 * Drives the presentation kinds through notifications and reads back what lands in their layers,
 * what the pool counts and which messages are sent. Before each test the proxies get a small set
 * of tables, the modules are registered, two seats are filled and a new scene runs. `enter` then
 * adds the layer of one kind and opens the battle. Tests that don't call it have no layer, so they
 * look at the PLAY messages that a hit leads to, as `Listener` has collected them in `told`. Shows
 * end by a call of `onComplete` or by ticks of the director.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { director, Node, Scene, Vec3, type Component } from '../../../../../hosted/engine';
import { Facade, Mediator, type GameNotification } from '../../../../shared/mvc';
import { FeatureProxy } from '../battle/feature/FeatureProxy';
import { FortProxy } from '../battle/forts/FortProxy';
import type { FortViewObject } from '../battle/forts/FortViewObject';
import { RoomBetProxy } from '../battle/seats/RoomBetProxy';
import { SeatEvent } from '../battle/seats/events';
import { SeatData } from '../battle/seats/SeatData';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { SymbolProxy } from '../battle/targets/SymbolProxy';
import { notify, registerClasses } from '../framework/mvc';
import { ProtocolEvent } from '../protocol/events';
import { ProtocolProxy } from '../protocol/ProtocolProxy';
import { SceneEvent } from '../scene/events';
import { TableProxy } from '../tables/TableProxy';
import { CanvasUtil } from '../util/CanvasUtil';
import { BonusMedalMediator } from './bonus/replays';
import {
  BillboardEvent,
  BroadcastEvent,
  Coin3DEvent,
  CoinEvent,
  EffectEvent,
  MedalEvent,
  Performance3DEvent,
  SceneBillboardEvent,
  ScoreEvent,
  type PlayRecord,
} from './events';
import { ScoreProxy } from './kinds';
import { INSTALLATIONS, REGISTRATIONS } from './modules';
import { PresentationComponent } from './presentation';
import { PhaseBonusProxy } from './shows/bonus-bundles';
import { registerModules } from '../framework/modules';

const [PLAYER, OTHER, FISH, BET] = [7, 8, 5, 100];
const SCORE = { strategy: 'Gold', id: 1, elapsedTime: 0, distance: 0 };
const COINS = { strategy: 'Gold', id: 1, elapsedTime: 0 };

/**
 * Tables hold lists as JSON text. Two codes share the entries here, and the third has the text
 * 'null', a cell without any.
 */
const cells = (entries: readonly object[]) => {
  const cell = JSON.stringify(entries);
  return [{ id: FISH, MN_056: cell, MN_058: cell, MN_059: 'null' }];
};
/**
 * One node may rest; the next to finish is destroyed. The pool test counts on this limit.
 */
const config = (more: object = {}) => [{ id: 1, moduleLimit: 1, enableRecycleLimit: true, ...more }];

const TABLES = {
  CoinConfig: config(),
  Coin3DConfig: config(),
  ScoreConfig: config(),
  MedalConfig: config(),
  Medal: [{ id: 8, componentName: 'ShownMedal', isBonus: true }],
  CriticalConfig: config(),
  EffectConfig: config(),
  BillboardConfig: config(),
  Billboard: [{ id: 1, componentName: 'BossFXBillboardComponent', titleSlotName: 'null', xerSlotName: 'null' }],
  PerformanceConfig: config(),
  BroadcastConfig: [{ id: 1, queueUpperLimit: 2, multipleLowerLimit: 100 }],
  Score: [1, 2].map((id) => ({ id, componentName: 'Shown' })),
  Broadcast: [1, 4].map((id) => ({ id, componentName: 'Shown' })),
  Effect: [
    { id: 1, componentName: 'EffectComponent', isOnlyOne: true, shakeFXIDArray: [1], shakeFXElapsedTimeArray: [0.1] },
    { id: 2, componentName: 'EffectComponent', isOnlyOne: true, shakeFXIDArray: [] },
  ],
  ShakeFX: [{ id: 1, className: 'Camera3dHorShakeFX', repeat: 2, range: 10, onceTime: 0.2 }],
  ScoreSet: cells([SCORE]),
  Coin3DSet: cells([
    { ...COINS, odds: '0~10', count: 2 },
    { ...COINS, odds: '10~50', count: 3 },
    { ...COINS, odds: '0~50', count: 9, isJuBaoPen: true },
  ]),
  MedalSet: cells([
    { id: 1, odds: '30-99' },
    { id: 2, odds: '99' },
  ]),
  CriticalSet: cells([]),
  Performance3DSet: cells([{ id: 7 }]),
  WinEffectSet: [{ id: FISH, SF_30: '[{"id":9}]', SF_40: 'null' }],
  CoinSet: cells([{ id: 1, odds: '30-50', count: 2, recycleTime: 1 }]),
  BroadcastSet: [{ id: FISH, json: JSON.stringify([{ strategy: 'General', id: 1, odds: '50-300', betFilter: 10 }]) }],
  BulletType: [
    { id: 0, enumName: 'NormalBullet', name: 'MN_058' },
    { id: 5, enumName: 'Bazooka', name: 'MN_056' },
  ],
  MasterTotalWin: [{ id: FISH, bulletType0: 'MN_058', bulletType5: 'MN_056' }],
  Symbol: [{ id: FISH }],
};

/** Ends when it is told to; "at once" already while it begins. */
class Shown extends PresentationComponent<PlayRecord & { readonly endsAtOnce?: boolean }> {
  /**
   * A getter, since the kind depends on the record: the broadcasts played here have no `playerId`.
   * The right events matter, because ON_PLAY_DONE is what returns the node to its pool.
   */
  protected get events() {
    return this.data.playerId === undefined ? BroadcastEvent : ScoreEvent;
  }
  protected playFX(): void {
    // Ends in the state 'begins', so `play` puts the real end off by a scheduled call.
    if (this.data.endsAtOnce) this.onComplete();
  }
}
class ShownMedal extends PresentationComponent<PlayRecord> {
  protected readonly events = MedalEvent;
  protected playFX(): void {}
}
registerClasses({ Shown, ShownMedal });

const told: (readonly [name: string, body: never])[] = [];
class Listener extends Mediator {
  static override readonly NAME = 'Listener';
  listNotificationInterests = () => [
    CoinEvent.PLAY,
    Coin3DEvent.PLAY,
    ScoreEvent.PLAY,
    MedalEvent.PLAY,
    Performance3DEvent.PLAY,
    EffectEvent.PLAY,
    ScoreEvent.ON_PLAY_DONE,
  ];
  handleNotification = (each: GameNotification) => void told.push([each.getName(), each.getBody() as never]);
}
const bodies = (name: string) =>
  told.filter(([each]) => each === name).map(([, body]) => body as Record<string, unknown>);

let scene: Scene;

beforeEach(() => {
  const facade = Facade.getInstance();
  const store = new TableProxy();
  store.obj = TABLES;
  store.injectData();
  for (const proxy of [
    store,
    ...[ProtocolProxy, RoomBetProxy, SeatProxy, SymbolProxy, FortProxy, FeatureProxy, PhaseBonusProxy].map(
      (Type) => new Type(),
    ),
  ])
    facade.registerProxy(proxy);
  registerModules(REGISTRATIONS);
  for (const install of Object.values(INSTALLATIONS)) install();
  PhaseBonusProxy.getInstance().completeMap['bundles/bonus1'] = true;
  facade.registerMediator(new Listener());
  const seats = SeatProxy.getInstance();
  // `onSCSyncDone` drops hits of players without a seat, so both have to sit before a test sends
  // one.
  seats.setSeatData(0, new SeatData(true, 0, PLAYER));
  seats.setSeatData(1, new SeatData(false, 1, OTHER));
  const fish = new Node('fish');
  vi.spyOn(SymbolProxy.getInstance(), 'getObjectBySN').mockReturnValue(fish);
  const recycle = new Node('recycle');
  vi.spyOn(FortProxy.getInstance(), 'getViewObjByPlayerID').mockReturnValue({
    getRecycleNode: () => recycle,
  } as unknown as FortViewObject);
  director.runScene((scene = new Scene()));
  // Last, so that nothing told during the setup is counted.
  told.length = 0;
});

/** The battle has a layer for a kind, and everybody sits. */
function enter(kind: string): Node {
  const layer = new Node(kind);
  // Added by its registered name. `onLoad` hands the layer to its proxy once the node is in the
  // running scene.
  layer.addComponent<Component>(`${kind}LayerComponent`);
  scene.addChild(layer);
  notify(SceneEvent.ON_CHANGE_DONE, [2, 4]);
  // The seats are there already.
  vi.spyOn(SeatProxy.getInstance(), 'onSelfLoginDone').mockImplementation(() => {});
  notify(ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE);
  notify(SeatEvent.INIT_ALL_SEAT_DATA_DONE);
  return layer;
}

/**
 * Resting nodes first, then those in use.
 */
const counts = () => ScoreProxy.getInstance().getPool().counts;

test('a presentation rests when it is over, and is taken again; more than the limit are let go', () => {
  const layer = enter('Score');
  const play = (tableEntityID: number, playerId = PLAYER, more = {}) =>
    notify(ScoreEvent.PLAY, { tableEntityID, playerId, ...more });
  play(1);
  play(1, OTHER);
  const [first, second] = layer.children as [Node, Node];
  expect(counts()).toEqual([0, 2]);
  // The other player's node is stopped and rests. It is the first to do so, so it is kept.
  notify(SeatEvent.DELETE_OTHER_SEAT_DATA_DONE, { playerId: OTHER });
  first.getComponent(Shown)!.onComplete();
  // The second call finds the state 'rests' and does nothing, so ON_PLAY_DONE is told once. The
  // first has found one node at rest already, which is the limit, and the node is destroyed.
  first.getComponent(Shown)!.onComplete();
  expect([counts(), bodies(ScoreEvent.ON_PLAY_DONE)]).toEqual([
    [1, 0],
    [second, first],
  ]);
  expect(first.isValid).toBe(false);
  play(1);
  expect(layer.children).toEqual([second]);
  // Row 2 doesn't take the node of row 1. Its show is over while it begins, yet the node is there
  // until the next tick.
  play(2, PLAYER, { endsAtOnce: true });
  expect(layer.children).toHaveLength(2);
  director.tick(0.1);
  expect(layer.children).toEqual([second]);
  // Leaving stops what is shown, and a play outside the battle yields no node.
  notify(SceneEvent.ON_BEFORE_CHANGE, [4, 2]);
  play(1);
  expect([layer.children, counts()[1]]).toEqual([[], 0]);
});

/**
 * One hit on one target: `oddsList` has a single entry and the win is odds times the bet, so odds
 * of 5 pay 500. A `killCount` of 0 means that the target lives on.
 */
const hit = (mechanismType: string, odds: number, features: readonly object[] = [], killCount = 1) => ({
  playerId: PLAYER,
  isSelf: true,
  ts: 1,
  targetSN: 4,
  spinRequest: {
    bulletInfo: { bulletType: mechanismType, credit: BET },
    targetInfo: JSON.stringify({ targetId: FISH, targetSN: 4 }),
  },
  spinResult: {
    mechanismResult: {
      mechanismType,
      totalWin: odds * BET,
      hitResult: { killCount },
      oddsList: [odds],
      fishWinsList: [odds * BET],
      specialFeatureResults: features,
    },
  },
});

const CRITICAL = { specialFeatureType: 'SF_15', flag: true, totalWin: 0 };

// Worked from the rows above: odds of 10 lie in both 0~10 and 10~50, whose ends count, so 2 + 3 =
// 5 coins; 30 gives 3 coins, 2 flat ones and medal 1. At 99 no coin range fits, but both medals
// do. The entry with `isJuBaoPen` adds nothing, or odds of 5 would pay 11.
test.each([
  { what: 'a small catch', sync: hit('MN_056', 5), coins: 2, scores: 1 },
  { what: 'one at the edge of two ranges', sync: hit('MN_056', 10), coins: 5, scores: 1 },
  { what: 'a large one', sync: hit('MN_056', 30), coins: 3, flat: 2, scores: 1, medals: [1] },
  { what: 'a very large one', sync: hit('MN_056', 99), scores: 1, medals: [1, 2] },
  { what: 'a miss', sync: hit('MN_056', 0, [], 0) },
  { what: 'a win of a target that lives on', sync: hit('MN_056', 5, [], 0), coins: 2 },
  {
    what: 'a critical hit by a great bullet',
    sync: hit('MN_056', 30, [CRITICAL]),
    coins: 3,
    flat: 2,
    scores: 1,
    medals: [1],
  },
  {
    what: 'a critical hit by a usual one, which is shown first,',
    sync: hit('MN_058', 30, [CRITICAL]),
    coins: 3,
    flat: 2,
  },
])('$what pays so many coins, scores and medals', ({ sync, coins = 0, flat = 0, scores = 0, medals = [] }) => {
  vi.spyOn(CanvasUtil, 'getPointPosition').mockReturnValue(new Vec3());
  vi.spyOn(SymbolProxy.getInstance(), 'onSCSyncDone').mockImplementation(() => {});
  notify(ProtocolEvent.ON_SET_SC_SYNC_DONE, sync);
  // No layer exists, so nothing is shown: the messages alone are counted.
  expect(bodies(Coin3DEvent.PLAY)).toHaveLength(coins);
  expect(bodies(CoinEvent.PLAY)).toHaveLength(flat);
  expect(bodies(ScoreEvent.PLAY)).toHaveLength(scores);
  expect(bodies(MedalEvent.PLAY).map(({ tableEntityID }) => tableEntityID)).toEqual(medals);
});

test.each([
  { what: 'a win', sync: hit('MN_056', 5), plays: [[Performance3DEvent.PLAY, 7]] },
  { what: 'a miss', sync: hit('MN_056', 0, [], 0), plays: [] },
  {
    what: 'a win with a special award',
    sync: hit('MN_056', 5, [{ specialFeatureType: 'SF_30', flag: true, totalWin: 0 }]),
    plays: [
      [EffectEvent.PLAY, 9],
      [Performance3DEvent.PLAY, 7],
    ],
  },
])('$what plays the shows and shakes of its target’s row', ({ sync, plays }) => {
  notify(ProtocolEvent.ON_SET_SC_SYNC_DONE, sync);
  const names: string[] = [Performance3DEvent.PLAY, EffectEvent.PLAY];
  // Both kinds in one list, so their order is tested too: the effect comes before the show.
  const played = told.filter(([name]) => names.includes(name)) as unknown as [string, { tableEntityID: number }][];
  expect(played.map(([name, { tableEntityID }]) => [name, tableEntityID])).toEqual(plays);
});

test('great wins of others wait for each other, and for the player’s own game of chance', () => {
  const layer = enter('Broadcast');
  const seat = SeatProxy.getInstance().getSelfSeatData()!;
  // The bet can be had back from win and multiplier: 60 times 9 is 540, and a bet of 9 fails the
  // filter of 10. Odds of 49 fail the lower end of 50.
  const win = (uid: string, multiplier: number, bet = 10) =>
    notify(ProtocolEvent.ON_SET_SC_BROADCAST_DONE, { uid, multiplier, win: multiplier * bet, targetId: FISH });
  const shown = () =>
    layer.children.map((node) => (node.getComponent(Shown)!.data as unknown as { playerName: string }).playerName);
  const end = () => layer.children[0]!.getComponent(Shown)!.onComplete();
  win('too little', 49);
  win('too small a bet', 60, 9);
  win('first', 50);
  expect(shown()).toEqual(['first']);
  win('second', 60);
  win('third', 70);
  // `second` and `third` fill the queue of 2, so this one is dropped. The jackpot below gets in
  // all the same, and `second` has to go for it, as the order of the next names shows.
  win('no room', 99);
  notify(ProtocolEvent.ON_SET_SC_JACKPOT_HIT_BROADCAST_DONE, { uid: 'jackpot', hitAmount: 2.5 });
  end();
  expect(shown()).toEqual(['third']);
  // While the seat is in a bonus the queue stands still; its end lets the next one out without
  // another message.
  seat.setInBonus(true);
  end();
  expect(shown()).toEqual([]);
  seat.setInBonus(false);
  expect(layer.children[0]!.getComponent(Shown)!.data).toMatchObject({ playerName: 'jackpot', winCent: 2500 });
  win('never told', 200);
  // Leaving clears the jackpot on show, and the win that waits behind it must not take its place.
  notify(SceneEvent.ON_BEFORE_CHANGE, [4, 2]);
  expect(shown()).toEqual([]);
});

test('great wins are told once another player’s prize has been shown', () => {
  Facade.getInstance().registerMediator(new BonusMedalMediator());
  const [medals, broadcasts] = [enter('Medal'), enter('Broadcast')];
  notify(MedalEvent.PLAY, { tableEntityID: 8, playerId: OTHER, scSync: {} });
  notify(ProtocolEvent.ON_SET_SC_JACKPOT_HIT_BROADCAST_DONE, { uid: 'jackpot', hitAmount: 2.5 });
  // The medal of row 8 is a bonus of another player and still on show, so the jackpot waits.
  expect(broadcasts.children).toHaveLength(0);
  medals.children[0]!.getComponent(ShownMedal)!.onComplete();
  expect(broadcasts.children).toHaveLength(1);
});

test('a billboard goes when it is over, on whichever layer it was asked for', () => {
  for (const [kind, { PLAY }] of [
    ['Billboard', BillboardEvent],
    ['SceneBillboard', SceneBillboardEvent],
  ] as const) {
    const layer = enter(kind);
    notify(PLAY, { tableEntityID: 1 });
    expect(layer.children).toHaveLength(1);
    for (let i = 0; i < 3; i++) director.tick(0.1);
    expect(layer.children).toEqual([]);
  }
});

test('a shake ends by itself, by a newer one, and where there is nothing to shake', () => {
  const layer = enter('Effect');
  const play = (tableEntityID: number) => notify(EffectEvent.PLAY, { tableEntityID, isSelf: true, point: Vec3.ZERO });
  const advance = (seconds: number) => {
    for (let i = 0; i < seconds * 100; i++) director.tick(0.01);
  };
  play(1);
  play(2);
  play(1);
  // Three plays, two nodes: both rows have `isOnlyOne`, and row 1 was on show already.
  expect(layer.children).toHaveLength(2);
  // The shake is due at 0.1 s. With no camera to move it ends at once rather than staying.
  advance(0.15);
  expect(layer.children).toEqual([]);
  const eyes = new Node('eyes');
  eyes.addComponent<Component>('CameraShakeComponent');
  scene.addChild(eyes);
  play(1);
  advance(0.2);
  expect(Math.abs(eyes.position.x)).toBeGreaterThan(1);
  // From 0.1 s on, two swings of 0.2 s last until 0.5 s; at 0.7 s the node is gone and the camera
  // back at 0.
  advance(0.5);
  expect([layer.children.length, eyes.position.x]).toEqual([0, 0]);
});
