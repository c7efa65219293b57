import { GAME_NOT_OPEN } from '../../client/main/player-texts';
import { PRODUCTS } from '../../config/products';
import { isInteger, isRecord } from '../../src/primitives';
import { packedText } from '../shell/native-shell';
import { parseRecord } from './bytes';
import { isGameId, isPackagePath, isVersion } from './package-path';

export interface EmbeddedGame {
  readonly version: string;
  /** Paths in the package, in the index's order. */
  readonly files: ReadonlySet<string>;
}

/** Stands for the files of a game that isn't inside: the index has to name all games. */
export const LEFT_OUT = 'left-out';

const INDEX = 'tidewyn-games/index.json';

/** The packages inside the app. Read with the first question; a failed reading is tried again. */
let games: ReadonlyMap<number, EmbeddedGame> | undefined;

export const forgetEmbeddedGames = (): void => void (games = undefined);

/** An app that has the index inside has the packages too. */
export const hasEmbeddedGames = (): boolean => packedText(INDEX) !== undefined;

export function embeddedGame(sourceId: number): EmbeddedGame {
  const game = (games ??= readEmbeddedIndex()).get(sourceId);
  if (!game) throw new Error('安装包中没有此游戏的资源');
  if (game.files.has(LEFT_OUT)) throw new Error(GAME_NOT_OPEN);
  return game;
}

function readEmbeddedIndex(): ReadonlyMap<number, EmbeddedGame> {
  const text = packedText(INDEX);
  if (text === undefined) throw new Error('包内子游戏清单无法读取');
  const index = parseRecord(text) ?? {};
  const rows: unknown[] = Array.isArray(index.games) ? index.games : [];
  const byId = new Map(rows.filter(isEntry).map(({ sourceId, ...game }) => [sourceId, embedded(game)]));
  // One bad row refuses the whole index: the app was packed wrongly.
  const isWhole = index.schema === 'tidewyn-native-embedded-v1' && byId.size === rows.length;
  if (!isWhole || byId.size !== PRODUCTS.length) throw new Error('包内子游戏清单无效');
  return byId;
}

interface Entry {
  sourceId: number;
  version: string;
  files: string[];
}

function isEntry(value: unknown): value is Entry {
  if (!isRecord(value)) return false;
  const { sourceId, version, files } = value;
  return (
    isInteger(sourceId) &&
    isGameId(String(sourceId)) &&
    isVersion(version) &&
    Array.isArray(files) &&
    files.length > 0 &&
    files.every(isPackagePath)
  );
}

const embedded = ({ version, files }: Omit<Entry, 'sourceId'>): EmbeddedGame => ({ version, files: new Set(files) });
