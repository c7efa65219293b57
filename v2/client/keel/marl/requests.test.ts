/*
 * Sends the game's requests to a MarlTable and checks the replies, the calls that reach the
 * gateway and the errors. It covers login and entry, single questions, shots, wheels and the
 * steering of beams and lasers; some tests go on to told() to see that replies and later news
 * agree. The gateway is steered through onFire and onFeature and records its calls in shots and
 * features. Tests that need a room before they ask set gateway.room to table.next().
 */
import { expect, test } from 'vitest';
import { MARL_LASER_TERMS } from '../../../src/mirror-marl/laser-terms';
import { DomainError, type Fields } from '../../../src/primitives';
import { FeatureRefusal } from '../features/feature-refusal';
import { MarlTable, numbers } from './testing/MarlTable';

test('a game logs in, takes a seat and gets the room', async () => {
  const table = new MarlTable(5004, {
    fish: [{ symbolId: 1, kind: 'fish', multiple: 2 }],
    marlRules: {
      contract: 'marl-original-derived-v1',
      ruleVersion: 'rules-1',
      fixedAwardBaseUnitsByTier: { beginner: '2', intermediate: '20', advanced: '200' },
    },
  });
  // Login has to work with neither a scope nor a world, and its reply names the world for what
  // follows.
  const login = await table.ask(1, 0, {}, { scope: undefined, clientWorld: undefined });
  expect(login.world?.sourceId).toBe(5004);
  // The antes 2, 20 and 200 are the fixed awards of the three tiers, and the multiple of 2 is
  // shown as a fish_rate of 200.
  expect(login.messages[0]!.body).toMatchObject({
    code: 1,
    role: { roleId: '100', jetton: '1000000' },
    room_info: [{ room_type: 1, ante: 2, battery: [2500, 5000, 10000] }, { ante: 20 }, { ante: 200 }],
    fish_info: [{ fish_type: 1, fish_class: 1, fish_speed: 150, fish_rate: 200 }],
  });

  // Already frozen for 100 when it is added. The clock moves on by 50 before the list is asked
  // for, which makes the frozen_time_ms of 150 below.
  table.swim('fish_7', 1, { freezeSpans: [[table.at - 100, table.at + 9000]], valentineCode: 2 });
  table.swim('fish_8', 1, { bornAt: table.at + 5000 });
  table.family = { frozenUntil: table.at + 9000 };
  // The requests read the room from the gateway, so the fish and the freeze have to be in place
  // before this.
  table.gateway.room = table.next();
  expect(await table.ask(21, 0, { type: 2 })).toMatchObject({
    scope: table.scope,
    messages: [{ service: 21, cmd: 1 }],
  });
  const { messages } = await table.ask(21, 4);
  const listed = { id: '7', type: 1, create_time_ms: table.at - 50, frozen_time_ms: 150, code: 2, level: 0 };
  expect(numbers(messages)).toEqual(['21/5', '21/21']);
  // Compares the whole list, so it also proves that the unborn fish_8 is left out.
  expect(messages[0]!.body.fish_list).toEqual([expect.objectContaining(listed)]);
  // The list has already shown fish_7, so the next state must not announce it a second time.
  expect(numbers(table.told())).not.toContain('21/13');
});

/**
 * A scope with the session of the other player at the table.
 */
const FOREIGN = { roomId: 'room_1', sessionId: 'session_1', epoch: 1 };

