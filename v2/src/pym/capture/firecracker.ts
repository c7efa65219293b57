/*
 * Finds a spot for a firecracker's critical multiplier on a fixed grid of six cells. Each stage
 * occupies the cell nearest to the middle of its fish, and a hash of the event id picks among the
 * rest, so the same event gives the same spot everywhere. A stored placement is read back against
 * that same grid.
 */
import { mean } from '../../numeric/sum';
import { isRecord } from '../../primitives';
import { fnv1a } from '../../projection/hash';
import type { Point } from '../../records/geometry';
import type { FirecrackerCriticalPlacement, PymStage } from '../../records/pym-capture';

/** A firecracker goes off so many times. */
export const EXPLOSIONS = 3;

/** Where a firecracker's amounts may be collected: three columns, two rows. */
const GRID: readonly Readonly<Point>[] = [195, 345].flatMap((y) =>
  [280, 480, 680].map((x) => ({ x: (x * 4) / 3, y: (y * 4) / 3 })),
);

export function closestCell({ x, y }: Point): number {
  const distances = GRID.map((cell) => Math.hypot(cell.x - x, cell.y - y));
  // On a tie the cell with the lower index wins; cells count along the upper row first.
  return distances.indexOf(Math.min(...distances));
}

/** Puts a firecracker's critical multiplier where none of its stages explodes. */
export function projectFirecrackerCriticalPlacement(
  eventId: string,
  stages: readonly PymStage[],
  origin: Point,
): FirecrackerCriticalPlacement {
  const seed = fnv1a(eventId);
  const occupied = new Set(stages.map((stage) => closestCell(middle(stage) ?? origin)));
  const free = GRID.filter((_, cell) => !occupied.has(cell));
  // The lowest bit chooses the place and the remaining bits the cell, so the two don't move
  // together. At least one cell must be free, which three stages can't prevent.
  return { multiplierPlace: seed % 2 === 0 ? 1 : 2, collectionPoint: { ...free[(seed >>> 1) % free.length]! } };
}

function middle({ fish }: PymStage): Point | undefined {
  const placed = fish.filter((one): one is typeof one & Point => one.x !== undefined && one.y !== undefined);
  if (placed.length === 0) return undefined;
  return { x: mean(placed.map(({ x }) => x)), y: mean(placed.map(({ y }) => y)) };
}

export function readFirecrackerCriticalPlacement(value: unknown): FirecrackerCriticalPlacement | undefined {
  if (!isRecord(value)) return undefined;
  const { multiplierPlace, collectionPoint: point } = value;
  if ((multiplierPlace !== 1 && multiplierPlace !== 2) || !isRecord(point)) return undefined;
  // Exact comparison works because points are copied from the grid unrounded.
  const cell = GRID.find(({ x, y }) => x === point.x && y === point.y);
  return cell && { multiplierPlace, collectionPoint: { ...cell } };
}
