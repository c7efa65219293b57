/*
 * Supplies the game's words and the letters they are set in, and besides them the rows for prefabs
 * and three spines. A line goes through text(), which makes one column per language; amounts go
 * through digits(), which works out the line height; prefabs get their file name from
 * boardPrefab(). Names of special targets and the Chinese words of the automatic fire are read
 * from the modules that own them, so a change there shows up here. Most rows are keyed by the
 * members of an enumeration through named(), while the prefabs walk theirs as a whole. Everything
 * is put together once, when the module loads.
 */
import {
  BitmapLabelDataTableEnum,
  I18nTableEnum,
  LANGUAGES,
  PrefabTableEnum,
  RichTextTableEnum,
  SpineTableEnum,
  type TableRecords,
} from '../../../../migration/7011/assets/main/tables/records';
import type { M7011FontName } from '../../../../v2/src/mirror7011/art';
import { MIRROR7011_AUTO_GROUPS, MIRROR7011_AUTO_TEXTS } from '../../../../v2/src/mirror7011/auto-fire';
import { SPECIAL_NAMES } from '../../models/cast';
import { PANELS } from '../../plan-panels';
import { nameOf } from './art';
import { named, table } from './rows';

/**
 * One of the codes in LANGUAGES, such as cn or en. text() makes the column language_cn from cn, so
 * a code added to the list gets its column in every line at once, filled with English until a
 * translation is given.
 */
type Language = (typeof LANGUAGES)[number];

/** Languages without a text of their own show the English one. */
export const text = (cn: string, en: string, others: Partial<Record<Language, string>> = {}) =>
  Object.fromEntries(
    LANGUAGES.map((language) => [`language_${language}`, { en, cn, ...others }[language] ?? en]),
  ) as Omit<TableRecords['I18n'], 'id' | 'enumName' | 'enumNote'>;

// ── Letters ──────────────────────────────────────────────────────────────────────────────────────────────────────────

/** Amounts in the game's own letters. */
const digits = (fntName: M7011FontName, fontSize: number, spacing = 0) => ({
  fntName,
  fontSize,
  lineHeight: Math.round(fontSize * 1.1),
  spacing,
});
/**
 * Shared by BattleScoreSelf, FortScoreSelf and BroadcastCreditFNT, which differ in size; a change
 * of letters here restyles all three.
 */
const GAIN = 'Battle_CreditWin_FNT';
/**
 * Serves MedalScore at 44 and BigWinMedalScore at 56. The bonus medals have other letters and are
 * not touched by a change here.
 */
const MEDAL = 'Battle_WinMedal_FNT';

/**
 * Line heights from digits() are a tenth above the font size, rounded: 56 gives 62, 44 gives 48
 * and 22 gives 24. The spacing of -2 draws the letters of the three large scores closer together,
 * and the rest stay at 0. The two labels in the 'default' font state their line height themselves
 * and get more room than the rule would give: 32 for a size of 26, where digits() would say 29.
 */
const labels = table(
  'BitmapLabelData',
  {
    offsetX: 0,
    offsetY: 0,
    vertical: 1,
    horizontal: 1,
    overFlow: 'NONE',
    width: 0,
    heigh: 0,
    enableWrapText: false,
    colors: [],
  },
  named(BitmapLabelDataTableEnum, {
    RoomSelectorBet: digits('Battle_UI_BetBoard01_FNT', 30),
    BattleScoreSelf: digits(GAIN, 56, -2),
    BattleScoreOther: digits('Battle_CreditWin_Other_FNT', 44, -2),
    FortScoreSelf: digits(GAIN, 48, -2),
    PerformanceSymbol102Item: digits('Bonus_Reel_CreditWin_FNT', 40),
    PerformanceSymbol102ItemLV3: digits('Bonus_Reel_CreditEnd_FNT', 52),
    BroadcastCreditFNT: digits(GAIN, 40),
    BroadcastXerFNT: digits('Bonus_Reel_Yello_FNT', 36),
    BroadcastPlayerName: { fntName: 'default', fontSize: 26, lineHeight: 32, spacing: 0 },
    ExtraAttackButtonBet: digits('Battle_UI_BetBoard01_FNT', 22),
    LOBBY_ACHIEVEMENT: { fntName: 'default', fontSize: 46, lineHeight: 54, spacing: 0 },
    MedalScore: digits(MEDAL, 44),
    BigWinMedalScore: digits(MEDAL, 56),
    BonusMedalScore: digits('Bonus_FaFaFa_Credit_FNT', 44),
    BigWinBonusMedalScore: digits('Bonus_FaFaFa_Credit_FNT', 56),
    MedalOddsLV1: digits('Bonus_Reel_Blue_FNT', 34),
    MedalOddsLV2: digits('Bonus_Reel_Yello_FNT', 38),
    MedalOddsLV3: digits('Bonus_Reel_Gold_FNT', 42),
    PrizeXerLV1: digits('Bonus_Reel_Blue_FNT', 40),
    PrizeXerLV2: digits('Bonus_Reel_Yello_FNT', 44),
    PrizeXerLV3: digits('Bonus_Reel_Gold_FNT', 48),
    PrizeRollLV1: digits('Bonus_Reel_CreditWin_FNT', 44),
    PrizeRollLV1FX: digits('Bonus_Reel_CreditWin_FNT', 44),
    PrizeRollLV2: digits('Bonus_Reel_CreditEnd_FNT', 52),
    PrizeRollL2FX: digits('Bonus_Reel_CreditEnd_FNT', 52),
    XerLV1: digits('Bonus_Reel_Blue_FNT', 34),
    XerLV2: digits('Bonus_Reel_Yello_FNT', 38),
    XerLV3: digits('Bonus_Reel_Gold_FNT', 42),
  }),
);

