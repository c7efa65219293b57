/*
 * Decides for every target what is shown with each result: coins, scores, medals, critical marks,
 * performances and broadcasts. A cell is either the string 'null' or a JSON list of entries whose
 * ids are rows of other tables. The builders passed to each() run once per target; results() fills
 * the three MN columns and blanks them for 103 and 104, while rewardOf() fetches the styles from
 * ROOM_ART. The SF columns are set apart from that, so a show's own payment is chosen there by the
 * target's id.
 */
import {
  BroadcastTableEnum,
  Coin3DTableEnum,
  CoinTableEnum,
  CriticalTableEnum,
  MedalTableEnum,
  Performance3DTableEnum,
  PerformanceTableEnum,
  ScoreTableEnum,
} from '../../../../migration/7011/assets/main/tables/records';
import type { M7011CoinStyle } from '../../../../v2/src/mirror7011/art';
import { OMBREL } from '../../../../v2/src/mirror7011/art';
import { ROOM_ART } from '../../room-art';
import { table } from './rows';
import { each } from './targets';

/*
 * What is shown when a target is hit: for each result of the server a list of presentations, or "null". The effects' own
 * commands read the entries.
 */
const NOTHING = 'null';
/**
 * An empty list becomes 'null' and not '[]', so a reader has to compare with that string before it
 * parses. The entries must be plain values, because JSON drops keys that are undefined.
 */
const cell = (entries: readonly object[]) => (entries.length ? JSON.stringify(entries) : NOTHING);

/**
 * The columns that results() fills and by which rewardOf() looks up a reward. Columns such as
 * SF_51 are written by each table itself.
 */
type Code = 'MN_056' | 'MN_058' | 'MN_059';
/** As the live room does it; what it never pays is shown like a usual shot. */
const rewardOf = (target: number, code: Code) => {
  // A target without rewards of its own borrows those of OMBREL, whose entry therefore has to
  // exist.
  const rewards = ROOM_ART.captureRewards[target] ?? ROOM_ART.captureRewards[OMBREL]!;
  // The second fallback stays within the chosen target: a code it lacks is shown as its MN_056. A
  // target that has just MN_056 looks the same for all three codes. A target that has neither
  // would give undefined here, and the callers would throw when they read coins or score.
  return (rewards[code] ?? rewards.MN_056)!;
};

/**
 * Makes one entry per style, and 'null' if there are no styles. The style is spread last, so a key
 * it shares with strategy, id or isJuBaoPen replaces the value given here.
 */
const coins = (styles: readonly M7011CoinStyle[], strategy: string, id: number) =>
  cell(styles.map((style) => ({ strategy, id, isJuBaoPen: false, ...style })));
/**
 * The list has one entry in every case, so this never gives 'null'. The single height is used for
 * heightMulti as well: the call for SF_52 passes 50 and gets 50 in both.
 */
const score = ({ heightSingle, scaleSingle }: { heightSingle: number; scaleSingle: number }, id: number) =>
  cell([
    {
      strategy: 'Gold',
      oddsChange: true,
      id,
      elapsedTime: 0.05,
      recycleTime: 0.8,
      distance: 60,
      heightSingle,
      heightMulti: heightSingle,
      scaleSingle,
      animation: 'null',
    },
  ]);

/** A medal for what pays well; ranges of odds meet without a gap. */
const MEDALS = cell([
  { id: MedalTableEnum.NormalLV1, odds: '30-99.999' },
  { id: MedalTableEnum.NormalLV2, odds: '100-1000000' },
]);

/** Great wins also fly over the screen. */
const FLAT_COINS = cell([
  { id: CoinTableEnum.BlueSoul, odds: '15-29.999', count: 3, recycleTime: 0.8 },
  { id: CoinTableEnum.GoldSoul, odds: '30-99.999', count: 5, recycleTime: 0.9 },
  { id: CoinTableEnum.GoldSoulLV3, odds: '100-1000000', count: 8, recycleTime: 1 },
]);

/** Firecracker and lightning pay in their own shows. */
const PAID_BY_SHOWS: readonly number[] = [103, 104];
/**
 * Takes a function and not finished cells, so that for 103 and 104 nothing is looked up at all and
 * the three columns are 'null'. For any other target it runs once per code.
 */
const results = (id: number, make: (code: Code) => string) => {
  const of = (code: Code) => (PAID_BY_SHOWS.includes(id) ? NOTHING : make(code));
  return { MN_056: of('MN_056'), MN_058: of('MN_058'), MN_059: of('MN_059') };
};

