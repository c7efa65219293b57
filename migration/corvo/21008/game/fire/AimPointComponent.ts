import { Component, Rect, Vec2, type sp } from '../../../../../hosted/engine';
import { proxyOf } from '../../../../shared/mvc';
import * as hands from '../../../../../v2/src/hand/hand';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import type { Point } from '../../../../../v2/src/records/geometry';
import { addSpine, playSpine } from '../art/spine';
import { ControlProxy } from '../data/ControlProxy';
import type { GameSymbol } from '../sea/GameSymbol';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';
import { lockWorth } from './lock-worth';
import { ThreeDimensionalTool } from './ThreeDimensionalTool';

export const quarryOf = ({ id, config }: GameSymbol): hands.Quarry => ({ id, kind: config.type });

/** Finds what the player wants to fire at, and marks it: a fish that his shots follow, or the point where automatic fire goes. */
export class AimPointComponent extends Component {
  /** A fish is followed so far beyond the edges. */
  OFFSET_LOCK_RANGE = 0;
  /** Known once this component has updated. */
  wanted: hands.Aim | undefined;
  private spine!: sp.Skeleton;

  /** Asked while this component updates only: the page around the game widens what is seen then. */
  private readonly sea: hands.Sea = {
    place: ({ id }) => this.placeOf(proxyOf(SymbolCenterProxy).symbolMap.get(String(id))),
    next: () => {
      const worthOf = ({ config, place }: GameSymbol) => lockWorth(config.type, place);
      const seen = proxyOf(SymbolCenterProxy)
        .living()
        .filter((symbol) => this.placeOf(symbol));
      return seen.sort((one, other) => worthOf(other) - worthOf(one)).map(quarryOf);
    },
  };

  override onLoad(): void {
    this.spine = addSpine(this.node, 'aim');
    this.spine.node.active = false;
  }

  /** All fish flee. The lock stays on, and goes on with those that come. */
  stop(): void {
    proxyOf(ControlProxy).hand.fish = undefined;
  }

  /** The server has refused a shot that was locked on this fish. */
  refuse(fishId: string): void {
    hands.refuse(proxyOf(ControlProxy).hand, { id: fishId }, performance.now());
  }

  override update(): void {
    const { hand } = proxyOf(ControlProxy);
    const now = performance.now();
    hands.wake(hand, now);
    this.wanted = hands.aim(hand, this.sea, now);
    const { fish } = hand;
    const marked = fish || hand.isAutomatic ? this.wanted?.at : undefined;
    this.spine.node.active = marked !== undefined;
    if (!marked) return;
    playSpine(this.spine, fish ? 'Target0' : 'Target1', true);
    this._updatePosition(new Vec2(marked.x, marked.y));
  }

  /** Where the fish is, if shots can follow it. */
  private placeOf(symbol: GameSymbol | undefined): Point | undefined {
    if (!symbol || !proxyOf(SymbolCenterProxy).isLockable(symbol)) return undefined;
    const { width, height } = CORVO_PLANE;
    const margin = this.OFFSET_LOCK_RANGE;
    const sight = new Rect(-margin, -margin, width + 2 * margin, height + 2 * margin);
    const { place } = symbol;
    return ThreeDimensionalTool.onScreen(place, sight) ? place : undefined;
  }

  _updatePosition(point: Vec2): void {
    this.node.setPosition(this.node.parent!.fromWorld(point.clone()));
  }
}
