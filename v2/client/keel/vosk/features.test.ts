/*
 * Plays bonus games through the adapter against a fake table, from grant or capture to their end.
 * A test changes the room's rows or lets events happen, then takes the next state's news, often
 * some milliseconds later, and compares stage, phase and reward. Rewards go in as units and come
 * out as coins, 10000 units to the coin. The order of calls matters throughout, since taking news
 * moves the room on and uses up what has been told.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AuthorityFish, AuthorityProjectile } from '../../../src/records/authority';
import { FeatureRefusal } from '../features/feature-refusal';
import { eventsOf, FakeVoskTable } from './testing/FakeVoskTable';

/**
 * Takes the place of console.error, so that tests can ask whether a fault was reported. It is
 * shared, hence cleared before each test.
 */
const complaints = vi.fn();
beforeEach(() => {
  complaints.mockClear();
  vi.spyOn(console, 'error').mockImplementation(complaints);
});
afterEach(() => vi.restoreAllMocks());

/**
 * Writes each feature's news as stage, phase and reward, such as '2 shooting 0'; an empty list
 * means that nothing was told.
 */
const phases = (table: FakeVoskTable, after?: number) =>
  table.features(after).map(({ state, reward }) => `${state.stage} ${state.phase} ${reward}`);

// The impact pays the 10 and the reveal that follows tells 0. The 10 in the ended state is the sum
// to show, which is why the steps before it have a cost and a rewardDelta of 0.
test('a paid bonus is played through, and pays nothing again', async () => {
  const table = new FakeVoskTable(14003);
  const purse = table.addFish(27);
  table.receive();
  table.capture(1, purse, { sourceFeature: 'Secret' });
  const events = table.events();
  expect(events[1]).toMatchObject({
    reward: '10',
    hits: [{ feature: 'Secret', source: { b: 1, d: { multiple: 10 } } }],
  });
  expect(events[2]).toMatchObject({ reward: '0', presentation: { m: [10, 8, 6, 4, 2] }, presentationOnly: true });
  const step = (stage: number, op: string, choice?: number) => table.adapter.action({ eventId: 1, stage, op, choice });
  expect(await step(1, 'choose', 3)).toMatchObject({ phase: 'ready', cost: '0', rewardDelta: '0' });
  await step(2, 'finish');
  // Both steps were taken without asking for news, so both states are waiting here in their order.
  const told = eventsOf(table.adapter.presentation());
  expect(told).toMatchObject([{ state: { phase: 'ready' } }, { state: { phase: 'ended' }, reward: '10' }]);
  // The game has ended, so even the stage that was right for the last step is refused.
  await expect(step(2, 'aim')).rejects.toThrow('VOSK_FEATURE_STAGE');
});

// Either a paid shot or enough time closes a peer's reveal. The 45 seconds come on top of the 5
// that both cases have waited.
test.each([
  { why: 'he pays for shots again', shoots: true, after: 0 },
  { why: 'he must have seen it', shoots: false, after: 45_000 },
])('a paid bonus of another player is over when $why', ({ shoots, after }) => {
  // Table 38002 reveals the envelopes straight from the impact, with no grant in the room.
  const table = new FakeVoskTable(38002);
  const fish = table.addFish(18);
  table.receive();
  const peer = { sessionId: 'session_1', seat: 1 };
  table.launch(1, peer);
  table.room.removeFish(fish);
  const { id: fishId, symbolId } = fish;
  const caught = { fishId, symbolId, captured: true, reward: '100000', sourceFeature: 'RedEnvelope' };
  table.room.happen('impact', { ...peer, shotSeq: 1, ...caught });
  // Hides the outer helper of the same name: stage and reward don't matter here.
  const phases = (ms?: number) => table.features(ms).map(({ state }) => state.phase);
  expect(phases()).toEqual(['select']);
  // He hadn't heard of it yet.
  table.launch(2, peer);
  expect(phases()).toEqual([]);
  expect(phases(5000)).toEqual([]);
  // By now the reveal has been seen, so this shot closes it where the second one couldn't.
  if (shoots) table.launch(3, peer);
  expect(phases(after)).toEqual(['ended']);
});

