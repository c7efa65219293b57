/*
 * Holds what the packs share when a fish is caught: coins, bursts of light, critical scores and
 * the shape of a medal row. `captures` lets `planRows` ask `coinPlans` and `burstPlans` about the
 * symbols, and both judge a catch by its multiple. The plans give ids, which lead on through the
 * tables: from `CoinSet` to `Coin` to `MovieClipData`, or from `WinEffectSet` to `Effect`, then to
 * an effect row and its figure or clip. A broken id anywhere breaks that chain.
 */
import { picture } from '../../kit';
import { burstRigs, flashMovies, goldLeaf } from '../../captures/bursts';
import { coinMovies, FINE } from '../../captures/coins';
import { CRITICAL_MULTIPLES } from '../../captures/critical-score';
import { CRITICAL_SOUNDS, MEDAL_SOUND, WIN_SOUNDS } from '../../captures/sounds';
import { sourcePack } from '../../../v2/src/numeric/source-packs';
import type { SourcePackId } from '../../../v2/src/records/source-pack';
import type { Row } from '../pack';
import type { PackPart } from '../part';
import { particles, skeleton } from '../piece';
import { shaking } from '../shakes';
import { GUEST_SOUNDS, soundSet } from '../sounds';
import { armatureRow, labelRow, movieRow, planRows } from '../tables';

/**
 * Spread into the rows of `Effect` and of the three tables it draws on, so that they agree on
 * these flags.
 */
const seen = { isShowByOther: true, isAlphaByOther: true } as const;
const sounds = soundSet(WIN_SOUNDS);

/** Rows of the table `Coin`. The client chooses between the first two by the multiple. */
const COIN = { large: 1, small: 2, row: 3, rain: 4, ingot: 5, shells: 6 } as const;

/** Rows of the table `Effect`. */
export const BURST = { purse: 5001, small: 5002, middle: 5003, large: 5004, boss: 5005 } as const;

/**
 * `more` is spread last, so it replaces any default: the ingots pass `soundID: 0` in place of
 * 5101.
 */
const coinRow = (id: number, component: string, movie: number, more: Row = {}): Row => ({
  id,
  componentName: component,
  resType: 2,
  resID: movie,
  animationName: 'NULL',
  soundID: 5101,
  spraySoundID: 5102,
  effectID: BURST.purse,
  isSoundByOther: false,
  isAlphaByOther: true,
  ...more,
});

/**
 * Dividing by `FINE` makes up for the scale at which the coins are drawn, so `size` 1 is the
 * normal size. Rows 5011 and 5012 show the same clip at 1 and 0.8.
 */
const clipRow = (id: number, clip: string, size = 1) =>
  movieRow(id, clip, 'BattleMC_mc', clip, { scaleX: size / FINE, scaleY: size / FINE });

/**
 * The symbol must belong to the pack; for an unknown one `find` gives undefined and taking
 * `payout` from it throws.
 */
const multipleOf = (pack: SourcePackId, symbol: number): number => {
  const { payout } = sourcePack(pack).symbols.find(({ id }) => id === symbol)!;
  // A payout that is not fixed is judged by its highest value.
  return payout.kind === 'fixed' ? payout.multiple : payout.max;
};

/**
 * Covers 200 to 299. Both planners treat these apart from their multiple.
 */
const isWeapon = (symbol: number) => symbol >= 200 && symbol < 300;

/** The column of criticals, and the row of the table `Score` that is theirs. */
export const CRITICAL = 'SF_15';
/**
 * Links the plans in `ScoreSet` to the one row of `Score`.
 */
const CRITICAL_SCORE = 3;

/** The better the catch, the more its coins have to show. */
function coinPlans(pack: SourcePackId, symbol: number, code: string): Row[] {
  // A critical counts three times, which can lift a fish into a higher class: 10 becomes 30 and
  // earns a row of coins, 21 becomes 63 and earns the rain.
  const multiple = multipleOf(pack, symbol) * (code === CRITICAL ? 3 : 1);
  const now = { elapsedTime: 0, gainElapsedTime: 0 };
  // Comes before the limits below, so a weapon gives shells whatever its multiple.
  if (isWeapon(symbol)) return [{ id: COIN.shells, strategy: 'Bullet', maxCoinCount: 12, ...now }];
  if (multiple < 20) return [{ id: COIN.small, strategy: 'Odd', ...now }];
  // Takes 20 up to and including 60; anything above falls through to the rain, with five ingots
  // following at 250.
  if (multiple <= 60) return [{ id: COIN.row, strategy: 'SymbolOdd', ...now }];
  return [
    { id: COIN.rain, strategy: 'Odds', maxCoinCount: 30, ...now },
    { id: COIN.ingot, strategy: 'General', count: 5, elapsedTime: 250, gainElapsedTime: 0 },
  ];
}

