/*
 * Gives a sound to numeric ids by pairing each with a function that makes its samples. Small
 * recipes build tones for roars, splashes, calls and shots, and `mixed` joins them with the shared
 * bells, drums and coins. The ids sit in four tables, for numbered effects, songs, catches and
 * voices, which are merged into one. The exported rows, references and volumes are all derived
 * from that merged table, so an entry there appears in all three under the same id.
 */
import type { MIRROR7011_SONGS, MIRROR7011_SOUNDS, M7011AssetRef } from '../../v2/src/mirror7011/art';
import { bell, coins, drum, fanfare, gong, mixed, run, rush } from '../bonus/tones';
import { bigWin, coinsJump, purseOpens, scoreCounts, wheelStarts, wheelStops } from '../hosted/art/sounds';
import { sound, type Row } from '../hosted/bundle/rows';
import { SOUNDS, type Samples } from '../kit';
import type { Tone } from '../kit/sound';
import { ABYSS_SONG, BONUS_SONG, GOLDEN_SONG, OMBREL_SONG, PALACE_SONG, SCRATCH_SONG, TRENCH_SONG } from './songs';

type Play = () => Samples;

/**
 * Two layers over the same time span: a saw tone that glides down to 0.6 of its pitch, and noise
 * that grows duller. `roar(190, 0.4)` thus falls from 190 to 114. It returns tones instead of a
 * finished sound, so that callers can mix it with others and shift it by `at`.
 */
const roar = (pitch: number, length: number, at = 0): Tone[] => [
  {
    pitch,
    to: pitch * 0.6,
    wave: 'saw',
    at,
    length,
    volume: 0.45,
    muffle: 900,
    muffleTo: 320,
    attack: 0.08,
    vibrato: 0.06,
    decay: 0.8,
  },
  { pitch: 1, wave: 'noise', at, length, volume: 0.4, muffle: 1500, muffleTo: 300, attack: 0.1, decay: 0.9 },
];
/**
 * Only pitch and start vary, the lengths are fixed. The tone leaps up to 2.6 times its pitch, from
 * 300 to 780 for instance, while the noise lasts a little longer and leaves a tail.
 */
const splash = (pitch: number, at = 0): Tone[] => [
  { pitch, to: pitch * 2.6, at, length: 0.16, volume: 0.3, decay: 2 },
  { pitch: 1, wave: 'noise', at, length: 0.22, volume: 0.3, muffle: 3200, muffleTo: 600, decay: 2.4 },
];
/** A creature calls: two gliding tones. */
const call = (from: number, to: number, length = 0.3): Play =>
  mixed([
    { pitch: from, to, wave: 'triangle', length, volume: 0.36, attack: 0.03, vibrato: 0.03, decay: 1 },
    { pitch: from * 1.5, to: to * 1.5, at: length * 0.35, length, volume: 0.16, attack: 0.03, decay: 1.4 },
  ]);
/**
 * All layers scale with pitch and length. `shot(560, 0.15)` drops from 560 to 140, its noise ends
 * after 0.09, and a faint overtone climbs from 1680 to 2520 meanwhile.
 */
const shot = (pitch: number, length: number): Play =>
  mixed(
    [{ pitch, to: pitch * 0.25, wave: 'triangle', length, volume: 0.5, decay: 2.4 }],
    [{ pitch: 1, wave: 'noise', length: length * 0.6, volume: 0.4, muffle: 4600, muffleTo: 500, decay: 3 }],
    [{ pitch: pitch * 3, to: pitch * 4.5, length: length * 0.7, volume: 0.08, decay: 2 }],
  );
/**
 * A climb of `count` notes, each a quarter of an octave above the last, then a drum and coins. For
 * 3 the notes are about 523, 622 and 740. Drum and coins are given 0.21, which is three steps of
 * 0.07, and there are 12 coins, so a higher count sounds both longer and richer.
 */
const times = (count: number): Play =>
  mixed(
    run(
      Array.from({ length: count }, (_, i) => 523 * 2 ** (i / 4)),
      0.07,
      0,
      0.28,
    ),
    drum(count * 0.07),
    coins(count * 4, 0.04, count * 0.07),
  );

/**
 * The key type demands one entry for each id of the imported list, so an id added there does not
 * compile until it has a sound here. Only the list's type is imported; nothing of it is read at
 * run time. Ids may share a function, as 2206 and 21019 do.
 */
