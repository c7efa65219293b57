/*
 * Holds the fish that the authority names, and makes, moves and ends their counterparts in the
 * hosted game. A contract has to be configured first, since `take` accepts a fish only if its path
 * is known. `sync` then creates the fish whose time has come and removes those that have expired,
 * while `seen` keeps an id that it holds from being created again. Fish without a motion swim the
 * game's own routes, which `applyPaths` fills with the contract's points. Those with one are taken
 * off their route and placed by the authority's time, at first in `create` and then through
 * `follow`.
 */
import { isCorvoSymbol } from '../../../../../v2/src/mirror-corvo/source/symbols';
import type { MirrorCorvoWorldContract } from '../../../../../v2/src/mirror-corvo/world/contract';
import { turnOf } from '../../../../../v2/src/mirror-corvo/world/axes';
import { mirrorCorvoPose, type CorvoMotion, type CorvoWorldPath } from '../../../../../v2/src/mirror-corvo/world/pose';
import { RecentMap } from '../../../../../v2/src/projection/recent';
import { isRecord, requireValue } from '../../../../../v2/src/primitives';
import type { AuthorityFish, ServerMs } from '../../../../../v2/src/records/authority';
import type { EngineNode } from '../engine';
import { valueAt } from '../forms';
import type { GameSymbol, SymbolController } from '../modules';
import { moveTo } from '../nodes';
import type { HostedGame } from '../page';
import { visiblePlane } from '../plane';
import { takeSteps } from '../steps';
import { pathsOf } from './contract';
import type { WorldReport } from './report';
import { hasRoutes, setRoute } from './routes';

/**
 * Bounds one list given to `take`, not the map, which also keeps the fish of earlier lists.
 */
const MOST_FISH = 256;
const MOST_SEEN = 4096;
/** These wait for their pictures. */
const FIRST_LARGE_BOSS = 103;
const LAST_BOSS = 105;

export interface WorldFish extends AuthorityFish {
  controllerId: string;
  motion?: CorvoMotion;
}

/** Puts the authority's fish into the game, and lets them swim the contract's ways. */
export class Pond {
  catalog: MirrorCorvoWorldContract | undefined;
  readonly fish = new Map<string, WorldFish>();
  /** Fish that were in the game, or were caught: they don't come again. */
  readonly seen = new RecentMap<string, true>(MOST_SEEN);
  private paths: ReadonlyMap<number, CorvoWorldPath> = new Map();
  private pathsApplied = false;
  /** The fish that a controller carries. */
  private readonly carried = new WeakMap<SymbolController, string>();

  constructor(
    private readonly game: HostedGame,
    private readonly report: WorldReport,
  ) {}

  configure(contract: unknown): void {
    requireValue(!this.catalog, 'MIRROR_CORVO_WORLD_CONTRACT');
    // Comes before the catalog is set: should it throw, the pond still counts as not configured
    // and can be given another contract.
    this.paths = pathsOf(contract);
    this.catalog = contract as MirrorCorvoWorldContract;
  }

  /**
   * Adds to the fish or replaces them by id; those that the list leaves out stay. Rows are stored
   * as they are checked, so the ones before an unsound row are kept although the call throws.
   */
  take(list: readonly unknown[]): void {
    requireValue(list.length <= MOST_FISH, 'MIRROR_CORVO_WORLD');
    for (const fish of list) {
      requireValue(isRecord(fish) && this.isSound(fish as unknown as WorldFish), 'MIRROR_CORVO_FISH');
      const row = fish as unknown as WorldFish;
      this.fish.set(row.id, { ...row });
    }
  }

  private isSound(fish: WorldFish): boolean {
    const { id, controllerId, symbolId, pathId, bornAt, expiresAt } = fish;
    return (
      isCorvoSymbol(symbolId) &&
      typeof id === 'string' &&
      typeof controllerId === 'string' &&
      Number.isFinite(bornAt) &&
      Number.isFinite(expiresAt) &&
      this.paths.has(pathId) &&
      this.validMotion(fish)
    );
  }

