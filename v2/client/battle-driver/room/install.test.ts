import { expect, test } from 'vitest';
import { state } from '../../main';
import { driver } from '../driver';
import { FakeBattle, fishRecord, snapshotOf } from '../testing/fake-battle';
import { install } from './install';
import { updateMembers } from './members';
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
  install(snapshotOf(7001, [], [{}, { magazine: null }]));
  expect(state.room!.members.map((member) => member.magazine)).toEqual([magazine, null]);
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
