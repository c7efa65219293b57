import { beforeEach, expect, test, vi } from 'vitest';
import { refuse } from '../../../src/hand/hand';
import { state } from '../../main';
import { setPymMode } from '../controls/attack-mode';
import { driver } from '../driver';
import { install } from '../room/install';
import { FakeBattle, fishRecord, snapshotOf } from '../testing/fake-battle';
import { currentPymTarget, pickPymTarget } from './lock-target';

let battle: FakeBattle;

/** Puts these fish into the sea; the first of them is locked. */
function lockFirst(pack: number, ...fish: readonly (readonly [id: string, symbol: number])[]): void {
  vi.useFakeTimers({ now: 1_000_000 });
  battle = new FakeBattle(pack);
  install(
    snapshotOf(
      pack,
      fish.map(([id, symbol]) => fishRecord(id, `dragon${pack}_${symbol}`)),
    ),
  );
  [...driver.fish.values()].forEach(({ node }, i) => {
    node.at(600 - 200 * i, 300).visible = true;
    node.draw.rect(-80, -40, 160, 80, { fill: '#ffffff' });
  });
  setPymMode('lock');
  pickPymTarget(battle.scene, { x: 610, y: 310 });
}

const locked = () => currentPymTarget(battle.scene)?.data.id;

beforeEach(() => lockFirst(7001, ['a', 11], ['other', 12], ['b', 11], ['c', 11]));

test('the lock stays on its fish, then takes the next of its kind, and waits for one', () => {
  expect(locked()).toBe('a');
  driver.fish.get('b')!.node.visible = false;
  driver.fish.delete('a');
  expect(locked()).toBe('c');
  driver.fish.delete('c');
  expect(locked()).toBeUndefined();
  driver.fish.get('b')!.node.visible = true;
  expect(locked()).toBe('b');
  pickPymTarget(battle.scene, { x: 10, y: 10 });
  expect(locked()).toBeUndefined();
});

test('a refused fish stays out, though it still shows, until the player wants it again', () => {
  refuse(state.hand, driver.fish.get('a')!.data, performance.now());
  expect(locked()).toBeUndefined();
  pickPymTarget(battle.scene, { x: 610, y: 310 });
  expect(locked()).toBe('a');
});

test('one whose picture is still to come takes no paid shots', () => {
  Object.assign(driver.fish.get('a')!, { visual: { lacksPicture: true } });
  expect(locked()).toBe('b');
  expect(pickPymTarget(battle.scene, { x: 610, y: 310 })).toBeUndefined();
});

test('a fish that has come back as another one loses the lock', () => {
  driver.fish.get('a')!.data.generation = 2;
  driver.fish.delete('b');
  expect(locked()).toBe('a');
  expect(state.hand.fish?.generation).toBe(2);
});

test.each([
  { pack: 7001, symbol: 202, next: undefined },
  { pack: 7001, symbol: 201, next: 'b' },
  { pack: 7004, symbol: 201, next: undefined },
])('after fish $symbol of $pack comes $next', ({ pack, symbol, next }) => {
  lockFirst(pack, ['a', symbol], ['b', symbol]);
  driver.fish.delete('a');
  expect(locked()).toBe(next);
});
