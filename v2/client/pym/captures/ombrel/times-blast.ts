import type { PymLabelRecord } from '../../../../src/records/pym-art';

/** The figure that shows a critical's multiple in 7003: a row of the pack's `DragonBones`. */
export const TIMES_BLAST = 3106;

/** What its frame events let be heard, and that they shake the sea. */
export const SHAKE = 'Shake';
const SOUNDS: Readonly<Partial<Record<string, number>>> = {
  SE_TimesBlast_Show_02: 5007,
  SE_TimesBlast_Show_03: 5017,
  SE_TimesBlast_Spin_02: 5008,
  SE_TimesBlast_Scoring_01: 5009,
  SE_TimesBlast_Scoring_02: 5010,
};
const MULTIPLE = 'SE_TimesBlast_Multi_01';
const FIRST_MULTIPLE = 5011;

/** It sets off for the cannon, and arrives. */
export const FLY_SOUND = 5020;
export const ARRIVE_SOUND = 5021;

/** `rank`: 0, 1 and 2 for criticals of 3, 7 and 10. */
export const blastSound = (event: string, rank: number): number =>
  event === MULTIPLE ? FIRST_MULTIPLE + rank : (SOUNDS[event] ?? 0);

export const timesPicture = (multiple: number): string => `Battle_Times_${multiple}X_MSG_cn`;

const COLOURS = ['_Blue', '', '_Purple'] as const;

/** For the amount beside the multiple. */
export const timesFont = (rank: number): PymLabelRecord => ({
  name: `Battle_Times_Blast_Win${COLOURS[rank]}_FNT`,
  width: 300,
  heigh: 90,
  scaleX: 1,
  scaleY: 1,
  letterSpacing: 0,
});