/**
 * GENERAL has null where the other four name a colour, so code that reads fontColor has to expect
 * both. Line heights are given by hand, 6 to 8 above the font size. The 'as const' keeps 'CENTER'
 * a literal type and not just any string.
 */
const richTexts = table(
  'RichText',
  {
    plistName: 'null',
    offsetX: 0,
    offsetY: 0,
    maxWidth: 0,
    horizontalAlign: 'CENTER',
    verticalTextAlign: 'CENTER',
  } as const,
  named(RichTextTableEnum, {
    GENERAL: { fontSize: 26, lineHeight: 34, fontColor: null },
    ElfTip: { fontSize: 24, lineHeight: 32, fontColor: '#fff0c0' },
    BROADCAST: { fontSize: 28, lineHeight: 36, fontColor: '#fff0c0' },
    BulletTipNormal: { fontSize: 24, lineHeight: 30, fontColor: '#ffd070' },
    BulletTipFree: { fontSize: 24, lineHeight: 30, fontColor: '#b0fff0' },
  }),
);

/** All boards have the same backdrop and coins; most other prefabs are called after what they are for. */
const boardPrefab = (name: string) =>
  name in PANELS
    ? nameOf(PANELS[name as keyof typeof PANELS].path)
    : name.replace(/^.*(?=Black$|CoinRain$)/u, 'Board').replace('GoldRouletteFly', 'RouletteFly');

/**
 * Walks the whole enumeration, so a new member gets its row without being listed here, and its
 * name alone decides which prefab is loaded. A member that PANELS knows takes the name from that
 * panel's path. Otherwise all that stands before a final Black or CoinRain is replaced by Board: a
 * member called BigCoinRain would load BoardCoinRain. GoldRouletteFly is shortened to RouletteFly,
 * and other names are used as they are.
 */
const boards = table(
  'Prefab',
  { offsetX: 0, offsetY: 0, offsetZ: 0, scale: 1 },
  Object.entries(PrefabTableEnum).map(([enumName, id]) => ({
    id,
    enumName,
    prefabName: boardPrefab(enumName),
  })),
);

/**
 * The Chinese text is the caption kept with the automatic fire's groups, and just the English is
 * given by the caller. The index is asserted, so a group that does not exist throws while the
 * module loads.
 */
const groupName = (group: number, english: string) => text(MIRROR7011_AUTO_GROUPS[group]!.caption, english);
/**
 * Both texts come from SPECIAL_NAMES, and the remaining languages fall back to English. A target
 * without an entry there throws at load; target 100 does not use this and has its name written out
 * below.
 */
const special = (target: number) => text(SPECIAL_NAMES[target]!.cn, SPECIAL_NAMES[target]!.en);
/**
 * These are the Chinese words, passed as the first argument of text() below; the translations are
 * added there.
 */
const { shots, start, cancel } = MIRROR7011_AUTO_TEXTS;

/**
 * In each line Chinese comes first, then English, then the languages that have a text of their
 * own. AIMenu_Title has Korean and Portuguese, so the others show 'Automatic fire'; AIMenu_Odds
 * shows English everywhere but in Chinese. An empty string among the translations would be kept,
 * as the fallback replaces missing values only. The marks {0} and {1} are places for values, and
 * all languages of a line need the same ones: Broadcast_Win has both, Room_Players just {0}. The
 * tests reject an empty Chinese or English text and Han characters in the English.
 */
