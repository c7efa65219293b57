import path from 'node:path';
import { chromium, type Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { buildAdapters, type PageFiles } from '../tools/adapters';
import { chromiumOptions } from '../tools/chromium';
import { root } from '../tools/stamp';
import { hallRooms } from '../v2/client/keel/KeelCatalog';
import { catalogue } from '../v2/client/keel/testing/catalogue';
import { FakeVoskTable } from '../v2/client/keel/vosk/testing/FakeVoskTable';
import { pelkoTable } from '../v2/client/vosk-pelko-adapter/authority/testing/PelkoAtTable';
import { mirrorCorvoWorld } from '../v2/src/mirror-corvo/world/contract';
import { VOSK_PRODUCTS } from '../v2/src/vosk/products';

let adapters: PageFiles;
let browser: Browser;
beforeAll(async () => {
  adapters = await buildAdapters({ configFile: path.join(root, 'vite.config.ts'), logLevel: 'warn' });
  browser = await chromium.launch(await chromiumOptions());
});
afterAll(() => browser?.close());

/** All that the page of a real package has before our script: a module system, and an engine that notes how it is started. */
const THEIRS = `
  window.engineCalls = [];
  const anything = new Proxy(function () {}, {
    get: (_, name) => (name === 'then' ? undefined : name === Symbol.toPrimitive ? () => 1 : anything),
    apply: () => anything,
    construct: () => anything,
  });
  const having = (own) => new Proxy(own, { get: (_, name) => (name in own ? own[name] : anything[name]) });
  const game = having({
    init: async ({ settingsPath }) => void engineCalls.push(settingsPath),
    run: () => void engineCalls.push('run'),
  });
  const director = having({ getScene: () => having({ name: 'Sea' }) });
  const engine = having({ game, director });
  window.System = { register() {}, import: async () => engine };
`;
const vosk = (sourceId: number) =>
  `window.VOSK_LOCAL_PACKAGE = { sourceIds: [${sourceId}], settingsPath: 'src/settings.1a.json' };`;
const initOf = ({ adapter, room }: FakeVoskTable) => adapter.init(room.next());
const ELEMENTS = ['vosk-status', 'GameDiv', 'Tolmo3dGameContainer', 'GameCanvas'];

test.each([
  {
    script: 'vosk/14003/vosk-tolmo-adapter.js',
    page: vosk(14003),
    connect: { type: 'vosk.bridge.connect', protocol: 1 },
    init: () => initOf(new FakeVoskTable(14003)),
    told: ['vosk.bridge.connected'],
    calls: ['src/settings.1a.json', 'run'],
  },
  {
    script: 'vosk/38003/vosk-pelko-adapter.js',
    page: vosk(38003),
    connect: { type: 'vosk.bridge.connect', protocol: 1 },
    init: () => initOf(pelkoTable()),
    told: ['vosk.bridge.connected'],
    calls: ['src/settings.1a.json', 'run'],
  },
  {
    script: 'vosk/brann/vosk-lobby-renderer.js',
    page: vosk(38001),
    connect: { type: 'vosk.lobby.connect', protocol: 1 },
    init: () => ({
      type: 'vosk.lobby.init',
      protocol: 1,
      sourceId: 38001,
      rooms: hallRooms(catalogue(VOSK_PRODUCTS[38001])),
    }),
    told: ['vosk.lobby.connected'],
    calls: ['src/settings.1a.json', 'run'],
  },
  {
    script: 'migration/7011/mirror7011-preview.js',
    page: `window.MIRROR7011_PACKAGE = { mode: 'preview' };`,
    connect: {},
    init: () => ({}),
    told: [],
    calls: ['src/settings-preview.json', 'run'],
  },
  {
    script: 'migration/corvo/21008/mirror-corvo-room.js',
    page: `window.__mirrorCorvoScripts = { libraries: ['theirs/zip.js'], engine: ['theirs/engine.js'] };`,
    files: {
      '/world-contract.json': JSON.stringify(mirrorCorvoWorld()),
      '/src/assets/script/libs/plugins/gsx.1.0.js': 'var GSX = { GameServer: class {} };',
      '/theirs/zip.js': `engineCalls.push('zip');`,
      '/src/settings.b5097.js': 'var _CCSettings = { jsList: [] };',
      '/main.46d87.js': `function boot() { engineCalls.push('boot'); }`,
      '/config.42dffe3.js': '',
      '/theirs/engine.js': 'var cc = { game, director, find: () => null };',
    } as Readonly<Record<string, string>>,
    connect: { type: 'mirrorCorvo.connect', protocol: 1 },
    init: () => ({ type: 'mirrorCorvo.init', protocol: 1, sourceId: 21008 }),
    told: ['mirrorCorvo.connected', 'mirrorCorvo.ready'],
    calls: ['zip', 'boot'],
  },
])(
  '$script starts a game on the engine of its own page',
  async ({ script, page: own, files, connect, init, told, calls }) => {
    const page = await browser.newPage();
    await page.route('**/*', (route) => {
      const { pathname } = new URL(route.request().url());
      const file = pathname === '/adapter.js' ? String(adapters.get(script)) : files?.[pathname];
      if (file !== undefined) return route.fulfill({ contentType: 'text/javascript', body: file });
      const body = ELEMENTS.map((id) => `<div id="${id}"></div>`).join('');
      const theirs = `<script>${THEIRS}${own}</script><script type="module" src="/adapter.js"></script>`;
      return route.fulfill({ contentType: 'text/html', body: pathname === '/game' ? body + theirs : '' });
    });
    await page.goto('http://client.test/');
    const heard = await page.evaluate(
      async ([call, first, words]) => {
        const frame = document.createElement('iframe');
        frame.src = '/game';
        const loaded = new Promise((resolve) => frame.addEventListener('load', resolve));
        document.body.append(frame);
        await loaded;
        const { port1, port2 } = new MessageChannel();
        const types: string[] = [];
        port1.onmessage = ({ data }) => void types.push(data.code ?? data.type);
        frame.contentWindow!.postMessage(call, '*', [port2]);
        port1.postMessage(first);
        const { engineCalls } = frame.contentWindow as unknown as { engineCalls: string[] };
        for (let i = 0; i < 50 && (engineCalls.length < 2 || types.length < words); i++)
          await new Promise((resolve) => setTimeout(resolve, 100));
        return { types, engineCalls };
      },
      [connect, init(), told.length] as const,
    );
    expect(heard).toEqual({ types: told, engineCalls: calls });
  },
);
