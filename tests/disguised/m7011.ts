/*
 * Makes two disguises for packages of game 7011: one that only renames, and one that first takes
 * out whatever a client must be able to do without. Both end in renameBundles with the same list
 * of names to keep, so a client that relies on a name outside that list will not find it. The list
 * is split at white space, which is why names that contain spaces stand apart from the long text,
 * and patterns cover the families that differ by a number or an ending. A client that comes to
 * need a further name needs it here too.
 */
import { MIRROR7011_ROOM_ART } from '../../v2/src/mirror7011/art';
import { renameBundles, unlist, type Kept } from './bundles';
import type { Disguise } from './package-files';

/** What every package of game 7011 calls so. */
const NAMES: readonly Kept[] = [
  ...`2_Particle 2_Particle-001 3DCamera 3DCameraNode 3_Hit_Circle AiMenu AiMenuLayer Aim_Idle All Area BackgroundLayer
  Battle_AI_Infinity Battle_Aim_Disable_cn Battle_Aim_Off_cn Battle_Aim_On_cn Battle_Area Battle_CreditWin_FNT
  Battle_CreditWin_Other_FNT Battle_Gun01 Battle_JP_BG Battle_Rank Battle_Report Battle_UI_BetBoard01_FNT
  Battle_UI_Bet_Board01 Battle_UI_Bet_Minis_01 Battle_UI_Bet_Plus_01 Battle_UI_Credit_Board_01
  Battle_UI_Credit_Board_Coin Battle_UI_JPBoard_FNT Battle_UI_TargetAim Battle_Weapon_Board Battle_WinMedal_FNT
  BetControl Board Board_B Board_G Board_G_JP Board_R Bone001 Bone_All Bone_Barrel01 BonusGame BonusShrinkNumber
  Bonus_BaseWheel_Pointer_All Bonus_BaseWheel_Whirl Bonus_FaFaFa_Credit_FNT Bonus_GoldenGame Bonus_GoldenGame_Button
  Bonus_GoldenGame_In Bonus_GoldenGame_Loop Bonus_GoldenGame_Reel Bonus_GoldenPocket_Button_GrandClick
  Bonus_GoldenWheel_Pointer_All Bonus_GoldenWheel_Whirl Bonus_Grand Bonus_RedPocket_Button_Click
  Bonus_RedPocket_Button_GrandClick Bonus_RedPocket_Score_Click Bonus_RedPocket_Score_GrandClick Bonus_Reel_Blue_FNT
  Bonus_Reel_CreditEnd_FNT Bonus_Reel_CreditWin_FNT Bonus_Reel_Gold_FNT Bonus_Reel_Yello_FNT Bonus_TotalWin
  Bonus_Wheel_Board_GrandWin Bonus_Wheel_Board_Win BoxNode Bubble Bullet BulletCountBoard Bullet_01 Cai CancelButton
  Checkmark Coin_matcap.material ConfirmButton Count CrabHansUp CrabHansUpCrt CriticalHit Data DrawMain DrawMainOther
  DrawWinBoard DrawWinBoardOther Dummy001 Dummy100 ExitButton Expert ExpertMode FBX FNT FNT_B FNT_G FNT_Y
  FeaturePageView Feature_2 Fire FleetingLight FxShader GoldCoin GoldDrawMain GoldDrawMainOther GoldDrawWinBoard
  GoldRouletteMainOther GoldRouletteWheel GoldRouletteWinBoard GoldenHouse Grand Group Gun Gun_Net_01 Gun_Net_02 HELP
  HOME Hammer Hammer_Fire Hammer_FireCritical Hammer_Get Hammer_GetCritical Hammer_Out HelpLayer Hit Hit_Crab_10X
  Hit_Crab_15X Hit_Crab_In Hit_Crab_Loop Hit_Fire_10X Hit_Fire_15X Hit_Fire_In Hit_Fire_Loop Hit_Map_In Hit_Map_Score
  Hit_Mul Hit_Mul_All Hit_Score Idel_A Idle InterfacePageView Interface_3 Jackpot_UI_BG Jackpot_UI_Loop JuBaoPen
  JuBaoPenLayer Jump Jump4 Label LabelContent LabelTitle Layout Light_BG_FX Loading_BG Loading_Logo_cn LobbyHall
  Lobby_All_Idle Lobby_All_In LockNode Loop MSG Major Mask Mask_EX Medal_All Mini MotionStreak MozMultiLevelFr Net
  Newbie NextButton Node Off_Idle Off_No_Report Off_Tag_Area Ombrel On_No_Report On_Tag_Area Out PageNumberLabel
  Particle ParticleShader PayTablePageView PayTable_1 PreviousButton Ptc_Spark RedHouse Reward_FNT Reward_JP Rimilight
  Root Rot RouletteMainOther RouletteWheel RouletteWinBoard RulePageView Rule_4 SOUND Scale Scene Scene_Palace Score
  ScratchCardMedal01 ScratchCardOtherMedal01 ScratchCard_BG ScratchCard_Button ScratchCard_FX ScratchCard_Label
  ScratchCard_Medal_EX_Idle ScratchCard_Medal_EX_In ScratchCard_Medal_EX_In_Small ScratchCard_Medal_EX_Out
  ScratchCard_Medal_Idle ScratchCard_Medal_In ScratchCard_Medal_Out ScratchCard_Select ScratchCard_Sprite SelfBetInfo
  Shader_Model_Plane Shadow SimpleMode Stage3D SwitchButton Symbol Symbol_100 Symbol_100_Bone Symbol_100_Hit
  Symbol_101_Hit_FX Symbol_103 Symbol_104_W Symbol_18_FX_Die_Aim Symbol_200_Bullet_Board_FNT Symbol_200_Hit_1
  Symbol_200_Hit_2 Text TitleLabel TitleSprite ToggleGroup TotalScore Touch_Button ViewLayout Win_Move animation batch2
  battle blend_Add builtin-billboard builtin-particle builtin-particle-trail builtin-unlit bundles coin db: dead deadCritical effects fbx font
  fort0 fort1 fort2 hit hitCritical image internal json lobby mLabel mini major grand view content matcap_with_glow_Normal meterial particles prefab scene
  shaders spriteFrame texture`.split(/\s+/),
  'Take 001',
  'WFX_T_MF Side RIFLE1 A8',
  /^(?:Bonus_RedPocket|Bonus_GoldenPocket|Bonus_BaseWheel|Bonus_GoldenWheel|Bonus_ScratchCard(?:_Ex)?)_(?:In|Idle|Loop|Out)$/,
  /^Players_(?:Pocket|GoldenPocket|BaseWheel|GoldenWheel)_(?:In|Loop|Out)$/,
  /^(?:RedPocket|GoldenPocket|Bonus_RedPocket_Score|Bonus_Wheel_Board)_\d\d$/,
  /^(?:Crab|Fire)_(?:In|Loop|10X_Boost|15X_Boost)$/,
  /^(?:IDLE_LV|Points_|TI_|Toggle-)\d+$/,
  /^Ptc_/,
  /^(?:Newbie|Expert|Ombrel)Info$/,
  /^Lobby_(?:Newbie|Expert|Ombrel)_Board_MSG_cn$/,
  /^(?:JuBaoPen|Particle_Star|Particla_Star_Loop)_[ABG]$/,
  /^Battle_JP_BG_(?:Mini|Major|Grand)$/,
  /^Bonus_GoldenGame_(?:Fa|Cai)$/,
  /Mini|Major|Grand|JP_Hit/,
];

