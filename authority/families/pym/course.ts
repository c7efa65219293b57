import { dragonDuration, dragonPosition, DRAGON_SPEED, RING } from '../../../v2/src/combat/dragon-geometry';
import { dragonSymbol } from '../../../v2/src/numeric/source-packs';
import { speciesKey } from '../../../v2/src/pym/capture/species';
import { pathDelay } from '../../../v2/src/pym/path-delay';
import { PYM_RULES } from '../../../v2/src/pym/rules';
import type { ServerMs } from '../../../v2/src/records/authority';
import type { Point } from '../../../v2/src/records/geometry';
import type { SourcePackId } from '../../../v2/src/records/source-pack';
import type { FishFormation } from '../../../v2/src/records/view-fish';
import type { Fish } from '../../rooms/room';

const course = (pack: SourcePackId, symbolId: number, pathId: number, bornAt: ServerMs) => ({
  species: `dragon${pack}_${symbolId}`,
  pathKey: `dragon${pack}_p${pathId}`,
  bornAt,
});

export const travelMs = (pack: SourcePackId, symbolId: number, pathId: number) =>
  dragonDuration(course(pack, symbolId, pathId, 0));

/** The share of its speed that a frozen fish keeps. */
export const frozenSpeed = (pack: SourcePackId, { species }: Fish): number =>
  PYM_RULES[pack].frozenFishDrift ? dragonSymbol(speciesKey(pack, species.symbolId))!.sourceSymbol.frzSpeed : 0;

/** Clients work out the same place from the fish's row, to the last digit. */
export function placeOf(pack: SourcePackId, fish: Fish, now: ServerMs): Point {
  const { offsetX, offsetY, travelMs: whole } = fish;
  const from = fish.bornAt + pathDelay(fish, now, 1 - frozenSpeed(pack, fish));
  const { species, pathKey, bornAt } = course(pack, fish.species.symbolId, fish.pathId, from);
  // Field by field: spreads would take six times as long as all the rest, for every fish at every step.
  const way = { species, pathKey, bornAt, travelMs: whole, offsetX, offsetY, dragonFormation: formationOf(fish) };
  return dragonPosition(way, DRAGON_SPEED, now);
}

export const formationOf = ({ ring }: Fish): FishFormation | undefined => ring && { strategy: RING, ...ring };