// A row holds the game, the request as service, command, body and options, and the answer: a text
// is the expected error, an array the bodies of all messages. The heartbeat id has twenty digits,
// more than a JavaScript number can hold exactly, and must come back unchanged. A uid of null
// counts as the player himself, while '101' is refused.
test.each<[string, 5001 | 5004 | 5009, [number, number, Fields?, Fields?], string | Fields[]]>([
  ['a long heartbeat', 5001, [0, 0, { id: '9'.repeat(20) }], [{ id: '9'.repeat(20) }]],
  ['a broken heartbeat', 5001, [0, 0, { id: '1x' }], 'MIRROR_MARL_HEARTBEAT'],
  ['a part of the game that is offline', 5004, [28, 9, {}, { scope: undefined }], [{ count: 0 }]],
  ['the same where the game has none', 5001, [28, 9], 'KEEL_MARL_FEATURE_ADAPTER_PENDING'],
  ['another player', 5001, [21, 19, { uid: '101' }], 'MIRROR_MARL_OWNER'],
  ['nobody in particular', 5001, [21, 19, { uid: null }], [{ chips: '1000000' }]],
  ['another template', 5001, [21, 19, {}, { templateId: 'other' }], 'MIRROR_MARL_TEMPLATE_CHANGED'],
  ["another player's session", 5001, [21, 19, {}, { scope: FOREIGN }], 'STALE_ROUTE'],
  ['another world', 5001, [21, 2, {}, { clientWorld: undefined }], 'MIRROR_MARL_WORLD_MISMATCH'],
  ['a fourth tier', 5001, [21, 0, { type: 4 }], 'MIRROR_MARL_ROOM_INDEX'],
  ['a power of the room', 5001, [21, 10, { multi: 5000 }], [{ uid: '100', multi: 5000 }]],
  ['a power that it lacks', 5001, [21, 10, { multi: 5001 }], 'POWER_NOT_ALLOWED'],
  [
    'splits without a second stage',
    5009,
    [21, 64],
    [
      {
        split_status: [
          { role_id: '100', status: 0, free_bullet: 0 },
          { role_id: '101', status: 0, free_bullet: 0 },
        ],
      },
    ],
  ],
])('the server answers %s', async (_, sourceId, request, answer) => {
  // Not awaited yet, so that a rejection can be checked as well as a reply.
  const reply = new MarlTable(sourceId).ask(...request);
  if (typeof answer === 'string') await expect(reply).rejects.toThrow(answer);
  else expect((await reply).messages.map(({ body }) => body)).toEqual(answer);
});

test('a shot goes out once, towards where the cannon points', async () => {
  const table = new MarlTable(5001);
  table.swim('fish_3');
  table.gateway.room = table.next();
  const shot = { angel: 90, fishid: '3' };
  // Both are sent before either is answered. Each gets the full reply, but the gateway below sees
  // a single shot.
  const replies = await Promise.all([table.fire('1', shot), table.fire('1', shot)]);
  const body = { uid: '100', multi: 2500, angel: 90, fishid: '3', bulletid: '1', jettonshow: '999900' };
  for (const [message] of replies) expect(message).toMatchObject({ service: 21, cmd: 9, body });
  // The fish id '3' of the game has become fish_3, and the angle of 90 a point to aim at. Its
  // height is compared loosely because it comes from floating-point arithmetic.
  expect(table.gateway.shots).toEqual([
    expect.objectContaining({ betUnits: '2500', targetFishId: 'fish_3', aimX: 1122, aimY: expect.closeTo(38) }),
  ]);
  // Bullet 1 is taken by a shot of power 2500, so the same id with other contents is an error and
  // not a repeat.
  await expect(table.fire('1', { multi: 5000 })).rejects.toThrow('SEQ_REUSED');
  // One fault each: a power that isn't offered, an angle beyond a full turn, and an id of sixteen
  // digits.
  for (const wrong of [{ multi: 1 }, { angel: 360.5 }, { bulletid: '1'.repeat(16) }]) {
    await expect(table.fire('2', wrong)).rejects.toThrow('MIRROR_MARL_SHOT');
  }
});

test('refused shots return to the cannon, and only the lack of money is an error', async () => {
  const table = new MarlTable(5001);
  table.gateway.onFire = () => Promise.reject(new DomainError('FIRE_TOO_FAST'));
  // The refusal is answered with the return of the bullet and the untouched balance, so the
  // request itself succeeds.
  expect(await table.fire('1')).toEqual([
    expect.objectContaining({ cmd: 25, body: expect.objectContaining({ bulletid: '1', jettonshow: '1000000' }) }),
  ]);
  table.gateway.onFire = () => Promise.reject(new DomainError('INSUFFICIENT_COINS'));
  await expect(table.fire('2')).rejects.toThrow('INSUFFICIENT_COINS');
  table.gateway.onFire = () => ({});
  // The same bullet id works once the gateway accepts, so a failed attempt doesn't use it up.
  expect(numbers(await table.fire('2'))).toEqual(['21/9']);
});

