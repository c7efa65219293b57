/*
 * Maps the names by which the room asks for its skeletons to where they lie in the package, and to
 * the clips that it plays of them. A place is an asset id, a path or a prefab. The keys of
 * `CORVO_SKELETONS` become a type, and that type checks the other tables: the clip table must have
 * an entry for every key, while the late list may name just some, in an order that counts. The
 * medals' clip names are partly made from the symbols in `source/symbols`, so a change there
 * changes them too.
 */
import { CORVO_BOSSES, CORVO_MEDAL_FISH } from '../source/symbols';
import { id, path, type CorvoAssetName } from './asset';

/**
 * The name is put into the path as it stands, so capitals and spaces count: "Laser ball" and
 * "bear_Bomb" must stay as they are written.
 */
const spine = (name: string) => path(`fishing/spine/${name}`);
/**
 * The same folder below `language/cn`, for art with words in it, such as medals, warnings and the
 * gauss banner.
 */
const worded = (name: string) => path(`language/cn/fishing/spine/${name}`);
/**
 * Gives an object instead of what `path` gives: "effect/DeathFx" becomes { prefab:
 * "fishing/prefab/effect/DeathFx" }. The `satisfies` check on the table lets both forms stand side
 * by side.
 */
const prefab = (name: string) => ({ prefab: `fishing/prefab/${name}` });

/** Every skeleton of the room, by the name that the room has for it. */
export const CORVO_SKELETONS = {
  fort: id('31o1OZyUpO4YpUmo1UifUO'),
  pressure: id('f23BdMbu9EZ6wM4CqJIdd+'),
  meter: id('2f0SHBZbNPeZh0dNfAWRbm'),
  credit: id('efOtQyy69Lv6gWqKHBFfRF'),
  menuSound: id('1837cf0f-f87c-46b5-8b1a-d84b9c95ec71'),
  menuEffects: id('4171de6a-893a-4e92-8ce4-eafd371dc4ef'),
  auto: spine('auto'),
  lock: spine('lock'),
  extra1: spine('extra_bet_1'),
  extra2: spine('extra_bet_2'),
  extra3: spine('extra_bet_3'),
  aim: spine('target'),
  bullet: spine('bullet'),
  bullet1: spine('bullet_best_1'),
  bullet2: spine('bullet_best_2'),
  bullet3: spine('bullet_best_3'),
  gaussBullet: spine('bullet_best_4'),
  net: spine('bullet_hit'),
  net1: spine('bullet_hit_1'),
  net2: spine('bullet_hit_2'),
  laser: spine('Laser'),
  coin: spine('coin'),
  coinSpray: spine('coin_spray'),
  wormhole: spine('blackhole'),
  transition: spine('eff_field_boss'),
  whaleCircle: spine('Laser ball'),
  evolutionShark: spine('shark'),
  evolutionDragon: spine('dragon'),
  evolutionMedal: spine('medal'),
  evolutionMultiple: spine('nb'),
  lightningPickup: spine('elc_anim_lig'),
  medalA: worded('medal_a'),
  medalB: worded('medal_b'),
  medalC: worded('medal_c'),
  medalD: worded('medal_d'),
  medalE: worded('medal_e'),
  warningA: worded('boss_a'),
  warningB: worded('boss_b'),
  gaussBanner: worded('message_B'),
  gaussFortChange: id('2ez4lm1N5KvKzGQ6LehrBC'),
  death: prefab('effect/DeathFx'),
  medalG: prefab('medal/MedalG'),
  lion: spine('Lion_Bomb'),
  bear: spine('bear_Bomb'),
} as const satisfies Readonly<Record<string, CorvoAssetName>>;

/**
 * Holds the exact keys because the table uses `satisfies`; were it annotated as a Record of
 * string, this would be plain string and a misspelt name would pass. A new skeleton doesn't
 * compile until `CORVO_CLIPS` has its clips, but nothing asks for it in `CORVO_LATE`.
 */
export type CorvoSkeletonName = keyof typeof CORVO_SKELETONS;

