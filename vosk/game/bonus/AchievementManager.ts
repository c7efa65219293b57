import { Component, Node, Sprite, type Label, type SpriteFrame } from '../../../hosted/engine';
import type { AchievementPanel } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { addPicture, addText } from '../../../hosted/kit/nodes';
import type { ArtKey } from '../art';
import { showTip } from '../hud/controls';
import { addArt, pictureOf } from '../room/art-store';
import { Layers } from '../room/Layers';
import { Backpack } from './Backpack';
import { BackpackItem } from './BackpackItem';
import { LightCycles } from './LightCycles';
import { TEXTS } from '../texts';

const BAG_AT = { x: 1843, y: 330 };
const COUNT_AT = { x: 960, y: 240 };
const ICON_AT = { x: 800, y: 240 };

/** What the later games show besides the sea: the backpack, free shots with their lights, and tips. */
export class AchievementManager extends Component implements AchievementPanel {
  backpack!: Backpack;
  readonly itemAtlas = { getSpriteFrame: (name: string): SpriteFrame | null => pictureOf(name as ArtKey) };
  private readonly lights = new LightCycles();
  private bag!: Node;
  private count!: Label;
  private icon!: Node;
  private tip = '';
  private freeShots = 0;

  override onLoad(): void {
    this.bag = addArt(this.node, 'bag', BAG_AT);
    addArt(this.bag, 'bagIcon', { x: 0, y: 6 });
    addText(this.bag, 'title', TEXTS.backpack, { x: 0, y: -42 }, { size: 28, color: '#fffdcd', outline: 3 });
    this.bag.on(Node.EventType.TOUCH_END, () => {
      this.backpack.isWanted = true;
      this.onBagBtnClick();
    });
    this.count = addText(this.node, 'free', '', COUNT_AT, { size: 40, color: '#ffe278', outline: 4 });
    this.icon = addPicture(this.node, 'freeIcon', null, ICON_AT, [84, 84]);
    this.icon.active = false;
    this.backpack = new Backpack(Layers.getInstance().panels);
  }

  /** Asks for what is in the backpack. The page around the game does it. */
  onBagBtnClick(): void {}

  platformRequestCheck = (): unknown => undefined;

  setFreeShotLB(count: number): void {
    this.freeShots = count;
    this.count.string = count > 0 ? `${TEXTS.freeBullets} × ${count}` : '';
    this.icon.active = count > 0;
  }

  /** Shows which free shots these are. */
  setFreeShotSprite(displayId: string): void {
    const name = BackpackItem.getSpriteFrameName(displayId)?.name;
    this.icon.getComponent(Sprite)!.spriteFrame = name === undefined ? null : this.itemAtlas.getSpriteFrame(name);
  }

  updateSubFreeShotLB = (): void => this.setFreeShotLB(Math.max(0, this.freeShots - 1));
  updatePlusFreeShotLB = (): void => this.setFreeShotLB(this.freeShots + 1);

  // The page around the game checks that there are lights for six kinds of cannons.

  get lightCycleArr(): readonly unknown[] {
    return this.lights.kinds;
  }

  get lightCyclePoolArr() {
    return this.lights.pools;
  }

  checkStandbyLightCycleNode(seat: number, weaponLevel: number): void {
    this.lights.show(seat, weaponLevel);
  }

  reCycleLightCycleNode(seat: number): void {
    this.lights.end(seat);
  }

  setTipMsg(text: string): void {
    this.tip = text;
  }

  activeTip(): void {
    // The list was asked for in vain: one that comes later must not open the backpack.
    this.backpack.isWanted = false;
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
