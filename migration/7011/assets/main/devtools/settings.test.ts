/*
 * Checks which host names count as a developer's, one row per case: parts match anywhere but with
 * the same case, and blanks are trimmed.
 */
import { expect, test } from 'vitest';
import { isDeveloperHost } from './settings';

// 'games.t' matches across the dot in 'dev.games.test', so entries needn't be whole labels.
test.each([
  { why: 'a part of the name', host: 'dev.games.test', hosts: ['stage', 'games.t'], isMeant: true },
  { why: 'other letters', host: 'dev.games.test', hosts: ['DEV'], isMeant: false },
  { why: 'an empty setting, split', host: 'games.test', hosts: ''.split(','), isMeant: false },
  { why: 'blanks around an entry', host: 'games.test', hosts: [' ', ' games '], isMeant: true },
  { why: 'no name yet', host: '', hosts: ['games'], isMeant: false },
])('tools for developers: $why', ({ host, hosts, isMeant }) => expect(isDeveloperHost(host, hosts)).toBe(isMeant));
