/*
 * Checks that the games 5001, 5004, 5005 and 5009 find the art their rooms ask for, and that the
 * lobbies and the drawn fish keep their measures. FEATURES lists by game what is asked for, and
 * prepare() puts each list to an opened MarlVexaArt, where a rejected promise, a throw or a failed
 * expectation tells that something is absent. The content is made once before the tests, and the
 * tests of rooms and lobbies install their game before they open anything of it. The last tests
 * measure drawings of fish directly, without a room.
 */
import { beforeAll, expect, test } from 'vitest';
import { visibleBox } from '../../content/kit';
import { makeContent } from '../../content/main';
import { fishDrawer } from '../../content/marl/game/fish';
import { COMPASS, NEON } from '../../content/marl/looks';
import { Label, SceneNode } from '../../engine/index';
import { MarlVexaArt } from '../../v2/native-client/marl/art/MarlVexaArt';
import { MARL_GAMES } from '../../v2/native-client/marl/games';
import { prepareNativeMarlLobby } from '../../v2/native-client/marl/lobby/NativeMarlLobby';
import { prepareMarlNativeRoom } from '../../v2/native-client/marl/room';
import * as autoFish from '../../v2/src/mirror-marl/art/auto-fish';
import { DEATH_CLIP_TYPES } from '../../v2/src/mirror-marl/art/clips';
import * as coins from '../../v2/src/mirror-marl/art/coins';
import { FESTIVAL_BAR, FESTIVAL_CLOCKS, FESTIVAL_PROMPT_5004 } from '../../v2/src/mirror-marl/art/festival';
import * as fish from '../../v2/src/mirror-marl/art/fish';
import { CANNON_SKINS_5004, LASER_BUTTON, LASER_NODES, LASER_PROFIT } from '../../v2/src/mirror-marl/art/laser';
import { LUCKY_COIN, LUCKY_FISH } from '../../v2/src/mirror-marl/art/lucky-coin';
import { FREE_BULLETS, MODE_CONTROLS, PROFIT_ADD, WAGER_DIGITS } from '../../v2/src/mirror-marl/art/modes';
import { NOTICE_CLIP_5009, PEARL_ART, SETTLEMENT_ART, settlementIcon } from '../../v2/src/mirror-marl/art/pearls';
import * as seats from '../../v2/src/mirror-marl/art/seats';
import { SONGS, shotSound, SOUND_NAMES } from '../../v2/src/mirror-marl/art/sounds';
import { CATCH_ALL_5009, WEAPON_READY, WEAPON_TRACKS } from '../../v2/src/mirror-marl/art/weapons';
import {
  BACKDROP_5009,
  CLASSIC_WHEEL,
  classicResultClip,
  WHEEL_DIGITS,
  WHEEL_SKELETONS,
  WHEEL_SPRITES,
} from '../../v2/src/mirror-marl/art/wheels';
import { marlFish } from '../../v2/src/mirror-marl/fish';
import type { MarlSourceId } from '../../v2/src/mirror-marl/sources';
import { KEEL_TIERS } from '../../v2/src/primitives/tiers';
import type { HallRoom } from '../../v2/src/records/hall';
import { installGame } from '../installed-game';

/** The light around a fish is fainter. */
const BODY = 210;

// Ten minutes are allowed, because the content is made here, before the first test, and the tests
// share the result.
beforeAll(() => makeContent('marl/'), 600_000);

/**
 * Walks the tree from the top, a node before its children and the children in their order, so a
 * find() on the result gets the first match in that order.
 */
const labelsOf = (node: SceneNode): Label[] => [
  ...(node instanceof Label ? [node] : []),
  ...node.children.flatMap(labelsOf),
];

/**
 * The arguments of prepareSpriteTrack(). Where node or path is left out, undefined is passed on;
 * an empty path is a value of its own. The tracks of 5009 get an empty path before their own
 * fields are spread, so a path of their own wins.
 */
interface Track {
  readonly clip: string;
  readonly prefab: string;
  readonly node?: string;
  readonly path?: string;
}

