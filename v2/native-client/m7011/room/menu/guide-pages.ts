import { MIRROR7011_FEATURE_PAGES, MIRROR7011_TEXTS } from '../../../../src/mirror7011/art';
import { coins } from '../../../../src/numeric/money';
import type { HallRoom } from '../../../../src/records/hall';

export interface GuidePage {
  readonly title: string;
  readonly body: string;
}

export interface GuideFish {
  readonly symbolId: unknown;
  readonly multiple: unknown;
  readonly name?: unknown;
}

/** Names of what is seen in the room; its text has the next number. */
const CONTROLS = [811, 813, 817, 819, 823, 825, 827, 829, 831];

export const GUIDE_TABS = [501, 502, 503, 504].map(guideText);

/** A text of the game's own, without its marks. */
function guideText(id: number): string {
  return (MIRROR7011_TEXTS[id] ?? '')
    .replace(/<[^>]*>/g, '')
    .replaceAll('\\n', '\n')
    .trim();
}

/** What the game's own help would say, for rooms that can't show it. One list of pages for each tab. */
export function guidePages(
  { name, minimumCoins, powers }: Pick<HallRoom, 'name' | 'minimumCoins' | 'powers'>,
  fish: readonly GuideFish[],
): readonly (readonly GuidePage[])[] {
  const features = Array.from({ length: MIRROR7011_FEATURE_PAGES }, (_, i) => ({
    title: guideText(711 + i),
    body: guideText(751 + i),
  }));
  const controls = CONTROLS.map((id) => {
    const words = id === 819 ? '关闭装饰金币效果可减少绘制。' : guideText(id + 1);
    return `${guideText(id)}  ${words}`;
  });
  const bets = powers.map((power) => coins(String(power))).join(' / ');
  const rules = [name, `入场金币 ≥ ${minimumCoins}`, `炮倍 ${bets}`, '离场金额以服务端结算回执为准。'];
  return [fishPages(fish), features, pagesOf(controls, '界面说明', 5), [{ title: '当前场次', body: rules.join('\n') }]];
}

const FISH_TITLE = '本服当前鱼种倍率';

function fishPages(fish: readonly GuideFish[]): GuidePage[] {
  const lines = fish.flatMap(({ symbolId, multiple, name }) => {
    const isKnown = Number.isSafeInteger(symbolId) && Number.isFinite(multiple) && Number(multiple) > 0;
    const words = typeof name === 'string' && name ? name : `鱼种 ${String(symbolId)}`;
    return isKnown ? `${words}  ${String(multiple)} 倍` : [];
  });
  return lines.length ? pagesOf(lines, FISH_TITLE, 7) : [{ title: FISH_TITLE, body: '当前场次尚未提供鱼种倍率。' }];
}

const pagesOf = (lines: readonly string[], title: string, size: number): GuidePage[] =>
  Array.from({ length: Math.ceil(lines.length / size) }, (_, i) => ({
    title,
    body: lines.slice(i * size, (i + 1) * size).join('\n'),
  }));
