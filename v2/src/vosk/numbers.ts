/** A number that can be counted with, within its bounds. */
export const isFiniteNumber = (value: unknown, minimum = -Infinity, maximum = Infinity): value is number =>
  typeof value === 'number' && Number.isFinite(value) && value >= minimum && value <= maximum;

/**
 * Null and undefined are replaced by an empty object, so they give false instead of throwing when
 * the coordinates are read.
 */
export const isPoint = (value: unknown): value is { x: number; y: number } => {
  const { x, y } = (value ?? {}) as { x?: unknown; y?: unknown };
  return isFiniteNumber(x) && isFiniteNumber(y);
};

/**
 * Math.PI radians, half a turn, give 180 degrees.
 */
export const toDegrees = (radians: number) => (radians * 180) / Math.PI;
export const toRadians = (degrees: number) => (degrees * Math.PI) / 180;
