import { mkdir, open, readFile, rename, rm, type FileHandle } from 'node:fs/promises';
import path from 'node:path';
import { fail } from '../../v2/src/primitives';

/** Where rows go that must outlive the process. */
export interface Store<Row> {
  /** While it waits for the disk, a row gives way to a later one of the same name. */
  append(name: string, row: Row): void;
  /** Settles once every row appended so far is on the disk. */
  flush(): Promise<void>;
  close(): Promise<void>;
}

/** For tests: nothing outlives the process. */
export const forgetfulStore: Store<unknown> = { append() {}, flush: async () => {}, close: async () => {} };

/**
 * Rows in one file that only grows, a line each. Later rows replace earlier ones, so each must be a whole change:
 * a kill in the middle of a write tears the last line, and nothing else is lost.
 */
export class Journal<Row> implements Store<Row> {
  /** The lines that aren't on the disk yet, by the names of their rows, in the order of the last changes. */
  private waiting = new Map<string, string>();
  private writing: Promise<void> = Promise.resolve();

  private constructor(
    private readonly file: string,
    private handle: FileHandle,
    private length: number,
    private lines: number,
    /** The file ends in half a line, which goes before anything is added. */
    private torn: boolean,
    /** The fewest rows that say the same as the whole file. */
    private readonly summary: () => Iterable<Row>,
    private readonly slack: number,
    private limit = slack,
  ) {}

  static async open<Row>(
    file: string,
    apply: (row: Row) => void,
    summary: () => Iterable<Row>,
    /** How many outdated lines may pile up before the file is written anew. */
    slack = 20_000,
  ): Promise<Journal<Row>> {
    await mkdir(path.dirname(file), { recursive: true });
    const bytes = await readFile(file).catch((error: NodeJS.ErrnoException) =>
      error.code === 'ENOENT' ? Buffer.alloc(0) : Promise.reject(error),
    );
    const length = bytes.lastIndexOf('\n') + 1;
    const lines = bytes.subarray(0, length).toString('utf8').split('\n').slice(0, -1);
    for (const line of lines) apply(readRow<Row>(line));

    const handle = await open(file, 'a', 0o600);
    return new Journal(file, handle, length, lines.length, length < bytes.length, summary, slack);
  }

  append(name: string, row: Row): void {
    putLast(this.waiting, name, `${JSON.stringify(row)}\n`);
  }

  flush(): Promise<void> {
    const write = () => this.write();
    this.writing = this.writing.then(write, write);
    return this.writing;
  }

  async close(): Promise<void> {
    try {
      await this.flush();
    } finally {
      await this.handle.close();
    }
  }

  private async write(): Promise<void> {
    const rows = this.waiting;
    if (rows.size === 0) return;
    this.waiting = new Map();
    try {
      if (this.lines > this.limit) await this.rewrite();
      else await this.extend([...rows.values()]);
    } catch (error) {
      for (const [name, line] of this.waiting) putLast(rows, name, line);
      this.waiting = rows;
      this.torn = true;
      throw error;
    }
  }

  private async extend(rows: readonly string[]): Promise<void> {
    const bytes = Buffer.from(rows.join(''));
    if (this.torn) await this.handle.truncate(this.length);
    this.torn = false;
    await this.handle.appendFile(bytes);
    await this.handle.datasync();
    this.length += bytes.length;
    this.lines += rows.length;
  }

  /** Writes the summary beside the file and puts it in its place. The waiting rows are part of the summary already. */
  private async rewrite(): Promise<void> {
    const rows = Array.from(this.summary(), (row) => `${JSON.stringify(row)}\n`);
    const bytes = Buffer.from(rows.join(''));
    const beside = `${this.file}.new`;
    const next = await open(beside, 'w', 0o600);
    try {
      await synced(next, () => next.writeFile(bytes));
    } catch (error) {
      // The disk may have no room for a second file and still take a few more lines of the first.
      this.limit = this.lines + this.slack;
      await rm(beside, { force: true });
      throw error;
    }
    await rename(beside, this.file);
    const old = this.handle;
    this.handle = await open(this.file, 'a');
    this.length = bytes.length;
    this.lines = rows.length;
    this.torn = false;
    this.limit = this.slack + rows.length;
    await old.close();
    // The new name must be on the disk before anything is added under it.
    const folder = await open(path.dirname(this.file));
    await synced(folder, async () => {});
  }
}

function putLast(lines: Map<string, string>, name: string, line: string): void {
  lines.delete(name);
  lines.set(name, line);
}

async function synced(handle: FileHandle, work: () => Promise<void>): Promise<void> {
  try {
    await work();
    await handle.sync();
  } finally {
    await handle.close();
  }
}

function readRow<Row>(line: string): Row {
  try {
    return JSON.parse(line) as Row;
  } catch {
    return fail('DATA_FILE_DAMAGED');
  }
}
