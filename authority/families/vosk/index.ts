/*
 * Builds a whole game from its source id: the rules that rooms run by, the settings that
 * presentations see, and the rule records. When a room opens, the one entry in the rules' features
 * makes a Table for it, with Gunnery and Showcase first and then the parts that PARTS names for
 * the game. Parts that work on the same grants or bosses are handed the same object, so they have
 * to be built in order of need.
 */
import {
  PELKO_BOSS_PATH,
  CALM_PATHS,
  PELKO_SUMMON_PATH,
  QUICK_PATHS,
  WD_BOSS_PATHS,
} from '../../../v2/src/vosk/paths/path-table';
import { VOSK_CANNONS } from '../../../v2/src/vosk/cannons';
import type { VoskSourceId } from '../../../v2/src/vosk/products';
import { weaponLevels } from '../../../v2/src/vosk/weapons';
import { voskWorldStamp } from '../../../v2/src/vosk/world-stamp';
import type { GameRules, Room } from '../../rooms/room';
import { type FamilyGame, RETURN_SHARE } from '../family-game';
import { Backpacks } from './features/backpack';
import { Bosses } from './features/bosses';
import { pondPlace, travelMs } from './course';
import { fishRow } from './fish-row';
import { FreeShots } from './features/free-shots';
import { GrantBook } from './grants';
import { armCannon, BULLET_SPEED, Gunnery, isRangeWeapon, projectileRow } from './gunnery';
import { Lasers } from './features/laser';
import { LuckyChests, luckyShare, luckyThreshold } from './features/lucky';
import { PaidBonuses } from './features/paid-bonuses';
import { PelkoChains } from './features/pelko-chains';
import { toField } from './pond';
import { Props } from './features/props';
import { RangeShots } from './features/range-shots';
import { HOARD_SHARE, Roars } from './features/roars';
import { voskRuleRecords } from './rule-records';
import { Showcase } from './showcase';
import { voskSpecies } from './species';
import { StagedBonuses } from './features/stages';
import { Table, type TablePart } from './table';
import { ThrownBombs } from './features/thrown-bombs';
import { Waves } from './features/waves';

/**
 * Goes into the rules, from where armCannon copies it into the weapon it makes.
 */
const SHOT_INTERVAL_MS = 200;

export function voskGame(id: number): FamilyGame {
  // The cast checks nothing at run time, so the id has to be one of the four keys that OWN_PATHS
  // and PARTS hold.
  const sourceId = id as VoskSourceId;
  return {
    rules: voskRules(sourceId),
    presentation: {
      family: 'vosk',
      amountScale: 10000,
      world: { ...voskWorldStamp() },
      specialVisuals: {},
      settings: {
        weapons: weaponLevels(sourceId).map((level) => ({ level, speed: BULLET_SPEED, catchNum: 1 })),
        allowedPathIds: [...QUICK_PATHS, ...CALM_PATHS, ...OWN_PATHS[sourceId]],
        cannonPositions: VOSK_CANNONS[sourceId],
        luckyProgress: luckyThreshold(sourceId),
        ...(sourceId === 38003 && { sourceSpeeds: Array.from({ length: 24 }, () => 1) }),
      },
    },
    ruleRecords: voskRuleRecords(sourceId),
  };
}

/** Ways that only some fish take. */
const OWN_PATHS: Readonly<Record<VoskSourceId, readonly number[]>> = {
  14003: [],
  38001: [],
  38002: WD_BOSS_PATHS,
  38003: [PELKO_SUMMON_PATH, PELKO_BOSS_PATH],
};

/** What the two oldest games share: purses, spins, lasers, bombs, and a chest that fills. */
function reefParts(room: Room, withBackpack: boolean): TablePart[] {
  // One book for each room: the parts that give grants all write to this one, and it stands in the
  // list itself so that Table reaches it.
  const book = new GrantBook(room);
  const freeShots = new FreeShots(room, book);
  const lasers = new Lasers(room, book);
  const stages = new StagedBonuses(room, book);
  const bombs = new ThrownBombs(room, book);
  // The order counts. Table takes the first weapon or prize that a part offers, so an earlier part
  // wins over a later one.
  return [
    book,
    freeShots,
    lasers,
    stages,
    new PaidBonuses(room),
    ...(withBackpack ? [bombs, new Backpacks(room, itemGames(freeShots, stages, { lasers, bombs }))] : []),
    new LuckyChests(room),
    new Waves(room),
  ];
}

function deepParts(room: Room): TablePart[] {
  // Neither lasers nor bombs exist here, so itemGames is called below without them.
  const book = new GrantBook(room);
  const freeShots = new FreeShots(room, book);
  const stages = new StagedBonuses(room, book);
  return [
    book,
    freeShots,
    stages,
    new PaidBonuses(room),
    new Backpacks(room, itemGames(freeShots, stages)),
    new RangeShots(room),
    new Bosses(room),
    new Waves(room),
  ];
}

function pelkoParts(room: Room): TablePart[] {
  // Roars and Props work on the very bosses that Table steps, so this object is made first and
  // shared. A second Bosses would keep a state of its own.
  const bosses = new Bosses(room);
  return [new PelkoChains(room), bosses, new Roars(room, bosses), new Props(room, bosses)];
}

/**
 * Lets the backpack start games through the same objects that stand in the room's list, without
 * knowing their classes.
 */
const itemGames = (
  freeShots: FreeShots,
  stages: StagedBonuses,
  { lasers, bombs }: { lasers?: Lasers; bombs?: ThrownBombs } = {},
): ConstructorParameters<typeof Backpacks>[1] => ({
  freeShots: (terms, item) => freeShots.give(terms, item),
  // The assertion holds only where lasers were passed, as reefParts does. In deepParts this entry
  // and the bomb's have nothing behind them and must not be called.
  laser: (terms, item) => lasers!.give(terms, item),
  bomb: (terms, item) => bombs!.give(terms, item),
  stages: (terms, kind, sourceSymbolId, item) => stages.give(terms, kind, sourceSymbolId, item),
});

/**
 * Functions instead of finished lists, because the rules of a game serve many rooms and each room
 * needs parts with their own state.
 */
const PARTS: Readonly<Record<VoskSourceId, (room: Room) => TablePart[]>> = {
  14003: (room) => reefParts(room, false),
  38001: (room) => reefParts(room, true),
  38002: deepParts,
  38003: pelkoParts,
};

function voskRules(sourceId: VoskSourceId): GameRules {
  return {
    sourceId,
    seats: 4,
    shotIntervalMs: SHOT_INTERVAL_MS,
    // The lightning's ball and the boss stand still when no state has come for 100 ms.
    pushEveryMs: 60,
    crowd: 50,
    species: voskSpecies(sourceId),
    returnShare: RETURN_SHARE,
    setAside: sourceId === 38003 ? HOARD_SHARE : luckyShare(sourceId),
    // The path alone decides the time. The release function in newcomers calls travelMs directly,
    // so both have to stay in step.
    travelMs: (_, pathId) => travelMs(pathId),
    // The course is reckoned in pond units with y upwards, the room in field units with y
    // downwards. The pond's middle, 960 and 540, becomes 640 and 360.
    placeOf: (fish, now) => toField(pondPlace(fish, now)),
    canHit: (_, weapon) => !isRangeWeapon(sourceId, weapon),
    targetGone: 'VOSK_LOCK_UNAVAILABLE',
    arm: armCannon,
    fishRow: (fish, now) => fishRow(sourceId, fish, now),
    projectileRow,
    features: [(room) => new Table(room, [new Gunnery(sourceId), new Showcase(room), ...PARTS[sourceId](room)])],
  };
}
