import { byGame } from '../../../../src/pym/by-game';
import type { PackRow } from '../../../../src/pym/capture/dispatch';

/** Effects and sound of one cue, and the win multiples that bring it where not all do. */
type Cue = readonly [effect: number, soundID: number, odds?: string];

/** In the form of the packs' own `WinEffectSet` rows. */
const row = (id: number, ...cues: readonly Cue[]): PackRow => ({
  id,
  MN_060: JSON.stringify(
    cues.map(([effect, soundID, odds]) => ({ elapsedTime: 0, odds, effectArray: [effect], soundID })),
  ),
});

const NIAN = row(900, [9001, 9001]);
const MOON = row(901, [9011, 9002]);
const PUMPKIN = row(902, [9021, 9003, '50-299'], [9022, 9003, '300-9999']);
const REINDEER = row(903, [9031, 9004, '50-299'], [9032, 9004, '300-9999']);

/** What the season's fish add to the sounds of a win, by game, for packs without a table of their own. */
export const PYM_SEASON_WIN_AUDIO = byGame<readonly PackRow[]>({
  7001: [],
  7003: [NIAN, MOON, PUMPKIN],
  7004: [NIAN, MOON, PUMPKIN, REINDEER],
});