// The capture is worth 50000 + 50000 units. The impact shows 5 for the root alone, and the landing
// shows the whole 10 with both hits.
test('a lightning ball flies where it is aimed and lands on its whole chain', async () => {
  const table = new FakeVoskTable(38001);
  const [root, other] = [table.addFish(30), table.addFish(3)];
  table.receive();
  const parts = [root, other].map((fish) => ({ fishId: fish.id, reward: '50000' }));
  table.capture(1, root, { sourceFeature: 'Lightning', parts });
  // The others are still swimming for the player: only the ball takes them.
  expect(table.impact()).toMatchObject({ reward: '5', hits: [{ fishId: root.id }] });
  // Both aims name stage 1: a refused aim doesn't use the stage up.
  const aim = (aimX: number) => table.adapter.action({ eventId: 1, stage: 1, op: 'aim', aimX, aimY: 70 });
  await expect(aim(576)).rejects.toThrow('VOSK_AIM_ZERO');
  await aim(1900);
  const resolve = () => table.adapter.action({ eventId: 1, stage: 2, op: 'resolve' });
  // Asking twice for the same stage is answered twice, the second time as a replay and not as an
  // error.
  expect([await resolve(), await resolve()]).toMatchObject([{ replayed: false }, { replayed: true }]);
  // The ball started at x 576, the point that couldn't be aimed at, and has come 100 further along
  // a level line.
  expect(table.scene(100).specialProjectiles).toMatchObject([{ position: { x: 676, y: 70 }, direction: { x: 1 } }]);
  const [landed] = table.features(700);
  expect(landed).toMatchObject({
    reward: '10',
    state: { phase: 'ended' },
    lightning: { contact: { firstFishId: root.id } },
  });
  expect(landed!.hits).toHaveLength(2);
});

// No action is called here: time alone takes the peer's ball from aim-ready through aimed to its
// end. His capture names no parts, so its 50000 units become one hit and the end tells 5.
test('the lightning ball of another player flies and lands without any news of him', () => {
  const table = new FakeVoskTable(14003);
  const root = table.addFish(30);
  table.receive();
  const peer = { sessionId: 'session_1', seat: 1 };
  table.launch(1, peer);
  table.room.removeFish(root);
  const caught = { fishId: root.id, symbolId: 30, captured: true, reward: '50000', sourceFeature: 'Lightning' };
  table.room.happen('impact', { ...peer, shotSeq: 1, ...caught });
  expect(phases(table)).toEqual(['1 aim-ready 0']);
  expect(phases(table, 1000)).toEqual(['2 aimed 0']);
  expect(table.scene(100).specialProjectiles).toMatchObject([{ seat: 1 }]);
  // The stage goes from 2 to 4 between the news that are compared, so stages needn't follow each
  // other without a gap.
  expect(phases(table, 1000)).toEqual(['4 ended 5']);
});

// Follows one budget of 100000 units through a refused shot, a doubled one, a paid hit and two
// late payments.
test('a free spin shows what is left of it until all is paid', async () => {
  const table = new FakeVoskTable(14003);
  const fish = table.addFish(3);
  const row = table.grant({ type: 'free-magazine', nativeWeaponType: 127 });
  expect(phases(table)).toEqual(['1 shooting 0']);
  // The free spin holds the weapon, so the player can't change cannons until it is over.
  await expect(table.adapter.equip({ cannonId: '2' })).rejects.toThrow('FREE_BET_LOCKED');
  const shoot = () => table.adapter.action({ eventId: 1_000_000_001, stage: 1, op: 'shoot', aimX: 5, aimY: 6 });
  // The refusal leaves stage 1 open, and the same call can be made again.
  table.gateway.onFire = () => Promise.reject(new FeatureRefusal('FIRE_TOO_FAST', 1));
  await expect(shoot()).rejects.toThrow('FIRE_TOO_FAST');
  table.gateway.onFire = () => ({ at: table.room.at + 60 });
  // Two calls for one stage must fire one shot.
  await Promise.all([shoot(), shoot()]);
  // The first entry is the refused shot, so it is cut off; one more may follow it.
  expect(table.gateway.shots.slice(1)).toEqual([{ betUnits: '10000', weapon: 2, aimX: 5, aimY: 6 }]);
  // This state is from before the shot; by the next one it has come back unseen.
  expect(phases(table)).toEqual([]);
  expect(phases(table)).toEqual(['2 shooting 0']);
  // Nothing has changed since the last state, so nothing is told.
  expect(phases(table)).toEqual([]);

  table.launch(1, { free: true, grantId: row.grantId });
  const paid = { shotSeq: 1, captured: true, fishId: fish.id, free: true, grantId: row.grantId };
  table.room.happen('impact', { ...paid, reward: '30000' });
  // The hit paid 30000, so the room's row has to go from 100000 down to 70000, with one shot
  // fewer.
  Object.assign(row, { remaining: 9, budgetRemaining: '70000' });
  expect(phases(table)).toEqual(['3 shooting 0']);
  table.room.features = [];
  // 30000 and 60000 are paid by now. The last 10000 are still to come, so the game is resolving
  // though the room lists it no more.
  table.room.happen('beam', { grantId: row.grantId, reward: '60000' });
  expect(phases(table)).toEqual(['4 resolving 0']);
  // This brings the payments to 100000, and the game ends with 10.
  table.room.happen('beam', { grantId: row.grantId, reward: '10000' });
  expect(phases(table)).toEqual(['5 ended 10']);
  // The page asks for the end of what it has seen, which is over by then.
  await table.adapter.action({ eventId: 1_000_000_001, stage: 4, op: 'finish' });
});

