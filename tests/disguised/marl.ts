/*
 * Rewrites a package of the family so that only what clients may rely on stays the same: known
 * ids, listed names, and the paths of tables, sounds and certain atlases. disguiseMarl reads the
 * settings, sends the packs' records through disguised, which walks them recursively, and writes
 * new packs, settings, world and raw files into a fresh map. Ids and words are derived from the
 * old ones alone, so places that named the same thing still agree afterwards. The order of the
 * ids' list must not change, because packs, scenes and links refer to assets by their place in it.
 */
import * as autoFish from '../../v2/src/mirror-marl/art/auto-fish';
import * as coins from '../../v2/src/mirror-marl/art/coins';
import * as festival from '../../v2/src/mirror-marl/art/festival';
import * as fish from '../../v2/src/mirror-marl/art/fish';
import * as hall from '../../v2/src/mirror-marl/art/hall';
import * as laser from '../../v2/src/mirror-marl/art/laser';
import * as luckyCoin from '../../v2/src/mirror-marl/art/lucky-coin';
import * as modes from '../../v2/src/mirror-marl/art/modes';
import * as pearls from '../../v2/src/mirror-marl/art/pearls';
import * as seats from '../../v2/src/mirror-marl/art/seats';
import * as weapons from '../../v2/src/mirror-marl/art/weapons';
import * as wheels from '../../v2/src/mirror-marl/art/wheels';
import { parseMarlSettings } from '../../v2/native-client/marl/package/settings';
import { compressId, expandId, grouped } from '../../v2/src/packages/ids';
import { hashOf } from '../../v2/src/packages/write/hash';
import type { MirrorMarlWorldCatalog } from '../../v2/src/mirror-marl/world/contract';
import { isRecord, type Fields } from '../../v2/src/primitives';
import { disguisedWord } from './bundles';
import type { Disguise, PackageFiles } from './package-files';

/**
 * Splits at commas, not at spaces, so that "New Node" remains one name; trimming removes the line
 * breaks.
 */
const names = (text: string): ReadonlySet<string> => new Set(text.split(',').map((name) => name.trim()));

/** Nodes that every package of the family calls so. */
const NODES = names(`
  AutoFishing, bg, fishView, fishView2, fishList, view, title, tishi_di, huntedView, buttonPanel, selectButton,
  resetButton, tips, content, closeBtn, lastSelectBtn, allSelect, reSelect, startFish, changeConfigBtn, cancelAutoBtn,
  NormalBattery, BatterySprite, textChips, chipsBg, operateBg, effectSprite, SplitBulletAmount, Amount,
  BatteryNode, textMoneys, textUserName, name, nameBgUp, goldicon1, anim, particle, textUseCoin, level, playerStatus,
  LockBtnNode, unlockBtnNode, AutoBtnNode, AutoCloseNode, ReduceChipsButton, AddChipsButton, LockLineNode,
  RoomSideLayer, PublicLayer, commonPopup, New RichText, bgMenuMask, bgMenu, menuBtn, buttonNode,
  exitBtnNode, helpBtnNode, setBtnNode, reportBtnNode, ChangeSceneNode, Bubble02_1, Bubble02_2, iceNode, IceDing, iceBG,
  sk, Bullet, FishBigThreeNode, FishBigFourNode, weaponEffect, linkAni, linkPot, weaponGetNode, SpecialArmsIcon,
  weapon1, weapon2, weapon3, icon, barBg, bar, coinAnim, light, LaserBtnNode, energyBar, LaserTips, LaserShootWord,
  laserIntroNode, lightNode, laserName_light, laserName_light_1, FishDeadTipNode, Bg, tipParticle, tipLabel,
  Enchant1, Enchant2, StorageEnergyGun, Title, Rate, Toggle, checkmark, profitAddProgress, New Node, New Sprite,
  New ProgressBar, loading_guang, word02_profitAdd, val, time, turnTable, rotate, lightArea, pointer, go, title_di, result,
  Canvas, HallLayer, roomSlidePanel, skin_hall_bg_h, skin_name, label, skin_percentage, skin_user_money`);
/**
 * Exactly one digit is allowed at the end: roomItem2 is kept, roomItem12 is not.
 */
const NUMBERED_NODES = /^(?:WaitPos|roomItem|skin_room_(?:item|default_item|rate_bg|rate_?|select_rate_bg))\d$/;

