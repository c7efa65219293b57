/*
 * Gives the settings of each game by its source id; the Record type makes the compiler demand an
 * entry for every id.
 */
import type { MarlSourceId } from '../../../src/mirror-marl/sources';
import { marl5001 } from './marl5001';
import { marl5004 } from './marl5004';
import { marl5005 } from './marl5005';
import { marl5009 } from './marl5009';
import type { MarlGame } from './MarlGame';

export type { MarlGame };

export const MARL_GAMES: Readonly<Record<MarlSourceId, MarlGame>> = {
  5001: marl5001,
  5004: marl5004,
  5005: marl5005,
  5009: marl5009,
};
