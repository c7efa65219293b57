/*
 * Checks the parts of the shows that can be calculated without playing anything, and the waiting
 * for bonus art. The first tests give fixed tables to the timing, landing and payment functions.
 * The later ones run the bundle proxy against a small table, first alone and then with its
 * mediator and a command that records what is loaded.
 */
import { beforeEach, expect, test } from 'vitest';
import { Facade } from '../../../../../shared/mvc';
import { BundleUrlEnum, ExtendBundleIndexEnum } from '../../assets/events';
import { ErrorMessageEvent } from '../../errors/events';
import { registerCommands } from '../../framework/modules';
import { commandOf, notify } from '../../framework/mvc';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { TableProxy } from '../../tables/TableProxy';
import { PhaseBonusMediator, PhaseBonusProxy } from './bonus-bundles';
import { chooseLandings, stagesUntil } from './firecracker';
import { strikeTimes } from './hammer';

test.each([
  { count: 1, times: [0.1] },
  { count: 3, times: [0.1, 0.2, 0.7] },
  // More than there are pauses for.
  { count: 13, last: 2.9 },
])('the hammer strikes $count targets', ({ count, times, last }) => {
  const strikes = strikeTimes(count);
  expect(strikes).toHaveLength(count);
  // A row gives either the whole list or just the last time, which is compared loosely because it
  // is a long sum.
  if (times) expect(strikes).toEqual(times);
  if (last) expect(strikes.at(-1)).toBeCloseTo(last);
});

test('a firecracker lands in four places, and first far from where it is', () => {
  // Each spot has an x of its own, so counting different x values shows whether a place was used
  // twice. Four near spots are just enough for the case without far ones.
  const near = [-100, -200, -300, -400].map((z, i) => [i, 0, z] as const);
  const spots = [...near, [9, 0, -600] as const];
  const fromNear = chooseLandings(spots, -400);
  expect(fromNear[0]!.z).toBe(-600);
  expect(new Set(fromNear.map(({ x }) => x)).size).toBe(4);
  // From -600 the firecracker is already far out, so the far spot comes second.
  expect(chooseLandings(spots, -600).map(({ z }) => z < -500)).toEqual([false, true, false, false]);
  // A table without far places still has four landings.
  expect(chooseLandings(near, -400)).toHaveLength(4);
});

test.each([
  { landings: 3, stages: 3, paid: [1, 2, 3] },
  { landings: 3, stages: 5, paid: [2, 4, 5] },
  { landings: 4, stages: 2, paid: [1, 1, 2, 2] },
])('$stages stages are paid at $landings landings', ({ landings, stages, paid }) => {
  // With 5 stages over 3 landings: 5/3 rounds up to 2, 10/3 to 4, and the last landing gives all
  // 5.
  expect(paid.map((_, i) => stagesUntil(i + 1, landings, stages))).toEqual(paid);
});

/**
 * Made anew for each test, so a bundle loaded in one doesn't count in the next.
 */
let bundles: PhaseBonusProxy;
beforeEach(() => {
  const tables = new TableProxy();
  // Target 18 belongs to the second bundle. Target 3 isn't listed.
  tables.obj = { BonusAssetSymbolID: [{ id: 1, symbolID: 18, order: 2 }] };
  tables.injectData();
  Facade.getInstance().registerProxy(tables);
  bundles = new PhaseBonusProxy();
});

const hit = (targetId: number, isSelf: boolean, board?: boolean) =>
  ({
    isSelf,
    spinRequest: { targetInfo: JSON.stringify({ targetId }) },
    spinResult: { mechanismResult: { specialFeatureResults: [{ specialFeatureType: 'SF_48', flag: board }] } },
  }) as unknown as SCSyncProtocolData;

test('hits of others wait for the art that they need; the own ones never do', () => {
  const shown = () =>
    [hit(18, true, true), hit(18, false), hit(3, false), hit(3, false, true)].map((sync) => bundles.checkScSync(sync));
  // In order: an own hit, another player's on target 18, a plain one on target 3, and one on
  // target 3 whose flag needs the first bundle.
  expect(shown()).toEqual([true, false, true, false]);
  bundles.onLoadBundleDone({ type: BundleUrlEnum.BONUS_1 });
  expect(shown()).toEqual([true, false, true, true]);
  bundles.onLoadBundleDone({ type: BundleUrlEnum.BONUS_2 });
  expect(shown()).toEqual([true, true, true, true]);
});

test('the second bundle comes although the first is missing, and stands in for nothing of it', () => {
  const asked: unknown[] = [];
  registerCommands([commandOf('LoadResourceCommand', (bundle: number) => void asked.push(bundle))]);
  Facade.getInstance().registerProxy(bundles);
  Facade.getInstance().registerMediator(new PhaseBonusMediator());
  // The third value tells which bundle failed, and the mediator answers by asking for the next
  // one.
  notify(ErrorMessageEvent.SHOW_ERROR, [0, 0, BundleUrlEnum.BONUS_1]);
  expect(asked).toEqual([ExtendBundleIndexEnum.bonus_2]);
  bundles.onLoadBundleDone({ type: BundleUrlEnum.BONUS_2 });
  // The flagged hit still waits, since the bundle it needs has never come.
  expect([hit(18, false), hit(3, false, true)].map((sync) => bundles.checkScSync(sync))).toEqual([true, false]);
});
