/*
 * Feeds room snapshots to install against a fake battle and reads the outcome from the shared
 * driver and state. The cases cover which fish and magazines outlast a second snapshot, how the
 * bet and the press change around free shots, and what balance the view is told while a prize is
 * held back. Within a test the order of installs matters, since each is judged against what the
 * one before it left behind.
 */
import { press } from '../../../src/hand/hand';
import { expect, test, vi } from 'vitest';
import { state } from '../../main';
import { driver } from '../driver';
import { launch } from '../shots/launch';
import { FakeBattle, fishRecord, snapshotOf } from '../testing/fake-battle';
import { install } from './install';
import { followPurse, updateMembers } from './members';
import { clearBattle } from './release';

test('a later snapshot keeps the pictures of the fish that stay, and hands the others to late captures', () => {
  const remembered: string[] = [];
  new FakeBattle(7001, {
    pymCaptureEffects: { remember: ({ data }: { data: { id: string } }) => remembered.push(data.id) } as never,
  });
  install(snapshotOf(7001, [fishRecord('a', 'dragon7001_1'), fishRecord('b', 'dragon7001_1')]));
  const { node } = driver.fish.get('a')!;
  const gone = driver.fish.get('b')!.node;
  driver.fish.get('a')!.next = { x: 0, y: 0 };
  install(snapshotOf(7001, [fishRecord('a', 'dragon7001_1', { position: { x: 9, y: 9 } })]));
  // The same node object shows that the picture was kept and not built again; the `next` set by
  // hand above has to be gone.
  expect(driver.fish.get('a')).toMatchObject({ node, next: undefined, data: { position: { x: 9, y: 9 } } });
  expect([...driver.fish.keys()]).toEqual(['a']);
  expect(gone.destroyed).toBe(true);
  expect(remembered).toEqual(['b']);
});

test('a member that a snapshot says nothing new of keeps his magazine; an empty one is taken away', () => {
  new FakeBattle(7001);
  const magazine = { type: 2, remaining: 7, power: 300, cannonId: '1' };
  install(snapshotOf(7001, [], [{ magazine }, { magazine }]));
  expect(state.power).toBe(300);
  // The first record has no magazine key, so the old one is carried over. The second has the key
  // with null, which counts as news and wins.
  install(snapshotOf(7001, [], [{}, { magazine: null }]));
  expect(state.room!.members.map((member) => member.magazine)).toEqual([magazine, null]);
});

test('after his free shots a player pays for what he has chosen, and only once he presses again', () => {
  new FakeBattle(7001);
  state.power = 100;
  press(state.hand, 1, { x: 640, y: 300 }, 0);
  const free = { type: 2, remaining: 7, power: 300, cannonId: '1' };
  const seen = [free, { ...free, remaining: 0, inFlight: true }, null].map((magazine) => {
    install(snapshotOf(7001, [], [{ magazine }]));
    return [state.power, state.hand.finger !== undefined];
  });
  // The first install sets 100 aside and puts 300 in its place. At remaining 0 a round is still in
  // flight, so 300 stays; null brings 100 back and lets go of the press.
  expect(seen).toEqual([
    [300, true],
    [300, true],
    [100, false],
  ]);
});

test('paid shots that were under way when he won a free weapon end neither the weapon nor his press', () => {
  new FakeBattle(7001);
  press(state.hand, 1, { x: 640, y: 300 }, 0);
  const snapshot = snapshotOf(7001, [], [{ magazine: { type: 2, remaining: 7, power: 300, cannonId: '1' } }]);
  install(snapshot);
  const combat = { weaponId: 1, projectiles: [], mechanic: { dragon7001: { type: 0 } } };
  launch({ sessionId: 'mine', seq: 1, seat: 0, power: 100, balance: '4900', at: snapshot.at, combat });
  expect([state.room!.members[0], state.hand.finger]).toMatchObject([{ balance: '4900', magazine: { type: 2 } }, 1]);
});

test('the purse tells of a prize when its show is over, and has it all the same when the show has gone', () => {
  const { scene } = new FakeBattle(7003, { packBonus: { unseen: 1000 } as never });
  const update = vi.spyOn(scene.view, 'update');
  const told = () => update.mock.lastCall![0].members[0]!.balance;
  install(snapshotOf(7003, []));
  expect(told()).toBe('4000');
  // Who has nothing else may fire with it meanwhile.
  install(snapshotOf(7003, [], [{ balance: '900' }]));
  // 900 less the 1000 still unseen would be negative, so the shown sum stops at 0.
  expect(told()).toBe('0');
  delete scene.parts.packBonus;
  // Without the part nothing is unseen, which differs from the 1000 kept back, so the members are
  // updated again.
  followPurse(scene);
  expect(told()).toBe('900');
});

test('the drill ends a lock', () => {
  const { scene } = new FakeBattle(7001);
  install(snapshotOf(7001, [], [{ magazine: { type: 4, remaining: 3, power: 1, cannonId: '1' } }]));
  scene.view.setPymMode('lock');
  updateMembers();
  expect(scene.view.pymMode).toBe('normal');
});

test('a battle that was never built can be left', () => {
  driver.scene = undefined;
  expect(clearBattle).not.toThrow();
});
