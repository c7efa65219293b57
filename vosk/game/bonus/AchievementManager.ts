import { Component, Node, type Label } from '../../../hosted/engine';
import type { AchievementPanel } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { addText } from '../../../hosted/kit/nodes';
import { showTip } from '../hud/controls';
import { addArt } from '../room/art-store';
import { Layers } from '../room/Layers';
import { Backpack } from './Backpack';

const BAG_AT = { x: 1843, y: 330 };
const COUNT_AT = { x: 960, y: 240 };

/** What the later games show besides the sea: the backpack, the number of free bullets, and tips. */
export class AchievementManager extends Component implements AchievementPanel {
  backpack!: Backpack;
  private bag!: Node;
  private count!: Label;
  private tip = '';
  private freeShots = 0;

  override onLoad(): void {
    this.bag = addArt(this.node, 'bag', BAG_AT);
    addArt(this.bag, 'bagIcon', { x: 0, y: 6 });
    addText(this.bag, 'title', '背包', { x: 0, y: -42 }, { size: 28, color: '#fffdcd', outline: 3 });
    this.bag.on(Node.EventType.TOUCH_END, () => {
      this.backpack.isWanted = true;
      this.onBagBtnClick();
    });
    this.count = addText(this.node, 'free', '', COUNT_AT, { size: 40, color: '#ffe278', outline: 4 });
    this.backpack = new Backpack(Layers.getInstance().panels);
  }

  /** Asks for what is in the backpack. The page around the game does it. */
  onBagBtnClick(): void {}

  platformRequestCheck = (): unknown => undefined;

  setFreeShotLB(count: number): void {
    this.freeShots = count;
    this.count.string = count > 0 ? `免费弹 × ${count}` : '';
  }

  updateSubFreeShotLB = (): void => this.setFreeShotLB(Math.max(0, this.freeShots - 1));
  updatePlusFreeShotLB = (): void => this.setFreeShotLB(this.freeShots + 1);

  setTipMsg(text: string): void {
    this.tip = text;
  }

  activeTip(): void {
    showTip(this.tip);
  }

  activeBagBtn(): void {
    this.bag.active = true;
  }

  hideBagBtn(): void {
    this.bag.active = false;
  }

  /** There are no missions. */
  hideTaskBtn(): void {}
}
