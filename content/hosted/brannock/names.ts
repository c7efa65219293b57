/*
 * Lets views that use one game's names find pictures, sounds and prefabs stored under shared
 * paths. Every entry leads from the wanted name to the existing path. Picture names are derived
 * from the rows at hand, sounds and single exceptions from fixed tables, and the rows are handed
 * on together with all of them.
 */
import { also, type Row } from '../bundle/rows';

/** Folders that this game knows by a name of its own. */
const FOLDERS: readonly (readonly [own: string, shared: string])[] = ['TowerUI', 'TowerFx', 'MainUI', 'Button'].map(
  (folder) => [`texture/FishingBrann${folder}/`, `texture/Quillvane${folder}/`],
);

/**
 * Names without their prefix BN; several may share one sound, as GetBonus and EffectFly do.
 */
const SOUNDS: Readonly<Record<string, string>> = {
  Main: 'bgm/Main1',
  FishComing: 'bgm/FishComing1',
  Shoot: 'sound/Shoot',
  Button: 'sound/Button',
  CoinJump: 'sound/CoinJump',
  CoinFly: 'sound/CoinFly',
  KillBigFish: 'sound/BigWin',
  GetBonus: 'sound/EffectFly',
  Wave: 'sound/SecretStart',
  EffectFly: 'sound/EffectFly',
  SecretStart: 'sound/SecretStart',
  SecretShow: 'sound/SecretShow',
  SecretSelect: 'sound/SecretSelect',
  RouletteScore: 'sound/RouletteScore',
  RouletteBig: 'sound/RouletteBig',
  RouletteTurn: 'sound/RouletteTurn',
  RouletteSmall: 'sound/RouletteSmall',
  CrazyShoot: 'sound/CrazyShoot',
  LaserStart: 'sound/LaserStart',
  LaserShoot: 'sound/LaserShoot',
  Thunder: 'sound/Lightning',
  Bomb: 'sound/Bomb',
  Puffer2: 'sound/Puffer2',
  Puffer3: 'sound/Puffer3',
};

/**
 * Whole paths that differ by more than their folder's prefix.
 */
const OTHERS: Readonly<Record<string, string>> = {
  'texture/FishingBrannMainUI/30102_treasure_bar_2': 'texture/QuillvaneMainUI/pic_bar_2',
  'texture/FishingBrannMainUI/30102_treasure_bar_increase_light': 'texture/QuillvaneMainUI/pic_bar_light',
  'animation/treasure/treasureOpen': 'animation/treasure/treasureAni',
  'prefab/bonus/SecretPackUnCustom': 'prefab/bonus/Secret/SecretPackUnCustom',
  'prefab/bonus/SecretPack': 'prefab/bonus/Secret/SecretPack',
  'prefab/bonus/RouleteBonus': 'prefab/bonus/Roulete/RouleteBonus',
  'prefab/bonus/Lighting/Bullet_Light': 'prefab/bonus/Lighting/LightBullet',
};

/** The names by which this game's views ask for what it shares with its sister. */
export function brannockNames(rows: readonly Row[]): Row[] {
  // A row at texture/QuillvaneButton/x gets the name texture/FishingBrannButton/x. Rows outside
  // the four folders add nothing.
  const pictures = rows.flatMap(({ path }) =>
    FOLDERS.flatMap(([own, shared]) => (path.startsWith(shared) ? [[path.replace(shared, own), path]] : [])),
  );
  const sounds = Object.entries(SOUNDS).map(([name, shared]) => [`audio/BN${name}`, `audio/${shared}`]);
  // The exceptions are spread last, so they win over a derived name that is the same.
  return also(rows, { ...Object.fromEntries([...pictures, ...sounds]), ...OTHERS });
}
