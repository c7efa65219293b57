/*
 * Gathers what a CORVO room draws and plays into one object. The opened package is the key of a
 * shared reading, so rooms opened on the same source wait for the same promise. Within a reading,
 * the world contract and the two tables come first, then the pictures, skeletons and models side
 * by side. A fault in the contract or a table rejects the whole load, whereas a single fish model,
 * the guide and some particles may be absent from a load that succeeds.
 */
import { readWorldContract } from '../../../src/mirror-corvo/world/contract';
import type { Texture } from '../../../../engine/index';
import {
  CORVO_BACKGROUNDS,
  CORVO_CONTRACT,
  CORVO_GUIDE,
  CORVO_MUSIC,
  CORVO_SKELETONS,
  CORVO_SOUNDS,
  CORVO_TABLES,
  corvoSoundPath,
  type CorvoSkeletonName,
} from '../../../src/mirror-corvo/art';
import { path } from '../../../src/mirror-corvo/art/asset';
import { corvoSymbols, FISH } from '../../../src/mirror-corvo/source/symbols';
import type { CorvoWorldPath } from '../../../src/mirror-corvo/world/pose';
import { fieldsOf, isFinite } from '../../../src/packages/model/records';
import { fail, isInteger, requireValue } from '../../../src/primitives';
import { readOnce } from '../../kit/package/read-once';
import type { FrameArt } from '../../kit/picture/frame-art';
import type { DecodedSkeleton } from '../../kit/skeleton';
import { CorvoOriginalModels, type CorvoModel } from '../model/CorvoOriginalModels';
import { CorvoSourceAssets } from '../package/CorvoSourceAssets';
import { readSpine } from '../package/skeletons';
import { corvoCoinAnimations, type CoinTrack, type CorvoCoinLevel } from '../particles/coin-burst';
import { loadHud, loadScopeArt, type CorvoHudArt, type CorvoScopeArt } from './hud-art';
import { readAttachedParticles, readBossHit, readMouths, type MouthArt } from './particle-art';

/** What the game says of a fish. */
export interface CorvoSymbolConfig {
  readonly speed: number;
  /** Of its model. */
  readonly scale: number;
  /** 1 to 6: how it rains when it is caught, and how that sounds. */
  readonly coinLevel?: number;
  readonly medalPrefab?: string;
  /** A box around its body, in measures of the model. */
  readonly colliderCenterX?: number;
  readonly colliderCenterY?: number;
  readonly colliderCenterZ?: number;
  readonly colliderW?: number;
  readonly colliderH?: number;
  readonly colliderD?: number;
}

/** All that the room shows and plays. Shared by the rooms that are opened on it. */
export interface CorvoRoomArt {
  readonly backgrounds: readonly FrameArt[];
  /**
   * Keyed by each path's own id; of two entries with the same id the later would stay.
   */
  readonly paths: ReadonlyMap<number, CorvoWorldPath>;
  readonly symbols: ReadonlyMap<number, CorvoSymbolConfig>;
  /** Fish whose models couldn't be read are missing here, and in the pond. */
  readonly models: ReadonlyMap<number, CorvoModel>;
  readonly spines: Readonly<Record<CorvoSkeletonName, DecodedSkeleton>>;
  /**
   * Undefined when its skeleton couldn't be read; the room opens without it.
   */
  readonly guide: DecodedSkeleton | undefined;
  /** Addresses by number. */
  readonly sounds: ReadonlyMap<number, string>;
  /** By background. */
  readonly music: readonly (string | undefined)[];
  readonly bossHit: readonly Texture[];
  readonly mouths: MouthArt;
  /** The glow and the star, or none. */
  readonly attachedParticles: readonly Texture[];
  readonly hud: CorvoHudArt;
  readonly scope: CorvoScopeArt;
  /**
   * The levels have the keys 1 to 6, and the tracks are made from the `coin` skeleton.
   */
  readonly coins: { readonly levels: ReadonlyMap<number, CorvoCoinLevel>; readonly tracks: readonly CoinTrack[] };
}

const COIN_LEVELS = [1, 2, 3, 4, 5, 6];

/**
 * The sources are held weakly, so an entry here doesn't keep alive a source that nothing else
 * uses.
 */
const loads = new WeakMap<CorvoSourceAssets, Promise<CorvoRoomArt>>();

/** The art of the installed package, read once however many rooms are opened. */
export async function loadCorvoRoomArt(): Promise<CorvoRoomArt> {
  const source = await CorvoSourceAssets.open();
  return readOnce(loads, source, () => source.files.lossless(() => readCorvoRoomArt(source)));
}

