/*
 * Builds the rows for what is shown over the play: coins, medals, scores, billboards, bonuses,
 * broadcasts and effects, each kind with its settings. A table is made of common cells and of rows
 * keyed by an enumeration, and a cell in a row replaces the common one. Paths of art pass through
 * prefab, spine or sprite, which give the cells or numbers that the rows hold. Names of clips and
 * slots are imported from where the art is described, so both sides change together. The groups
 * are joined into one list at the end.
 */
import {
  BillboardTableEnum,
  BitmapLabelDataTableEnum as Label,
  Bonus3DTableEnum,
  BonusTableEnum,
  BroadcastTableEnum,
  Coin3DTableEnum,
  CoinTableEnum,
  CriticalTableEnum,
  Effect3DTableEnum,
  EffectTableEnum,
  I18nTableEnum,
  MedalTableEnum,
  Performance3DTableEnum,
  PerformanceTableEnum,
  RichTextTableEnum,
  ScoreTableEnum,
  ShakeFXTableEnum,
  SpeakSoundGroupTableEnum,
} from '../../../../migration/7011/assets/main/tables/records';
import { MIRROR7011_ASSETS } from '../../../../v2/src/mirror7011/art';
import { COIN } from '../../models/gold';
import { symbolPath } from '../../models/fish';
import { NETS } from '../../particles/nets';
import { HAMMER_BLOWS, PAID_NETS } from '../../particles/sets';
import { CRITICAL } from '../../ui/boards';
import {
  AWARD,
  AWARD_CLIP,
  BILLBOARD_BONES,
  BILLBOARDS,
  billboardWords,
  BROADCAST,
  BROADCAST_BONES,
  BROADCAST_CLIP,
  MEDAL_CLIPS,
  MEDALS,
} from '../prefabs/presentations';
import { prefab, spine, sprite } from './art';
import { named, table } from './rows';

/** How many finished ones are kept for the next. */
const POOL = { id: 1, enableRecycleLimit: true } as const;
/**
 * Takes in POOL and with it the id 1, so a settings row that has either of them as its common part
 * needs no id of its own.
 */
const CHECKED = { ...POOL, checkSyncSymbolExist: true, checkSyncPlayerExist: true } as const;
/** What others win is half there. */
const FAINT = { isAlphaByOther: true, otherOpacity: 127 } as const;

/**
 * Each table here has a single row. The limit runs from 2 for billboards and bonuses to 80 for 3D
 * coins, so weigh memory against the cost of building new ones when changing it. Bonus3DConfig and
 * BroadcastConfig have no pool cells and therefore write their id themselves. BonusConfig starts
 * from POOL and not from CHECKED: it turns the check for the symbol off and gives none for the
 * player.
 */
const settings = [
  table('CoinConfig', CHECKED, [{ moduleLimit: 40 }]),
  table('Coin3DConfig', CHECKED, [{ moduleLimit: 80, juBaoPenShiftZ: 40, randomPointRange: 30 }]),
  table('MedalConfig', CHECKED, [{ moduleLimit: 6, pointCount: 3, pointName: 'MedalPoint', logoutExceptionIDs: [] }]),
  table('ScoreConfig', CHECKED, [{ moduleLimit: 30, pointRandomOffsetRange: 10 }]),
  table('CriticalConfig', CHECKED, [{ moduleLimit: 6 }]),
  table('PerformanceConfig', CHECKED, [{ moduleLimit: 4 }]),
  table('Performance3DConfig', CHECKED, [{ moduleLimit: 4 }]),
  table('EffectConfig', POOL, [{ moduleLimit: 12 }]),
  table('Effect3DConfig', POOL, [{ moduleLimit: 30 }]),
  table('BillboardConfig', POOL, [{ moduleLimit: 2 }]),
  table('BonusConfig', POOL, [{ moduleLimit: 2, checkSyncSymbolExist: false, drawMultiDelay: 0.5 }]),
  table('Bonus3DConfig', {}, [{ id: 1, drawOutDelay: 1 }]),
  table('BroadcastConfig', {}, [{ id: 1, queueUpperLimit: 5, multipleLowerLimit: 100 }]),
];

