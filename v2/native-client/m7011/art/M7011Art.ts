/*
 * Gathers what the room draws and plays into one M7011Art object. prepareM7011Art opens the source
 * and starts the reading; readM7011Art first needs the descriptor and the original UI, then runs
 * six readers side by side. Pictures come after them, because the list of files is made from the
 * parts of the models just read, and sounds are looked up last. A failed reading rejects the whole
 * art unless it goes through optional, which warns and puts a stand-by value in its place. The
 * plain automatic-fire board is filled in afterwards, on the same object.
 */
import type { Texture } from '../../../../engine/index';
import { MIRROR7011_ASSETS, type M7011AssetRef } from '../../../src/mirror7011/art/asset';
import type {
  M7011CoinStyle,
  M7011OmbrelPath,
  M7011RoomArtDescriptor,
  M7011ScoreLabel,
  M7011ScoreStyle,
  M7011SymbolRow,
} from '../../../src/mirror7011/art/descriptor';
import { MIRROR7011_FONTS, MIRROR7011_SPRITES, type M7011FontName } from '../../../src/mirror7011/art/hud';
import { MIRROR7011_MENU, type M7011MenuButton, type M7011OriginalUi } from '../../../src/mirror7011/art/original-ui';
import { MIRROR7011_SONGS, MIRROR7011_SOUNDS } from '../../../src/mirror7011/art/sounds';
import {
  MIRROR7011_CLIPS,
  MIRROR7011_EMITTERS,
  MIRROR7011_FEATURE_CLIPS,
  MIRROR7011_SYMBOLS,
  MIRROR7011_WEAPONS,
  OMBREL,
} from '../../../src/mirror7011/art/symbols';
import {
  readM7011AimGeometry,
  type M7011AimGeometry,
  type M7011Camera,
  type M7011Model,
  type M7011Timeline,
  type Point3,
} from '../../../src/packages/model';
import { componentsOf } from '../../../src/packages/model/prefab/prefab';
import { vector } from '../../../src/packages/model/space/transform';
import { fail, requireValue } from '../../../src/primitives';
import { readOnce } from '../../kit/package/read-once';
import type { DecodedSkeleton } from '../../kit/skeleton';
import { readM7011RigidAttachments, type M7011RigidAttachments } from './actor/RigidAttachments';
import { loadM7011Aim, type M7011AimArt } from './aim';
import { readM7011TableBonus, type M7011TableBonusArt } from './boards/table-bonus';
import { readM7011CoinShadow, readM7011OwnedBowls, type M7011CoinShadowArt, type M7011OwnedBowl } from './owned/bowls';
import { readM7011OwnedUi, type M7011OwnedUiArt } from './owned/owned-ui';
import type { M7011BitmapFont, M7011Sprite } from './package/letters';
import { M7011Loader } from './package/M7011Loader';
import { M7011Source } from './package/M7011Source';
import { nodeNamed } from './package/prefab-nodes';
import { readDescriptor } from './package/read-descriptor';
import { plainAutoBoard, readAutoBoard, type M7011AutoBoard } from './panels/auto-board';
import { readM7011OtherPanels, type M7011OtherPanelSet } from './panels/panel-art';
import { readM7011BattleEmitters, type M7011EmitterArt } from './particles/emitter-art';
import {
  readM7011FirecrackerEmbedded,
  readM7011FirecrackerSpark,
  readM7011Symbol101Embedded,
  readM7011Symbol104Embedded,
} from './particles/feature-sets';
import type { EmbeddedSet } from './particles/M7011EmbeddedParticles';
import { readM7011Impact, type M7011ImpactArt } from './particles/M7011ImpactParticles';
import type { M7011OmbrelEffects } from './particles/M7011OmbrelParticles';
import { readM7011OmbrelEmitters } from './particles/ombrel-effects';
import type { M7011Placement } from './particles/placement';
import { readM7011FeatureBag, type M7011FeatureBagArt } from './rewards/feature-bag';

/**
 * Built by readMenu only once the figure is known to have each clip that MIRROR7011_MENU.clips
 * names, so those clips can be played without a further check.
 */
export interface M7011MenuArt {
  readonly figure: DecodedSkeleton;
  readonly buttons: readonly M7011MenuButton[];
}

/**
 * Takes undefined out of a descriptor field's type, so that optional fields can be used here as
 * present ones.
 */
type Row<Key extends keyof M7011RoomArtDescriptor> = NonNullable<M7011RoomArtDescriptor[Key]>;

