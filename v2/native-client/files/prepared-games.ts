import { isRecord, requireValue } from '../../src/primitives';
import { isGameId, isVersion } from './package-path';

/** A downloaded package, as the shell's game cache reports it. */
export interface PreparedGame {
  /** The source id in digits. */
  readonly gameId: string;
  readonly version: string;
  readonly directory: string;
  /** The version of game 14003 whose wave files this game uses. */
  readonly voskWaveVersion?: string;
}

/** Files of game 14003 that two other games share with it. */
export const voskWaveFiles: readonly string[] = [
  'config.2f57b.json',
  'import/09/092452bc5.7bc4a.json',
  'native/69/69530d27-7f71-4f35-9e29-7483574bd5d8.02b90.png',
].map((name) => `vosk/14003/remote/fishCommon/${name}`);

const WAVE_GAMES: readonly string[] = ['38001', '38002'];

const games = new Map<number, PreparedGame>();

export function registerPreparedGame(record: unknown): asserts record is PreparedGame {
  requireValue(isPreparedGame(record), 'TIDEWYN_NATIVE_ASSET_DIRECTORY_INVALID');
  games.set(Number(record.gameId), record);
}

export function preparedGame(sourceId: number): PreparedGame {
  const game = games.get(sourceId);
  if (!game) throw new Error('请先下载游戏资源');
  return game;
}

export const preparedGames = (): Iterable<PreparedGame> => games.values();

export const waveDirectory = ({ directory, voskWaveVersion }: PreparedGame): string =>
  `${directory}/.shared/14003/${voskWaveVersion}`;

function isPreparedGame(value: unknown): value is PreparedGame {
  if (!isRecord(value)) return false;
  const { gameId, version, directory, voskWaveVersion } = value;
  const hasWave = voskWaveVersion !== undefined;
  return (
    isGameId(gameId) &&
    isVersion(version) &&
    typeof directory === 'string' &&
    directory.startsWith('/') &&
    directory.endsWith(`/tidewyn-v2-games/${gameId}/${version}`) &&
    (!hasWave || (isVersion(voskWaveVersion) && WAVE_GAMES.includes(gameId)))
  );
}
