import { fork, type ChildProcess } from 'node:child_process';
import path from 'node:path';
import type { closedDoors, ClosedDoors } from './closed-doors';

type Task = Parameters<typeof closedDoors>;

/** For the largest package on a busy machine. The samples take a second each. */
const PATIENCE_MS = 120_000;

/** Tries the games in another process. One that takes all memory, or never ends, concerns no other: they get a new process. */
export async function tryGames(tasks: readonly Task[]): Promise<ClosedDoors[]> {
  const tried: ClosedDoors[] = [];
  let child: ChildProcess | undefined;
  for (const task of tasks) {
    if (!child?.connected) child = startProcess();
    tried.push(await ask(child, task));
  }
  child?.kill('SIGKILL');
  return tried;
}

const startProcess = () =>
  fork(path.join(import.meta.dirname, 'own-process.ts'), {
    execArgv: ['--import', 'tsx'],
    // The client tells of every gap.
    stdio: ['ignore', 'ignore', 'ignore', 'ipc'],
  });

function ask(child: ChildProcess, task: Task): Promise<ClosedDoors> {
  return new Promise((resolve) => {
    const end = (doors: ClosedDoors) => {
      clearTimeout(timer);
      child.off('message', end).off('disconnect', giveUp).off('error', giveUp);
      resolve(doors);
    };
    const giveUp = () => end({ unknown: 'the client never came to an end' });
    const timer = setTimeout(() => child.kill('SIGKILL'), PATIENCE_MS);
    child.once('message', end).once('disconnect', giveUp).once('error', giveUp);
    child.send(task);
  });
}
