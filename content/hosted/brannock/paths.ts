import { VOSK_PATHS } from '../../../v2/src/vosk/paths/path-table';

interface PathRow {
  readonly NodeData: readonly { readonly x: number; readonly y: number; readonly time: number }[];
}

/** The paths whose numbers follow the first one's. */
function pathsFrom(first: number): PathRow[] {
  const rows: PathRow[] = [];
  for (let path = VOSK_PATHS.get(first); path; path = VOSK_PATHS.get(first + rows.length)) {
    rows.push({ NodeData: path.nodes.map(({ x, y, ms }) => ({ x, y, time: ms / 1000 })) });
  }
  return rows;
}

/** Groups until one is empty. */
function groupsFrom<Group>(first: number, group: (rows: PathRow[], index: number) => Group): Group[] {
  const groups: Group[] = [];
  for (let rows = pathsFrom(first); rows.length; rows = pathsFrom(first + groups.length * 1000)) {
    groups.push(group(rows, groups.length));
  }
  return groups;
}

const kinds = (first: number) => groupsFrom(first, (pathData, type) => ({ type, pathData }));

const TABLES = {
  FBSBNPath: kinds(101_000),
  FBSBNMiddlePath: kinds(201_000),
  BNFishFormation: groupsFrom(700_000, (Formation) => ({ Formation })),
};

/** The ways that fish take, in the game's script: players who only have the package read them there. */
export const PATH_SCRIPT = [
  'const paths = new Map();',
  ...Object.entries(TABLES).map(([name, table]) => `paths.set(${JSON.stringify(name)},${JSON.stringify(table)});`),
  'export default paths;',
  '',
].join('\n');
