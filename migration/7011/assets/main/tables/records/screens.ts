/*
 * Gives the tables behind the screens, from menus and loading to help and cursor, their row types,
 * and ties the tables' names to those types in one record at the end. Whether a table is asked for
 * a row by id or for its only row is settled there, by `rows` or `single`. At run time just the
 * number constants and the shapes exist; the interfaces serve the compiler. What the battle and
 * the lobby have in common, such as a touch area or the menu clips, stands in interfaces that
 * their row types extend.
 */
import { rows, single, type Row, type NotedRow } from './table';

/**
 * `as const` keeps the literal numbers in the type, so these plain objects serve as enumerations.
 * Unlike a TypeScript `enum` they have no reverse lookup: `memberName(BattleOptionButtonTableEnum,
 * 3)` from `table.ts` gives "HELP".
 */
export const BattleOptionConfigTableEnum = { BATTLE: 1 } as const;
export const BattleOptionButtonTableEnum = { SOUND: 1, HOME: 2, HELP: 3, REPORT: 4, EX: 5, RANK: 6 } as const;
/**
 * Battle is 2 here but 1 in `BattleOptionConfigTableEnum`, so an id of one table can't be used to
 * ask the other.
 */
export const OptionMenuTableEnum = { Lobby: 1, Battle: 2 } as const;
export const BattleDrawerButtonTableEnum = { Promote: 1, Achievement: 2 } as const;
/**
 * Agrees with `BattleOptionButtonTableEnum` from 1 to 4 and parts from it at 5 and 6, so a
 * button's number means something only together with its table.
 */
export const LobbyOptionButtonTableEnum = {
  SOUND: 1,
  HOME: 2,
  HELP: 3,
  REPORT: 4,
  CAMPAIGN: 5,
  ACHIEVEMENT: 6,
} as const;

/**
 * Four pairs of clips, an opening and a closing one for each mix of home and report button: both,
 * no home, no report, neither. A clip should be closed by its own partner, so the same mix has to
 * be used for both halves.
 */
export interface MenuClips {
  readonly openMenuAnimationName: string;
  readonly closeMenuAnimationName: string;
  readonly openNoHomeMenuAnimationName: string;
  readonly closeNoHomeMenuAnimationName: string;
  readonly openNoReportMenuAnimationName: string;
  readonly closeNoReportMenuAnimationName: string;
  readonly openNoReportHomeMenuAnimationName: string;
  readonly closeNoReportHomeMenuAnimationName: string;
}

/**
 * A slot's name with a width and a height. `AnimationNode.slot` finds a node by such a name, and
 * `ButtonUtil.attachButtonNode` takes such a size.
 */
export interface TouchArea {
  readonly areaSlotName: string;
  readonly areaWidth: number;
  readonly areaHeight: number;
}

/**
 * Has two areas: the one inherited from `TouchArea` and a second in the `onArea` columns, which
 * has its own slot and size.
 */
export interface BattleOptionConfigTableData extends Row, TouchArea, MenuClips {
  readonly resID: number;
  readonly backgroundAreaSlotName: string;
  readonly onAreaSlotName: string;
  readonly onAreaWidth: number;
  readonly onAreaHeight: number;
  readonly onSoundID: number;
  readonly offSoundID: number;
  readonly idleMenuAnimationName: string;
}

/**
 * Close to `LobbyOptionButtonTableData` but not interchangeable with it: `componentName` and
 * `enable` exist just here, and the message is `msgSpriteID` here but `msgImageID` there.
 */
export interface BattleOptionButtonTableData extends Row, TouchArea {
  readonly componentName: string;
  readonly enable: boolean;
  readonly msgSlotName: string;
  readonly msgSpriteID: number;
  readonly imageBoneName: string;
  readonly onImageName: string;
  readonly offImageName: string;
  readonly onSoundID: number;
  readonly offSoundID: number;
}

/**
 * Its slots come without sizes, so this isn't a `TouchArea`; a tap area built on them needs its
 * size from elsewhere.
 */
export interface OptionMenuTableData extends Row {
  readonly optionMenuDBDataID: number;
  readonly openLabelName: string;
  readonly closeLabelName: string;
  readonly menuSlotName: string;
  readonly helpSlotName: string;
  readonly soundSlotName: string;
  readonly homeSlotName: string;
  readonly reportSlotName: string;
  readonly menuOnSoundID: number;
  readonly menuOffSoundID: number;
  readonly buttonOnSoundID: number;
  readonly buttonOffSoundID: number;
}

export interface BattleDrawerButtonTableData extends Row, TouchArea {
  readonly componentName: string;
  readonly resID: number;
  readonly animationName: string;
  readonly topUIBoneName: string;
  readonly msgBoneName: string;
  readonly msgSpriteID: number;
  readonly fntBoneName: string;
  readonly fntBitmapLabelID: number;
}

export interface LobbyBackgroundConfigTableData {
  readonly id: number;
  readonly backgroundSoundID: number;
  readonly backgroundImageId: number;
}

/**
 * Shares the area and the clips with the battle's config but isn't a `Row`: it is the only row of
 * its table, and has no `enumName`.
 */
export interface LobbyOptionConfigTableData extends TouchArea, MenuClips {
  readonly id: number;
  readonly hasOptionMenuBtn: boolean;
  readonly onSoundID: number;
  readonly offSoundID: number;
  readonly campaignAnimationName: string;
  readonly hasAchievementButton: boolean;
  readonly achievementAnimationName: string;
}

