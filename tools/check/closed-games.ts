import { readFileSync } from 'node:fs';
import path from 'node:path';
import { adoptWorld } from '../../authority/published-worlds';
import { realPackage } from '../../content/real-packages';
import { FileError } from '../../files/file-fate';
import { entranceOf } from '../game-pages';
import { packageFiles } from '../package-files';
import { offerPackage, openLobby, openRoom } from './open-room';

/** What keeps a game's doors closed, in the client's words; nothing where they open. */
export interface ClosedDoors {
  /** The world that client and authority would have to share. */
  readonly everywhere?: string | undefined;
  readonly inApp?: string | undefined;
  /** The page on which the browser's player chooses a hall. */
  readonly halls?: string | undefined;
}

export type ClosedGames = Readonly<Record<string, ClosedDoors>>;

const PATIENCE_MS = 120_000;

/** Tries the games with their real packages, without the files that are broken: clients never get them. */
export async function closedGames(broken: Readonly<Record<string, readonly string[]>>): Promise<ClosedGames> {
  const closed: Record<string, ClosedDoors> = {};
  for (const [game, files] of Object.entries(broken)) closed[game] = await closedDoors(game, files);
  return closed;
}

async function closedDoors(game: string, broken: readonly string[]): Promise<ClosedDoors> {
  const folder = realPackage(game)!;
  const files = packageFiles(folder).filter((file) => !broken.includes(file));
  const known = new Set(files);
  const read = (file: string) => {
    if (!known.has(file)) throw new FileError('FILE_REFUSED', file);
    return readFileSync(path.join(folder, file));
  };
  const id = Number(game);
  const everywhere = await refusalOf(async () => adoptWorld(id, (file) => JSON.parse(String(read(file)))));
  if (everywhere) return { everywhere };
  offerPackage({ game: id, files, read });
  const inApp = await refusalOf(() => openRoom(id));
  return { inApp, halls: entranceOf(game).halls && (await refusalOf(() => openLobby(id))) };
}

async function refusalOf(open: () => Promise<unknown>): Promise<string | undefined> {
  let timer: NodeJS.Timeout | undefined;
  const tooLong = new Promise<never>((_, reject) => {
    timer = setTimeout(reject, PATIENCE_MS, new Error('it loads for ever'));
  });
  return Promise.race([open(), tooLong])
    .then(
      () => undefined,
      (error) => (error instanceof Error ? error.message : String(error)),
    )
    .finally(() => clearTimeout(timer));
}