/**
 * Every table here goes through each(), even where all targets get the same cells, because the
 * tests demand a row for each id of SymbolTableEnum in tables whose names end in Set.
 */
export const sets = [
  table(
    'CoinSet',
    {},
    each((id) => ({ MN_056: PAID_BY_SHOWS.includes(id) ? NOTHING : FLAT_COINS, MN_058: FLAT_COINS })),
  ),
  table(
    'Coin3DSet',
    {},
    each((id) => ({
      // The machine gun's crate throws them all from one point.
      ...results(id, (code) =>
        id === 200
          ? coins(rewardOf(id, code).coins, 'BazookaGun', Coin3DTableEnum.BazookaGun)
          : coins(rewardOf(id, code).coins, 'Gold', Coin3DTableEnum.Volcano),
      ),
      SF_51: id === 103 ? coins(ROOM_ART.firecrackerCoinStyles, 'Firecracker', Coin3DTableEnum.Firecracker) : NOTHING,
      // The hammer finds every fish.
      SF_52: coins(ROOM_ART.firecrackerCoinStyles.slice(0, 1), 'LightingCrab', Coin3DTableEnum.LightingCrab),
    })),
  ),
  table('Coin3DContSet', { MN_050: NOTHING }, each({})),
  table(
    'MedalSet',
    {},
    each((id) => ({ ...results(id, () => MEDALS), SF_51: MEDALS, SF_52: MEDALS })),
  ),
  table(
    'ScoreSet',
    {},
    each((id) => ({
      ...results(id, (code) => score(rewardOf(id, code).score ?? ROOM_ART.ombrelScene.score, ScoreTableEnum.GoldFloat)),
      SF_51: id === 103 ? score(ROOM_ART.firecrackerScoreStyle, ScoreTableEnum.FirecrackerScore) : NOTHING,
      SF_52: score({ heightSingle: 50, scaleSingle: 0.85 }, ScoreTableEnum.LightingFloat),
    })),
  ),
  table(
    'CriticalSet',
    {},
    each((id) => {
      // A single range from 0 to 1000000, so the odds do not decide which mark is shown. MN_058
      // and MN_059 have it for every target, the SF columns just for the one whose show they
      // belong to.
      const bag = (critical: number) => cell([{ id: critical, odds: '0-1000000', strategy: 'General' }]);
      return {
        MN_058: bag(CriticalTableEnum.CriticalHit),
        MN_059: bag(CriticalTableEnum.CriticalHit),
        SF_51: id === 103 ? bag(CriticalTableEnum.FireCritical) : NOTHING,
        SF_52: id === 104 ? bag(CriticalTableEnum.CrabCritical) : NOTHING,
      };
    }),
  ),
  table(
    'PerformanceSet',
    {},
    each((id) => ({ SF_44: id === 101 ? cell([{ id: PerformanceTableEnum.Normal }]) : NOTHING })),
  ),
  table(
    'Performance3DSet',
    { MN_056: NOTHING, MN_058: NOTHING, MN_059: NOTHING },
    each((id) => ({
      SF_51: id === 103 ? cell([{ id: Performance3DTableEnum.Firecracker }]) : NOTHING,
      SF_52: id === 104 ? cell([{ id: Performance3DTableEnum.Symbol104 }]) : NOTHING,
    })),
  ),
  table('Performance3DContSet', { MN_050: NOTHING }, each({})),
  table('BonusSet', { SF_44: NOTHING }, each({})),
  // The wave announces the boss.
  table('BillboardSet', { json: NOTHING }, each({})),
  table(
    'BroadcastSet',
    {},
    each(() => {
      // The part that the three broadcasts share. Their ranges join like those of the medals: odds
      // of 99.5 fall to General, 100 begins BigWin and 200 begins UltraWin, while below 50 no
      // range fits. A new range must start where the one before it stops, or some odds match twice
      // or not at all.
      const board = (id: number) => ({ strategy: 'General', betFilter: 0, elapsedTime: 1, id });
      return {
        json: cell([
          { ...board(BroadcastTableEnum.General), odds: '50-99.999' },
          { ...board(BroadcastTableEnum.BigWin), odds: '100-199.999' },
          { ...board(BroadcastTableEnum.UltraWin), odds: '200-1000000' },
        ]),
      };
    }),
  ),
  table('WinEffectSet', { SF_30: NOTHING, SF_40: NOTHING }, each({})),
];
