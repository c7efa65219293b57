import { groupDigits } from '../../../src/numeric/money';
import { TIME_UNKNOWN } from './texts';

const SCALE = 10000;

/** Less than a coin, given in units: "0.25", or "0" for none. */
export const cashbackRemainder = (units: number): string => String(units / SCALE);

/** An amount of the pot as the player reads it, in coins. */
export function cashbackCoins(value: string, scale?: number): string {
  if (scale !== SCALE) return groupDigits(value);
  const units = BigInt(value);
  const rest = cashbackRemainder(Number(units % BigInt(SCALE)));
  return groupDigits(String(units / BigInt(SCALE))) + rest.slice(1);
}

const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** Month, day and time of a claim where the player is. */
export function claimTime(at: number): string {
  const time = new Date(at);
  if (Number.isNaN(time.getTime())) return TIME_UNKNOWN;
  const [month, day, hour, minute] = [time.getMonth() + 1, time.getDate(), time.getHours(), time.getMinutes()];
  return `${twoDigits(month)}-${twoDigits(day)} ${twoDigits(hour)}:${twoDigits(minute)}`;
}
