import { fork, type ChildProcess } from 'node:child_process';
import path from 'node:path';
import type { closedDoors, ClosedDoors } from './closed-doors';

type Task = Parameters<typeof closedDoors>;

/** For the largest package on a busy machine. The samples take a second each. */
const PATIENCE_MS = 60_000;

/** Tries the games in another process, one after the other, for it takes longer to start than a game to be tried. */
export async function tryGames(tasks: readonly Task[]): Promise<ClosedDoors[]> {
  if (tasks.length > 0) console.error('Trying the packages …');
  const tried: ClosedDoors[] = [];
  let child: ChildProcess | undefined;
  for (const task of tasks) {
    let doors = child?.connected ? await ask(child, task) : undefined;
    // The fault may be what a game before has left there: memory that it holds, or a timer that throws.
    if (!doors || doors.unknown) {
      child?.kill('SIGKILL');
      child = startProcess();
      doors = await ask(child, task);
    }
    tried.push(doors);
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
    const giveUp = () => end({ unknown: 'the client gave no answer' });
    const timer = setTimeout(() => child.kill('SIGKILL'), PATIENCE_MS);
    child.once('message', end).once('disconnect', giveUp).once('error', giveUp);
    child.send(task);
  });
}
