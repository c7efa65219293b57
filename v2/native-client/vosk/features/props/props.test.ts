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
  props.rows = ([1, 2] as const).map((type) => ({ type, count: 9, cooldownUntil: 0, activeUntil: 0 }));
  const outcomes = {
    done: undefined,
    refused: Object.assign(new Error('VOSK_PROP_UNAVAILABLE'), { featureSequenceConfirmed: true }),
    lost: new Error('REQUEST_TIMEOUT'),
  };
  const asked: string[] = [];
  const use = async (type: 1 | 2, outcome: keyof typeof outcomes) => {
    played.gateway.request = async (_, { propType, sequence } = {}) => {
      asked.push(`${String(propType)}#${String(sequence)}`);
      if (outcomes[outcome]) throw outcomes[outcome];
      return {};
    };
    await props.use(type).catch(() => {});
  };
  await use(1, 'done');
  await use(1, 'refused');
  await use(1, 'lost');
  await use(1, 'lost');
  await use(2, 'lost');
  await use(2, 'done');
  await use(1, 'done');
  expect(asked).toEqual(['1#1', '1#2', '1#3', '1#3', '2#4', '2#4', '1#5']);
  props.rows = [{ type: 1, count: 1, cooldownUntil: played.battle.time.animation.at + 500, activeUntil: 0 }];
  await use(1, 'done');
  await use(2, 'done');
  expect(asked).toHaveLength(7);
});
