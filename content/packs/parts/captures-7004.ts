/*
 * Builds what captures show in this pack out of five parts: the common coins and bursts, critical
 * scores, ordinary medals, dragons with their movies, and lanterns. The parts refer to each other
 * by row ids and by names of skeletons, fonts and textures, so some need a piece that another one
 * brings. Ids come from `MEDAL` and `LOOK`, and often one base number plus an offset gives a whole
 * series. `medals` sends each symbol and column to a row of `Medal`; critical dragons go through
 * the cinematics tables instead.
 */
import { SKINS } from '../../kit';
import { CRITICAL_MULTIPLES, criticalScore } from '../../captures/critical-score';
import { dragonMovie } from '../../captures/dragon-movie';
import { ambientLight, lanternRigs } from '../../captures/lanterns';
import { lingering, winMedal } from '../../captures/medals';
import { DRAGON_SOUNDS, LANTERN_SOUNDS } from '../../captures/sounds';
import { captures, CRITICAL, criticalScores, medalRow } from './captures';
import { tinted } from '../fonts';
import type { Row } from '../pack';
import type { PackPart } from '../part';
import { font, sheet, skeleton } from '../piece';
import { soundSet } from '../sounds';
import { armatureRow, labelRow, planRows } from '../tables';

/**
 * The keys do two jobs: they name the portraits on the medal and answer the `in` test in `medals`.
 * 103 is here for its portrait, because `medals` deals with it before that test.
 */
const BOSSES = { 100: '冰晶巨蟹', 101: '雪山猛犸', 102: '寒冰凤凰', 103: '宝石神龟' } as const;
const GUESTS = { 900: '年兽', 901: '月兔', 902: '南瓜怪', 903: '圣诞麋鹿' } as const;
/**
 * The keys also give the rows and armatures of the movies: 301 becomes row 5300 + 301 = 5601 and
 * the armature `Dragon_301`.
 */
const DRAGONS = { 301: '青龙', 302: '赤龙', 303: '冰龙', 304: '黑龙', 305: '金龙' } as const;
const LANTERN = { 104: '灯笼水母' } as const;

/** Rows of the table `Medal`. */
const MEDAL = {
  boss: 1,
  guest: 2,
  stones: 5,
  dragon: 21,
  dragonBase: 22,
  dragonSum: 23,
  lantern: 24,
  collect: 25,
} as const;
/** Rows of figures and fonts. */
const LOOK = {
  medal: 5101,
  dragonMedal: 5102,
  dragonSum: 5105,
  lanternMedal: 5103,
  collectMedal: 5104,
  cinema: 5300,
  lantern: 5401,
} as const;
/**
 * Replaces the usual medal sound in the row `dragonSum`.
 */
const SUM_SOUND = 5207;

const dragonSounds = soundSet(DRAGON_SOUNDS);
const lanternSounds = soundSet(LANTERN_SOUNDS);

/**
 * Chooses the medal for one symbol in one column; an empty list means none. For example, 301 in
 * `MN_060` gives row 21 after 1600, while 301 in the critical column gives nothing, since
 * `CinematicsSet` covers that case.
 */
function medals(symbol: number, code: string): Row[] {
  const plan = (id: number, elapsedTime = 300) => [{ id, elapsedTime }];
  // 103 and 104 are settled first because their medals hang on `SF_` columns, which the test for
  // `MN_` below would drop.
  if (symbol === 103) return code === 'SF_05' || code === 'SF_18' ? plan(MEDAL.stones) : [];
  if (symbol === 104) return code === 'SF_19' ? plan(MEDAL.lantern, 3200) : [];
  // This also turns away the critical column, `SF_15`.
  if (!code.startsWith('MN_')) return [];
  if (symbol in BOSSES) return plan(MEDAL.boss);
  if (symbol in GUESTS) return plan(MEDAL.guest);
  // The dragon dies first.
  return symbol in DRAGONS ? plan(MEDAL.dragon, 1600) : [];
}

