/*
 * Follows the numbers under which props are asked for through uses that succeed, are refused or
 * get no answer.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { enterRoom } from '../../room/testing/openRoom';

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

test('every use of a prop has its own number, but for one whose outcome nobody knows', async () => {
  const played = await enterRoom(38003);
  played.pass();
  const props = played.battle.features.props!;
  // The flag on the refusal says that its number is settled; the lost one has no such flag, so its
  // number stays open.
  const outcomes = {
    done: undefined,
    refused: Object.assign(new Error('VOSK_PROP_UNAVAILABLE'), { featureSequenceConfirmed: true }),
    lost: new Error('REQUEST_TIMEOUT'),
  };
  const asked: string[] = [];
  const use = async (type: 1 | 2, outcome: keyof typeof outcomes) => {
    // New rows before each use, because the row of a prop just used is blocked until another
    // replaces it.
    props.rows = ([1, 2] as const).map((each) => ({ type: each, count: 9, cooldownUntil: 0, activeUntil: 0 }));
    played.gateway.request = async (_, { propType, sequence } = {}) => {
      asked.push(`${String(propType)}#${String(sequence)}`);
      if (outcomes[outcome]) throw outcomes[outcome];
      return {};
    };
    // A failed use throws on to its caller, and here only the numbers matter.
    await props.use(type).catch(() => {});
  };
  await use(1, 'done');
  await use(1, 'refused');
  await use(1, 'lost');
  await use(1, 'lost');
  await use(2, 'lost');
  await use(2, 'done');
  await use(1, 'done');
  // No state has told of that use yet.
  await props.use(1);
  // The lost 3 is repeated. The other type takes 4 and repeats it until done, and then comes 5.
  // The last call has asked for nothing.
  expect(asked).toEqual(['1#1', '1#2', '1#3', '1#3', '2#4', '2#4', '1#5']);
  // One prop is still cooling down and the other has no row, so neither is asked for.
  props.rows = [{ type: 1, count: 1, cooldownUntil: played.battle.time.animation.at + 500, activeUntil: 0 }];
  await props.use(1);
  await props.use(2);
  expect(asked).toHaveLength(7);
});
