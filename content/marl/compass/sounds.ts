/*
 * Gives each sound name of the wheels, pearls and lucky coins something to play, either a ready
 * sound of the hosted games or a mix of simple tones.
 */
import { SOUND_NAMES } from '../../../v2/src/mirror-marl/art/sounds';
import { bell, coins, fanfare, gong, mixed, rush, run } from '../../bonus/tones';
import { bigWin, bonusBegins, scoreCounts, wheelStarts, wheelStops, wheelTurns } from '../../hosted/art/sounds';
import type { Samples } from '../../kit';
import { sound, type Row } from '../build/rows';

/**
 * Names and sounds are matched by position alone, so a list needs a sound for each name, in the
 * same order. The sounds are handed over as functions and not called here.
 */
const each = (names: readonly string[], plays: readonly (() => Samples)[]): Row[] =>
  names.map((name, i) => sound(name, plays[i]!));

const ring = mixed(bell(1319, 0, 0.3), bell(1760, 0.08, 0.28));

/** What wheels, pearls and lucky coins let be heard. */
export const bonusSounds = (): Row[] => [
  ...each(SOUND_NAMES.wheel, [wheelStarts, ring, wheelStops, scoreCounts, bigWin]),
  ...each(SOUND_NAMES.classicWheel, [wheelTurns, mixed(fanfare([523, 659, 784, 1047]), coins(14, 0.05, 0.4, 0.14))]),
  ...each(SOUND_NAMES.pearl, [
    mixed(rush(600, 3600, 0.18, 0, 0.24), bell(1568, 0.06, 0.22)),
    mixed(run([784, 988, 1319], 0.07, 0, 0.26), rush(500, 4200, 0.3, 0, 0.2)),
    mixed(run([1047, 1319, 1568, 2093], 0.06, 0, 0.26), coins(12, 0.045, 0.2, 0.16)),
  ]),
  ...each(SOUND_NAMES.luckyCoin, [bonusBegins, mixed(gong(0, 0.3), run([659, 784, 1047, 1319], 0.08, 0.1, 0.28))]),
];