/** What a player sees when a fish is caught. */
const CATCH: PackPart = {
  pieces: [
    skeleton('Critical_Score', () => CRITICAL_MULTIPLES.map(criticalScore)),
    skeleton('Win_Medal', () => [
      winMedal({
        name: 'Win_Medal',
        stars: { ...BOSSES, ...GUESTS },
        skin: SKINS.blue,
        deep: '#3a6fd8',
        light: '#d8f8ff',
      }),
    ]),
    font('Battle_Critical_FNT_3X', tinted(['#d0f4ff', '#3a9ae8'], '#06264d')),
    font('Battle_Critical_FNT_7X', tinted(['#fff6c0', '#f5a623'], '#5a2600')),
    font('Battle_Critical_FNT_10X', tinted(['#f8d8ff', '#b03ae8'], '#3a064d')),
  ],
  tables: {
    DragonBones: [armatureRow(LOOK.medal, '奖牌', 'Win_Medal', 'Win_Medal')],
    BitmapLabelData: [labelRow(LOOK.medal, 'Battle_CreditNum01_FNT', 164, 38)],
    Medal: [
      medalRow(MEDAL.boss, LOOK.medal),
      medalRow(MEDAL.guest, LOOK.medal),
      medalRow(MEDAL.stones, LOOK.medal, { isBonusMedalByOther: true }),
    ],
    MedalSet: planRows(7004, medals, ['SF_05', 'SF_18', 'SF_19', CRITICAL]),
    // Otherwise nothing would show what these two bring when a free cannon catches them.
    SymbolAndBulletType: [900, 901].map((id) => ({ id, bulletType8: ['MN_060'], bulletType9: ['MN_060'] })),
  },
};

/**
 * One dragon's settings for its movie. `LOOK.cinema` is used three ways: plus the symbol it is the
 * armature row, and alone it is the row of the light's image and of the font. The `{0}` in the
 * animation name stands for the multiple. Both medal arrays need one entry per multiple, though
 * the entries are alike.
 */
const cinematic = (symbol: number): Row => ({
  id: symbol,
  resID: LOOK.cinema + symbol,
  animationName: 'Dragon_{0}X',
  ambientLightFadeTime: 900,
  ambientLightImg: LOOK.cinema,
  firstMedalID: MEDAL.dragonBase,
  secondMedalIDArray: CRITICAL_MULTIPLES.map(() => MEDAL.dragonSum),
  passMedalIDArray: CRITICAL_MULTIPLES.map(() => MEDAL.dragonSum),
  bitmapLabelID: LOOK.cinema,
  scoreSlotName: 'FNT',
  totalWinSlotName: 'FNT_Total',
  soundID: 0,
  lightSoundID: 5201,
  isAlphaByOther: true,
  isSoundByOther: false,
});

/**
 * Keys of an object are strings. Without `Number`, `LOOK.cinema + symbol` would join text and give
 * "5300301" instead of 5601.
 */
const symbols = Object.keys(DRAGONS).map(Number);

/** The full-screen dragons: a medal, and for criticals a movie that begins when its first medal has reached the middle. */
const DRAGON_WINS: PackPart = {
  pieces: [
    skeleton('Dragon_Medal', () => {
      const look = { stars: DRAGONS, skin: SKINS.purple, deep: '#2a2a8a', light: '#b0a0ff', stays: 30 } as const;
      const medal = winMedal({ name: 'Dragon_Medal', ...look });
      // The second rig is derived from the first, so portraits and colours agree. Both lie in one
      // skeleton and are told apart by armature name in rows 5102 and 5105.
      return [medal, lingering(medal, 'Dragon_Sum')];
    }),
    skeleton('Dragon_Cinema', () => symbols.map((symbol) => dragonMovie(`Dragon_${symbol}`, DRAGONS[symbol as 301]))),
    sheet(
      'ambient',
      {
        Dragon_Ambient_png: () => ambientLight('#ffb52a'),
        // Drawn here, but used by the lanterns: their row 5401 in `ImageData` names this texture.
        // Taking the dragons out of the pack would leave that row without its image.
        Lantern_Ambient_png: () => ambientLight('#a03af0'),
      },
      { whole: true },
    ),
    ...dragonSounds.pieces,
  ],
  tables: {
    Sound: dragonSounds.rows,
    DragonBones: [
      armatureRow(LOOK.dragonMedal, '龙奖牌', 'Dragon_Medal', 'Dragon_Medal'),
      armatureRow(LOOK.dragonSum, '龙总奖', 'Dragon_Medal', 'Dragon_Sum'),
      ...symbols.map((symbol) => armatureRow(LOOK.cinema + symbol, '龙演出', 'Dragon_Cinema', `Dragon_${symbol}`)),
    ],
    BitmapLabelData: [
      labelRow(LOOK.dragonMedal, 'Battle_CreditNum01_FNT', 164, 38),
      labelRow(LOOK.cinema, 'Bonus_Symbol_103_CreditEnd_FNT', 280, 54),
    ],
    ImageData: [{ id: LOOK.cinema, enumName: 'Dragon_Ambient', textureName: 'Dragon_Ambient' }],
    Medal: [
      medalRow(MEDAL.dragon, LOOK.dragonMedal),
      medalRow(MEDAL.dragonBase, LOOK.dragonMedal),
      medalRow(MEDAL.dragonSum, LOOK.dragonMedal, { resID: LOOK.dragonSum, soundID: SUM_SOUND }),
    ],
    CinematicsSet: symbols.map((id) => ({ id, [CRITICAL]: JSON.stringify([{ id, elapsedTime: 4170 }]) })),
    Cinematics: symbols.map((id) => ({ id, componentName: 'NewTorvaneFXCinematicsComponent' })),
    NewTorvaneConfig: symbols.map(cinematic),
  },
};

