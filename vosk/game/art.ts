/*
 * Describes the art of game 14003 as rows of kind, path and meaning, and lists which art a room
 * needs and which may come late. Small builders make the rows, so that each picture has a size and
 * the clips, prefabs and sounds have none. The tables of 38001 and 38002 are derived from this one
 * when their modules load: a change to a row reaches them too, unless they drop the row or replace
 * that field. The lists speak for several games at once, so they may name keys that one game's
 * table lacks, such as "threeFish" for 14003.
 */
import type { ArtRow, ArtTable as Table } from '../../hosted/kit/art';
import type { BackpackKey } from './art-backpack';
import type { BrannockKey } from './art-brannock';
import type { WendlowKey } from './art-wendlow';

/**
 * What a row may have beyond the arguments of its builder. Path, size, kind and meaning are left
 * out on purpose of the type: the builders spread this last, so it would override them. A path
 * with "#" comes with "numbers", the first and last number that it stands for, both included;
 * "part" names a piece inside a prefab.
 */
type More = Pick<ArtRow, 'bundle' | 'numbers' | 'part'>;
/**
 * Width and height are those on the stage of 1920x1080, which need not be the size of the image
 * file. Without "more" the spread adds nothing, so the row has no bundle, range or part at all,
 * rather than empty ones.
 */
const picture = (path: string, width: number, height: number, means: string, more?: More): ArtRow => ({
  kind: 'picture',
  path,
  size: [width, height],
  means,
  ...more,
});
/**
 * Takes the kind first and returns a builder for rows of that kind. These rows carry no size, and
 * their extras can't add one, as the type of "more" doesn't offer it. What such art measures, or
 * how long it lasts, is told in words in its meaning where it matters, as with the beam "shown
 * 2200 long".
 */
const row =
  (kind: ArtRow['kind']) =>
  (path: string, means: string, more?: More): ArtRow => ({ kind, path, means, ...more });
/**
 * Each name is bound to its kind once, so that a row in the table can't mix them up:
 * sound('audio/sound/Shoot', 'a shot') gives kind "sound", that path and that meaning, and nothing
 * else.
 */
const [clip, prefab, sound] = [row('clip'), row('prefab'), row('sound')];

/**
 * Marks rows whose path lies in the bundle "common" and not where the game's other art is. Path
 * and bundle belong together: whoever moves such a row must decide on both, as the table of 38001
 * does when it clears the bundle of a row with a new path.
 */
const COMMON = { bundle: 'common' };
/**
 * One picture for each of the six cannons, as many as the levels -1 to 4 of 14003; weaponNumber
 * turns these into 1 to 6. The spread in the builder copies the reference and not the array, so
 * the rows of base, barrel, cap, bullet and net share one range. A game with another number of
 * cannons must replace "numbers" in a copy of the row, as 38002 does, and not write into the
 * array.
 */
const WEAPONS: More = { numbers: [1, 6] };
/**
 * The six pictures for automatic fire and lock lie here, and each of their rows also needs COMMON,
 * as this folder is in that bundle.
 */
const BUTTONS = 'texture/gameUI/FishingBtn';
/**
 * Holds the prefabs of the bonus games, each in a subfolder. The beam "laser" is a clip and lies
 * under "animation/bonus" instead.
 */
const BONUS = 'prefab/bonus';