export const texts = [
  table(
    'I18n',
    {},
    named(I18nTableEnum, {
      AIMenu_Title: text('自动射击', 'Automatic fire', { kor: '자동 발사', pt: 'Tiro automático' }),
      AIMenu_Targets: text('选择目标', 'Targets', { kor: '목표', pt: 'Alvos' }),
      AIMenu_Shots: text(shots, 'Shots', { kor: '발사 수', pt: 'Tiros' }),
      AIMenu_Odds: text('赢得倍数时停止', 'Stop at a win of'),
      AIMenu_Credit: text('余额达到时停止', 'Stop at a balance of'),
      AIMenu_Start: text(start, 'Start', { kor: '시작', pt: 'Iniciar' }),
      AIMenu_Cancel: text(cancel, 'Cancel', { kor: '취소', pt: 'Cancelar' }),
      AIMenu_Expert: text('专家', 'Expert', { kor: '전문가', pt: 'Avançado' }),
      AIMenu_Simple: text('简易', 'Simple', { kor: '간단', pt: 'Simples' }),
      AIMenu_All: text('全选', 'All', { kor: '모두', pt: 'Todos' }),
      AIMenu_Group_0: groupName(0, 'Lord of the abyss'),
      AIMenu_Group_1: groupName(1, 'Treasures'),
      AIMenu_Group_2: groupName(2, 'Golden fish'),
      AIMenu_Group_3: groupName(3, 'Common fish'),
      AIMenu_Target_100: text('Ombrel', 'Ombrel'),
      AIMenu_Target_101: special(101),
      AIMenu_Target_102: special(102),
      AIMenu_Target_103: special(103),
      AIMenu_Target_104: special(104),
      AIMenu_Target_200: special(200),
      Expert_AI_Group: text('组合', 'Group', { th: 'กลุ่ม', vn: 'Nhóm', kor: '그룹', pt: 'Grupo', spa: 'Grupo' }),
      Jackpot_UI_Bet: text('下注', 'Bet', { th: 'เดิมพัน', vn: 'Cược', kor: '베팅', pt: 'Aposta', spa: 'Apuesta' }),
      Bowls_Choose: text('两个聚宝盆都满了，任选一个', 'Both bowls are full: choose one'),
      Jackpot_NoWinners: text('近期还没有人赢得彩金', 'Nobody has won a jackpot lately'),
      Bullet_Returned: text('未命中 退还 {0}', 'Missed, {0} returned'),
      Bullet_Missed: text('未命中', 'Missed', { kor: '빗나감', pt: 'Errou', spa: 'Fallo' }),
      Room_Newbie: text('新手海域', 'Shallows'),
      Room_Expert: text('高手海域', 'Open Sea'),
      Room_Royal: text('深渊之主', 'The Abyss'),
      Broadcast_Win: text('恭喜 {0} 赢得 {1}', '{0} has won {1}'),
      Broadcast_Grand: text('恭喜 {0} 赢得 GRAND 大奖 {1}', '{0} has won the GRAND jackpot of {1}'),
      Room_Closed: text('暂未开放', 'Not open yet'),
      Room_Players: text('{0} 人在玩', '{0} playing'),
      Scratch_Reveal: text('全部刮开', 'Scratch all'),
      Patcher_Wait: text('奖励内容下载中…', 'The prize is being downloaded…'),
      Orientation_Turn: text('请旋转手机，横屏游戏', 'Please turn your device'),
      Leaving: text('正在结算并返回大厅…', 'Settling your game…'),
      Help_Wait: text('帮助加载中…', 'The help is being downloaded…'),
      Guide_You: text('您在这里', 'You are here'),
      Guide_Menu: text('菜单：声音、特效、帮助和退出', 'Menu, sound and way out'),
      Guide_Aim: text('锁定：炮火追踪一条鱼', 'Lock: follows one fish'),
      Guide_Auto: text('自动：选好鱼种，自动开炮', 'Auto: fires by itself'),
      Guide_Bet: text('－ / ＋ 调整炮倍', '- / + change your bet'),
      Guide_Cannons: text('虎炮与龙炮：专打大鱼', 'Great cannons, great fish'),
      Guide_Continue: text('点击任意处开始', 'Tap anywhere to begin'),
      Wallet: text('可转入余额', 'Your wallet'),
      Wallet_Waiting: text('转账处理中…', 'Being transferred…'),
      Campaign_Open: text('查看活动', 'Show me'),
      Loading_Tip_Lock: text('锁定一条鱼，炮火会一直追着它。', 'Lock a fish and every shot follows it.'),
      Loading_Tip_Cannon: text('大炮只打大鱼，威力更强。', 'The great cannons are made for great fish.'),
      Loading_Tip_Bowl: text('聚宝盆越满，彩金越高。', 'The fuller the bowl, the richer its prize.'),
      Loading_Tip_Ombrel: text('深渊之主受击时也会吐出金币。', 'The lord of the abyss drops gold when he is hit.'),
    }),
  ),
  labels,
  richTexts,
  boards,
  table(
    'Spine',
    { skinName: 'default', offsetX: 0, offsetY: 0, timeScale: 1, scale: 1 },
    named(SpineTableEnum, {
      SwitchRoom: { spineName: 'Lobby_SwitchRoom' },
      DrawMedal: { spineName: 'Bonus_DrawMedal' },
      BigDrawMedal: { spineName: 'Bonus_BigDrawMedal' },
    }),
  ),
];
