import { buildId, registry } from '../SubgameAssets';
import { pagePlatform } from '../keel/platform';
import { pageElement } from './page';
import { isFormInUse, reloadPage } from './reload';
import { state } from './state';
import { UPDATE_WAITS, UPDATED } from './texts';

const POLL_MS = 2000;
/** A question that the line has lost gets no answer, and no word of that either. */
const PATIENCE_MS = 15_000;
const RELOADED = 'tidewyn-v2:reloaded-for';
/** A page that still is the old one after a reload waits before it tries again, instead of reloading without end. */
const RELOAD_PAUSE_MS = 60_000;

/** The build that this page started with. */
let bootVersion: string | undefined;

/** Asks which build the server serves now, and changes to it as soon as that disturbs nobody. Never fails. */
export async function checkVersion(): Promise<void> {
  try {
    const { client } = (await ask('/api/version')) as { client: { id: string } };
    bootVersion ??= buildId() ?? client.id;
    // While an update is under way, the page may be newer than the server says.
    const isNew = client.id !== bootVersion && (await siteBuild()) !== bootVersion;
    state.pendingVersion = isNew ? client.id : undefined;
    if (!isNew || !changeTo(client.id)) showBadge(isNew && state.screen !== 'login');
  } catch {
    // The next poll asks again.
  }
}

/** A file of this page's own build hasn't come. It may have made way for another build, of which the server doesn't tell yet. */
async function checkSite(): Promise<void> {
  const id = await siteBuild();
  if (id !== undefined && id !== buildId()) changeTo(id);
}

export function watchVersion(): void {
  registry.onMissing = () => void checkSite();
  // The bundler's word for a part of the client that can't be loaded.
  window.addEventListener('vite:preloadError', () => void checkSite());
  void keepChecking();
}

/** One question at a time: the line's few connections are for the files. */
async function keepChecking(): Promise<never> {
  for (;;) {
    await checkVersion();
    await new Promise((resolve) => setTimeout(resolve, POLL_MS));
  }
}

async function ask(address: string): Promise<unknown> {
  const late = new AbortController();
  const patience = setTimeout(() => late.abort(), PATIENCE_MS);
  const reply = fetch(address, { cache: 'no-store', signal: late.signal }).then((response) => response.json());
  return reply.finally(() => clearTimeout(patience));
}

/** The build whose files the site has; nothing where it doesn't say. */
const siteBuild = (): Promise<string | undefined> =>
  ask('/build.json').then(
    (build) => (build as { id?: string }).id,
    () => undefined,
  );

function changeTo(id: string): boolean {
  const isIdle = !state.route && state.screen !== 'leaving' && state.screen !== 'entering' && !isFormInUse();
  const changes = isIdle && mayReload(id);
  if (changes) reloadPage(state.token ? UPDATED : undefined);
  return changes;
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
    const now = pagePlatform.wallNow();
    // Either way: the clock may have been set back since.
    if (last === id && Math.abs(now - Number(at)) < RELOAD_PAUSE_MS) return false;
    sessionStorage.setItem(RELOADED, `${id} ${now}`);
  } catch {
    // Without storage nobody remembers the last reload.
  }
  return true;
}
