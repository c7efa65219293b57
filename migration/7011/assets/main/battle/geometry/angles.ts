/** On the sea's ground: x runs to the right, y towards the players. */
export interface Spot {
  readonly x: number;
  readonly y: number;
}

/** In degrees: 0 points along y, positive values turn towards x. Everything that swims is turned by such headings. */
export type Heading = number;

const TURN = 360;

export const toRadians = (degrees: number): number => (degrees * Math.PI) / 180;
export const toDegrees = (radians: number): number => (radians * 180) / Math.PI;
export const normalizeAngle = (degrees: number): number => ((degrees % TURN) + TURN) % TURN;

export const getLengthByNumber = (from: Spot, to: Spot): number => Math.hypot(to.x - from.x, to.y - from.y);
export const getRotationByNumber = (from: Spot, to: Spot): Heading =>
  toDegrees(Math.atan2(to.x - from.x, to.y - from.y));
/** From a spot so far away into a direction. */
export const getPositionByRotationReturnPoint = (heading: Heading, distance: number): Spot => ({
  x: Math.sin(toRadians(heading)) * distance,
  y: Math.cos(toRadians(heading)) * distance,
});
