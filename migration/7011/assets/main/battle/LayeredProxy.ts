import { Component, type Node } from '../../../../../hosted/engine';
import { BattleProxy } from './BattleProxy';

/** A part of the battle that shows itself on a layer of the view, and waits for it. */
export abstract class LayeredProxy<Layer = Node> extends BattleProxy {
  protected layer: Layer | undefined;

  protected override get isReady(): boolean {
    return this.layer !== undefined;
  }

  getLayer(): Layer | undefined {
    return this.layer;
  }

  setLayer(layer: Layer): void {
    this.layer = layer;
    this.check();
  }

  /** The next battle's layer may be there already when the last one's goes. */
  onLayerDestroy(layer: Layer): void {
    if (this.layer === layer) this.layer = undefined;
  }
}

/** The component by which a node of the view becomes a part's layer. */
export const layerOf = (part: () => LayeredProxy) =>
  class extends Component {
    override onLoad(): void {
      part().setLayer(this.node);
    }

    override onDestroy(): void {
      part().onLayerDestroy(this.node);
    }
  };
