/*
 * Builds the site and serves it together with the game authority until a signal ends it. The port
 * is checked before the build, which hands its name on to the server. Closing the authority comes
 * before the exit, whose code tells whether that worked.
 */
import { createServer } from 'node:net';
import path from 'node:path';
import { startAuthority } from '../authority/server';
import { readSettings } from '../authority/settings';
import { realPackage } from '../content/real-packages';
import { makeSite, SITE } from './build';
import { DEVELOP_ADDRESS } from './develop-page';
import { codeOf } from '../v2/src/primitives';
import { root } from './stamp';
import { stopWith } from './stop-with';

/**
 * The default is for a missing PORT alone; an empty one is refused below.
 */
const { PORT = '8080' } = process.env;
const SECOND = '"PORT=8081 AUTHORITY_DATA=.data/second.json npm start"';
const TAKEN = `Port ${PORT} is taken: stop what uses it, or run a second server with books of its own: ${SECOND}.`;

/**
 * Listens for a moment to find out. It answers yes only once the probe is closed, so the port is
 * free again for the server.
 */
const isFree = (port: number): Promise<boolean> =>
  new Promise((resolve) => {
    const probe = createServer();
    probe.once('error', () => resolve(false));
    probe.listen(port, () => probe.close(() => resolve(true)));
  });

// Digits only, as `Number` would also take "8e3" for 8000. It comes before the probe because
// `listen` throws for a port above 65535.
if (!/^\d+$/.test(PORT) || Number(PORT) > 65_535) stopWith(`PORT is "${PORT}": give a number from 0 to 65535.`);
if (!(await isFree(Number(PORT)))) stopWith(TAKEN);

const { id: buildId } = await makeSite();
const settings = readSettings(process.env, path.join(root, '.data/authority.json'));
const authority = await startAuthority({ ...settings, staticFolder: SITE, buildId }).catch((error: unknown) => {
  const code = codeOf(error);
  // Somebody may have taken it while the client was built.
  if (code === 'EADDRINUSE') stopWith(TAKEN);
  if (code !== 'DATA_FILE_IN_USE') throw error;
  return stopWith(`Another server writes the books in ${settings.dataFile}. Run a second one with its own: ${SECOND}.`);
});
console.log(`Ready: ${authority.url}\nThe app: ${authority.url}/app/`);
if (!settings.host)
  console.log('Phones in the same network can play, too. AUTHORITY_HOST=localhost keeps it to this machine.');
if (!realPackage(7011)) console.log(`For developers, game 7011's own client: ${authority.url}${DEVELOP_ADDRESS}`);

/**
 * `tools/run.mjs` can pass on SIGTERM every 50 ms once the shell that started it is gone; the
 * repeats must not close the authority again.
 */
let stopping = false;
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  // With a listener Node no longer ends by itself on these signals, so the process lives until one
  // of the exits below.
  process.on(signal, () => {
    if (stopping) return;
    stopping = true;
    authority.close().then(
      () => process.exit(0),
      (error: unknown) => {
        console.error('The books could not be written.', error);
        process.exit(1);
      },
    );
  });
}
