/*
 * Makes a page believe that it runs in a native app, by giving it a global HarnelNative object
 * whose classes and file functions are played in JavaScript. One half works in the test:
 * putIntoPhone reads the packed texts and watches the page's requests. The other half, startShell,
 * works in the page and gets all that it needs as one argument. The shell's log is kept in the
 * page and fetched by asked(), while pastShell fills up outside, and the header in MARK tells the
 * two kinds of request apart.
 */
import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { TEST_SITE } from './site';

export const SHELL_CLASSES = [
  'GameCache',
  'Http',
  'LocalAudio',
  'DisplayInsets',
  'RememberedLogin',
  'CorvoHelp',
] as const;

export type ShellClassName = (typeof SHELL_CLASSES)[number];

export interface Phone {
  /** All games lie in the app. Otherwise each is installed when it is opened. */
  readonly packed: boolean;
  /** Classes that this phone can't make, or whose every call throws. */
  readonly faulty?: readonly ShellClassName[];
  /**
   * With missing, createClass throws. With throwing, the class is made and each call on it throws.
   * If this is left out, the list in faulty has no effect.
   */
  readonly fault?: 'missing' | 'throwing';
}

export interface PhoneLog {
  /** What the app has asked the shell: "Class.method", or a file. */
  asked(): Promise<readonly string[]>;
  /** The addresses that it has asked for without the shell. */
  readonly pastShell: readonly string[];
}

/**
 * Exists only in the page, where startShell assigns it. The declaration serves the function that
 * asked() evaluates there.
 */
declare const phoneAsked: readonly string[];

/** By this header the shell's own requests are known from those of the page. */
const MARK = 'x-phone';

/** Puts a native shell into the page's global scope, before any script of the app runs. Its device is the site's folder. */
export async function putIntoPhone(page: Page, phone: Phone): Promise<PhoneLog> {
  const texts = JSON.parse(readFileSync(path.join(TEST_SITE, 'app/packed-texts.json'), 'utf8')) as Texts;
  await page.addInitScript(startShell, { phone, texts, mark: MARK });
  const pastShell: string[] = [];
  page.on('request', (request) => {
    const { pathname } = new URL(request.url());
    // Playwright gives header names in lower case, so MARK has to be written that way. Only the
    // path is kept, without its query.
    if (!(MARK in request.headers()) && !pathname.startsWith('/app/')) pastShell.push(pathname);
  });
  return { pastShell, asked: () => page.evaluate(() => phoneAsked) };
}

type Texts = Readonly<Record<string, string>>;