/**
 * Criticals get the same burst as ordinary catches, because the column is not passed in.
 */
function burstPlans(pack: SourcePackId, symbol: number): Row[] {
  const multiple = multipleOf(pack, symbol);
  // From 8 it is middle, from 25 large, and above 60 boss: 24 is middle, 60 still large, 61 boss.
  const burst = multiple < 8 ? 'small' : multiple < 25 ? 'middle' : multiple <= 60 ? 'large' : 'boss';
  const soundID = GUEST_SOUNDS[symbol];
  // A symbol without a sound of its own yields undefined, and spreading that adds no key, so the
  // row carries no `soundID` at all.
  return [
    { effectArray: [isWeapon(symbol) ? BURST.middle : BURST[burst]], elapsedTime: 0, ...(soundID && { soundID }) },
  ];
}

/**
 * The figure and its effect share one id. `Win_Burst` is a default here: `captures` overwrites the
 * skeleton's name with `burstsIn`.
 */
const rigFx = (id: number, burst: string) => ({
  DragonBones: armatureRow(id, burst, 'Win_Burst', burst),
  DragonBonesFX: { id, dragonBonesDataID: id, animationName: 'burst', scale: 1, ...seen },
});

/** A row of the table `Medal` whose art, font and sound go by one number. */
export const medalRow = (id: number, look: number, more: Row = {}): Row => ({
  id,
  resID: look,
  componentName: 'NormalMedalComponent',
  bitmapLabelID: look,
  scoreSlotName: 'FNT',
  fishSlotName: 'Fish',
  fishTextureName: 'Symbol_{0}',
  msgSlotName: 'MSG',
  soundID: MEDAL_SOUND,
  isSoundByOther: false,
  isAlphaByOther: true,
  isBonusMedalByOther: false,
  muteLangs: [],
  ...more,
});