/** What a feature asks its game's art for, by kind. */
interface Asked {
  /**
   * A kind that is left out counts as empty in prepare(), so a feature names just the kinds that
   * it uses.
   */
  readonly sprites?: readonly string[];
  readonly slices?: readonly string[];
  readonly digits?: readonly string[];
  readonly textures?: readonly string[];
  readonly clips?: readonly string[];
  /**
   * Clips that are asked for together with a node to move, unlike those in clips.
   */
  readonly moving?: readonly string[];
  readonly tracks?: readonly Track[];
  /** Skeletons with their animations and joints. Those of prefabs begin with "prefab ". */
  readonly skeletons?: Readonly<Record<string, readonly [animations: readonly string[], joints?: readonly string[]]>>;
  /** Frames by atlas. */
  readonly atlases?: Readonly<Record<string, readonly string[]>>;
  /**
   * Each entry is one path of node names, given whole to battleSource().
   */
  readonly scene?: readonly (readonly string[])[];
  readonly prefabs?: readonly (readonly [prefab: string, node: string])[];
  readonly sounds?: readonly string[];
}

/**
 * Fish with an id of 25 or less, as strings, since they serve as names of frames. The panels of
 * 5001, 5004 and 5009 share this list, though it is read from the fish of 5001.
 */
const ICONS = marlFish(5001).flatMap(({ id }) => (id <= 25 ? [String(id)] : []));
/**
 * Gathers the art of the panel for one game. The plate is asked for as a plain sprite in 5004 and
 * as a slice in the other games, so the spread at the end adds just one of the two keys.
 */
const panel = (game: autoFish.AutoFishGame): Asked => {
  const { title, icons, plate } = autoFish.AUTO_FISH_ART[game];
  // A button has its words by game; the names picked here have to be frames of the same atlas as
  // the titles.
  const words = autoFish.AUTO_FISH_BUTTONS.map(({ words: names }) => names[game]);
  return {
    prefabs: [[autoFish.AUTO_FISH_PREFAB, autoFish.AUTO_FISH_ROOT]],
    atlases: {
      [icons]: ICONS,
      [autoFish.AUTO_FISH_WORDS]: [title, autoFish.SELECT_TITLE, autoFish.RESULTS_TITLE, ...words],
    },
    ...(game === 5004 ? { sprites: [plate] } : { slices: [plate] }),
  };
};

/**
 * Shared by 5001 and 5009, so a change here changes what both rooms must have.
 */
const weapons: Asked = {
  tracks: Object.values(WEAPON_TRACKS),
  atlases: { [WEAPON_READY.atlas]: WEAPON_READY.words },
  prefabs: [[WEAPON_READY.prefab, WEAPON_READY.node]],
  sounds: [...Object.values(SOUND_NAMES.weapons), SOUND_NAMES.bombLands, SOUND_NAMES.frozen],
};

/**
 * The bar is the same in each game and only the clock differs. The lookup is asserted to succeed,
 * so call this just for games with an entry in FESTIVAL_CLOCKS.
 */
const festival = (game: MarlSourceId): Asked => ({
  slices: [FESTIVAL_BAR.background, FESTIVAL_BAR.fill],
  sprites: [FESTIVAL_CLOCKS[game]!],
});

/**
 * The word comes from the game's own atlas, whereas the two ice nodes have the same paths in each
 * game.
 */
const frozen = (game: MarlSourceId): Asked => {
  const { atlas, word } = fish.FROZEN_ART[game]!;
  return {
    atlases: { [atlas]: [word] },
    scene: [
      ['iceNode', 'IceDing'],
      ['iceNode', 'iceBG'],
    ],
  };
};

/**
 * The type demands an entry for each game, and GAMES is made from these keys, so they also decide
 * what the tests run for. Art that all the games need stays out of here: the test of the rooms
 * lists it itself.
 */
