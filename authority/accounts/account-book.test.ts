/*
 * Checks the account book and the journal below it on real files, each test in a temporary folder
 * of its own. A test changes a book through purses or accounts, lets it save, then opens the file
 * again and compares what comes back. A kill is played by copying the file and going on with the
 * copy, while the first book stays open.
 */
import { appendFile, copyFile, mkdir, mkdtemp, open, readFile, writeFile, type FileHandle } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AccountBook } from './account-book';
import { Journal } from './journal';
import { award, hold, spend } from './purse';

const WELCOME = 1_000_000;
const ITEM = { id: 'item_1', sourceId: 38001, itemKind: 'Bomb', power: 1000 };
let file: string;
let now = 0;
const opened: { close(): Promise<void> }[] = [];

/** The books as a process finds them that starts after this one was killed. */
async function kill(): Promise<void> {
  // The claim on a file hangs on its path, so the copy can be opened although the first book still
  // holds the old name.
  const left = `${file}_left`;
  await copyFile(file, left);
  file = left;
}

async function openBook(): Promise<AccountBook> {
  const book = await AccountBook.open({ file, clock: () => ++now, welcomeUnits: WELCOME });
  opened.push(book);
  return book;
}

beforeEach(async () => {
  file = path.join(await mkdtemp(path.join(tmpdir(), 'books-')), 'books.json');
});

// Emptying the list keeps books of one test out of the next, and a close that fails doesn't fail
// the test.
afterEach(() => Promise.allSettled(opened.splice(0).map((book) => book.close())));

function enrol(book: AccountBook, account = 'anna') {
  const operationId = `register_${account}`;
  return book.register({ operationId, account, nickname: account, password: '' }, { salt: '', key: '' });
}

/** Spends and wins in a room; returns what the player owns then. */
function play(book: AccountBook, userId: string, sessionId: string, owed?: () => number): number {
  const purse = book.startPlay(userId, sessionId, owed);
  purse.items = [ITEM];
  // Only 30_000 of this is spent. The other 20_000 stays held and still counts as the player's:
  // 977_000 in all.
  hold(purse, 50_000);
  spend(purse, 30_000);
  award(purse, 7_000);
  return WELCOME - 30_000 + 7_000;
}

test('a kill in a room leaves the last checkpoint, with stakes and awards that were still open', async () => {
  const book = await openBook();
  const { userId } = enrol(book);
  // Parts of a hundredth of a coin wait for more.
  const owned = play(book, userId, 'session_1', () => 14_405_030) + 14_405_000;
  // This only queues the row; `saved` brings it to the disk. It holds a balance of 977_000 and
  // 14_405_030 owed, of which the next start pays out 14_405_000 and leaves 30.
  book.checkpoint();
  await book.saved();

  // The process is gone in the middle of the next write.
  await kill();
  await appendFile(file, '{"account":{"userId":"user_x","bal');
  const after = await openBook();
  expect(after.byUser(userId)).toMatchObject({ balance: owned, owed: 30, spent: 30_000, items: [ITEM] });
  const entries = after.ledger(userId, 10);
  // Paying what was owed raises the end of the play entry instead of adding a new one, so the
  // ledger still adds up to the balance.
  expect(entries.reduce((sum, entry) => sum + entry.after - entry.before, 0)).toBe(owned);
  // Each change is written, but not who the player is.
  expect((await readFile(file, 'utf8')).split('password')).toHaveLength(2);

  // What is written now must not end up behind the torn half line.
  enrol(after, 'boris');
  // Closing writes the waiting rows and first cuts the file back to its last whole line. Otherwise
  // the first new row would join the torn half and the next start would refuse the file.
  await after.close();
  expect((await openBook()).byName('boris')).toBeDefined();
});

test('books of the first version open', async () => {
  const identity = { userId: 'user_1', displayId: '100001', account: 'anna', nickname: 'Anna', registration: 'op' };
  const account = { ...identity, password: { salt: 's', key: 'k' }, spent: 900, claimed: 0, claims: 0 };
  const entries = Array.from({ length: 50 }, (_, stay) => {
    // The last row leaves 1_000_049, and with no `owed` in these rows, opening has to split off
    // the 49.
    const balance = WELCOME + stay;
    const entry = { id: `stay_${stay}`, kind: 'play', before: balance - 1, after: balance, at: stay, spent: 0, won: 1 };
    return JSON.stringify({ account: { ...account, balance, version: stay }, entry });
  });
  await writeFile(file, `${entries.join('\n')}\n`);
  const book = await openBook();
  // The odd part of the balance isn't lost.
  expect(book.byName('anna')).toMatchObject({ ...account, balance: WELCOME, owed: 49 });
  expect(book.ledger('user_1', 100)).toHaveLength(50);
});

test('a damaged file is refused, not read as far as it goes', async () => {
  const book = await openBook();
  enrol(book);
  await book.close();
  // This bad line ends in a line break, so it counts as whole and must parse; only an unfinished
  // tail is forgiven.
  await writeFile(file, `oops\n${await readFile(file, 'utf8')}`);
  await expect(openBook()).rejects.toThrow('DATA_FILE_DAMAGED');
});

