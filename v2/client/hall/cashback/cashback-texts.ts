import { codeOf } from '../../../src/primitives';
import { playerText } from '../../main/player-texts';
import { groupDigits } from '../../../src/numeric/money';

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
  if (Number.isNaN(time.getTime())) return '时间待确认';
  const [month, day, hour, minute] = [time.getMonth() + 1, time.getDate(), time.getHours(), time.getMinutes()];
  return `${twoDigits(month)}-${twoDigits(day)} ${twoDigits(hour)}:${twoDigits(minute)}`;
}

const TEXTS: ReadonlyMap<string | undefined, string> = new Map([
  ['CASHBACK_STORAGE_UNAVAILABLE', '浏览器无法保存领取记录，暂时不能提取；请允许本站存储数据后刷新记录。'],
  ['CASHBACK_PENDING_INVALID', '本机保存的领取记录已损坏，为避免重复领取已暂停提取，请联系客服。'],
  ['CASHBACK_REPLY_MISMATCH', '领取结果待确认，请点击确认上次领取；不会重复发放。'],
]);

/** What the panel says of a failure. */
export const cashbackError = (error: unknown): string => TEXTS.get(codeOf(error)) ?? playerText(error);
