/*
 * Puts together what the server needs for one marl game: the rules of its rooms, what clients are
 * shown, and its rule records. The game's traits choose the features. They become factories, so
 * each call makes a new instance for its room, while the course and the table of speeds are made
 * once and serve all rooms under these rules.
 */
import { marlFish } from '../../../v2/src/mirror-marl/fish';
import { OWNED_TANABATA_KIND } from '../../../v2/src/mirror-marl/owned-tanabata';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import { MARL_TRAITS, type MarlTraits } from '../../../v2/src/mirror-marl/traits';
import { marlWorldDescriptor } from '../../../v2/src/mirror-marl/world/contract';
import type { Feature, GameRules, Room } from '../../rooms/room';
import { type FamilyGame, RETURN_SHARE } from '../family-game';
import { Additions } from './addition';
import { Course } from './course';
import { SharedFestival } from './festival';
import { fishRow } from './fish-row';
import { FreeShots } from './free-shots';
import { Freeze } from './freeze';
import { GrantList } from './grants';
import { Growth } from './growth';
import { cannon, Gunnery, projectileRow, SHOT_INTERVAL_MS } from './gunnery';
import { Lasers, LASER_SHARE } from './laser';
import { OwnFestivals } from './own-festivals';
import { toField } from './sea';
import { marlRuleRecords } from './rule-records';
import { SecondStage } from './second-stage';
import { SpecialShots } from './special-shots';
import { marlSpecies } from './species';
import { Weapons } from './weapons';

/**
 * The cast checks nothing. An id without traits throws in marlRules, where the first condition
 * reads them.
 */
export function marlGame(id: number): FamilyGame {
  const sourceId = id as MarlSourceId;
  return {
    rules: marlRules(sourceId),
    presentation: {
      family: 'marl',
      amountScale: 10000,
      symbols: marlFish(sourceId).map(({ id: symbol, speed }) => ({ id: symbol, speed })),
      specialVisuals: {},
      world: marlWorldDescriptor(sourceId),
    },
    ruleRecords: marlRuleRecords(sourceId),
  };
}

/**
 * A maker may look in room.features for one that was made before it. SpecialShots needs FreeShots
 * that way, so its row must stay below that of FreeShots.
 */
type MakeFeature = (room: Room, sourceId: MarlSourceId) => Feature;

/** What a game's traits bring into its rooms. The first that knows a caught fish decides its prize. */
const FEATURES: readonly (readonly [isIn: (traits: MarlTraits) => boolean, make: MakeFeature])[] = [
  [({ weapons }) => weapons !== undefined, (room, sourceId) => new Weapons(room, sourceId)],
  [({ laser }) => laser, (room, sourceId) => new Lasers(room, sourceId)],
  [({ festival }) => festival === 'own', (room) => new OwnFestivals(room)],
  [({ festival }) => festival === 'shared', (room) => new SharedFestival(room)],
  [({ secondStage }) => secondStage, (room) => new SecondStage(room)],
  [({ growth }) => growth, (room) => new Growth(room)],
  [() => true, (room) => new Freeze(room)],
  [({ secondStage }) => secondStage, (room) => new FreeShots(room)],
  [
    ({ secondStage }) => secondStage,
    (room, sourceId) =>
      new SpecialShots(
        room,
        sourceId,
        room.features.find((feature) => feature instanceof FreeShots)!,
      ),
  ],
  [({ secondStage }) => secondStage, (room) => new Additions(room)],
];

function marlRules(sourceId: MarlSourceId): GameRules {
  const traits = MARL_TRAITS[sourceId];
  // The choice is made once, the features later for each room. A game whose one trait is growth
  // gets Growth and then Freeze, which every game has.
  const own = FEATURES.flatMap(([isIn, make]) => (isIn(traits) ? [(room: Room) => make(room, sourceId)] : []));
  const course = new Course(sourceId);
  const speeds = new Map(marlFish(sourceId).map(({ id, speed }) => [id, speed]));
  return {
    sourceId,
    seats: 4,
    shotIntervalMs: SHOT_INTERVAL_MS,
    pushEveryMs: 80,
    crowd: 50,
    species: marlSpecies(sourceId),
    returnShare: RETURN_SHARE,
    setAside: traits.laser ? LASER_SHARE : 0,
    // Each species needs an entry in marlFish under its symbol, or the speed is undefined here.
    travelMs: ({ symbolId }, pathId) => course.travelMs(pathId, speeds.get(symbolId)!),
    // The course answers in the family's sea, while the room reckons in its own field.
    placeOf: (fish, now) => toField(course.placeOf(fish, now)),
    // A player's own festival fish takes no hits; its owner claims it by a request to
    // OwnFestivals.
    canHit: ({ species }) => species.kind !== OWNED_TANABATA_KIND,
    targetGone: 'MIRROR_MARL_LOCK_TARGET_UNAVAILABLE',
    arm: cannon,
    fishRow: (fish) => fishRow(sourceId, fish),
    projectileRow,
    features: [() => new GrantList(), () => new Gunnery(sourceId), ...own],
  };
}
