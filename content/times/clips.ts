/*
 * Makes the clips of a sign with a coin that appears, whirls, shows its multiple, then the sum,
 * and goes. The pieces are stretches, each with its length, the parts it holds back, its motions
 * and its events, and script joins them into clips. A stretch ends in the pose where the next one
 * begins, so their order matters. Three tables use the same stretches: one clip for each phase,
 * one clip for the whole run, and a shorter set for bonus games.
 */
import { both, breathe, keys, spin } from '../rig/motion';
import type { Clip, Motion } from '../rig/rig';
import { script, type Stretch } from '../rig/script';

/**
 * The short bursts of light, held at 0 by default. A stretch that plays one has to take it out of
 * its map with without.
 */
const HIDDEN = { Flash: 0, Ring: 0 } as const;
/**
 * Before the reveal: multiple, board, sum and rays are held back, and the sparks are at half.
 */
const BLANK = { ...HIDDEN, Reverse: 0, MSG: 0, Board: 0, FNT: 0, Rays: 0, Sparks: 0.5 } as const;
/**
 * From the reveal on: Face goes, while MSG and Rays are no longer held back; board and sum still
 * wait.
 */
const TIMES = { ...HIDDEN, Face: 0, Board: 0, FNT: 0 } as const;
const WON = { ...HIDDEN, Face: 0 } as const;

/**
 * Gives a new map and leaves the shared one as it was: without(BLANK, 'Flash') still holds Ring at
 * 0.
 */
const without = <Part extends string>(seen: Readonly<Record<string, number>>, ...parts: readonly Part[]) =>
  Object.fromEntries(Object.entries(seen).filter(([part]) => !parts.includes(part as Part)));

const size = (scale: number) => ({ scaleX: scale, scaleY: scale });
/**
 * Overshoots to 1.3, dips to 0.94 and settles in the resting pose, which the empty key stands for.
 */
const pop: Motion = keys([0, size(0.05)], [0.4, size(1.3)], [0.7, size(0.94)], [1, {}]);
const jolt: Motion = keys([0, size(1.25)], [0.4, size(0.94)], [1, {}]);
/**
 * Ends at alpha 0, so nothing jumps when the next stretch holds the flash back.
 */
const blaze: Motion = keys(
  [0, size(0.6)],
  [0.15, size(1)],
  [0.5, { ...size(1.2), alpha: 0.3 }],
  [1, { ...size(1.3), alpha: 0 }],
);
const spread: Motion = keys([0, size(0.3)], [1, { ...size(1.9), alpha: 0 }]);
/**
 * Two flares in each stretch, from 0.35 up to 1, beginning and ending at the dim value so that
 * stretches join.
 */
const twinkle: Motion = both(spin(0.12), (share) => ({ alpha: 0.35 + 0.65 * Math.abs(Math.sin(share * 2 * Math.PI)) }));

/** Turns about its upright axis; the halves of a turn count. */
const turning =
  (halves: number, ease = 1): Motion =>
  (share) => ({ scaleX: Math.max(0.04, Math.abs(Math.cos(share ** ease * halves * Math.PI))) });

const appear: Stretch = {
  frames: 12,
  seen: without(BLANK, 'Flash'),
  moves: { Sign: pop, Coin: turning(2), Flash: blaze },
  events: { 0: 'SE_TimesBlast_Show_02' },
};
/** For the great catch whose coins burst out. */
const appearGreat: Stretch = { ...appear, events: { 0: 'SE_TimesBlast_Show_03' } };

const wait = (frames: number): Stretch => ({
  frames,
  seen: BLANK,
  moves: {
    Sign: breathe(0.03, { times: Math.round(frames / 40) }),
    // Narrows the coin to 0.84 and back once every 40 frames, whatever the length. A wait of 40
    // frames therefore ends at full width and can repeat.
    Coin: (share) => ({ scaleX: 1 - 0.16 * Math.sin((share * Math.PI * frames) / 40) ** 2 }),
    Halo: breathe(0.12, { times: Math.round(frames / 40) }),
    Sparks: twinkle,
  },
});

/** Faster and faster, until it stands on edge. */
const whirl = (frames: number): Stretch => ({
  frames,
  seen: BLANK,
  moves: {
    Sign: keys([0, {}], [1, size(1.16)]),
    Coin: turning(frames / 4 + 0.5 - ((frames / 4) % 1), 1.35),
    Sparks: twinkle,
  },
  events: { 0: 'SE_TimesBlast_Spin_02' },
});