test.each([
  { why: 'the same admission keeps its shots', session: 'session_0', told: 1 },
  { why: 'another one starts with nothing', session: 'session_9', told: 0 },
])('$why', async ({ session, told }) => {
  const table = new MarlTable(5001);
  await table.ask(21, 0, { type: 1 });
  await table.fire('77');
  // Only the session of the scope differs between the cases; entering again then decides whether
  // the memory is kept.
  table.gateway.scope = { ...table.scope, sessionId: session };
  await table.ask(21, 0, { type: 1 });
  table.happen('impact', { shotSeq: 1, fishId: 'fish_1', symbolId: 1, captured: true, reward: '5' });
  // The capture of shot 1 can be told only if its record outlived the second entry, since
  // shotResult is silent about shots that it doesn't know.
  expect(numbers(table.told()).filter((number) => number === '21/14')).toHaveLength(told);
  // Leaving gives no message, just the wish to leave.
  expect(await table.ask(21, 12)).toEqual({ messages: [], leaveRequested: true });
});

const WHEEL = {
  grantId: 'wheel_1',
  fishId: 'fish_1',
  circleMultiplier: 6,
  totalAwardUnits: '600',
  pendingUnits: '600',
};

test('a wheel without a second stage is completed once', async () => {
  const table = new MarlTable(5009);
  table.hold('marl-wheel', { ...WHEEL, expiresAt: table.at + 9000 });
  table.gateway.room = table.next();
  // Two requests at once and a third one afterwards: the first pair tests calls that overlap, the
  // last one a wheel that is already completed.
  await Promise.all([table.ask(21, 45), table.ask(21, 45)]);
  await table.ask(21, 45);
  // The array has to match as a whole, so exactly one completion has reached the gateway.
  expect(table.gateway.features).toEqual([
    expect.objectContaining({ kind: 'marl-wheel-complete', grantId: 'wheel_1', ruleVersion: 'rules-1' }),
  ]);
});

test('the older beam is aimed in steps, until it ends', async () => {
  const table = new MarlTable(5001);
  // The beam takes its grant_bulletid '50' and its grant_multi 2500 from this shot.
  await table.fire('50');
  const grant = { type: 'beam', grantId: 'beam_1', expiresAt: table.at + 5000 };
  table.happen('impact', { shotSeq: 1, fishId: 'fish_1', symbolId: 9, captured: true, reward: '5', grant });
  const won = table.told().filter(({ cmd }) => cmd === 14 || cmd === 6);
  // The capture comes before the grant of the beam that it won.
  expect(won.map(({ body }) => body)).toMatchObject([
    { grant_multi: 2500, fish_killed: [{ fish_id: '1', bonus: '5', type: 9 }] },
    { weapon_type: 18, grant_bulletid: '50', grant_phase: 1 },
  ]);
  const aim = (angel: number) =>
    table.ask(38, 3, { weapon_type: 18, weapon: { lifeTime: '3', bulletid: '50', angel } });
  // What the gateway answers to an accepted aim.
  table.gateway.onFeature = () => ({ expiresAt: table.at + 1000 });
  expect((await aim(10)).messages).toMatchObject([{ service: 38, cmd: 4, body: { code: 1 } }]);
  table.gateway.room = table.next(50);
  await aim(50);
  table.gateway.room = table.next(100);
  await aim(10.4);
  // Three aims and one call: neither the aim 50 milliseconds after the first nor the later one,
  // 0.4 degrees from the first angle, is passed on.
  expect(table.gateway.features).toHaveLength(1);
  await expect(aim(110.5)).rejects.toThrow('MARL5004_LASER_ANGLE');

  // A hit and then the finish. Stages count up from 1, and only the finish is final, even though
  // it brings a reward of 0.
  table.happen('beam', { grantId: 'beam_1', reward: '70', reason: 'hit' });
  table.happen('beam', { grantId: 'beam_1', reward: '0', reason: 'finish' });
  const awards = table.told().filter(({ cmd }) => cmd === 42);
  expect(awards.map(({ body }) => [body.grant_stage, body.grant_final, body.dead_no_fish])).toEqual([
    [1, false, [{ fish_id: '0', bonus: '70', reward: '0', type: 0 }]],
    [2, true, [expect.objectContaining({ bonus: '0' })]],
  ]);
  // The finish has ended the grant, so it can't be aimed any more.
  await expect(aim(10)).rejects.toThrow('MIRROR_MARL_WEAPON_GRANT');
});

