import type { PackTables } from '../../../../src/pym/capture/dispatch';

/**
 * The pack's row for lanterns. Columns that end in "DB" name rows of `DragonBones`; times are milliseconds, and for
 * flights they are what 500 of the pack's units take.
 */
export interface LanternRow {
  readonly firstShiftDB: number;
  readonly purpleDB: number;
  readonly blueBallDB: number;
  readonly yellowBallDB: number;
  /** From this multiple on a bubble is yellow. */
  readonly yellowOdds: number;
  readonly labelID: number;
  readonly upgradeLabelID: number;
  readonly medalID: number;
  readonly flyToCenterShiftTime: number;
  readonly flyToMedalShiftTime: number;
  readonly flyToMedalIntervalTime: number;
  readonly upgradeRandomTime: readonly [from: number, to: number];
  readonly notifyMedalElapsedTime: number;
  readonly collectElapsedTime: number;
  readonly mainBeforeShiftTime: number;
  readonly ambientLightFadeTime: number;
  readonly ambientLightImg: number;
  readonly areaWidth: number;
  readonly areaHeight: number;
  readonly boundaryWidth: number;
  readonly boundaryHeight: number;
  readonly excludePoints: readonly number[];
  readonly upgradePoints: readonly number[];
}

export const lanternRow = (tables: PackTables): LanternRow | undefined =>
  tables.BigLanternCinamaticsConfig?.[0] as LanternRow | undefined;