test('a journal that has grown long is written anew and loses nothing', async () => {
  const rows = new Map<number, number>();
  const apply = ([key, value]: [number, number]) => void rows.set(key, value);
  const journal = await Journal.open<[number, number]>(file, apply, () => rows, 10);
  for (let value = 0; value < 100; value++) {
    // The map must change before the row is appended, because a rewrite stores the summary in
    // place of the waiting rows.
    apply([value % 3, value]);
    journal.append(String(value % 3), [value % 3, value]);
    if (value % 7 === 0) await journal.flush();
  }
  await journal.close();
  // Without a rewrite there would be 44 lines: one from the first flush, three from each of the
  // next 14 and one from closing.
  expect((await readFile(file, 'utf8')).split('\n').length).toBeLessThan(30);
  const read = new Map<number, number>();
  const again = await Journal.open<[number, number]>(
    file,
    ([key, value]) => void read.set(key, value),
    () => read,
  );
  opened.push(again);
  expect(read).toEqual(rows);
});

test('a long journal may have as many outdated lines as it has rows', async () => {
  const rows = Array.from({ length: 100 }, (_, row) => row);
  // With 100 rows and a slack of 10 the limit is 100 + max(10, 100) = 200 lines.
  const journal = await Journal.open<number>(
    file,
    () => {},
    () => rows,
    10,
  );
  opened.push(journal);
  for (const value of [...rows, ...rows]) {
    journal.append(String(value), value);
    await journal.flush();
  }
  // The last write finds 199 lines, so nothing is rewritten; the 201st piece is the empty one
  // after the final line break.
  expect((await readFile(file, 'utf8')).split('\n')).toHaveLength(201);
});

test('a journal that cannot be written anew grows on', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  // Nothing can be created under this name, nor removed from it.
  await mkdir(`${file}.new/full`, { recursive: true });
  const journal = await Journal.open<number>(
    file,
    () => {},
    () => [0],
    10,
  );
  opened.push(journal);
  // The limit starts at 11. The rewrite fails at 12 lines, which moves the limit to 12 + 10 = 22,
  // and fails again at 23, 34 and 45; each time the row is added to the old file instead.
  for (let value = 0; value < 50; value++) {
    journal.append(String(value), value);
    await journal.flush();
  }
  expect((await readFile(file, 'utf8')).split('\n')).toHaveLength(51);
  log.mockRestore();
});

test('two processes never write one file', async () => {
  const book = await openBook();
  // The claim counts per opening, so a second one within the same process is refused too. The
  // first book must be able to write on after that.
  await expect(openBook()).rejects.toThrow('DATA_FILE_IN_USE');
  enrol(book);
  await book.close();
  expect((await openBook()).byName('anna')).toBeDefined();
});

test('a full disk costs neither money nor memory, however long it lasts', async () => {
  const book = await openBook();
  const { userId } = enrol(book);
  await book.saved();
  // Any file handle leads to the prototype they share, so the mock also reaches the handle the
  // book has already opened.
  const probe = await open(file);
  const disk = vi.spyOn(Object.getPrototypeOf(probe) as FileHandle, 'appendFile');
  await probe.close();
  disk.mockRejectedValue(new Error('ENOSPC'));
  const purse = book.startPlay(userId, 'session_1');
  // A failed write puts its rows back, where the next checkpoint of the same session replaces
  // them. So one line waits after 100 failures, not 100.
  for (let second = 0; second < 100; second++) {
    award(purse, 1);
    book.checkpoint();
    await expect(book.saved()).rejects.toThrow('ENOSPC');
  }
  disk.mockRestore();
  enrol(book, 'boris');
  await book.saved();
  // The three lines are anna's registration, the latest state of her session and boris.
  expect((await readFile(file, 'utf8')).trim().split('\n')).toHaveLength(3);
  await kill();
  expect((await openBook()).byUser(userId).balance).toBe(WELCOME + 100);
});

test('a seat that a lost line still holds isn’t settled', async () => {
  const book = await openBook();
  const { userId } = enrol(book);
  play(book, userId, 'session_1');
  book.checkpoint();
  // The checkpoint has already written an entry for this session, but it can still change while
  // the seat is held.
  expect(() => book.settled(userId, 'session_1')).toThrow('SESSION_UNSETTLED');
  book.settle(userId, 'session_1');
  expect(book.settled(userId, 'session_1')).toMatchObject({ spent: 30_000 });
  expect(() => book.settled(userId, 'session_2')).toThrow('NOT_IN_ROOM');
});

test('cashback is one percent of the spent stakes, claimed once', async () => {
  const book = await openBook();
  const { userId } = enrol(book);
  const owned = play(book, userId, 'session_1');
  expect(() => book.claimCashback(userId, 'claim_1', 0)).toThrow('CASHBACK_HALL_ONLY');
  book.settle(userId, 'session_1');
  const { entry } = book.claimCashback(userId, 'claim_1', 0);
  // One percent of 30_000 spent is 300, with nothing claimed before.
  expect(entry.after - entry.before).toBe(300);
  // A known operation is answered before the version is checked, so the outdated 0 does no harm
  // here. For a new operation it does, as there has been one claim by now.
  expect(book.claimCashback(userId, 'claim_1', 0)).toEqual({ entry, replayed: true });
  expect(() => book.claimCashback(userId, 'claim_2', 0)).toThrow('CASHBACK_VERSION_CONFLICT');
  expect(() => book.claimCashback(userId, 'claim_2', 1)).toThrow('CASHBACK_NOTHING_TO_CLAIM');
  expect(book.byUser(userId).balance).toBe(owned + 300);
});