/** Pictures that are found by name, in an atlas or anywhere. */
const FRAMES = names(`
  autofishing_word, autofishing_word02, autofishing_title, yx_btn_ddjr, waiting, waiteJoin, wait_room, full1,
  full-screen-frozen, qpbd_room, yx_btn_a01, yx_btn_a02, yx_btn_a03, yx_btn_a04, homeBtn, helpButton, setBtn, reportButton,
  weapon_dcb, weapon_lhzd, weapon_shandian, title_rotateTable, word_rotateTable, word01_profitAdd, word02_profitAdd,
  0.1bei, 1bei, 10bei, crazy_baseHall_crazyRoom`);
/**
 * Keeps "12", "fish_12" and "fish10_07", but not "fish10_7", which has one digit too few.
 */
const NUMBERED_FRAMES = /^(?:(?:fish_)?\d+|autofishing_botton\d+(?:_press)?|fish10_\d\d)$/;

/** Clips that are found by name. */
const CLIPS =
  /^(?:fish(?:Weapon|Hit|Die)?\d+|fishTanabata(?:Dead)?|fishLove\w+|fish_wild\w+|wildUpgradeAni|bullet\w+|coinAni\w*|wave|laserEffectAni|luckLight)$/;

/** Words of the automatic fishing begin with a name of the game's own: how they end tells what they say. */
const OWN_WORD = /(?:\d\d|zidongbuyu)$/;

/** Clips that a game may lack. */
const RARE_CLIP =
  /^(?:bullet|coinAni|wave|laserEffectAni|fishTanabata|fishLove|fishWeapon|fish_wild|wildUpgradeAni|fishHit|luckLight)/;
/**
 * Tests the name as the package wrote it, so it must run before the record is renamed. The
 * patterns are beginnings: fishHit3 may be lacking, while fish3 and fishDie3 may not.
 */
const isRare = (type: unknown, name: unknown) => type === 'cc.AnimationClip' && RARE_CLIP.test(String(name));
/** Assets that a game may lack: the line to a locked fish, and one game's panel of automatic fishing. */
const isLacking = (game: string, id: string) =>
  id === seats.LOCK_LINE_PREFAB || (game === '5004' && id === autoFish.AUTO_FISH_PREFAB);
/** Their pictures are switched off until a script plays them. */
const SWITCHED_OFF = new Set(
  [
    ...Object.values(weapons.WEAPON_TRACKS),
    ...Object.values(weapons.CATCH_ALL_5009),
    ...Object.values(coins.COIN_BURSTS),
  ].map((track) => track?.prefab),
);
/** Files that a game may lack, by their paths in the build: what sprays from purses. */
const RARE_FILE = /^PublicRes\/Particle\//;

/** What a field that isn't there says. */
const USUAL: Readonly<Record<string, Fields>> = {
  'cc.Node': {
    _active: true,
    _position: { x: 0, y: 0 },
    _contentSize: { width: 0, height: 0 },
    _anchorPoint: { x: 0.5, y: 0.5 },
    _scaleX: 1,
    _scaleY: 1,
    _rotationX: 0,
    _rotationY: 0,
    _opacity: 255,
  },
  'cc.Sprite': { _spriteFrame: null, _type: 0, _isTrimmedMode: true },
  'cc.Animation': { playOnLoad: true },
  'sp.Skeleton': { loop: true },
  'cc.ParticleSystem': { playOnLoad: true, _srcBlendFactor: 770, _dstBlendFactor: 771, _emitterMode: 0 },
};
/** Only nodes, clips and scenes are known by what they call themselves. */
const NAMED = ['cc.Node', 'cc.AnimationClip', 'cc.SceneAsset', 'cc.Scene'];

/** Ids can't be guessed: clients know them from the games themselves. */
function idsIn(value: unknown): string[] {
  // A string counts as an id if expanding changes it, so ordinary words and ids already in their
  // long form are passed over.
  if (typeof value === 'string') return expandId(value) === value ? [] : [expandId(value)];
  return typeof value === 'object' && value !== null ? Object.values(value).flatMap(idsIn) : [];
}
const TABLES = [autoFish, coins, festival, fish, hall, laser, luckyCoin, modes, pearls, seats, weapons, wheels];
/**
 * Functions aren't searched by idsIn, so the prefabs that deathPrefabs returns are added by
 * calling it.
 */
const KNOWN_IDS = new Set(idsIn([...TABLES, fish.deathPrefabs(5001), fish.deathPrefabs(5009)]));
/**
 * Expanding first makes both spellings of an id lead to the same result. An unknown id is replaced
 * by a hash of itself, so links, settings and file names that are made separately still meet.
 */
