/** A record with a dotted `type`, as client and page send them to each other. */
export type PageMessage = { readonly type: string; readonly [field: string]: unknown };

/** What the package's loader script says of its page. */
export interface VoskPackage {
  /** The games that the page can show. */
  readonly sourceIds: readonly number[];
  /** Address of the engine's settings. */
  readonly settingsPath: string;
  /** Addresses of what a game's room begins with, for a client that fetches it while the player chooses. */
  readonly roomFiles?: (sourceId: number) => Promise<readonly string[]>;
}

export interface PackagePage extends Window {
  readonly VOSK_LOCAL_PACKAGE?: VoskPackage;
}

/** The line that the player reads while nothing else is to be seen. */
export function showStatus({ document }: Window, text: string): void {
  const status = document.getElementById('vosk-status');
  if (!status) return;
  status.textContent = text;
  // Pages may have a picture for it.
  status.className = text === LOADING ? 'loading' : '';
}

export const LOADING = '正在加载…';
