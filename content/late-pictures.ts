import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { CORVO_LATE, CORVO_SKELETONS, type CorvoAssetName } from '../v2/src/mirror-corvo/art';
import { familyOf, type Family } from '../v2/src/primitives/sources';
import { assetNames } from './asset-names';
import type { Output } from './kit/output';

type Size = readonly [width: number, height: number];

/** The pictures of a skeleton lie below its path. Those of one that has only an id aren't late. */
const picturesOf = (name: CorvoAssetName): RegExp[] => {
  const folder = 'path' in name ? name.path : 'prefab' in name ? name.prefab : undefined;
  return folder === undefined ? [] : [new RegExp(`^${folder}/`)];
};

/**
 * What the app's rooms can begin without, by the names of the pictures, in the order in which players may need them. Fish
 * and effects may wait for theirs; the sea, the small fish, the player's cannon and all controls may not. The second
 * family's packages have a list of their own in `content/packs/late.ts`.
 */
const LATE: Readonly<Partial<Record<Family, readonly RegExp[]>>> = {
  vosk: [
    /^texture\/fish\/(?!small|middle|lobby)/,
    /^texture\/coin\/big/,
    /^texture\/auto\/fish\//,
    /^texture\/(?:bonus|wave|AchievementItem|award)\//,
    /TowerFx/,
  ],
  marl: [
    /^fish\/(?!small)/,
    /^battle\/(?!bubble|spark)/,
    /^(?!hall|fish|sea|seats|controls|shots|hits|digits|prizes|modes|(?:laser|festival) |battle|Lang_zh\/Self\/(?:hall|multiGameUi|ravik\/room))/,
  ],
  m7011: [
    /^ui\/(?:auto|boards|pockets)\//,
    /^battle\/2d\/spine\/Battle_CriticalBag/,
    /^(?:ui\/(?:scratch|wheels|duel)|2d\/spine\/BonusGame)\//,
  ],
  corvo: [...CORVO_LATE.flatMap((name) => picturesOf(CORVO_SKELETONS[name])), /^language\/cn\/fishing\/spine\/rule/],
};

/**
 * What the app's lobby and rooms show seldom or never, by game and by the pictures' names, or their files where they have none.
 * The pages in the browser may begin with it.
 */
const SELDOM: Readonly<Record<string, readonly RegExp[]>> = {
  7011: [
    /^(?:help|loading|lobby\/2d\/words|(?:lobby|battle)\/2d\/texture\/client|battle\/2d\/(?:shots|texture))\//,
    /^battle\/2d\/spine\/(?:Billboard|Broadcast|Battle_Promote|Battle_Achievement|Lobby_SwitchRoom)/,
    /^(?:2d\/spine\/boards|ui\/(?:backdrop|jackpot-rank|prize-boards))\//,
  ],
  38001: [/^common\//],
  38002: [/^(?:common|texture\/(?:QuillvaneMainUI|treasure))\//, /^texture\/bg\/bg_mg_0[23]$/],
  38003: [/^texture\/blast\//],
  // The loading screen reads it by itself.
  21008: [/\/main\/native\/13\/13cce0079\./],
};

/** Writes into each sample package what may come late, as `packages/README.md` tells of it. */
export function writeLateLists(output: Output, assets: string): void {
  const games = path.join(assets, 'games');
  for (const game of existsSync(games) ? readdirSync(games) : []) {
    const late = latePictures(path.join(games, game), LATE[familyOf(Number(game))!] ?? [], SELDOM[game] ?? []);
    if (Object.keys(late).length > 0) output.json(`games/${game}/late/${game}.json`, late);
  }
}

/** The pictures of a package that a room can begin without, with the sizes that they are drawn in until they come. */
function latePictures(
  folder: string,
  order: readonly RegExp[],
  seldom: readonly RegExp[],
): Readonly<Record<string, Size | null>> {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) =>
    file.replaceAll(path.sep, '/'),
  );
  const names = order.length > 0 ? assetNames(folder, files) : new Map<string, string>();
  const placeOf = (file: string) => order.findIndex((pattern) => pattern.test(names.get(file) ?? ''));
  const pictures = files.filter((file) => file.endsWith('.webp'));
  const late = pictures.filter((file) => placeOf(file) >= 0).toSorted((one, other) => placeOf(one) - placeOf(other));
  const isSeldom = (file: string) => seldom.some((pattern) => pattern.test(names.get(file) ?? file));
  return Object.fromEntries([
    ...late.map((file) => [file, webpSize(readFileSync(path.join(folder, file)))] as const),
    ...pictures.filter((file) => placeOf(file) < 0 && isSeldom(file)).map((file) => [file, null] as const),
  ]);
}

/** As the header of a WebP file tells it. */
function webpSize(bytes: Uint8Array): Size {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  // With transparency a header of its own comes first, which counts from 0.
  const isExtended = String.fromCharCode(bytes[15]!) === 'X';
  const at = (offset: number) => view.getUint16(offset, true) & 0x3f_ff;
  return isExtended ? [at(24) + 1, at(27) + 1] : [at(26), at(28)];
}
