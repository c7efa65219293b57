/*
 * Builds a plain text guide from the game's texts and the room's own data. guidePages gathers
 * fish, features, controls and room rules; fish and controls become lines first, which pagesOf
 * then cuts into pages. Nothing is kept between calls, so another room or fish list needs a new
 * call.
 */
import { MIRROR7011_FEATURE_PAGES, MIRROR7011_TEXTS } from '../../../../src/mirror7011/art';
import { coins } from '../../../../src/numeric/money';
import type { HallRoom } from '../../../../src/records/hall';
import { HELP_TEXTS as TEXTS } from '../../texts';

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
  // An id without a text gives an empty string. Tags go first, then each written-out \n becomes a
  // real line break.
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
    const words = id === 819 ? TEXTS.extras : guideText(id + 1);
    return `${guideText(id)}  ${words}`;
  });
  // Powers of 1000, 10000 and 100000 read as 0.1 / 1 / 10.
  const bets = powers.map((power) => coins(String(power))).join(' / ');
  const rules = TEXTS.rules(name, minimumCoins, bets);
  return [
    fishPages(fish),
    features,
    pagesOf(controls, TEXTS.controls, 5),
    [{ title: TEXTS.room, body: rules.join('\n') }],
  ];
}

function fishPages(fish: readonly GuideFish[]): GuidePage[] {
  const lines = fish.flatMap(({ symbolId, multiple, name }) => {
    // Neither check converts, so a multiple of '5' is refused as a string, and so are 0 and NaN;
    // such a fish is dropped.
    const isKnown = Number.isSafeInteger(symbolId) && Number.isFinite(multiple) && Number(multiple) > 0;
    const words = typeof name === 'string' && name ? name : TEXTS.fish(String(symbolId));
    return isKnown ? TEXTS.prize(words, String(multiple)) : [];
  });
  return lines.length ? pagesOf(lines, TEXTS.prizes, 7) : [{ title: TEXTS.prizes, body: TEXTS.noPrizes }];
}

/**
 * An empty list gives no page at all, which is why fishPages puts a notice there instead.
 */
const pagesOf = (lines: readonly string[], title: string, size: number): GuidePage[] =>
  Array.from({ length: Math.ceil(lines.length / size) }, (_, i) => ({
    title,
    body: lines.slice(i * size, (i + 1) * size).join('\n'),
  }));
