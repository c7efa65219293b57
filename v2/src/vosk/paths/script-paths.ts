import { fail } from '../../primitives';
import type { PelkoPathNode } from './pelko-path';
import { formationPathId, pathIdOf } from './path-table';

/** The ways of fish that a game's script holds, by their numbers. */
export type ScriptPaths = ReadonlyMap<number, readonly PelkoPathNode[]>;

interface PathRow {
  readonly NodeData: readonly PelkoPathNode[];
}

interface PathGroup {
  readonly type: number;
  readonly pathData: readonly PathRow[];
}

export function readScriptPaths(script: string): ScriptPaths {
  const paths = new Map<number, readonly PelkoPathNode[]>();
  const keep = (rows: readonly PathRow[], first: number) => {
    for (const [i, { NodeData }] of rows.entries()) paths.set(first + i, NodeData);
  };
  for (const [name, group] of [
    ['FBSBNPath', 1],
    ['FBSBNMiddlePath', 2],
  ] as const) {
    for (const { type, pathData } of readArray(script, name) as PathGroup[]) keep(pathData, pathIdOf(group, type));
  }
  const formations = readArray(script, 'BNFishFormation') as { Formation: readonly PathRow[] }[];
  for (const [i, { Formation }] of formations.entries()) keep(Formation, formationPathId(i, 0));
  return paths;
}

/** The list that a script registers under a name. It is read as data: the script is never run. */
export function readArray(script: string, name: string): unknown[] {
  const literal = new RegExp(`\\("${name}",(\\[.*?\\])\\)`, 's').exec(script)?.[1];
  if (!literal) return fail(`VOSK_BRANN_PATH_DATA: ${name}`);
  // Scripts are shortened: names without quotes, numbers without a zero, "!0" for true.
  const json = literal
    .replace(/([{,])([a-z][a-z\d_]*):/gi, '$1"$2":')
    .replace(/([:,[]-?)\./g, '$10.')
    .replaceAll(':!1', ':false')
    .replaceAll(':!0', ':true');
  return JSON.parse(json) as unknown[];
}
