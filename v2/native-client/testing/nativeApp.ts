/*
 * Starts the app at its login on a small stage, with a scripted shell, a table of HTTP replies and
 * a scripted socket, and returns the handles by which a test drives it. The test presses and types
 * through DOM elements and reads the words from the scene. Both happen by repeated tries, because
 * the app goes on by itself while the frames are stepped. Each app needs its `end`, or its frame
 * timer runs on.
 */
import { vi } from 'vitest';
import { hallStage, reachable } from '../../client/hall/testHall';
import type { HttpOptions } from '../../client/keel/platform';
import { catalogue } from '../../client/keel/testing/catalogue';
import { ScriptedAuthority } from '../../client/keel/testing/ScriptedAuthority';
import { openLogin } from '../Main';
import { CurrentV2 } from '../session/CurrentV2';
import { nativeResourceBridge } from '../session/game-cache';
import { useNativeShell } from '../shell/native-shell';
import { FakeShell } from './FakeShell';

const VERSION = 'ab'.repeat(32);
const PATIENT = { timeout: 10_000 };

/** The whole app before a scripted server and shell. Its buttons have twins here, so that tests press them by name. */
export async function nativeApp(games: string[], classes: FakeShell['classes'] = {}) {
  const ground = await hallStage();
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const shell = new FakeShell();
  Object.assign(shell.classes, classes);
  // The FakeShell has just made itself the shell in use. This takes it back, so that the shell
  // reaches the app by the arguments below.
  useNativeShell(undefined);
  const authority = new ScriptedAuthority();
  const wallet = { userId: 'user_1', displayId: '100001', nickname: 'Ann', balanceUnits: '20000000', version: 1 };
  // An object is the body of a good reply, a string the code of a refusal. The table is looked up
  // at each request, so a test can change a reply while the app runs.
  const replies: Record<string, object | string> = {
    '/api/catalog': catalogue(...games),
    '/api/v3/login': { token: 'secret', userId: 'user_1' },
    '/api/v3/me': wallet,
    '/api/v3/logout': {},
  };
  /** What was sent, by path. */
  const asked: { path: string; body: Record<string, unknown> }[] = [];
  // A path without an entry is refused with NETWORK_ERROR. A refusal has status 200 as well: only
  // `ok` and the body tell it apart.
  const transport = async (url: string, { body }: HttpOptions) => {
    const path = new URL(url).pathname;
    asked.push({ path, body: JSON.parse(body ?? '{}') as Record<string, unknown> });
    const reply = replies[path] ?? 'NETWORK_ERROR';
    const refused = typeof reply === 'string';
    return { ok: !refused, status: 200, json: async () => (refused ? { ok: false, error: reply } : reply) };
  };
  let gameId = '';
  // Set after the test's own classes, so it replaces one of the same name. A status names the game
  // that was prepared last.
  shell.classes['demo.TidewynGameCache'] = (method, detail = '') => {
    if (method === 'prepare') gameId = detail;
    const directory = `/data/tidewyn-v2-games/${gameId}/${VERSION}`;
    return method === 'status' ? JSON.stringify({ gameId, state: 'ready', version: VERSION, directory }) : true;
  };
  const root = ground.stage.root.child('fishing-design-space')!;
  const session = new CurrentV2(nativeResourceBridge(shell), transport, authority.platform.createSocket);
  openLogin(root, session, shell);
  // Few pixels: a processor that draws them all would fall behind.
  await ground.resize(320, 180);
  const frames = setInterval(() => ground.stage.step(), 50);

  // Tries until `look` gives something other than null or undefined. When the time is up, the
  // error lists the texts that show at that moment.
  const found = <Thing>(look: () => Thing | undefined, name: string): Promise<Thing> =>
    vi.waitFor(() => look() ?? Promise.reject(new Error(`${name} is not among: ${texts().join(' | ')}`)), PATIENT);
  const texts = () =>
    [...root.walk()].flatMap((node) => ('text' in node && node.displayed && node.visible ? [String(node.text)] : []));
  return {
    root,
    shell,
    authority,
    replies,
    asked,
    async press(name: string) {
      (await found(() => reachable().find(({ textContent }) => textContent === name), name)).click();
    },
    // A value set by script raises no input event, so the event is sent by hand.
    async type(label: string, text: string) {
      const field = await found(() => fieldOf(label), label);
      field.value = text;
      field.dispatchEvent(new Event('input'));
    },
    texts,
    until: (check: () => void) => vi.waitFor(check, PATIENT),
    // A plain false would count as found and end the wait at once, hence undefined.
    reads: (text: string) => found(() => texts().includes(text) || undefined, text),
    end() {
      clearInterval(frames);
      ground.end();
    },
  };
}

/**
 * The label goes into the selector as it is, so it must not hold a double quote.
 */
const fieldOf = (label: string) =>
  document.querySelector<HTMLInputElement>(`input[aria-label="${label}"]`) ?? undefined;
