/*
 * Looks up a game's values by its pack number: `findPymGame` answers undefined for a pack that
 * isn't listed, while `pymGame` fails, so only the former suits a pack of 0.
 */
import { fail } from '../../../src/primitives';
import { byGame } from '../../../src/pym/by-game';
import { pym7001 } from './pym7001';
import { pym7003 } from './pym7003';
import { pym7004 } from './pym7004';
import type { PymGame } from './PymGame';

export type { PymGame };

const GAMES = byGame<PymGame>({ 7001: pym7001, 7003: pym7003, 7004: pym7004 });

/** Nothing for a room of the first generation, whose pack is 0. */
export const findPymGame = (pack: number): PymGame | undefined => GAMES.get(pack);

export const pymGame = (pack: number): PymGame => findPymGame(pack) ?? fail('PYM_NATIVE_PACK_INVALID');
