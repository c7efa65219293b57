/*
 * Plays the second stage of source 5009 through a MarlTable. Tests put rows into the fake room
 * with hold or family and events with happen; told then lets the next state come and returns the
 * messages it causes. Notices among those messages are turned by confirm into receipts, and
 * gateway.features shows which of them went on as commands. Order matters throughout: a notice
 * exists only after told, and the gateway's answer must be set before the request that meets it.
 */
import { expect, test } from 'vitest';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { DomainError, type Fields } from '../../../../src/primitives';
import { MarlTable, numbers, STAMP } from '../testing/MarlTable';
import { FreeRefunds } from './refunds';

/**
 * One list serves charged and free splitting alike, so a test needn't care which of the two a shot
 * uses.
 */
const split = [{ roomType: 1, enabled: true, multiple: 2, fishCount: 2, excludedSymbols: [] }];
const special = {
  ...STAMP,
  provenance: 'derived',
  enchant: { enabled: true, normal: 1, advanced: 3, superlative: 5 },
  split: { charge: split, free: split },
};
const RULES = { marlStage2Rules: { ...STAMP, specialConfig: special } };

/**
 * The amounts agree with the circle below: basisUnits 100 times multi 6 gives amount 600, which is
 * also the total and pending award.
 */
const info = { cfg: [6, 0, 0, 0, 0, 0], multi: 6, amount: '600' };
/**
 * Fields come last, so a caller can replace any default, as pearl does with symbolId, mode and
 * layout.
 */
const circle = (grantId: string, fields: Fields = {}) => ({
  grantId,
  symbolId: 1002,
  mode: 'normal',
  basisUnits: '100',
  totalAwardUnits: '600',
  pendingUnits: '600',
  expiresAt: 2e6,
  layout: { type: 1, single_info: info },
  ...fields,
});
const wheel = {
  grantId: 'wheel',
  fishId: 'fish_1',
  circleMultiplier: 6,
  totalAwardUnits: '60',
  pendingUnits: '60',
  expiresAt: 2e6,
};
/**
 * Both modes add up to the circle's award of 600: normal has a single box of 600, special has 100
 * + 200 + 300. Only the special layout carries an id, and its three boxes make its type 1 instead
 * of 0.
 */
const pearl = (mode: 'normal' | 'special') => {
  const chips = mode === 'normal' ? ['600'] : ['100', '200', '300'];
  const box = chips.map((units, id) => ({ id: String(id + 1), type: 1, multi: [], chips: units }));
  const layout = { type: box.length === 3 ? 1 : 0, ...(mode === 'special' && { id: '9' }), box };
  return circle('pearl', { symbolId: 1001, mode, layout });
};

/** The notice by which the game may confirm a feature. */
const noticeOf = ({ body }: MirrorMarlMessage) =>
  (body._marlStage2Circle ?? body._marlStage2Restore ?? body._marlStage2Pearl) as Fields | undefined;
/**
 * A message without a notice yields an empty list, which flatMap drops, so the result keeps only
 * notices, in the order they were told.
 */
const notices = (messages: MirrorMarlMessage[]) => messages.flatMap((message) => noticeOf(message) ?? []);

/**
 * The receipt repeats epoch, scopeId and id from the notice and names the same command as the
 * request around it.
 */
const confirm = (table: MarlTable, command: number, { epoch, scopeId, id }: Fields) =>
  table.ask(21, command, { _marlStage2Receipt: { version: 1, epoch, scopeId, id, command } });

