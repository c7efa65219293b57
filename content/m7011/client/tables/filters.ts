/*
 * Builds the list of filter kinds straight from their enumeration, and a colour matrix for each
 * named filter. One helper grays the picture and tints it, the other keeps its colours and adds
 * light. Both hand three rows to the same function, which flattens them into the twenty numbers of
 * a matrix.
 */
import {
  FilterDataTableEnum,
  FilterTypeTableEnum as Kind,
} from '../../../../migration/7011/assets/main/tables/records';
import { named, table } from './rows';

/** Red, green and blue of the result, each from the red, green and blue of what is shown, and what is added. */
type Mix = readonly (readonly [red: number, green: number, blue: number, added: number])[];

/**
 * The 0 after the three shares is for alpha, and the closing 0, 0, 0, 1, 0 leaves alpha unchanged.
 * A mix needs exactly three rows, or the matrix has the wrong length.
 */
const colours = (mix: Mix) => ({
  className: 'null',
  filterTypeID: Kind.PellinColorMatrixFilter,
  colorMatrix: [...mix.flatMap(([red, green, blue, added]) => [red, green, blue, 0, added]), 0, 0, 0, 1, 0],
});
/**
 * The weights add up to 1, so tinted(1, 1, 1) keeps white white. In tinted(0.6, 0.9, 1.4) the blue
 * row becomes 0.42, 0.826, 0.154.
 */
const GRAY = [0.3, 0.59, 0.11] as const;
/** A gray picture in one colour. */
const tinted = (red: number, green: number, blue: number) =>
  colours([red, green, blue].map((share) => [GRAY[0] * share, GRAY[1] * share, GRAY[2] * share, 0]));
const lit = (red: number, green: number, blue: number) =>
  colours([
    [1, 0, 0, red],
    [0, 1, 0, green],
    [0, 0, 1, blue],
  ]);

/**
 * GlowFilter sets its kind after the spread, since lit brings the kind of a colour matrix with it.
 */
export const filters = [
  table(
    'FilterType',
    {},
    Object.entries(Kind).map(([enumName, id]) => ({ id, enumName })),
  ),
  table(
    'FilterData',
    {
      vertexName: 'null',
      fragmentName: 'null',
      configName: 'null',
      isUpdate: false,
      startTime: 0,
      updateTime: 0,
      endTime: 0,
    },
    named(FilterDataTableEnum, {
      WhiteColorFilter: lit(0.4, 0.4, 0.4),
      GrayColorFilter: tinted(1, 1, 1),
      RedColorFilter: lit(0.35, 0, 0),
      GlowFilter: { ...lit(0.2, 0.2, 0.1), filterTypeID: Kind.PellinGlowFilter },
      BlackColorFilter: tinted(0.2, 0.2, 0.2),
      BroadcastGrayBlueColorFilter: tinted(0.7, 0.8, 1),
      BroadcastYellowColorFilter: tinted(1.2, 1, 0.4),
      BroadcastGrayColorFilter: tinted(0.9, 0.9, 0.9),
      SmokeGreenColorFilter: tinted(0.5, 1.1, 0.6),
      MegaDrillBulletColorFilter: lit(0.2, 0, 0.25),
      FrzBlueColorFilter: tinted(0.6, 0.9, 1.4),
      FrzGrayColorFilter: tinted(0.8, 0.85, 0.95),
      DragonRedColorFilter: lit(0.3, 0.05, 0),
    }),
  ),
];