const idOf = (id: string) => (KNOWN_IDS.has(expandId(id)) ? expandId(id) : grouped(hashOf(`other ${expandId(id)}`)));

const nodeName = (name: string) =>
  NODES.has(name) || NUMBERED_NODES.test(name) ? name : disguisedWord(name, [/^ca_s/]);
/**
 * Serves both the keys of atlases and the names inside single frames, which therefore change
 * alike.
 */
const frameName = (name: string) => {
  if (FRAMES.has(name) || NUMBERED_FRAMES.test(name)) return name;
  return disguisedWord(name, [OWN_WORD]);
};
const clipName = (name: string) => (CLIPS.test(name) ? name : disguisedWord(name));

/** What components call the animations that armatures play. */
const isNameField = (field: string) => /^(?:name|parent|path|_animationName)$/.test(field);

/** A skeleton's bones and slots, and the pictures that are called like them. */
const BONES = new Set(['pan00', 'pan01', 'number', 'fnt_bone']);
/**
 * Collects the names of bones and slots, then replaces them wherever they stand as a whole string,
 * so that the references within the skeleton and its atlas still match. Other words, such as an
 * animation's name that no bone or slot shares, stay.
 */
function renamedSkeleton(record: Fields): Fields {
  const { bones, slots } = record._skeletonJson as { bones: readonly Fields[]; slots: readonly Fields[] };
  const own = new Set([...bones, ...slots].map(({ name }) => String(name)).filter((name) => !BONES.has(name)));
  const word = (text: string) => (own.has(text) ? disguisedWord(text) : text);
  const visit = (value: unknown): unknown => {
    if (typeof value === 'string') return word(value);
    if (Array.isArray(value)) return value.map(visit);
    if (!isRecord(value)) return value;
    // Keys are renamed as well as values, since a name may stand on either side.
    return Object.fromEntries(Object.entries(value).map(([key, each]) => [word(key), visit(each)]));
  };
  // A line changes only if all of it is such a name, so lines that hold measures are left alone.
  const atlas = String(record._atlasText).split('\n').map(word).join('\n');
  return { ...record, _skeletonJson: visit(record._skeletonJson), _atlasText: atlas };
}

/** Packages hold armatures and their atlases as texts. */
function renamedText(text: string): string {
  // The reviver sees each value with its field. In {"name": "a", "type": "b"} only "a" is
  // replaced; strings in lists have a number for a field and stay.
  return JSON.stringify(JSON.parse(text), (field, value: unknown) =>
    typeof value === 'string' && isNameField(field) ? disguisedWord(value) : value,
  );
}

/** A pack's record, or the list that a scene or prefab is. */
function disguised(value: unknown, link: (id: string) => unknown, field = ''): unknown {
  // The field decides what happens to a string. Strings in lists arrive without one, as the list's
  // step doesn't pass it on, and are returned unchanged.
  if (typeof value === 'string') {
    if (field === '_dragonBonesJson' || field === '_atlasJson') return renamedText(value);
    // The same word function renames the animations inside the armature's text, so the component
    // still finds its own.
    return field === '_animationName' ? disguisedWord(value) : value;
  }
  if (Array.isArray(value)) return value.map((each) => disguised(each, link));
  if (!isRecord(value)) return value;
  // A link is replaced as a whole, before its type is looked at; the answer may be a number or an
  // id.
  if (typeof value.__uuid__ === 'string') return { __uuid__: link(value.__uuid__) };
  const type = String(value.__type__);
  if (type === 'sp.SkeletonData') return withoutName(disguisedFields(renamedSkeleton(value), link));
  // Handled apart because a frame keeps its texture as a plain string, which the general walk
  // would not recognise as a link.
  if (type === 'cc.SpriteFrame') return disguisedFrame(value);
  const fields = disguisedFields(value, link);
  // Must come before the names are removed below, as the table is recognised by its name.
  if (fields._name === 'fish_config') fields.json = (fields.json as Fields[]).map(withoutSwimEffect);
  for (const [name, usual] of Object.entries(USUAL[type] ?? {})) {
    // Drops a field only if its text is exactly the usual one: _opacity 255 goes and 254 stays,
    // and a position with a further field stays too.
    if (JSON.stringify(fields[name]) === JSON.stringify(usual)) delete fields[name];
  }
  if (type === 'cc.Node') fields._name = nodeName(String(fields._name));
  else if (type === 'cc.AnimationClip') fields._name = clipName(String(fields._name));
  else if (!NAMED.includes(type)) return withoutName(fields);
  return fields;
}

