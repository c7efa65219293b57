/*
 * Turns a table row into a button on the battle screen and keeps its picture, word and price up to
 * date. The static maker finds the class by the name in the row, builds the node and hands the row
 * over, which every later step reads. After that, callers push in the bet and whether the button
 * is lit or allowed. The chosen look is kept, and it decides each frame which slot or bone the
 * word follows.
 */
import { Button, Component, Node, Sprite, UITransform, type Label, type sp } from '../../../../../../hosted/engine';
import { JsUtil, registerClasses } from '../../framework/mvc';
import type { AttackButtonTableData } from '../../tables/records';
import { tables, TableUtil } from '../../tables/TableProxy';
import { getBetString, NumberUtil } from '../../util/numbers';
import { SpineUtil, SpriteUtil } from '../../util/table-art';
import { SeatProxy } from '../seats/SeatProxy';

/** Each look has a clip of the button's skeleton, and a word that rides on one of its slots or bones. */
const LOOKS = {
  idle: ['idleAnimationName', 'idleWordSlotName', 'idleWordSpriteID'],
  run: ['runAnimationName', 'runWordSlotName', 'runWordSpriteID'],
  disable: ['disableAnimationName', 'disableWordBoneName', 'disableWordSpriteID'],
} as const;

/** One way to shoot, which the player can switch on and off. */
export class AttackButtonComponent extends Component {
  private row!: AttackButtonTableData;
  private figure: sp.Skeleton | undefined;
  private word!: Node;
  private price: Label | undefined;
  private look: keyof typeof LOOKS | undefined;

  /**
   * A row whose class is not registered gives undefined before a node is created, so nothing is
   * left behind in the layer.
   */
  static make(row: AttackButtonTableData, layer: Node, click: () => void): AttackButtonComponent | undefined {
    const Type = JsUtil.getClassByName<AttackButtonComponent>(row.componentName);
    if (!Type) return undefined;
    const node = new Node(row.enumName);
    node.layer = layer.layer;
    node.setPosition(row.positionX, row.positionY);
    node.addComponent(UITransform).setContentSize(row.areaWidth, row.areaHeight);
    layer.addChild(node);
    const made = node.addComponent(Type);
    made.begin(row);
    // Showing a look reads this Button, so it can be called only once the maker has returned.
    node.addComponent(Button);
    node.on(Button.EventType.CLICK, click);
    return made;
  }

  begin(row: AttackButtonTableData): void {
    const { node } = this;
    this.row = row;
    this.figure = SpineUtil.attachSpineByID(row.resID, node);
    this.word = new Node('Word');
    this.word.layer = node.layer;
    this.word.addComponent(Sprite);
    node.addChild(this.word);
    // Without a skeleton or a bone name there is no price label, and later prices are passed over.
    if (this.figure && !TableUtil.isNull(row.betWordBoneName))
      this.price = SpineUtil.attachBitmapLabelNode(this.figure, row.betWordBoneName, row.betBitmapLabelID);
    this.showPrice(SeatProxy.getInstance().getSelfSeatData()?.bet ?? 0);
  }

  /** One shot costs as many bets as its bullet's row says. */
  showPrice(bet: number): void {
    // With a bet of 200 and a ratio of 3 the label gets the text for 600.
    const bullet = tables().getBulletTypeTableData(this.row.bulletTypeID);
    if (this.price && bullet) this.price.string = getBetString(NumberUtil.multiply(bet, bullet.betRatio));
  }

  show(isLit: boolean, isAllowed: boolean): void {
    // Not allowed outweighs lit: a lit button that becomes forbidden takes the disabled look.
    const look = !isAllowed ? 'disable' : isLit ? 'run' : 'idle';
    this.getComponent(Button)!.interactable = isAllowed;
    // The field starts out undefined, so the first call gets through; a repeated look does not ask
    // for its clip again.
    if (look === this.look) return;
    this.look = look;
    const [clip, , sprite] = LOOKS[look];
    if (this.figure) SpineUtil.playAnimation(this.figure, this.row[clip], true);
    const hasWord = this.row[sprite] > 0;
    this.word.active = hasWord;
    if (hasWord) SpriteUtil.setSpriteComponent(this.row[sprite], this.word);
  }

  override lateUpdate(): void {
    const { figure, word, look } = this;
    if (!figure || !look || !word.active) return;
    const name = this.row[LOOKS[look][1]];
    // The disabled look names a bone, the other two a slot. The name is tried as a slot first, so
    // one lookup serves all three.
    const bone = figure.findSlot(name)?.bone ?? figure.findBone(name);
    if (bone) word.setPosition(bone.worldX, bone.worldY);
  }
}

// Rows name their class by these keys, so a renamed key leaves its rows without a button.
registerClasses({
  AimAttackButtonComponent: class extends AttackButtonComponent {},
  Extra01AttackButtonComponent: class extends AttackButtonComponent {},
  Extra02AttackButtonComponent: class extends AttackButtonComponent {},
  AiAttackButtonComponent: class extends AttackButtonComponent {},
});
