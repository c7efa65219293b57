/*
 * Plays the laser through a whole table and compares the messages that come out; only the rules
 * are compiled directly. `laserTable` holds one row, and the tests change that same object in
 * place to act out the next state of the room. Each call of `told` gives only what is new since
 * the last one, so the order of calls matters.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../../../src/primitives';
import { MarlTable } from '../testing/MarlTable';
import { compileMarlLaser5004Rules } from './rules';

const STAMP = { contract: 'marl5004-laser-owned-derived-v1', ruleVersion: 'rules-1' };
const RULES = {
  ...STAMP,
  provenance: 'derived',
  enabled: true,
  budgetBps: 200,
  ordinaryTargetBps: 7800,
  chargeCostOdds: 500,
  maxGrantCostOdds: 5000,
  durationMs: 3000,
};
/**
 * Charging and without a beam, so the bank has to equal the pending amount.
 */
const ROW = {
  ...STAMP,
  revision: 1,
  state: 4,
  powerUnits: '5',
  criticalUnits: '500',
  bankUnits: '9',
  pendingUnits: '9',
};
const beam = (fields: Fields = {}) => ({
  grantId: 'b1',
  angle: 5,
  startedAt: 100,
  expiresAt: 3100,
  pendingUnits: '9',
  ...fields,
});

function laserTable() {
  const table = new MarlTable(5004, { marlLaser5004Rules: RULES });
  const row = table.hold('marl-laser5004', ROW);
  const told = () =>
    table
      .told()
      .filter(({ service }) => service === 37)
      .map(({ body }) => body);
  return { table, row, told };
}

test('only the agreed terms are known', () => {
  // One term off by one is enough for a refusal, while an additional field is merely dropped.
  expect(() => compileMarlLaser5004Rules({ ...RULES, budgetBps: 201 })).toThrow('MARL_LASER_RULES');
  expect(compileMarlLaser5004Rules({ ...RULES, more: 1 })).toEqual(RULES);
});

test('a laser is shown when it changes, and its beam keeps its name', () => {
  const { table, row, told } = laserTable();
  // The second call is empty because the row hasn't changed since the first.
  expect([told(), told()]).toEqual([[expect.objectContaining({ uid: '100', state: 4, power: '5' })], []]);
  const fire = (revision: number, active: Fields) => {
    // Pending 9 less bank 0 leaves 9, exactly what the beam must have pending.
    Object.assign(row, { revision, state: 2, bankUnits: '0', pendingUnits: '9', active: beam(active) });
    const marker = told()[0]!._marlLaser5004 as { active: { displayId: string } };
    return marker.active.displayId;
  };
  // Turning b1 from 5 to 6 degrees keeps the name; b2 is another grant and gets its own.
  const names = [fire(2, {}), fire(3, { angle: 6 }), fire(4, { grantId: 'b2' })];
  expect([names[0] === names[1], names[1] === names[2]]).toEqual([true, false]);
  // Revision 4 has been shown, so going back to 3 is old news and stays silent.
  Object.assign(row, { revision: 3 });
  expect(told()).toEqual([]);
  // The player is still there but the row is gone, which is enough to close the laser.
  table.features = [];
  expect(told()).toEqual([expect.objectContaining({ state: 3, power: '0', critical: '1' })]);
});

test('while an older beam is left the laser waits', () => {
  const { table, told } = laserTable();
  const older = table.hold('beam', { grantId: 'old', budgetRemaining: '5' });
  expect(told()).toEqual([]);
  // With nothing left to pay, the older beam no longer holds the laser back, and the state that
  // waited comes out.
  Object.assign(older, { budgetRemaining: '0' });
  expect(told()).toHaveLength(1);
});

// The first case keeps revision 1 and changes only the power. The third beam lasts from 100 to
// 3101, one millisecond over the limit of 3000. The last has a bank of 8 against 9 pending, with
// no beam to account for the difference.
test.each<[string, Fields, string]>([
  ['the same revision with other content', { powerUnits: '6' }, 'MARL_LASER_REVISION_CONFLICT'],
  ['a beam that isn’t fired', { revision: 2, active: beam() }, 'MARL_LASER_ACTIVE'],
  [
    'a beam of 3001 ms',
    { revision: 2, state: 2, bankUnits: '0', active: beam({ expiresAt: 3101 }) },
    'MARL_LASER_ACTIVE',
  ],
  ['a bank that lacks a part', { revision: 2, bankUnits: '8' }, 'MARL_LASER_BUDGET'],
])('%s is refused', (_, fields, code) => {
  const { row, told } = laserTable();
  // Records revision 1; without it the changed content would have nothing to conflict with.
  told();
  Object.assign(row, fields);
  expect(told).toThrow(code);
});

const PART = { fishId: 'fish_1', symbolId: 3, reward: '70' };

// Each case overrides fields of one valid hit. A text as the last entry is the code expected to be
// thrown, an object the fields expected in the message.
test.each<[string, Fields, Fields | string]>([
  ['a hit', {}, { fish_killed: [{ fish_id: '1', bonus: 70, reward: 0 }], fish_alive: ['2'], jettonshow: '900' }],
  ['a rest', { tail: true, reason: 'finish', parts: [], aliveFishIds: [] }, { chip: '70' }],
  ['two parts', { parts: [PART, PART] }, 'MARL_LASER_PARTS'],
  ['a part of another worth', { parts: [{ ...PART, reward: '60' }] }, 'MARL_LASER_CONSERVATION'],
  ['a rest with a hit', { tail: true }, 'MARL_LASER_TAIL'],
  ['a caught fish that lives', { aliveFishIds: ['fish_1'] }, 'MARL_LASER_ALIVE'],
])('the beam pays %s', (_, fields, shown) => {
  const { table, told } = laserTable();
  // Takes the laser's first state out of the way, so that only the award is left to compare.
  told();
  const hit = {
    tail: false,
    reason: 'hit',
    parts: [PART],
    aliveFishIds: ['fish_2'],
    reward: '70',
    balanceUnits: '900',
  };
  table.happen('marl-laser5004-award', { ...STAMP, grantId: 'b1', ...hit, ...fields });
  if (typeof shown === 'string') expect(told).toThrow(shown);
  else expect(told()).toEqual([expect.objectContaining(shown)]);
});
