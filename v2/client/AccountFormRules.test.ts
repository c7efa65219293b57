/*
 * Checks how registration input is cleaned and which code each broken rule gives, including the
 * looser nickname check of the "server" setting.
 */
import { expect, test } from 'vitest';
import { registrationFields } from './AccountFormRules';

/**
 * The blanks at both ends would be lost if the password were trimmed like the other fields.
 */
const PASSWORD = ' deep blue 7 ';

test('what a player types is put in order, and his password left alone', () => {
  expect(registrationFields(' Old_Captain1 ', ' 老船长-7 ', PASSWORD, PASSWORD, ' 123456 ')).toEqual({
    account: 'old_captain1',
    nickname: '老船长-7',
    password: PASSWORD,
    referralCode: '123456',
  });
  // Sixteen letters are the longest nickname allowed. An empty referral code must leave the key
  // out, not set it to an empty text.
  expect(registrationFields('abcd', '鱼'.repeat(16), PASSWORD, PASSWORD, '')).not.toHaveProperty('referralCode');
});

// Each row breaks one rule and keeps the others, so the code can't come from another check:
// `deepblue` has just the 8 characters a password needs.
test.each<[string, Parameters<typeof registrationFields>, string]>([
  ['a short account', ['abc', '鱼', PASSWORD, PASSWORD, ''], 'REGISTER_ACCOUNT_INVALID'],
  ['an account that begins with a digit', ['1abc', '鱼', PASSWORD, PASSWORD, ''], 'REGISTER_ACCOUNT_INVALID'],
  ['a nickname of 17 letters', ['abcd', '鱼'.repeat(17), PASSWORD, PASSWORD, ''], 'REGISTER_NICKNAME_INVALID'],
  ['a nickname of blanks', ['abcd', '  ', PASSWORD, PASSWORD, ''], 'REGISTER_NICKNAME_INVALID'],
  ['a tab in the password', ['abcd', '鱼', 'deep\tblue', 'deep\tblue', ''], 'REGISTER_PASSWORD_INVALID'],
  ['another letter case in the repetition', ['abcd', '鱼', 'deepblue', 'Deepblue', ''], 'REGISTER_PASSWORD_MISMATCH'],
  ['a referral code that begins with 0', ['abcd', '鱼', PASSWORD, PASSWORD, '012345'], 'REFERRAL_CODE_INVALID'],
])('%s is refused', (_, input, code) => {
  expect(() => registrationFields(...input)).toThrow(code);
});

test('the server may take nicknames that the form does not', () => {
  expect(() => registrationFields('abcd', '鱼!', PASSWORD, PASSWORD, '')).toThrow('REGISTER_NICKNAME_INVALID');
  expect(registrationFields('abcd', '鱼!', PASSWORD, PASSWORD, '', 'server').nickname).toBe('鱼!');
});