const NUMBERED: Readonly<Record<keyof typeof MIRROR7011_SOUNDS, Play>> = {
  201: SOUNDS.click,
  202: SOUNDS.close,
  1201: mixed(bell(880, 0, 0.22), bell(1175, 0.05, 0.2)),
  1202: mixed(bell(1175, 0, 0.2), bell(880, 0.05, 0.22)),
  1203: mixed(run([659, 880, 1319], 0.06, 0, 0.24), rush(600, 3600, 0.3, 0, 0.2)),
  1204: mixed(bell(1480, 0, 0.2), rush(2600, 900, 0.18, 0, 0.16)),
  1401: shot(560, 0.15),
  1402: shot(760, 0.1),
  1403: mixed(
    [{ pitch: 300, to: 70, wave: 'saw', length: 0.3, volume: 0.3, muffle: 2600, muffleTo: 400 }],
    drum(0, 0.4),
  ),
  1404: mixed(roar(190, 0.4), drum(0, 0.6)),
  1601: coinsJump,
  2001: mixed(rush(300, 4200, 0.5), run([523, 659, 784, 1047], 0.07, 0.2), drum(0.5)),
  2002: scoreCounts,
  2003: times(3),
  2004: times(5),
  2005: times(7),
  2006: times(9),
  2102: mixed(gong(0, 0.3), run([659, 784, 988], 0.09, 0.1, 0.2)),
  2203: mixed(rush(900, 4200, 0.3, 0, 0.2), run([784, 1047, 1319], 0.08, 0.08, 0.24)),
  2204: mixed([
    { pitch: 1, wave: 'noise', length: 0.35, volume: 0.35, muffle: 5200, muffleTo: 2600, attack: 0.04, decay: 1 },
  ]),
  2205: mixed(fanfare([659, 784, 1047]), coins(12, 0.05, 0.3)),
  2206: bigWin,
  2209: mixed(gong(0, 0.24), run([1047, 1319, 1568], 0.07, 0, 0.24)),
  2302: mixed(roar(110, 0.7), rush(400, 5200, 0.8, 0, 0.3)),
  2303: mixed(drum(0, 0.9), [
    { pitch: 1, wave: 'noise', length: 0.4, volume: 0.45, muffle: 7000, muffleTo: 700, decay: 2.6 },
  ]),
  2304: mixed(drum(0, 0.9), drum(0.12, 0.7), [
    { pitch: 1, wave: 'noise', length: 0.7, volume: 0.5, muffle: 9000, muffleTo: 500, decay: 2 },
  ]),
  2401: mixed([{ pitch: 260, to: 720, length: 0.22, volume: 0.4, decay: 1.4 }], rush(800, 2600, 0.2, 0, 0.2)),
  2402: mixed(drum(0, 0.7), splash(300)),
  2403: mixed([{ pitch: 1, wave: 'noise', length: 0.8, volume: 0.34, muffle: 2200, attack: 0.1, decay: 0.8 }]),
  2404: mixed(
    drum(0, 0.9),
    ...[0, 0.06, 0.11, 0.19].map((at): Tone[] => [
      { pitch: 1, wave: 'noise', at, length: 0.14, volume: 0.45, muffle: 6500, muffleTo: 900, decay: 3 },
    ]),
  ),
  20001: mixed(run([659, 784], 0.08), coins(4, 0.05, 0.1)),
  20002: mixed(run([784, 988, 1319], 0.08), coins(8, 0.05, 0.1)),
  21018: mixed(fanfare([523, 659, 784, 1047, 1319, 1568]), gong(0, 0.3), gong(0.7, 0.3), coins(40, 0.05, 0.6, 0.15)),
  21019: bigWin,
  22003: wheelStarts,
  22005: wheelStops,
  22006: mixed(fanfare([659, 784, 988, 1319]), gong(0.2, 0.3)),
  22007: mixed(drum(0, 0.5), run([392, 523, 659, 784], 0.08, 0, 0.26)),
  22008: mixed(drum(0, 0.5), run([523, 659, 784, 1047, 1319], 0.07, 0, 0.28), gong(0.3, 0.2)),
  23001: purseOpens,
  23002: mixed(coins(14, 0.05, 0.1), run([784, 1047, 1568], 0.07, 0, 0.28)),
  23007: mixed(drum(0), drum(0.2), run([523, 659, 784], 0.1, 0.3, 0.28)),
  23008: mixed(drum(0), drum(0.2), run([659, 784, 1047, 1319], 0.08, 0.3, 0.3)),
  23009: mixed(fanfare([784, 988, 1175, 1568]), coins(30, 0.05, 0.4)),
  24001: mixed(gong(0, 0.5), roar(70, 1.8, 0.2), drum(0), drum(0.6), drum(1.2)),
  24003: mixed(roar(130, 0.6), splash(180, 0.1)),
  24004: mixed(roar(100, 0.8), fanfare([523, 784, 1047]), coins(24, 0.05, 0.4)),
  24005: mixed(roar(62, 1.6), rush(2600, 200, 1.6, 0, 0.3)),
  200524: mixed(drum(0, 0.7), run([880, 1175, 1760], 0.06, 0, 0.3), rush(700, 6000, 0.3)),
};