/**
 * Both tables draw the same COIN prefab and differ in their components. The empty rows have to
 * stay, because named wants an entry for every name in the enumeration. GoldSoulLV3 is the one
 * flat coin with an effect: its effectID leads to the Effect row CoinBigWin, whose only shake is
 * the ShakeFX row of that name, a Camera3dRandomShakeFX. The other flat coins keep 0. LightingCrab
 * replaces the common 3D component with its own.
 */
const coins = [
  table(
    'Coin',
    {
      componentName: 'SoulCoinComponent',
      ...prefab(COIN),
      ...FAINT,
      animationName: 'null',
      soundID: 0,
      collectSoundID: 1601,
      isSoundByOther: false,
      effectID: 0,
      pointRandomOffsetRange: 20,
    },
    named(CoinTableEnum, { BlueSoul: {}, GoldSoul: {}, GoldSoulLV3: { effectID: EffectTableEnum.CoinBigWin } }),
  ),
  table(
    'Coin3D',
    { componentName: 'GoldCoin3DComponent', ...prefab(COIN), ...FAINT, pointRandomOffsetRange: 20 },
    named(Coin3DTableEnum, {
      Volcano: {},
      BazookaGun: {},
      BazookaClipLV1: {},
      BazookaClipLV2: {},
      BazookaClipLV3: {},
      JuBaoPenGreen: {},
      JuBaoPenBlue: {},
      Firecracker: {},
      LightingCrab: { componentName: 'LightingCrabCoin3DComponent' },
    }),
  ),
];

/** A board that replays beside the cannon of whoever has won it. */
const replayed = (componentName: string, otherScale: number) => ({
  componentName,
  isBonus: true,
  // What lies one over the other isn't to be read through.
  isAlphaByOther: false,
  otherScale,
});
/**
 * One object serves the three scratch cards, and table copies its cells into a new row for each.
 * They replace the medal's isBonus, isAlphaByOther and an otherScale of 0.6, while the rest, such
 * as the selfScale of 0.9, still comes from the common cells.
 */
const replayedCard = replayed('AutoScratchCardComponent', 0.52);
/**
 * The order of the common cells matters. MEDAL_CLIPS is spread after the 'null' and 0 entries, so
 * whatever it names wins over them, and the two scales come after it, so it can't change those.
 * NormalLV2 swaps the prefab along with its labels, sound and scales: 1.15 for the winner and 0.7
 * for others, against 0.9 and 0.6. It keeps the slot names Score and Odds, so the big medal's art
 * needs both slots just as the small one does.
 */
const medals = table(
  'Medal',
  {
    componentName: 'FXMedalComponent',
    ...prefab(MEDALS.small),
    isHold: true,
    isBonus: false,
    isRoll: true,
    symbolSlotName: 'null',
    symbolTextureName: 'null',
    scoreSlotName: 'Score',
    scoreLabelID: Label.MedalScore,
    oddsSlotName: 'Odds',
    oddsLabelID: Label.MedalOddsLV1,
    oddsFXSlotName: 'null',
    oddsFXBitmapLabelID: 0,
    msgSlotName: 'null',
    msgImageID: 0,
    msgClipName: 'null',
    msgMaterialName: 'null',
    msgFXSlotName: 'null',
    msgFXImageID: 0,
    msgFXClipName: 'null',
    msgFXMaterialName: 'null',
    muteLangs: [],
    soundIDArray: [],
    soundID: 2003,
    rollSoundID: 2002,
    rollStopSoundID: 0,
    expandSoundID: 0,
    isSoundByOther: false,
    isAlphaByOther: true,
    speakSoundGroupID: 0,
    speakSoundElapsedTime: 0,
    topOffset: 0,
    bottomOffset: 0,
    critiMsgSlotName: 'null',
    critiMsgImageID: 0,
    ...MEDAL_CLIPS,
    selfScale: 0.9,
    otherScale: 0.6,
  },
  named(MedalTableEnum, {
    NormalLV1: {},
    NormalLV2: {
      ...prefab(MEDALS.big),
      selfScale: 1.15,
      otherScale: 0.7,
      scoreLabelID: Label.BigWinMedalScore,
      oddsLabelID: Label.MedalOddsLV2,
      soundID: 2005,
      speakSoundGroupID: SpeakSoundGroupTableEnum.symbol15_18_Female,
    },
    Scratch: replayedCard,
    GodScratch: replayedCard,
    CritScratch: replayedCard,
    Draw: replayed('AutoDrawComponent', 0.52),
    GoldDraw: replayed('AutoGoldDrawComponent', 0.52),
    Roulette: replayed('AutoRouletteComponent', 0.52),
    GoldRoulette: replayed('AutoGoldRouletteComponent', 0.52),
  }),
);

