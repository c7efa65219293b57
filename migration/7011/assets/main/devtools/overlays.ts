/* What developers see over the battle. */
import { Color, Component, find, Graphics, Label, Node, UITransform } from '../../../../../hosted/engine';
import { whileIn } from '../battle/BattleProxy';
import type { IJackpotGrandValueListener } from '../effects/jackpot/JackpotProxy';
import { JackpotProxy } from '../effects/jackpot/JackpotProxy';
import { SceneEnum } from '../scene/events';
import { tables } from '../tables/TableProxy';

/** What the grand jackpot holds. */
class JackpotDebugLayer extends Component implements IJackpotGrandValueListener {
  private readonly label = new Node('GrandValue');

  override onLoad(): void {
    const jackpot = JackpotProxy.getInstance();
    this.label.layer = this.node.layer;
    this.label.addComponent(Label).fontSize = 24;
    this.label.setPosition(0, 150);
    this.node.addChild(this.label);
    jackpot.setDebug(this);
    this.setJackpotDebug(jackpot.getJackpotDebug());
    jackpot.registerJackpotGrandListener(this);
  }

  override onDestroy(): void {
    const jackpot = JackpotProxy.getInstance();
    jackpot.onDebugDestroy();
    jackpot.unregisterJackpotGrandListener(this);
  }

  setJackpotDebug(isOn: boolean): void {
    this.label.active = isOn;
  }

  onGrandValueChanged(value: number): void {
    this.label.getComponent(Label)!.string = `Grand Value: \n${value}`;
  }
}
