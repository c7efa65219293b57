/* Angles are degrees, anticlockwise. */
export const RADIANS = Math.PI / 180;

export const angleOf = (x: number, y: number): number => Math.atan2(y, x) / RADIANS;

/** The short way round: −180 to 180, the latter excluded. */
export const shortTurn = (degrees: number): number => degrees - 360 * Math.floor((degrees + 180) / 360);
