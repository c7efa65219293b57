/*
 * Builds the fish of the pond, keeps them in one map by id, and answers which of them can be shot,
 * followed or touched. A new fish is a swimmer node that holds a symbol node that holds a body;
 * the swimmer goes to PathProxy, which moves it along its route. The ban list is kept here as
 * well, so that fish made later get it too. `symbolLayer` has to be set before a fish is made.
 */
import { Depth, type Node } from '../../../../../hosted/engine';
import { addComponentWith, addNode } from '../../../../../hosted/kit/nodes';
import { GameProxy, proxyOf } from '../../../../shared/mvc';
import { AttachedEmitters } from '../../../../../v2/src/mirror-corvo/particles/AttachedEmitters';
import type { Point } from '../../../../../v2/src/records/geometry';
import { tableOf } from '../art/art';
import { EvolutionSymbol } from '../awards/EvolutionSymbol';
import { FishBody } from './FishBody';
import { FishLights } from './FishLights';
import { GameSymbol, type SymbolConfig } from './GameSymbol';
import { PathProxy } from './PathProxy';
import { SymbolControllerComponent } from './SymbolControllerComponent';

export interface SymbolSettings {
  readonly symbolType: number;
  readonly pathID: number;
  /** On top of its kind's own. */
  readonly speed: number;
  readonly isReverse: boolean;
  readonly isMirror: boolean;
  readonly isInvert: boolean;
  readonly zLayer: number;
}

/** The fish in the pond. */
export class SymbolCenterProxy extends GameProxy {
  static override readonly NAME = 'SymbolCenterProxy';

  /** Holds them, while the room is open. */
  symbolLayer: Node | undefined;
  readonly symbolMap = new Map<string, GameSymbol>();
  private banned: readonly number[] = [];

  /**
   * The row's index becomes the config's `type`. A type without a row gives undefined, which
   * `createSymbolController` doesn't expect.
   */
  getSymbolConfigByType(type: number): SymbolConfig | undefined {
    const row = tableOf('symbols')[type];
    return row ? { ...(row as Omit<SymbolConfig, 'type'>), type } : undefined;
  }

  /** `from`: the point of its way that it swims to first. */
  createSymbolController(controllerId: string, settings: SymbolSettings, subId: string, from: number): GameSymbol {
    const { symbolType, pathID } = settings;
    const config = this.getSymbolConfigByType(symbolType)!;
    const layer = this.symbolLayer!;
    // A new controllerId isn't in the map yet, so `sizeOf` gives 0 for the swimmer itself and it
    // doesn't count in its own place. With 20, 10 and 3 in the layer, a new 10 gets index 2:
    // behind the 3 in the list, but after the 20 and the other 10.
    const swimmer = addNode(layer, controllerId);
    // Small fish swim before large ones.
    swimmer.siblingIndex = layer.children.filter(({ name }) => this.sizeOf(name) >= symbolType).length;
    const controller = swimmer.addComponent(SymbolControllerComponent);
    const node = addNode(swimmer, `${controllerId}-${subId}`);
    // `changeAnimation` casts the symbol of type 105 to EvolutionSymbol, so that type has to stay
    // in this choice.
    const symbol = node.addComponent(symbolType === 104 || symbolType === 105 ? EvolutionSymbol : GameSymbol);
    const body = addNode(node, 'body').addComponent(FishBody);
    body.symbol = symbolType;
    // `setBanList` reaches the fish that are in the map at that moment; one made afterwards learns
    // of the ban here.
    body.ban(this.banned.includes(symbolType));
    const emitters = new AttachedEmitters(symbolType);
    if (emitters.present)
      addComponentWith(addNode(body.node, 'lights'), FishLights, { emitters, body, scale: config.scale });
    // The id is the node's name, such as "a-1" for controllerId "a" and subId "1". It must be set
    // before the symbol goes into the map, where it is the key that `sizeOf` looks for.
    Object.assign(symbol, { id: node.name, config, body });
    controller.symbol = symbol;
    if (symbol instanceof EvolutionSymbol) symbol.attack();
    swimmer.addComponent(Depth);
    this.symbolMap.set(symbol.id, symbol);
    // Without a route the swimmer has no travel: `step` then answers true, so the fish stays where
    // it is and isn't removed for having arrived.
    const route = proxyOf(PathProxy).getRouteDataByPathID(pathID);
    if (route) proxyOf(PathProxy).move(swimmer, route, config.speed + settings.speed, from);
    return symbol;
  }

  /**
   * Looks at the symbol with subId 1 alone. A name that has none counts as 0.
   */
  private sizeOf(controllerId: string): number {
    return this.symbolMap.get(`${controllerId}-1`)?.config.type ?? 0;
  }

  setBanList(types: readonly number[]): void {
    this.banned = types;
    // Caught fish are not among the living, so their look stays as it was.
    for (const { body, config } of this.living()) body.ban(types.includes(config.type));
  }

  isBanned({ config }: GameSymbol): boolean {
    return this.banned.includes(config.type);
  }

  /** All that can be shot. */
  living(): GameSymbol[] {
    // Destroyed symbols leave the map here, not when they are destroyed. Deleting the current
    // entry while a Map is walked is allowed.
    for (const [id, { isValid }] of this.symbolMap) if (!isValid) this.symbolMap.delete(id);
    return [...this.symbolMap.values()].filter(({ isCaught }) => !isCaught);
  }

  /** Whether shots can follow it. */
  isLockable(symbol: GameSymbol): boolean {
    const { isValid, isCaught, isFleeing } = symbol;
    return isValid && !isCaught && !isFleeing && !this.isBanned(symbol);
  }

  /** The fish under a finger, or the nearest to it. */
  near(point: Point, reach: number): GameSymbol | undefined {
    const distance = ({ place }: GameSymbol) => Math.hypot(place.x - point.x, place.y - point.y);
    // The reach decides who is a candidate, and the distance between places decides among those:
    // of two fish touched at 30 and 50 away, the first is taken. Nobody in reach gives undefined.
    const within = this.living().filter((symbol) => this.isLockable(symbol) && symbol.touches(point, reach));
    return within.sort((a, b) => distance(a) - distance(b))[0];
  }

  clear(): void {
    // This forgets the fish but doesn't destroy their nodes.
    this.symbolLayer = undefined;
    this.symbolMap.clear();
  }
}
