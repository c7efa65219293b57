import { useGamePackages } from '../kit/package/packages';

/**
 * For benchmarks: reads a game's package where its drawing has left it. `files` is what `import.meta.glob` finds there. No
 * picture comes late.
 */
export function useBuiltPackage(game: number, files: Readonly<Record<string, unknown>>): void {
  const folder = `/dist/assets/games/${game}/`;
  useGamePackages({
    files: async () =>
      Object.keys(files).flatMap((file) => (file.startsWith(`${folder}late/`) ? [] : file.slice(folder.length))),
    text: (_, path) => read(folder + path),
    url: (_, path) => folder + path,
    cacheKey: () => `${game}:bench`,
  });
}

/** The server of the benchmark would work over a plain script. */
async function read(file: string): Promise<string> {
  if (!file.endsWith('.js')) return (await fetch(file)).text();
  return ((await import(/* @vite-ignore */ `${file}?raw`)) as { default: string }).default;
}