/** All that the room draws and plays. Shared and never changed, but for the camera, which the room poses. */
export interface M7011Art {
  readonly camera: M7011Camera;
  readonly boundary: Row<'bulletBoundary'>;
  /** The three cannons in the world. */
  readonly seats: readonly Point3[];
  readonly backgroundPosition: Point3;
  /**
   * By the id of the sea. One whose model failed to load has no entry, so a lookup can come back
   * empty.
   */
  readonly backgrounds: ReadonlyMap<number, M7011Model>;

  /** Pictures of 3D parts, by file and by sampler. */
  readonly textures: ReadonlyMap<string, Texture>;
  /**
   * By the sampler's key, not by file: parts that name the same key share one texture.
   */
  readonly sourceTextures: ReadonlyMap<string, Texture>;

  /** By symbol, as it swims. */
  readonly symbols: ReadonlyMap<number, M7011Model>;
  /** Those that die in a way of their own; nothing where that can't be shown. */
  readonly deaths: ReadonlyMap<number, M7011Model | undefined>;
  readonly aimGeometry: ReadonlyMap<number, M7011AimGeometry>;
  /**
   * Empty when the emitters couldn't be read, as are the two lists below; the symbol then simply
   * shows no particles.
   */
  readonly symbol18Death: readonly M7011EmitterArt[];
  readonly symbol200Win: readonly M7011EmitterArt[];
  readonly symbol200BazookaHit: readonly M7011EmitterArt[];
  /**
   * Left out altogether when the clip failed to load or moves no skinned part.
   */
  readonly symbol101Hit?: M7011Model;
  readonly symbol101Embedded: EmbeddedSet;
  /** By whether the hit was critical. */
  readonly symbol104Reactions: ReadonlyMap<boolean, M7011Model>;
  readonly symbol104Embedded: EmbeddedSet;

  /** By weapon: waiting, and firing. */
  readonly guns: ReadonlyMap<number, M7011Model>;
  readonly recoil: ReadonlyMap<number, M7011Model>;
  readonly bullets: ReadonlyMap<number, M7011Model>;
  /**
   * Holds weapons 0 and 5 only. The value is undefined when the net couldn't be read, so having
   * the key doesn't mean having art.
   */
  readonly impacts: ReadonlyMap<number, M7011ImpactArt | undefined>;
  /**
   * Holds weapons 11 and 12 only. The placement is there even when the art came back as an empty
   * list.
   */
  readonly paidImpacts: ReadonlyMap<
    number,
    { readonly art: readonly M7011EmitterArt[]; readonly placement: M7011Placement }
  >;
  /**
   * A weapon whose row names no ratio counts as 1.
   */
  readonly weaponBetRatio: ReadonlyMap<number, number>;
  readonly fireSounds: ReadonlyMap<number, number>;

  readonly coin: M7011Model;
  readonly coinShadow: M7011CoinShadowArt;
  readonly coinTurn: M7011Timeline;
  readonly captureRewards: Row<'captureRewards'>;
  /**
   * By the label's own id. Should two labels have the same id, the later one stays.
   */
  readonly captureLabels: ReadonlyMap<number, M7011ScoreLabel>;

  readonly sprites: Readonly<Record<keyof typeof MIRROR7011_SPRITES, M7011Sprite>>;
  readonly fonts: ReadonlyMap<string, M7011BitmapFont>;
  readonly aim: M7011AimArt;
  /** The menu at the left edge. Without it there is a plain way home. */
  readonly menu?: M7011MenuArt;
  /** The choice of what automatic fire does: a plain one until the game's own is there. */
  readonly autoMenu: M7011AutoBoard;

  /** By clip. */
  readonly features: ReadonlyMap<string, M7011Model>;
  /**
   * Four points in the order of JUMPS, which isn't the order of their numbers: the first is
   * movePosi5.
   */
  readonly firecrackerJumps: readonly Point3[];
  /** Milliseconds. */
  readonly firecrackerJumpTime: number;
  readonly firecrackerCoins: readonly M7011CoinStyle[];
  readonly firecrackerScore: M7011ScoreStyle;
  readonly firecrackerSpark: readonly M7011EmitterArt[];
  readonly firecrackerEmbedded: EmbeddedSet;
  /** By symbol. */
  readonly hammerCoins: Row<'hammerCoinStyles'>;
  readonly hammerScores: Row<'hammerScoreStyles'>;
  /** By whether the strike was critical. */
  readonly hammerImpact: ReadonlyMap<boolean, readonly M7011EmitterArt[]>;
  readonly hammerEmbedded: EmbeddedSet;
  readonly hammerRigid?: M7011RigidAttachments;
  readonly featureBag: M7011FeatureBagArt;

