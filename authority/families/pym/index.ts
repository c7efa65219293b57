/*
 * Puts together the definition of a game for each source pack: the rules by which a room runs,
 * what clients need to present it, and the features beyond plain shooting. Most rules only bind
 * the pack to helpers that look up its fish, paths and weapons. Features are listed as factories
 * because they keep state, such as magazines or pots, that belongs to one room.
 */
import { PYM_VIEWPORT_MAX_WIDTH } from '../../../v2/src/combat/PymViewport';
import { pymWorldStamp } from '../../../v2/src/combat/world-stamps';
import { originalPymCanHit } from '../../../v2/src/numeric/pym-weapons';
import { fail } from '../../../v2/src/primitives';
import { PYM_RULES } from '../../../v2/src/pym/rules';
import { pymNativeShotInterval, pymPaidTypes, pymWeapon } from '../../../v2/src/pym/weapons';
import type { SourcePackId } from '../../../v2/src/records/source-pack';
import { fishFields } from '../../rooms/fish-fields';
import type { Feature, FireOrder, GameRules, Room, Weapon } from '../../rooms/room';
import { type FamilyGame, RETURN_SHARE } from '../family-game';
import { Awards } from './awards';
import { BonusGames } from './bonus-games';
import { BULLET_SPEED } from './bullets';
import { Chains } from './chains';
import { formationOf, frozenSpeed, placeOf, travelMs } from './course';
import { Frost } from './frost';
import { Magazines } from './magazines';
import { POT_SHARE, SavingsPot } from './pot';
import { pymSpecies } from './species';
import { Tide } from './tide';
import { FortuneWheel } from './wheel';
import { winkOf, Winks } from './winks';

export function pymGame(pack: SourcePackId): FamilyGame {
  return {
    rules: pymRules(pack),
    presentation: {
      family: 'pym',
      amountScale: 10000,
      world: { sourceId: pack, ...pymWorldStamp() },
      specialVisuals: {},
      paidBulletTypes: pymPaidTypes(pack),
    },
  };
}

/** Bonus games and weapons beyond ordinary play. The first that knows a caught fish decides its prize. */
const FEATURES: Record<SourcePackId, readonly ((room: Room) => Feature)[]> = {
  7001: [
    (room) => new Tide(room),
    (room) => new Magazines(room, 7001),
    (room) => new FortuneWheel(room),
    (room) => new Awards(room, 7001),
    (room) => new Frost(room, 7001),
  ],
  7003: [
    (room) => new Magazines(room, 7003),
    (room) => new Chains(room),
    (room) => new BonusGames(room, 7003),
    (room) => new Awards(room, 7003),
    (room) => new SavingsPot(room),
  ],
  7004: [
    (room) => new Magazines(room, 7004),
    (room) => new BonusGames(room, 7004),
    (room) => new Awards(room, 7004),
    (room) => new Frost(room, 7004),
    (room) => new Winks(room),
  ],
};

/**
 * The share set aside follows the pack's hasPot flag, while the pot itself is a feature listed for
 * 7003. The two have to change together, or stakes would be held back for a pot that no one can
 * open.
 */
function pymRules(pack: SourcePackId): GameRules {
  return {
    sourceId: pack,
    seats: 4,
    shotIntervalMs: pymNativeShotInterval(pack),
    // Bonus games judge their steps by the last state's time, so that must not lie far back.
    pushEveryMs: 45,
    crowd: 60,
    abreast: true,
    species: pymSpecies(pack),
    widestView: PYM_VIEWPORT_MAX_WIDTH,
    returnShare: RETURN_SHARE,
    setAside: PYM_RULES[pack].hasPot ? POT_SHARE : 0,
    // Here and in placeOf below, the call reaches the imported function of the same name, since an
    // object's keys aren't in scope inside its own arrows.
    travelMs: ({ symbolId }, pathId) => travelMs(pack, symbolId, pathId),
    placeOf: (fish, now) => placeOf(pack, fish, now),
    canHit: ({ species }, weapon) => originalPymCanHit(pack, species.symbolId, weapon.type),
    targetGone: 'PYM_LOCK_TARGET_UNAVAILABLE',
    arm: (order) => cannon(pack, order),
    // Clients compute a fish's place from this row, so whatever changes the result of placeOf must
    // be sent here too.
    fishRow(fish) {
      const { multiple, place, offsetX, offsetY, ring, freezeSpans } = fish;
      // The fields are written into the object that fishFields returns, so that has to be a new
      // one at each call.
      const row = Object.assign(fishFields(fish), { multiple, position: place });
      // Compared with undefined, as an offset of 0 is a real value and has to be sent.
      if (offsetX !== undefined) Object.assign(row, { offsetX, offsetY });
      if (ring) Object.assign(row, { dragonFormation: formationOf(fish) });
      // The spans alone don't say how far the fish drifts while frozen, so its speed factor goes
      // with them.
      if (freezeSpans.length > 0) Object.assign(row, { freezeSpans, freezeSpeedFactor: frozenSpeed(pack, fish) });
      return row;
    },
    projectileRow: ({ id, seat, order, weapon }) => ({
      projectileId: id,
      sessionId: seat.sessionId,
      shotSeq: order.seq,
      seat: seat.number,
      power: weapon.power,
      free: weapon.grantId !== undefined,
    }),
    features: FEATURES[pack],
  };
}

/** The seat's own cannon: the ordinary one, or a paid one at a multiple of the bet. */
function cannon(pack: SourcePackId, order: FireOrder): Weapon {
  const { power, weapon: asked } = order;
  // An order that names no weapon means the ordinary cannon, type 0.
  const type = asked === undefined ? 0 : Number(asked);
  const intervalMs = pymNativeShotInterval(pack, type);
  // Any other type belongs to a magazine, and that is empty.
  const ratio = type === 0 ? 1 : (pymWeapon(pack, type)?.price ?? fail('FREE_WEAPON_IN_FLIGHT'));
  // At power 1000 the ordinary cannon costs 1000, and one with a price of 5 costs 5000.
  const cost = power * ratio;
  // Cost and stake are equal because the player pays for this shot himself; a round from a
  // magazine costs 0 but still has its power as stake. The stake is what a critical is measured
  // against.
  return { type, power, cost, stake: cost, intervalMs, speed: BULLET_SPEED, ...winkOf(pack, type, order) };
}