const disguisedFields = (value: Fields, link: (id: string) => unknown): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(value).map(([key, each]) => {
      if (key === '_spriteFrames') return [key, renamedKeys(each as Fields, frameName, link)];
      // A clip's paths lead through nodes, so each step is renamed just as the nodes are:
      // "view/abc" keeps "view" and changes "abc" alone.
      if (key === 'paths')
        return [key, renamedKeys(each as Fields, (path) => path.split('/').map(nodeName).join('/'), link)];
      return [key, disguised(each, link, key)];
    }),
  );

/**
 * Changes the keys and still walks the values, because links may lie within them.
 */
const renamedKeys = (value: Fields, rename: (key: string) => string, link: (id: string) => unknown) =>
  Object.fromEntries(Object.entries(value).map(([key, each]) => [rename(key), disguised(each, link)]));

/** As a spreadsheet writes an empty cell: the fish's own clip is meant. */
const withoutSwimEffect = (row: Fields): Fields => {
  // Only a row whose SwimEffect equals its Type is changed, and it is copied; an effect that
  // differs carries information and must stay.
  const fish = row.Fish as Fields;
  return fish.SwimEffect === row.Type ? { ...row, Fish: { ...fish, SwimEffect: '' } } : row;
};

const withoutName = ({ _name, ...fields }: Fields): Fields => fields;

function disguisedFrame({ content, ...frame }: Fields): Fields {
  const { name, texture, ...rest } = content as Fields;
  // The texture is written as an id, never as a place in the list, unlike the links made by link.
  return { ...frame, content: { ...rest, name: frameName(String(name)), texture: compressId(idOf(String(texture))) } };
}

/** Every game has seats and ways of its own. */
const otherWorld = (world: MirrorMarlWorldCatalog): MirrorMarlWorldCatalog => ({
  ...world,
  cannon: { ...world.cannon, seats: world.cannon.seats.map(({ x, y }) => ({ x: x < 640 ? x + 20 : x - 20, y })) },
  pathCatalogHash: hashOf('paths').repeat(2),
  sourceSha256: hashOf('world').repeat(2),
  paths: world.paths.toReversed(),
});

/**
 * Adds _enabled: false to sprites and leaves the other records of the prefab as they are.
 */
const switchedOff = (record: Fields): Fields =>
  record.__type__ === 'cc.Sprite' ? { ...record, _enabled: false } : record;

const read = (bytes: Uint8Array) => new TextDecoder().decode(bytes);
/**
 * Text is written as it is; without that test the settings script would end up in quotation marks.
 */
const write = (value: unknown) => new TextEncoder().encode(typeof value === 'string' ? value : JSON.stringify(value));
/** Files' names may tell their version. */
const fileOf = (folder: string, id: string, extension: string) =>
  `res/${folder}/${id.slice(0, 2)}/${id}.${hashOf(id).slice(0, 5)}.${extension}`;

/**
 * Nothing is carried over by itself: a file gets into the result only if a step below writes it.
 * The map that is passed in isn't changed.
 */