/** What "room-art.json" may leave out. */
const OPTIONAL = [
  'deathEffects',
  'aimReticle',
  'aimButtons',
  'attackButtons',
  'shellDeathSound',
  'voiceGroups',
  'soundMetadata',
  'rewardFonts',
  'bubbles',
];
/**
 * Keys inside the art's specialAssets, whereas OPTIONAL holds fields at the top of the same file.
 */
const OPTIONAL_ASSETS = ['DuelMain', 'JuBaoPenBlue', 'JuBaoPenGreen'];

/** No script asks for these: they come with the models that need them. */
const PARTS = /^cc\.(?:Material|Mesh|Skeleton|Texture2D|ImageAsset)$/;
/** Boards know by its path what adds its light. */
const KNOWN_MATERIAL = /\/blend_Add$/;

/**
 * Also the last step of bare7011, so that both disguises agree on what is kept. For example,
 * Off_Tag_Area stays by the word list, and TI_12 by the pattern for a prefix with digits.
 */
export const renamed7011: Disguise = (files) => renameBundles(files, NAMES);

/**
 * Works in three steps: it trims the art file, unlists the parts, then renames. Paths are judged
 * before the renaming, so the patterns above are written for the names of the sample package.
 */
export const bare7011: Disguise = (files) => {
  // The file must be in the package: an absent one decodes to empty text, which JSON.parse refuses
  // with an error.
  const art = JSON.parse(new TextDecoder().decode(files.get(MIRROR7011_ROOM_ART)));
  // Deleting a field that isn't there does nothing, so a package that already lacks some of them
  // passes through as well.
  for (const field of OPTIONAL) delete art[field];
  // Here specialAssets itself must exist, or the deletion throws.
  for (const key of OPTIONAL_ASSETS) delete art.specialAssets[key];
  // The map is copied before the art is replaced, because the tests share one set of samples and
  // the next case needs the full art.
  const others = new Map(files).set(MIRROR7011_ROOM_ART, new TextEncoder().encode(JSON.stringify(art)));
  // Both conditions must hold for an entry to be unlisted. A cc.Material at "a/glow" goes, one at
  // "a/blend_Add" stays, and so does a prefab at any path, since its type is not among the parts.
  // The slash in the pattern makes the whole last step of the path count, so "a/my_blend_Add" goes
  // too.
  return renamed7011(unlist(others, (path, type) => PARTS.test(type) && !KNOWN_MATERIAL.test(path)));
};
