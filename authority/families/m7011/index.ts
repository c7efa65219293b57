/*
 * Assembles the family's rules, features and presentation into one game. The rules point to plain
 * functions for courses, aiming and rows, while whatever a room must remember lives in its
 * features. Those find each other through the room's feature list, so leaving one out breaks the
 * others that look it up.
 */
import { SOURCE_SPECIAL_CONTRACT } from '../../../v2/src/mirror7011/specials/source-special';
import { BONUS_FISH } from '../../../v2/src/mirror7011/specials/symbols';
import { PAID_CANNONS } from '../../../v2/src/mirror7011/weapons';
import { mirror7011WorldStamp } from '../../../v2/src/mirror7011/world/stamp';
import type { GameRules } from '../../rooms/room';
import { type FamilyGame, RETURN_SHARE } from '../family-game';
import { Background } from './background';
import { Bonuses } from './bonuses';
import { Bowls, BOWL_SHARE } from './bowls';
import { fishRow, placeOf, travelMs } from './course';
import { canHit, cannon, Gunnery, projectileRow, SHOT_INTERVAL_MS, TARGET_GONE } from './gunnery';
import { Jackpots, JACKPOT_SHARE } from './jackpots';
import { Magazines } from './magazines';
import { m7011RuleRecords } from './rule-records';
import { SourceStates } from './source-states';
import { M7011_SPECIES } from './species';
import { Specials } from './specials';

/**
 * The features are given as functions so that each room gets instances of its own. Magazines must
 * stand before Bonuses: it passes on fish that it has no prize for, whereas Bonuses answers for
 * every fish and would take the crates as well.
 */
const m7011Rules = (sourceId: number): GameRules => ({
  sourceId,
  seats: 3,
  shotIntervalMs: SHOT_INTERVAL_MS,
  // Its pages follow positions over at most 150 ms.
  pushEveryMs: 50,
  crowd: 50,
  species: M7011_SPECIES,
  returnShare: RETURN_SHARE,
  setAside: BOWL_SHARE + JACKPOT_SHARE,
  // The path alone decides the time; the first argument plays no part.
  travelMs: (_, pathId) => travelMs(pathId),
  placeOf,
  canHit,
  targetGone: TARGET_GONE,
  arm: cannon,
  fishRow,
  projectileRow,
  // The first that knows a caught fish decides its prize.
  features: [
    () => new Gunnery(),
    (room) => new Magazines(room),
    (room) => new Bonuses(room),
    (room) => new Specials(room),
    (room) => new Jackpots(room),
    (room) => new Bowls(room),
    (room) => new SourceStates(room),
    (room) => new Background(room),
  ],
});

export const m7011Game = (sourceId: number): FamilyGame => ({
  rules: m7011Rules(sourceId),
  presentation: {
    family: 'm7011',
    amountScale: 10000,
    world: { ...mirror7011WorldStamp() },
    specialVisuals: {},
    paidBulletTypes: [...PAID_CANNONS.keys()],
    sourceSpecialContract: SOURCE_SPECIAL_CONTRACT,
    enabledSpecialSymbols: [...BONUS_FISH],
  },
  ruleRecords: m7011RuleRecords(),
});
