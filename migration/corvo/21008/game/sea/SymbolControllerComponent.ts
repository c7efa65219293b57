/*
 * Drives one swimmer: along its route through PathProxy, or straight out of the sea once `getaway`
 * was called. Both ways end in `moveCompleted`, which removes the node unless the fish is caught.
 * The creator has to set `symbol` before the first frame, since the body's facing is read from it.
 */
import { Component, Vec3 } from '../../../../../hosted/engine';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import { wayOut } from '../../../../../v2/src/presentation/way-out';
import { proxyOf } from '../../../../shared/mvc';
import type { EvolutionSymbol } from '../awards/EvolutionSymbol';
import { ScreenTool } from '../scene/ScreenTool';
import type { GameSymbol } from './GameSymbol';
import { PathProxy } from './PathProxy';

const DRAGON = 105;
const FLIGHT = { speed: 520, seconds: 3 };
/** What bosses are told to do, and how lively they are then. */
const PACES: Readonly<Record<string, number>> = {
  fly: 1.9,
  idle_fly: 1.9,
  switch: 1.4,
  switchaim: 1.4,
  switchleft: 1.4,
};

/** Lets a fish swim. */
export class SymbolControllerComponent extends Component {
  symbol!: GameSymbol;
  private fleeing = 0;
  private readonly heading = new Vec3();

  override update(seconds: number): void {
    // The flight goes first, so a fleeing fish is no longer pulled back to its route.
    if (this.fleeing > 0) this.flee(seconds);
    else if (!proxyOf(PathProxy).step(this.node, seconds)) this.moveCompleted();
  }

  /**
   * Runs after the updates of the frame, so the body is turned by the position the swimmer has
   * just reached.
   */
  override lateUpdate(): void {
    if (!this.fleeing && !this.symbol.isCaught) this.symbol.body.face(this.node);
  }

  /** It is at the end of its way. */
  moveCompleted(): void {
    if (!this.symbol.isCaught) this.node.destroy();
  }

  /** It swims off as fast as it can. */
  getaway(): void {
    const { heading, node } = this;
    // Turns the forward axis by the node's rotation and drops the depth, which leaves the
    // direction on the screen.
    node.rotation.rotate(heading.set(0, 0, 1));
    heading.z = 0;
    // A fish that faces along the depth axis has almost no direction left to normalize, so it
    // takes the nearer side of the middle at 480.
    if (heading.length() < 0.01) heading.set(node.position.x < 480 ? -1 : 1, 0, 0);
    heading.normalize();
    const sea = ScreenTool._screenRect ?? { x: 0, y: 0, ...CORVO_PLANE };
    Object.assign(heading, wayOut(sea, this.symbol.place, { x: heading.x, y: heading.y }));
    this.fleeing = FLIGHT.seconds;
    // From here on `isLockable` refuses the fish.
    this.symbol.isFleeing = true;
    this.symbol.body.pace = 3;
  }

  private flee(seconds: number): void {
    const { x, y } = this.node.position;
    const way = FLIGHT.speed * seconds;
    this.node.setPosition(x + this.heading.x * way, y + this.heading.y * way);
    // At 520 a second for 3 seconds the fish covers about 1560 before it is removed.
    this.fleeing -= seconds;
    if (this.fleeing <= 0) this.moveCompleted();
  }

  changeAnimation(name: string): void {
    this.symbol.body.pace = PACES[name] ?? 1;
    if (this.symbol.config.type === DRAGON) (this.symbol as EvolutionSymbol).attack(name);
  }

  override onDestroy(): void {
    // PathProxy keeps its travels by node, and would hold on to this one otherwise.
    proxyOf(PathProxy).stop(this.node);
  }
}