/**
 * The score kinds differ only in their component, and GoldFloat and GodFloat share even that. Wins
 * of one's own and of others use separate bitmap labels, on top of the fainter look that FAINT
 * gives to others. Scores may be shifted at random within a range of 10 so that several at one
 * point don't cover each other, while critical hits have a range of 0. The three critical rows are
 * alike.
 */
const scores = [
  table(
    'Score',
    {
      bitmapDataIDBySelf: Label.BattleScoreSelf,
      bitmapDataIDByOther: Label.BattleScoreOther,
      ...FAINT,
      pointRandomOffsetRange: 10,
    },
    named(ScoreTableEnum, {
      GoldFloat: { componentName: 'GoldScoreComponent' },
      FirecrackerScore: { componentName: 'FireScoreComponent' },
      LightingFloat: { componentName: 'LightingScoreComponent' },
      GodFloat: { componentName: 'GoldScoreComponent' },
    }),
  ),
  table(
    'Critical',
    {
      componentName: 'CriticalHitComponent',
      ...prefab(CRITICAL),
      isAlphaByOther: true,
      pointRandomOffsetRange: 0,
      soundID: 2302,
    },
    named(CriticalTableEnum, { CriticalHit: {}, CrabCritical: {}, FireCritical: {} }),
  ),
];

/**
 * The name picks the skeleton and both pictures of words, so these can't be mixed up between
 * boards: 'boss' gives the boss skeleton with the title and the line of 'boss'. The ending _cn is
 * fixed here, so sprites with that ending must exist for both. The sound isn't part of it and is
 * added by each row.
 */
const announced = (name: keyof typeof BILLBOARDS) => ({
  ...spine(BILLBOARDS[name].path),
  titleSpriteID: sprite(`${billboardWords(name, 'title')}_cn`),
  xerSpriteID: sprite(`${billboardWords(name, 'line')}_cn`),
});

/**
 * The 3D performances reuse the models of the targets 103 and 104, so a change to those models
 * shows here too. The scratch card bonuses share one component and are told apart by their ids. A
 * broadcast takes only resID from spine and names its slots through BROADCAST_BONES. In its icon
 * format, {0} is a place to be filled in for each symbol. GrandWin names no symbol slot, has its
 * own text and sound, and has a lifeTime of 6 instead of 4.
 */
const shows = [
  table(
    'Performance',
    { ...prefab(AWARD), ...FAINT, animationName: AWARD_CLIP, isHold: true },
    named(PerformanceTableEnum, { Normal: { componentName: 'FXPerformanceComponent' } }),
  ),
  table(
    'Performance3D',
    { ...FAINT, pointRandomOffsetRange: 0 },
    named(Performance3DTableEnum, {
      Firecracker: { componentName: 'FirecrackerPerformance3DComponent', ...prefab(symbolPath(103)) },
      Symbol104: { componentName: 'Symbol104Performance3DComponent', ...prefab(symbolPath(104)) },
    }),
  ),
  table(
    'Billboard',
    {
      componentName: 'BossFXBillboardComponent',
      titleSlotName: BILLBOARD_BONES.title,
      xerSlotName: BILLBOARD_BONES.line,
      msgSpriteID: 0,
      mskSpriteID: 0,
      vagueSpriteID: 0,
    },
    named(BillboardTableEnum, {
      ChangeScene: { ...announced('sea'), soundID: 2404 },
      Symbol100: { ...announced('boss'), soundID: 24001 },
    }),
  ),
  table(
    'Bonus',
    { isHideFish: false },
    named(BonusTableEnum, {
      Roulette: { componentName: 'RouletteComponent' },
      GoldRoulette: { componentName: 'GoldRouletteComponent' },
      Draw: { componentName: 'DrawComponent' },
      GoldDraw: { componentName: 'GoldDrawComponent' },
      Scratch: { componentName: 'ScratchCardComponent' },
      GodScratch: { componentName: 'ScratchCardComponent' },
      CritScratch: { componentName: 'ScratchCardComponent' },
    }),
  ),
  table(
    'Bonus3D',
    { componentName: 'FXBonus3DComponent' },
    Object.entries(Bonus3DTableEnum).map(([enumName, id]) => ({ id, enumName })),
  ),
  table(
    'Broadcast',
    {
      componentName: 'FXBroadcastComponent',
      resID: spine(BROADCAST.path).resID,
      x: 0,
      y: 230,
      animationIn: BROADCAST_CLIP,
      symbolSlotName: BROADCAST_BONES.symbol,
      symbolIconNameFormat: 'Help_Fish_{0}',
      lifeTime: 4,
      nameSlotName: 'null',
      nameLabelID: Label.BroadcastPlayerName,
      scoreSlotName: 'null',
      scoreLabelID: Label.BroadcastCreditFNT,
      oddsSlotName: BROADCAST_BONES.odds,
      oddsLabelID: Label.BroadcastXerFNT,
      soundID: 2209,
      textI18nID: I18nTableEnum.Broadcast_Win,
      richTextID: RichTextTableEnum.BROADCAST,
    },
    named(BroadcastTableEnum, {
      General: {},
      BigWin: {},
      UltraWin: {},
      GrandWin: {
        symbolSlotName: 'null',
        textI18nID: I18nTableEnum.Broadcast_Grand,
        lifeTime: 6,
        soundID: 21018,
      },
    }),
  ),
];

