const WORD = 'tidewyn-v2:word-after-reload';

/** Loads the page anew. The new page starts by telling the player why, if he has to know. */
export function reloadPage(word: string): void {
  try {
    if (word) sessionStorage.setItem(WORD, word);
  } catch {
    // Without storage the page comes back without a word.
  }
  location.reload();
}

export function takeWordAfterReload(): string {
  try {
    const word = sessionStorage.getItem(WORD) ?? '';
    sessionStorage.removeItem(WORD);
    return word;
  } catch {
    return '';
  }
}
