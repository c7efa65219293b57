import type { Point } from '../../../../../engine/index';
import { fail } from '../../../../src/primitives';
import { preparePelkoPath, samplePelkoPath, type PreparedPelkoPath } from '../../../../src/vosk/paths/pelko-path';
import { readScriptPaths, type ScriptPaths } from '../../../../src/vosk/paths/script-paths';
import { gamePackages } from '../../../kit/package/packages';

/** Where a fish on a path is after so many ms; nothing past its end, and on paths that nobody knows. */
export type BrannPaths = (pathId: number, elapsedMs: number, reverse: boolean) => Point | undefined;

const BRANN = 38001;
const SCRIPT = /^vosk\/brann\/assets\/Brannock\/index\.[\da-f]+\.js$/;

/** Reads the ways of fish from the script of game 38001: its shots are aimed at where a fish is going to be. */
export async function prepareVoskBrannPaths(): Promise<BrannPaths> {
  const files = await gamePackages().files(BRANN);
  const script = files.find((file) => SCRIPT.test(file)) ?? fail('VOSK_BRANN_PATH_BUNDLE');
  return brannPaths(readScriptPaths(await gamePackages().text(BRANN, script)));
}

export function brannPaths(paths: ScriptPaths): BrannPaths {
  const prepared = new Map<string, PreparedPelkoPath | undefined>();
  return (pathId, elapsedMs, reverse) => {
    if (!(elapsedMs >= 0)) return undefined;
    const key = `${pathId} ${reverse}`;
    if (!prepared.has(key)) prepared.set(key, prepare(paths, pathId, reverse));
    const path = prepared.get(key);
    const seconds = elapsedMs / 1000;
    return path && seconds < path.totalSeconds ? samplePelkoPath(path, seconds).position : undefined;
  };
}

function prepare(paths: ScriptPaths, pathId: number, reverse: boolean): PreparedPelkoPath | undefined {
  const nodes = paths.get(pathId);
  try {
    return nodes && preparePelkoPath({ pathId, type: 0, index: 0, NodeData: nodes }, reverse);
  } catch {
    // A broken path is as good as none. This is asked in every frame, which mustn't fail.
    return undefined;
  }
}
