/*
 * Writes a game's bundles and the settings that point to them. Pieces such as sheets and sounds
 * must have been made before, since `made` supplies only what the bundles need to know of them,
 * not their bytes.
 */
import { createHash } from 'node:crypto';
import type { Output } from '../../kit';
import { makeBundle, type BundlePlan } from './bundle';
import { keyOf, withoutPieces, type Made, type PlacedBundle } from './pieces';
import type { SheetImage } from './sheets';
import { writeFile } from './write-file';

export interface PackagePlan {
  readonly gameId: number;
  /** The folder of the page. */
  readonly page: `vosk/${string}`;
  readonly bundles: readonly BundlePlan[];
}

const homeOf = ({ gameId, page }: PackagePlan) => `games/${gameId}/${page}`;

/**
 * For game 1 with page `vosk/page` and folder `assets/own` this gives
 * `games/1/vosk/page/assets/own`.
 */
export const bundlesOf = (game: PackagePlan): PlacedBundle[] =>
  game.bundles.map((plan) => [`${homeOf(game)}/${plan.folder}`, plan]);

/**
 * Five hex digits of the content's hash, so a changed script gets a new name.
 */
const shortHash = (text: string) => createHash('sha256').update(text).digest('hex').slice(0, 5);

/**
 * Writes all bundles of a game but for their pieces, and the settings that tell its page where they lie. The build adds
 * the page.
 */
export function writePackage(output: Output, game: PackagePlan, made: ReadonlyMap<string, Made>): void {
  const configs: Record<string, string> = {};
  for (const [folder, plan] of bundlesOf(game)) {
    // Sheets are looked up by the key that `piecesOf` gave them, instead of being drawn again.
    const files = makeBundle(withoutPieces(plan, made), (rows) => made.get(keyOf(rows)) as SheetImage[]);
    // Relies on `makeBundle` putting the configuration first.
    const [config] = files.keys();
    configs[plan.name] = `${plan.folder}/${config}`;
    for (const [path, content] of files) writeFile(output, `${folder}/${path}`, content);
    if (plan.script) output.text(`${folder}/index.${shortHash(plan.script)}.js`, plan.script);
  }
  const { page } = game;
  output.json(`${homeOf(game)}/src/settings.${page.slice(page.indexOf('/') + 1)}.json`, {
    screen: { designResolution: { width: 1920, height: 1080 } },
    bundles: configs,
    preload: ['main'],
    launch: { launchScene: 'Launch' },
  });
}
