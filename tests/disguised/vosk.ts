/*
 * Builds two disguises for one family of packages. Both end in renameBundles with the same list of
 * names to keep; the reduced one first drops silent extras through unlist and hides two settings
 * in the data of 38003. The word lists are split at white space and feed the patterns and plain
 * names that make up that list.
 */
import { renameBundles, unlist, type Kept } from './bundles';
import type { Disguise } from './package-files';

/** What begins so is called the same in every package of the family. */
const SERIES = `30102_btn_ 30102_phone_ 30102_pic_ 30102_tool_ 30102_treasure_ 30102_tx_ BGM BNCoin BNFish BNLaser
  BNMain BNRoulette BNSecret Big Bomb Bonus CHOOSE_ CRAB_ Clock Coin_ Crab Crazy FishBig FishComing
  FishNet_ Fish_ Fishing Gold Laser Light Particle Player Props_ QuillvaneTower RedEnvelope_ RoomBtn_
  Room_ Roulette Secret Select Text_ Treasure UnCustom VOX Voice_ Weapon_ WendlowMain Wendlow_bg_ Win_
  ani_coin ani_laser_ bg_ bigCoin boss btn_Auto_ btn_Base_ btn_Lock_ btn_add_ btn_all_ btn_auto_ btn_bag_
  btn_clear_ btn_collapse_ btn_enter_ btn_exit_ btn_lock_ btn_menu btn_minus_ btn_next_ btn_plus_
  btn_setting_ btn_speed btn_start_ btn_stop_ bullet_ cannon_ coin fire fishComing fishDeath fishNet_
  fishPelko fishSetting fish_ fxFort gui_ icon_ item lightning lock normal nuclear num_auto_ num_big_
  num_cannon_ num_props num_score_ num_win pic_bar_ pic_bullet_ pic_fishing_ pic_fort pic_icon_ pic_info
  pic_net_ pic_wait red room seat sprite title tx_`.split(/\s+/);

/**
 * The prefixes go into the pattern unescaped, so they may hold no special characters. The lists
 * must not begin or end with white space either: an empty prefix would match every name, and
 * nothing would be renamed. Case counts: "coin" covers "coins" but not "CoinNum", which therefore
 * stands in the list of plain names. Of the lobby's digits, "num_lobby_7" is kept and
 * "num_lobby_10" is not matched by that pattern.
 */
const NAMES: readonly Kept[] = [
  new RegExp(`^(?:${SERIES.join('|')}).*$`),
  /^num_lobby_(?:\d|point)$/,
  ...`30102_num_angry_puffer 30102_num_auto 9show_bg ALL_BTN AUTO_TX AchievementBtn AchievementItem AchievementUI
  Achievement_cn AnteLabel Arrow AutoSelectUI BAR BAR_SHOW BG_FX BNBomb BNButton BNCrazyShoot BNEffectFly BNGetBonus
  BNHit BNKillBigFish BNPuffer2 BNPuffer3 BNShoot BNSwitchWeapon BNThunder BNTreasureOpen BNWave Background BgDown
  Boss BossComing BottomBar Brannock Bullet_Light ButtonClick CHOOSE CLEAR_BTN Checkmark CloseBtn Close_BTN CoinGolden
  CoinGroup_Debut_noCoin CoinNum ENTER_BTN EffectFly Exit Fields Fish Fish1GameMain Fish24 FishBonus27 FishBonus28
  FishBonus29 FishBonus30 FishBonusNode FishBonus_hurt FishBoss FishDeath_FX FishDragon FishGame FishName FishNet
  FishNode FishNormal FishPuffer FishRedEnvelope FishToad FishWheel FishWheel_anyGame FortShine_Effect Frame GameLobby
  GameUI Hover_0 INFO_BG LV_TX Label MagicLight Main1 NODE_2 NODE_3 Node Node_1 NumLabel OPEN OpenShine_Effect
  OrskLobbyUI Puffer2 Puffer3 Quillvane QuillvaneButton QuillvaneCrab QuillvaneMainUI QuillvaneThunderBeam RedEnv
  RedEnvClick RedEnvelope RedEnvelopeEvent Result Root Roulete RouleteBonus SCORE_NUM Scale Shoot Silver_Num
  SmallCircle Sprite_1 SwitchWeapon Title_BG UI_BG Wendlow WendlowUI Wendlow_language_cn Wendlow_num_Info_1_gy Wheel
  amount aniEffect aniKillDragonTitle anim animation animations attack01 attack02 audio auto award base bgm bigcoin
  bigfishkill-1 bigfishkill-2 bigger bomb bombSpark bonus bonusBomb_swim bonus_27_swim bonus_29_swim btnMask
  btn_Exit_up btn_arrow btn_cancel_up btn_close_up btn_comfirm_up btn_exit btn_help btn_history btn_selet_hook
  btn_use_no btn_use_up btn_voice button chest clock closed common crazyShootFireBase db: dragonattack
  dragonbattlebgm-1 dragonflame dragonkilled effect effects envelope explosion fadeout fill fish fishFx24Opening
  fishNet flash font frame free game gameUI giftbomb gold goldDragonOpening gold_num goldseaturtle_star gui hurt ice
  idle kill_dragon_brush label language laser light line loadingBar lobby lobby_btn_room_up mainColor material mesh
  model money_ani0000 moneydrop net open opened out particleCoin particleCoins
  particleIngot particleStar particles pic pic_betBoard pic_bg pic_clock pic_coin pic_empty pic_lightning_bullet
  pic_root_bg pic_selected pic_setting_bg pic_times_light2 pic_title_bg pic_uibtn_bg pic_userid plate prefab publicUI
  rateLabel reel_mid reel_rod roar rouleteBonus scene score skin sound sounds stingray_star summon swim swin
  switch_weapon target_mc texture textures tick timelinebg treasureAni treasureIdle treasureOpen unCustomRouleteBonus
  wave wave-mesh wheel`.split(/\s+/),
];

/** Rooms are silent where a package has no sounds, and fish may have no way to look hurt. */
const RARE = /^audio\/|^sounds\/|_hurt$/;
/** What the dragon's gold is thrown by, in a game that throws no other. */
const THROW = /"(?=(?:startSpeed|gravityModifier)")/g;

/**
 * One list serves all games of the family, so a name kept for one of them is kept for the others
 * too.
 */
export const renamedVosk: Disguise = (files) => renameBundles(files, NAMES);

/**
 * Reduces first and renames last, because both the pattern for rare things and the check for 38003
 * go by the package's own paths. "audio/bgm" and "fish_3_hurt" count as rare; "music/audio/bgm"
 * doesn't, as the folder has to come first.
 */
export const bareVosk: Disguise = (files) => {
  const others = Array.from(
    unlist(files, (path) => RARE.test(path)),
    ([path, bytes]) => {
      // Everything but the JSON in the import folders of 38003 passes through with its bytes
      // untouched. Decoding pictures or other binary files as text would spoil them, since bytes
      // that aren't valid UTF-8 get replaced.
      if (!/^vosk\/38003\/.*\/import\/.*\.json$/.test(path)) return [path, bytes] as const;
      // Only the opening quote is matched, and the name behind it is just looked at: "startSpeed"
      // becomes "nostartSpeed" and the JSON stays valid. The closing quote belongs to the check,
      // so a longer name that merely begins like this is left alone.
      const text = new TextDecoder().decode(bytes).replace(THROW, '"no');
      return [path, new TextEncoder().encode(text)] as const;
    },
  );
  // Collects the pairs in a new map, so the package that was passed in isn't changed here.
  return renamedVosk(new Map(others));
};
