import { packRow, type PackTables } from '../../../src/pym/capture/dispatch';
import type { PymDisplayRecord } from '../../../src/records/pym-art';

/** The pack's `PoolLevelConfig`: where the gauge stands on the game's own stage, and how much of it takes a press. */
export interface GaugePlace {
  readonly poolBtnX: number;
  readonly poolBtnY: number;
  /** On screens more than twice as wide as high. */
  readonly poolBtnXBySelfAdaptive: number;
  readonly clickWidth: number;
  readonly clickHeight: number;
}

export interface GaugeArt {
  readonly place: GaugePlace;
  readonly figure: PymDisplayRecord;
  /** Flashes over the gauge when stars arrive. */
  readonly flash: PymDisplayRecord | undefined;
  /** How far below the gauge's middle the stars arrive, on the game's own stage. */
  readonly arrivalY: number;
}

const FIGURE = 3101;
const FLASH = 3103;

/** Nothing for a pack that has no gauge. */
export function gaugeArt(tables: PackTables): GaugeArt | undefined {
  const display = (id: number) => packRow(tables, 'DragonBones', id) as unknown as PymDisplayRecord | undefined;
  const place = tables.PoolLevelConfig?.[0] as unknown as GaugePlace | undefined;
  const figure = display(FIGURE);
  if (!place || !figure) return undefined;
  const arrival = tables.PoolStarConfig?.[0]?.ePointY;
  const arrivalY = typeof arrival === 'number' ? arrival - place.poolBtnY : 0;
  return { place, figure, flash: display(FLASH), arrivalY };
}
