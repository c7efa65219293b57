import type { MoneyPose } from '../../../client/src/fishing/seats/FishingMoneyLayout';
import { requireValue } from '../../src/primitives';
import type { BattleViewport } from '../../src/records/battle-viewport';
import type { Rect } from '../../src/records/geometry';
import { DESIGN_AREA } from './BattleLayout';

export type { MoneyPose };

const WIDTH = 190;
const HEIGHT = 85.5;
/** World x of each display seat's cannon station on the side of its panel, and the gap that a panel keeps from it. */
const STATION_EDGES = [102, 1178, 1115, 165] as const;
const GAP = 12;
/** Where a display seat's station begins on the side of the screen's edge, in the design space. */
export const stationEdge = (displaySeat: 0 | 1 | 2 | 3, { x, scale }: BattleViewport): number =>
  x + STATION_EDGES[displaySeat] * scale;

/** World x where a panel starts, or ends, that has no room beside its station. */
const INSIDE = { left: 398, right: 882 } as const;

/** Where a display seat's money panel stands in the design space: at the edge of the safe area if there is room. */
export function seatMoneyPose(displaySeat: number, safe: Rect = DESIGN_AREA, viewport?: BattleViewport): MoneyPose {
  const edge = STATION_EDGES[displaySeat];
  requireValue(edge !== undefined, 'INVALID_MONEY_UI_SEAT');
  const left = displaySeat === 0 || displaySeat === 3;
  const bottom = displaySeat < 2;
  const pose = {
    x: left ? safe.x : safe.x + safe.width - WIDTH,
    y: bottom ? safe.y + safe.height - HEIGHT : safe.y + 112,
    width: WIDTH,
    height: HEIGHT,
    scale: 0.95,
  };
  if (!viewport) return pose;
  const at = (worldX: number) => viewport.x + worldX * viewport.scale;
  const crowded = left ? pose.x + WIDTH > at(edge) - GAP : pose.x < at(edge) + GAP;
  const enlarged = bottom && viewport.scale > 1.000001;
  if (crowded || enlarged) pose.x = left ? at(INSIDE.left) : at(INSIDE.right) - WIDTH;
  return pose;
}
