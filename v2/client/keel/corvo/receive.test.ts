/*
 * Checks what the adapter tells the page when room states arrive, message by message. A fake room
 * holds the players, fish, shots and cannons; a test changes it, asks for the next state and
 * compares the messages with the changes. Many cases call for a further state that tells nothing,
 * because news must come once although states keep listing the same things. Time matters as well:
 * the room's clock decides when a missing shot or cannon is given up.
 */
import { expect, test, vi } from 'vitest';
import { GAUSS_CONTRACT, LIGHTNING_CONTRACT } from '../../../src/mirror-corvo/room-state';
import type { Fields } from '../../../src/primitives';
import { FakeGateway } from '../testing/FakeGateway';
import { fakePlayer, FakeRoom } from '../testing/FakeRoom';
import { KeelCorvoAdapter } from './KeelCorvoAdapter';

async function enter(room = new FakeRoom()) {
  const gateway = new FakeGateway(21008, {}, room.scope);
  gateway.room = room.next();
  const corvo = new KeelCorvoAdapter(gateway);
  const { releaseId: templateId } = gateway.selected;
  const operationId = `corvo_${'0'.repeat(32)}_1`;
  const request = { templateId, operationId, kind: 'extension' } as const;
  await corvo.request({ ...request, command: 'EV_GS_JOIN_FISHING', body: { roomIndex: 0 } });
  const fire = async (bulletID: string) => {
    const shot = { bulletID, bulletType: '1', totalBet: 5000, fortAngle: 0 };
    await corvo.request({ ...request, command: 'EV_GS_FIRE', body: shot, scope: room.scope });
  };
  /** What the next state tells before the world. */
  const news = (): Fields[] => {
    // Each call moves the room on by one state, so calling it twice tests two states. The world
    // must be the last message; it is taken off, and the rest are flattened for short comparisons.
    const messages = corvo.receive(room.next());
    expect(messages.pop()!.command).toBe('V2_WORLD');
    return messages.map(({ command, body }) => ({ command, ...body }));
  };
  return { room, gateway, fire, news };
}

const other = { sessionId: 'session_1', seat: 1 };
/**
 * The parts add up: 300 for the fish and 200 left over make the 500 of the reward in gaussHit. A
 * test that changes one part has to keep the sum, unless it wants a refusal.
 */
const gauss = (fields: Fields = {}) => ({
  contract: GAUSS_CONTRACT,
  grantId: 'gauss_1',
  effectId: 'gauss_1_9',
  phase: 'finish',
  power: 5000,
  extraBetMode: 1,
  freeCount: 0,
  triggerCount: 4,
  totalBudget: '900',
  budgetRemaining: '0',
  unusedRefundPerShot: '30',
  hitRewardUnits: '300',
  unmatchedRewardUnits: '200',
  ...fields,
});
const gaussHit = (fields: Fields = {}) => ({ captured: false, fishId: 'f1-1', reward: '500', gauss: gauss(fields) });

test('players who come and go are told once, also where one takes the seat of another', async () => {
  const { room, news } = await enter();
  expect(news()).toEqual([]);
  // Seat 1 keeps its number but gets another session, so the old player must log out before the
  // new one logs in.
  room.players = [fakePlayer(0), fakePlayer(1, { sessionId: 'session_9', displayId: '109' }), fakePlayer(2)];
  expect(news()).toMatchObject([
    { command: 'EV_SG_OTHERS_LOGOUT', location: 1 },
    { command: 'EV_SG_OTHERS_LOGIN', location: 1, accountId: '109' },
    { command: 'EV_SG_OTHERS_LOGIN', location: 2 },
  ]);
  expect(news()).toEqual([]);
  room.players = [fakePlayer(0)];
  expect(news()).toMatchObject([{ location: 1 }, { location: 2 }]);
});

