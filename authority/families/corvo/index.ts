/*
 * Puts the family's rules together: fixed numbers, species and the features that are made for each
 * room. Gunnery gives shots a weapon, canHit later asks that weapon which fish it swims past, and
 * projectileRow turns shots into rows. Some features hold on to another one, so the order of the
 * list is also the order in which they can be built.
 */
import { CORVO_SOURCE_ID, corvoShotIntervalMs } from '../../../v2/src/mirror-corvo/geometry';
import { fail } from '../../../v2/src/primitives';
import type { Feature, GameRules, Room } from '../../rooms/room';
import { type FamilyGame, RETURN_SHARE } from '../family-game';
import { BossVisits } from './boss-visits';
import { Bosses } from './bosses';
import { fishRow, placeOf, travelMs } from './course';
import { GaussCannons } from './gauss';
import { Gunnery, projectileRow, type CorvoWeapon } from './gunnery';
import { LIGHTNING_SHARE, LightningCannons } from './lightning';
import { Scene } from './scene';
import { ScopeFish } from './scope-fish';
import { Shoals } from './shoals';
import { corvoSpecies } from './species';

export const corvoGame = (): FamilyGame => ({
  rules: corvoRules(),
  presentation: { family: 'corvo', amountScale: 10000 },
});

/**
 * Searches the features that the room already has, so the one sought must stand earlier in the
 * list. Nothing checks this, and a miss would come back as undefined.
 */
const find = <Found extends Feature>(room: Room, kind: new (...args: never[]) => Found): Found =>
  room.features.find((feature): feature is Found => feature instanceof kind)!;

/** Made when the server starts: it has taken the published package's world by then. */
const corvoRules = (): GameRules => ({
  sourceId: CORVO_SOURCE_ID,
  seats: 4,
  shotIntervalMs: corvoShotIntervalMs,
  pushEveryMs: 80,
  // The family's own shoals come.
  crowd: 0,
  species: corvoSpecies(),
  returnShare: RETURN_SHARE,
  setAside: LIGHTNING_SHARE,
  travelMs: ({ symbolId }, pathId) => travelMs(symbolId, pathId),
  placeOf,
  // The cast checks nothing at run time, so a weapon that gets here must bring its own passes.
  canHit: ({ species }, weapon) => !(weapon as CorvoWeapon).passes(species.symbolId),
  targetGone: 'MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE',
  // The gunnery arms every shot.
  arm: () => fail('WEAPON_INVALID'),
  fishRow,
  projectileRow,
  // The first that knows a weapon or a caught fish decides it.
  features: [
    (room) => new GaussCannons(room),
    (room) => new Gunnery(room),
    (room) => new ScopeFish(room),
    (room) => new Bosses(room),
    (room) => new LightningCannons(room, find(room, GaussCannons)),
    () => new Scene(),
    (room) => new Shoals(room),
    (room) => new BossVisits(room, find(room, Scene)),
  ],
});
