/*
 * Builds a way once for each number and direction and shares it between fish, which works because
 * a FishPath holds no progress of its own.
 */
import type { PathManager as HostedPaths } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { VOSK_PATHS } from '../../../v2/src/vosk/paths/path-table';
import { Manager } from '../room/Manager';
import { FishPath } from './FishPath';

/** The ways of all fish, by their numbers. */
export class PathManager extends Manager implements HostedPaths {
  private readonly paths = new Map<string, FishPath>();

  getPath(pathId: number, reverse: boolean): FishPath {
    const key = `${pathId}:${reverse}`;
    let path = this.paths.get(key);
    if (!path) {
      // An unknown number gets the first way of the table, kept under its own key.
      const { nodes } = VOSK_PATHS.get(pathId) ?? VOSK_PATHS.values().next().value!;
      path = new FishPath(
        nodes.map(({ x, y, ms }) => ({ x, y, time: ms })),
        reverse,
      );
      this.paths.set(key, path);
    }
    return path;
  }
}