/**
 * The single row of settings for the lantern game. The four `DB` ids are 5402 to 5405 and must
 * follow the order of the names listed in the table `DragonBones` below. `upgradePoints` matches
 * the ids of the three rows in `BigLanternUpgradePoints`, none of which lists the excluded point
 * 8.
 */
const lantern: Row = {
  id: 0,
  firstShiftDB: LOOK.lantern + 1,
  purpleDB: LOOK.lantern + 2,
  blueBallDB: LOOK.lantern + 3,
  yellowBallDB: LOOK.lantern + 4,
  yellowOdds: 30,
  labelID: LOOK.lantern,
  upgradeLabelID: LOOK.lantern + 1,
  medalID: MEDAL.collect,
  flyToCenterShiftTime: 900,
  flyToMedalShiftTime: 450,
  flyToMedalIntervalTime: 350,
  upgradeRandomTime: [0, 500],
  notifyMedalElapsedTime: 300,
  collectElapsedTime: 500,
  mainBeforeShiftTime: 300,
  ambientLightFadeTime: 700,
  ambientLightImg: LOOK.lantern,
  areaWidth: 150,
  areaHeight: 130,
  boundaryWidth: 140,
  boundaryHeight: 100,
  // The flower opens in the middle of the grid.
  excludePoints: [8],
  upgradePoints: [1, 2, 3],
};

/**
 * Ids are unique within a table, not across tables: 5402 is the purple lantern in `DragonBones`
 * and the larger font label in `BitmapLabelData`.
 */
const LANTERNS: PackPart = {
  pieces: [
    skeleton('Lantern', lanternRigs),
    skeleton('Lantern_Medal', () => {
      const medal = winMedal({
        name: 'Lantern_Medal',
        stars: LANTERN,
        skin: SKINS.purple,
        deep: '#5a2fc0',
        light: '#f0c8ff',
      });
      // The collecting medal is made from the first one. Its row keeps the look 5103, and so the
      // same font, but replaces `resID` with 5104 to show this second armature.
      return [medal, lingering(medal, 'Lantern_Collect')];
    }),
    ...lanternSounds.pieces,
  ],
  tables: {
    Sound: lanternSounds.rows,
    DragonBones: [
      armatureRow(LOOK.lanternMedal, '灯笼奖牌', 'Lantern_Medal', 'Lantern_Medal'),
      armatureRow(LOOK.collectMedal, '灯笼总奖', 'Lantern_Medal', 'Lantern_Collect'),
      armatureRow(3401, '灯笼', 'Lantern', 'Lantern_Item'),
      ...['Purple_Lantern', 'Purple_Flower', 'Blue_Ball', 'Yellow_Ball'].map((name, i) =>
        armatureRow(LOOK.lantern + 1 + i, name, 'Lantern', name),
      ),
    ],
    BitmapLabelData: [
      labelRow(LOOK.lanternMedal, 'Battle_CreditNum01_FNT', 164, 38),
      labelRow(LOOK.lantern, 'Battle_CreditNum01_FNT', 96, 38),
      labelRow(LOOK.lantern + 1, 'Battle_CreditNum01_FNT', 104, 44),
    ],
    ImageData: [{ id: LOOK.lantern, enumName: 'Lantern_Ambient', textureName: 'Lantern_Ambient' }],
    Medal: [
      medalRow(MEDAL.lantern, LOOK.lanternMedal),
      medalRow(MEDAL.collect, LOOK.lanternMedal, { resID: LOOK.collectMedal }),
    ],
    BigLanternCinamaticsConfig: [lantern],
    BigLanternUpgradePoints: [
      { id: 1, points: [6, 10, 2, 14] },
      { id: 2, points: [7, 9, 3, 13] },
      { id: 3, points: [4, 12, 7, 9] },
    ],
  },
};

/**
 * This part holds rows alone. The skeleton and the three fonts it names are pieces of `CATCH`, so
 * the two must stay in the pack together.
 */
const CRITICALS = criticalScores(
  'Critical_Score',
  [6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16],
  CRITICAL_MULTIPLES.map((multiple) => `Battle_Critical_FNT_${multiple}X`),
);

/**
 * Several of these parts add rows to the same tables, such as `Medal` and `DragonBones`, so a new
 * id must be free in all five.
 */
export const CAPTURES_7004: readonly PackPart[] = [captures(7004), CRITICALS, CATCH, DRAGON_WINS, LANTERNS];
