import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { realpath, rm } from 'node:fs/promises';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { fail } from '../../v2/src/primitives';

/**
 * Keeps a file for one process: two that write their own memory to it would wipe out each other's rows. The sign is a
 * local socket that somebody listens on, so a process that was killed holds nothing.
 */
export async function claimFile(file: string): Promise<() => Promise<void>> {
  const folder = await realpath(path.dirname(file));
  const name = createHash('sha256')
    .update(path.join(folder, path.basename(file)))
    .digest('hex')
    .slice(0, 24);
  const address = process.platform === 'win32' ? `\\\\.\\pipe\\books-${name}` : path.join(tmpdir(), `books-${name}`);
  let server = await listen(address);
  if (!server && !(await answers(address))) {
    await rm(address, { force: true });
    server = await listen(address);
  }
  const held = server ?? fail('DATA_FILE_IN_USE');
  held.unref();
  return () => new Promise((resolve) => held.close(() => resolve()));
}

async function listen(address: string): Promise<Server | undefined> {
  const server = createServer((visitor) => visitor.destroy());
  try {
    server.listen(address);
    await once(server, 'listening');
    return server;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EADDRINUSE') return undefined;
    throw error;
  }
}

async function answers(address: string): Promise<boolean> {
  const socket = connect(address);
  try {
    await once(socket, 'connect');
    return true;
  } catch {
    return false;
  } finally {
    socket.destroy();
  }
}
