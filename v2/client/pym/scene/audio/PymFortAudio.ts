import type { SourcePackId } from '../../../../src/records/source-pack';

/** What a cannon sounds like; the columns of the packs' own `Fort` table. */
export interface FortSound {
  readonly bulletType: number;
  /** 0 for none. */
  readonly changeFortSoundID: number;
  readonly fireSoundID: number;
  /** Other players' cannons are heard too. */
  readonly isSoundByOther: boolean;
}

const forts = (
  ...rows: readonly (readonly [count: number, type: number, change: number, fire: number])[]
): FortSound[] =>
  rows.flatMap(([count, bulletType, changeFortSoundID, fireSoundID]) =>
    Array.from({ length: count }, () => ({ bulletType, changeFortSoundID, fireSoundID, isSoundByOther: false })),
  );

/** One row for each cannon. Of several with one bullet type the first answers. */
export const PYM_FORT_AUDIO: Readonly<Record<SourcePackId, readonly FortSound[]>> = {
  7001: forts(
    [6, 0, 1301, 1302],
    [1, 1, 1351, 1352],
    [1, 2, 1351, 1352],
    [1, 3, 1351, 1352],
    [1, 1, 1351, 1352],
    [1, 2, 1351, 1352],
    [1, 3, 1351, 1352],
    [1, 4, 1351, 1352],
    [1, 12, 1361, 1362],
    [1, 13, 1363, 1364],
  ),
  7003: forts(
    [9, 0, 1301, 1302],
    [1, 4, 1351, 1352],
    [3, 5, 1341, 1342],
    [2, 11, 4016, 4015],
    [2, 12, 4019, 4018],
    [2, 13, 4013, 4012],
  ),
  7004: forts(
    [1, 0, 1301, 1302],
    [1, 0, 1305, 1306],
    [1, 0, 1303, 1304],
    [2, 9, 1341, 1342],
    [1, 8, 1351, 0],
    [1, 11, 1361, 1362],
    [2, 12, 1363, 1364],
  ),
};
