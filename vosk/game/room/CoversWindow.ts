import type { Color, SceneNode } from '../../../engine/index';
import { Component, UIOpacity, view } from '../../../hosted/engine';

/** What covers the whole stage goes on beside it, as long and as strongly as its node is seen. */
export class CoversWindow extends Component {
  private beside: SceneNode | undefined;

  paint(color: Color): void {
    this.beside = view.surroundings.cover(color);
    this.beside.visible = this.enabledInHierarchy;
  }

  override onEnable(): void {
    if (this.beside) this.beside.visible = true;
  }

  override lateUpdate(): void {
    if (this.beside) this.beside.alpha = (this.getComponent(UIOpacity)?.opacity ?? 255) / 255;
  }

  override onDisable(): void {
    if (this.beside) this.beside.visible = false;
  }
}
