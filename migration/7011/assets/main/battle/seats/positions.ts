type Slots = readonly [left: number, middle: number, right: number];

/** The seats from left to right as each seat's player sees them. */
const SAME_FOR_ALL: readonly Slots[] = [
  [2, 0, 1],
  [2, 0, 1],
  [2, 0, 1],
];
const OWN_IN_THE_MIDDLE: readonly Slots[] = [
  [1, 0, 2],
  [2, 1, 0],
  [0, 2, 1],
];

let isOwnInTheMiddle = false;

/** Where on the screen each seat is. */
export const SeatPosUtil = {
  /** 0 on the left, 2 on the right; -1 for a seat that the room doesn't have. */
  getUIPosition: (ownSeatId: number, seatId: number): number =>
    (isOwnInTheMiddle ? OWN_IN_THE_MIDDLE : SAME_FOR_ALL)[ownSeatId]?.indexOf(seatId) ?? -1,
  setSelfAlwaysCenter: (isOn: boolean): void => void (isOwnInTheMiddle = isOn),
  getSelfAlwaysCenter: (): boolean => isOwnInTheMiddle,
};

export const PlayerUtil = {
  /** Shots carry their angle in hundredths of a degree. */
  getWeaponInfoByRotation: (degrees: number): number => degrees * 100,
  getRotationByWeaponInfo: (hundredths: number): number => hundredths / 100,
  isLeftSeat: (seatId: number): boolean => seatId !== 0 && seatId !== 2,
};
