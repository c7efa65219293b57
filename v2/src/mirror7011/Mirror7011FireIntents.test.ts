import { expect, test } from 'vitest';
import { Mirror7011FireIntents } from './Mirror7011FireIntents';

const UUID = '01234567-89ab-cdef-0123-456789abcdef';
const scope = { roomId: 'room_1', sessionId: 'session_1', epoch: 1 };
const intent = (serial: number, fields: object = {}) => ({
  operationId: `m7011:${UUID}:${serial}`,
  power: 50,
  aimX: -4096,
  aimY: 3,
  ...fields,
});

function intents(capacity?: number) {
  const made = new Mirror7011FireIntents(capacity);
  made.configure(scope);
  return made;
}

test('a shot is fired once, also when the page repeats a refused one', async () => {
  const page = intents();
  let shots = 0;
  const refuse = async () => {
    shots += 1;
    throw new Error('FIRE_TOO_FAST');
  };
  const first = page.execute(scope, intent(1), refuse);
  // Comes while the first is still under way, and the third call after it was refused. All three
  // get the one outcome, and `refuse` runs once.
  const repeat = page.execute(scope, intent(1), refuse);
  await expect(first).rejects.toThrow('FIRE_TOO_FAST');
  await expect(repeat).rejects.toThrow('FIRE_TOO_FAST');
  await expect(page.execute(scope, intent(1), refuse)).rejects.toThrow('FIRE_TOO_FAST');
  expect([shots, page.size, page.pending]).toEqual([1, 1, 0]);
});

test.each([
  ['no bet', { power: 0 }, 'FIRE_INTENT'],
  ['an aim too far off', { aimX: 4096.5 }, 'FIRE_INTENT'],
  ['an unknown bullet', { bulletType: 6 }, 'BULLET_TYPE'],
  ['half a target', { targetFishId: 'fish_1' }, 'FIRE_TARGET'],
  ['other content', { operationId: `m7011:${UUID}:5`, power: 100 }, 'INTENT_CONTENT_CONFLICT'],
  ['an older serial', { operationId: `m7011:${UUID}:4` }, 'INTENT_EXPIRED'],
  ['another page', { operationId: `m7011:${UUID.toUpperCase()}:6` }, 'INTENT_INSTANCE'],
])('%s is refused', async (_, fields, code) => {
  const page = intents();
  // Serial 5 is settled first, which gives the later rows something to clash with: 5 again with
  // another power, 4 as an older one, and 6 under a UUID that differs only in case.
  await page.execute(scope, intent(5), async () => 'shot');
  const refused = page.execute(scope, { ...intent(6), ...fields }, async () => 'shot');
  await expect(refused).rejects.toThrow(`MIRROR7011_${code}`);
});

test('each room starts anew, and a full one gives up what has settled', async () => {
  const page = intents(1);
  const fire = async () => 'shot';
  // Never settles, so it holds the only place and the next intent finds no room.
  void page.execute(scope, intent(1), () => new Promise(() => {}));
  await expect(page.execute(scope, intent(2), fire)).rejects.toThrow('MIRROR7011_INTENT_BUSY');
  // An equal scope in a new object is still the same room, so the waiting intent is kept.
  page.configure({ ...scope });
  expect(page.size).toBe(1);

  const next = { ...scope, epoch: 2 };
  page.configure(next);
  await expect(page.execute(scope, intent(1), fire)).rejects.toThrow('MIRROR7011_INTENT_SCOPE');
  await page.execute(next, intent(1), fire);
  // The first shot has settled and gives up its place, so the size stays 1.
  await page.execute(next, intent(2), fire);
  expect(page.size).toBe(1);
});
