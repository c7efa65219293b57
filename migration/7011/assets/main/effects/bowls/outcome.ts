import type { MechanismResult, SCSyncProtocolData } from '../../protocol/sync';

/** In this order wherever the bowls come as a list; only requests have the green one first. */
export const SIDES = ['blue', 'green'] as const;
export type Side = (typeof SIDES)[number];
export type Levels = readonly [blue: number, green: number];

/** What a hit does to the player's bowls. */
export interface Outcome {
  /** These grow by a level. */
  readonly grows: readonly Side[];
  readonly opens: readonly Side[];
}

const sidesOf = (flags: readonly boolean[] = []) => SIDES.filter((_, i) => flags[i] === true);

/** Each of the mechanisms that pay may move the bowls. */
export function outcomeOf({ spinResult }: SCSyncProtocolData): Outcome {
  const { isTreasureBowlShow, isTreasureBowlOpen }: Partial<MechanismResult> = spinResult?.mechanismResult ?? {};
  return { grows: sidesOf(isTreasureBowlShow), opens: sidesOf(isTreasureBowlOpen) };
}

export const opensBowl = (sync: SCSyncProtocolData): boolean => outcomeOf(sync).opens.length > 0;