  readonly ombrel: {
    readonly camera: M7011Timeline;
    /** By clip. */
    readonly body: ReadonlyMap<string, M7011Model>;
    readonly paths: Readonly<Record<string, M7011OmbrelPath>>;
    readonly coins: readonly M7011CoinStyle[];
    readonly score?: M7011ScoreStyle;
    readonly voices: readonly number[];
    readonly reaction: Row<'ombrelScene'>['reaction'];
    readonly effects: M7011OmbrelEffects;
  };

  readonly ownedBowls: readonly M7011OwnedBowl[];
  readonly ownedUi: M7011OwnedUiArt;
  readonly tableBonus: M7011TableBonusArt;
  /**
   * Read by the same function as ownerPanels below, with its last argument false here and true
   * there.
   */
  readonly otherPanels: M7011OtherPanelSet;
  readonly ownerPanels: M7011OtherPanelSet;
  /** The covers of each card: how broad a finger rubs, and how much of it has to go, in hundredths. */
  readonly scratch: ReadonlyMap<
    number,
    { readonly covers: readonly { readonly brush: number; readonly threshold: number }[] }
  >;
  readonly scratchButtonText: string;

  /** Addresses by number. What the package lacks is silent. */
  readonly sounds: ReadonlyMap<number, string>;
  /**
   * Each known symbol has an entry; the list is empty for one that dies silently. Numbers here may
   * still have no address in sounds.
   */
  readonly deathSounds: ReadonlyMap<number, readonly number[]>;
  /** By symbol; 0 for those without a voice. */
  readonly deathVoice: ReadonlyMap<number, number>;
  readonly voiceGroups: ReadonlyMap<number, { readonly other: boolean; readonly ids: readonly number[] }>;
}

/**
 * Keyed by the source object, so one source has one reading, and the entry can go when nothing
 * holds the source any more.
 */
const loaded = new WeakMap<M7011Source, Promise<M7011Art>>();
/**
 * Keyed by the plain board that gets filled, which ties the second reading to the art it belongs
 * to.
 */
const ownBoards = new WeakMap<M7011AutoBoard, Promise<M7011AutoBoard>>();

/** The room's whole art, read once. Whatever the room can't do without keeps it closed when it is missing. */
export async function prepareM7011Art(): Promise<M7011Art> {
  const source = await M7011Source.open();
  // Callers with the same source share this one reading and get the same art object, so a change
  // made to it by one is seen by the others.
  const art = await readOnce(loaded, source, () => source.files.lossless(() => readM7011Art(source)));
  // The room doesn't wait for it.
  readOnce(ownBoards, art.autoMenu, async () =>
    Object.assign(art.autoMenu, await readAutoBoard(new M7011Loader(source))),
  ).catch((error: unknown) => console.warn('M7011_AUTO_MENU', error));
  // Returned while the board may still be loading. Object.assign writes into the existing board,
  // so those who already hold it get the new fields; a copy made before then would stay plain. A
  // failure is only warned about.
  return art;
}

/**
 * Runs in three stages: descriptor and UI, then the readers, then pictures. The order follows from
 * what each stage takes from the one before.
 */
async function readM7011Art(source: M7011Source): Promise<M7011Art> {
  const loader = new M7011Loader(source);
  const [descriptor, ui] = await Promise.all([readDescriptor(source.files), source.originalUi()]);
  // The results are taken by position, so the names on the left must stay in step with the calls.
  // The first reader to reject makes the whole reading reject.
  const [scene, creatures, weapons, coins, features, boards] = await Promise.all([
    readScene(loader, descriptor, ui),
    readCreatures(loader, descriptor),
    readWeapons(loader, descriptor),
    readCoins(loader, descriptor),
    readFeatures(loader, descriptor),
    readBoards(loader, descriptor, ui),
  ]);
  // The models whose parts need pictures. A new kind of model has to be added here as well:
  // M7011FallbackMesh fails on a part whose image isn't in textures.
  const models = [
    ...scene.backgrounds.values(),
    ...creatures.symbols.values(),
    ...creatures.deaths.values(),
    creatures.symbol101Hit,
    ...creatures.symbol104Reactions.values(),
    ...creatures.ombrel.body.values(),
    ...weapons.guns.values(),
    ...weapons.recoil.values(),
    ...weapons.bullets.values(),
    coins.coin,
    coins.coinShadow,
    ...features.features.values(),
    ...boards.ownedBowls.flatMap(({ levels, effects }) => [...levels, ...effects]),
  ];
  // Death clips and the hit of symbol 101 can be undefined, so these are dropped before their
  // parts are looked at.
  const pictures = await readPictures(
    loader,
    models.filter((model) => model !== undefined),
  );
  // The readers' results are merged by field name. Were two of them to return the same name, the
  // later one would silently win.
  return {
    ...scene,
    ...creatures,
    ...weapons,
    ...coins,
    ...features,
    ...boards,
    ...pictures,
    ...readSounds(source, descriptor),
  };
}