/**
 * Has to follow a whirl, which ends with the sign at 1.16 and the coin on edge at 0.04; the first
 * keys here take up just those values. The coin then opens with its multiple showing.
 */
const reveal: Stretch = {
  frames: 12,
  seen: without(TIMES, 'Flash', 'Ring'),
  moves: {
    Sign: keys([0, size(1.16)], [0.3, size(1.24)], [1, {}]),
    Coin: keys([0, { scaleX: 0.04 }], [0.35, { scaleX: 1.12 }], [0.7, { scaleX: 0.96 }], [1, {}]),
    MSG: keys([0, size(0.4)], [0.45, size(1.35)], [0.75, size(0.95)], [1, {}]),
    Rays: keys([0, { ...size(0.3), alpha: 0 }], [0.6, {}], [1, {}]),
    Flash: blaze,
    Ring: spread,
  },
  events: { 2: 'SE_TimesBlast_Multi_01', 3: 'Shake' },
};

/**
 * Very short stretches would round to no breath at all, so at least one is kept: 3 and 8 frames
 * give one, 30 give two. The rays turn by the number of frames, which keeps their speed the same
 * for every length.
 */
const boast = (frames: number, events: Stretch['events'] = {}): Stretch => ({
  frames,
  seen: TIMES,
  moves: {
    MSG: breathe(0.07, { times: Math.max(1, Math.round(frames / 15)) }),
    Halo: breathe(0.12),
    Rays: spin(frames / 180),
    Sparks: twinkle,
  },
  events,
});

/** The amounts have come together: the multiple makes room for their sum. */
const strike: Stretch = {
  frames: 14,
  seen: without(WON, 'Flash', 'Ring'),
  moves: {
    Sign: jolt,
    Board: pop,
    FNT: keys([0, size(0.3)], [0.5, size(1.3)], [0.8, size(0.96)], [1, {}]),
    Flash: blaze,
    Ring: spread,
  },
  events: { 0: 'SE_TimesBlast_Scoring_01', 1: 'Shake' },
};

/**
 * Uses the same measure for the rays as boast, so they keep their pace after the strike. The sum
 * breathes slightly later than its board.
 */
const triumph = (frames: number, events: Stretch['events'] = {}): Stretch => ({
  frames,
  seen: WON,
  moves: {
    Board: breathe(0.025, { times: Math.round(frames / 25) }),
    FNT: breathe(0.04, { times: Math.round(frames / 25), late: 0.1 }),
    Halo: breathe(0.1, { times: 2 }),
    Rays: spin(frames / 180),
    Sparks: twinkle,
  },
  events,
});

/**
 * A stretch, unlike the motion of the same name among the wheel's measures. The sign shrinks to
 * 0.05, while the parts listed hold until halfway and then fade.
 */
const gone: Stretch = {
  frames: 10,
  seen: without(WON, 'Flash'),
  moves: {
    Sign: keys([0, size(0.9)], [0.3, size(1.05)], [1, size(0.05)]),
    Flash: blaze,
    ...Object.fromEntries(
      ['Rays', 'Halo', 'Sparks', 'Reverse', 'MSG', 'Board', 'FNT'].map((part) => [
        part,
        keys([0, {}], [0.5, {}], [1, { alpha: 0 }]),
      ]),
    ),
  },
};

/** For chains and firecrackers, which play it phase by phase. */
export const PHASES: Readonly<Record<string, Clip>> = {
  In: script(appear),
  Idle: script(wait(40)),
  On_Critical: script(whirl(14), reveal),
  Idle_Critical: script(boast(30, { 4: 'NumberIn', 20: 'Hit' })),
  Hit: script(strike),
  Idle_Win: script(triumph(50, { 36: 'Out' })),
  Out: script(gone),
};

/** For single fish, in one go. A second after "Fly" it sets off for the cannon. */
export const WHOLE: Readonly<Record<string, Clip>> = {
  SmallFish: script(appear, whirl(10), reveal, boast(8), strike, triumph(50, { 0: 'Fly' })),
  // Its coins have come back when the sum shows.
  Symbol_101_Critical: script(appearGreat, whirl(14), reveal, boast(44), strike, triumph(62, { 0: 'Fly' })),
};

/** For bonus games, whose stage writes the amounts itself. */
export const BONUS: Readonly<Record<string, Clip>> = {
  In: script(appear, wait(83)),
  On_Critical: script(whirl(30), reveal, boast(3)),
  Idle_Critical: script(boast(30)),
  Out: script({ ...gone, seen: { ...gone.seen, Board: 0, FNT: 0 } }),
};
