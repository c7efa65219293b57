import { mkdir, open, readFile, rename, rm, type FileHandle } from 'node:fs/promises';
import path from 'node:path';
import { fail } from '../../v2/src/primitives';
import { claimFile } from './claim-file';

/** Rows that are written at once. */
const BATCH = 1000;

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
  /** The file is written anew when it has more lines. */
  private limit: number;

  private constructor(
    private readonly file: string,
    private handle: FileHandle,
    private length: number,
    private lines: number,
    /** The file ends in half a line, which goes before anything is added. */
    private torn: boolean,
    /** The fewest rows that say the same as the whole file. A row never changes once it is given. */
    private readonly summary: () => Iterable<Row>,
    private readonly slack: number,
    private readonly release: () => Promise<void>,
  ) {
    this.limit = this.limitFor([...summary()].length);
  }

  static async open<Row>(
    file: string,
    apply: (row: Row) => void,
    summary: () => Iterable<Row>,
    /** How many outdated lines may always pile up before the file is written anew. A longer file may have more. */
    slack = 20_000,
  ): Promise<Journal<Row>> {
    await mkdir(path.dirname(file), { recursive: true });
    const release = await claimFile(file);
    try {
      return await Journal.read(file, apply, summary, slack, release);
    } catch (error) {
      await release();
      throw error;
    }
  }

  private static async read<Row>(
    file: string,
    apply: (row: Row) => void,
    summary: () => Iterable<Row>,
    slack: number,
    release: () => Promise<void>,
  ): Promise<Journal<Row>> {
    const bytes = await readFile(file).catch((error: NodeJS.ErrnoException) =>
      error.code === 'ENOENT' ? Buffer.alloc(0) : Promise.reject(error),
    );
    let [length, lines] = [0, 0];
    // Line by line: the books of many players are longer than a string can be.
    for (let end = bytes.indexOf('\n'); end >= 0; end = bytes.indexOf('\n', length)) {
      apply(readRow<Row>(bytes.toString('utf8', length, end)));
      length = end + 1;
      lines += 1;
    }

    const handle = await open(file, 'a', 0o600);
    return new Journal(file, handle, length, lines, length < bytes.length, summary, slack, release);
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
      await this.release();
    }
  }

  private async write(): Promise<void> {
    const rows = this.waiting;
    if (rows.size === 0) return;
    this.waiting = new Map();
    try {
      const isNew = this.lines > this.limit && (await this.rewrite());
      if (!isNew) await this.extend([...rows.values()]);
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

  private limitFor(rows: number): number {
    return rows + Math.max(this.slack, rows);
  }

  /**
   * Puts a summary in the file's place; the waiting rows are part of it. False when there can't be a second file: the
   * first one may still take more lines, so it grows on for a while.
   */
  private async rewrite(): Promise<boolean> {
    const rows = [...this.summary()];
    const beside = `${this.file}.new`;
    let next: FileHandle | undefined;
    let length = 0;
    try {
      await rm(beside, { force: true });
      next = await open(beside, 'a', 0o600);
      // The rooms play on between two batches.
      for (let start = 0; start < rows.length; start += BATCH) {
        const lines = rows.slice(start, start + BATCH).map((row) => `${JSON.stringify(row)}\n`);
        const bytes = Buffer.from(lines.join(''));
        await next.appendFile(bytes);
        length += bytes.length;
      }
      await next.sync();
      await rename(beside, this.file);
    } catch (error) {
      console.error('The books grow on: they could not be written anew.', error);
      this.limit = this.lines + this.slack;
      await next?.close();
      await rm(beside, { force: true }).catch(() => {});
      return false;
    }
    const old = this.handle;
    this.handle = next;
    this.length = length;
    this.lines = rows.length;
    this.torn = false;
    this.limit = this.limitFor(rows.length);
    await old.close();
    // The new name must be on the disk before anything is added under it.
    const folder = await open(path.dirname(this.file));
    try {
      await folder.sync();
    } finally {
      await folder.close();
    }
    return true;
  }
}

function putLast(lines: Map<string, string>, name: string, line: string): void {
  lines.delete(name);
  lines.set(name, line);
}

function readRow<Row>(line: string): Row {
  try {
    return JSON.parse(line) as Row;
  } catch {
    return fail('DATA_FILE_DAMAGED');
  }
}
