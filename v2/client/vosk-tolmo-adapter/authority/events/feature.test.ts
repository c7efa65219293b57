/*
 * Plays single steps of bonus games to an adapter and checks what the hosted game is told and
 * which intents go out. Some tests write the feature events by hand with step, others let the
 * table produce them through grant and play. The recordings told and says give what has come since
 * they were last read, so many tests read them once without a check to drop what the preparation
 * caused. Order matters throughout: a higher stage follows a lower one, and the game that came
 * last covers its seat.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../../../src/primitives';
import type { TolmoGame } from '../../games';
import type { FakeVoskTable } from '../../../keel/vosk/testing/FakeVoskTable';
import { PageAtTable } from '../testing/PageAtTable';

const codes = (page: PageAtTable) => page.told('source').map(([code]) => code);
/**
 * Messages without an op, such as the ready message, drop out, so an empty list doesn't mean that
 * nothing was said.
 */
const ops = (page: PageAtTable) => page.says().flatMap(({ op }) => op ?? []);

/** A feature event with a state of its own. */
const step = (stage: number, phase: string, { state, ...event }: { state?: object } & Fields = {}) => ({
  kind: 'feature',
  weaponLevel: 1,
  ...event,
  state: { eventId: 5, stage, phase, kind: 'Laser', bonusCode: 4, selected: [], paidReward: '0', ...state },
});

// A laser of stages 1 to 4: aim, beam, ready, end. The aim of the player goes out as an intent and
// draws nothing until the authority answers with 'aimed'.
test('a laser is aimed by its player, shines for what is left of it, and ends once', () => {
  const page = new PageAtTable(14003);
  page.happen(step(1, 'aim-ready'));
  page.says();
  page.adapter.legacy('Start', { r: 60 });
  expect(page.says()).toMatchObject([{ type: 'vosk.intent.special', eventId: 5, stage: 1, op: 'aim', rotation: 60 }]);
  page.told();
  // The beam ends at 4000 and the event is of 1000, which leaves the 3000 ms expected below.
  const aimed = step(2, 'aimed', { rotation: 60, at: 1000, beamExpiresAt: 4000 });
  page.happen(aimed);
  // The same stage a second time must not fire again: a single 71 is expected.
  page.happen(aimed);
  const beam = { seat: 0, eventId: 5, remainingMs: 3000, elapsedMs: 1000 };
  expect(page.told('source')).toMatchObject([[71, { id: 'special-0-5', r: 60, __voskLaser: beam }]]);
  // A ready laser is over at once, so followUp queues the 'finish' that the last check finds. The
  // end at stage 4 then shows the reward '12.5' as 12.5.
  page.happen(step(3, 'ready'));
  page.happen(step(4, 'ended', { reward: '12.5' }));
  expect(page.told('source')).toMatchObject([[72, { s: 0, b: 4, p: 12.5, __voskFeature: { eventId: 5 } }]]);
  expect(ops(page)).toEqual(['finish']);
});

test('a laser whose aim was refused is aimed again', () => {
  const page = new PageAtTable(14003);
  page.happen(step(1, 'aim-ready'));
  expect(page.told('resumeFeature')).toEqual([]);
  // The same phase at a stage above 1 means that an aim came back, and showStage answers it with
  // resumeFeature. At stage 1 that row doesn't fit, hence the empty list before.
  page.happen(step(2, 'aim-ready'));
  expect(page.told('resumeFeature')).toMatchObject([[{ seat: 0, weaponLevel: 1, state: { kind: 'Laser', stage: 2 } }]]);
});

// With a gap in the news the hosted game may not have heard of the capture that brought the game.
// It is then begun by resumeFeature at stage 1, where an ordinary game gets no such call.
test.each([
  { game: 'a wheel', fields: { type: 'vosk-choice', sourceFeature: 'Roulette', sourceSymbolId: 27 }, code: 2 },
  { game: 'a laser', fields: { type: 'free-magazine', nativeWeaponType: 128, remaining: 1 }, code: 4 },
  { game: 'free spins', fields: { type: 'free-magazine', nativeWeaponType: 127 }, code: 3 },
])('$game that was won in a silence begins all the same', ({ fields, code }) => {
  const page = new PageAtTable(38001);
  const { room } = page.table;
  room.family.hasGap = true;
  page.table.grant(fields);
  page.play();
  const begun = { seat: 0, weaponLevel: 0, state: { bonusCode: code, stage: 1 } };
  expect(page.told('resumeFeature')).toMatchObject([[begun]]);
  // Once the gap is closed the same game must not begin a second time.
  room.family.hasGap = false;
  page.play();
  expect(page.told('resumeFeature')).toEqual([]);
});