// The rows have no total. One viewer first sees 100000 left and the other 70000, yet both must be
// told 10 at the end.
test.each([
  { why: 'from the start', paidBefore: 0 },
  { why: 'who comes in the middle', paidBefore: 30_000 },
])('free shots of which only what is left is told are followed to their end $why', ({ paidBefore }) => {
  const table = new FakeVoskTable(38001);
  const untold = { budgetTotal: undefined, expiresAt: undefined };
  const row = table.grant({ type: 'free-magazine', ...untold, budgetRemaining: String(100_000 - paidBefore) });
  expect(phases(table)).toEqual(['1 shooting 0']);
  Object.assign(row, { remaining: 9, budgetRemaining: '60000' });
  expect(phases(table)).toEqual(['2 shooting 0']);
  table.room.features = [];
  const { grantId, sessionId } = row;
  // What was paid is stated here in full, so the end doesn't hang on how much was left when the
  // viewer came.
  table.room.family.completedFeatures = [{ grantId, sessionId, paidUnits: '100000' }];
  expect(phases(table)).toEqual(['3 ended 10']);
  expect(complaints).not.toHaveBeenCalled();
});

/**
 * One shot is left, so the grants made with it are near their end.
 */
const magazine = (fields = {}) => ({ type: 'free-magazine', remaining: 1, ...fields });
const choice = (sourceFeature: string, sourceSymbolId: number) => ({
  type: 'vosk-choice',
  sourceFeature,
  sourceSymbolId,
  lockedWeapon: 3,
});

// Each game leaves the room's list without a word and must still end, once. seenMs is the extra
// time for games that may go on showing something after they have gone.
test.each([
  { game: 'free spins', sourceId: 14003, fields: magazine({ nativeWeaponType: 127 }) },
  { game: 'free bullets', sourceId: 38002, fields: magazine({ lockedWeapon: 3 }) },
  // Its beam may have begun with the next state.
  { game: 'a laser', sourceId: 38001, fields: magazine({ nativeWeaponType: 128 }), seenMs: 4000 },
  { game: 'a bomb', sourceId: 38001, fields: { sourceFeature: 'Bomb', sourceSymbolId: 29 } },
  // Its player may still look at what he has won.
  { game: 'a wheel', sourceId: 38001, fields: choice('Roulette', 27), seenMs: 120_000 },
  { game: 'envelopes', sourceId: 38002, fields: choice('RedEnvelope', 18), seenMs: 120_000 },
] as const)('$game end though nobody tells of it', ({ sourceId, fields, seenMs = 0 }) => {
  const table = new FakeVoskTable(sourceId);
  // Keeps the ended states alone, since other phases may be told on the way.
  const ends = (after: number) => phases(table, after).filter((phase) => phase.includes('ended'));
  const row = table.grant(fields);
  table.receive();
  table.room.features = [];
  // The news may be late.
  expect(ends(2000)).toEqual([]);
  // With extra time the game must also outlast a second wait, 4000 ms in all.
  if (seenMs > 0) expect(ends(2000)).toEqual([]);
  // A laser gets 6000 ms more here, 10000 since it left the list; a game without extra time gets
  // 4000 in all.
  expect(ends(2000 + seenMs)).toEqual([expect.stringContaining('ended 10')]);
  // An end that has been told must not come again.
  expect(ends(5000)).toEqual([]);
  // The same grant listed anew starts over at stage 1, marked as one whose capture wasn't told.
  table.room.features = [row];
  expect(table.features()).toMatchObject([{ isCaptureUntold: true, state: { stage: 1 } }]);
});