test('after a gap the others come anew, with what they have won meanwhile', async () => {
  const { room, news } = await enter();
  const grant = gauss({ freeCount: 12 });
  // Both players hold a magazine, but the list of weapons expected below has one entry, and
  // toMatchObject compares array lengths: the own one must not be in it.
  room.features = ['session_0', 'session_1'].map((sessionId) => ({
    type: 'free-magazine',
    sessionId,
    ...grant,
  })) as never;
  room.players[1]!.balanceUnits = '777';
  room.family = { hasGap: true };
  expect(news()).toMatchObject([
    { command: 'EV_SG_OTHERS_LOGOUT', location: 1 },
    { command: 'EV_SG_OTHERS_LOGIN', location: 1, userPoint: 777 },
    { command: 'V2_LIGHTNING_STATE', weapons: [{ location: 1 }] },
    { command: 'V2_GAUSS_STATE', weapons: [{ location: 1, freeCount: 12 }] },
  ]);
  room.family = {};
  expect(news()).toEqual([]);
});

test('after a silence fish go that others have caught meanwhile, and none whose end the game shows', async () => {
  const pond = new FakeRoom();
  const first = pond.addFish(1);
  const { room, news } = await enter(pond);
  const gone = () => news().filter(({ command }) => command === 'V2_REMOVE');
  // He may look away while he enters.
  room.removeFish(first);
  room.family = { isUnheard: true };
  expect(gone()).toEqual([{ command: 'V2_REMOVE', ids: [first.id] }]);
  room.family = {};
  // Three ways to leave: caught by another without an event, caught by the player, and expired.
  // The fourth fish, added below, stays and must not be named.
  const [caught, own, left] = [room.addFish(1), room.addFish(1), room.addFish(1, { expiresAt: room.at + 60 })];
  room.addFish(1);
  news();
  // The player's own news come while he looks away, too.
  room.removeFish(caught);
  // Outside a silence, a fish that is missing from the list isn't reported at once; that is made
  // up for after the gap.
  expect(news()).toEqual([]);
  room.happen('impact', { fishId: own.id, captured: true, reward: '80' });
  for (const fish of [own, left]) room.removeFish(fish);
  room.family = { hasGap: true };
  // The hit shows the end of the own fish and the expiry that of the other, so one id is left.
  expect(gone()).toEqual([{ command: 'V2_REMOVE', ids: [caught.id] }]);
});

test('own shots end that the state no longer lists, whether or not their ends are told', async () => {
  const { room, gateway, fire, news } = await enter();
  await fire('n1');
  await fire('n2');
  room.projectiles = [{ sessionId: 'session_0', shotSeq: 1 }];
  // A shot gets 1000 ms to appear in a state. These 900 bring n1 and n2 close to that, while n3 is
  // fired later and has its own time to wait.
  room.at += 900;
  // The next state is on its way when this one is fired.
  gateway.room = room.next(0);
  await fire('n3');
  const end = { command: 'V2_BULLET_END', location: 0, userPoint: 1_000_000, refund: false };
  const ends = () => news().map(({ bulletID }) => bulletID);
  // The state leaves out n2 already, but the shot is not yet old enough.
  expect(ends()).toEqual([]);
  expect(news()).toEqual([{ ...end, bulletID: 'n2', timeStamp: room.at }]);
  room.projectiles = [];
  // n1 was listed until now and is past its waiting time, so it ends with the first state that
  // omits it.
  expect(ends()).toEqual(['n1']);
  room.at += 900;
  expect(ends()).toEqual(['n3']);
  expect(ends()).toEqual([]);
});

