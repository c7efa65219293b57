import type { PymDisplayRecord, PymLabelRecord } from '../../../src/records/pym-art';
import { dragonBitmapLabel, dragonOriginalSlotDisplay, dragonSlotDisplay, type PymArmatureActor } from '../art';
import { skeletonOf } from '../art/armature';
import { formatPymCredits, type MoneyUnits } from '../PymCurrency';

/** Writes an amount of money into a slot of the figure. */
export function showAmount(
  { armature }: PymArmatureActor,
  slot: string,
  units: MoneyUnits,
  label: PymLabelRecord,
): void {
  dragonSlotDisplay(armature.getSlot(slot), dragonBitmapLabel(formatPymCredits(units), label));
}

/** Shows the caught fish, one of the figure's own pictures. False where it has none of that name. */
export const showPortrait = (
  { armature }: PymArmatureActor,
  record: PymDisplayRecord,
  slot: string,
  picture: string,
): boolean => dragonOriginalSlotDisplay(armature, skeletonOf(record), record.armatureName, slot, picture);
