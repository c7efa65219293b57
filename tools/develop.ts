/*
 * Serves the page on which developers run game 7011's own client, straight from the sources: a change shows when the page is
 * loaded again. "npm start" has the same page, built.
 */
import { createReadStream, existsSync, statSync } from 'node:fs';
import path from 'node:path';
import { createServer } from 'vite';
import { makeContent } from '../content/main';
import { root } from './stamp';

const { PORT = '8080' } = process.env;
const PACKAGE = path.join(root, 'dist/assets/games/7011');
const TYPES: Readonly<Record<string, string>> = {
  '.json': 'application/json',
  '.png': 'image/png',
  '.mp3': 'audio/mpeg',
};

await makeContent('m7011');

const server = await createServer({
  configFile: false,
  root,
  // Several may run side by side.
  cacheDir: path.join(root, `.cache/develop-${PORT}`),
  appType: 'mpa',
  logLevel: 'warn',
  publicDir: false,
  optimizeDeps: {
    include: ['pixi.js', 'pixi.js/filters', 'pixi.js/unsafe-eval', 'pixi-dragonbones-runtime'],
    entries: [],
  },
  server: {
    port: Number(PORT),
    strictPort: true,
    hmr: false,
    watch: { ignored: ['**/dist/**', '**/.cache/**', '**/.data/**'] },
  },
  plugins: [
    {
      name: 'game package',
      configureServer: ({ middlewares }) =>
        void middlewares.use((request, response, next) => {
          const file = path.join(PACKAGE, decodeURIComponent(new URL(request.url ?? '/', 'http://page').pathname));
          if (!file.startsWith(PACKAGE) || !existsSync(file) || !statSync(file).isFile()) return next();
          const type = TYPES[path.extname(file)] ?? 'application/octet-stream';
          response.writeHead(200, { 'content-type': type, 'cache-control': 'no-store' });
          createReadStream(file).pipe(response);
        }),
    },
  ],
});
await server.listen();
console.log(`Ready: http://localhost:${PORT}/migration/7011/develop.html`);

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.on(signal, () => void server.close().finally(() => process.exit(0)));