test('a late step of a bomb that is over holds up no other game, nor the next bomb', () => {
  const page = new PageAtTable(14003);
  const bomb = { state: { kind: 'Bomb', bonusCode: 5 } };
  page.happen(step(3, 'ended', bomb));
  // The bomb is over when this request comes, so there is nothing to spin. The request must
  // neither keep the free spin from shooting nor wait for bomb 7, which comes 3000 ms later.
  page.adapter.legacy('BombSpin');
  page.happen(step(1, 'shooting', { state: { eventId: 6, kind: 'FreeSpin', bonusCode: 3 } }));
  page.says();
  page.adapter.legacy('FreeShoot', { r: 90 });
  expect(page.says()).toMatchObject([{ op: 'shoot', eventId: 6 }]);
  page.now += 3000;
  page.happen(step(2, 'ended', { state: { eventId: 6, kind: 'FreeSpin', bonusCode: 3 } }));
  page.happen(step(1, 'bombing', { state: { ...bomb.state, eventId: 7 } }));
  expect(ops(page)).toEqual([]);
});

test('a bomb that another player throws shows although its waves are known already, and its carrier dies once', () => {
  const page = new PageAtTable(14003);
  const { table } = page;
  const fish = [table.addFish(29), table.addFish(3)];
  const bomb = { sourceFeature: 'Bomb', sourceSymbolId: 29, capturedFish: fish, stage: 0 };
  const row = table.grant({ ...bomb, sessionId: 'session_1', seat: 1 });
  page.play();
  page.told();
  // The grant has the budget after the first wave, 100000 less 40000, before the event of that
  // wave is told. The throw must still be shown ahead of it.
  row.budgetRemaining = '60000';
  const vosk = { schema: 1, ruleVersion: 'rule-1', sourceSymbolId: 29 };
  const paid = { budgetTotal: '100000', budgetRemaining: '60000', reward: '40000' };
  const wave = {
    grantId: row.grantId,
    stage: 1,
    index: 0,
    final: false,
    sourceFeature: 'Bomb',
    sourceSymbolId: 29,
    vosk,
  };
  const parts = fish.map(({ id }) => ({ fishId: id, reward: '20000' }));
  table.room.happen('vosk-stage', { ...wave, ...paid, parts, sessionId: 'session_1', seat: 1 });
  page.play();
  const told = page.told().filter(([name]) => name === 'source' || name === 'specialTargets');
  // The throw comes first, then the targets, then the wave that pays them. Fish 1 has symbol 29
  // and brought the bomb, so explode leaves it out and only fish 2 remains. The whole 40000 is
  // shown all the same, as 4 coins.
  expect(told).toMatchObject([
    ['source', 71, { s: 1, p: [{}, {}, {}], e: [{}, {}, {}] }],
    ['specialTargets', [{ localId: 2 }]],
    ['source', 73, { s: 1, w: 4, hs: [{ id: 2 }] }],
  ]);
});

test('a seat shows its newest game, whatever its number, and then those that are still open', () => {
  const page = new PageAtTable(14003);
  // The purse has by far the higher number but came first. If numbers decided, the laser with
  // number 5 would not own the seat and its 71 would be missing.
  const older = { state: { eventId: 1_500_000_001, kind: 'Secret', bonusCode: 1 } };
  page.happen(step(1, 'select', older));
  page.happen(step(1, 'aimed', { rotation: 90 }));
  expect(codes(page)).toEqual([71]);
  // News of a covered game updates it without giving it the seat back.
  page.happen(step(2, 'ready', older));
  expect(page.adapter.currentFeature('Laser')).toBeDefined();
  page.happen(step(2, 'ended'));
  page.happen(step(3, 'ready', older));
  page.happen(step(4, 'ended', older));
  expect(page.told('source')).toMatchObject([
    [72, { b: 4 }],
    [72, { b: 1 }],
  ]);
});

