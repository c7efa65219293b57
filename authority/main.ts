import path from 'node:path';
import { startAuthority } from './server';
import { readSettings } from './settings';

// `tsx authority/main.ts` runs the server alone. Its settings come from the environment: see settings.ts.
const authority = await startAuthority(readSettings(process.env, path.resolve('.data/authority.json')));
console.log(`The authority answers at ${authority.url}`);

let stopping = false;
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    if (stopping) return;
    stopping = true;
    authority.close().then(
      () => process.exit(0),
      (error: unknown) => {
        console.error(error);
        process.exit(1);
      },
    );
  });
}
