import { fork, type ChildProcess } from 'node:child_process';
import { availableParallelism } from 'node:os';
import path from 'node:path';

export interface Task {
  readonly name: string;
  readonly file: string;
  readonly job: string;
  /** Among the module's jobs. Their names may hold what another process counts differently. */
  readonly place: number;
  readonly folder: string;
}

export interface Done {
  readonly task: Task;
  readonly files: string[];
  /** What the module gave back. */
  readonly made?: unknown;
  readonly error?: string;
}

/** Hands the tasks out to one process a core, and tells of each that is done. */
export async function runAll(tasks: readonly Task[], tell: (done: number) => void): Promise<Done[]> {
  const waiting = [...tasks];
  const done: Done[] = [];
  const workers = Array.from({ length: Math.min(waiting.length, availableParallelism()) }, async () => {
    const worker = fork(path.join(import.meta.dirname, 'worker.ts'), { execArgv: ['--import', 'tsx'] });
    for (let task = waiting.shift(); task; task = waiting.shift()) tell(done.push(await run(worker, task)));
    worker.disconnect();
  });
  await Promise.all(workers);
  return done;
}

function run(worker: ChildProcess, task: Task): Promise<Done> {
  return new Promise((resolve, reject) => {
    const lost = (code: number | null) => reject(new Error(`CONTENT_WORKER_LOST ${task.name} ${task.job} ${code}`));
    worker.once('exit', lost);
    worker.once('message', (result) => {
      worker.off('exit', lost);
      resolve({ task, files: [], ...(result as Partial<Done>) });
    });
    worker.send(task);
  });
}
