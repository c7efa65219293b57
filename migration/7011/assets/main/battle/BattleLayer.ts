/*
 * Turns the engine's frames into notifications, and lets other parts get nodes on a layer of the
 * battle without knowing the view. The layer's component hands itself to `TargetProxy` when it
 * loads, and the proxy passes requests for nodes on to it. The mediator switches the proxy on and
 * off with the battle scene.
 */
import { Component, Node } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { notify, RootMediator, BaseProxy, type EventMap } from '../framework/mvc';
import { SceneEnum, SceneEvent } from '../scene/events';
import { whileIn } from './BattleProxy';

/** Lies on the battle's view, and tells all parts of the battle of its frames. */
export class BattleLayerComponent extends Component {
  override update(seconds: number): void {
    notify(SceneEvent.ENTER_BATTLE_FRAME, seconds);
  }
}

/** Gives out empty nodes in the sea. */
export class TargetLayerComponent extends Component {
  override onLoad(): void {
    TargetProxy.getInstance().setLayer(this);
  }

  getTargetNode(): Node {
    const node = new Node();
    // The node takes the engine layer of its parent, by which cameras choose what they draw.
    node.layer = this.node.layer;
    this.node.addChild(node);
    return node;
  }

  cleanAllUiObjs(): void {}
}

export class TargetProxy extends BaseProxy {
  static override readonly NAME = 'TargetProxy';
  private layer: TargetLayerComponent | undefined;
  private isEnabled = false;

  get activity(): boolean {
    return this.isEnabled && this.layer !== undefined;
  }

  enable(): void {
    this.isEnabled = true;
  }

  disable(): void {
    this.isEnabled = false;
    this.layer?.cleanAllUiObjs();
  }

  setLayer(layer: TargetLayerComponent): void {
    this.layer = layer;
  }

  getTargetNode(): Node | undefined {
    // `layer` isn't cleared when the component is destroyed, so `isValid` must be asked too.
    // Callers get undefined while there is no living layer.
    return this.layer?.isValid ? this.layer.getTargetNode() : undefined;
  }
}

export class TargetMediator extends RootMediator {
  static override readonly NAME = 'TargetMediator';

  override registerNotification(): EventMap {
    return whileIn(SceneEnum.Battle, () => TargetProxy.getInstance());
  }
}

script('BattleLayer', { BattleLayerComponent, TargetLayerComponent });