// The wheel is gone for 4000 ms, less than it takes to be given up.
test('who still plays a wheel that the room left out for a while plays on', async () => {
  const table = new FakeVoskTable(38001);
  const row = table.grant(choice('Roulette', 27));
  const [wheel] = table.features();
  table.room.features = [];
  table.receive(4000);
  table.room.features = [row];
  table.receive();
  // Event id and stage are from before the gap: if the wheel had ended or begun anew, the spin
  // would be refused.
  const { eventId, stage } = wheel!.state;
  expect(await table.adapter.action({ eventId, stage, op: 'spin' })).toMatchObject({ phase: 'wheel-spinning' });
});

// Each case has one sign of life that must hold off the end: a listed free shot, with or without
// its grant's id, payments that go on, or a beam that still shines.
test.each([
  { why: 'a free bullet flies', sourceId: 38002, fields: { lockedWeapon: 3 }, shot: { grantId: 'grant_1' } },
  { why: 'a free bullet flies that doesn’t name it', sourceId: 38002, fields: { lockedWeapon: 3 }, shot: {} },
  { why: 'it is being paid', sourceId: 38001, fields: { nativeWeaponType: 128 }, isPaying: true },
  { why: 'its beam shines', sourceId: 38001, fields: { nativeWeaponType: 128, active: true }, forMs: 6000 },
] as const)('a game that is listed no more goes on while $why', ({ sourceId, fields, ...sign }) => {
  // The defaults let every case be read alike, whichever signs it names.
  const { shot, isPaying, forMs = 10_000 } = { shot: undefined, isPaying: false, ...sign };
  const table = new FakeVoskTable(sourceId);
  const { room } = table;
  const ends = (after = 500) => phases(table, after).filter((phase) => phase.includes('ended'));
  table.grant(magazine(fields));
  table.receive();
  room.features = [];
  if (shot) {
    table.launch(1, { free: true, ...shot });
    // Lists the launched shot as a projectile, so that it stays in the room's states until the
    // list is emptied below.
    room.projectiles = room.next().events.map((event) => event as AuthorityProjectile);
  }
  // Each round takes news 500 ms later, which moves room.at on and so ends the loop: 20 rounds for
  // 10000 ms, 12 for the beam's 6000.
  for (const end = room.at + forMs; room.at < end;) {
    if (isPaying) room.happen('beam', { grantId: 'grant_1', reward: '100' });
    expect(ends()).toEqual([]);
  }
  // With the last sign gone, the end has to come within 4000 ms.
  room.projectiles = [];
  expect(ends(4000)).toEqual([expect.stringContaining('ended 10')]);
});

// The landing may come from the told end or from the grant's absence, and the two together must
// still make one.
test.each([
  { why: 'nobody tells of it', isTold: false, isListed: false },
  { why: 'its end is told', isTold: true, isListed: false },
  { why: 'the room still lists it at its end', isTold: true, isListed: true },
])('a bomb from the backpack has landed once when $why', async ({ isTold, isListed }) => {
  const table = new FakeVoskTable(38001);
  const landings = (after: number) => table.events(after).filter(({ kind }) => kind === 'item-bomb');
  const { grantId } = table.grant({ type: 'vosk-item-bomb', sourceFeature: 'Bomb', itemKind: 'Bomb' });
  table.receive();
  // Throwing matters: a bomb not yet thrown would wait for its expiry and not land on its absence.
  await table.adapter.inventory({ op: 'bomb-start', grantId, operationId: 'throw_1' });
  if (!isListed) table.room.features = [];
  const end = { grantId, stage: 3, final: true, nativeWeaponType: 2 };
  if (isTold) table.room.happen('vosk-item-bomb-stage', end);
  const told = landings(50);
  table.room.features = [];
  // Two more waits of 5000 ms give a second landing the time to show itself, if there were one.
  told.push(...landings(5000), ...landings(5000));
  expect(told).toMatchObject([{ phase: 'landed', grantId, final: true, seat: 0 }]);
});

