/*
 * Plays the wave proxy on a faked clock with small tables, and notes each target that is
 * announced: its kind, its path and the moment it set out. A client that joins late, skips frames
 * or hears of few turns is then held against one that has run from turn 90. The clock and the
 * record are shared by all plays, so each play resets both and hands back a copy.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Facade, Mediator, type GameNotification } from '../../../../../shared/mvc';
import type { SCRoomLoginProtocolData } from '../../protocol/messages';
import { TableProxy } from '../../tables/TableProxy';
import { SymbolEvent } from '../targets/events';
import type { SymbolData } from '../targets/SymbolData';
import { SymbolProxy } from '../targets/SymbolProxy';
import { FlowControlProxy } from './FlowControlProxy';

/**
 * Both in milliseconds, which makes 80 frames a turn; advance() takes seconds.
 */
const WAVE = 4000;
const FRAME = 50;
const [FISH, BOSS] = [5, 100];

/**
 * Team 0 leaves a slot empty, and path 0 claims none, so all five paths stay free. With [1, 0, 1]
 * team 1 comes at 0 s and again at 2 s.
 */
const slots = (teams: readonly number[]) =>
  Object.fromEntries(
    [1, 2, 3, 4].flatMap((slot) => [
      [`teamID${slot}`, teams[slot - 1] ?? 0],
      [`symbolPathID${slot}`, 0],
      [`elapsedTime${slot}`, slot - 1],
    ]),
  );
const team = (id: number, symbol: number, count: number) => ({ id, symbolID1: symbol, symbolTypeCount: 1, count });
/**
 * The highest fixed id makes a run of 12 waves: 1 is ordinary, 2 to 7 lead up to the sea change at
 * 8, 9 to 11 follow it, and 12 is fixed to row 1.
 */
const TABLES = {
  Room0FC: [1, 2, 1001, 1002, 2001, 2002, 10_000].map((id) => ({ id, ...slots(id === 10_000 ? [2] : [1, 0, 1]) })),
  BossAndWeaponFC: [
    { id: 8, flowControlID: 10_000 },
    { id: 12, flowControlID: 1 },
  ],
  BattleBG: [
    { id: 1, nextID: 3 },
    { id: 2, nextID: 1 },
    { id: 3, nextID: 2 },
  ],
  SymbolTeam: [team(1, FISH, 3), team(2, BOSS, 1)],
  SymbolPath: [1, 2, 3, 4, 5].map((id) => ({ id, type: 0, isAuto: true, sceneArray: [1, 2, 3], pointIDArray: [1, 2] })),
  SymbolPathPoint: [1, 2].map((id) => ({ id, x: id * 100, y: 0 })),
};

let time = 0;

/** Whom a client has been told to show: kind and way by number, and when he set out. */
const shown = new Map<number, { readonly what: string; readonly since: number }>();
class Listener extends Mediator {
  static override readonly NAME = 'Listener';
  listNotificationInterests = () => [SymbolEvent.PLAY];
  handleNotification = (told: GameNotification) => {
    const data = told.getBody() as SymbolData;
    // Seconds of the wave so far, less the team's own delay, is how long it has been under way. At
    // 3 s, a team due at 2 s set out 1000 ms ago.
    const since = time - (data.elapsedTime - data.fcElapsedTime) * 1000;
    shown.set(data.sn, { what: `${data.tableEntityID} on ${data.symbolPathEntityID}`, since });
  };
}

/** Plays from one turn to another. In between the page may be hidden, or the server tell of every third turn alone. */
function play(from: number, to: number, { hidden = [] as readonly number[], tellsEach = 1 } = {}) {
  time = from * WAVE;
  shown.clear();
  const waves = new FlowControlProxy();
  waves.onLogin({ iRoomType: 0, iRoomNum: 3, llTurn: from } as SCRoomLoginProtocolData);
  waves.initAllSeatData();
  waves.enable();
  for (let turn = from; turn <= to; turn++) {
    time = turn * WAVE;
    // Login has already given the first turn. With tellsEach 3 from turn 90, only 93, 96, 99 and
    // so on are told.
    if (turn > from && (turn - from) % tellsEach === 0) waves.onTurnDone({ llTurn: turn });
    // A hidden turn gets no frames, so the clock jumps to the start of the next one.
    for (; time < (turn + 1) * WAVE && !hidden.includes(turn); time += FRAME) waves.advance(FRAME / 1000);
  }
  return new Map(shown);
}

beforeEach(() => {
  vi.spyOn(performance, 'now').mockImplementation(() => time);
  const store = new TableProxy();
  store.obj = TABLES;
  store.injectData();
  const facade = Facade.getInstance();
  for (const proxy of [store, new SymbolProxy()]) facade.registerProxy(proxy);
  facade.registerMediator(new Listener());
  return () => void vi.restoreAllMocks();
});

// In runs of 12, turn 97 is wave 1 and turn 104 is wave 8, so the hidden turns include the sea
// change.
test.each([
  { who: 'has come later', see: () => play(105, 107) },
  { who: 'had hidden the page', see: () => play(97, 107, { hidden: [101, 102, 103, 104] }) },
  { who: 'hears of few turns', see: () => play(90, 107, { tellsEach: 3 }) },
])('whoever $who sees the same targets at the same places', ({ see }) => {
  const all = play(90, 107);
  const seen = see();
  // Whoever set out before turn 105 may be unknown to a client that came then.
  const lately = Array.from(all).filter(([, { since }]) => since >= 105 * WAVE);
  expect(lately.length).toBeGreaterThan(5);
  for (const [sn] of lately) expect(seen.has(sn)).toBe(true);
  for (const [sn, { what, since }] of seen) {
    expect(all.get(sn)?.what).toBe(what);
    // Announcements fall on frames, hence the tolerance of 100 ms.
    expect(Math.abs(all.get(sn)!.since - since)).toBeLessThanOrEqual(2 * FRAME);
  }
});

test('a room that has just begun is as full of life as any', () => {
  // Turn 0 counts as wave 12 of a run planned from turn -11.
  expect(play(0, 0).size).toBeGreaterThan(0);
});