test('circles are played first to last and paid once', async () => {
  const table = new MarlTable(5009, RULES);
  // The circle takes hold's default shotSeq of 1 and the wheel gets 2, so the circle stands first
  // in line.
  const first = table.hold('marl-variant', circle('circle_a'));
  const second = table.hold('marl-wheel', { ...wheel, shotSeq: 2 });
  const [variant, old] = notices(table.told()) as [Fields, Fields];
  expect([variant.kind, old.kind]).toEqual(['variant', 'old']);
  // The wheel is second, so it can't be completed while the circle is still open.
  await expect(confirm(table, 45, old)).rejects.toThrow('MARL_STAGE2_CIRCLE_FIFO');
  await expect(confirm(table, 57, variant)).rejects.toThrow('MARL_STAGE2_PEARL_KIND');

  // A start that fails must reach the caller as an error and must not count as done, or the next
  // 52 would be swallowed.
  table.gateway.onFeature = () => Promise.reject(new DomainError('CONNECTION_CLOSED'));
  await expect(confirm(table, 52, variant)).rejects.toThrow('CONNECTION_CLOSED');
  table.gateway.onFeature = () => ({});
  for (const cmd of [52, 52, 45, 45]) await confirm(table, cmd, variant);
  // Five confirmations of the circle make three commands: the start that failed, its repetition,
  // and one completion. The second successful 52 and the second 45 are answered without troubling
  // the gateway again.
  expect(table.gateway.features.map(({ kind }) => kind)).toEqual([
    'marl-variant-start',
    'marl-variant-start',
    'marl-variant-complete',
  ]);

  const paid = { ...STAMP, grantId: 'circle_a', reward: '600', balanceUnits: '1600' };
  // The circle leaves the list in the same state that brings its payment, and the payment comes
  // twice; one message must result, bearing the id of the circle's notice.
  table.features = [second];
  table.happen('marl-variant-paid', paid);
  table.happen('marl-variant-paid', paid);
  const messages = table.told().filter(({ body }) => body._marlStage2Paid);
  expect(messages).toMatchObject([{ cmd: 46, body: { chips: '600', _marlStage2Paid: { id: variant.id } } }]);
  // A paid circle that is listed again, with nothing pending, must not be announced anew.
  table.features = [second, { ...first, pendingUnits: '0' }];
  expect(notices(table.told())).toEqual([]);
  // An old wheel has no start, only a completion, which is free to go now that the circle ahead of
  // it is paid.
  await expect(confirm(table, 52, old)).rejects.toThrow('MARL_STAGE2_START_KIND');
  await confirm(table, 45, old);
  expect(table.gateway.features.at(-1)).toMatchObject({ kind: 'marl-variant-complete', grantId: 'wheel' });
});

// Command 57 is for special pearls alone. An undefined code stands for a confirmation that
// succeeds and brings no messages.
test.each([
  ['normal', 'MARL_STAGE2_PEARL_KIND'],
  ['special', undefined],
] as const)('%s pearls', async (mode, code) => {
  const table = new MarlTable(5009, RULES);
  table.hold('marl-variant', pearl(mode));
  const [notice] = notices(table.told()) as [Fields];
  const answer = confirm(table, 57, notice);
  if (code) await expect(answer).rejects.toThrow(code);
  else expect((await answer).messages).toEqual([]);
  // The order id comes from the layout's id, which pearl sets to 9 for the special mode only.
  expect(notice.orderId).toBe(mode === 'special' ? '9' : undefined);
});

test('a circle that is listed no more holds up no other, though its payment was never told', async () => {
  const table = new MarlTable(5009, RULES);
  table.hold('marl-variant', circle('circle_a'));
  const next = table.hold('marl-wheel', { ...wheel, shotSeq: 2 });
  const [variant, old] = notices(table.told()) as [Fields, Fields];
  // The circle vanishes without a payment event. The first state that lacks it doesn't yet free
  // the wheel; after a further 3000 ms the completion goes through.
  table.features = [next];
  table.told();
  await expect(confirm(table, 45, old)).rejects.toThrow('MARL_STAGE2_CIRCLE_FIFO');
  table.told(3000);
  await confirm(table, 45, old);
  // The list holds exactly one command, so the refused attempt never got as far as the gateway.
  expect(table.gateway.features).toMatchObject([{ kind: 'marl-variant-complete', grantId: 'wheel' }]);
  // Its player may be playing it still. If it has been paid, he needn't hear that it can't be paid again.
  table.gateway.onFeature = () => Promise.reject(new DomainError('MARL_VARIANT_UNKNOWN'));
  // The late completion is still sent on, but MARL_VARIANT_UNKNOWN from the gateway is not passed
  // to the player.
  await confirm(table, 45, variant);
  expect(table.gateway.features.at(-1)).toMatchObject({ grantId: 'circle_a' });
  // A payment that arrives after all is still told, once.
  table.happen('marl-variant-paid', { ...STAMP, grantId: 'circle_a', reward: '600', balanceUnits: '1600' });
  expect(table.told().filter(({ body }) => body._marlStage2Paid)).toHaveLength(1);
});

test('a restore shows everything again, and a new stay forgets the old one', async () => {
  const table = new MarlTable(5009, RULES);
  table.hold('marl-variant', circle('circle_a'));
  const [old] = notices(table.told()) as [Fields];
  // Without a restore a notice is told only once; 21/2 then returns an equal one, so a receipt
  // made from either has the same id.
  expect(notices(table.told())).toEqual([]);
  expect(notices((await table.ask(21, 2)).messages)).toEqual([old]);
  // Entering again begins a new scope, and a receipt that carries the former scope is refused.
  await table.ask(21, 0, { type: 1 });
  table.told();
  await expect(confirm(table, 45, old)).rejects.toThrow('MARL_STAGE2_RECEIPT_SCOPE');
});

