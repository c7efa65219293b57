import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { isForAppAlone, type SubgameRecord } from '../v2/client/SubgameAssets/records';
import { sha256 } from './releases';

/** They name all other files, so they are the last to change. The build's name, for whoever asks, comes behind them. */
const PAGES = ['subgames.json', 'app/packed-texts.json', 'app/index.html', 'index.html', 'build.json'];

const NOT_FOR_PLAYERS = /^(?:develop\/|\.)/;

/** The build that a folder serves. */
export const buildOf = (site: string): string =>
  (JSON.parse(readFileSync(path.join(site, 'build.json'), 'utf8')) as { id: string }).id;

/** Page, release index and server must name the same build, or the page would reload for ever and open no game. */
export function nameBuild(site: string, games: readonly SubgameRecord[]): void {
  const page = path.join(site, 'index.html');
  const html = readFileSync(page, 'utf8').replace(/\n *<meta name="build".*>/, '');
  const id = sha256(html + JSON.stringify(games)).slice(0, 20);
  // No script: many servers forbid pages to have one of their own.
  writeFileSync(page, html.replace('<head>', `<head>\n    <meta name="build" content="${id}" />`));
  const index = { schema: 'tidewyn-subgames-v1', releaseId: id, games };
  writeFileSync(path.join(site, 'subgames.json'), JSON.stringify(index));
  writeFileSync(path.join(site, 'build.json'), JSON.stringify({ id }));
}

/** Puts a site in the place of another, which is whole until then. */
export function replaceSite(next: string, site: string): void {
  const old = `${site}.old`;
  rmSync(old, { recursive: true, force: true });
  if (existsSync(site)) renameSync(site, old);
  renameSync(next, site);
  rmSync(old, { recursive: true, force: true });
}

function gamesOf(site: string): SubgameRecord[] {
  const index = path.join(site, 'subgames.json');
  return existsSync(index) ? (JSON.parse(readFileSync(index, 'utf8')) as { games: SubgameRecord[] }).games : [];
}

/** Where players play a game. */
const placesOf = (game: SubgameRecord): string[] => [
  ...(isForAppAlone(game) ? [] : [`${game.gameId} in the browser`]),
  ...(game.inBrowserAlone ? [] : [`${game.gameId} in the app`]),
];

/**
 * What players of a served site could lose by another that is laid over it. A package that is `untried` keeps its game only if
 * it is the one that they have.
 */
export function lostGames(site: string, served: string, untried: readonly string[]): string[] {
  const theirs = gamesOf(served);
  const isKnown = ({ gameId, version }: SubgameRecord) =>
    !untried.includes(gameId) || theirs.some((game) => game.gameId === gameId && game.version === version);
  const kept = gamesOf(site).filter(isKnown).flatMap(placesOf);
  return theirs.flatMap(placesOf).filter((place) => !kept.includes(place));
}

/**
 * Lays a site over one that players use. Nothing of theirs goes away: they still ask for files of the build and of the games
 * that they have begun with.
 */
export function layOver(site: string, served: string): void {
  const files = readdirSync(site, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.relative(site, path.join(entry.parentPath, entry.name)).replaceAll(path.sep, '/'))
    .filter((file) => !NOT_FOR_PLAYERS.test(file) && !PAGES.includes(file));
  for (const file of [...files, ...PAGES]) {
    const target = path.join(served, file);
    const content = readFileSync(path.join(site, file));
    if (existsSync(target) && readFileSync(target).equals(content)) continue;
    mkdirSync(path.dirname(target), { recursive: true });
    // Whoever asks meanwhile gets the old one or the new one, never a part.
    writeFileSync(`${target}.next`, content);
    renameSync(`${target}.next`, target);
  }
}
