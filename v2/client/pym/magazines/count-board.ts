import { frames, SceneNode } from '../../../../engine/index';
import { PYM_DRILL } from '../../../src/pym/weapons';
import {
  dragonArmature,
  dragonNumber,
  dragonSlotDisplay,
  dragonSlotImage,
  dragonSourceArmature,
  type PymArmatureActor,
} from '../art';
import { labelLength } from '../staging/label-length';
import type { PymBulletCountBoard } from '../weapons/PymWeaponVisualSource';

/** The board of a free weapon, with a place for the number of its shots. */
export interface CountBoard {
  readonly node: SceneNode;
  /** The armature's name. */
  readonly skin: string;
  readonly font: string;
  show(count: number): void;
  /** Shows that shots have been added. */
  refill?(): void;
  dispose(): void;
}

const FONT = 'Battle_Symbol_200_FreeBullet_FNT';
/** Lifts digits to the middle of their line. */
const DIGITS_Y = -18;

function digits(count: number, font: string): SceneNode {
  const node = dragonNumber(String(count), font);
  node.input = 'off';
  return node.at(0, DIGITS_Y);
}

/** Writes the number into a slot, around its middle. */
const countInSlot =
  ({ armature }: PymArmatureActor, slot: string, font: string) =>
  (count: number) => {
    const node = digits(count, font);
    node.x = -node.width / 2;
    dragonSlotDisplay(armature.getSlot(slot), node);
  };

/** The boards of weapons that are drawn by fixed rules. The drill stands for itself; its number begins at its side. */
export const fixedBoard = (type: number): CountBoard => (type === PYM_DRILL ? drillBoard() : bazookaBoard(type));

function bazookaBoard(level: number): CountBoard {
  const skin = `BazookaBoard_L${level}`;
  const actor = dragonArmature('FishGun', skin, 'Board_In');
  actor.play('Board_In', 1);
  dragonSlotImage(actor.armature, 'MSG_cn', 'BazookaBoard_cn_png');
  return {
    node: actor.node,
    skin,
    font: FONT,
    show: countInSlot(actor, 'FNT_cn', FONT),
    dispose: () => actor.dispose(),
  };
}

function drillBoard(): CountBoard {
  const skin = 'MegaDrillBullet';
  const actor = dragonArmature('FishGun', skin, 'Feature');
  const node = new SceneNode(skin);
  node.add(actor.node).at(-40, 0).scale(0.55);
  const place = node.add(new SceneNode()).at(8, 0);
  return {
    node,
    skin,
    font: FONT,
    show(count) {
      place.destroyChildren();
      place.add(digits(count, FONT));
    },
    dispose() {
      actor.dispose();
      node.destroy();
    },
  };
}

/** The board that a weapon names. */
export function importedBoard(row: PymBulletCountBoard): CountBoard {
  const { db, fadeinLabelName, idleLabelName, retriggerLabelName, countSlotName, font } = row;
  const actor = dragonSourceArmature(db, fadeinLabelName);
  const playThenRest = (label: string) => {
    // Timers of the node end with it.
    frames.clear(actor.node);
    actor.play(label, 1);
    frames.after(actor.node, labelLength(actor.armature, label), () => actor.play(idleLabelName));
  };
  playThenRest(fadeinLabelName);
  return {
    node: actor.node,
    skin: db.armatureName,
    font: font.name,
    show: countInSlot(actor, countSlotName, font.name),
    refill() {
      if (retriggerLabelName.toLowerCase() !== 'null') playThenRest(retriggerLabelName);
    },
    dispose: () => actor.dispose(),
  };
}
