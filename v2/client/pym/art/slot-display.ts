import { SceneNode } from '../../../../engine/index';
import { activePack } from './active-pack';
import { dragonImage } from './images';
import type { DisplaySlot } from './skeletal/display-slot';
import type { Armature, Slot } from './skeletal/runtime';

/** No animation has this name, so none changes what the slot shows. */
const CONTROLLER = '__vexa_external__';

/** The node that holds what was hung into a slot. It may have been destroyed with the armature's own. */
function holderOf(slot: DisplaySlot): SceneNode {
  if (!slot.holder || slot.holder.destroyed) return (slot.holder = new SceneNode(slot.name));
  slot.holder.destroyChildren();
  return slot.holder;
}

/** Hangs a node into a slot in place of the armature's own picture. It follows the slot's place, colour and visibility. */
export function dragonSlotDisplay(slot: Slot | null | undefined, node: SceneNode, interactive = false): void {
  if (!slot) return;
  const holder = holderOf(slot as DisplaySlot);
  holder.input = interactive ? 'through' : 'off';
  holder.add(node);
  slot.displayController = CONTROLLER;
  slot.displayList = [holder];
  slot.displayIndex = 0;
  slot.display = holder;
  slot.invalidUpdate();
}

/** Hangs an image of the pack into a slot, centred. */
export function dragonSlotImage(armature: Armature, slotName: string, imageName: string): void {
  const slot = armature.getSlot(slotName);
  const image = dragonImage(imageName);
  if (!slot || !image) return;
  const node = new SceneNode(imageName);
  node.draw.image(image, -image.width / 2, -image.height / 2);
  dragonSlotDisplay(slot, node);
}

/** Shows another of the skeleton's own pictures in a slot. Where there is none of that name the slot shows nothing. */
export function dragonOriginalSlotDisplay(
  armature: Armature,
  skeletonName: string,
  armatureName: string,
  slotName: string,
  displayName: string,
): boolean {
  const slot = armature.getSlot(slotName);
  if (!slot) return false;
  const { factory } = activePack();
  const skin = factory.getArmatureData(armatureName, skeletonName)?.defaultSkin;
  if (!skin?.getDisplay(slotName, displayName)) {
    dragonSlotDisplay(slot, new SceneNode());
    return false;
  }
  return factory.replaceSlotDisplay(skeletonName, armatureName, slotName, displayName, slot);
}