test('a game ends before a newer one that covers it, which keeps the seat', () => {
  const page = new PageAtTable(14003);
  const older = { state: { eventId: 4, kind: 'Secret', bonusCode: 1 } };
  page.happen(step(1, 'select', older));
  page.happen(step(1, 'aim-ready'));
  page.happen(step(2, 'ended', older));
  page.happen(step(2, 'aimed', { rotation: 90 }));
  page.happen(step(3, 'ended'));
  // The 72 of the purse stands between two messages that name the laser as owner: the end of a
  // covered game reaches the hosted game, but the seat doesn't change hands for it.
  expect(page.told().filter(([name]) => name === 'source' || name === 'featureOwner')).toMatchObject([
    ['featureOwner', { kind: 'Secret' }],
    ['featureOwner', { kind: 'Laser' }],
    ['source', 72, { b: 1 }],
    ['featureOwner', { kind: 'Laser' }],
    ['source', 71, { b: 4 }],
    ['featureOwner', { kind: 'Laser' }],
    ['source', 72, { b: 4 }],
  ]);
});

// The hosted game names no bonus game in these requests, so the adapter has to find one whose
// phase fits. A laser that waits for its aim takes Start, a ready purse takes End as 'finish', and
// a spinning wheel takes End as 'reveal'.
test.each([
  { request: 'Start', payload: { r: 60 }, order: ['Laser', 'Secret'], said: { op: 'aim', eventId: 4 } },
  { request: 'End', payload: {}, order: ['Secret', 'Laser'], said: { op: 'finish', eventId: 1 } },
  { request: 'End', payload: {}, order: ['Secret', 'FreeSpin'], said: { op: 'finish', eventId: 1 } },
  { request: 'End', payload: {}, order: ['Secret', 'Lightning'], said: { op: 'finish', eventId: 1 } },
  { request: 'End', payload: {}, order: ['Roulette', 'RedEnvelope'], said: { op: 'reveal', eventId: 2 } },
])('$request is for the game that can have it, though $order.1 covers it', ({ request, payload, order, said }) => {
  const page = new PageAtTable(14003);
  const phases = new Map([
    ['Secret', { phase: 'ready', bonusCode: 1 }],
    ['Roulette', { phase: 'wheel-spinning', bonusCode: 2 }],
    ['RedEnvelope', { phase: 'select', bonusCode: 18 }],
    ['FreeSpin', { phase: 'shooting', bonusCode: 3 }],
    ['Laser', { phase: 'aim-ready', bonusCode: 4 }],
    ['Lightning', { phase: 'aimed', bonusCode: 6 }],
  ]);
  for (const kind of order) {
    const { phase, bonusCode } = phases.get(kind)!;
    // The bonus code serves as event number too, so the eventId of the intent shows which game was
    // chosen: 4 is the laser, 1 the purse, 2 the wheel.
    page.happen(step(1, phase, { state: { eventId: bonusCode, kind, bonusCode } }));
  }
  page.says();
  page.adapter.legacy(request, payload);
  expect(page.says()).toMatchObject([said]);
});

test.each([
  { other: 'laser', second: { eventId: 6 } },
  // The game lends a weapon that is none of the room's.
  { other: 'lightning ball', second: { eventId: 6, kind: 'Lightning', bonusCode: 6, weaponId: 8 } },
])('a second $other is aimed with its own cannon when the laser is over', ({ second }) => {
  const page = new PageAtTable(14003);
  // The second game comes first and is covered by laser 5. Its weapon level 2 differs from the
  // laser's 1, so that a resume with the wrong cannon would show.
  page.happen(step(1, 'aim-ready', { state: second, weaponLevel: 2 }));
  page.happen(step(1, 'aim-ready'));
  page.happen(step(2, 'aimed', { rotation: 90 }));
  expect(page.told('resumeFeature')).toEqual([]);
  page.happen(step(3, 'ended'));
  const told = page.told().filter(([name]) => name === 'featureOwner' || name === 'resumeFeature');
  // The owner has to be told before the resume: awaitNext calls presentFeature first and resumes
  // only if that succeeds.
  expect(told.slice(-2)).toMatchObject([
    ['featureOwner', second],
    ['resumeFeature', { state: second, weaponLevel: 2 }],
  ]);
  // What laser 5 caused was read above, so this 72 belongs to the second game.
  page.happen(step(2, 'ended', { state: second }));
  expect(codes(page)).toEqual([72]);
});

