import type { AccountForm, TypedAccount } from '../AccountForm';
import { lastingWord } from './status-line';

const WORD = 'tidewyn-v2:word-after-reload';
const TYPED = 'tidewyn-v2:typed-before-reload';
/** Whoever looks up his password goes on with it after less. */
const LONGEST_PAUSE_MS = 30_000;

let form: AccountForm | undefined;

/** The form goes on where it stood when the page was loaded anew. */
export function keepTyping(accountForm: AccountForm): void {
  form = accountForm;
  const typed = take(TYPED);
  if (typed) form.resume(JSON.parse(typed) as TypedAccount);
}

/** Whether a reload would lose the answer that somebody waits for, or the letters that he is typing. */
export const isFormInUse = (): boolean =>
  form !== undefined && (form.busy || performance.now() - form.typedAt < LONGEST_PAUSE_MS);

/** Loads the page anew. The new page starts by telling the player why, or what this one still had to tell him. */
export function reloadPage(word = lastingWord()): void {
  try {
    if (word) sessionStorage.setItem(WORD, word);
    if (form) sessionStorage.setItem(TYPED, JSON.stringify(form.typed));
  } catch {
    // Without storage the page comes back without a word.
  }
  location.reload();
}

export const takeWordAfterReload = (): string => take(WORD);

function take(key: string): string {
  try {
    const text = sessionStorage.getItem(key) ?? '';
    sessionStorage.removeItem(key);
    return text;
  } catch {
    return '';
  }
}