const FEATURES: Readonly<Record<MarlSourceId, readonly Asked[]>> = {
  5001: [weapons, panel(5001), frozen(5001), { tracks: [coins.COIN_BURSTS[5001]!] }],
  5004: [
    festival(5004),
    panel(5004),
    {
      sprites: [
        ...Object.values(FESTIVAL_PROMPT_5004),
        ...CANNON_SKINS_5004.flatMap(({ barrel, flash, plate }) => [barrel, flash, plate]),
        LASER_BUTTON.ready,
        LASER_PROFIT.ring,
        LASER_PROFIT.failure,
        autoFish.CHOSEN_PLATE_5004,
        autoFish.UNCHECKED_5004,
        autoFish.CHECKED_5004,
      ],
      slices: [LASER_BUTTON.tipGround],
      digits: [LASER_PROFIT.ownDigits, LASER_PROFIT.peerDigits, autoFish.MULTIPLE_DIGITS_5004],
      textures: [LASER_BUTTON.spark],
      moving: [LASER_BUTTON.readyClip, LASER_BUTTON.tipClip],
      prefabs: [[LASER_BUTTON.tipPrefab, LASER_BUTTON.tipNode]],
      scene: [
        [LASER_NODES.button, LASER_NODES.energy],
        [LASER_NODES.intro, 'laserIntroNode'],
        [LASER_NODES.intro, 'lightNode', 'laserName_light_1'],
        [LASER_NODES.word],
      ],
    },
  ],
  5005: [festival(5005), frozen(5005)],
  5009: [
    weapons,
    panel(5009),
    frozen(5009),
    {
      sprites: [
        ...Object.values(WHEEL_SPRITES),
        ...Object.values(SETTLEMENT_ART.stamps),
        ...Object.values(LUCKY_COIN.stamps),
        ...MODE_CONTROLS.map(({ word }) => word),
        SETTLEMENT_ART.iconGround,
        SETTLEMENT_ART.moneyGround,
        LUCKY_COIN.tipIcon,
        LUCKY_COIN.tipSeconds,
        FREE_BULLETS.badge,
        PROFIT_ADD.fill,
        fish.KING_RING_5009,
        fish.KING_WORD_5009,
        coins.PROFIT_LOGO_5009,
      ],
      digits: [
        seats.BALANCE_DIGITS_5009,
        seats.LEVEL_DIGITS_5009,
        coins.CRITICAL_5009.gold,
        coins.CRITICAL_5009.silver,
        CLASSIC_WHEEL.clockDigits,
        PEARL_ART.digits,
        SETTLEMENT_ART.digits,
        WAGER_DIGITS,
        FREE_BULLETS.counterDigits,
        FREE_BULLETS.amountDigits,
        PROFIT_ADD.digits,
        LUCKY_COIN.ownDigits,
        LUCKY_COIN.peerDigits,
        LUCKY_COIN.centreDigits,
        LUCKY_COIN.tipDigits,
      ],
      textures: [BACKDROP_5009, ...Object.values(WHEEL_DIGITS).map(({ texture }) => texture)],
      clips: [fish.AWARD_CLIP_5009, PROFIT_ADD.glowClip],
      moving: [NOTICE_CLIP_5009],
      tracks: [coins.COIN_BURSTS[5009]!, CATCH_ALL_5009.beam, CATCH_ALL_5009.flash].map((each) => ({
        path: '',
        ...each,
      })),
      skeletons: {
        ...Object.fromEntries(
          Object.values(WHEEL_SKELETONS).map(({ id, animations, bones }) => [id, [animations, bones] as const]),
        ),
        ...Object.fromEntries(
          Object.values(fish.FISH_SKELETONS_5009).map(({ prefab, animation }) => [`prefab ${prefab}`, [[animation]]]),
        ),
        [`prefab ${fish.BOMB_BLAST_5009}`]: [['animation']],
        [fish.FROZEN_ART[5009]!.skeleton!]: [['idle']],
        [coins.CRITICAL_5009.skeleton]: [['animation'], ['number']],
        [CLASSIC_WHEEL.result]: [CLASSIC_WHEEL.multiples.map(classicResultClip)],
        [PEARL_ART.gold]: [['idle'], [PEARL_ART.amountPoint]],
        [PEARL_ART.blue]: [['idle'], [PEARL_ART.amountPoint]],
        [PEARL_ART.heart]: [PEARL_ART.heartClips],
        ...Object.fromEntries(
          [SETTLEMENT_ART.bomb, SETTLEMENT_ART.wheel, SETTLEMENT_ART.pearl, SETTLEMENT_ART.critical].map(
            ({ skeleton, animation }) => [skeleton, [[animation]]],
          ),
        ),
        [FREE_BULLETS.skeleton]: [FREE_BULLETS.animations, [FREE_BULLETS.amountPoint]],
        [LUCKY_COIN.medium]: [LUCKY_FISH[21]!.animations],
        [LUCKY_COIN.large]: [[22, 23, 24, 25].flatMap((type) => LUCKY_FISH[type]!.animations)],
        [LUCKY_COIN.coin]: [[LUCKY_COIN.coinAnimation]],
      },
      atlases: {
        [CLASSIC_WHEEL.atlas]: [CLASSIC_WHEEL.title, CLASSIC_WHEEL.tip],
        [PROFIT_ADD.atlas]: [PROFIT_ADD.word, LUCKY_COIN.tipTitle.frame],
        [SETTLEMENT_ART.fishIcons]: [10, 25, 27, 36, 45, 50, 106, 1001].map(settlementIcon),
      },
      scene: [
        [...seats.NOTICE_5009, 'New RichText'],
        ['iceNode', 'sk'],
        ...MODE_CONTROLS.flatMap(({ node }) => [
          [node, 'Title'],
          [node, 'Rate'],
          [node, 'Toggle', 'checkmark'],
        ]),
        [PROFIT_ADD.node, 'New ProgressBar', 'bar', 'loading_guang'],
        [PROFIT_ADD.node, 'New Sprite', 'time'],
        ...['rotate/lightArea', 'pointer/go', 'pointer/time', 'title_di/title'].map((each) => [
          CLASSIC_WHEEL.node,
          'content',
          ...each.split('/'),
        ]),
        [CLASSIC_WHEEL.node, 'result'],
      ],
      prefabs: [
        [PROFIT_ADD.peerPrefab, PROFIT_ADD.peerNode],
        [seats.CANNON_PREFAB, FREE_BULLETS.counter],
      ],
      sounds: [
        SOUND_NAMES.critical,
        ...SOUND_NAMES.wheel,
        ...SOUND_NAMES.classicWheel,
        ...SOUND_NAMES.pearl,
        ...SOUND_NAMES.luckyCoin,
      ],
    },
  ],
};

