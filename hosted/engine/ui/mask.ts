import { SceneNode } from '../../../engine/index';
import { Component } from '../node/component';
import { boxOf } from '../node/ui-transform';

const TYPES = { RECT: 0, ELLIPSE: 1 } as const;
const SEGMENTS = 48;

/** Shows its node and all below it only within the node's box, or within the ellipse that fills it. */
export class Mask extends Component {
  static readonly Type = TYPES;

  type: number = TYPES.RECT;

  override onEnable(): void {
    this.#fit();
  }

  override onDisable(): void {
    // Taken from a hidden node too: it may come back without it.
    this.#clear();
  }

  override onBoxChanged(): void {
    if (this.enabledInHierarchy) this.#fit();
  }

  #fit(): void {
    const { area } = boxOf(this.node);
    const { view } = this.node;
    if (this.type !== TYPES.ELLIPSE) {
      view.clip = area;
      return;
    }
    const points = Array.from({ length: SEGMENTS }, (_, i) => (i / SEGMENTS) * Math.PI * 2).flatMap((angle) => [
      area.x + (area.width * (1 + Math.cos(angle))) / 2,
      area.y + (area.height * (1 + Math.sin(angle))) / 2,
    ]);
    view.mask ??= new SceneNode();
    view.mask.draw.clear().polygon(points, { fill: '#ffffff' });
  }

  #clear(): void {
    const { view } = this.node;
    view.clip = undefined;
    view.mask?.destroy();
    view.mask = undefined;
  }
}
