import type { Node } from '../../../../../hosted/engine';
import type { MirrorCorvoWorldContract } from '../../../../../v2/src/mirror-corvo/world/contract';
import { mirrorCorvoPose, type CorvoMotion, type CorvoWorldPath } from '../../../../../v2/src/mirror-corvo/world/pose';
import { RecentMap } from '../../../../../v2/src/projection/recent';
import { isInteger, isRecord, requireValue } from '../../../../../v2/src/primitives';
import type { AuthorityFish, ServerMs } from '../../../../../v2/src/records/authority';
import type { SymbolControllerComponent } from '../../game/sea/SymbolControllerComponent';
import type { HostedGame } from '../page';
import { pathsOf } from './contract';
import type { WorldReport } from './report';

const MOST_FISH = 256;
const MOST_SEEN = 4096;
/** These wait for their pictures. */
const FIRST_LARGE_BOSS = 103;
const LAST_BOSS = 105;

export interface WorldFish extends AuthorityFish {
  controllerId: string;
  motion?: CorvoMotion;
}

const isKnownSymbol = (id: unknown) => isInteger(id, 1, 17) || isInteger(id, 100, 105) || isInteger(id, 200, 203);

/** Puts the authority's fish into the game, and lets them swim the contract's ways. */
export class Pond {
  catalog: MirrorCorvoWorldContract | undefined;
  readonly fish = new Map<string, WorldFish>();
  /** Fish that were in the game, or were caught: they don't come again. */
  readonly seen = new RecentMap<string, true>(MOST_SEEN);
  private paths: ReadonlyMap<number, CorvoWorldPath> = new Map();
  private pathsApplied = false;
  /** The fish that a controller carries. */
  private readonly carried = new WeakMap<SymbolControllerComponent, string>();

  constructor(
    private readonly game: HostedGame,
    private readonly report: WorldReport,
  ) {}

  configure(contract: unknown): void {
    requireValue(!this.catalog, 'MIRROR_CORVO_WORLD_CONTRACT');
    this.paths = pathsOf(contract);
    this.catalog = contract as MirrorCorvoWorldContract;
  }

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
      isKnownSymbol(symbolId) &&
      typeof id === 'string' &&
      typeof controllerId === 'string' &&
      Number.isFinite(bornAt) &&
      Number.isFinite(expiresAt) &&
      this.paths.has(pathId) &&
      this.validMotion(fish)
    );
  }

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
    const symbol = this.game.proxy('SymbolCenterProxy')?.symbolMap.get(id);
    if (!symbol?.isValid) return;
    const controller = this.controllerOf(id);
    if (controller) controller.moveCompleted();
    else symbol.recycle();
    this.report.removed++;
  }

  controllerOf(id: string): SymbolControllerComponent | undefined {
    const symbol = this.game.proxy('SymbolCenterProxy')?.symbolMap.get(id);
    const type = this.game.mod('SymbolControllerComponent');
    const swimmer = symbol?.isValid ? symbol.node.parent : undefined;
    return (type && swimmer?.getComponent(type)) ?? undefined;
  }

  // ── In the game ────────────────────────────────────────────────────────────────────────────────────────────────

  /** The game's ways become the contract's, once. False until the game can take fish. */
  applyPaths(): boolean {
    const routes = this.game.proxy('PathProxy');
    if (!this.game.proxy('SymbolCenterProxy')?.symbolLayer || !routes?.routeList.length) return false;
    const RouteData = this.game.mod('RouteData');
    if (this.pathsApplied || !RouteData) return this.pathsApplied;
    for (const { id, points } of this.paths.values()) {
      let route = routes.getRouteDataByPathID(id);
      if (!route) routes.routeList.push((route = Object.assign(new RouteData(), { id })));
      const runningTime = points.at(-1)!.elapsed;
      route.runningTime = runningTime;
      route.points = points.map((point, i) => ({
        ...point,
        elapsedTime: point.elapsed,
        durationTime: point.elapsed - (points[i - 1]?.elapsed ?? point.elapsed),
        reverseElapsedTime: runningTime - point.elapsed,
      }));
    }
    return (this.pathsApplied = true);
  }

  /** Lets fish come and go as it is time. */
  sync(at: ServerMs): void {
    for (const fish of this.fish.values())
      if (!this.seen.has(fish.id) && fish.bornAt <= at && at < fish.expiresAt) this.create(fish, at);
    for (const { id, expiresAt } of this.fish.values()) if (expiresAt <= at) this.remove(id);
  }

  private create(fish: WorldFish, at: ServerMs): void {
    const { id, controllerId, symbolId, pathId, bornAt, motion } = fish;
    const center = this.game.proxy('SymbolCenterProxy')!;
    const routes = this.game.proxy('PathProxy')!;
    const config = center.getSymbolConfigByType(symbolId);
    const route = routes.getRouteDataByPathID(pathId);
    const isLargeBoss = symbolId >= FIRST_LARGE_BOSS && symbolId <= LAST_BOSS;
    if (!config || !route || (isLargeBoss && !this.game.proxy('GameDataProxy')?.bossLoaded)) return;
    const elapsed = Math.max(0, (at - bornAt) / 1000) * (motion?.speed ?? config.speed);
    const next = route.points.findIndex(({ elapsedTime }) => elapsedTime > elapsed);
    // It is past its way and will expire.
    if (next < 0) return;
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
    if (motion) {
      const controller = this.controllerOf(id);
      requireValue(controller, 'MIRROR_CORVO_AUTHORED_CONTROLLER');
      routes.stop(controller.node);
      this.carried.set(controller, id);
      this.moveAuthored(controller.node, fish, at);
    }
    this.seen.set(id, true);
    this.report.spawned++;
  }

  /** Keeps a fish with a motion of the authority's on its way. Runs for each of them in every frame. */
  follow(controller: SymbolControllerComponent, at: ServerMs): void {
    const fish = this.fish.get(this.carried.get(controller) ?? '');
    if (fish) this.moveAuthored(controller.node, fish, at);
  }

  moveAuthored(node: Node, fish: WorldFish, at: ServerMs): void {
    const path = this.paths.get(fish.pathId);
    const { engine } = this.game;
    if (!path || !fish.motion || !engine) return;
    const { position, right, up, forward } = mirrorCorvoPose(fish, path, at, fish.motion.speed);
    node.setPosition(position.x, position.y, position.z);
    node.setRotation(engine.Quat.fromAxes(right, up, forward));
  }

  /** Puts the cannons where the contract has them, and tells the game how much of the plane is seen. */
  fitTable(): void {
    const players = this.game.proxy('PlayersProxy');
    const { engine, mod } = { engine: this.game.engine, mod: this.game.mod('ScreenTool') };
    if (!players?.bindNodeDone || !this.catalog || !engine) return;
    for (const [i, node] of players._nodeChildren.entries()) {
      const fort = players._playerComponentList.find((player) => player.node === node)?.fortComponent;
      if (fort) fort.node.setPosition(this.catalog.seats[i]!.x, fort.node.position.y);
    }
    const { canvasSize, scaleX, scaleY } = engine.view;
    const [width, height] = [canvasSize.width / scaleX, canvasSize.height / scaleY];
    if (mod && width > 0 && height > 0 && Number.isFinite(width + height))
      mod._screenRect = new engine.Rect((960 - width) / 2, (540 - height) / 2, width, height);
  }

  clear(): void {
    this.fish.clear();
    this.seen.clear();
    this.paths = new Map();
  }
}
