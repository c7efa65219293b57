/*
 * Tests three independent parts of shooting: what a touch does in each strategy, when Pace allows
 * a shot, and which target comes next. The strategies are fetched by name, so their module is also
 * imported just to register them.
 */
import { afterEach, expect, test } from 'vitest';
import { Facade } from '../../../../../shared/mvc';
import { JsUtil } from '../../framework/mvc';
import { BaseConfig } from '../../framework/settings';
import { ProtocolProxy } from '../../protocol/ProtocolProxy';
import { SeatProxy } from '../seats/SeatProxy';
import { nextTarget } from './next-target';
import { Pace } from './Pace';
import type { Aim, ShotStrategy } from './strategies';
import './strategies';

// The setting is shared by all tests, and some cases below turn it off.
afterEach(() => void (BaseConfig.isShowAutoPlay = true));

/**
 * A strategy only stores its aim and passes it on, so a bare object will do.
 */
const FISH = { name: 'fish' } as unknown as Aim;

// The columns touched and empty hold the shots fired, then the timer's last state; lifted is the
// aim left once the finger is up.
test.each([
  { type: 'BazookaOneFireByClickBGAttack', touched: 'shot on', empty: 'on', lifted: undefined },
  { type: 'TigerOneFireByClickSymbolAttack', touched: 'shot off', empty: 'off', lifted: FISH },
  { type: 'DragonContFireByClickSymbolAttack', touched: 'shot on', empty: 'off', lifted: FISH },
  { type: 'DragonContFireByClickSymbolAttack', autoPlay: false, touched: 'shot off', empty: 'off', lifted: FISH },
  { type: 'ContFireByAIAttack', autoPlay: false, touched: 'shot on', empty: 'off', lifted: FISH },
])('a touch with $type, automatic play $autoPlay', ({ type, autoPlay = true, touched, empty, lifted }) => {
  // Strategies that announce a target node ask SeatProxy for the player's own seat.
  for (const proxy of [new ProtocolProxy(), new SeatProxy()]) Facade.getInstance().registerProxy(proxy);
  BaseConfig.isShowAutoPlay = autoPlay;
  const strategy = new (JsUtil.getClassByName(type) as new () => ShotStrategy)();
  let [shots, timer] = ['', ''];
  strategy.setHandler({
    enableShootTimer: () => void (timer = 'on'),
    disableShootTimer: () => void (timer = 'off'),
    shootByManual: () => void (shots += 'shot '),
  });
  // A touch on nothing never shoots. It starts the timer only where the aim follows the finger, as
  // in the first case.
  strategy.onTouchBegin(undefined);
  expect(shots + timer).toBe(empty);
  strategy.onTouchBegin(FISH);
  expect(shots + timer).toBe(touched);
  strategy.onTouchEnd();
  expect(strategy.getTarget()).toBe(lifted);
  strategy.onChangeFortStart();
  expect([strategy.getTarget(), timer]).toEqual([undefined, 'off']);
});

test('a cannon keeps its pace, by hand a faster one, and rests while it is changed', () => {
  const pace = new Pace();
  const times = { manualBufferTime: 100, autoBufferTime: 50, elapsedShootTime: 200 };
  const allowed = () => [pace.allows(true, times), pace.allows(false, times)];
  expect(allowed()).toEqual([true, true]);
  pace.fired();
  // By hand 150 is long enough after a shot, but automatic fire still has to wait.
  pace.advance(150);
  expect(allowed()).toEqual([true, false]);
  pace.rest(100);
  // Only 60 of the 100 of rest are over, so even a shot by hand is refused; the next 40 complete
  // it.
  pace.advance(60);
  expect(allowed()).toEqual([false, false]);
  pace.advance(40);
  expect(allowed()).toEqual([true, true]);
});

test('the next target is of the kind that is wished for first, and the nearest of those', () => {
  const fish = [
    { id: 3, distance: 10 },
    { id: 5, distance: 90 },
    { id: 5, distance: 70 },
    { id: 8, distance: 5 },
  ];
  // Nothing is of kind 7, so kind 5 ranks first, and 70 is nearer than 90. The fish at 5 and 10
  // rank behind both.
  expect(nextTarget(fish, [7, 5, 3])).toBe(fish[2]);
  // Without wishes all rank alike and distance alone decides.
  expect(nextTarget(fish, [])).toBe(fish[3]);
  expect(nextTarget([], [5])).toBeUndefined();
});