test('won cannons are told of by the state alone, where no event tells of them', async () => {
  const { room, news } = await enter();
  const own = { type: 'free-magazine', sessionId: 'session_0', ...gauss({ triggerCount: 0, freeCount: 12 }) };
  const beam = { active: true, grantId: 'l1', power: 5000, basisPower: 5000, extraBetMode: 1 };
  const meters = (grant?: object) => ({
    lightningStates: [{ ...other, bonusCumulativeRate: 0, bonusRateBase: 1, ...(grant && { grant }) }],
  });
  const grants = () => news().flatMap(({ weapons = [] }) => weapons as Fields[]);
  room.features = [own] as never;
  expect(grants()).toMatchObject([{ location: 0 }, { location: 0, freeCount: 12 }]);
  expect(grants()).toEqual([]);
  // A refill, and the neighbour's beam.
  Object.assign(own, { triggerCount: 1, freeCount: 22 });
  // The room holds the same own object, so the assignment above changes its features too. The
  // raised triggerCount, 0 to 1, is what marks a refill; a changed freeCount alone would not.
  room.family = meters({ ...beam, expiresAt: room.at + 120 });
  expect(grants()).toMatchObject([{ location: 0 }, { location: 1, grant: beam }, { location: 0, freeCount: 22 }]);
  expect(news()).toEqual([]);

  room.features = [];
  // The cannons have left the state, but their ends are held back for up to a second.
  expect(news()).toEqual([]);
  // An event may still tell what they have brought.
  room.at += 900;
  // The wait is over now, so the ends are made from the last known grants.
  const finish = { phase: 'finish' };
  const rows = news().flatMap(({ entity }) => entity as { location: number; extension: Fields }[]);
  expect(rows).toMatchObject([
    { location: 0, extension: { v2Gauss: { ...finish, grantId: 'gauss_1' } } },
    { location: 1, extension: { v2Lightning: { ...finish, grantId: 'l1' } } },
  ]);
  expect(news()).toEqual([]);
});

/** In states: how many list the cannon, and how many come before the one that tells the end. */
test.each([
  { why: 'before the last state that lists the cannon', listed: 3, untold: 1 },
  { why: 'with the only state that lists the cannon', listed: 1, untold: 0 },
  { why: 'some states after the last that lists the cannon', listed: 1, untold: 4 },
])('the end of a won cannon is told once, also where it comes $why', async ({ listed, untold }) => {
  const { room, news } = await enter();
  const grant = { type: 'free-magazine', sessionId: 'session_0', ...gauss({ freeCount: 1 }) };
  const told: Fields[] = [];
  // Forty states run past the waiting time, so an end made up in addition to the told one would
  // show.
  for (let states = 0; states < 40; states++) {
    room.features = (states < listed ? [grant] : []) as never;
    // So old that the next state doesn't repeat it: not every server does.
    if (states === untold) room.happen('impact', { at: room.at - 900, ...gaussHit() });
    told.push(...news());
  }
  const ends = told.flatMap(({ entity = [] }) => entity as Fields[]);
  expect(ends).toMatchObject([{ winPoint: 300 }, { winPoint: 200 }]);
});

test("another player's shot is shown from its launch to its end", async () => {
  const { room, news } = await enter();
  // No basis is given, so the bet is 15000 / 3 = 5000, and the direction (-1, 0) from seat 1 is an
  // angle of 90.
  const launch = { ...other, shotSeq: 41, power: 15000, direction: { x: -1, y: 0 }, extraBetMode: 3 };
  room.happen('launch', launch);
  // Launch and end lie in one state, so the record made by the first must be there for the second.
  room.happen('impact', { ...other, shotSeq: 41, fishId: 'f7-1', captured: true, reward: '80' });
  const [fire, end, sync] = news();
  const extension = '{"freeCount":0,"isExtraBet":true,"extraBetBulletType":"8"}';
  const shot = { bulletID: 'r1_41', bulletType: '8', totalBet: 5000, fortAngle: 90, lockFishID: '', extension };
  expect(fire).toEqual({ command: 'EV_SG_FIRE', entity: [{ location: 1, ...shot }] });
  expect(end).toMatchObject({ command: 'V2_BULLET_END', location: 1, bulletID: 'r1_41', refund: false });
  expect(sync).toMatchObject({ entity: [{ fishID: 'f7-1', bulletType: '8', winPoint: 80 }] });
  expect(news()).toEqual([]);
});