/**
 * Starts the readings together, yet the map keeps the order of the keys, whichever ends first. One
 * rejection rejects the map, so a value that may be missing has to be wrapped in optional by the
 * caller.
 */
const mapOf = async <Key, Value>(
  keys: readonly Key[],
  read: (key: Key) => Promise<Value>,
): Promise<ReadonlyMap<Key, Value>> =>
  new Map(await Promise.all(keys.map(async (key) => [key, await read(key)] as const)));

/** What the room can do without: its failure is told, and it stays empty. */
async function optional<Value>(code: string, reading: Promise<Value>, otherwise: Value): Promise<Value> {
  try {
    // The await has to stand inside the try: a promise returned as it is would reject past the
    // catch.
    return await reading;
  } catch (error) {
    console.warn(code, error);
    return otherwise;
  }
}

/** A model only if it moves as that clip says. */
const moving = async (reading: Promise<M7011Model>): Promise<M7011Model | undefined> => {
  // A failed load isn't caught here and goes on to the caller. Only a model that loads but can't
  // move becomes undefined.
  const model = await reading;
  // Both are needed: a clip, and at least one part with a skin for the clip to bend.
  return model.clip && model.parts.some(({ skin }) => skin) ? model : undefined;
};

/** A set of emitters that plays once. */
const particles = (loader: M7011Loader, ref: M7011AssetRef, count: number, isActive = false) =>
  optional(`M7011_PARTICLES:${ref.path}`, readM7011BattleEmitters(loader, ref, count, isActive), []);

// ── Scene ──────────────────────────────────────────────────────────────────────────────────────────────────────────

async function readScene(
  loader: M7011Loader,
  { bulletBoundary: boundary }: M7011RoomArtDescriptor,
  { backgrounds: seas }: M7011OriginalUi,
) {
  // Camera and stage are required. Each sea is optional by itself, so one bad background doesn't
  // take the others with it.
  const [camera, stage, backgrounds] = await Promise.all([
    loader.meshes.camera(),
    loader.prefab(MIRROR7011_ASSETS.stage),
    mapOf(seas, (sea) => optional(`M7011_SEA:${sea.path}`, loader.model(sea, { background: true }), undefined)),
  ]);
  // Fails both when the stage has no node of that name and when the node has no position to read,
  // with the name in the message.
  const pointOf = (name: string) => vector(nodeNamed(stage, name)?._lpos) ?? fail(`M7011_STAGE_NODE:${name}`);
  return {
    camera,
    boundary,
    seats: ['fort0', 'fort1', 'fort2'].map(pointOf),
    backgroundPosition: pointOf('BackgroundLayer'),
    backgrounds: new Map([...backgrounds].flatMap(([{ id }, model]) => (model ? [[id, model] as const] : []))),
  };
}

// ── What swims ─────────────────────────────────────────────────────────────────────────────────────────────────────

const idleClip = (symbol: number, row: M7011SymbolRow): string | undefined =>
  MIRROR7011_CLIPS.idle[symbol] ?? row.moveAnimations?.[0] ?? row.moveLabelName;

/**
 * The text "null" in any case counts as no clip, just like an empty or missing name: "NULL" gives
 * false, "die" gives true. Without this a clip called "null" would be asked for.
 */
const hasDeath = ({ dieLabelName }: M7011SymbolRow): boolean => !!dieLabelName && dieLabelName.toLowerCase() !== 'null';

/**
 * Reads the swimming symbols with their deaths, hits and particles, and the figure of OMBREL. Idle
 * models, aim geometry and the clips of OMBREL are required; reactions and particles are optional.
 */
