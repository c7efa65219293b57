/*
 * Gathers the games' rules in one table by source id, whose type makes the compiler refuse an id
 * without rules.
 */
import type { VoskSourceId } from '../../../src/vosk/products';
import { brann } from './brann';
import { pelko } from './pelko';
import { quill } from './quill';
import type { VoskGame } from './VoskGame';
import { wend } from './wend';

export type { VoskGame };

export const VOSK_GAMES: Readonly<Record<VoskSourceId, VoskGame>> = {
  14003: quill,
  38001: brann,
  38002: wend,
  38003: pelko,
};