export interface LobbyOptionButtonTableData extends Row, TouchArea {
  readonly dragonBonesID: number;
  readonly msgSlotName: string;
  readonly msgImageID: number;
  readonly fntSlotName: string;
  readonly bitmapLabelID: number;
  readonly imageBoneName: string;
  readonly onImageName: string;
  readonly offImageName: string;
  readonly onSoundID: number;
  readonly offSoundID: number;
}

export interface LoadingBGConfigTableData {
  readonly id: number;
  readonly backgroundImageId: number;
  readonly logoImageId: number;
  readonly brandLogoDBID: number;
  readonly isShowRandomMsg: boolean;
}

export interface LoadingTipTableData {
  readonly id: number;
  readonly imageID: number;
  /**
   * Begins with a capital I, while `HintTableData` has `i18nID`. Property names are
   * case-sensitive, so the two can't be read by the same code.
   */
  readonly I18nID: number;
}

export interface TransitionTipTableData {
  readonly id: number;
  readonly imageID: number;
}

export interface WaitInfoConfigTableData {
  readonly id: number;
  readonly alpha: number;
  readonly backgroundImageID: number;
  readonly wordImageID: number;
}

/**
 * Serves twice: as the whole row of `GuideConfig` and as the base of `BattleGuideConfig`. A column
 * added here is expected in both tables.
 */
export interface GuideWords {
  readonly id: number;
  /**
   * An image number, whereas the other words of this row are given by image name.
   */
  readonly yourPositionWordImageID: number;
  readonly menuWordImageName: string;
  readonly aimWordImageName: string;
  readonly autoWordImageName: string;
  readonly extraBetWordImageName: string;
}

export interface BattleGuideConfigTableData extends GuideWords {
  readonly circleImageScaleMax: number;
  readonly circleImageScaleMin: number;
  readonly hideMachineTypeArray: readonly number[];
}

export interface HelpConfigTableData {
  readonly id: number;
  readonly titleImageID: number;
  /**
   * Nothing in the types ties this array's length to that of `tabBTNOffImageIDArray`, so code that
   * walks both with one index relies on the table's data.
   */
  readonly tabBTNOnImageIDArray: readonly number[];
  readonly tabBTNOffImageIDArray: readonly number[];
  readonly isShowPageNumber: boolean;
  readonly isShowPageNode: boolean;
  readonly pageListPointOnImageID: number;
  readonly pageListPointOffImageID: number;
  readonly buttonPressOnSoundID: number;
  readonly buttonPressOffSoundID: number;
}

export interface HintConfigTableData {
  readonly id: number;
  readonly bgImageID: number;
  readonly titleImageID: number;
}

export interface HintTableData {
  readonly id: number;
  readonly imageTexture: string;
  readonly i18nID: number;
}

export interface OrientationConfigTableData {
  readonly id: number;
  readonly wordImageID: number;
  readonly maskImageID: number;
}

export interface WalletConfigTableData {
  readonly id: number;
  readonly loadingMCID: number;
  readonly maskImageID: number;
}

export interface CampaignConfigTableData extends NotedRow {
  readonly offSoundID: number;
}

export interface CursorConfigTableData extends NotedRow {
  readonly hideSysCursor: boolean;
  readonly imgName: string;
  readonly offsetX: number;
  readonly offsetY: number;
  readonly idleFadeoutTime: number;
}

export interface DemoConfigTableData {
  readonly id: number;
  readonly demoWordImageID: number;
  readonly x: number;
  readonly y: number;
}

export interface NetworkSignalConfigTableData extends NotedRow {
  readonly signalResID: number;
}

/**
 * The keys are the tables' names, and the type argument leaves no trace in the value: `Hint` is
 * just `{ shape: 'rows' }` and `HintConfig` just `{ shape: 'single' }`. Changing an interface
 * therefore changes what the compiler accepts, not what the data holds. Swapping `rows` for
 * `single` changes both the type and the value.
 */
export const SCREEN_TABLES = {
  BattleOptionConfig: rows<BattleOptionConfigTableData>(),
  BattleOptionButton: rows<BattleOptionButtonTableData>(),
  OptionMenu: rows<OptionMenuTableData>(),
  BattleDrawerButton: rows<BattleDrawerButtonTableData>(),
  LobbyBackgroundConfig: single<LobbyBackgroundConfigTableData>(),
  LobbyOptionConfig: single<LobbyOptionConfigTableData>(),
  LobbyOptionButton: rows<LobbyOptionButtonTableData>(),
  LoadingBGConfig: single<LoadingBGConfigTableData>(),
  LoadingTip: rows<LoadingTipTableData>(),
  TransitionTip: rows<TransitionTipTableData>(),
  WaitInfoConfig: single<WaitInfoConfigTableData>(),
  BattleGuideConfig: single<BattleGuideConfigTableData>(),
  GuideConfig: single<GuideWords>(),
  HelpConfig: single<HelpConfigTableData>(),
  HintConfig: single<HintConfigTableData>(),
  Hint: rows<HintTableData>(),
  OrientationConfig: single<OrientationConfigTableData>(),
  WalletConfig: single<WalletConfigTableData>(),
  CampaignConfig: single<CampaignConfigTableData>(),
  CursorConfig: single<CursorConfigTableData>(),
  DemoConfig: single<DemoConfigTableData>(),
  NetworkSignalConfig: single<NetworkSignalConfigTableData>(),
};
