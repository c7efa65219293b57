import { copyFileSync, existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { realPackage } from '../content/real-packages';
import { PRODUCTS } from '../v2/config/products';
import { sha256 } from './releases';

/** Where the empty track lies in a picture whose fill lies below it. The app alone shows how far a room's entry is. */
const withTrack = (bar?: { url: string }) => bar && { ...bar, frame: { x: 1, y: 1, w: 618, h: 41 } };

/**
 * Publishes what each game shows while it loads, under names that are the pictures' digests. A game shows the pictures in
 * its real package's `loading/`, else those in `loading/<source id>/`; without them, its icon before the login backdrop.
 */
export function publishLoadingArt(assets: string, site: string): void {
  const folder = path.join(site, 'entry-loading');
  mkdirSync(folder, { recursive: true });

  const publish = (names: readonly string[]) => {
    const file = names.map((name) => path.resolve(assets, name)).find((name) => existsSync(name));
    if (!file) return undefined;
    const url = `/entry-loading/${sha256(readFileSync(file))}${path.extname(file)}`;
    copyFileSync(file, path.join(site, url));
    return { url };
  };
  const games = PRODUCTS.map(({ sourceId, icon }) => {
    const real = realPackage(sourceId);
    const home = real && existsSync(`${real}/loading`) ? `${real}/loading` : `loading/${sourceId}`;
    const own = (layer: string) => ['png', 'webp', 'jpg'].map((type) => `${home}/${layer}.${type}`);
    const art = {
      background: publish([...own('background'), 'fishing/login/mode_selection.jpg']),
      character: publish([...own('character'), icon]),
      logo: publish(own('logo')),
      bar: publish(own('bar')),
      progress: withTrack(publish(own('progress'))),
    };
    return [sourceId, art] as const;
  });
  const index = { schema: 'original-entry-loading-v1', games: Object.fromEntries(games) };
  writeFileSync(path.join(folder, 'index.json'), JSON.stringify(index));
}