export async function readCorvoRoomArt(source: CorvoSourceAssets): Promise<CorvoRoomArt> {
  // Awaited apart from the art below, so a wrong contract or table ends the load before any of
  // those pictures is asked for.
  const [contract, symbols, levels] = await Promise.all([
    source.files.json(CORVO_CONTRACT).then(readWorldContract),
    source.table(CORVO_TABLES.symbols, 'CORVO_NATIVE_SYMBOL_CONFIG').then(readSymbols),
    source.table(CORVO_TABLES.coins, 'CORVO_NATIVE_COIN_CONFIG').then(readCoinLevels),
  ]);
  // One rejection rejects them all. The guide is caught here, and the mouths and attached
  // particles turn their own failures into empty lists; backgrounds, skeletons, boss hit, HUD and
  // scope have no such fallback.
  const [backgrounds, models, spines, guide, bossHit, mouths, attachedParticles, hud, scope] = await Promise.all([
    Promise.all(CORVO_BACKGROUNDS.map((name) => source.frame(name))),
    readModels(source),
    readSpines(source),
    readSpine(source, path(CORVO_GUIDE)).catch((error: unknown) => {
      console.warn('[tidewyn] CORVO guide unavailable', error);
      return undefined;
    }),
    readBossHit(source),
    readMouths(source),
    readAttachedParticles(source),
    loadHud(source),
    loadScopeArt(source),
  ]);
  // A number without an address is dropped from the map below. `music` keeps its undefined entries
  // instead, because there the position in the list ties a track to its background.
  const sounds = CORVO_SOUNDS.map((number) => [number, source.sound(corvoSoundPath(number))] as const);
  return {
    backgrounds,
    paths: new Map(contract.paths.map((each) => [each.id, each])),
    symbols,
    models,
    spines,
    guide,
    sounds: new Map(sounds.filter((sound): sound is [number, string] => sound[1] !== undefined)),
    music: CORVO_MUSIC.map((track) => source.sound(track)),
    bossHit,
    mouths,
    attachedParticles,
    hud,
    scope,
    coins: { levels, tracks: corvoCoinAnimations(spines.coin) },
  };
}

type Table = Readonly<Record<string, unknown>>;

const isPositive = (value: unknown): value is number => isFinite(value) && value > 0;

/**
 * Goes by the list of symbols and not by the table's keys: a symbol without a sound row refuses
 * the load, and rows for other keys are ignored. Only speed and scale are checked; the optional
 * fields are passed on as the table has them.
 */
const readSymbols = (table: Table): Map<number, CorvoSymbolConfig> =>
  new Map(
    corvoSymbols.map((symbol) => {
      const row = fieldsOf(table[symbol]);
      const isSound = isPositive(row.speed) && isPositive(row.scale);
      return isSound ? [symbol, row as unknown as CorvoSymbolConfig] : fail(`CORVO_NATIVE_SYMBOL_CONFIG: ${symbol}`);
    }),
  );

/**
 * Levels 1 to 6 must all be present. A count of 0 or 101 is refused, as is a timing of 0 or a
 * `fadeOut` that isn't a boolean.
 */
const readCoinLevels = (table: Table): Map<number, CorvoCoinLevel> =>
  new Map(
    COIN_LEVELS.map((level) => {
      const row = fieldsOf(table[level]);
      const { count, scope, firstMoveTiming, secondMoveTiming, collectMoveTiming, fadeOut } = row;
      const isSound =
        isInteger(count, 1, 100) &&
        [scope, firstMoveTiming, secondMoveTiming, collectMoveTiming].every(isPositive) &&
        typeof fadeOut === 'boolean';
      return isSound ? [level, row as unknown as CorvoCoinLevel] : fail(`CORVO_NATIVE_COIN_CONFIG: ${level}`);
    }),
  );

/** One broken fish doesn't keep the room shut, but without any common one paid shots would hit what nobody sees. */
async function readModels(source: CorvoSourceAssets): Promise<Map<number, CorvoModel>> {
  const models = new CorvoOriginalModels(source);
  const found = new Map<number, CorvoModel>();
  // Each symbol catches its own error, so the wait below can't be cut short by one bad model.
  const reading = corvoSymbols.map(async (symbol) => {
    try {
      // Entries arrive in the order in which the loads finish, so look models up by symbol and
      // don't rely on the map's order.
      found.set(symbol, await models.load(symbol));
    } catch (error) {
      console.warn(`[tidewyn] CORVO native model degraded, symbol ${symbol}`, error);
    }
  });
  await Promise.all(reading);
  // Only ids listed in FISH count here; a model of some other symbol doesn't satisfy the check.
  requireValue(
    FISH.some(({ id }) => found.has(id)),
    'SOURCE_ART_MISSING',
  );
  return found;
}

/**
 * The result's type promises a skeleton for every name, so a single one that can't be read rejects
 * the whole record.
 */
async function readSpines(source: CorvoSourceAssets): Promise<CorvoRoomArt['spines']> {
  const reading = Object.entries(CORVO_SKELETONS).map(
    async ([name, at]) => [name, await readSpine(source, at)] as const,
  );
  return Object.fromEntries(await Promise.all(reading)) as CorvoRoomArt['spines'];
}
