import { fail } from '../../../../src/primitives';
import type { Armature } from '../../art';
import { fixPicture } from '../stage/pictures';
import { BALLS, FIRST_MULTIPLIER } from './table';

/** Shows another picture in a slot, for good. Art without the slot is left as it is. */
export function wear(armature: Armature, slot: string, wanted: string): void {
  if (!armature.getSlot(slot) || !armature.armatureData.defaultSkin?.getDisplays(slot)) return;
  if (!fixPicture(armature, slot, wanted)) fail(`TORVANE_SLOT_MISSING ${slot}:${wanted}`);
}

/** Puts a ball into a stone. Only multipliers have a golden form. */
export function wearBall(stone: Armature, ball: number, gold = false): void {
  const name = `點擊效果/${BALLS[ball]}`;
  const golden = gold && ball > FIRST_MULTIPLIER;
  wear(stone, 'Item', golden ? `${name}_Gold` : name);
  if (golden) wear(stone, 'Item_Shine', `${name}_Gold`);
  else wear(stone, 'Item_Shine', ball < FIRST_MULTIPLIER ? `${name}_Shine` : name);
}

/** The multiplier over the dragons, or the game's name while there is none. */
export const wearMultiplier = (crest: Armature, multiplier: number): void =>
  wear(crest, 'TopXer', multiplier > 1 ? `TopXer_${multiplier}X` : 'TopXer_0X');