test('a bomb that nobody throws waits until its time is up, though the room leaves it out', () => {
  const table = new FakeVoskTable(38001);
  table.grant({ type: 'vosk-item-bomb', sourceFeature: 'Bomb', itemKind: 'Bomb' });
  table.receive();
  table.room.features = [];
  // Nothing comes up to 115000 ms, one event by 125000, and none after that: the expiry counts,
  // not the absence from the list.
  const landings = [5000, 110_000, 10_000, 5000].map((after) => table.events(after).length);
  expect(landings).toEqual([0, 0, 1, 0]);
});

// The grant has no expiry, so the beam's end is reckoned from its start: 4000 ms later.
test('a laser whose end isn’t told shines for the whole beam', () => {
  const table = new FakeVoskTable(38001);
  const row = table.grant({ type: 'free-magazine', nativeWeaponType: 128, remaining: 1, expiresAt: undefined });
  table.receive();
  Object.assign(row, { active: true, direction: { x: 1, y: 0 } });
  const [beam] = table.features();
  expect(beam!.beamExpiresAt! - beam!.at).toBe(4000);
});

// A refused aim raises the stage from 1 to 2 without leaving aim-ready, so the page has to aim
// with the new stage.
test('a laser that the authority refused can be aimed again', async () => {
  const table = new FakeVoskTable(38001);
  table.grant({ type: 'free-magazine', nativeWeaponType: 128, remaining: 1 });
  expect(phases(table)).toEqual(['1 aim-ready 0']);
  const aim = (stage: number) => table.adapter.action({ eventId: 1_000_000_001, stage, op: 'aim', aimX: 9, aimY: 900 });
  table.gateway.onFeature = () => Promise.reject(new FeatureRefusal('INVALID_AIM', 1));
  await expect(aim(1)).rejects.toThrow('INVALID_AIM');
  expect(phases(table)).toEqual(['2 aim-ready 0']);
  table.gateway.onFeature = () => ({ ok: true });
  expect(await aim(2)).toEqual({ ok: true });
  // The stage ends the operation's id, so the second try is a new operation and not a repeat of
  // the refused one.
  expect(table.gateway.features.map(({ operationId }) => operationId)).toEqual([
    'vosk_beam_1000000001_1',
    'vosk_beam_1000000001_2',
  ]);
  Object.assign(table.room.features[0]!, { active: true, direction: { x: 1, y: 0 } });
  expect(table.features()[0]).toMatchObject({ state: { phase: 'aimed' }, rotation: 180 });
});

// Between two states a budget may shrink, but its total and its rules are fixed. After 80000 left,
// 90000 would mean that money came back.
test.each([
  ['gives back what it paid', { budgetRemaining: '100001', budgetTotal: '100001' }, 'KEEL_VOSK_NATIVE_GRANT_MUTATION'],
  ['grows again', { budgetRemaining: '90000' }, 'KEEL_VOSK_NATIVE_BUDGET_REGRESSION'],
  ['changes its rules', { ruleVersion: 'rule-2' }, 'KEEL_VOSK_NATIVE_RULE_MUTATION'],
])('refuses a budget that %s', (_, change, code) => {
  const table = new FakeVoskTable(38001);
  const row = table.grant({ type: 'free-magazine', nativeWeaponType: 2, budgetRemaining: '80000' });
  // The first state sets what the changed row is compared with.
  table.receive();
  Object.assign(row, change);
  expect(() => table.receive()).toThrow(code);
});

/**
 * A bomb grant as it stands before its first wave, at stage 0 and with the carrier as its captured
 * fish.
 */
const bombOf = (table: FakeVoskTable, carrier: AuthorityFish, fields = {}) =>
  table.grant({
    sourceFeature: 'Bomb',
    sourceSymbolId: carrier.symbolId,
    capturedFish: [carrier],
    stage: 0,
    ...fields,
  });
/**
 * One receipt of 40000 units, or 4, whose index is one below its stage. What is left after it is
 * for the caller to say, in keeping with the row.
 */
const wave = (stage: number, left: string, final = false) => ({
  grantId: 'grant_1',
  stage,
  index: stage - 1,
  final,
  sourceFeature: 'Bomb',
  sourceSymbolId: 29,
  vosk: { schema: 1, ruleVersion: 'rule-1', sourceSymbolId: 29 },
  budgetTotal: '100000',
  budgetRemaining: left,
  reward: '40000',
  parts: [{ fishId: 'fish_1', reward: '40000' }],
});