/**
 * An effect uses its own id as the number of its shake, so EffectTableEnum and ShakeFXTableEnum
 * must give the same id to the same name. The types don't check this: a new effect also needs a
 * ShakeFX row with that id. The single 0 in shakeFXElapsedTimeArray belongs to that single shake.
 * In Effect3D the numbers 11 and 12 in PAID_NETS are the bullet types that the tiger and dragon
 * cannons fire.
 */
const effects = [
  table(
    'Effect',
    {
      componentName: 'EffectComponent',
      isOnlyOne: true,
      isShowByOther: false,
      isAlphaByOther: false,
      spineFXIDArray: [],
      spineFXElapsedTimeArray: [],
      shakeFXElapsedTimeArray: [0],
      particleFXIDArray: [],
      particleFXElapsedTimeArray: [],
    },
    // Each effect is the shake of its own name.
    Object.entries(EffectTableEnum).map(([enumName, id]) => ({ id, enumName, shakeFXIDArray: [id] })),
  ),
  table(
    'ShakeFX',
    { isShowByOther: false },
    named(ShakeFXTableEnum, {
      Camera3dHor: { className: 'Camera3dHorShakeFX', repeat: 6, range: 12, onceTime: 0.3 },
      BackgroundHor: { className: 'BackgroundHorShakeFX', repeat: 6, range: 10, onceTime: 0.3 },
      CoinBigWin: { className: 'Camera3dRandomShakeFX', repeat: 10, range: 14, onceTime: 0.05 },
    }),
  ),
  table(
    'Effect3D',
    { componentName: 'FXEffect3DComponent', ...FAINT },
    named(Effect3DTableEnum, {
      BulletHit: prefab(NETS[0].path),
      Symbol18Die: prefab(MIRROR7011_ASSETS.goldDeath.path),
      BazookaBulletHit: prefab(NETS[5].path),
      TigerBulletHit: prefab(PAID_NETS[11]),
      DragonBulletHit: prefab(PAID_NETS[12]),
      LightingCrab: prefab(HAMMER_BLOWS.plain),
    }),
  ),
  // Their models fill the sea, which takes the second of the late bundles.
  table('BonusAssetSymbolID', {}, [
    { id: 1, symbolID: 100, order: 1 },
    { id: 2, symbolID: 200, order: 1 },
    { id: 3, symbolID: 18, order: 2 },
    { id: 4, symbolID: 102, order: 2 },
  ]),
];

/**
 * medals is a single table and the other groups are lists, hence the one name without a spread.
 * The order here doesn't matter to readers of TABLE_VALUES, which collects rows by the name of the
 * table.
 */
export const presentations = [...settings, ...coins, medals, ...scores, ...shows, ...effects];
