/*
 * Derives the art table of 38002 from that of 14003 as the module loads. Some rows are dropped,
 * those of common fish and cannons get other ranges, and the rest pass unchanged. The backpack and
 * the game's own rows are then added. Unlike 38001, it replaces no path of a row that it takes
 * over.
 */
import type { ArtRow } from '../../hosted/kit/art';
import { QUILLVANE_ART, type ArtKey, type ArtTable } from './art';
import { BACKPACK_ART } from './art-backpack';

/**
 * One prefab holds the burst, the flying ball and the sign of another player's pick; the rows tell
 * them apart by "part".
 */
const EVENT = 'prefab/bonus/RedEnvelopeEvent';

/** What game 38002 has besides the art of 14003, at the same paths. */
// prettier-ignore
const OWN = {
  courtSea: { kind: 'picture', path: 'texture/bg/Wendlow_bg_mainRoom_1', size: [1920, 1080], means: 'the background' },
  bossSea: { kind: 'picture', path: 'texture/bg/Wendlow_bg_bossRoom_1', size: [1920, 1080], means: 'the same while the boss is there' },
  envelopeFish: { kind: 'prefab', path: 'prefab/fish/FishRedEnvelope', means: 'clips "Fish_RedEnvelope_swim" and "Fish_RedEnvelope_hurt"' },
  threeFish: { kind: 'prefab', path: 'prefab/fish/FishBigThree', means: 'a light with slots; the game puts a fish into each node "fish"' },
  fourFish: { kind: 'prefab', path: 'prefab/fish/FishBigFour', means: 'the same with four' },
  wheelFish: { kind: 'prefab', path: 'prefab/fish/FishWheel', means: 'the same with one' },
  bossFish: { kind: 'prefab', path: 'prefab/fish/FishBoss', means: 'clips "Fish_Boss_swim" and "Fish_Boss_hurt"; a child "MagicLight" stays upright' },
  winWheel: { kind: 'prefab', path: 'prefab/bonus/FishWheel_anyGame', means: 'clips "Fish_Wheel_winx2" to "Fish_Wheel_winx5" of 4.2 seconds' },
  strike: { kind: 'prefab', path: 'prefab/explosion/Weapon_ExpLV#', numbers: [1, 3], means: 'where the upper cannons strike; a clip for each seat, "Weapon_ExpLV1_p1" and so on' },
  waveMusic2: { kind: 'sound', path: 'audio/BGM_Coming_02', means: 'another music of a wave of fish' },
  waveMusic3: { kind: 'sound', path: 'audio/BGM_Coming_03', means: 'and another one' },
  envelopeBurst: { kind: 'prefab', path: EVENT, part: 'redEnvelopeExplode', means: 'clip "RedEnvelope_Explode"' },
  envelopeBall: { kind: 'prefab', path: EVENT, part: 'redEnvelopeFlyBall', means: 'flies from there to the cannon; clip "RedEnvelope_FlyBall"' },
  envelopePeer: { kind: 'prefab', path: EVENT, part: 'redEnvelopePlaying', means: 'another player picks; clip "RedEnvelope_Playing"' },
} as const satisfies Readonly<Record<string, ArtRow>>;

export type WendlowKey = keyof typeof OWN;

/**
 * Rows of 14003 that this table leaves out. A few have a counterpart under another key, as
 * "courtSea" for "sea"; others, such as "laser", are simply absent, so a lookup must allow for
 * that. A row added to 14003 passes into this table unless its key is listed here.
 */
const ELSEWHERE: readonly ArtKey[] = [
  'sea',
  ...(['fish24', 'fish25', 'fish26', 'fishBonus', 'fishPuffer', 'moneyCircle', 'puffer2', 'puffer3'] as const),
  ...(['secretPack', 'secretPeer', 'roulette', 'freeRing', 'freeLabel', 'crazyShoot'] as const),
  ...(['laser', 'laserStart', 'laserShoot', 'lightBall', 'lightColumn', 'lightPoint', 'lightning'] as const),
  ...(['bomb', 'blast', 'barFill', 'barLight', 'treasureOpen'] as const),
];
const FISH: readonly ArtKey[] = ['fishSwim', 'fishHurt'];
const WEAPONS: readonly ArtKey[] = ['cannonBase', 'cannonBarrel', 'cannonCap', 'bullet', 'net'];

const shared = (Object.entries(QUILLVANE_ART) as [ArtKey, ArtRow][])
  .filter(([key]) => !ELSEWHERE.includes(key))
  .map(([key, row]): [ArtKey, ArtRow] => {
    // Fish 18 to 23 of 14003 are left out of the range. The row is copied, because 14003 and 38001
    // use the same object and must keep 1 to 23.
    if (FISH.includes(key)) return [key, { ...row, numbers: [1, 17] }];
    // Eight pictures instead of six, as many as the cannon levels 1 to 8 of this game.
    // "cannonFire" is not among these keys: it is one picture for all cannons and has no range.
    return [key, WEAPONS.includes(key) ? { ...row, numbers: [1, 8] } : row];
  });

export const WENDLOW_ART: ArtTable = { ...Object.fromEntries(shared), ...BACKPACK_ART, ...OWN };
