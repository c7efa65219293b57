/*
 * Makes variants of the package of game 21008, each as a function from files to a new map that
 * leaves the given one untouched. Two rename what the bundles call things, and one of these also
 * strips details from lists and records. The others change how the package is laid out: one moves
 * records out of their packs, one gives the world other paths.
 */
import { CORVO_ASSETS, CORVO_CLIPS, CORVO_CONTRACT, CORVO_LOBBY, CORVO_SKELETONS } from '../../v2/src/mirror-corvo/art';
import type { MirrorCorvoWorldContract } from '../../v2/src/mirror-corvo/world/contract';
import { expandId } from '../../v2/src/packages/ids';
import { renameBundles, type Kept } from './bundles';
import type { Disguise } from './package-files';

/** What packages of game 21008 call so. */
const NAMES: readonly Kept[] = [
  ...`BetRangeTxt DeathFx EnterBtn HitTheBossFx Laser Lion_Bomb Lobby LockOptionImg MedalG Option OptionGroup Pressurize
  Pressurize_1 Pressurize_2 Target0 Target1 Trial01 all animation auto base_img_005 bear_Bomb bear_blowout bgm big_blowout
  blackhole body boss boss102 boss103 boss104l boss105l boss_a boss_b builtin-3d-particle close coin coin_config_c
  coin_spray configplanc credit disable dragon eff_field_boss effect effects elc_anim_lig extra_bet_1 extra_bet_2
  extra_bet_3 fireA fireB fishing glow10 hall_all hand idle image info_text_001 joint_head10 language lobby lock materials
  medal message_203 message_B normal open particle play play_b player_info prefab press rule rule_001 rule_002 run running
  scene shark small_blowout sound spine star_01 symbol_config_c target`.split(/\s+/),
  'Laser ball',
  'game hell',
  /^(?:El|Laser|Type05)_(?:open|wait|close)$/,
  /^Type0\d_(?:idle|fire)$/,
  /^bullet(?:_(?:best|hit|0\d))?(?:_\d)?$/,
  /^(?:type|coin_0|medal|hall_0\d|hall_btn|hall_img|gun_btn|gun_img|base_text|scenes_img)_?\w+$/,
  /^(?:(?:shark|dragon)_)?level_00\d$/,
  /^(?:x\d+|symbol\d+)(?:_(?:open|running|close))?$/,
  /^symbol\d+(?:@\w+|_gray)$/,
];

/**
 * A name found in the bundles moves 13 letters on unless it is kept: angler becomes natyre, while
 * bullet_07_1 fits a pattern above and stays.
 */
export const renamed21008: Disguise = (files) => renameBundles(files, NAMES);

/** A figure that lacks a clip plays its first one. Some are called like a part of a figure's path. */
const CLIPS = new Set<Kept>(Object.values(CORVO_CLIPS).flat());
/**
 * Splitting the JSON at quotes and slashes gives each part of each path. The punctuation left
 * between them equals no name.
 */
