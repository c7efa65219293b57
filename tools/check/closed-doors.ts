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
  /** What kept the check from finding out about one of them. It needn't be the package's fault. */
  readonly unknown?: string | undefined;
}

/** Tries a game with its real package, without the files that are broken: clients never get them. */
export async function closedDoors(game: string, broken: readonly string[]): Promise<ClosedDoors> {
  const folder = realPackage(game)!;
  const files = packageFiles(folder).filter((file) => !broken.includes(file));
  const known = new Set(files);
  const read = (file: string) => {
    if (!known.has(file)) throw new FileError('FILE_REFUSED', file);
    return readFileSync(path.join(folder, file));
  };
  let unknown: string | undefined;
  /** The client's words. What no client says stays unknown, and hides nothing of the rest. */
  const refusalOf = async (open: () => Promise<unknown>): Promise<string | undefined> => {
    try {
      await open();
    } catch (error) {
      const fault = machineFault(error);
      if (!fault) return error instanceof Error ? error.message : String(error);
      unknown ??= String(fault);
    }
    return undefined;
  };
  const sourceId = Number(game);
  const everywhere = await refusalOf(async () => adoptWorld(sourceId, (file) => JSON.parse(String(read(file)))));
  // A room says nothing without its world.
  if (everywhere || unknown) return { everywhere, unknown };
  offerPackage({ game: sourceId, files, read });
  const inApp = await refusalOf(() => openRoom(sourceId));
  const halls = entranceOf(game).halls && (await refusalOf(() => openLobby(sourceId)));
  return { inApp, halls, unknown };
}

/** Node isn't a browser: a package may be the first to use what only a page has. */
const MACHINE_FAULTS = [TypeError, ReferenceError, RangeError, SyntaxError, DOMException];

/** What lies below the client's own words, where that is no refusal. */
function machineFault(error: unknown): Error | undefined {
  if (!(error instanceof Error)) return undefined;
  return MACHINE_FAULTS.some((kind) => error instanceof kind) ? error : machineFault(error.cause);
}