/**
 * Asks for everything in one list and fails when something is absent. For most kinds it is enough
 * that the request succeeds; skeletons, atlases that are loaded whole, and sounds are also
 * compared by name.
 */
async function prepare(art: MarlVexaArt, asked: Asked): Promise<void> {
  const { sprites = [], slices = [], digits = [], textures = [], clips = [], moving = [], tracks = [] } = asked;
  // These requests don't need one another, so they run together, and the first rejection fails the
  // test. A moving clip gets a new, empty node, because nothing is played here.
  await Promise.all([
    ...sprites.map((id) => art.prepareSprite(id)),
    ...slices.map((id) => art.prepareSlice(id)),
    ...digits.map((id) => art.prepareLabelAtlas(id)),
    ...textures.map((id) => art.sourceTexture(id)),
    ...clips.map((id) => art.originalClip(id)),
    ...moving.map((id) => art.originalTransformClip(id, new SceneNode())),
    ...tracks.map(({ clip, prefab, node, path: track }) => art.prepareSpriteTrack(clip, prefab, node, track)),
    ...(asked.prefabs ?? []).map(([id, node]) => art.prefabNode(id, node, true)),
  ]);
  // Skeletons go one by one, as each actor is looked into once it has loaded. Without joints the
  // list is empty and only the animations are compared.
  for (const [name, [animations, joints = []]] of Object.entries(asked.skeletons ?? {})) {
    // The prefix has seven characters with its space, so "prefab abc" gives the id "abc" and true,
    // while "abc" stays as it is and gives false. It also lets a prefab and a skeleton with the
    // same id stand in one record.
    const [id, isPrefab] = name.startsWith('prefab ') ? [name.slice(7), true] : [name, false];
    const actor = await art.spine(id, isPrefab);
    // A skeleton may have more animations than are asked for. The name goes along as the message,
    // since a failure would otherwise not tell which skeleton it was.
    expect(actor.animations(), name).toEqual(expect.arrayContaining([...animations]));
    for (const joint of joints) expect(actor.attachmentPoint(joint), `${name} ${joint}`).toBeDefined();
  }
  for (const [atlas, names] of Object.entries(asked.atlases ?? {})) {
    // An atlas with the ending .plist is asked for frame by frame, so a rejected frame fails the
    // test. Any other atlas is loaded whole, and its keys must include the names.
    if (atlas.endsWith('.plist')) await Promise.all(names.map((name) => art.prepareAtlasSprite(atlas, name)));
    else expect([...(await art.prepareAtlasSprites(atlas)).keys()]).toEqual(expect.arrayContaining([...names]));
  }
  // The result is dropped: a throw is the answer that a node is absent.
  for (const node of asked.scene ?? []) art.battleSource(node);
  // Comparing the names that weren't found with an empty list makes a failure print them.
  expect((asked.sounds ?? []).filter((name) => !art.sound(name))).toEqual([]);
}

