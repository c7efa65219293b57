/*
 * Builds the rows for the battle's option menu and side buttons, for the loading and lobby
 * backdrops, and for a number of single-row panel tables. Three lists, battle, loading and panels,
 * are filled through table() when the module loads and are joined into one flat export. The clip
 * names of the menu are shared by the battle's and the lobby's option rows, so both open and close
 * by the same animations. Art enters through spine(), sprite() and nameOf(), whose results go
 * straight into the rows. Slots, bones and clips that are not used hold the string 'null', and
 * picture columns without a picture hold 0.
 */
import {
  BattleDrawerButtonTableEnum,
  BattleOptionButtonTableEnum,
  BattleOptionConfigTableEnum,
  BitmapLabelDataTableEnum,
  I18nTableEnum,
  ImageDataTableEnum,
} from '../../../../migration/7011/assets/main/tables/records';
import {
  MIRROR7011_HELP_TABS,
  MIRROR7011_MENU,
  MIRROR7011_PREVIEW_ASSETS as LOBBY,
} from '../../../../v2/src/mirror7011/art';
import { MENU, MENU_CLIPS, menuParts, type MenuButton } from '../../ui/menu';
import { OFFERS } from '../prefabs/screen-figures';
import { nameOf, spine, sprite } from './art';
import { named, table } from './rows';

// ── The menu in the battle ───────────────────────────────────────────────────────────────────────────────────────────

const { clips, bones } = MIRROR7011_MENU;

/**
 * The result of menuParts(name) is spread in the middle, so the order of the keys matters: the tap
 * area, message and sound columns below the spread win over keys of the same name in it. The
 * sounds 201 and 202 have to be rows of the Sound table, as the tables' test looks up every column
 * that ends in SoundID.
 */
const button = (name: MenuButton, componentName: string) => ({
  componentName,
  enable: true,
  ...menuParts(name),
  areaWidth: 90,
  areaHeight: 84,
  msgSlotName: 'null',
  msgSpriteID: 0,
  onSoundID: 201,
  offSoundID: 202,
});

/**
 * One open and one close clip for each mix of buttons: all, without home, without report, without
 * both. The object is spread into BattleOptionConfig and LobbyOptionConfig, so a changed clip name
 * reaches both tables at once. The clip for the resting menu is not part of it; the battle's row
 * sets that itself.
 */
const OPENS = {
  openMenuAnimationName: MENU_CLIPS.all.open,
  closeMenuAnimationName: MENU_CLIPS.all.close,
  openNoHomeMenuAnimationName: MENU_CLIPS.noHome.open,
  closeNoHomeMenuAnimationName: MENU_CLIPS.noHome.close,
  openNoReportMenuAnimationName: MENU_CLIPS.noReport.open,
  closeNoReportMenuAnimationName: MENU_CLIPS.noReport.close,
  openNoReportHomeMenuAnimationName: MENU_CLIPS.noReportHome.open,
  closeNoReportHomeMenuAnimationName: MENU_CLIPS.noReportHome.close,
} as const;

/** At the side of the battle. */
const offer = (name: keyof typeof OFFERS) => ({
  componentName: `${name}ButtonBattleDrawerComponent`,
  resID: spine(OFFERS[name], 0.86).resID,
  areaSlotName: 'Area',
  areaWidth: 84,
  areaHeight: 84,
  animationName: 'Loop',
  topUIBoneName: 'null',
  msgBoneName: 'null',
  msgSpriteID: 0,
  fntBoneName: 'FNT',
  fntBitmapLabelID: BitmapLabelDataTableEnum.LOBBY_ACHIEVEMENT,
});

/**
 * The menu has two tap areas of 70 by 120, one on the closed tab's slot and one on the open tab's.
 * The drawer buttons derive their component from the key: offer('Promote') gives
 * PromoteButtonBattleDrawerComponent, so renaming a key of OFFERS also renames the class that the
 * row asks for. The option buttons spell their component out instead.
 */
const battle = [
  table(
    'BattleOptionConfig',
    {},
    named(BattleOptionConfigTableEnum, {
      BATTLE: {
        resID: spine(MENU).resID,
        backgroundAreaSlotName: bones.board,
        areaSlotName: bones.closedTab,
        areaWidth: 70,
        areaHeight: 120,
        onAreaSlotName: bones.openTab,
        onAreaWidth: 70,
        onAreaHeight: 120,
        onSoundID: 201,
        offSoundID: 202,
        idleMenuAnimationName: clips.closed,
        ...OPENS,
      },
    }),
  ),
  table(
    'BattleOptionButton',
    {},
    named(BattleOptionButtonTableEnum, {
      SOUND: button('SOUND', 'SoundButtonBattleOptionComponent'),
      HOME: button('HOME', 'HomeButtonBattleOptionComponent'),
      HELP: button('HELP', 'HelpButtonBattleOptionComponent'),
      REPORT: button('REPORT', 'ReportButtonBattleOptionComponent'),
      EX: button('EX', 'ExButtonBattleOptionComponent'),
      RANK: button('RANK', 'RankButtonBattleOptionComponent'),
    }),
  ),
  table(
    'BattleDrawerButton',
    {},
    named(BattleDrawerButtonTableEnum, { Promote: offer('Promote'), Achievement: offer('Achievement') }),
  ),
];

