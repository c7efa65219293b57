import { requireValue } from '../../../src/primitives';
import type { PageMessage } from '../authority/PageRoom';

export const VOSK_ADAPTER_PROTOCOL = 1;

/** What the package's loader script says of its page. */
export interface VoskPackage {
  /** The games that the page can show. */
  readonly sourceIds: readonly number[];
  /** Address of the engine's settings. */
  readonly settingsPath: string;
}

export interface PackagePage extends Window {
  readonly VOSK_LOCAL_PACKAGE?: VoskPackage;
}

export function packageOf({ VOSK_LOCAL_PACKAGE: descriptor }: PackagePage): VoskPackage {
  requireValue(Array.isArray(descriptor?.sourceIds), 'VOSK_PACKAGE_DESCRIPTOR');
  return descriptor!;
}

/** The line that the player reads while nothing else is to be seen. */
export function showStatus({ document }: Window, text: string): void {
  const status = document.getElementById('vosk-status');
  if (status) status.textContent = text;
}

export const LOADING = '正在加载…';

/** What the line says after a message to the client. Most change nothing. */
export function statusAfter({ type, code }: PageMessage): string | undefined {
  if (type === 'vosk.bridge.ready') return '';
  return type === 'vosk.bridge.error' ? `原画面加载失败：${code}` : undefined;
}