  /**
   * A motion is optional. A fish that has one must be the first of its controller, as `c7-1` is of
   * `c7`, because a controller carries one such fish and `create` makes only that one. Its path
   * needs axes, too.
   */
  validMotion({ id, controllerId, pathId, motion }: WorldFish): boolean {
    if (motion === undefined) return true;
    if (!isRecord(motion) || id !== `${controllerId}-1` || !this.paths.get(pathId)?.axes) return false;
    const { speed, reverse, mirror, invert, zLayer, rowOffset } = motion as CorvoMotion;
    return (
      Number.isFinite(speed) &&
      speed > 0 &&
      [reverse, mirror, invert].every((flag) => typeof flag === 'boolean') &&
      [zLayer, rowOffset].every(Number.isFinite)
    );
  }

  /** It was caught: the game itself shows how it goes. */
  forget(id: string): void {
    this.fish.delete(id);
    this.seen.set(id, true);
  }

  /** Ends a fish that leaves uncaught. */
  remove(id: string): void {
    this.fish.delete(id);
    const symbol = this.symbolOf(id);
    // A fish that was never created ends here. It isn't marked as seen, so a later list can still
    // bring it.
    if (!symbol) return;
    const controller = this.controllerOf(id);
    if (controller) controller.moveCompleted();
    else symbol.recycle();
    this.report.removed++;
  }

  /** While it is in the game. */
  private symbolOf(id: string): (GameSymbol & { readonly node: EngineNode }) | undefined {
    const symbol = valueAt(this.game.proxy('SymbolCenterProxy')?.symbolMap, id);
    return symbol?.node?.isValid ? (symbol as GameSymbol & { readonly node: EngineNode }) : undefined;
  }

  /**
   * The component sits on the parent of the symbol's node, so a controller can be found only while
   * its symbol is in the game.
   */
  controllerOf(id: string): SymbolController | undefined {
    const type = this.game.mod('SymbolControllerComponent');
    return (type && this.symbolOf(id)?.node.parent?.getComponent(type)) ?? undefined;
  }

  // ── In the game ────────────────────────────────────────────────────────────────────────────────────────────────

  /** Whether the game can take fish. */
  get isOpen(): boolean {
    const routes = this.game.proxy('PathProxy');
    return Boolean(this.game.proxy('SymbolCenterProxy')?.symbolLayer) && routes !== undefined && hasRoutes(routes);
  }

  /** The game's ways become the contract's, once. */
  applyPaths(): void {
    if (this.pathsApplied) return;
    // Set before the work, so that a failure isn't repeated at every poll.
    this.pathsApplied = true;
    // Taken for granted, as the caller asks `isOpen` first.
    const routes = this.game.proxy('PathProxy')!;
    const RouteData = this.game.mod('RouteData');
    for (const { id, points } of this.paths.values()) {
      // Points at 0, 2 and 5 give a running time of 5, durations of 0, 2 and 3, and reverse times
      // of 5, 3 and 0.
      const runningTime = points.at(-1)!.elapsed;
      const ways = points.map((point, i) => ({
        ...point,
        elapsedTime: point.elapsed,
        durationTime: point.elapsed - (points[i - 1]?.elapsed ?? point.elapsed),
        reverseElapsedTime: runningTime - point.elapsed,
      }));
      const known = routes.getRouteDataByPathID(id);
      // A known route is changed in place, so whatever already holds it gets the new points; only
      // a new one has to be registered.
      const route = Object.assign(known ?? (RouteData ? new RouteData() : {}), { points: ways, runningTime });
      if (!known) setRoute(routes, id, route);
    }
  }

  /** Lets fish come and go as it is time. */
  sync(at: ServerMs): void {
    const fish = [...this.fish.values()];
    // The birth counts and the expiry doesn't: a fish from 1000 to 5000 is due at 1000 and at
    // 4999, and at 5000 it is removed instead.
    const isDue = ({ id, bornAt, expiresAt }: WorldFish) => !this.seen.has(id) && bornAt <= at && at < expiresAt;
    const steps = [
      ...fish.filter(isDue).map((each) => () => this.create(each, at)),
      ...fish
        .filter(({ expiresAt }) => expiresAt <= at)
        .map(
          ({ id }) =>
            () =>
              this.remove(id),
        ),
    ];
    // Each fish is a step of its own, so one that fails doesn't hold up the others.
    takeSteps(this.report, ...steps);
  }

