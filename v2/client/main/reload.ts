import type { AccountForm, TypedAccount } from '../AccountForm';

const WORD = 'tidewyn-v2:word-after-reload';
const TYPED = 'tidewyn-v2:typed-before-reload';

let form: AccountForm | undefined;

/** The form goes on where it stood when the page was loaded anew. */
export function keepTyping(accountForm: AccountForm): void {
  form = accountForm;
  const typed = take(TYPED);
  if (typed) form.resume(JSON.parse(typed) as TypedAccount);
}

/** Whether somebody waits for an answer that a reload would lose. */
export const isFormBusy = (): boolean => form?.busy ?? false;

/** Loads the page anew. The new page starts by telling the player why, if he has to know. */
export function reloadPage(word: string): void {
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
