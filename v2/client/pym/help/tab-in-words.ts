import { currentPages, fishPages, pagesOf } from './current-rules';
import type { PymHelpAuthority } from './help-authority';
import type { PymHelpTab } from './help-model';
import { imageKey, type HelpRow, type PymHelpSource } from './help-record';

const NOTES_A_PAGE = 3;
/** The columns of titles and texts, each title before its text. */
const TEXT_COLUMN = /18nID$/;

/** The tab has pictures, and the pack none of them. */
export const lacksPictures = ({ pages }: PymHelpTab, source: PymHelpSource, has: (key: string) => boolean): boolean => {
  const keys = pages.flatMap(({ contentImageID }) => imageKey(source, Number(contentImageID)) ?? []);
  return keys.length > 0 && !keys.some(has);
};

/** What a tab says without its pictures. The pay table is nothing but pictures: this server's own stands there. */
export function tabInWords(
  { id, pages }: PymHelpTab,
  { texts }: PymHelpSource,
  authority: PymHelpAuthority | undefined,
): string[] {
  if (id === 'payTable') return authority?.fish?.length ? fishPages(authority) : currentPages(authority);
  const textsOf = (row: HelpRow) =>
    Object.entries(row).flatMap(([column, textId]) => (TEXT_COLUMN.test(column) ? (texts[Number(textId)] ?? '') : []));
  const notes = pagesOf(pages.flatMap(textsOf), 2).map(([title, text]) => `${title}：${text}`);
  return pagesOf(notes, NOTES_A_PAGE).map((page) => page.join('\n\n'));
}
