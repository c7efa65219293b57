import { buildId } from '../SubgameAssets';
import { pageElement } from './page';
import { reloadPage } from './reload';
import { state } from './state';
import { UPDATE_WAITS, UPDATED } from './texts';

const POLL_MS = 2000;
const RELOADED = 'tidewyn-v2:reloaded-for';
/** A page that still is the old one after a reload waits before it tries again, instead of reloading without end. */
const RELOAD_PAUSE_MS = 60_000;

/** The build that this page started with. */
let bootVersion: string | undefined;

/** Asks which build the server serves now, and changes to it as soon as that disturbs nobody. Never fails. */
export async function checkVersion(): Promise<void> {
  try {
    const reply = await fetch('/api/version', { cache: 'no-store' });
    const { client } = (await reply.json()) as { client: { id: string } };
    const { id } = client;
    bootVersion ??= buildId() ?? id;
    const isNew = id !== bootVersion;
    state.pendingVersion = isNew ? id : undefined;
    const isIdle = !state.route && state.screen !== 'leaving' && state.screen !== 'entering';
    if (isNew && isIdle && mayReload(id)) reloadPage(state.token && UPDATED);
    else showBadge(isNew);
  } catch {
    // The next poll asks again.
  }
}

export function watchVersion(): void {
  setInterval(() => void checkVersion(), POLL_MS);
  void checkVersion();
}

function showBadge(isNew: boolean): void {
  const badge = pageElement('version');
  if (!badge) return;
  badge.textContent = isNew ? UPDATE_WAITS : '';
  badge.title = '';
  badge.style.color = isNew ? '#ffdb72' : '';
  badge.hidden = !isNew;
}

function mayReload(id: string): boolean {
  try {
    const [last, at] = (sessionStorage.getItem(RELOADED) ?? '').split(' ');
    if (last === id && Date.now() - Number(at) < RELOAD_PAUSE_MS) return false;
    sessionStorage.setItem(RELOADED, `${id} ${Date.now()}`);
  } catch {
    // Without storage nobody remembers the last reload.
  }
  return true;
}