// Takes a bomb from ready to its end by receipts alone, then sends one that contradicts it.
test('a bomb goes off wave by wave, as the authority settles it', async () => {
  const table = new FakeVoskTable(14003);
  const carrier = table.addFish(29);
  const row = bombOf(table, carrier);
  expect(phases(table)).toEqual(['1 bomb-ready 0']);
  // Row and receipt must agree on the 60000 that are left after the first wave.
  row.budgetRemaining = '60000';
  table.room.happen('vosk-stage', wave(1, '60000'));
  // The state's own news first: the grant is lower by what the wave has paid.
  expect(phases(table)).toEqual(['1 bomb-ready 0', '2 bombing 0', '3 bombing 4']);
  const resolve = { eventId: 1_500_000_001, stage: 3, op: 'resolve' };
  // The page can't bring the end about: its resolve stays pending until the last wave is settled.
  expect(await table.adapter.action(resolve)).toMatchObject({ pending: true });
  // The grant is off the list before its final receipt, which must still find it.
  table.room.features = [];
  table.room.happen('vosk-stage', wave(2, '0', true));
  expect(phases(table)).toEqual(['4 bombing 4', '5 ended 10']);
  expect(complaints).not.toHaveBeenCalled();
  // A receipt that contradicts the grant costs its showing only.
  table.room.happen('vosk-stage', { ...wave(3, '0'), budgetTotal: '90000' });
  expect(phases(table)).toEqual([]);
  // tellStage logs the grant, the stage and the error's code and goes on, so receiving the state
  // doesn't throw.
  expect(complaints).toHaveBeenCalledWith(expect.any(String), 'grant_1', 'stage', 3, 'KEEL_VOSK_STAGE_EVENT_BUDGET');
});

// The grant stands at stage 2 when the viewer comes in, and what he is shown depends on the table.
test.each([
  { sourceId: 14003, symbolId: 29, phase: 'bombing' },
  // There a bomb is one blast, with no waves that a newcomer could have missed.
  { sourceId: 38003, symbolId: 23, phase: 'ready' },
] as const)('who enters $sourceId during a bomb finds it $phase', ({ sourceId, symbolId, phase }) => {
  const table = new FakeVoskTable(sourceId);
  bombOf(table, table.addFish(symbolId), { stage: 2 });
  const { sessions } = table.adapter.init(table.room.next());
  expect(sessions[0]!.featureStates).toMatchObject([{ kind: 'Bomb', phase }]);
});

// Two players hold the same kind of choice and both are paid at once. Payment alone closes
// neither.
test('a paid choice stays open until its player is done, and others see it end by itself', async () => {
  const table = new FakeVoskTable(38001);
  const fields = { type: 'vosk-choice', sourceFeature: 'Secret', sourceSymbolId: 27, capturedFish: [] };
  const own = table.grant({ ...fields, itemKind: 'Secret', displayId: 'KEEL_Lucky' });
  // The second grant differs in its id, session and seat, so a difference in how they end comes
  // from whose it is.
  table.room.features.push({ ...own, grantId: 'grant_2', sessionId: 'session_1', seat: 1 });
  const [item] = table.features();
  expect(item).toMatchObject({ kind: 'item', presentation: { r: 10, displayId: 'KEEL_Lucky' } });
  table.room.features = [];
  table.room.family.completedFeatures = [0, 1].map((seat) => ({
    grantId: `grant_${seat + 1}`,
    sessionId: `session_${seat}`,
    paidUnits: '100000',
  }));
  expect(phases(table)).toEqual([]);
  // The list has one entry: after 27 seconds the peer's choice is over, while the viewer's own
  // tells nothing.
  expect(table.features(27_000)).toMatchObject([{ seat: 1, state: { phase: 'ended' }, reward: '10' }]);
  const step = (stage: number, op: string, choice?: number) =>
    table.adapter.action({ eventId: 1_500_000_001, stage, op, choice });
  // The viewer's choice is still at stage 1 after all that time, and his two steps end it with
  // nothing pending.
  await step(1, 'choose', 0);
  expect(await step(2, 'finish')).toMatchObject({ phase: 'ended', pending: false });
});