/**
 * The keys come from the members of the song list, so a song missing here is a type error too.
 */
const SONGS: Readonly<Record<(typeof MIRROR7011_SONGS)[number], Play>> = {
  1001: PALACE_SONG,
  1002: TRENCH_SONG,
  1003: ABYSS_SONG,
  2202: SCRATCH_SONG,
  21002: BONUS_SONG,
  21003: GOLDEN_SONG,
  24002: OMBREL_SONG,
};

// ── Catches ──────────────────────────────────────────────────────────────────────────────────────────────────────────

/** By how much a fish pays: what is heard as it is caught. */
export const DEATHS = { small: 3001, fair: 3002, large: 3003, gold: 3004, treasure: 3005, shell: 3006 } as const;
/**
 * The keys are taken from DEATHS, so a changed id carries its sound along. The table is typed by
 * plain number, however: a new size needs its entry added by hand, as the compiler does not ask
 * for it.
 */
const DEATH_SOUNDS: Readonly<Record<number, Play>> = {
  [DEATHS.small]: mixed(splash(520), coins(2, 0.05, 0.05)),
  [DEATHS.fair]: mixed(splash(420), run([784, 1047], 0.06, 0.03, 0.22), coins(4, 0.05, 0.1)),
  [DEATHS.large]: mixed(splash(300), run([659, 784, 1047], 0.07, 0.03, 0.24), coins(8, 0.05, 0.15)),
  [DEATHS.gold]: mixed(drum(0, 0.5), fanfare([784, 988, 1319]), coins(18, 0.045, 0.25)),
  [DEATHS.treasure]: mixed(drum(0, 0.6), run([523, 784, 1047, 1568], 0.07, 0, 0.28), coins(14, 0.05, 0.2)),
  [DEATHS.shell]: mixed(bell(1319, 0.1, 0.24), rush(900, 3200, 0.3, 0, 0.22)),
};

/** Calls of those who live here: the boss's own, then fish of all sizes. */
export const VOICES = {
  1: { other: false, ids: [3101, 3102, 3103] },
  2: { other: false, ids: [3111, 3112, 3113] },
  3: { other: true, ids: [3121, 3122] },
} as const;
/**
 * These ids repeat those listed in VOICES and have to be kept equal to them by hand. In a call the
 * second tone lies half as high again and starts after 0.35 of the length: 3111 glides from 620 to
 * 880, with 930 to 1320 above it.
 */
const VOICE_SOUNDS: Readonly<Record<number, Play>> = {
  3101: mixed(roar(90, 1)),
  3102: mixed(roar(115, 0.8), [{ pitch: 230, to: 120, length: 0.7, volume: 0.2, vibrato: 0.08 }]),
  3103: mixed(roar(75, 1.3)),
  3111: call(620, 880),
  3112: call(900, 560),
  3113: call(520, 700, 0.4),
  3121: call(300, 190, 0.6),
  3122: call(240, 360, 0.6),
};

/**
 * On a duplicate id the later table would silently win, so ids must stay distinct across all four.
 * Whole-number keys are listed in ascending order, whatever the order of the spreads.
 */
const PLAYED: Readonly<Record<number, Play>> = { ...NUMBERED, ...SONGS, ...DEATH_SOUNDS, ...VOICE_SOUNDS };
/**
 * Rows and references both use this, so that a reference names the very path its row has: id 201
 * gives `audio/201`.
 */
const pathOf = (id: string) => `audio/${id}`;

/**
 * Hands over the function itself and does not call it here.
 */
export const SOUND_ROWS: readonly Row[] = Object.entries(PLAYED).map(([id, play]) => sound(pathOf(id), play));

/**
 * The bundle name is fixed, so the rows have to end up in the bundle `sound` for these references
 * to be found.
 */
export const SOUND_REFS: Readonly<Record<string, M7011AssetRef>> = Object.fromEntries(
  Object.keys(PLAYED).map((id) => [id, { bundle: 'sound', path: pathOf(id) }]),
);

/**
 * Equal for all ids, since loudness is already set by the volumes within each recipe.
 */
export const SOUND_VOLUMES = Object.fromEntries(Object.keys(PLAYED).map((id) => [id, { volume: 1 }]));
