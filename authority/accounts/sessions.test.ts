/*
 * Opens 240 further logins, one an hour by a hand-moved clock, and expects the one that is used to
 * survive.
 */
import { expect, test } from 'vitest';
import { Sessions } from './sessions';

const HOUR_MS = 3600_000;

test('a login that is in use stays, however many others the player has left behind', () => {
  let now = 0;
  const sessions = new Sessions(() => now);
  const used = sessions.open('user_1');
  for (let hour = 0; hour < 240; hour++, now += HOUR_MS) {
    sessions.open('user_1');
    expect(sessions.userOf(used)).toBe('user_1');
  }
});