test('the rest of a gauss budget is shown beside what the last fish brought', async () => {
  const { room, news } = await enter();
  // Some name the contract so. The game knows it by one name.
  room.happen('impact', gaussHit({ contract: undefined, rulesVersion: GAUSS_CONTRACT }));
  // With nothing for the fish there is one row, and its effectId stays without a suffix.
  room.happen('impact', gaussHit({ hitRewardUnits: '0', unmatchedRewardUnits: '500' }));
  const rows = news().flatMap(({ entity }) => entity as { winPoint: number; fishID: string; extension: Fields }[]);
  expect(rows.map(({ extension }) => (extension.v2Gauss as Fields).contract)).toEqual(rows.map(() => GAUSS_CONTRACT));
  expect(rows.map(({ winPoint, fishID, extension }) => [winPoint, fishID, extension.v2Gauss])).toMatchObject([
    [300, 'gauss-unused', { effectId: 'gauss_1_9:hit', presentationPart: 'hit', unmatchedRewardUnits: '0' }],
    [200, 'gauss-unused', { effectId: 'gauss_1_9:unmatched', presentationPart: 'unmatched', hitRewardUnits: '0' }],
    [500, 'gauss-unused', { effectId: 'gauss_1_9', presentationPart: 'unmatched' }],
  ]);
});

test('a gauss cannon that is filled up gains what was added, not all that it has now', async () => {
  const { room, news } = await enter();
  const refill = {
    phase: 'grant',
    freeCount: 40,
    addedFreeCount: 30,
    hitRewardUnits: '500',
    unmatchedRewardUnits: '0',
  };
  room.happen('impact', { ...gaussHit(refill), captured: true });
  expect(news()).toMatchObject([{ entity: [{ extension: { addExtraBullet: [30, 0] } }] }]);
});

test('fish leave the field also when the player who drove them off is gone', async () => {
  const { room, news } = await enter();
  // session_9 isn't among the players, so the removal can't depend on finding him.
  room.happen('impact', { sessionId: 'session_9', removedFishIds: ['f3-1'] });
  expect(news()).toEqual([{ command: 'V2_REMOVE', ids: ['f3-1'] }]);
});

/**
 * A basis of 50 at mode 3 would take a stake of 150, so 100 fits no bet.
 */
const lightning = { grantId: 'l1', phase: 'grant', contract: LIGHTNING_CONTRACT, power: 100, basisPower: 50 };

// Among the broken rules, 301 + 200 misses the reward of 500, 901 left exceeds a budget of 900,
// and 10 / 6 is no whole bet.
test.each<[string, string, Fields, string]>([
  ['a rest before the end', 'impact', gaussHit({ phase: 'shot' }), 'GAUSS_PRESENTATION'],
  ['parts that miss the reward', 'impact', gaussHit({ hitRewardUnits: '301' }), 'GAUSS_PRESENTATION'],
  ['more left than there was', 'impact', gaussHit({ budgetRemaining: '901' }), 'GAUSS_PRESENTATION'],
  ['a mode that nobody has', 'launch', { power: 10, extraBetMode: 2, direction: { x: 0, y: 1 } }, 'REMOTE_SHOT'],
  ['half a unit for a bet', 'launch', { power: 10, extraBetMode: 6, direction: { x: 0, y: 1 } }, 'REMOTE_SHOT'],
  ['a stake that is no bet', 'corvo-lightning-grant', { lightning: { ...lightning, extraBetMode: 3 } }, 'LIGHTNING_'],
])('%s of another player costs its own news alone', async (_, kind, fields, code) => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const { room, news } = await enter();
  room.family = { lightningStates: [{ ...other, bonusCumulativeRate: 0, grant: { active: true, grantId: 'l1' } }] };
  room.happen(kind, { ...other, ...fields });
  // The second event is valid and comes in the same state, so it shows that the failure of the
  // first stays with the first.
  room.happen('impact', { ...other, removedFishIds: ['f1-1'] });
  // One more message follows the removal, hence the second place from the end.
  expect(news().at(-2)).toMatchObject({ command: 'V2_REMOVE' });
  expect(report.mock.calls.join()).toContain(`MIRROR_CORVO_${code}`);
  report.mockRestore();
});
