import type { Mirror7011Magazine } from './magazine';

type Magazine = Mirror7011Magazine | undefined;

const isFlying = ({ inFlight }: Mirror7011Magazine) => Number(inFlight ?? 0) > 0;

/** An active magazine takes the cannon's place. */
export const mirror7011MagazineActive = (magazine: Magazine): magazine is Mirror7011Magazine =>
  magazine !== undefined && (magazine.remaining > 0 || isFlying(magazine) || magazine.closing === true);

/** Shots that may still be fired. */
export const mirror7011MagazineStock = (magazine: Magazine): number =>
  magazine?.availableShots ?? magazine?.remaining ?? 0;

/** Nothing can be fired until its last shots have ended. */
export const mirror7011MagazineWaiting = (magazine: Magazine): boolean =>
  mirror7011MagazineActive(magazine) &&
  (magazine.closing === true || (mirror7011MagazineStock(magazine) === 0 && isFlying(magazine)));

export const mirror7011OwnMagazine = (list: readonly Mirror7011Magazine[], seat: number): Magazine =>
  list.find((magazine) => magazine.ownerSeat === seat && mirror7011MagazineActive(magazine));

/** The bullet type that is fired when `selected` is chosen. */
export function mirror7011MagazineWeapon(magazine: Magazine, selected: number): number {
  if (!mirror7011MagazineActive(magazine)) return selected === 9 ? 0 : selected;
  return selected === 9 && (magazine.rangeTokens ?? 0) > 0 ? 9 : 5;
}
