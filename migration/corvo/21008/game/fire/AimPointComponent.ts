import { Component, Rect, Vec2, type sp } from '../../../../../hosted/engine';
import { proxyOf } from '../../../../shared/mvc';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import { corvoLockWorth } from '../../../../../v2/src/mirror-corvo/lock-worth';
import type { Point } from '../../../../../v2/src/records/geometry';
import { addSpine, playSpine } from '../art/spine';
import { GameDataProxy } from '../data/GameDataProxy';
import type { GameSymbol } from '../sea/GameSymbol';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';
import { ThreeDimensionalTool } from './ThreeDimensionalTool';

/** Marks what the cannon aims at: a fish that it follows, or a point. */
export class AimPointComponent extends Component {
  /** A fish is followed so far beyond the edges. */
  OFFSET_LOCK_RANGE = 0;
  target: GameSymbol | undefined;
  private spine!: sp.Skeleton;

  override onLoad(): void {
    this.spine = addSpine(this.node, 'aim');
    this.spine.node.active = false;
  }

  /** Follows a fish until it has gone. */
  lock(symbol: GameSymbol | undefined): void {
    this.target = symbol;
    this.spine.node.active = symbol !== undefined;
    if (symbol) playSpine(this.spine, 'Target0', true);
  }

  stop(): void {
    this.lock(undefined);
  }

  /** Shows where automatic fire goes. */
  mark(point: Point | undefined): void {
    if (this.target) return;
    this.spine.node.active = point !== undefined;
    if (!point) return;
    playSpine(this.spine, 'Target1', true);
    this._updatePosition(new Vec2(point.x, point.y));
  }

  override update(): void {
    const { target } = this;
    if (!target) return;
    const isThere = target.isValid && !target.isCaught && !proxyOf(SymbolCenterProxy).isBanned(target);
    const { x, y } = isThere ? target.place : { x: 0, y: 0 };
    if (isThere && ThreeDimensionalTool.onScreen({ x, y }, this.sight)) this._updatePosition(new Vec2(x, y));
    else this.lock(proxyOf(GameDataProxy).lockMode ? this.best() : undefined);
  }

  private get sight(): Rect {
    const { width, height } = CORVO_PLANE;
    const margin = this.OFFSET_LOCK_RANGE;
    return new Rect(-margin, -margin, width + 2 * margin, height + 2 * margin);
  }

  /** The largest fish that can be seen. */
  best(): GameSymbol | undefined {
    const center = proxyOf(SymbolCenterProxy);
    const { sight } = this;
    const seen = center
      .living()
      .filter((each) => !center.isBanned(each) && ThreeDimensionalTool.onScreen(each.place, sight));
    const worthOf = ({ config, place }: GameSymbol) => corvoLockWorth(config.type, place);
    return seen.sort((a, b) => worthOf(b) - worthOf(a))[0];
  }

  _updatePosition(point: Vec2): void {
    this.node.setPosition(this.node.parent!.fromWorld(point.clone()));
  }
}