// The covered purse keeps the weapon level and presentation it was told with, and resumes with
// them: level 2 and m [5, 4], not the values of purse 7 that has just ended.
test('of two purses the one that is covered opens when the other is over', () => {
  const page = new PageAtTable(14003);
  const purse = (eventId: number) => ({ eventId, kind: 'Secret', bonusCode: 1 });
  const first = { weaponLevel: 2, presentation: { m: [5, 4] } };
  page.happen(step(1, 'select', { state: purse(6), ...first }));
  page.happen(step(1, 'select', { state: purse(7) }));
  expect(page.told('resumeFeature')).toEqual([]);
  page.happen(step(2, 'ended', { state: purse(7) }));
  expect(page.told('resumeFeature')).toMatchObject([[{ state: purse(6), ...first }]]);
});

test('of two bombs the second one is thrown when the first is over', () => {
  const page = new PageAtTable(14003);
  const bomb = (eventId: number) => ({ eventId, kind: 'Bomb', bonusCode: 5 });
  page.happen(step(1, 'bomb-ready', { state: bomb(6) }));
  page.happen(step(1, 'bomb-ready', { state: bomb(7) }));
  page.says();
  // Start goes to bomb 6, the older one, though bomb 7 came later.
  page.adapter.legacy('Start');
  expect(page.says()).toMatchObject([{ op: 'spin', eventId: 6 }]);
  expect(page.told('resumeFeature')).toEqual([]);
  // A bomb that waits to be thrown gets its turn whether or not the end of the other was shown;
  // awaitNext asks for that only with purses and wheels.
  page.happen(step(3, 'ended', { state: bomb(6) }));
  expect(page.told('resumeFeature')).toMatchObject([[{ state: bomb(7) }]]);
});

test('free bullets that a laser has interrupted go on when it is over, and a purse interrupts none', () => {
  const page = new PageAtTable(38001);
  const bullets = { eventId: 6, kind: 'FreeBullets', bonusCode: 7, remainingShots: 5 };
  page.happen(step(1, 'shooting', { state: bullets }));
  // This game ends without having been on the screen, so the bullets, which are still shooting,
  // must not be resumed. The end of the aimed laser does resume them, since it had taken the
  // cannon.
  page.happen(step(1, 'ended', { state: { eventId: 4, kind: 'Money', bonusCode: 8 } }));
  page.happen(step(1, 'aim-ready'));
  page.happen(step(2, 'aimed', { rotation: 90 }));
  expect(page.told('resumeFeature')).toEqual([]);
  page.happen(step(3, 'ended'));
  expect(page.told('resumeFeature')).toMatchObject([[{ state: bullets }]]);
});

test('a game that a newer one of its kind has covered ends unseen', () => {
  const page = new PageAtTable(14003);
  page.happen(step(1, 'aimed', { rotation: 90 }));
  // The newer laser arrives with the scene and not as an event, yet it covers the older one of its
  // kind. The end of laser 5 then sends no 72, unlike that of a covered game of another kind.
  page.take({
    sessions: [
      { seat: 0, sessionId: 'renderer_0_1', featureStates: [step(1, 'select', { state: { eventId: 6 } }).state] },
    ],
  });
  page.told();
  page.happen(step(2, 'ended'));
  expect(codes(page)).toEqual([]);
});

// A number as outcome is the code of the message expected, a string the error. Secret passes in
// 38001 under its item number 1, but 38002 has no such item and useItem refuses it.
test.each<[string, TolmoGame, object, Fields, string | number]>([
  ['a backpack game', 38001, { kind: 'Secret', bonusCode: 1 }, { displayId: 'KEEL_Lucky' }, 75],
  [
    'one that only 38001 has',
    38002,
    { kind: 'Secret', bonusCode: 1 },
    { displayId: 'KEEL_Lucky' },
    'VOSK_ITEM_SOURCE_BRANCH',
  ],
  ['free bullets', 38002, { kind: 'FreeBullets', bonusCode: 2, remainingShots: 9 }, {}, 75],
  [
    'free bullets with a broken name',
    38002,
    { kind: 'FreeBullets', bonusCode: 2 },
    { displayId: 'FREE' },
    'VOSK_FREE_DISPLAY_ID',
  ],
])('%s from the backpack', (_, sourceId, state, presentation, outcome) => {
  const page = new PageAtTable(sourceId);
  // The row for items comes before the one for free bullets in STAGES, so bullets from the
  // backpack give one 75 and not two. The state of the case overrides the remainingShots of 0.
  const use = () =>
    page.happen(step(1, 'shooting', { kind: 'item', state: { remainingShots: 0, ...state }, presentation }));
  if (typeof outcome === 'string') return expect(use).toThrow(outcome);
  use();
  expect(codes(page)).toEqual([outcome]);
});