/**
 * Keys of an object are strings, so they are turned back into the numbers that the lookups and the
 * title use.
 */
const GAMES = Object.keys(FEATURES).map(Number) as MarlSourceId[];

/**
 * One room for each tier, with just the fields given here. The cast hides that the others are
 * undefined, so a lobby that comes to read more of a room needs it added here.
 */
const rooms = (sourceId: number) =>
  KEEL_TIERS.map((tierId) => ({ keel: { sourceId, tierId }, powers: [1000] })) as unknown as HallRoom[];

test.each(GAMES)('a room of game %i finds all its art in the package', async (sourceId) => {
  installGame(sourceId);
  // The room's own preparation has to succeed first; then the art is opened by itself, to be asked
  // in detail.
  await prepareMarlNativeRoom({ keel: { sourceId } } as HallRoom);
  const art = await MarlVexaArt.open(sourceId);
  // Only 5009 is asked for death clips, by names such as fishDie followed by the type. For the
  // other games the list is empty and the check below passes.
  const deaths = sourceId === 5009 ? DEATH_CLIP_TYPES.map((type) => `fishDie${type}`) : [];
  expect(deaths.filter((name) => !art.hasClip(name))).toEqual([]);
  await Promise.all([art.background(), art.waitingSeats(), art.deathParticles()]);
  expect((await art.ambientParticles()).length).toBe(2);
  expect(await art.coinParticles()).toBeDefined();
  if (sourceId === 5009) await art.prepareWalletArrival5009(undefined);
  if (sourceId === 5004) expect((await art.healthBar()).eligible.size).toBeGreaterThan(5);

  // Some menus keep their buttons in a holder. With the menu ['a'] and the holder 'b', the button
  // 'c' is at a, b, c; without a holder it is at a, c. The toggle is directly in the menu either
  // way.
  const { path: menu, holder } = seats.SIDE_MENUS[sourceId];
  const buttons = seats.MENU_BUTTONS.map((name) => [...menu, ...(holder ? [holder] : []), name]);
  await prepare(art, {
    sprites: [coins.STACKED_COINS[sourceId]],
    digits: [coins.GOLD_DIGITS, coins.SILVER_DIGITS, coins.STACK_DIGITS],
    prefabs: [
      [seats.CANNON_PREFAB, 'NormalBattery'],
      [seats.CANNON_PREFAB, 'BatterySprite'],
      [seats.WALLET_PREFAB, 'BatteryNode'],
      [seats.LOCK_LINE_PREFAB, 'LockLineNode'],
      [fish.BULLET_PREFAB, 'Bullet'],
      ...Object.values(fish.GROUP_PREFABS).map(({ prefab, node }) => [prefab, node] as const),
    ],
    scene: [
      ...[...seats.MODE_BUTTONS, ...seats.BET_BUTTONS].map((name) => [name]),
      [...menu, seats.MENU_TOGGLE],
      ...buttons,
    ],
    sounds: [...SONGS[sourceId], shotSound(sourceId), SOUND_NAMES.coins],
  });
  // One feature after another, so a failure belongs to the first feature that lacks something.
  for (const asked of FEATURES[sourceId]) await prepare(art, asked);
});

