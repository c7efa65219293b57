import { BOSS_COURSES, CALM_CURVES, QUICK_CURVES, type Curve } from './curves';
import { VOSK_FORMATIONS } from './formations';
import { courseNodes, curveNodes, lineNodes, type VoskPathNode } from './nodes';

export interface VoskPath {
  readonly id: number;
  readonly nodes: readonly VoskPathNode[];
  readonly totalMs: number;
}

/** The boss of 38003 moves by a clock of its own; its path only names it. */
export const PELKO_BOSS_PATH = 401_000;
export const PELKO_SUMMON_PATH = 305_000;
/** The three ways of the 38002 boss, which swims them at twice the speed that they are drawn for. */
export const WD_BOSS_PATHS: readonly number[] = [301_000, 301_001, 301_002];
export const WD_BOSS_PACE = 2;

const QUICK_SPEED = 165;
const CALM_SPEED = 95;
const [WIDTH, HEIGHT] = [1920, 1080];

/** The games number their paths by group, kind and place: 103004 is the fifth small fish's path drawn upside down. */
export const pathIdOf = (group: number, kind: number): number => group * 100_000 + (kind + 1) * 1000;

/** Fish of a formation are told by it. */
export const formationPathId = (formationId: number, row: number) => 700_000 + formationId * 1000 + row;

/** Each curve serves four times: as drawn, from right to left, upside down, and both. */
const fourWays = (group: number, curves: readonly Curve[], speed: number): [id: number, nodes: VoskPathNode[]][] =>
  [0, 1, 2, 3].flatMap((kind) =>
    curves.map((curve, index): [number, VoskPathNode[]] => {
      const [mirrored, flipped] = [kind % 2 === 1, kind > 1];
      const turned = curve.map((value, axis) => {
        if (axis % 2 === 0) return mirrored ? WIDTH - value : value;
        return flipped ? HEIGHT - value : value;
      });
      return [pathIdOf(group, kind) + index, curveNodes(turned as unknown as Curve, speed)];
    }),
  );

const ROWS: readonly [id: number, nodes: readonly VoskPathNode[]][] = [
  ...fourWays(1, QUICK_CURVES, QUICK_SPEED),
  ...fourWays(2, CALM_CURVES, CALM_SPEED),
  ...BOSS_COURSES.map((course, index): [number, VoskPathNode[]] => [WD_BOSS_PATHS[index]!, courseNodes(course)]),
  [PELKO_SUMMON_PATH, curveNodes([960, -200, 300, 360, 1100, 760, 2340, 620], CALM_SPEED)],
  [PELKO_BOSS_PATH, lineNodes({ x: -1000, y: 540 }, { x: 2940, y: 540 }, 3940 / 70)],
  ...VOSK_FORMATIONS.flatMap((rows, formationId) =>
    rows.map(({ nodes }, row): [number, readonly VoskPathNode[]] => [formationPathId(formationId, row), nodes]),
  ),
];

/** Every path of the four games, for authority, presentations and sample packages alike. */
export const VOSK_PATHS: ReadonlyMap<number, VoskPath> = new Map(
  ROWS.map(([id, nodes]) => [id, { id, nodes, totalMs: nodes.reduce((sum, { ms }) => sum + ms, 0) }]),
);

const idsOf = (group: number) => [...VOSK_PATHS.keys()].filter((id) => Math.floor(id / 100_000) === group);

export const QUICK_PATHS: readonly number[] = idsOf(1);
export const CALM_PATHS: readonly number[] = idsOf(2);
