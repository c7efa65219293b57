/*
 * Runs the two capture hooks against a fake game and compares what it played or caught. Each test
 * prepares the game's own methods first and installs the hook afterwards, because the hooks wrap
 * what they find at that moment.
 */
import { expect, test } from 'vitest';
import { FakePelkoGame } from '../../renderer/testing/FakePelkoGame';
import { installPelkoCaptureCarriers } from './carriers';
import { installPelkoSpecialLifecycle } from './special-lifecycle';

/**
 * Type 3 is also what the test gives the installer as the payoff type.
 */
const payoff = (showNumber: number) => ({ aniEffectTypeId: 3, other: { digits: { showNumber } } });

test('a special capture ends once, without money for fish that pay nothing', () => {
  const { main, animations } = new FakePelkoGame();
  const effects = main._aniEffectViewSystem;
  (effects._afterAniDataMap as Map<unknown, object>).set('capture_1', {});
  // Calls executeAnimation through this, so it meets the filter that is in place while the capture
  // ends.
  effects.afterSpEffect = function () {
    for (const amount of [5, 0, 12]) this.executeAnimation!(payoff(amount));
    this.executeAnimation!({ aniEffectTypeId: 4 });
  };
  const hook = installPelkoSpecialLifecycle(effects, 3);
  // The second capture_1 finds the same object, already ended, and capture_2 has no entry, so one
  // ending plays.
  for (const id of ['capture_1', 'capture_1', 'capture_2']) effects.afterSpEffect(id);
  expect(animations).toEqual([payoff(5), payoff(12), { aniEffectTypeId: 4 }]);
  // Outside an ending the filter is gone, and even a payoff of 0 plays.
  effects.executeAnimation!(payoff(0));
  expect(animations).toHaveLength(4);
  hook.dispose();
  (effects._afterAniDataMap as Map<unknown, object>).set('capture_3', {});
  effects.afterSpEffect('capture_3');
  expect(animations).toHaveLength(4);
});

test('a capture shows also fish that the game has lost, each capture once', () => {
  const { main, registry, fish, caught } = new FakePelkoGame();
  const effects = main._aniEffectViewSystem;
  const own = effects._gameMediator;
  const definitions = [...registry.values()].find((exports) => 'GameViewMediatorUser' in exports)!;
  const { register, dispose } = installPelkoCaptureCarriers(effects, definitions);
  // The game knows fish_1 alone; fish_2 has to come from the capture, at 7, 8.
  fish.add({ id: 'fish_1', type: 3 });
  const capture = (key: string) => ({
    key,
    fish: [1, 2].map((generation) => ({ id: `fish_${generation}`, generation, fishType: 3, position: { x: 7, y: 8 } })),
  });
  const event = { hf: { kf: [{ fid: 'fish_1' }, { fid: 'fish_2' }] } };
  expect([register(event, capture('a')), register({}, capture('a')), register({}, undefined)]).toEqual([
    true,
    false,
    true,
  ]);
  effects.hitFish!(event);
  effects.hitFish!(event);
  expect(caught).toEqual([
    { id: 'fish_1', x: 0, y: 0 },
    { id: 'fish_2', x: 7, y: 8 },
  ]);
  expect([fish._aryFishData, effects._gameMediator]).toEqual([[], own]);
  // As many newer keys as are remembered push out 'a', which then counts as new.
  for (let count = 0; count < 4096; count++) register({}, capture(`other ${count}`));
  expect(register({}, capture('a'))).toBe(true);
  dispose();
  expect(register({}, undefined)).toBe(false);
});
