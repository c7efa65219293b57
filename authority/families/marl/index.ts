import { marlFish } from '../../../v2/src/mirror-marl/fish';
import { OWNED_TANABATA_KIND } from '../../../v2/src/mirror-marl/owned-tanabata';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import { marlWorldDescriptor } from '../../../v2/src/mirror-marl/world/contract';
import type { Feature, GameRules, Room } from '../../rooms/room';
import { type FamilyGame, NINE_BETS, RETURN_SHARE } from '../family-game';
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
    bets: NINE_BETS,
  };
}

type MakeFeature = (room: Room) => Feature;

/** The first that knows a caught fish decides its prize. */
const FEATURES: Record<MarlSourceId, readonly MakeFeature[]> = {
  5001: [(room) => new Weapons(room), (room) => new Growth(room), (room) => new Freeze(room)],
  5004: [(room) => new Lasers(room), (room) => new OwnFestivals(room), (room) => new Freeze(room)],
  5005: [(room) => new SharedFestival(room), (room) => new Freeze(room)],
  5009: [
    (room) => new Weapons(room),
    (room) => new SecondStage(room),
    (room) => new Growth(room),
    (room) => new Freeze(room),
    (room) => new FreeShots(room),
    (room) =>
      new SpecialShots(
        room,
        room.features.find((feature) => feature instanceof FreeShots)!,
      ),
    (room) => new Additions(room),
  ],
};

function marlRules(sourceId: MarlSourceId): GameRules {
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
    setAside: sourceId === 5004 ? LASER_SHARE : 0,
    travelMs: ({ symbolId }, pathId) => course.travelMs(pathId, speeds.get(symbolId)!),
    placeOf: (fish, now) => toField(course.placeOf(fish, now)),
    canHit: ({ species }) => species.kind !== OWNED_TANABATA_KIND,
    targetGone: 'MIRROR_MARL_LOCK_TARGET_UNAVAILABLE',
    arm: cannon,
    fishRow: (fish) => fishRow(sourceId, fish),
    projectileRow,
    features: [() => new GrantList(), () => new Gunnery(sourceId), ...FEATURES[sourceId]],
  };
}