// The games show the same beam by different commands: 5001 by one for its start and another for
// its end, 5004 by one command whose state changes from 1 to 3.
test.each([
  [5001, [6, 42], { grant_phase: 1 }, { grant_final: true }],
  [5004, [0], { state: 1, laser_id: 'beam_1' }, { state: 3 }],
] as const)(
  'in %i an older beam comes and goes with the states where nobody tells of it',
  (sourceId, cmds, won, over) => {
    const table = new MarlTable(sourceId);
    const told = (after?: number) =>
      table.told(after).flatMap(({ cmd, body }) => ((cmds as readonly number[]).includes(cmd) ? [body] : []));
    const beam = table.hold('beam', { grantId: 'beam_1', power: 2500, expiresAt: table.at + 9000 });
    // No event tells of the beam. The gap makes untoldGames restore it from the features.
    table.family = { hasGap: true };
    expect(told()).toMatchObject([won]);
    table.family = {};
    table.features = [];
    // A beam missing from one state isn't ended yet. The end comes with the state 3000 later, and
    // just once.
    expect([told(), told(3000), told(3000)]).toMatchObject([[], [over], []]);
    // It was only left out for a while.
    table.features = [beam];
    // No gap is reported this time: the beam is noticed because its id was among those given up,
    // and it is shown once more.
    expect([told(), told()]).toMatchObject([[won], []]);
  },
);

test('an older beam that is listed no more shines to its end', () => {
  const table = new MarlTable(5004);
  table.hold('beam', { grantId: 'beam_1', power: 2500, expiresAt: table.at + 9000 });
  table.family = { hasGap: true };
  table.told();
  table.family = {};
  table.features = [];
  // The beam is no longer listed, but its event still counts and moves the expiry to 4000 from
  // now.
  table.happen('beam-state', { grantId: 'beam_1', expiresAt: table.at + 4000, direction: { x: 0, y: 1 } });
  const states = (after?: number) => table.told(after).flatMap(({ cmd, body }) => (cmd === 0 ? [body.state] : []));
  // The event gives state 2, the state after 6000 nothing, and the one after that the end.
  expect([states(), states(6000), states(1000)]).toEqual([[2], [], [3]]);
});

test('a laser that the authority sees otherwise is shown again', async () => {
  const table = new MarlTable(5004, { marlLaser5004Rules: LASER_RULES });
  table.hold('marl-laser5004', { ...LASER, ...LASER_STAMP });
  expect(table.told().filter(({ service }) => service === 37)).toHaveLength(1);
  // The authority refuses the aim as busy, yet the request below doesn't fail: its reply shows the
  // laser as it stands.
  table.gateway.onFeature = () => Promise.reject(new FeatureRefusal('MARL5004_LASER_BUSY', 1));
  const { messages } = await table.ask(37, 1, { angel: 12 });
  expect(messages).toMatchObject([{ service: 37, cmd: 0, body: { state: 1, power: '500' } }]);
  // The aim did go out, and a refusal doesn't make it go out again.
  expect(table.gateway.features).toMatchObject([{ kind: 'marl-laser5004-aim', angle: 12 }]);
});

/**
 * Declared below the test that uses them, which works because its callback runs after the whole
 * module has been evaluated. Read at the top level further up, they would throw.
 */
const LASER_STAMP = { contract: 'marl5004-laser-owned-derived-v1', ruleVersion: 'rules-1' };
/**
 * The stamp is spread last and so replaces fields of the same name in the terms. Rules and grant
 * share it, which keeps their contract and version equal.
 */
const LASER_RULES = { ...MARL_LASER_TERMS, ...LASER_STAMP };
const LASER = { revision: 1, state: 1, powerUnits: '500', criticalUnits: '500', bankUnits: '9', pendingUnits: '9' };
