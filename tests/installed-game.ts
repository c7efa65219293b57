import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { usePackageFiles } from '../v2/native-client/kit/testing/plain-package';

/** Puts a game's package, as it has been drawn, in the place of the app's. Its pictures are all there at once. */
export function installGame(sourceId: number): void {
  const home = path.resolve(import.meta.dirname, `../dist/assets/games/${sourceId}`);
  const files = readdirSync(home, { recursive: true, withFileTypes: true }).filter(
    (entry) => entry.isFile() && path.basename(entry.parentPath) !== 'late',
  );
  usePackageFiles(
    new Map(
      files.map(({ parentPath, name }) => {
        const file = path.join(parentPath, name);
        const bytes = readFileSync(file);
        return [
          path.relative(home, file),
          /\.(?:json|js|plist)$/.test(name) ? bytes.toString() : new Uint8Array(bytes),
        ];
      }),
    ),
  );
}
