import type { BattleViewport } from '../../../../v2/src/records/battle-viewport';
import type { Point, Rect } from '../../../../v2/src/records/geometry';

const LEAST_WORLD_WIDTH = 1120;

/** Stands the world on the safe area's lower edge. It grows with the screen and never shrinks. */
export function fishingBattleViewport(safe: Rect = { x: 0, y: 0, width: 1280, height: 720 }): BattleViewport {
  const { x, y, width, height } = safe;
  if (![x, y, width, height].every(Number.isFinite) || width <= 0 || height <= 0) {
    throw new Error('INVALID_BATTLE_VIEWPORT');
  }
  const scale = Math.max(1, Math.min(height / 720, width / LEAST_WORLD_WIDTH));
  return { x: x + width / 2 - 640 * scale, y: y + height - 720 * scale, scale, safe: { x, y, width, height } };
}

/** Where a point of the world shows. */
export function battlePoint(point: Readonly<Point>, viewport: Readonly<BattleViewport>): Point {
  return { x: viewport.x + point.x * viewport.scale, y: viewport.y + point.y * viewport.scale };
}
