import { Button, Label, UITransform, type Node, type sp } from '../../../../../hosted/engine';
import { SoundEvent } from '../effects/sound/events';
import { notify } from '../framework/mvc';
import { SoundTableEnum } from '../tables/records';
import { SpineUtil } from './table-art';
import { TolmoUtil } from './TolmoUtil';

export const playSound = (id: number): void => {
  if (id > 0) notify(SoundEvent.PLAY, id);
};
export const playPress = (isOn = true): void =>
  playSound(isOn ? SoundTableEnum.ButtonPressOn : SoundTableEnum.ButtonPressOff);

/** Lets a node answer a tap. A prefab that lacks it does without. */
export function onTap(node: Node | null | undefined, act: () => void): void {
  if (!node) return;
  const button = node.getComponent(Button) ?? node.addComponent(Button);
  button.transition = Button.Transition.SCALE;
  button.pressedScale = 0.92;
  node.on(Button.EventType.CLICK, act);
}

/** A prefab of the loaded bundles, below a node and to be seen. */
export function place(prefab: string, parent: Node): Node | undefined {
  const node = TolmoUtil.createPrefabNode(prefab, parent.layer);
  if (!node) return undefined;
  parent.addChild(node);
  node.active = true;
  return node;
}

/** Nothing below the node is touched through it. */
export const shield = (node: Node): void => void (node.getComponent(Button) ?? node.addComponent(Button));

/** Writes on the first label of that name on or below a node. */
export function say(root: Node | null | undefined, name: string, text: string): void {
  const label = root?.findByName(name)?.getComponentInChildren(Label);
  if (label) label.string = text;
}

/** An unseen area that rides on a skeleton's slot or bone and answers a tap. */
export function areaOn(
  figure: sp.Skeleton,
  name: string,
  [slot, width, height]: readonly [slot: string, width: number, height: number],
  act: () => void,
): Node {
  const node = SpineUtil.attachBoneNode(figure, slot);
  node.name = name;
  node.addComponent(UITransform).setContentSize(width, height);
  node.addComponent(Button);
  node.on(Button.EventType.CLICK, act);
  return node;
}
