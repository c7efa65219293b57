/*
 * Checks the hall's arithmetic with money: the balance as text, the choice between two wallet
 * snapshots, and whether a balance is enough for a room. The cases build their wallets from the
 * same small helpers, whose defaults agree with each other, so each case states just what it
 * changes.
 */
import { expect, test } from 'vitest';
import type { HallRoom, HallWallet } from '../../src/records/hall';
import { roomEntryMoney } from './HallAdmission';
import { hallBankText } from './HallBank';
import { latestHallSnapshot } from './HallWalletSnapshot';

/**
 * Balance 12 and version 5 match the banks below. A case that changes one side alone therefore
 * makes a conflict.
 */
const wallet = (fields: object): HallWallet =>
  ({ userId: 'u1', balance: '12', walletVersion: 5, ...fields }) as HallWallet;
const pym = (remainderUnits: number, fields: object = {}) => ({
  pymBank: { wholeCoins: '12', remainderUnits, version: 5, goldUnitsPerCoin: 1000, ...fields },
});
const wd = (remainderUnits: number, fields: object = {}) => ({
  wdBank: { wholeCoins: '12', remainderUnits, version: 5, ...fields },
});

// A rest of pym counts in thousandths of a coin, so 5 gives 0.005. Three units of wd give 0.6, so
// one is 0.2. Together: 12 + 0.9 + 0.2 = 13.1.
test.each([
  ['12.3456', { balance: '12.3456' }],
  ['12.6', wd(3)],
  ['12.005', pym(5)],
  ['13.1', { ...pym(900), ...wd(1) }],
])('the hall shows %s', (text, banks) => expect(hallBankText(wallet(banks))).toBe(text));

// A bank must agree with the wallet in whole coins and in version. If not, the text throws rather
// than show a sum of two moments.
test('banks of another moment are no balance', () => {
  expect(() => hallBankText(wallet({ ...pym(5), balance: '13' }))).toThrow('HALL_BANK_SNAPSHOT_CONFLICT');
  expect(() => hallBankText(wallet({ ...pym(5), ...wd(1, { version: 4 }) }))).toThrow('HALL_BANK_SNAPSHOT_CONFLICT');
});

// A higher version alone isn't enough: the player must be the same, no known bank may vanish, and
// a bank's rest may change only along with its version.
test.each([
  { why: 'a higher version', current: {}, incoming: { walletVersion: 6, balance: '1' }, taken: true },
  { why: 'the same version and balance', current: {}, incoming: {}, taken: true },
  { why: 'the same version with another balance', current: {}, incoming: { balance: '13' }, taken: false },
  { why: 'a lower version', current: {}, incoming: { walletVersion: 4 }, taken: false },
  { why: 'no version after one', current: {}, incoming: { walletVersion: undefined }, taken: false },
  { why: 'a first version', current: { walletVersion: undefined }, incoming: { balance: '1' }, taken: true },
  { why: 'another player', current: {}, incoming: { userId: 'u2', walletVersion: 9 }, taken: false },
  { why: 'a bank that went missing', current: wd(1), incoming: { walletVersion: 9 }, taken: false },
  { why: 'a bank with another rest at its version', current: pym(5), incoming: pym(6), taken: false },
  {
    why: 'a bank that moved on',
    current: pym(5),
    incoming: { ...pym(6, { version: 6 }), walletVersion: 6 },
    taken: true,
  },
  {
    why: 'a bank that differs from the balance',
    current: {},
    incoming: { ...wd(1), balance: '13', walletVersion: 6 },
    taken: false,
  },
])('a snapshot with $why', ({ current, incoming, taken }) => {
  const [before, after] = [wallet(current), wallet(incoming)];
  // Compared by identity, because Hall.update recognises a refusal by getting its own data object
  // back.
  expect(latestHallSnapshot(before, after)).toBe(taken ? after : before);
});

/**
 * At this scale 100000 units are 10 coins.
 */
const units = (balanceUnits: string) => wallet({ balanceUnits, amountScale: 10000 });
const inUnits = { kind: 'pym-credit', goldUnitsPerCoin: 10000 };
const inThousandths = { kind: 'pym-credit', goldUnitsPerCoin: 1000 };

// The minimum is inclusive. 10.0001 coins are 100001 units, one more than the wallet has, and
// 12.999 isn't rounded up to 13.
test.each<[string, HallWallet, string, HallRoom['currency'] | undefined, boolean]>([
  ['to the unit', units('100000'), '10', inUnits, true],
  ['one unit short', units('100000'), '10.0001', inUnits, false],
  ['in whole coins', wallet({}), '12', undefined, true],
  ['with a rest that makes up no coin', wallet(pym(999)), '13', inThousandths, false],
])('admits %s', (_, money, minimumCoins, currency, enough) => {
  expect(roomEntryMoney(money, { minimumCoins, currency })).toEqual({ enough, minimumText: minimumCoins });
});

// Malformed amounts throw instead of counting as too little money: 10.00001 coins would be
// 100000.1 units, and 010 has a leading zero.
test.each<[string, HallWallet, string, HallRoom['currency'] | undefined]>([
  ['KEEL_HALL_MONEY_INVALID', units('100000'), '10.00001', inUnits],
  ['HALL_MONEY_INVALID', wallet({ balance: '010' }), '1', undefined],
  ['HALL_ROOM_CURRENCY_INVALID', wallet({}), '1', { ...inThousandths, kind: 'gold' }],
  ['HALL_BANK_SNAPSHOT_CONFLICT', wallet(pym(0, { version: 4 })), '1', inThousandths],
])('refuses amounts with %s', (code, money, minimumCoins, currency) => {
  expect(() => roomEntryMoney(money, { minimumCoins, currency })).toThrow(code);
});