async function readCreatures(loader: M7011Loader, descriptor: M7011RoomArtDescriptor) {
  const { symbolAssets, deathEffects = {}, ombrelScene, ombrelPaths, specialAssets } = descriptor;
  // A symbol without a row gets an empty one, so it has no scale or clip name of its own, whereas
  // one without an asset fails in assetOf.
  const rowOf = (symbol: number): M7011SymbolRow => descriptor.symbols[symbol] ?? {};
  const assetOf = (symbol: number): M7011AssetRef => symbolAssets[symbol] ?? fail('M7011_ART_MODEL');
  // Each call loads the symbol with one clip, which is why idle, death and reaction are separate
  // models of the same asset.
  const model = (symbol: number, clip?: string) => loader.model(assetOf(symbol), { scale: rowOf(symbol).scale, clip });
  const launcher = { hit: MIRROR7011_ASSETS.launcherHit, win: MIRROR7011_ASSETS.launcherWin };
  const { crabHit, shellHit } = MIRROR7011_CLIPS;
  const reaction = async (clip: string) =>
    optional(`M7011_SYMBOL_104_REACTION:${clip}`, moving(model(104, clip)), undefined);
  // Stands in for the embedded particle sets that can't be read, so those who use them find an
  // empty map and need no check.
  const empty: EmbeddedSet = new Map();

  // Taken by position: the first nine names match the first nine promises, and the three particle
  // sets at the end gather in sets.
  const [symbols, deaths, aimGeometry, ombrelBody, ombrelCamera, effects, hit, plain, critical, ...sets] =
    await Promise.all([
      mapOf(MIRROR7011_SYMBOLS, (symbol) => model(symbol, idleClip(symbol, rowOf(symbol)))),
      mapOf(
        MIRROR7011_SYMBOLS.filter((symbol) => hasDeath(rowOf(symbol))),
        (symbol) => moving(model(symbol, rowOf(symbol).dieLabelName)),
      ),
      mapOf(MIRROR7011_SYMBOLS, (symbol) => readM7011AimGeometry(loader.source, assetOf(symbol))),
      mapOf(
        ombrelScene.body.map(({ name }) => name),
        async (name) => (await moving(model(OMBREL, name))) ?? fail(`M7011_ART_OMBREL_CLIP:${name}`),
      ),
      loader.timeline(ombrelScene.camera),
      optional('M7011_OMBREL_PARTICLES', readM7011OmbrelEmitters(loader, assetOf(OMBREL), ombrelPaths), {
        tracked: new Map(),
        reaction: [],
        embedded: empty,
      }),
      optional('M7011_SYMBOL_101_HIT_CLIP', moving(model(101, shellHit)), undefined),
      reaction(crabHit.plain),
      reaction(crabHit.critical),
      particles(loader, deathEffects[18] ?? MIRROR7011_ASSETS.goldDeath, MIRROR7011_EMITTERS.goldDeath),
      particles(loader, launcher.win, MIRROR7011_EMITTERS.launcherWin),
      particles(loader, launcher.hit, MIRROR7011_EMITTERS.launcherHit, true),
    ]);
  // The arguments are worked out before optional takes over. A missing asset reference therefore
  // still rejects the whole reading, while a failure in reading the particles gives the empty set.
  const [symbol101Embedded, symbol104Embedded] = await Promise.all([
    optional('M7011_SYMBOL_101_EMBEDDED_PARTICLES', readM7011Symbol101Embedded(loader, assetOf(101)), empty),
    optional(
      'M7011_SYMBOL_104_EMBEDDED_PARTICLES',
      readM7011Symbol104Embedded(loader, special(specialAssets, 'SourceSymbol104')),
      empty,
    ),
  ]);
  // In the order of the last three promises above: gold death, launcher win, launcher hit.
  const [symbol18Death, symbol200Win, symbol200BazookaHit] = sets;
  // Keyed by whether the hit was critical. A reaction that couldn't be shown is dropped when the
  // map is made, so a lookup gives undefined.
  const reactions = [[false, plain] as const, [true, critical] as const];
  return {
    symbols,
    deaths,
    aimGeometry,
    symbol18Death,
    symbol200Win,
    symbol200BazookaHit,
    ...(hit && { symbol101Hit: hit }),
    symbol101Embedded,
    symbol104Embedded,
    symbol104Reactions: new Map(reactions.flatMap(([key, found]) => (found ? [[key, found] as const] : []))),
    ombrel: {
      camera: ombrelCamera,
      body: ombrelBody,
      paths: ombrelPaths,
      coins: ombrelScene.coins,
      score: ombrelScene.score,
      voices: ombrelScene.voiceIds,
      reaction: ombrelScene.reaction,
      effects,
    },
  };
}

/**
 * Looks up an asset that the room must have. It throws at once, before a promise exists.
 */
const special = (assets: M7011RoomArtDescriptor['specialAssets'], key: string): M7011AssetRef =>
  assets[key] ?? fail('M7011_ART_MODEL');

// ── Weapons ────────────────────────────────────────────────────────────────────────────────────────────────────────

/** Their nets are sets of emitters, by the number of these; the others cast a net. */
const PAID_NETS = { 11: MIRROR7011_EMITTERS.tigerNet, 12: MIRROR7011_EMITTERS.dragonNet } as const;
/**
 * Narrows the number to a key of PAID_NETS, so that the table can be indexed with it: 11 gives
 * true, 5 gives false.
 */
const isPaid = (weapon: number): weapon is keyof typeof PAID_NETS => Object.hasOwn(PAID_NETS, weapon);
/** These shots fly with a clip of their own. */
const FLYING = [0, 9];