  private create(fish: WorldFish, at: ServerMs): void {
    const { id, controllerId, symbolId, pathId, bornAt, motion } = fish;
    const center = this.game.proxy('SymbolCenterProxy')!;
    const routes = this.game.proxy('PathProxy')!;
    const config = center.getSymbolConfigByType(symbolId);
    const route = routes.getRouteDataByPathID(pathId);
    const isLargeBoss = symbolId >= FIRST_LARGE_BOSS && symbolId <= LAST_BOSS;
    // Nothing is marked as seen yet, so the fish is tried again at each sync until it expires.
    // That is how a large boss waits.
    if (!config || !route || (isLargeBoss && this.game.proxy('GameDataProxy')?.bossLoaded === false)) return;
    // A fish made 3000 ms after its birth at speed 1 is 3 along its way. With points at 0, 2 and
    // 5, `next` is 2, the point that it is heading for.
    const elapsed = Math.max(0, (at - bornAt) / 1000) * (motion?.speed ?? config.speed);
    const next = route.points.findIndex(({ elapsedTime }) => elapsedTime > elapsed);
    // It is past its way and will expire.
    if (next < 0) return;
    // The settings below take the speed as a difference from the configured one: 2 where the
    // config has 1.5 gives 0.5, and without a motion it is 0.
    const { reverse = false, mirror = false, invert = false, zLayer = 0 } = motion ?? {};
    const settings = {
      symbolType: symbolId,
      pathID: pathId,
      speed: motion ? motion.speed - config.speed : 0,
      isReverse: reverse,
      isMirror: mirror,
      isInvert: invert,
      zLayer,
    };
    center.createSymbolController(controllerId, settings, '1', next);
    // From here on it is in the game, whatever else fails: it mustn't come again.
    this.seen.set(id, true);
    this.report.spawned++;
    if (!motion) return;
    const controller = this.controllerOf(id);
    requireValue(controller, 'MIRROR_CORVO_AUTHORED_CONTROLLER');
    // The game's own run along the route has to end, since the position is set from the
    // authority's time from here on.
    routes.stop(controller.node);
    this.carried.set(controller, id);
    this.moveAuthored(controller.node, fish, at);
  }

  /** Keeps a fish with a motion of the authority's on its way. Runs for each of them in every frame. */
  follow(controller: SymbolController, at: ServerMs): void {
    // A fish that was forgotten or removed is no longer in the map, so its controller isn't moved
    // any more.
    const fish = this.fish.get(this.carried.get(controller) ?? '');
    if (fish) this.moveAuthored(controller.node, fish, at);
  }

  private moveAuthored(node: EngineNode, fish: WorldFish, at: ServerMs): void {
    const path = this.paths.get(fish.pathId);
    if (!path || !fish.motion) return;
    // Worked out from the time and not from the last position, so skipped frames add up to no
    // error.
    const pose = mirrorCorvoPose(fish, path, at, fish.motion.speed);
    const { x, y, z } = pose.position;
    node.setPosition(x, y, z);
    node.setRotation?.(...turnOf(pose));
  }

  /** Puts the cannons where the contract has them. */
  placeCannons(): void {
    // Seats go by the order of the child nodes, not by that of the player components, which are
    // looked up by node. Only x comes from the contract.
    const players = this.game.proxy('PlayersProxy');
    if (!players?.bindNodeDone) return;
    for (const [i, node] of players._nodeChildren.entries()) {
      const fort = players._playerComponentList.find((player) => player.node === node)?.fortComponent.node;
      const seat = this.catalog?.seats[i];
      if (fort && seat) moveTo(fort, { x: seat.x, y: fort.position.y });
    }
  }

  /** Tells the game how much of the plane is seen. */
  tellScreen(): void {
    const { engine } = this.game;
    const screen = this.game.mod('ScreenTool');
    if (!screen || !engine) return;
    const { x, y, width, height } = visiblePlane(engine);
    // If 100 is seen beyond the left edge, x is -100. Subtracting from 0 keeps an edge of 0 from
    // becoming -0.
    const seen = { x: 0 - x, y: 0 - y, width, height };
    screen._screenRect = engine.Rect ? new engine.Rect(seen.x, seen.y, width, height) : seen;
  }

  /**
   * Only the records go; fish already in the game stay there. The catalog is kept, so `configure`
   * would refuse another contract.
   */
  clear(): void {
    this.fish.clear();
    this.seen.clear();
    this.paths = new Map();
  }
}