const bullets = (table: FakeVoskTable) =>
  table.grant({ type: 'free-magazine', nativeWeaponType: 2, lockedWeapon: 3, itemKind: 'FreeBullets' });

test('free bullets count down by the authority’s clock, and end without a word', () => {
  const page = new PageAtTable(38002);
  const { table } = page;
  const row = bullets(table);
  page.play();
  const told = page.told();
  expect(told.filter(([name]) => name === 'source' || name === 'freeTime')).toMatchObject([
    ['source', 75, { id: 'V2_CAPTURE_1_1FREE10' }],
    ['freeTime', 0, 119_950],
  ]);
  expect(told).toContainEqual(['freeShots', 0, 10]);
  page.adapter.legacy('Spin2', { r: 90, x: 5, y: 6 });
  page.adapter.legacy('Spin2', { r: 90, x: 5, y: 6 });
  // An empty object matches any message, so just the count and the last one are checked here.
  expect(page.says()).toMatchObject([{}, {}, { op: 'shoot', aimX: 5, aimY: 6 }]);
  Object.assign(row, { remaining: 0 });
  page.play();
  expect(ops(page)).toEqual(['finish']);
  const last = page.adapter.currentFeature('FreeBullets')!;
  // The end comes with the sessions alone, with no feature event. It needs a higher stage to count
  // as news, and the second take of the same sessions must not send another 72.
  const featureStates = [{ ...last, stage: last.stage + 1, phase: 'ended', paidReward: '10' }];
  const sessions = [{ seat: 0, sessionId: last.sessionId, featureStates }];
  page.take({ sessions });
  page.take({ sessions });
  expect(page.told('source')).toMatchObject([[72, { b: 2, p: 10, fs: [] }]]);
});

test('free bullets whose time isn’t told are there all the same', () => {
  const page = new PageAtTable(38001);
  // Without expiresAt there is no remaining time, and followUp skips the clock. The bullets
  // themselves are still granted by a 75.
  bullets(page.table).expiresAt = undefined;
  page.play();
  const told = page.told().map(([name, code]) => [name, code]);
  expect(told).toContainEqual(['source', 75]);
  expect(told.map(([name]) => name)).not.toContain('freeTime');
});

test('a formation that ends needs no fish', () => {
  const page = new PageAtTable(14003);
  page.table.room.happen('wave', { phase: 'ended' });
  expect(() => page.play()).not.toThrow();
});

test('of two magazines the older one is emptied first, and neither ends before both are empty', () => {
  const page = new PageAtTable(38001);
  const magazine = (eventId: number) => ({ eventId, kind: 'FreeBullets', bonusCode: 7, remainingShots: 5 });
  const news = (eventId: number, stage: number, phase: string) =>
    page.happen(step(stage, phase, { state: magazine(eventId) }));
  news(5, 1, 'shooting');
  news(6, 1, 'shooting');
  page.says();
  page.adapter.legacy('FreeShoot', { r: 90 });
  expect(page.says()).toMatchObject([{ op: 'shoot', eventId: 5 }]);
  news(5, 2, 'ended');
  // Each magazine was granted by a 75 of its own, but the end of the first sends no 72 while the
  // second still has shots. One 72 closes both.
  expect(codes(page)).toEqual([75, 75]);
  page.adapter.legacy('FreeShoot', { r: 90 });
  expect(page.says()).toMatchObject([{ op: 'shoot', eventId: 6 }]);
  news(6, 2, 'ended');
  expect(codes(page)).toEqual([72]);
});

