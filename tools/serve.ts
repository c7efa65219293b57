import { createServer } from 'node:net';
import path from 'node:path';
import { makeContent } from '../content/main';
import { builtId, buildSite, SITE } from './build';
import { root } from './stamp';

const PORT = Number(process.env.PORT ?? 8080);

function stopWith(sentence: string): never {
  console.error(sentence);
  process.exit(1);
}

const portIsFree = (port: number): Promise<boolean> =>
  new Promise((resolve) => {
    const probe = createServer();
    probe.once('error', () => resolve(false));
    probe.listen(port, () => probe.close(() => resolve(true)));
  });

if (!Number.isInteger(PORT) || PORT < 0 || PORT > 65535)
  stopWith(`PORT is "${process.env.PORT}": give a number from 0 to 65535.`);
if (!(await portIsFree(PORT)))
  stopWith(`Port ${PORT} is taken: stop what uses it, or choose another with PORT=8081 npm start.`);

await makeContent();
await buildSite();

const { startAuthority } = await import('../authority/server');
const authority = await startAuthority({
  port: PORT,
  dataFile: path.join(root, '.data/authority.json'),
  staticFolder: SITE,
  buildId: builtId(),
});
console.log(`Ready: ${authority.url}`);

let stopping = false;
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    if (stopping) return;
    stopping = true;
    void authority.close().finally(() => process.exit(0));
  });
}
