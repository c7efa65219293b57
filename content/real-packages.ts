import { existsSync, readdirSync } from 'node:fs';
import path from 'node:path';

/** Real packages lie here, each in a folder named by its game's number. Tests name no folder, and get the samples. */
const folder = () => process.env.TIDEWYN_PACKAGES ?? path.resolve(import.meta.dirname, '../packages');

/** The folder of a game's real package. A game that has one gets no samples. */
export function realPackage(game: number | string): string | undefined {
  const home = folder() && path.join(folder(), String(game));
  return home && existsSync(home) ? home : undefined;
}

/** The names of all that lies there but for plain files. */
export const realPackages = (): string[] =>
  folder() && existsSync(folder())
    ? readdirSync(folder(), { withFileTypes: true }).flatMap((entry) => (entry.isFile() ? [] : [entry.name]))
    : [];