/**
 * Reads each weapon twice as a gun, once waiting and once firing, then its bullet. Nets are read
 * just for the four weapons named here, by two different readers.
 */
async function readWeapons(loader: M7011Loader, { weaponAssets }: M7011RoomArtDescriptor) {
  const rowOf = (weapon: number) => weaponAssets[weapon] ?? fail('M7011_ART_WEAPON');
  // Called for weapons 0, 5, 11 and 12 alone, so a row without a net is no error for the others.
  const netOf = (weapon: number) => rowOf(weapon).net ?? fail(`M7011_ART_IMPACT:${weapon}`);
  const gun = (weapon: number, clip: string) =>
    loader.model(rowOf(weapon).gun, { scale: rowOf(weapon).sourceFort.scale, clip });
  const weapons = MIRROR7011_WEAPONS;
  const [guns, recoil, bullets, impacts, paidImpacts] = await Promise.all([
    mapOf(weapons, (weapon) =>
      gun(weapon, isPaid(weapon) ? MIRROR7011_CLIPS.paidAim : rowOf(weapon).sourceFort.idleLabelName),
    ),
    mapOf(weapons, (weapon) => gun(weapon, rowOf(weapon).sourceFort.fireLabelName)),
    mapOf(weapons, (weapon) => {
      // Weapons 0 and 9 get the flight clip; the rest are loaded with no clip named.
      const clip = FLYING.includes(weapon) ? MIRROR7011_CLIPS.flight : undefined;
      return loader.model(rowOf(weapon).bullet, { scale: rowOf(weapon).sourceBullet.scale, clip });
    }),
    mapOf([0, 5] as const, (weapon) =>
      optional(
        `M7011_NET:${weapon}`,
        readM7011Impact(loader, netOf(weapon), weapon, rowOf(weapon).sourceBullet),
        undefined,
      ),
    ),
    mapOf([11, 12] as const, async (weapon) => {
      // If the emitters fail, particles gives an empty list and the entry still exists, with its
      // placement.
      const art = await particles(loader, netOf(weapon), PAID_NETS[weapon]);
      return { art, placement: rowOf(weapon).sourceBullet };
    }),
  ]);
  // The ratio falls back to 1 only when it is missing; a ratio of 0 stays 0.
  return {
    guns,
    recoil,
    bullets,
    impacts,
    paidImpacts,
    weaponBetRatio: new Map(weapons.map((weapon) => [weapon, rowOf(weapon).bulletType?.betRatio ?? 1])),
    fireSounds: new Map(weapons.map((weapon) => [weapon, rowOf(weapon).fireSoundId])),
  };
}

// ── Coins and features ─────────────────────────────────────────────────────────────────────────────────────────────

async function readCoins(loader: M7011Loader, descriptor: M7011RoomArtDescriptor) {
  // The coin's model, its shadow and its turning all start from this reference; the turn is
  // another path in the same bundle.
  const ref = special(descriptor.specialAssets, 'GoldCoin');
  const [coin, coinShadow, coinTurn] = await Promise.all([
    loader.model(ref),
    readM7011CoinShadow(loader, ref),
    loader.timeline({ bundle: ref.bundle, path: MIRROR7011_ASSETS.coinTurn.path }),
  ]);
  // Turned from a list into a map, so that a reward can find its label by id.
  const captureLabels = new Map(descriptor.rewardScoreLabels.map((label) => [label.id, label]));
  return { coin, coinShadow, coinTurn, captureRewards: descriptor.captureRewards, captureLabels };
}

/**
 * This order is carried over into firecrackerJumps. Sorting the names would change the path of the
 * jumps.
 */
const JUMPS = ['movePosi5', 'movePosi2', 'movePosi3', 'movePosi4'] as const;

