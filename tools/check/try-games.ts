/*
 * Writes which games are closed with their real packages. The check runs it in a process of its own, with which all ends that
 * the client leaves behind. The input names the packages with their broken files.
 */
import { readFileSync } from 'node:fs';
import { closedGames } from './closed-games';

// The client tells of every gap, and nobody waits for some of its work.
for (const kind of ['log', 'warn', 'error'] as const) console[kind] = () => {};
process.on('unhandledRejection', () => {});

const closed = await closedGames(JSON.parse(readFileSync(0, 'utf8')) as Record<string, string[]>);
process.stdout.write(JSON.stringify(closed), () => process.exit());
