import { tables } from '../../tables/TableProxy';
import { NumberUtil } from '../../util/numbers';
import type { Heading } from '../geometry/angles';
import { BezierUtil, type Place } from '../geometry/curves';
import { getSeed } from '../waves/seeded';

/** A point that is yet to be chosen. */
const RANDOM_POINT = 999;
const FIRST_MADE = 10_000;
const FIELD = { x: [150, 810], y: [100, 440] } as const;

/** Between the bounds, the same on all clients of the game. */
const chosen = ([least, most]: readonly [number, number], seed: number) => least + (getSeed(seed) % (most - least + 1));

/** The ways that the tables have for targets. */
export const SymbolPathUtil = {
  getSymbolPathPointArray(pathID: number): Place[] {
    const { pointIDArray = [] } = tables().getSymbolPathTableData(pathID) ?? {};
    return pointIDArray.flatMap((id) => {
      const point = tables().getSymbolPathPointTableData(id);
      return point ? { x: point.x, y: point.y, z: 0 } : [];
    });
  },

  getBezierPoint: (t: number, pathID: number): Place =>
    BezierUtil.getPoint(t, SymbolPathUtil.getSymbolPathPointArray(pathID)),
  calculateTotalLength: (pathID: number): number =>
    BezierUtil.getTotalLength(SymbolPathUtil.getSymbolPathPointArray(pathID)),
  calculateRotation: (t: number, pathID: number): Heading =>
    BezierUtil.getRotation(t, SymbolPathUtil.getSymbolPathPointArray(pathID)),

  /** Chooses the points that a path leaves open, for good. */
  checkAndResetPoint(pathID: number): void {
    const path = tables().getSymbolPathTableData(pathID);
    if (!path?.pointIDArray.includes(RANDOM_POINT)) return;
    const pointIDArray = path.pointIDArray.map((id, index) => {
      if (id !== RANDOM_POINT) return id;
      const made = SymbolPathUtil.getSymbolPathPointDataID();
      const seed = pathID * 100 + index * 2;
      tables().symbolPathPointTableDataArray.push({
        id: made,
        x: NumberUtil.trunc(chosen(FIELD.x, seed)),
        y: NumberUtil.trunc(chosen(FIELD.y, seed + 1)),
      });
      return made;
    });
    Object.assign(path, { pointIDArray });
    console.log('pointIDArray', pointIDArray, SymbolPathUtil.getSymbolPathPointArray(pathID));
  },

  /** A number that no point has yet. */
  getSymbolPathPointDataID(): number {
    const used = new Set(tables().symbolPathPointTableDataArray.map(({ id }) => id));
    let id = FIRST_MADE;
    while (used.has(id)) id++;
    return id;
  },
};
