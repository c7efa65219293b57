/*
 * Holds the wording of the cashback panel and picks the sentence for a failure by its error code.
 * The functions put amounts in as they get them, so callers must turn units into coins first.
 * Nothing is imported from the other cashback modules, which lets them import from here without a
 * circle.
 */
import { codeOf } from '../../../src/primitives';
import { playerText } from '../../main/player-texts';

/** What the cashback panel says. Amounts come as the player reads them. */

export const POT = '待领取返水 · 金币';
export const READING_POT = '正在读取累计金额…';
export const claimedInAll = (coins: string): string => `累计已领取  ${coins} 金币`;
export const accruedInAll = (coins: string): string => `累计产生  ${coins} 金币`;
export const remainder = (coins: string): string => `余数 ${coins} 金币 · 继续累计`;
export const paidBefore = (coins: string): string => `旧版已到账 ${coins} 金币（不重复领取）`;
export const NOT_PAID_BEFORE = '旧版已到账不计入本次累计';

// Buttons
export const CLAIM = '提取到金币';
export const CLAIM_AGAIN = '确认上次领取';
export const NOTHING_TO_CLAIM = '暂无可领取';
export const CONFIRMING = '正在确认…';
export const READ_ANEW = '刷新记录';
export const PREVIOUS = '上一页';
export const NEXT = '下一页';

// History
export const history = (claims: number): string => `领取记录 · 最近 ${claims} 条`;
/**
 * Expects the page counted from 1.
 */
export const pageOf = (page: number, pages: number): string => `${page} / ${pages} 页`;
export const claimLine = (time: string, coins: string): string => `${time}   +${coins} 金币`;
export const NO_CLAIMS = '暂无领取记录';
export const TIME_UNKNOWN = '时间待确认';

// How a claim goes
export const READING = '正在读取，请稍候…';
export const CLAIMING = '正在确认并提取，请勿重复操作…';
export const NOTHING_YET = '暂无可领取金币；离桌后的返水会累计到这里。';
/**
 * Shown after a read while a stored claim is missing from the history.
 */
export const UNCONFIRMED = '上次提取结果待确认，请点击确认上次领取；不会新建领取。';
/**
 * For a claim paid at the first attempt; `confirmed` is for one that was repeated, replayed or
 * found in the history.
 */
export const claimed = (coins: string): string => `已提取 ${coins} 金币，已存入账户金币。`;
export const confirmed = (coins: string): string => `已确认上次领取 ${coins} 金币，未重复发放。`;

/**
 * Codes that aren't listed here get the general player text.
 */
const FAILURES: ReadonlyMap<string | undefined, string> = new Map([
  ['CASHBACK_STORAGE_UNAVAILABLE', '浏览器无法保存领取记录，暂时不能提取；请允许本站存储数据后刷新记录。'],
  ['CASHBACK_PENDING_INVALID', '本机保存的领取记录已损坏，为避免重复领取已暂停提取，请联系客服。'],
  ['CASHBACK_REPLY_MISMATCH', '领取结果待确认，请点击确认上次领取；不会重复发放。'],
]);

/** What the panel says of a failure. */
export const cashbackError = (error: unknown): string => FAILURES.get(codeOf(error)) ?? playerText(error);
