import { Component } from './component';

/** Multiplies down the tree. */
export class UIOpacity extends Component {
  static override readonly saved = ['enabled', 'opacity'];

  #opacity = 255;

  /** 0 to 255. */
  get opacity(): number {
    return this.#opacity;
  }
  set opacity(value: number) {
    this.#opacity = Math.min(Math.max(value, 0), 255);
    if (this.enabled) this.node?.fade(this.#opacity / 255);
  }

  override onEnable(): void {
    this.node.fade(this.#opacity / 255);
  }

  override onDisable(): void {
    // A node that is merely hidden keeps its opacity.
    if (!this.enabled) this.node.fade(1);
  }

  override onDestroy(): void {
    this.node.fade(1);
  }
}