/** Runs in the page, alone. A native shell answers at once, and says null where it has nothing. */
function startShell({ phone, texts, mark }: { phone: Phone; texts: Texts; mark: string }): void {
  const PRIVATE = '/private/http';
  const INSTALLED = '/data/tidewyn-v2-games/';
  const asked: string[] = [];
  const written = new Map<string, Uint8Array>();
  const index = JSON.parse(texts['tidewyn-games/index.json']!) as {
    games: { sourceId: number; version: string; files: string[] }[];
  };
  // If game 7001 in version 3 lists a.js, the entry is a.js with 7001/3/. A file that several
  // games list keeps the folder of the last one.
  const homes = new Map(
    index.games.flatMap(({ sourceId, version, files }) => files.map((file) => [file, `${sourceId}/${version}/`])),
  );

  // Both tidewyn-games/files/a.js and /data/tidewyn-v2-games/7001/3/a.js lead to
  // /__games/7001/3/a.js: the first gets its folder from homes, the second brings it along. The
  // parts are encoded one by one, so the slashes stay.
  const addressOf = (file: string): string => {
    const [, kind, rest = ''] =
      /^(tidewyn-shell\/|tidewyn-games\/files\/|\/data\/tidewyn-v2-games\/)(.*)$/.exec(file) ?? [];
    const home = kind === INSTALLED ? '' : homes.get(rest);
    const place = kind === 'tidewyn-shell/' || home === undefined ? `/${rest}` : `/__games/${home}${rest}`;
    return place.split('/').map(encodeURIComponent).join('/');
  };
  const read = (file: string): Uint8Array | null => {
    asked.push(file);
    // What the app has written itself goes before what the site has.
    const own = written.get(file);
    if (own) return own;
    const request = new XMLHttpRequest();
    // The request blocks, because the caller expects the bytes as the return value.
    request.open('GET', addressOf(file), false);
    request.setRequestHeader(mark, '1');
    // A blocking request in a page can't ask for binary data, so the bytes come as text. This
    // charset keeps each byte in the lower half of a character: 0xFF arrives as 0xF7FF, and the
    // Uint8Array cuts it back to 0xFF.
    request.overrideMimeType('text/plain; charset=x-user-defined');
    request.send();
    if (request.status !== 200) return null;
    const letters = request.responseText;
    const bytes = new Uint8Array(letters.length);
    for (let at = 0; at < bytes.length; at++) bytes[at] = letters.charCodeAt(at);
    return bytes;
  };

  const exchanges = new Map<string, string>();
  // Plays one HTTP call by way of two files. The caller has written the .req file before start;
  // the .res file is written before the state turns to ready, so whoever sees ready can read the
  // answer. A reply with an error status is ready as well.
  const exchange = async (id: string): Promise<void> => {
    const request = JSON.parse(new TextDecoder().decode(written.get(`${PRIVATE}/${id}.req`))) as Record<string, string>;
    const headers = { [mark]: '1', ...(request.authorization && { authorization: request.authorization }) };
    const reply = await fetch(request.path!, { method: 'POST', body: request.body, headers });
    const answer = JSON.stringify({ status: reply.status, body: await reply.text() });
    written.set(`${PRIVATE}/${id}.res`, new TextEncoder().encode(answer));
    exchanges.set(id, 'ready');
  };

  let job = {};
  const install = (gameId: string): boolean => {
    // Nothing is copied: the job is ready at once, and its directory is a path that addressOf
    // leads to the site. A game that the index doesn't list makes this line throw.
    const { version } = index.games.find(({ sourceId }) => String(sourceId) === gameId)!;
    job = { gameId, state: 'ready', version, directory: `${INSTALLED}${gameId}/${version}` };
    return true;
  };
  const sounds = new Map<string, string>();
  const play = (isEndless: boolean): string => {
    const id = `sound-${sounds.size}`;
    // A sound without a loop counts as ended from the start. An endless one stays in the list as
    // playing until stop takes it out.
    sounds.set(id, isEndless ? 'playing' : 'ended');
    return id;
  };
  let login = ['', ''];
  // btoa takes characters up to 255, so each byte becomes one character first.
  const picture = (file: string): string => btoa(String.fromCharCode(...read(file)!));
  const HELP = 'migration/corvo/21008/help/';

  const classes: Record<ShellClassName, Record<string, (...details: string[]) => unknown>> = {
    GameCache: {
      prepare: install,
      cancel: () => false,
      status: () => JSON.stringify(job),
      randomBytes: (count) =>
        Array.from(crypto.getRandomValues(new Uint8Array(Number(count))), (byte) =>
          byte.toString(16).padStart(2, '0'),
        ).join(''),
    },
    Http: {
      directory: () => PRIVATE,
      start(id) {
        // Set before the exchange begins, so a status asked for right after start is pending and
        // not undefined.
        exchanges.set(id!, 'pending');
        exchange(id!).catch(() => exchanges.set(id!, 'NETWORK_ERROR'));
        return true;
      },
      status: (id) => exchanges.get(id!),
      release: (id) => ['req', 'res'].forEach((kind) => written.delete(`${PRIVATE}/${id}.${kind}`)),
    },
    LocalAudio: {
      play: (_, loop) => play(loop === '1'),
      playAsset: (_, loop) => play(loop === '1'),
      stop: (id) => void sounds.delete(id!),
      pause: () => null,
      resume: () => null,
      volume: () => null,
      speed: () => null,
      position: () => 0,
      duration: () => 0,
      states: () => JSON.stringify(Object.fromEntries(sounds)),
    },
    DisplayInsets: { snapshot: () => `${innerWidth},${innerHeight},40,0,0,0` },
    RememberedLogin: {
      account: () => login[0],
      // The password is given only for the account that was saved last.
      password: (account) => (account === login[0] ? login[1] : ''),
      save: (...details) => (login = details).length > 0,
      clear: () => (login = ['', '']).length > 0,
    },
    CorvoHelp: {
      readAssetPng: (name) => picture(`tidewyn-games/files/${HELP}${name}`),
      readPng: (version, name) => picture(`${INSTALLED}21008/${version}/${HELP}${name}`),
    },
  };

  const shell = {
    createClass(fullName: string) {
      // The name demo.TidewynHttp becomes Http, the key in classes.
      const name = fullName.replace('demo.Tidewyn', '') as ShellClassName;
      const fault = phone.faulty?.includes(name) ? phone.fault : undefined;
      if (fault === 'missing') throw new Error(`No class ${fullName}`);
      return {
        call(method: string, ...details: string[]): unknown {
          // Logged before a fault is thrown, so failed calls are found in asked() too.
          asked.push(`${name}.${method}`);
          if (fault) throw new Error(`${fullName} fails`);
          // A method that the class doesn't have throws, as natively.
          return classes[name][method]!(...details);
        },
      };
    },
    // An empty text gives null, just as a missing one does.
    readText: (asset: string) => (phone.packed && texts[asset]) || null,
    readAsset: read,
    readFile: read,
    // The copy keeps later changes of the caller's array out of the file. After set the size is at
    // least 1, so the answer is true.
    writeFile: (file: string, bytes: Uint8Array) => written.set(file, bytes.slice()).size > 0,
  };
  Object.assign(globalThis, { HarnelNative: shell, phoneAsked: asked });
}
