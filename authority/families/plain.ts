import { dragonPathLength, sampleDragonPath } from '../../v2/src/combat/dragon-paths';
import { sha256 } from '../../v2/src/combat/sha256';
import { sourcePack } from '../../v2/src/numeric/source-packs';
import type { ServerMs } from '../../v2/src/records/authority';
import type { Fish, GameRules, Species } from '../rooms/room';
import { shotFields } from '../rooms/shooting';
import { RETURN_SHARE } from './family-game';

/** Multiples from the smallest fish up; later symbols of a long list repeat the last. */
const MULTIPLES = [2, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 15, 18, 20, 25, 30, 35, 40, 50, 60, 80, 100, 120, 150, 200];

const WORLD_UNITS_PER_SECOND = 90;
const BULLET_SPEED = 1000;

/**
 * Ordinary fish of a family whose own tables aren't here yet: symbols with rising multiples on the shared curves,
 * which count from `firstPath` on. Symbols from `special` on are published but don't come.
 */
export function plainSpecies(symbols: readonly number[], special: number, firstPath: number): Species[] {
  const paths = curves().map((_, index) => firstPath + index);
  return symbols.map((symbolId, index) => {
    const multiple = MULTIPLES[Math.min(index, MULTIPLES.length - 1)]!;
    return {
      symbolId,
      kind: 'fish',
      prizes: [{ multiple, weight: 1 }],
      weight: symbolId >= special ? 0 : 1 / Math.sqrt(multiple),
      shoal: multiple <= 5 ? [3, 7] : multiple <= 12 ? [1, 3] : [1, 1],
      radius: 22 + 4 * Math.min(20, index),
      paths,
    };
  });
}

/** The curves that cross the field; the others belong to formations. */
const curves = () => sourcePack().paths.filter(({ id, type }) => type !== 0 && id % 100 < 30);

/** Names the world of the plain rooms until the family's own geometry names it. */
export const plainStamp = (version: string) => ({
  version,
  sha256: sha256(JSON.stringify([version, curves().map(({ controlPoints }) => controlPoints)])),
});

interface PlainGame {
  sourceId: number;
  seats: number;
  shotIntervalMs: number;
  species: readonly Species[];
  firstPath: number;
  targetGone: string;
}

/** The common form that all families share. A family spreads it and replaces what it does otherwise. */
export function plainRules({ sourceId, seats, shotIntervalMs, species, firstPath, targetGone }: PlainGame): GameRules {
  const keys = curves().map(({ id }) => `dragon7001_p${id}`);
  const keyOf = (pathId: number) => keys[pathId - firstPath]!;
  const placeOf = ({ pathId, bornAt, travelMs }: Fish, now: ServerMs) =>
    sampleDragonPath(keyOf(pathId), (now - bornAt) / travelMs);

  return {
    sourceId,
    seats,
    shotIntervalMs,
    pushEveryMs: 80,
    crowd: 50,
    species,
    returnShare: RETURN_SHARE,
    setAside: 0,
    travelMs: (_, pathId) => (dragonPathLength(keyOf(pathId))! / WORLD_UNITS_PER_SECOND) * 1000,
    placeOf,
    canHit: () => true,
    targetGone,
    arm: ({ power, weapon }) => ({
      type: typeof weapon === 'number' ? weapon : 0,
      power,
      cost: power,
      stake: power,
      intervalMs: shotIntervalMs,
      speed: BULLET_SPEED,
    }),
    fishRow(fish, now) {
      const { id, species: kind, pathId, bornAt, expiresAt, multiple, place, generation } = fish;
      const ahead = placeOf(fish, now + 30);
      const rotation = Math.atan2(ahead.y - place.y, ahead.x - place.x);
      const { symbolId } = kind;
      return {
        id,
        symbolId,
        kind: kind.kind,
        pathId,
        bornAt,
        expiresAt,
        generation,
        position: place,
        rotation,
        multiple,
      };
    },
    projectileRow: (shot, now) => ({ ...shotFields(shot), at: now }),
    features: [],
  };
}