async function readFeatures(loader: M7011Loader, descriptor: M7011RoomArtDescriptor) {
  const { specialAssets, symbol103Config: jumps } = descriptor;
  const asset = (key: string) => special(specialAssets, key);
  // Makes one entry for each clip of each asset: a key with two clips gives two entries, and its
  // model is loaded once with each.
  const clips = Object.entries(MIRROR7011_FEATURE_CLIPS).flatMap(([key, names]) =>
    names.map((clip) => ({ key, clip })),
  );
  // Checks the points while the art is read, so that a malformed one stops the room from opening
  // and doesn't reach the drawing code.
  const firecrackerJumps = JUMPS.map((name): Point3 => {
    const point: unknown = jumps?.[name];
    // Exactly three finite numbers. Number.isFinite doesn't convert, so "1", null and NaN all
    // fail.
    const isPoint = Array.isArray(point) && point.length === 3 && point.every(Number.isFinite);
    if (!isPoint) return fail('M7011_ART_FIRECRACKER_JUMP');
    const [x, y, z] = point as [number, number, number];
    return { x, y, z };
  });
  const empty: EmbeddedSet = new Map();
  const emitters = MIRROR7011_EMITTERS;
  const [models, spark, firecrackerEmbedded, hammerEmbedded, plain, critical, hammerRigid, featureBag] =
    await Promise.all([
      mapOf(clips, async ({ key, clip }) => {
        // These clips are required: a model that loads without its clip fails the room, unlike the
        // particles and rigid attachments below.
        const model = await loader.model(asset(key), { clip });
        return model.clip ? model : fail(`M7011_ART_FEATURE_CLIP:${clip}`);
      }),
      optional('M7011_FIRECRACKER_SPARK', readM7011FirecrackerSpark(loader, asset('SourceSymbol103')), []),
      optional(
        'M7011_FIRECRACKER_EMBEDDED_PARTICLES',
        readM7011FirecrackerEmbedded(loader, asset('SourceSymbol103')),
        empty,
      ),
      optional('M7011_HAMMER_EMBEDDED_PARTICLES', readM7011Symbol104Embedded(loader, asset('Hammer')), empty),
      particles(loader, asset('CrabHansUp'), emitters.hammer),
      particles(loader, asset('CrabHansUpCrt'), emitters.hammerCritical),
      optional('M7011_HAMMER_RIGID_ATTACHMENTS', readM7011RigidAttachments(loader, asset('Hammer')), undefined),
      readM7011FeatureBag(loader, asset('CriticalHit'), descriptor.criticalSpine),
    ]);
  // The models were keyed by pair objects, which nobody outside could look up, so they are keyed
  // anew by clip name; a name used under two assets would keep the later model. Jump time goes
  // from seconds to milliseconds, 0.5 becoming 500.
  return {
    features: new Map(Array.from(models, ([{ clip }, model]) => [clip as string, model] as const)),
    firecrackerJumps,
    firecrackerJumpTime: jumps.jumpSec * 1000,
    firecrackerCoins: descriptor.firecrackerCoinStyles,
    firecrackerScore: descriptor.firecrackerScoreStyle,
    firecrackerSpark: spark,
    firecrackerEmbedded,
    hammerCoins: descriptor.hammerCoinStyles,
    hammerScores: descriptor.hammerScoreStyles,
    hammerImpact: new Map([
      [false, plain],
      [true, critical],
    ]),
    hammerEmbedded,
    ...(hammerRigid && { hammerRigid }),
    featureBag,
  };
}

// ── Boards ─────────────────────────────────────────────────────────────────────────────────────────────────────────

async function readBoards(loader: M7011Loader, descriptor: M7011RoomArtDescriptor, ui: M7011OriginalUi) {
  const { specialAssets, scratchButtonText } = descriptor;
  const names = Object.keys(MIRROR7011_SPRITES) as (keyof typeof MIRROR7011_SPRITES)[];
  // Of these only the menu is optional. One missing sprite, font or scratch card rejects the
  // boards and with them the art.
  const [sprites, fonts, aim, menu, ownedBowls, ownedUi, tableBonus, otherPanels, ownerPanels, scratch] =
    await Promise.all([
      mapOf(names, (name) => loader.spriteAt(MIRROR7011_SPRITES[name])),
      mapOf<M7011FontName, M7011BitmapFont>(MIRROR7011_FONTS, (name) => loader.font(name)),
      loadM7011Aim(loader, descriptor),
      optional('M7011_MENU', readMenu(loader, ui), undefined),
      readM7011OwnedBowls(loader, specialAssets),
      readM7011OwnedUi(loader, specialAssets),
      readM7011TableBonus(loader, specialAssets),
      readM7011OtherPanels(loader, specialAssets, false),
      readM7011OtherPanels(loader, specialAssets, true),
      mapOf([1, 2, 3], (card) => readCovers(loader, special(specialAssets, `ScratchCard0${card}`), card)),
    ]);
  // The plain automatic-fire board is made here from the first font of the list, so it is ready
  // along with the room. The font is there, since mapOf would have rejected had it failed to load.
  return {
    sprites: Object.fromEntries(sprites) as Record<(typeof names)[number], M7011Sprite>,
    fonts,
    aim,
    ...(menu && { menu }),
    autoMenu: plainAutoBoard(fonts.get(MIRROR7011_FONTS[0])!),
    ownedBowls,
    ownedUi,
    tableBonus,
    otherPanels,
    ownerPanels,
    scratch,
    scratchButtonText,
  };
}

/**
 * May throw freely: readBoards calls it through optional, which leaves the menu out and the room
 * open.
 */
