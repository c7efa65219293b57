/* What developers see over the battle. */
import { Component, find, Label, Node } from '../../../../../hosted/engine';
import type { Constructor } from '../../../../../hosted/engine/class-registry';
import { whileIn } from '../battle/BattleProxy';
import { JackpotProxy, type IJackpotGrandValueListener } from '../effects/jackpot/JackpotProxy';
import { RootMediator, type EventMap } from '../framework/mvc';
import { SceneEnum } from '../scene/events';
import { TargetSigns } from './target-signs';

/** What the grand jackpot holds. */
class JackpotDebugLayer extends Component implements IJackpotGrandValueListener {
  /**
   * Made in onLoad; the two methods that write to it rely on that.
   */
  private label: Label | undefined;

  override onLoad(): void {
    const jackpot = JackpotProxy.getInstance();
    // The label has to exist before the layer is handed to the proxy, since both callbacks use it
    // unchecked.
    this.label = this.node.addComponent(Label);
    this.label.fontSize = this.label.lineHeight = 24;
    jackpot.setDebug(this);
    // Takes over the present state at once, without waiting for the next switch.
    this.setJackpotDebug(jackpot.getJackpotDebug());
    jackpot.registerJackpotGrandListener(this);
  }

  /**
   * Undoes both ties made in onLoad, so that later values don't go to a label that is gone.
   */
  override onDestroy(): void {
    const jackpot = JackpotProxy.getInstance();
    jackpot.onDebugDestroy();
    jackpot.unregisterJackpotGrandListener(this);
  }

  setJackpotDebug(isOn: boolean): void {
    this.label!.enabled = isOn;
  }

  onGrandValueChanged(value: number): void {
    this.label!.string = `Grand Value: \n${value}`;
  }
}

/** Each battle has a view of its own, and may be told of more than once. */
function placeOverlays(): void {
  const view = find('Canvas/Scenes/BattleView');
  // The two overlays are placed together, so finding the signs means that the jackpot's layer is
  // there too.
  if (!view || view.getComponentInChildren(TargetSigns)) return;
  const place = (type: Constructor<Component>, y: number) => {
    const node = new Node(type.name);
    // A node is drawn only by cameras that see its layer, so it takes the view's.
    node.layer = view.layer;
    node.setPosition(0, y);
    view.addChild(node);
    node.addComponent(type);
  };
  place(TargetSigns, 0);
  place(JackpotDebugLayer, 180);
}

export class OverlayMediator extends RootMediator {
  static override readonly NAME = 'OverlayMediator';

  override registerNotification(): EventMap {
    // Leaving needs no work: the overlays are children of the view and go with it.
    return whileIn(SceneEnum.Battle, () => ({ enable: placeOverlays, disable() {} }));
  }
}