/** All art of game 14003 that its client uses, with the size in which it shows it on a stage of 1920x1080. */
// prettier-ignore
export const QUILLVANE_ART = {
  // The sea.
  sea: picture('texture/bg/bg_mg_0#', 1920, 1080, 'backgrounds; another one comes after each wave of fish', { numbers: [1, 4] }),
  fishSwim: clip('animation/fish/Fish_#_swim', 'loops; pictures on the node "fish" (and "shadow" if it isn’t the same), facing left', { numbers: [1, 23] }),
  fishHurt: clip('animation/fish/Fish_#_hurt', 'the same fish when it is hit; plays once', { numbers: [1, 23] }),
  fish24: prefab('prefab/fish/Fish24', 'clips "Fish_24_swim" and "Fish_24_hurt"; a child "MagicLight" stays upright'),
  fish25: prefab('prefab/fish/FishToad', 'clips "Fish_25_swim" and "Fish_25_hurt"; always upright, as are 27 to 30'),
  fish26: prefab('prefab/fish/FishDragon', 'clips "Fish_26_swim" and "Fish_26_hurt"'),
  fishBonus: prefab('prefab/fish/FishBonus#', 'purses, laser, bomb and lightning; clips "Fish_swim" and "Fish_hurt", those of 30 "Fish_29_swim" and "Fish_29_hurt"', { numbers: [27, 30] }),
  fishPuffer: prefab('prefab/fish/FishPuffer', 'clips "Fish_31_1_swim" to "Fish_31_3_hurt"; the hidden child "bigger" has a clip "bigger" for its growth'),
  moneyCircle: prefab('prefab/fish/FishNormal', 'this part lies under money fish; clip "BonusCircle_swim"', { part: 'BonusCircle' }),
  lockMark: prefab('prefab/fish/FishBonus29', 'this hidden part marks the locked fish; clip "lockTargetRotate"', { part: 'lockTarget' }),

  // Cannons, turned upwards.
  cannonBase: picture('texture/QuillvaneTowerUI/pic_fort#_3', 282, 180, 'what a cannon stands on', WEAPONS),
  cannonBarrel: picture('texture/QuillvaneTowerUI/pic_fort#_1', 100, 130, 'its barrel', WEAPONS),
  cannonCap: picture('texture/QuillvaneTowerUI/pic_fort#_2', 136, 110, 'turns with the barrel, above it', WEAPONS),
  cannonFire: picture('texture/QuillvaneTowerFx/pic_fortFire', 130, 130, 'flash at the muzzle'),
  bullet: picture('texture/QuillvaneTowerFx/pic_bullet_#', 50, 90, 'flies upwards', WEAPONS),
  net: picture('texture/QuillvaneTowerFx/pic_net_#', 240, 240, 'where a bullet has hit', WEAPONS),

  // Seats.
  plate: picture('texture/QuillvaneMainUI/pic_infoBase', 315, 55, 'under a balance'),
  coin: picture('texture/QuillvaneMainUI/pic_infoBase_coin', 56, 56, 'beside it'),
  wait: picture('texture/QuillvaneMainUI/pic_waitBase', 440, 256, 'a free seat; the game writes on it'),
  bet: picture('texture/QuillvaneTowerUI/pic_infoBase', 140, 60, 'under a bet'),
  here: picture('texture/QuillvaneMainUI/pic_here', 96, 96, 'an arrow downwards that shows a player his cannon'),
  bonusSign: picture('texture/QuillvaneMainUI/pic_bonusSign_#', 120, 120, 'signs above a cannon: purses, roulette, free spins, laser, bombs, lightning', { numbers: [1, 6] }),

  // Buttons.
  minus: picture('texture/QuillvaneButton/btn_minus_up', 128, 128, 'a smaller cannon'),
  minusDown: picture('texture/QuillvaneButton/btn_minus_down', 128, 128, 'pressed'),
  plus: picture('texture/QuillvaneButton/btn_plus_up', 128, 128, 'a larger cannon'),
  plusDown: picture('texture/QuillvaneButton/btn_plus_down', 128, 128, 'pressed'),
  auto: picture(`${BUTTONS}/btn_auto_up`, 152, 152, 'automatic fire; the game writes on it, as on the next', COMMON),
  autoDown: picture(`${BUTTONS}/btn_auto_down`, 152, 152, 'pressed', COMMON),
  autoOn: picture(`${BUTTONS}/btn_stop_auto_light`, 152, 152, 'lies over it while it is on', COMMON),
  lock: picture(`${BUTTONS}/btn_lock_up`, 152, 152, 'locks fire on a fish', COMMON),
  lockDown: picture(`${BUTTONS}/btn_lock_down`, 152, 152, 'pressed', COMMON),
  lockOn: picture(`${BUTTONS}/btn_stop_lock_light`, 152, 152, 'lies over it while it is on', COMMON),
  menu: picture('texture/publicUI/OrskLobbyUI/btn_arrow', 60, 134, 'opens the menu at the left edge; points right', COMMON),
  volume: picture('texture/publicUI/OrskLobbyUI/btn_voice', 120, 120, 'sound settings', COMMON),
  exit: picture('texture/publicUI/OrskLobbyUI/btn_exit', 120, 120, 'leaves the game', COMMON),
  board: picture('texture/publicUI/Panel/board', 220, 220, 'a panel with a band of 98 for its title; its borders keep their width, as do the next ones', COMMON),
  line: picture('texture/publicUI/Panel/line', 90, 90, 'a line of a panel', COMMON),
  plateUp: picture('texture/publicUI/Panel/btn_up', 120, 80, 'a button of a panel; the game writes on it', COMMON),
  plateDown: picture('texture/publicUI/Panel/btn_down', 120, 80, 'pressed', COMMON),
  volumeFill: picture('texture/publicUI/Panel/fill', 60, 38, 'how loud something is', COMMON),
  close: picture('texture/publicUI/Panel/btn_close', 104, 104, 'closes a panel', COMMON),
  bar: picture('texture/publicUI/BottomBar/bg_settingBg', 1920, 60, 'along the lower edge', COMMON),
  barFill: picture('texture/QuillvaneMainUI/pic_bar_2', 180, 24, 'how full the lucky treasure is'),
  barLight: picture('texture/QuillvaneMainUI/pic_bar_light', 40, 40, 'at the end of it'),

  // Prizes.
  goldCoin: clip('animation/coin/normalWinGoldCoin', 'a coin turns; "position.y" lets it hop'),
  silverCoin: clip('animation/coin/normalWinSilverCoin', 'the same for other players'),
  goldNumber: prefab('prefab/coin/Gold_Num', 'a label "Label" with digits "0-9+.,KMG" and a clip "gold_num"'),
  silverNumber: prefab('prefab/coin/Silver_Num', 'the same for other players'),
  bigCoin: prefab('prefab/coin/BigCoin', 'a big win: a clip "bigcoin" of 3.1 seconds and a label "Label"'),

  // Bonus games.
  secretPack: prefab(`${BONUS}/Secret/SecretPack`, 'clip "SecretPackStart": opens until 4.2 s, and ends from 6 s on. Purses "NODE_2/CRAB_GRP_0" to "_4", each with a hidden "Hover_0"'),
  secretPeer: prefab(`${BONUS}/Secret/SecretPackUnCustom`, 'another player picks: clips "UnCustomSecretPack", "UnCustomSecretPackKeep", "UnCustomSecretPackFadeOut"'),
  roulette: prefab(`${BONUS}/Roulete/RouleteBonus`, 'rings "BigCircle" and "SmallCircle" of eight places, the first one at the top; clips "rouleteBonus" and "unCustomRouleteBonus"'),
  freeRing: prefab(`${BONUS}/CrazyShoot/CrazyShootFireBase`, 'clip "crazyShootFireBase" around a cannon with free spins'),
  freeLabel: prefab(`${BONUS}/CrazyShoot/CrazyShootFreeLabel`, 'clips "seatCrazyShootAnimationOn" and "seatCrazyShootAnimationOff"'),
  laser: clip('animation/bonus/Laser/LaserClip', 'pictures of a beam to the right, on the node itself; shown 2200 long'),
  lightBall: prefab(`${BONUS}/Lighting/LightBullet`, 'clip "LightBulletExport": a ball of lightning, flying upwards'),
  lightColumn: prefab(`${BONUS}/Lighting/LightingColumn`, 'clip "LightingColumn": lightning to the right from its node, 2000 long'),
  lightPoint: prefab(`${BONUS}/Lighting/LightNode`, 'clip "LightingPoint": where it strikes'),
  bomb: prefab(`${BONUS}/Bomb/BombNode`, 'clip "BombJump" of one second'),
  blast: prefab(`${BONUS}/Bomb/BombExplosionNode`, 'clip "BombExplosion" of 0.8 seconds'),

  // Sounds.
  seaMusic: sound('audio/bgm/Main1', 'music of the sea'),
  waveMusic: sound('audio/bgm/FishComing1', 'music of a wave of fish'),
  shot: sound('audio/sound/Shoot', 'a shot'),
  switchWeapon: sound('audio/sound/FishGame/SwitchWeapon', 'another cannon', COMMON),
  treasureOpen: sound('audio/sound/FishGame/TreasureOpen', 'the lucky treasure opens', COMMON),
  button: sound('audio/sound/Button', 'a button'),
  coinJump: sound('audio/sound/CoinJump', 'coins jump out of a fish'),
  coinFly: sound('audio/sound/CoinFly', 'and fly to the seat'),
  bigWin: sound('audio/sound/BigWin', 'a big win'),
  bonusStart: sound('audio/sound/EffectFly', 'a bonus game begins'),
  secretStart: sound('audio/sound/SecretStart', 'the purses come'),
  secretShow: sound('audio/sound/SecretShow', 'they can be picked'),
  secretSelect: sound('audio/sound/SecretSelect', 'one is picked'),
  score: sound('audio/sound/RouletteScore', 'a prize is counted'),
  wheelBig: sound('audio/sound/RouletteBig', 'the wheel starts'),
  wheelTurn: sound('audio/sound/RouletteTurn', 'it turns'),
  wheelSmall: sound('audio/sound/RouletteSmall', 'it has stopped'),
  crazyShoot: sound('audio/sound/CrazyShoot', 'free spins begin'),
  laserStart: sound('audio/sound/LaserStart', 'the laser is ready'),
  laserShoot: sound('audio/sound/LaserShoot', 'and fires'),
  lightning: sound('audio/sound/Lightning', 'lightning strikes'),
  bombBlast: sound('audio/sound/Bomb', 'a bomb falls'),
  puffer2: sound('audio/sound/Puffer2', 'the growing fish grows'),
  puffer3: sound('audio/sound/Puffer3', 'and grows again'),
} satisfies Readonly<Record<string, ArtRow>>;

