/*
 * These tests drive the renderer in a room from openRoom and read the outcome from the game's own
 * lists of swimming and formation fish. They cover fish that come, grow, are hit and leave, and
 * formations that start later than their news. Time stands still unless a test moves the clock and
 * runs the stored timeouts itself.
 */
import { expect, test } from 'vitest';
import { openRoom } from '../testing/open-room';

/** What the authority tells of the fish in that place of the first formation. */
const inFormation = (row: number, symbolId: number, fields: object = {}) => ({
  pathId: 700_000 + row,
  vosk: { schema: 1, sourceSymbolId: symbolId, ruleVersion: 'rule-1', formationId: 0, ...fields },
});

test.each([14003, 38002] as const)('the fish of %i come and go with the authority’s', (sourceId) => {
  const { game, renderer, spawn } = openRoom(sourceId);
  // The third argument of the cast differs by game because symbol 31 is used for 14003 and symbol
  // 19 for 38002.
  const fish = [spawn(1), spawn(sourceId === 14003 ? 31 : 19), spawn(2)];
  renderer.fish(fish, []);
  const ids = fish.map(({ localId }) => localId);
  expect([...game.fishManager.swimming.keys()]).toEqual(ids);
  // The second list names the fish that leave, so with an empty first list the other two must
  // stay, in the same order.
  renderer.fish([], ids.slice(0, 1));
  expect([...game.fishManager.swimming.keys()]).toEqual(ids.slice(1));
});

test('a formation shows the authority’s fish alone, as far as they have come by then', () => {
  const { game, renderer, spawn, clock, table } = openRoom(38002);
  // Places 0 and 2 get fish and place 1 none, and the fish in place 2 is not due until a second
  // after the room's time.
  const visibleAt = table.room.at + 1000;
  const fish = [spawn(20, inFormation(0, 20)), spawn(1, inFormation(2, 1, { visibleAt }))];
  const { elapsedMs, visibleInMs } = fish[1]!.fish.vosk;
  renderer.wave(fish, 0);
  expect(game.fishManager.inFormation.size).toBe(0);
  // Moving the clock alone shows nothing: the wave waits in a timeout, which has to be run by hand
  // once the time has come.
  clock.now += visibleInMs;
  game.timeouts.forEach((end) => end());
  const shown = [...game.fishManager.inFormation.values()];
  expect(shown.map(({ fishID }) => fishID)).toEqual(fish.map(({ localId }) => localId));
  // The fish is created late, so the wait is added to the time it had already swum, and it appears
  // where the authority has it by then.
  expect(shown[1]!.option).toMatchObject({ creatTime: clock.now, alreadyRunTime: elapsedMs + visibleInMs });
  // Path 700003 gives index 3, which lies beyond the rows of this formation.
  expect(() => renderer.wave([spawn(1, inFormation(3, 1))], 0)).toThrow('VOSK_FORMATION_INDEX');
});

test('a fish that looks like the growing one stays as it is, also when it comes back', () => {
  const { game, renderer, spawn } = openRoom(14003);
  // Symbol 8 borrows the looks of 31, yet only the real 31 may be marked as growing.
  const fish = [spawn(31), spawn(8, { visualSymbolId: 31 })];
  const growing = () => [...game.fishManager.swimming.values()].map(({ option }) => option.isGrowUp);
  renderer.fish(fish, []);
  expect(growing()).toEqual([true, false]);
  // Emptying the list by hand makes specialTargets build both fish again, which must give the same
  // marks.
  game.fishManager.swimming.clear();
  renderer.specialTargets(fish);
  expect(growing()).toEqual([true, false]);
});

test('the growing fish grows, and never back', () => {
  const { game, renderer, spawn } = openRoom(38001);
  const { localId, fish } = spawn(31, { multiple: 40 });
  const stage = (level: number, changes: object = {}) =>
    renderer.fishState([{ localId, fish: { ...fish, vosk: { ...fish.vosk, level, ...changes } } }]);
  renderer.fish([{ localId, fish }], []);
  stage(2);
  // Telling stage 2 again changes nothing, so the list of fates below has one entry for it.
  stage(2);
  // Without a multiple there is nothing to hand to the growing animation, so the fish is reset at
  // stage 3 instead.
  stage(3, { displayMultiple: undefined });
  expect(game.fishManager.swimming.get(localId)!.fate).toEqual(['grown to 2 for 40', 'reset at 3']);
  expect(() => stage(1)).toThrow('VOSK_GROWTH_REGRESSION');
});

test('fish that have left are made once more for what hits them', () => {
  const { game, renderer, spawn } = openRoom(14003);
  const [swimmer, walker] = [spawn(1), spawn(1, inFormation(1, 1))];
  // Neither fish was ever shown here, so both have to be made from what the authority tells of
  // them.
  renderer.specialTargets([swimmer, walker]);
  const made = [...game.fishManager.swimming.values(), ...game.fishManager.inFormation.values()];
  const { position } = swimmer.fish.vosk;
  expect(made).toMatchObject([
    { isTouchable: false, node: { position }, option: { pathData: { id: swimmer.fish.vosk.pathId } } },
    { isTouchable: false, node: { position }, option: { disableSpeed: true } },
  ]);
  const change = (fields: object) => [
    { ...swimmer, fish: { ...swimmer.fish, vosk: { ...swimmer.fish.vosk, ...fields } } },
  ];
  // The same fish told again with another path contradicts what is already known of it, and is
  // refused.
  expect(() => renderer.specialTargets(change({ pathId: 301000 }))).toThrow('VOSK_HIT_SNAPSHOT_MUTATION');
  expect(() => renderer.specialTargets(change({ startsInMs: 300 }))).toThrow('VOSK_IMPACT_FUTURE_FISH');
});

test('a fish that spins to death, or flees from a wave, is left to it but can’t be hit', () => {
  const { game, renderer, spawn } = openRoom(14003);
  const fish = [spawn(1), spawn(1), spawn(1), spawn(1)];
  const [spinning, killed, fleeing, gone] = fish.map(({ localId }) => localId) as [number, number, number, number];
  renderer.fish(fish, []);
  // The two deaths differ in the last argument alone: with 0 the fish stays for its spin, with 4
  // it is gone from the list afterwards.
  game.fishManager.hitFish(spinning, true, 20, 0);
  game.fishManager.hitFish(killed, true, 20, 4);
  // All four are told to leave, but the spinning one is kept for its death and the fleeing one,
  // named in the set, for its flight.
  renderer.fish([], [spinning, killed, fleeing, gone], new Set([fleeing]));
  expect([...game.fishManager.swimming.values()]).toMatchObject([
    { fishID: spinning, isTouchable: false },
    { fishID: fleeing, isTouchable: false },
  ]);
  // The hold on the spinning fish ends when the game itself removes it, so as many holds are
  // released as were acquired.
  game.fishManager.removeFish(spinning);
  expect(game.main).toMatchObject({ __voskCaptureDiagnostics: { acquired: 1, released: 1, active: [] } });
});
