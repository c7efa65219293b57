import { Label, Node, Sprite, SpriteFrame, Toggle, UITransform } from '../../../../../../../hosted/engine';
import { AssetsProxy } from '../../../assets/AssetsProxy';
import { I18nTableEnum } from '../../../tables/records';
import { I18nUtil } from '../../../util/i18n';
import { SpriteUtil } from '../../../util/table-art';

/*
 * What the views of the menu are made of. Their prefabs name the parts.
 */

/** So many shots and more are no limit. */
export const COUNT_MAX = 9999;
const INFINITY = 'Battle_AI_Infinity';
/** The pictures are made for the help's larger pages. */
const PICTURE = 0.42;

export const labelIn = (root: Node, path: string): Label => root.getChildByPath(path)!.getComponent(Label)!;

/** Texts in the player's language, by the paths of their labels. */
export function write(root: Node, texts: Readonly<Record<string, keyof typeof I18nTableEnum>>): void {
  for (const [path, text] of Object.entries(texts))
    labelIn(root, path).string = I18nUtil.getTextByID(I18nTableEnum[text]);
}

/** The sign for no limit hides on the label until it is needed. */
export function showCount(label: Label, count: number): void {
  const isEndless = count === 0 || count >= COUNT_MAX;
  label.string = isEndless ? '' : String(count);
  let sign = label.node.getChildByName('InfinitySprite');
  if (!sign) {
    sign = new Node('InfinitySprite');
    sign.layer = label.node.layer;
    sign.addComponent(UITransform);
    sign.addComponent(Sprite).spriteFrame = AssetsProxy.getInstance().getResource(SpriteFrame, INFINITY) ?? null;
    label.node.addChild(sign);
  }
  sign.active = isEndless;
}

export function toggleOn(node: Node): Toggle {
  const toggle = node.addComponent(Toggle);
  toggle.checkMark = node.getChildByName('Checkmark');
  return toggle;
}

/** The same with a picture of what it stands for, below its texts. Only what has no portrait of its own needs a name. */
export function toggleWithPicture(node: Node, picture: number, name: string): Toggle {
  const id = (I18nTableEnum as Readonly<Record<string, number>>)[`AIMenu_${name}`];
  const portrait = SpriteUtil.attachSpriteNodeByID(picture, node)?.node;
  portrait?.setScale(PICTURE, PICTURE, 1);
  portrait?.setPosition(0, id === undefined ? 0 : 8);
  if (portrait) portrait.siblingIndex = 0;
  if (id !== undefined) labelIn(node, 'Name').string = I18nUtil.getTextByID(id);
  return toggleOn(node);
}