/** Coins and bursts of light, which the three games share. `burstsIn`: the skeleton that holds the bursts. */
export function captures(pack: SourcePackId, burstsIn = 'Win_Burst'): PackPart {
  // These ids equal those in `BURST`, so one number runs through `Effect`, `DragonBonesFX` and
  // `DragonBones`. If `burstsIn` names another skeleton, none is added here and the caller must
  // put `burstRigs` into its own, as the pack 7001 does.
  const rigs = [rigFx(5003, 'Win_Middle'), rigFx(5004, 'Win_Large'), rigFx(5005, 'Win_Boss')];
  const flash = (id: number) => ({ id, movieClipDataID: id, scale: 1, ...seen });
  return {
    pieces: [
      ...(burstsIn === 'Win_Burst' ? [skeleton('Win_Burst', burstRigs)] : []),
      particles(
        'Partical_Gold',
        {
          emitterType: 0,
          maxParticles: 60,
          lifespan: 1100,
          lifespanVariance: 300,
          emitterVariance: { x: 20, y: 20 },
          speed: 260,
          speedVariance: 140,
          radialAcceleration: -90,
          gravity: { x: 0, y: 260 },
          startAlpha: 1,
          endAlpha: 0.1,
          startSize: 30,
          startSizeVariance: 12,
          endSize: 8,
          endSizeVariance: 4,
          startRotationVariance: 180,
          endRotationVariance: 360,
          emitAngle: 0,
          emitAngleVariance: 180,
          blendFactorDestination: 'one',
        },
        () => picture(64, 64, goldLeaf),
      ),
      ...sounds.pieces,
    ],
    movies: { BattleMC_mc: () => [...coinMovies(), ...flashMovies()] },
    tables: {
      Sound: sounds.rows,
      MovieClipData: [
        clipRow(5011, 'Win_Coin'),
        clipRow(5012, 'Win_Coin', 0.8),
        clipRow(5013, 'Win_Ingot'),
        clipRow(5014, 'Win_Shell'),
        movieRow(5001, '金币入袋', 'BattleMC_mc', 'Coin_In', { blendType: 'add' }),
        movieRow(5002, '小奖', 'BattleMC_mc', 'Win_Small', { blendType: 'add' }),
      ],
      MovieClipFX: [flash(5001), flash(5002)],
      DragonBones: rigs.map(({ DragonBones }) => ({ ...DragonBones, dragonBonesName: burstsIn })),
      DragonBonesFX: rigs.map(({ DragonBonesFX }) => DragonBonesFX),
      ParticleData: [{ id: 5001, jsonName: 'Partical_Gold', filterDataID: 0, scale: 1 }],
      ParticleFX: [
        {
          id: 5001,
          particleDataID: 5001,
          lifeTime: 1500,
          emitterDuration: 350,
          fadeInTime: 0,
          fadeOutTime: 400,
          alpha: 1,
          scale: 1,
          ...seen,
        },
      ],
      Effect: [
        { id: BURST.purse, movieClipFXIDArray: [5001], ...seen },
        { id: BURST.small, movieClipFXIDArray: [5002], ...seen },
        { id: BURST.middle, dragonBonesFXIDArray: [5003], ...seen },
        { ...shaking(BURST.large, { nudge: 0 }), dragonBonesFXIDArray: [5004], ...seen },
        { ...shaking(BURST.boss, { quake: 0 }), dragonBonesFXIDArray: [5005], particleFXIDArray: [5001], ...seen },
      ],
      Coin: [
        coinRow(COIN.large, 'OddCoinComponent', 5011, { soundID: 5102 }),
        coinRow(COIN.small, 'OddCoinComponent', 5012, { soundID: 5102 }),
        coinRow(COIN.row, 'SortCoinComponent', 5011, { spraySoundID: 5103 }),
        coinRow(COIN.rain, 'RandomCoinComponent', 5011, { spraySoundID: 5104 }),
        coinRow(COIN.ingot, 'OddRandomPositionAndRotationCoinComponent', 5013, { soundID: 0 }),
        coinRow(COIN.shells, 'RandomBulletCoinComponent', 5014),
      ],
      CoinSet: planRows(pack, (symbol, code) => coinPlans(pack, symbol, code), [CRITICAL]),
      WinEffectSet: planRows(pack, (symbol) => burstPlans(pack, symbol), [CRITICAL]),
      // Fish that die on the spot also where a bonus game shows what they bring.
      SymbolStrategy: sourcePack(pack).symbols.map(({ id }) => ({ id, dieType: 1 })),
      Symbol: sourcePack(pack).symbols.map(({ id, sourceSymbol }) => ({ id, fadeoutTime: sourceSymbol.fadeoutTime })),
    },
  };
}

/** Scores of criticals above the caught fish. `skeleton` holds their figures; fonts go by the multiple. */
export const criticalScores = (skeleton: string, symbols: readonly number[], fonts: readonly string[]): PackPart => {
  // The rank of a multiple sets its id, from 5111 upward, for figure and font alike. `fonts` must
  // therefore follow the order of `CRITICAL_MULTIPLES`, or a score would show in the wrong font.
  const ids = CRITICAL_MULTIPLES.map((_, rank) => 5111 + rank);
  return {
    tables: {
      DragonBones: CRITICAL_MULTIPLES.map((multiple, rank) =>
        armatureRow(ids[rank]!, `暴击${multiple}倍`, skeleton, `Critical_${multiple}X`),
      ),
      BitmapLabelData: fonts.map((font, rank) => labelRow(ids[rank]!, font, 220, 52)),
      ScoreSet: symbols.map((id) => ({ id, [CRITICAL]: JSON.stringify([{ id: CRITICAL_SCORE, elapsedTime: 0 }]) })),
      Score: [
        {
          id: CRITICAL_SCORE,
          componentName: 'CriticalScoreComponent',
          randomBitmapIDArrayBySelf: ids,
          randomBitmapIDArrayByOther: ids,
          dragonBonesIDArray: ids,
          slotName: 'FNT',
          effectID: BURST.large,
          randomSoundIDArray: CRITICAL_SOUNDS,
          isAlphaByOther: true,
          isSoundByOther: false,
        },
      ],
    },
  };
};
