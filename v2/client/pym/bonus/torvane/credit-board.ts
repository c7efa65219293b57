import { SceneNode } from '../../../../../engine/index';
import { requireValue } from '../../../../src/primitives';
import type { TorvanePlan } from '../../../../src/pym/bonus/torvane';
import { dragonArmature, dragonMoney, dragonSlotDisplay, dragonSlotImage, type PymArmatureActor } from '../../art';
import { centred, fixPicture } from '../stage/pictures';

export const SKELETON = 'Bonus_Symbol_103';
const FONT = 'Bonus_Symbol_103_CreditEnd_FNT';
const MESSAGE = 'Bonus_Symbol_103_Win_MSG_cn';

/** A board says one thing at a time: what the dragons brought, or that times the multiplier. */
export const BASE_SCENE = { clip: 'CreditWin', place: 'First', complete: 2.05 } as const;
export const TIMES_SCENE = { clip: 'CreditWin_Xer', place: 'Second', complete: 0.99 } as const;
export type CreditScene = typeof BASE_SCENE | typeof TIMES_SCENE;

/** The scene in which the whole total stands. */
export const lastScene = (multiplier: number): CreditScene => (multiplier > 1 ? TIMES_SCENE : BASE_SCENE);

/** The board with the dragons' credits, at the beginning of a scene. */
export function creditBoard(scene: CreditScene, amount: number, multiplier: number, widest: number): PymArmatureActor {
  const board = dragonArmature(SKELETON, 'CreditWin', scene.clip);
  const { armature } = board;
  const number = dragonMoney(amount, FONT);
  const complete =
    number.width > 0 && armature.animation.hasAnimation(scene.clip) && armature.getSlot(`FNT_${scene.place}`);
  if (!complete) board.dispose();
  requireValue(complete, 'TORVANE_TOTAL_ART_MISSING');
  board.node.input = 'off';
  for (const { place } of [BASE_SCENE, TIMES_SCENE]) {
    const here = place === scene.place;
    dragonSlotDisplay(armature.getSlot(`FNT_${place}`), here ? centred(number, 0, 0, widest) : new SceneNode());
    if (here) dragonSlotImage(armature, `MSG_${place}`, MESSAGE);
    else dragonSlotDisplay(armature.getSlot(`MSG_${place}`), new SceneNode());
  }
  fixPicture(armature, 'TopXer', multiplier > 1 ? `TopXer_${multiplier}X_Shine` : 'TopXer_0X');
  board.play(scene.clip, 1);
  return board;
}

/** The board as it stands at the end, with the whole total. */
export function torvaneTotal({ multiplier, totalWin }: TorvanePlan): PymArmatureActor {
  const scene = lastScene(multiplier);
  const board = creditBoard(scene, totalWin, multiplier, 550);
  board.armature.animation.gotoAndStopByTime(scene.clip, scene.complete);
  return board;
}
