/*
 * Plays one refusal through Hand with a stubbed room and sight. The press sends a shot at f1, the
 * authority refuses it, and the next frame has to send one at f2.
 */
import { expect, test, vi } from 'vitest';
import type { Mirror7011Fish } from '../../../../v2/src/mirror7011/records';
import type { Fields } from '../../../../v2/src/primitives';
import type { RoomParts } from '../parts';
import { Hand } from './Hand';
import type { Sight } from './Sight';

/** A paid cannon names the fish that it fires at. */
const TIGER = 11;

test('a fish that the authority refuses is left alone, and the next of its kind fired at', () => {
  vi.useFakeTimers({ now: 1_000_000, toFake: ['performance'] });
  const at = { x: 100, y: 72, z: -50 };
  const swims = { symbolId: 8, generation: 1, bornAt: 0, expiresAt: Infinity };
  const fish = new Map(['f1', 'f2'].map((id) => [id, { ...swims, id } as Mirror7011Fish]));
  const shots: Fields[] = [];
  const model = {
    fish,
    init: { betCredits: [1000], fireIntervalMs: 166 },
    enabledBulletTypes: [TIGER],
    bulletIntervals: {},
    magazines: [],
  };
  const parts = {
    model,
    selfSeat: 0,
    session: 's',
    operation: () => shots.length + 1,
    // Hand also emits a message about the refusal. Filtering by type keeps it out of the shots.
    emit: (message: Fields) => message.type === 'mirror7011.intent.fire' && shots.push(message),
    clock: { now: () => 1_000_000 },
    guns: { turn() {} },
  };
  const sight = {
    aimAt: () => at,
    towards: () => at,
    // Under the finger there is f1 at any point, so a shot at f2 can't come from there.
    fishAt: () => ({ targetFishId: 'f1', targetGeneration: 1 }),
    trackable: (id: string) => fish.get(id) && { fish: fish.get(id), mark: {}, point: { x: 0, y: 0 } },
  };
  const hand = new Hand(parts as unknown as RoomParts, sight as unknown as Sight, () => true);
  hand.choose(TIGER);
  hand.lock();
  hand.press({ x: 0, y: 0 }, 1);
  hand.takeResult({ operationId: shots[0]!.operationId, error: 'MIRROR_TARGET_UNAVAILABLE' });
  // 200 ms are more than the fire interval of 166.
  vi.advanceTimersByTime(200);
  // Has to come before fire, which shoots at the aim stored here.
  hand.follow();
  hand.fire();
  vi.useRealTimers();
  expect(shots.map(({ targetFishId }) => targetFishId)).toEqual(['f1', 'f2']);
});