async function readMenu(loader: M7011Loader, { menu }: M7011OriginalUi): Promise<M7011MenuArt> {
  const figure = await loader.skeleton(menu);
  // findAnimation gives null for an unknown name, so one missing clip is enough to turn the menu
  // down.
  const canMove = Object.values(MIRROR7011_MENU.clips).every((name) => figure.skeleton.findAnimation(name));
  requireValue(canMove, 'M7011_SOURCE_BATTLE_MENU_ANIMATION');
  return { figure, buttons: menu.buttons };
}

async function readCovers(loader: M7011Loader, ref: M7011AssetRef, card: number) {
  const document = await loader.prefab(ref);
  // The third card has two covers to rub away, the others one. The order of the names is the order
  // of covers.
  const names = card === 3 ? ['Mask', 'Mask_EX'] : ['Mask'];
  const covers = names.map((name) => {
    const node = nodeNamed(document, name) ?? fail(`M7011_SCRATCH_NODE:${name}`);
    // The component is known by its data, not by its type: the first with a threshold or a brush
    // size other than zero is taken.
    const rules = componentsOf(document, node).find(({ data }) => data.completeThreshold || data.brushSize)?.data;
    if (!rules) return fail(`M7011_SCRATCH_MASK:${name}`);
    // One value may be missing as long as the other is there. A mask with just a brushSize of 40
    // gives a brush of 40 and a threshold of 70.
    return { brush: Number(rules.brushSize ?? 30), threshold: Number(rules.completeThreshold ?? 70) };
  });
  return { covers };
}

// ── Pictures and sounds ────────────────────────────────────────────────────────────────────────────────────────────

async function readPictures(loader: M7011Loader, models: readonly M7011Model[]) {
  const parts = models.flatMap((model) => model.parts);
  // A coin's part needs three pictures, its image, matcap and normal map; other parts need one.
  // The set makes sure that a file used by many parts is loaded once.
  const files = new Set(
    parts.flatMap(({ image, coinSurface: coin }) => (coin ? [image, coin.matcap, coin.normalMap] : [image])),
  );
  const wanted = parts.flatMap(({ originalSurface }) => originalSurface?.textures ?? []);
  // Textures without a sampler are skipped. Samplers with the same key fall together, so each key
  // is loaded once.
  const samplers = new Map(wanted.flatMap(({ sampler }) => (sampler ? [[sampler.key, sampler] as const] : [])));
  const [textures, sourceTextures] = await Promise.all([
    mapOf([...files], (file) => loader.image(file)),
    mapOf([...samplers.keys()], (key) => loader.surface(samplers.get(key)!)),
  ]);
  return { textures, sourceTextures };
}

/**
 * Needs no waiting: it only turns numbers into addresses and loads no audio.
 */
function readSounds(source: M7011Source, descriptor: M7011RoomArtDescriptor) {
  const { symbols, shellDeathSound, ombrelScene, sounds: refs } = descriptor;
  const rows = MIRROR7011_SYMBOLS.map((symbol) => [symbol, symbols[symbol] ?? {}] as const);
  const deathSounds = new Map(
    rows.map(([symbol, { dieSound }]) => {
      // Symbol 102 also plays the shell's sound. With a dieSound of 7 and a shellDeathSound of 9
      // it gets [7, 9]; a number that is 0 or missing is filtered out.
      const all = symbol === 102 ? [dieSound, shellDeathSound] : [dieSound];
      return [symbol, all.filter((id) => !!id) as number[]] as const;
    }),
  );
  // Without groups in the descriptor there is a single group 1, made of the voices of OMBREL. The
  // keys of an object are text, so the next line turns them back into numbers.
  const groups = descriptor.voiceGroups ?? { 1: { other: false, ids: ombrelScene.voiceIds } };
  const voiceGroups = new Map(Object.entries(groups).map(([id, group]) => [Number(id), group]));
  // The union of songs, effects, deaths and voices. A number that comes from several of them is
  // looked up once.
  const ids = new Set([
    ...MIRROR7011_SONGS,
    ...Object.keys(MIRROR7011_SOUNDS).map(Number),
    ...[...deathSounds.values()].flat(),
    ...[...voiceGroups.values()].flatMap((group) => group.ids),
  ]);
  const sounds = new Map<number, string>();
  for (const id of ids) {
    const ref = refs[id];
    // A number without a reference or without an address gets no entry, and a lookup in sounds
    // then gives undefined.
    const url = ref && source.audio(ref.path, ref.bundle);
    if (url) sounds.set(id, url);
  }
  const deathVoice = new Map(rows.map(([symbol, row]) => [symbol, row.speakSoundGroupID ?? 0]));
  return { sounds, deathSounds, deathVoice, voiceGroups };
}
