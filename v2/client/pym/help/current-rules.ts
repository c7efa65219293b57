/*
 * Puts the authority's numbers into words, as pages of plain text: general rules first, then the
 * fish with their multiples. pagesOf() cuts up both lists. Without an authority there is a single
 * page that says so.
 */
import type { PymHelpAuthority, PymHelpFish } from './help-authority';

const ITEMS_A_PAGE = 7;
const FISH_A_PAGE = 8;
const VOLATILITY = { low: '平稳', standard: '标准', high: '高波动' } as const;

/** The target return in percent: "96", "96.50". */
export const returnFigure = ({ targetRtpBps }: PymHelpAuthority): string =>
  (targetRtpBps / 100).toFixed(2).replace(/\.00$/, '');

/** This server's own rules, page by page. */
export function currentPages(authority: PymHelpAuthority | undefined): string[] {
  if (!authority) return ['当前有效规则暂未提供。\n\n原版历史说明不作为本服赔率依据。'];
  const { volatility, notes = [] } = authority;
  const items = [
    `当前长期目标返还率：${returnFigure(authority)}%`,
    ...(volatility ? [`波动模式：${VOLATILITY[volatility]}`] : []),
    '长期目标不等于个人收益保证。',
    '原版帮助中的最高返还率和历史说明不作为本服当前赔率依据。',
    ...notes,
  ];
  return [...pagesOf(items, ITEMS_A_PAGE).map((page) => page.join('\n\n')), ...fishPages(authority)];
}

/** What each fish pays on this server. */
export const fishPages = ({ fish = [] }: Pick<PymHelpAuthority, 'fish'>): string[] =>
  pagesOf(fish.map(fishLine), FISH_A_PAGE).map((page) => `本服当前鱼种倍率\n\n${page.join('\n')}`);

/**
 * Prizes replace `multiple` when there are any: 2 and 10 read `2–10倍`, while equal ones read as a
 * single number.
 */
function fishLine({ symbolId, name, multiple, prizes = [] }: PymHelpFish): string {
  const multiples = prizes.length > 0 ? prizes.map((prize) => prize.multiple) : [multiple];
  const [lowest, highest] = [Math.min(...multiples), Math.max(...multiples)];
  return `${name ?? `鱼种${symbolId}`}：${lowest === highest ? lowest : `${lowest}–${highest}`}倍`;
}

/**
 * 17 fish in pages of 8 give 8, 8 and 1. An empty list gives no page at all.
 */
export const pagesOf = <Item>(items: readonly Item[], size: number): Item[][] =>
  Array.from({ length: Math.ceil(items.length / size) }, (_, i) => items.slice(i * size, (i + 1) * size));