/** Those that a first shot can do without, in the order in which players may need them. */
export const CORVO_LATE: readonly CorvoSkeletonName[] = [
  ...(['net', 'net1', 'net2', 'coin', 'coinSpray'] as const),
  ...(['death', 'medalD', 'medalE', 'medalB', 'laser', 'transition', 'wormhole', 'warningB', 'warningA'] as const),
  ...([
    'lightningPickup',
    'gaussFortChange',
    'gaussBanner',
    'lion',
    'bear',
    'whaleCircle',
    'medalC',
    'medalA',
  ] as const),
  ...(['evolutionShark', 'evolutionDragon', 'evolutionMedal', 'evolutionMultiple'] as const),
];

/** Shows how to play. The room opens without it too. */
export const CORVO_GUIDE = 'language/cn/fishing/spine/rule';

/**
 * Gives three clips for each name, in one flat list in the order of play: "x2" and "x3" become
 * x2_open, x2_running, x2_close, x3_open, x3_running, x3_close.
 */
const stages = (...names: readonly string[]) =>
  names.flatMap((name) => [`${name}_open`, `${name}_running`, `${name}_close`]);
/**
 * One array shared by `auto`, `lock` and the three extra bets: a change for one of them needs a
 * list of its own.
 */
const SWITCH = ['close', 'running', 'press', 'disable'];
/**
 * Used as it is for the evolving shark and dragon. For the medal each level gets the kind before
 * it, which makes six clips, from shark_level_002 to dragon_level_004.
 */
const LEVELS = ['level_002', 'level_003', 'level_004'];

/** Lets the water of `transition` run off again. Only our own art has it: no other package may call a clip so. */
export const CORVO_EBB = 'tidewyn_ebb';

/** The clips that the room plays of each, by name. */
export const CORVO_CLIPS: Readonly<Record<CorvoSkeletonName | 'guide', readonly string[]>> = {
  fort: [
    ...[1, 2, 3, 4, 5].flatMap((type) => [`Type0${type}_idle`, `Type0${type}_fire`]),
    ...['open', 'wait', 'close'].map((stage) => `Type05_${stage}`),
  ],
  pressure: ['Pressurize', 'Pressurize_1', 'Pressurize_2'],
  meter: ['close', 'press', 'disable'],
  credit: ['normal', 'play'],
  menuSound: ['running', 'close', 'press'],
  menuEffects: ['running', 'close', 'press'],
  auto: SWITCH,
  lock: SWITCH,
  extra1: SWITCH,
  extra2: SWITCH,
  extra3: SWITCH,
  aim: ['Target0', 'Target1'],
  bullet: ['bullet_01', 'bullet_02', 'bullet_03', 'bullet_05'],
  bullet1: ['bullet_01', 'bullet_02', 'bullet_03'],
  bullet2: ['bullet_01', 'bullet_02', 'bullet_03'],
  bullet3: ['bullet_01', 'bullet_02', 'bullet_03'],
  gaussBullet: ['bullet_04'],
  net: ['type_1', 'type_2', 'type_3', 'type_4', 'type_5'],
  net1: ['play'],
  net2: ['play'],
  laser: ['Laser_open', 'Laser_wait', 'Laser_close'],
  coin: ['coin_01', 'coin_02'],
  coinSpray: ['run'],
  wormhole: ['play'],
  transition: ['play_b'],
  whaleCircle: ['El_open', 'El_wait', 'El_close'],
  evolutionShark: LEVELS,
  evolutionDragon: LEVELS,
  evolutionMedal: ['shark', 'dragon'].flatMap((kind) => LEVELS.map((level) => `${kind}_${level}`)),
  evolutionMultiple: stages('x2', 'x3', 'x4', 'x5', 'x8', 'x10'),
  lightningPickup: ['idle'],
  medalA: stages('symbol104', 'symbol105'),
  medalB: CORVO_MEDAL_FISH.map((symbol) => `symbol0${symbol}`),
  medalC: stages(...CORVO_BOSSES.map((symbol) => `symbol${symbol}`)),
  medalD: ['play'],
  medalE: ['symbol200', 'symbol201', 'symbol202'],
  warningA: ['boss104l', 'boss105l'],
  warningB: ['boss102', 'boss103'],
  gaussBanner: ['message_203'],
  gaussFortChange: ['idle'],
  death: ['small_blowout', 'big_blowout', 'bear_blowout'],
  medalG: ['open', 'running', 'close'],
  lion: ['animation'],
  bear: ['bear_Bomb'],
  guide: ['rule_001', 'rule_002', 'rule_003', 'rule_004'],
};