test('who comes back finds his free bullets, with the time that is left', () => {
  const page = new PageAtTable(38002, { prepare: bullets });
  page.told();
  page.now += 20_000;
  page.adapter.restoreFeatures();
  // The second call must do nothing, or the bullets would be resumed twice.
  page.adapter.restoreFeatures();
  // The 119950 ms of a fresh grant less the 20000 that have passed are 99950.
  expect(page.told('resumeFeature')).toMatchObject([[{ state: { kind: 'FreeBullets' }, freeRemainingMs: 99_950 }]]);
  const late = new PageAtTable(38002, { prepare: bullets });
  // 120000 ms is more than the bullets last, so nothing is left to resume.
  late.now += 120_000;
  late.adapter.restoreFeatures();
  expect(late.told('resumeFeature')).toEqual([]);
});

test('another session on a seat ends all that was going on there', () => {
  const page = new PageAtTable(14003);
  page.happen(step(1, 'aim-ready'));
  page.adapter.legacy('Start', { r: 60 });
  const [own, ...others] = page.table.scene().sessions;
  page.told();
  // Only the session id of seat 0 changes. The laser belonged to the old session, so it goes with
  // it, along with the aim that was still unanswered, and a new aim finds no game.
  page.take({ sessions: [{ ...own, sessionId: 'renderer_0_9' }, ...others] });
  expect(page.told('featureReset')).toEqual([[0]]);
  expect(page.adapter.currentFeature('Laser')).toBeUndefined();
  expect(() => page.adapter.legacy('Start', { r: 60 })).toThrow('VOSK_FEATURE_STATE');
});

test('a lightning ball flies until it lands on its whole chain', async () => {
  const page = new PageAtTable(38001);
  const { table } = page;
  const fish = [table.addFish(30), table.addFish(3)];
  page.play();
  const parts = fish.map(({ id }) => ({ fishId: id, reward: '50000' }));
  table.capture(1, fish[0]!, { sourceFeature: 'Lightning', parts });
  page.play();
  page.adapter.legacy('Start', { x: 1900, y: 70 });
  page.told();
  await page.answerSteps();
  const flight = { eventId: 1, seat: 0 };
  expect(page.told().filter(([name]) => name === 'source' || name === 'lightning')).toMatchObject([
    ['source', 71, { b: 6, s: 0 }],
    ['lightning', [flight]],
  ]);
  const landed = table.events(5000).find(({ kind }) => kind === 'feature') as unknown as Fields;
  // The same two fish in reverse: requireChain compares the chain with the hits place by place, so
  // having the right fish in the wrong order is refused.
  const contact = { ...(landed.lightning as { contact: object }).contact, chainIds: ['fish_2', 'fish_1'] };
  expect(() => page.happen({ ...landed, lightning: { contact } })).toThrow('VOSK_LIGHTNING_CHAIN');
});

test.each<[string, Fields, string]>([
  ['a feature that turns into another', step(2, 'aimed', { state: { kind: 'Bomb' } }), 'VOSK_FEATURE_IDENTITY_CHANGED'],
  ['a feature without a state', { kind: 'feature' }, 'VOSK_FEATURE_STATE'],
  [
    'a chest that is fuller than full',
    { kind: 'lucky-progress', lucky: { schema: 1, progress: 7, threshold: 5 } },
    'VOSK_INVALID_INTEGER',
  ],
  ['a wave without its fish', { kind: 'wave', formationId: 3 }, 'VOSK_WAVE_FISH'],
  ['news of a kind that there isn’t', { kind: 'tide' }, 'VOSK_UNSUPPORTED_EVENT'],
  ['a message that the game can’t have', { opcode: 101, payload: {} }, 'VOSK_INVALID_INTEGER'],
])('%s is refused', (_, event, code) => {
  const page = new PageAtTable(14003);
  // The laser with number 5 has to be there for the first case, which sends the same number as a
  // bomb. The other cases fail without it.
  page.happen(step(1, 'aim-ready'));
  expect(() => page.happen(event)).toThrow(code);
});

test('messages of the game’s own protocol name fish as the game does', () => {
  const page = new PageAtTable(38002);
  const fish = page.table.addFish(5);
  page.play();
  page.happen({ opcode: 46, payload: { id: 3, fs: [fish.id] } });
  // The table's id of the fish becomes 1, its local number on this page, and the missing list bs
  // is filled in as empty.
  expect(page.told('source')).toEqual([[46, { id: 3, fs: [1], bs: [] }]]);
});