const PLACES: readonly Kept[] = JSON.stringify(CORVO_SKELETONS).split(/["/]/);
/**
 * A clip's name is dropped from the kept ones unless a skeleton's path needs it as well. Patterns
 * stay, because the set compares them by identity and holds only words.
 */
const NEEDED = NAMES.filter((name) => PLACES.includes(name) || !CLIPS.has(name));

type List = readonly unknown[];

/**
 * Clips have other names, files tell no version, masks end with their last field, packs name what they hold by its id, and fonts
 * no size.
 */
export const bare21008: Disguise = (files) =>
  new Map(
    Array.from(renameBundles(files, NEEDED), ([path, bytes]) => {
      // The lobby's scene is renamed like the rest but keeps its full records.
      const isLobby = path.startsWith(CORVO_ASSETS + CORVO_LOBBY.scene);
      if (!path.startsWith(CORVO_ASSETS) || !path.endsWith('.json') || isLobby) return [path, bytes];
      const document: unknown = JSON.parse(new TextDecoder().decode(bytes));
      // Import files are arrays, configs are objects.
      const other = Array.isArray(document) ? bareImport(document) : bareConfig(document as Config);
      return [path, new TextEncoder().encode(JSON.stringify(other))];
    }),
  );

interface Config {
  readonly uuids: readonly string[];
  readonly packs: Readonly<Record<string, readonly number[]>>;
}

const bareConfig = ({ uuids, packs, ...config }: Config) => {
  // Packs tell places in uuids; here the ids themselves take their stead. With uuids a, b, c, a
  // pack of [0, 2] becomes [a, c].
  const named = Object.entries(packs).map(([pack, assets]) => [pack, assets.map((asset) => uuids[asset])]);
  return { ...config, uuids, packs: Object.fromEntries(named) };
};

function bareImport([, ids, names, classes, masks, ...records]: List): List {
  // The comma goes along with the field, so the text stays valid JSON. A field that stands last
  // has none and is kept.
  const text = JSON.stringify(records).replace(/"(?:fontSize|commonHeight)":\d+,/g, '');
  // A mask [2, 0, 1, 5] becomes [2, 0, 1]. Renaming has to come before this, as it finds the
  // fields of a record only while its mask is one longer.
  return [0, ids, names, classes, (masks as List[]).map((mask) => mask.slice(0, -1)), ...JSON.parse(text)];
}

/** What only other records name: the letters of fonts. */
const isUnlisted = (path: string, type: string) => type === 'cc.SpriteFrame' && path.endsWith('/letters');

/** Such records lie in files of their own, and no list tells of them. */
export const unlisted21008: Disguise = (files) => {
  // Changes go into the copy, while the loops read the untouched files.
  const made = new Map(files);
  for (const [path, bytes] of files) {
    const [, home] = /^(.*\/)config\.\w+\.json$/.exec(path) ?? [];
    if (!home) continue;
    const config = JSON.parse(new TextDecoder().decode(bytes));
    const { uuids, packs, paths, types } = config;
    for (const [pack, members] of Object.entries<number[]>(packs)) {
      // Each pack needs an import file with its id in the path; without one this throws.
      const [, packed] = [...files].find(([name]) => name.startsWith(`${home}import/`) && name.includes(pack))!;
      const [version, ids, names, classes, masks, records] = JSON.parse(new TextDecoder().decode(packed));
      for (const [i, member] of members.entries()) {
        const [name, type] = paths[member] ?? [];
        if (!name || !isUnlisted(name, types[type])) continue;
        const id = expandId(uuids[member]);
        // The pack's shared head, followed by this member's own part, makes a whole file. Members
        // and records stand in the same order, so one index serves both.
        const own = [version, ids, names, classes, masks, ...records[i]];
        made.set(`${home}import/${id.slice(0, 2)}/${id}.json`, encode(own));
        // The file above has the true id, but the list now tells another: 3c4d1a2b… becomes
        // ffff1a2b…. Only records that name the true id still lead to it.
        uuids[member] = id.replace(/^\w{4}/, 'ffff');
      }
    }
    // Written once all packs are done, since they change uuids in place.
    made.set(path, encode(config));
  }
  return made;
};

/** Every package has paths of its own, which take times of their own. Some say nothing of how their swimmers turn. */
export const otherWorld21008: Disguise = (files) => {
  const world = JSON.parse(new TextDecoder().decode(files.get(CORVO_CONTRACT))) as MirrorCorvoWorldContract;
  // Path 7 becomes 507, and a point at 2 comes at 3. Paths 0, 5, 10 and so on lose their axes.
  const paths = world.paths.map(({ id, points, axes }, i) => ({
    id: id + 500,
    points: points.map((point) => ({ ...point, elapsed: point.elapsed * 1.5 })),
    ...(i % 5 > 0 && { axes }),
  }));
  return new Map(files).set(CORVO_CONTRACT, encode({ ...world, paths }));
};

const encode = (value: unknown) => new TextEncoder().encode(JSON.stringify(value));