// ── On the way there ─────────────────────────────────────────────────────────────────────────────────────────────────

const backdrop = sprite(LOBBY.background.path);

/**
 * The ids of the tips come from their place in the list, counted from 1: Loading_Tip_Lock is row 1
 * and Loading_Tip_Ombrel row 4. Reordering them renumbers the rows but leaves each tip's text as
 * it is. The loading, transition and lobby rows share one backdrop sprite, while ImageData names
 * the same picture by its texture name, so a new LOBBY.background reaches all of them.
 */
const loading = [
  table('LoadingBGConfig', {}, [
    {
      id: 1,
      backgroundImageId: backdrop,
      logoImageId: sprite(LOBBY.logo.path),
      brandLogoDBID: 0,
      isShowRandomMsg: true,
    },
  ]),
  table('TransitionBGConfig', {}, [
    { id: 1, backgroundImageId: backdrop, logoImageId: sprite(LOBBY.logo.path), isShowRandomMsg: true },
  ]),
  table(
    'LoadingTip',
    { imageID: 0 },
    [
      I18nTableEnum.Loading_Tip_Lock,
      I18nTableEnum.Loading_Tip_Cannon,
      I18nTableEnum.Loading_Tip_Bowl,
      I18nTableEnum.Loading_Tip_Ombrel,
    ].map((I18nID, index) => ({ id: index + 1, I18nID })),
  ),
  table('LobbyBackgroundConfig', {}, [{ id: 1, backgroundSoundID: 1001, backgroundImageId: backdrop }]),
  table(
    'ImageData',
    { offsetX: 0, offsetY: 0 },
    named(ImageDataTableEnum, {
      LoadingBG: { textureName: nameOf(LOBBY.background.path) },
      LoadingLogo: { textureName: nameOf(LOBBY.logo.path) },
      LobbyBG: { textureName: nameOf(LOBBY.background.path) },
    }),
  ),
  table('WaitInfoConfig', {}, [{ id: 1, alpha: 0.6, backgroundImageID: 0, wordImageID: 0 }]),
  table('CampaignConfig', {}, [{ id: 1, offSoundID: 202 }]),
  table('CursorConfig', {}, [
    { id: 1, hideSysCursor: false, imgName: 'null', offsetX: 0, offsetY: 0, idleFadeoutTime: 0 },
  ]),
  table('DemoConfig', {}, [{ id: 1, demoWordImageID: 0, x: 0, y: 250 }]),
];

// ── Everything else ──────────────────────────────────────────────────────────────────────────────────────────────────

const WORDS = {
  id: 1,
  yourPositionWordImageID: 0,
  menuWordImageName: 'null',
  aimWordImageName: 'null',
  autoWordImageName: 'null',
  extraBetWordImageName: 'null',
} as const;

/**
 * WORDS goes in as the common columns and carries the id, which is why the row of GuideConfig can
 * be an empty object. This suits tables of one row; a second row would need an id of its own.
 * HelpConfig makes one picture for on and one for off per entry of MIRROR7011_HELP_TABS, so both
 * arrays keep the length of the tab list when a tab is added.
 */
const panels = [
  table('BattleGuideConfig', WORDS, [{ circleImageScaleMax: 1.2, circleImageScaleMin: 0.9, hideMachineTypeArray: [] }]),
  table('GuideConfig', WORDS, [{}]),
  table('HelpConfig', {}, [
    {
      id: 1,
      titleImageID: 0,
      // All four tabs look alike: their names stand on them.
      tabBTNOnImageIDArray: Array.from({ length: MIRROR7011_HELP_TABS.length }, () => sprite('Help_Tab_On')),
      tabBTNOffImageIDArray: Array.from({ length: MIRROR7011_HELP_TABS.length }, () => sprite('Help_Tab')),
      isShowPageNumber: true,
      isShowPageNode: false,
      pageListPointOnImageID: 0,
      pageListPointOffImageID: 0,
      buttonPressOnSoundID: 201,
      buttonPressOffSoundID: 202,
    },
  ]),
  table('LobbyOptionConfig', {}, [
    {
      id: 1,
      hasOptionMenuBtn: true,
      ...OPENS,
      areaSlotName: bones.closedTab,
      areaWidth: 70,
      areaHeight: 120,
      onSoundID: 201,
      offSoundID: 202,
      campaignAnimationName: 'null',
      hasAchievementButton: false,
      achievementAnimationName: 'null',
    },
  ]),
  table('HintConfig', {}, [{ id: 1, bgImageID: 0, titleImageID: 0 }]),
  table('OrientationConfig', {}, [{ id: 1, wordImageID: 0, maskImageID: 0 }]),
  table('WalletConfig', {}, [{ id: 1, loadingMCID: 0, maskImageID: 0 }]),
  table('NetworkSignalConfig', {}, [{ id: 1, signalResID: 0 }]),
];

/**
 * Each element is the result of one table() call, so a table added to one of the three lists is
 * exported without a further step.
 */
export const screens = [...battle, ...loading, ...panels];
