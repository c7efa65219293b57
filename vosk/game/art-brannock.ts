/*
 * Derives the art table of 38001 from that of 14003 as the module loads. Each row of 14003 is kept
 * or given a new place; the backpack and the open menu's tab are added after that. What is changed
 * in a row of 14003 therefore shows here too, save for the fields that are replaced.
 */
import type { ArtRow } from '../../hosted/kit/art';
import { QUILLVANE_ART, type ArtKey, type ArtTable } from './art';
import { BACKPACK_ART } from './art-backpack';

/**
 * Ends in the middle of a folder's name, so no slash follows it: with "TowerUI/pic_here" it gives
 * "texture/FishingBrannTowerUI/pic_here".
 */
const T = 'texture/FishingBrann';
const COIN = 'animation/coin';
/**
 * The prefabs of 14003 lie in subfolders of this one, such as "Secret/SecretPack"; here
 * "SecretPack" follows directly.
 */
const BONUS = 'prefab/bonus';

/** Where game 38001 has its own; the rest lies at the same paths as in 14003. */
const MOVED: Readonly<Partial<Record<ArtKey, string | Pick<ArtRow, 'path' | 'size' | 'bundle'>>>> = {
  cannonBase: `${T}TowerUI/pic_fort#_3`,
  cannonBarrel: `${T}TowerUI/pic_fort#_1`,
  cannonCap: `${T}TowerUI/pic_fort#_2`,
  cannonFire: `${T}TowerFx/pic_fortFire`,
  bullet: `${T}TowerFx/pic_bullet_#`,
  net: `${T}TowerFx/pic_net_#`,
  plate: { path: `${T}MainUI/30102_pic_player_bg`, size: [374, 140] },
  coin: `${T}MainUI/30102_pic_credit`,
  wait: `${T}MainUI/pic_waitBase`,
  bet: `${T}TowerUI/pic_infoBase`,
  here: `${T}MainUI/pic_here`,
  bonusSign: `${T}MainUI/pic_bonusSign_#`,
  minus: `${T}Button/btn_minus_up`,
  minusDown: `${T}Button/btn_minus_down`,
  plus: `${T}Button/btn_plus_up`,
  plusDown: `${T}Button/btn_plus_down`,
  auto: `${T}FishSetting/30102_btn_auto_up`,
  autoDown: `${T}FishSetting/30102_btn_auto_down`,
  autoOn: `${T}FishSetting/30102_btn_stop_auto_light`,
  lock: `${T}FishSetting/30102_btn_lock_up`,
  lockDown: `${T}FishSetting/30102_btn_lock_down`,
  lockOn: `${T}FishSetting/30102_btn_stop_lock_light`,
  menu: { path: `${T}FishSetting/30102_tool_bar_open_up`, size: [62, 128] },
  volume: `${T}PhoneSettingUI/30102_phone_btn_control_up`,
  exit: `${T}PhoneSettingUI/30102_phone_btn_exit02_up`,
  bar: `${T}MainUI/pic_bar`,
  barFill: `${T}MainUI/30102_treasure_bar_2`,
  barLight: `${T}MainUI/30102_treasure_bar_increase_light`,
  goldCoin: `${COIN}/normalWinGoldCoin`,
  silverCoin: `${COIN}/normalWinSilverCoin`,
  secretPack: `${BONUS}/SecretPack`,
  secretPeer: `${BONUS}/SecretPackUnCustom`,
  roulette: `${BONUS}/RouleteBonus`,
  lightBall: `${BONUS}/Lighting/Bullet_Light`,
  seaMusic: 'audio/BNMain',
  waveMusic: 'audio/BNFishComing',
  shot: 'audio/BNShoot',
  switchWeapon: 'audio/BNSwitchWeapon',
  treasureOpen: 'audio/BNTreasureOpen',
  button: 'audio/BNButton',
  coinJump: 'audio/BNCoinJump',
  coinFly: 'audio/BNCoinFly',
  bigWin: 'audio/BNKillBigFish',
  bonusStart: 'audio/BNGetBonus',
  secretStart: 'audio/BNSecretStart',
  secretShow: 'audio/BNSecretShow',
  secretSelect: 'audio/BNSecretSelect',
  score: 'audio/BNRouletteScore',
  wheelBig: 'audio/BNRouletteBig',
  wheelTurn: 'audio/BNRouletteTurn',
  wheelSmall: 'audio/BNRouletteSmall',
  crazyShoot: 'audio/BNCrazyShoot',
  laserStart: 'audio/BNLaserStart',
  laserShoot: 'audio/BNLaserShoot',
  lightning: 'audio/BNThunder',
  bombBlast: 'audio/BNBomb',
  puffer2: 'audio/BNPuffer2',
  puffer3: 'audio/BNPuffer3',
};

/** What it has besides. */
const OWN = {
  menuOpen: {
    kind: 'picture',
    path: `${T}FishSetting/30102_tool_bar_close_up`,
    size: [62, 128],
    means: 'the tab of the menu while that is open; points left',
  },
} as const satisfies Readonly<Record<string, ArtRow>>;

export type BrannockKey = keyof typeof OWN;

/**
 * Walks the rows of 14003, not those of MOVED: an entry there whose key 14003 lacks would have no
 * effect.
 */
const moved = (Object.entries(QUILLVANE_ART) as [ArtKey, ArtRow][]).map(([key, row]): [ArtKey, ArtRow] => {
  const own = MOVED[key];
  if (own === undefined) return [key, row];
  // The old bundle belongs to the old path, so it is cleared before the new place is spread, which
  // may name another. Kind, meaning and numbers stay, and so does the size unless it is given:
  // "cannonBase" keeps 282x180 and 1 to 6, while "plate" goes from 315x55 to 374x140. A path that
  // replaces one with "#" must have "#" too, as the range remains.
  return [key, { ...row, bundle: undefined, ...(typeof own === 'string' ? { path: own } : own) }];
});

/**
 * Later spreads win where keys are equal, so a row in OWN would replace a moved one of the same
 * name.
 */
export const BRANNOCK_ART: ArtTable = { ...Object.fromEntries(moved), ...BACKPACK_ART, ...OWN };