test.each(GAMES)('game %i has a card for each tier, and keeps the place of a closed one', async (sourceId) => {
  installGame(sourceId);
  // Opens a lobby with the given rooms and returns the boxes of its slots. Both runs tick by the
  // same 50 before the boxes are read, so a difference between them comes from the rooms alone.
  const cards = async (open: HallRoom[]) => {
    const create = await prepareNativeMarlLobby(sourceId, open);
    const { slots, tick } = create(new SceneNode(), () => {});
    tick(50);
    return slots.map(({ box }) => box);
  };
  const [first, ...others] = rooms(sourceId);
  const boxes = await cards([first!, ...others]);
  // Three tiers must give three cards, each wider than 100 and higher than 200.
  expect(boxes.map(({ width, height }) => width > 100 && height > 200)).toEqual([true, true, true]);
  // Without the first room, the two boxes left must equal the second and third from before. If the
  // cards moved up to close the gap, the first of them would sit in the place of the missing one
  // and differ.
  expect(await cards(others)).toEqual(boxes.slice(1));
});

test.each(GAMES)('in the hall of game %i a long name leaves the balance its place', async (sourceId) => {
  installGame(sourceId);
  // The name has sixteen full-width characters. The balance of 10000 units is shown as 1, which is
  // the text that the search below looks for.
  const player = { userId: '', displayId: '', nickname: '鱼'.repeat(16), balanceUnits: '10000', version: 1 };
  const view = new SceneNode();
  (await prepareNativeMarlLobby(sourceId, rooms(sourceId), player))(view, () => {});
  const [name, balance] = [player.nickname, '1'].map((text) => labelsOf(view).find((label) => label.text === text)!);
  // Both ends are converted to the view's coordinates, as the labels may have different parents.
  // The right end of the name must lie to the left of where the balance begins.
  const end = name!.toNode({ x: name!.width, y: 0 }, view).x;
  expect([name!.style.overflow, end < balance!.toNode({ x: 0, y: 0 }, view).x]).toEqual(['shrink', true]);
});

test.each([COMPASS, NEON])('a touch reaches both ends of each fish of $sourceId, and not far beyond', (look) => {
  // Collects the fish whose reach doesn't fit their drawing, so that a failure prints them. Each
  // is drawn at 0.5, and pixels as faint as the light around it don't count.
  const strays = marlFish(look.sourceId).filter((kind) => {
    const drawn = fishDrawer(kind, look, 1)(0.5);
    const { x, y, w, h } = visibleBox(drawn, BODY)!;
    const [middleX, middleY] = [drawn.width / 2, drawn.height / 2];
    // The farthest visible edge, measured from the middle of the picture and not of the box. In a
    // picture of 200 by 100 with a box at 20, 30 of 150 by 40, the distances are 80, 70, 20 and
    // 20, so half is 80.
    const half = Math.max(middleX - x, x + w - middleX, middleY - y, y + h - middleY);
    // A tenth either way is allowed. With a half of 80, a reach of 75 passes (80 / 75 is about
    // 1.07), and a reach of 70 is a stray (about 1.14).
    return Math.abs(half / kind.reach - 1) > 0.1;
  });
  expect(strays).toEqual([]);
});

// Compares the drawing with its own mirror image: a fish that isn't turned must look the same to
// the left and to the right.
test('the fish that game 5004 never turns round has no side', () => {
  const whale = marlFish(5004).find(({ id }) => id === MARL_GAMES[5004].fish.turned)!;
  const drawn = fishDrawer(whale, NEON, 1)(0);
  const pixels = drawn.data();
  // Four bytes make a pixel and the last of them is its opacity. In a picture 100 wide, the pixel
  // at 2, 1 has it at (100 + 2) * 4 + 3 = 411.
  const isBody = (x: number, y: number) => pixels[(y * drawn.width + x) * 4 + 3]! > BODY;
  let [body, beside] = [0, 0];
  for (let y = 0; y < drawn.height; y++)
    for (let x = 0; x < drawn.width; x++) {
      if (!isBody(x, y)) continue;
      body += 1;
      // In a picture 100 wide, column 2 is held against column 97. A body pixel without a partner
      // there counts as beside.
      if (!isBody(drawn.width - 1 - x, y)) beside += 1;
    }
  // Of 10,000 body pixels, fewer than 200 may lack a partner. An empty drawing fails too, because
  // 0 / 0 is NaN and not less than anything.
  expect(beside / body).toBeLessThan(0.02);
});
