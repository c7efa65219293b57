import { SceneNode } from '../../../../../engine/index';
import { requireValue } from '../../../../src/primitives';
import type { TorvanePlan } from '../../../../src/pym/bonus/torvane';
import { dragonMoney, dragonSlotDisplay, dragonSlotImage, poseArmature } from '../../art';
import type { Figure } from '../stage/Figure';
import { centred, fixPicture } from '../stage/pictures';

export const SKELETON = 'Bonus_Symbol_103';
const WIN_FONT = 'Bonus_Symbol_103_CreditEnd_FNT';
const MESSAGE = 'Bonus_Symbol_103_Win_MSG_cn';

/** A board says one thing at a time: what the dragons brought, or that times the multiplier. */
export const BASE_SCENE = { clip: 'CreditWin', place: 'First', complete: 2.05 } as const;
export const TIMES_SCENE = { clip: 'CreditWin_Xer', place: 'Second', complete: 0.99 } as const;
export type CreditScene = typeof BASE_SCENE | typeof TIMES_SCENE;

/** The scene in which the whole total stands. */
export const lastScene = (multiplier: number): CreditScene => (multiplier > 1 ? TIMES_SCENE : BASE_SCENE);

interface Writing {
  readonly amount: number;
  readonly multiplier: number;
  readonly widest: number;
}

/** Dresses the board of the dragons' credits for a scene. */
export function writeCredits(board: Figure, scene: CreditScene, { amount, multiplier, widest }: Writing): void {
  const { armature } = board;
  const number = dragonMoney(amount, WIN_FONT);
  const complete =
    number.width > 0 && armature.animation.hasAnimation(scene.clip) && armature.getSlot(`FNT_${scene.place}`);
  requireValue(complete, 'TORVANE_TOTAL_ART_MISSING');
  for (const { place } of [BASE_SCENE, TIMES_SCENE]) {
    const here = place === scene.place;
    dragonSlotDisplay(armature.getSlot(`FNT_${place}`), here ? centred(number, { widest }) : new SceneNode());
    if (here) dragonSlotImage(armature, `MSG_${place}`, MESSAGE);
    else dragonSlotDisplay(armature.getSlot(`MSG_${place}`), new SceneNode());
  }
  fixPicture(armature, 'TopXer', multiplier > 1 ? `TopXer_${multiplier}X_Shine` : 'TopXer_0X');
}

/** The board as it stands at the end, with the whole total. */
export function writeTotal(board: Figure, { multiplier, totalWin }: TorvanePlan, widest: number): void {
  const scene = lastScene(multiplier);
  writeCredits(board, scene, { amount: totalWin, multiplier, widest });
  poseArmature(board.armature, scene.clip, scene.complete);
}
