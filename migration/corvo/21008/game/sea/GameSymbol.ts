import { Component, tween, UIOpacity } from '../../../../../hosted/engine';
import { CORVO_PLANE, corvoCameraZ } from '../../../../../v2/src/mirror-corvo/geometry';
import type { Point } from '../../../../../v2/src/records/geometry';
import type { FishBody } from './FishBody';

/** What the game's tables say of a kind of fish. */
export interface SymbolConfig {
  /** Its number. */
  readonly type: number;
  readonly speed: number;
  readonly scale: number;
  readonly coinLevel?: number;
  readonly medalPrefab?: string;
}

/** A part of the picture that counts as the fish, for shots and fingers. */
const FLESH = 0.42;

/** One fish. What swims is the node above it, with its `SymbolControllerComponent`. */
export class GameSymbol extends Component {
  id = '';
  config!: SymbolConfig;
  body!: FishBody;
  isCaught = false;
  isFleeing = false;

  get _symbolType(): number {
    return this.config.type;
  }

  /** Where it is seen on the plane. */
  get place(): Point {
    const { x, y, z } = this.node.getWorldPosition();
    const nearness = corvoCameraZ / Math.max(1, corvoCameraZ - z);
    const { width, height } = CORVO_PLANE;
    return { x: width / 2 + (x - width / 2) * nearness, y: height / 2 + (y - height / 2) * nearness };
  }

  /** Whether a circle of the plane touches it. */
  touches({ x, y }: Point, radius = 0): boolean {
    const { width, height, node } = this.body;
    const at = this.place;
    const turn = (-node.angle * Math.PI) / 180;
    const [dx, dy] = [x - at.x, y - at.y];
    const along = dx * Math.cos(turn) - dy * Math.sin(turn);
    const beside = dx * Math.sin(turn) + dy * Math.cos(turn);
    const [a, b] = [width * FLESH * Math.abs(node.scale.x) + radius, height * FLESH + radius];
    return (along / a) ** 2 + (beside / b) ** 2 <= 1;
  }

  hurt(): void {
    this.body.hurt();
  }

  /** Fades where it is. */
  die(): void {
    if (this.isCaught) return;
    this.isCaught = true;
    const swimmer = this.node.parent!;
    tween(this.node.addComponent(UIOpacity))
      .to(0.35, { opacity: 0 })
      .call(() => swimmer.destroy())
      .start();
  }

  recycle(): void {
    this.node.parent?.destroy();
  }
}
