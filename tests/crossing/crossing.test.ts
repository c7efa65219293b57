import { expect, test, vi } from 'vitest';
import { TEXTS } from '../../v2/client/battle-driver/texts';
import { Player } from './player';
import { screen } from './screen';
import { Table } from './table';
import { useVirtualPage } from './virtual-page';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

const PART_MS = 30_000;
const NEAR_MS = 60;
/** Phones on a poor line. */
const FAR_MS = 150;
/** What a player waits for whose bonus games have to end first. */
const LONGEST_END_MS = 150_000;
/** One show goes on, and then comes his own. */
const LONGEST_SHOWS_MS = 28_000;
/** Three stacks of coins, and those that leave. */
const WIDEST_ROW = 250;

/** All that he may read: that he has to aim a won weapon himself, and that it can't hit the fish that he has locked. */
const NEWS: readonly string[] = [TEXTS.aimYourself, TEXTS.outOfReach];

interface Part {
  /** The buttons that let his cannon fire by itself. Without any he taps. */
  readonly starts?: readonly string[];
  /** Comes up all the time, for what it brings crosses with his shots. */
  readonly show?: string;
  /** His neighbours go for it, too. */
  readonly isContested?: true;
}

const OTHERS_CHAINS: Part = { show: 'firecracker', isContested: true };
const OWN_CHAIN: Part = { starts: ['锁定目标'], show: 'firecracker' };
const LOCK: Part = { starts: ['锁定目标'] };
const DRILLS: Part = { starts: ['自动开炮'], show: 'drill' };
const ALL_FISH: Part = { starts: ['自动开炮', '全部选择', '开始捕鱼'] };

interface Play {
  readonly sourceId: number;
  /** Where chance begins, for authority, line and hand. */
  readonly seed: number;
  readonly oneWayMs: number;
  readonly parts: readonly Part[];
}

const PLAYS: readonly Play[] = [
  {
    sourceId: 14003,
    seed: 3,
    oneWayMs: FAR_MS,
    parts: [{ show: 'laser' }, { starts: ['锁定', '自动'] }],
  },
  {
    sourceId: 38001,
    seed: 1,
    oneWayMs: FAR_MS,
    parts: [{ show: 'laser' }, { starts: ['打开菜单', '自动', '小丑鱼', '开始'] }],
  },
  {
    sourceId: 38002,
    seed: 3,
    oneWayMs: NEAR_MS,
    parts: [{}, { starts: ['自动', '小丑鱼', '小黄鱼', '开始'] }],
  },
  { sourceId: 38003, seed: 3, oneWayMs: NEAR_MS, parts: [{}, { starts: ['自动', '全选', '开始'] }] },
  { sourceId: 5001, seed: 3, oneWayMs: NEAR_MS, parts: [{ show: 'beam' }, ALL_FISH] },
  { sourceId: 5009, seed: 3, oneWayMs: NEAR_MS, parts: [{ show: 'beam' }, ALL_FISH] },
  { sourceId: 21008, seed: 3, oneWayMs: NEAR_MS, parts: [{}, { starts: ['锁定', '自动'] }] },
  {
    sourceId: 7011,
    seed: 3,
    oneWayMs: NEAR_MS,
    parts: [{}, { starts: ['自动', '一般鱼', '∞', '启动'] }],
  },
  { sourceId: 7001, seed: 6, oneWayMs: NEAR_MS, parts: [DRILLS, LOCK] },
  { sourceId: 7003, seed: 8, oneWayMs: NEAR_MS, parts: [DRILLS, LOCK] },
  { sourceId: 7003, seed: 8, oneWayMs: NEAR_MS, parts: [OTHERS_CHAINS, OWN_CHAIN] },
  { sourceId: 7004, seed: 3, oneWayMs: NEAR_MS, parts: [{}, LOCK] },
];

const SEATS = 4;

test.each(PLAYS.map((play, turn) => ({ ...play, seatNumber: turn % SEATS })))(
  'who plays $sourceId at a full table over a slow line keeps his fire, sees his wins and his money, and reads of no failure',
  async (play) => {
    const faults = vi.spyOn(console, 'error').mockReturnValue();
    const table = await Table.open(play);
    const player = new Player(table);
    for (const { starts, show, isContested = false } of play.parts) {
      table.neighbours.areGreedy = isContested;
      Object.assign(table.played, { show });
      await (starts ? player.watch(PART_MS, starts) : player.tap(PART_MS));
    }
    Object.assign(table.played, { show: undefined });
    const { purse, lastSeq } = table.seat;
    const latest = Date.now() + LONGEST_END_MS;
    do await player.rest();
    while (table.view.units() !== purse.balance && Date.now() < latest);
    const inRoom = { shown: table.view.units(), booked: purse.balance };
    const inHall = await table.leave();

    expect(lastSeq).toBeGreaterThan(80);
    expect([[...player.noticed], table.told.filter((words) => !NEWS.includes(words))]).toEqual([[], []]);
    expect(player.wins.longestMs).toBeLessThan(LONGEST_SHOWS_MS);
    expect(player.farthestCoins).toBeLessThan(WIDEST_ROW);
    expect(inRoom.shown).toBe(inRoom.booked);
    expect(inHall.shown).toBe(inHall.booked);
    expect(faults.mock.calls).toEqual([]);
  },
);