/**
 * The keys of all the games together, so that one lookup serves whichever table is in use. The
 * modules of the other games read QUILLVANE_ART while they load, and this one takes back nothing
 * but their types, which are gone at run time. Were one of these imports to bring a value, the
 * modules would wait for each other in a circle, and a table could be built before its source
 * exists.
 */
export type ArtKey = keyof typeof QUILLVANE_ART | BackpackKey | BrannockKey | WendlowKey;
/**
 * That a key is allowed here doesn't mean that each game has a row for it: "menuOpen" is in the
 * table of 38001 alone, and "laser" is missing from that of 38002. Code that serves several games
 * has to expect a key without a row.
 */
export type ArtTable = Table<ArtKey>;

/** Without these a room would take shots and show nothing. */
export const NEEDED: readonly ArtKey[] = ['sea', 'fishSwim', 'cannonBarrel', 'bullet'];

/**
 * What a room can begin without, in the order in which players may need it: its pictures come once they can shoot. Common
 * fish, coins and the letters of amounts are never late. The lock's mark is part of a rare fish, and its picture lies with
 * those of common ones.
 */
export const LATE: readonly ArtKey[] = [
  'lockMark',
  ...([
    'fish24',
    'fish25',
    'fish26',
    'fishBonus',
    'fishPuffer',
    'threeFish',
    'fourFish',
    'wheelFish',
    'bossFish',
    'bossSea',
  ] as const),
  ...(['envelopeFish', 'bomb', 'blast', 'strike', 'bigCoin', 'winWheel', 'freeRing', 'freeLabel'] as const),
  ...(['lightBall', 'lightColumn', 'lightPoint', 'laser', 'secretPack', 'secretPeer', 'roulette'] as const),
  ...(['envelopeBurst', 'envelopeBall', 'envelopePeer'] as const),
];
