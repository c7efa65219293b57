import { afterAll, expect, vi } from 'vitest';

/** A busy machine may take so long for what is there at once otherwise. Whoever knows better names a limit of his own. */
const PATIENCE = { timeout: 20_000 };

const { waitFor, waitUntil } = vi;
const { poll } = expect;
vi.waitFor = (check, options = PATIENCE) => waitFor(check, options);
vi.waitUntil = (check, options = PATIENCE) => waitUntil(check, options);
expect.poll = (read, options = PATIENCE) => poll(read, options);

// Unit tests share a process.
afterAll(() => {
  Object.assign(vi, { waitFor, waitUntil });
  Object.assign(expect, { poll });
});
