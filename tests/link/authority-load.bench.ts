/*
 * Measures a room under steady fire, with the authority in a process of its own so that the
 * players' work here isn't counted. Processor time is asked for by message around each window,
 * while bytes are counted over all windows together.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import path from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { TestPlayer } from '../../authority/testing/player';
import { Network } from '../network';

/** Its rooms send the most states. */
const GAME = 7001;
const PLAYERS = 4;
const SHOT_MS = 170;
const WARM_UP_MS = 3000;
const WINDOW_MS = 500;
const WINDOWS = 8;

/** What a room with four firing players takes: processor time, as a share of one core, and one player's line. */
export async function measureAuthorityLoad(): Promise<Record<string, { ratio: number; limit: number }>> {
  const authority = fork(path.join(import.meta.dirname, 'authority-process.ts'));
  const [url] = (await once(authority, 'message')) as [string];
  const usedMs = async () => {
    authority.send('usage');
    const [{ user, system }] = (await once(authority, 'message')) as [NodeJS.CpuUsage];
    // `cpuUsage` counts microseconds: 30000 of user and 12000 of system time make 42 ms.
    return (user + system) / 1000;
  };
  const line = await Network.open(url);
  // The first player alone goes through `line`, so what it carries is his.
  const roads = [line.url, ...Array.from({ length: PLAYERS - 1 }, () => url)];
  const players = await Promise.all(roads.map((road) => TestPlayer.join(road)));
  for (const player of players) await player.enter(GAME);
  let shot = 0;
  const firing = setInterval(() => {
    shot += 1;
    const aim = { aimX: (shot * 97) % 1280, aimY: 300 };
    // On a busy machine a shot may come too early.
    for (const player of players) player.fire(shot, aim).catch(() => {});
  }, SHOT_MS);

  await pause(WARM_UP_MS);
  let said = 0;
  players[0]!.socket.on('message', (bytes: Buffer) => (said += bytes.length));
  // Nothing is awaited since the listener was added, so both counts begin together.
  const before = line.carried;
  let ratio = Infinity;
  for (let window = 0; window < WINDOWS; window++) {
    const [used, start] = [await usedMs(), performance.now()];
    await pause(WINDOW_MS);
    // The least busy window counts: 20 ms used in 500 give 0.04, and a later 0.06 changes nothing.
    ratio = Math.min(ratio, ((await usedMs()) - used) / (performance.now() - start));
  }
  const bytes = (line.carried - before) / said;
  clearInterval(firing);
  // The child exits when its channel closes.
  authority.disconnect();
  line.close();
  const { players: seated, projectiles } = players[0]!.states.at(-1)!;
  // An empty or silent room would pass the limits too easily.
  if (seated.length < PLAYERS || projectiles.length === 0) throw new Error('The room was not played in.');
  return {
    'processor cores for a room with four firing players': { ratio, limit: 0.1 },
    "bytes on a player's line / bytes that a room says": { ratio: bytes, limit: 0.2 },
  };
}
