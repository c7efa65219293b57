import { Component } from '../../../../../hosted/engine';
import { BaseProxy } from '../framework/mvc';

/** A part of the interface that works while its scene is shown and its layer is there, in whichever order they come. */
export abstract class ScreenProxy<Layer> extends BaseProxy {
  protected _enable = false;
  protected _activity = false;
  protected layer: Layer | undefined;

  get activity(): boolean {
    return this._activity;
  }

  /** May come again for the same scene, whose parts then begin anew. */
  enable(): void {
    this._enable = true;
    this.checkLoginAndLayer();
  }

  disable(): void {
    const { _activity } = this;
    this._enable = this._activity = false;
    if (_activity) this.end();
  }

  setLayer(layer: Layer): void {
    this.layer = layer;
    this.checkLoginAndLayer();
  }

  /** The next scene's layer may be there already when the last one's goes. */
  onLayerDestroy(layer: Layer): void {
    if (this.layer === layer) this.layer = undefined;
  }

  checkLoginAndLayer(): void {
    if (!this._enable || !this.layer) return;
    this._activity = true;
    this.begin(this.layer);
  }

  protected abstract begin(layer: Layer): void;
  protected end(): void {}
}

/** The component by which a node of a view becomes the layer of such a part. */
export const layerFor = <Layer>(part: () => ScreenProxy<Layer>) =>
  class extends Component {
    override onLoad(): void {
      part().setLayer(this as unknown as Layer);
    }

    override onDestroy(): void {
      part().onLayerDestroy(this as unknown as Layer);
    }
  };
