import type { Point } from '../../../../../engine/index';
import { TANABATA_SYMBOL } from '../../../../src/mirror-marl/owned-tanabata';
import type { MirrorMarlWorldCatalog } from '../../../../src/mirror-marl/world/contract';
import { routeLength, routePoint, type MarlPath } from '../../../../src/mirror-marl/world/route';
import { tanabataPathPhase } from '../../../../src/mirror-marl/world/tanabata-path';
import { fieldsOf, isFinite, list } from '../../../../src/packages/model/records';
import { requireValue, type Fields } from '../../../../src/primitives';
import type { CatalogGame } from '../../../../src/records/hall';

export interface FishPose extends Point {
  /** Radians in the world, y upwards. */
  readonly rotation: number;
  /** Where its way begins. */
  readonly entryX: number;
}

/** World units in a sixtieth of a second, by symbol. */
export type Speeds = ReadonlyMap<number, number>;

/** As the authority tells them: it hits the fish where it lets them swim, whatever their package says. */
export const speedsOf = ({ presentation }: CatalogGame): Speeds =>
  new Map(
    list(presentation.symbols)
      .map(fieldsOf)
      .flatMap(({ id, speed }) => (isFinite(id) && isFinite(speed) && speed > 0 ? [[id, speed]] : [])),
  );

const STEP = 0.0001;

/** Where each fish of a game is after a time in the water. */
export class Routes {
  private readonly paths: ReadonlyMap<number, MarlPath>;
  /** The authority's own. Without them those of the package count. */
  speeds: Speeds = new Map();

  constructor(
    private readonly world: MirrorMarlWorldCatalog,
    private readonly fish: ReadonlyMap<number, Fields>,
    private readonly hasFestival = false,
  ) {
    this.paths = new Map(world.paths.map((path) => [path.id, path]));
  }

  /** The festival fish swims a tour of many paths. */
  isTanabata(symbolId: number): boolean {
    return this.hasFestival && symbolId === TANABATA_SYMBOL;
  }

  pose(symbolId: number, pathId: number, elapsedMs: number): FishPose {
    const phase = this.isTanabata(symbolId) ? tanabataPathPhase(this.world.paths, elapsedMs) : undefined;
    const path = this.paths.get(phase?.pathId ?? pathId);
    const speed = this.speeds.get(symbolId) ?? fieldsOf(this.fish.get(symbolId)?.Fish).Speed;
    requireValue(path && isFinite(speed) && speed > 0, 'MARL_NATIVE_FISH_ROUTE');
    const share = phase?.fraction ?? Math.min(1, (elapsedMs * speed * 60) / 1000 / routeLength(path));
    requireValue(Number.isFinite(share), 'MIRROR_MARL_WORLD_PATH_TIME');
    const at = routePoint(path, share);
    // At its end it keeps the heading of its last step.
    const [from, to] = share >= 1 ? [routePoint(path, 1 - STEP), at] : [at, routePoint(path, share + STEP)];
    return { ...at, rotation: Math.atan2(to.y - from.y, to.x - from.x), entryX: path.points[0]!.x };
  }
}