const mode = (fields: Fields = {}) => ({
  sessionId: 'session_0',
  ruleVersion: 'rules-1',
  roomType: 1,
  enchantMultiple: 1,
  splitType: 0,
  freeShotsRemaining: 0,
  revision: 1,
  ...fields,
});

// Array entries are evaluated in order, so each call of told lets one more state come: the first
// brings all the mode messages, the second only 21/65.
test('modes are told when they change, and what a shot was charged with it', async () => {
  const table = new MarlTable(5009, RULES);
  table.family = { marl5009Modes: [mode()] };
  const told = () => numbers(table.told()).filter((number) => number !== '21/3');
  expect([told(), told()]).toEqual([['21/50', '21/62', '21/65'], ['21/65']]);
  // The gateway changes the mode and puts the new state in place before it answers, so the reply
  // to 21/61 can already show revision 2. The enchant multiple stays 1, and 21/50 is not repeated.
  table.gateway.onFeature = () => {
    table.family = { marl5009Modes: [mode({ splitType: 31, revision: 2 })] };
    table.gateway.room = table.next();
    return {};
  };
  expect(numbers((await table.ask(21, 61, { type: 31 })).messages)).toEqual(['21/62', '21/65']);
  expect((await table.fire('1'))[0]!.body).toMatchObject({
    enchant_multiple: 1,
    split_type: 31,
    split_multiple: 2,
    is_split: 0,
  });
  // This refusal reaches the game as a 21/25 message with a tip instead of a rejected request.
  table.gateway.onFire = () => Promise.reject(new DomainError('MARL_STAGE2_LOCK_REQUIRED'));
  expect((await table.fire('2'))[0]).toMatchObject({
    cmd: 25,
    body: { _marlStage2ShootTip: { ruleVersion: 'rules-1' } },
  });
});

test('free shots that come back are told once', () => {
  const table = new MarlTable(5009, RULES);
  table.family = { marl5009Modes: [mode()] };
  const refund = { ...STAMP, shotSeq: 7, amount: 1 };
  table.happen('marl-5009-free-refund', refund);
  // The same shotSeq again, and then a refund of another session: neither may add to the single
  // notice expected below.
  table.happen('marl-5009-free-refund', refund);
  table.happen('marl-5009-free-refund', { ...refund, sessionId: 'session_1', shotSeq: 8 });
  table.happen('marl-5009-free-grant', { ...STAMP, amount: 5, originFishId: 'fish_3' });
  const messages = table.told();
  expect(messages.flatMap(({ body }) => body._marlStage2FreeRefund ?? [])).toMatchObject([{ uid: '100', notice: 1 }]);
  expect(messages.find(({ cmd }) => cmd === 63)!.body).toEqual({ uid: '100', amount: 5, fish_id: '3' });
  const refunds = new FreeRefunds();
  // Numbers returned count the refunds accepted. After 10000, shot 5000 is refused though it is
  // new, being 5000 behind, while 5905 is 4095 behind and still counts as the second. Its
  // repetition yields nothing.
  expect([10_000, 5000, 5905, 5905].map((shotSeq) => refunds.take(shotSeq))).toEqual([1, undefined, 2, undefined]);
});

// The last column is the list of fish shown, an error code where it is a string, or undefined
// where no killed fish may be shown.
test.each([
  ['opens a feature', { symbolId: 1002, reward: '0' }, [{ type: 1002, bonus: '0' }]],
  ['must not pay with it', { symbolId: 1002, reward: '5' }, 'MARL_STAGE2_VARIANT_CAPTURE'],
  ['hits nothing', { symbolId: 2, captured: false, reward: '0' }, undefined],
])('a shot of the second stage %s', async (_, hit, shown) => {
  const table = new MarlTable(5009, RULES);
  // The shot has to come first, because the impact refers to it by shotSeq 1.
  await table.fire('31');
  table.happen('impact', { ...STAMP, mechanic: 'marl-stage2', shotSeq: 1, fishId: 'fish_1', captured: true, ...hit });
  if (typeof shown === 'string') expect(() => table.told()).toThrow(shown);
  else
    expect(table.told().find(({ cmd }) => cmd === 14)?.body.fish_killed).toEqual(
      shown && [expect.objectContaining(shown[0])],
    );
});

test('rules of another version are refused', () => {
  // Only the outer ruleVersion differs; marlRules and specialConfig keep rules-1. MarlTable builds
  // the adapter in its constructor, so the refusal shows there.
  const rules = { marlStage2Rules: { ...STAMP, ruleVersion: 'rules-2', specialConfig: special } };
  expect(() => new MarlTable(5009, rules)).toThrow('MARL_STAGE2_RULES');
});