export const disguiseMarl: Disguise = (files) => {
  const made: PackageFiles = new Map();
  const settingsPath = [...files.keys()].find((path) => path.endsWith('src/settings.js'))!;
  const home = settingsPath.slice(0, -'src/settings.js'.length);
  // The home ends in a slash, so its last part is empty and the game is the one before: "a/5004/"
  // splits into "a", "5004" and "", and at(-2) gives "5004".
  const game = home.split('/').at(-2)!;
  const { uuids, assetTypes, rawAssets, packedAssets, scenes } = parseMarlSettings(read(files.get(settingsPath)!));
  // Keyed by the expanded id, so that a link finds its place however it is spelled.
  const places = new Map(uuids.map((id, place) => [expandId(String(id)), place]));
  /** Links name an asset by its id, or by its place in the list of ids. */
  const link = (id: string) => {
    // An id that is not in the list has no place; the remainder is then not 0, and it is written
    // as an id.
    const place = places.get(expandId(id))!;
    // Mixes both ways of linking, so that a client has to read both: place 6 is written as 6,
    // place 7 as a compressed id.
    return place % 3 === 0 ? place : compressId(idOf(id));
  };

  // Lists each new pack with its members. One more name is added after the loop, with the members
  // of the first pack but no file behind it.
  const packs: Record<string, unknown> = {};
  for (const [pack, members] of Object.entries(packedAssets)) {
    const file = [...files.keys()].find((path) => path.includes(`/import/`) && path.includes(`/${pack}.`))!;
    const records = JSON.parse(read(files.get(file)!)) as Fields[];
    // Records and members run in parallel: ids[i] belongs to records[i]. The ids are compressed
    // here to be compared with those in the clients' tables.
    const ids = (members as number[]).map((place) => compressId(String(uuids[place])));
    const own = records.map((record, i) => {
      // A lacking asset becomes null instead of being cut out, or the records after it would slip
      // to the wrong members.
      if (isLacking(game, ids[i]!) || isRare(record.__type__, record._name)) return null;
      const made = disguised(record, link);
      // These ids belong to prefabs, whose records are lists, so the sprites can be switched off
      // one by one.
      return SWITCHED_OFF.has(ids[i]) ? (made as Fields[]).map(switchedOff) : made;
    });
    // Scenes lie in files of their own.
    for (const [i, record] of own.entries()) {
      // A scene is a list that begins with a cc.SceneAsset; single records and nulls fail the
      // first test and stay in the pack.
      if (!isRecord(Array.isArray(record) && record[0]) || (record as Fields[])[0]!.__type__ !== 'cc.SceneAsset')
        continue;
      made.set(home + fileOf('import', idOf(ids[i]!), 'json'), write(record));
      // The scene's position stays in the pack as null, for the same reason as with lacking
      // assets.
      own[i] = null;
    }
    const name = `0${hashOf(pack).slice(0, 8)}`;
    // The members can be taken over unchanged, as they are places in a list whose order is kept.
    packs[name] = members;
    made.set(home + fileOf('import', name, 'json'), write(own));
  }

  // One that nobody has kept.
  packs['0feedfeed'] = Object.values(packs)[0];

  // An entry that is dropped gives an empty list, which flatMap swallows; the others are wrapped
  // once more so that the pair itself survives.
  const assets = Object.entries(rawAssets.assets).flatMap(([place, entry]) => {
    const [path, type] = entry as [string, number];
    // Clips are found by their own names too.
    const isNeedless = RARE_FILE.test(path) || assetTypes[type] === 'cc.AnimationClip';
    // They are named by their places or by their ids.
    const name = Number(place) % 2 === 0 ? place : compressId(idOf(String(uuids[Number(place)])));
    return isNeedless ? [] : [[name, [pathOf(path, String(assetTypes[type])), type]]];
  });
  const settings = {
    uuids: uuids.map((id) => compressId(idOf(String(id)))),
    assetTypes,
    rawAssets: { assets: Object.fromEntries(assets) as Fields },
    packedAssets: packs,
    scenes: scenes.map((scene) => {
      const { url, uuid } = scene as { url: string; uuid: number };
      return { url: url.replace(/.*\//, 'db://assets/Own/'), uuid };
    }),
  };
  made.set(settingsPath, write(`window._CCSettings = ${JSON.stringify(settings)};\n`));

  const worldPath = `${home}world-contract.json`;
  // The world keeps its meaning but not its numbers: a seat at x 300 moves to 320, one at 980 to
  // 960, and the paths come in reverse order, so nothing may count on a path's position.
  made.set(worldPath, write(otherWorld(JSON.parse(read(files.get(worldPath)!)) as MirrorMarlWorldCatalog)));
  for (const [path, bytes] of files) {
    // A path that doesn't fit leaves id undefined and is skipped. The bytes of those that fit are
    // passed on untouched, under the new id.
    const [, id, extension] = /\/raw-assets\/..\/([\da-f-]+)\.(\w+)$/.exec(path) ?? [];
    // Rooms are silent without their sounds.
    if (id && extension !== 'mp3') made.set(home + fileOf('raw-assets', idOf(id), extension!), bytes);
  }
  return made;
};

/** Tables, sounds and the atlases that clients know have paths that all packages share. */
const pathOf = (path: string, type: string): string => {
  const isKnown =
    type === 'cc.JsonAsset' || type === 'cc.AudioClip' || /^Lang_zh\/Self\/(?!hall)[\w/]+\.plist$/.test(path);
  // Renames each part that is followed by a slash or a dot, so endings survive: in "a/b.prefab"
  // both "a" and "b" change. Lang_zh at the start is matched first and put back, so the language
  // can still be told.
  return isKnown
    ? path
    : path.replace(/^Lang_zh|[^/.]+(?=[/.])/g, (part) => (part === 'Lang_zh' ? part : disguisedWord(part)));
};
