import {
  BaseSymbolPathTypeEnum,
  BillboardTableEnum,
  SymbolNormalMoveStrategyTypeTableEnum as Beside,
  SymbolShapeTypeTableEnum as Shape,
  SymbolWaveTableEnum,
  type WaveRow,
} from '../../../../migration/7011/assets/main/tables/records';
import { OMBREL } from '../../../../v2/src/mirror7011/art';
import { isCalm, MIRROR7011_PATHS, OMBREL_PATHS } from '../../../../v2/src/mirror7011/world/paths';
import { tourOf } from '../prefabs/tours';
import { named, table } from './rows';
import { ALL_TARGETS, TARGETS } from './targets';

// ── Ways through the sea ─────────────────────────────────────────────────────────────────────────────────────────────

const SEAS = [1, 2, 3];
const crossings = [...MIRROR7011_PATHS.values()].filter(({ id }) => !OMBREL_PATHS.includes(id));
/** Kept for the large ones, so never drawn at random. */
const calm = crossings.flatMap(({ id }) => (isCalm(id) ? id : []));
const pointId = (path: number, index: number) => path * 10 + index;

/** Schools are wide, and all of them shall pass before the cannons. So the ways of the live room are spread towards those. */
const NEAREST = 330;

const paths = [
  table('SymbolPath', { isUse: true, sceneArray: SEAS, pathAnimationIndex: 0 }, [
    ...crossings.map(({ id, points }) => ({
      id,
      isAuto: true,
      type: BaseSymbolPathTypeEnum.BEZIER,
      clipName: 'null',
      pointIDArray: points.map((_, index) => pointId(id, index)),
    })),
    ...OMBREL_PATHS.map((id) => ({
      id,
      isAuto: false,
      type: BaseSymbolPathTypeEnum.ANIMATION,
      clipName: tourOf(id),
      pointIDArray: [],
    })),
  ]),
  table(
    'SymbolPathPoint',
    {},
    // What is drawn flat lies on the sea's ground.
    crossings.flatMap(({ id, points }) =>
      points.map(({ x, z }, index) => ({ id: pointId(id, index), x, y: Math.min(NEAREST, z + (id % 4) * 80) })),
    ),
  ),
];

// ── Who swims together ───────────────────────────────────────────────────────────────────────────────────────────────

/**
 * Places behind and beside the first one. Who is behind also sets out later, so that a step back counts twice.
 */
const SCHOOLS: readonly (readonly (readonly [x: number, y: number])[])[] = [
  [[0, 0]],
  [
    [0, 0],
    [-0.45, 1],
    [-0.5, -1],
  ],
  [
    [0, 0],
    [-0.4, 1],
    [-0.5, -1],
    [-0.95, 1.9],
    [-1.05, -0.1],
  ],
  [
    [0, 0],
    [-0.4, 1],
    [-0.5, -1],
    [-0.9, 2],
    [-1, 0.1],
    [-1.05, -1.9],
    [-1.5, 0.9],
  ],
];
const SCHOOL_SHAPES = [Shape.Line, Shape.Arrow, Shape.Arrow, Shape.Diamond];

/** Fish from this one on swim alone. */
const ALONE = 12;
/** A team of a target: number 1 has one member, the following are schools. */
const teamOf = (target: number, school = 1) => target * 10 + (target < ALONE ? school : 1);

const teams = table(
  'SymbolTeam',
  {
    symbolID2: 0,
    symbolID3: 0,
    symbolID4: 0,
    symbolNormalMoveStrategyType: Beside.FollowLineGeneral3D,
    symbolTypeCount: 1,
    isDieTogether: false,
    previous: 0,
    checkCost: true,
  },
  ALL_TARGETS.flatMap((target) =>
    SCHOOLS.slice(0, target < ALONE ? SCHOOLS.length : 1).map((places, index) => ({
      id: target * 10 + index + 1,
      symbolID1: target,
      symbolShapeType: SCHOOL_SHAPES[index]!,
      count: places.length,
      formationType: index + 1,
      startY: 20 + (target % 5) * 8,
    })),
  ),
);

// ── What comes when ──────────────────────────────────────────────────────────────────────────────────────────────────

interface Slot {
  readonly team: number;
  /** Drawn at random where there is none. */
  readonly path?: number;
  /** Seconds from the wave's start. */
  readonly at: number;
}

const wave = (id: number, slots: readonly Slot[], billboards: readonly number[] = []): WaveRow => {
  const [a, b, c, d] = [0, 1, 2, 3].map((slot) => slots[slot] ?? { team: 0, at: 0 }) as [Slot, Slot, Slot, Slot];
  return {
    id,
    teamID1: a.team,
    symbolPathID1: a.path ?? 0,
    elapsedTime1: a.at,
    teamID2: b.team,
    symbolPathID2: b.path ?? 0,
    elapsedTime2: b.at,
    teamID3: c.team,
    symbolPathID3: c.path ?? 0,
    elapsedTime3: c.at,
    teamID4: d.team,
    symbolPathID4: d.path ?? 0,
    elapsedTime4: d.at,
    billboardIDArray: billboards,
    Ship3D: 0,
    teamID_ExtraBet: 0,
    symbolPathID_ExtraBet: 0,
    elapsedTime_ExtraBet: 0,
    teamID_Holiday: 0,
    symbolPathID_Holiday: 0,
    elapsedTime_Holiday: 0,
  };
};

const pick = <Item>(items: readonly Item[], index: number) => items[index % items.length]!;
const large = (target: number, index: number, at: number): Slot => ({
  team: teamOf(target),
  path: pick(calm, index * 5),
  at,
});

const GENERAL = 40;
const SPECIALS = TARGETS.filter((target) => target > OMBREL);
const WAVE_COMING = 10_000;
/** Rows outside the classes come only where they are asked for. */
const ombrelWave = (tour: 0 | 1 | 2) => 3001 + tour;
const specialWave = (target: number) => 3000 + target;

/** Better rooms see more of the large fish. */
const schedule = (room: 0 | 1 | 2): WaveRow[] => {
  const general = Array.from({ length: GENERAL }, (_, i) =>
    wave(i + 1, [
      { team: teamOf(i % 6, 2 + (i % 3)), at: 0.2 },
      { team: teamOf(4 + ((i * 5) % 8), 2 + (i % 2)), at: 1.1 },
      { team: teamOf(8 + ((i * 3) % 7)), at: 2 },
      ...(i % (3 - room) === 0 ? [large(15 + ((i + room) % 4), i, 2.9)] : []),
    ]),
  );
  // The old sea empties while its last treasures pass, and the new one fills quickly.
  const before = Array.from({ length: 6 }, (_, i) =>
    wave(1001 + i, [
      large(15 + (i % 4), i + 3, 0.3),
      { team: teamOf(6 + i, 2), at: 1.2 },
      { team: teamOf(i, 2), at: 2.6 },
    ]),
  );
  const after = Array.from({ length: 12 }, (_, i) =>
    wave(2001 + i, [
      { team: teamOf(i % 5, 4), at: 0.1 },
      { team: teamOf((i + 2) % 6, 3), at: 1 },
      { team: teamOf(5 + (i % 7), 2), at: 2 },
      { team: teamOf(9 + (i % 6)), at: 3 },
    ]),
  );
  const special = SPECIALS.map((target, i) =>
    wave(specialWave(target), [
      large(target, i * 2 + 1, 0.4),
      { team: teamOf(i, 4), at: 1.2 },
      { team: teamOf(5 + i, 3), at: 2.4 },
    ]),
  );
  return [
    ...general,
    ...before,
    ...after,
    ...special,
    ...([0, 1, 2] as const).map((tour) =>
      wave(
        ombrelWave(tour),
        [
          { team: teamOf(OMBREL), path: OMBREL_PATHS[tour]!, at: 0 },
          { team: teamOf(tour, 4), at: 1.5 },
          { team: teamOf(tour + 3, 3), at: 3 },
        ],
        [BillboardTableEnum.Symbol100],
      ),
    ),
    wave(WAVE_COMING, [], [BillboardTableEnum.ChangeScene]),
  ];
};

/** Four minutes, in three seas. What isn't said here is drawn by lot. */
const FIXED: Readonly<Record<number, number>> = {
  3: specialWave(103),
  6: ombrelWave(0),
  11: specialWave(200),
  20: WAVE_COMING,
  23: specialWave(102),
  27: ombrelWave(1),
  32: specialWave(104),
  40: WAVE_COMING,
  43: specialWave(101),
  47: ombrelWave(2),
  53: specialWave(200),
  60: WAVE_COMING,
};

export const waves = [
  ...paths,
  teams,
  table(
    'Formation',
    {},
    SCHOOLS.map((places, index) => ({ id: index + 1, objectArray: places.map(([x, y]) => ({ x, y })) })),
  ),
  table(
    'SymbolFormationType',
    { symbolTypeCount: 1 },
    SCHOOLS.map(({ length }, index) => ({ id: index + 1, symbolShapeType: SCHOOL_SHAPES[index]!, count: length })),
  ),
  table('Room0FC', {}, schedule(0)),
  table('Room1FC', {}, schedule(1)),
  table('Room2FC', {}, schedule(2)),
  table(
    'BossAndWeaponFC',
    {},
    Object.entries(FIXED).map(([id, flowControlID]) => ({ id: Number(id), flowControlID })),
  ),
  table(
    'SymbolWave',
    {},
    named(SymbolWaveTableEnum, {
      RightToLeft: { className: 'RightToLeftSymbolWave' },
      DownToUp: { className: 'DownToUpSymbolWave' },
      Dispear: { className: 'DispearSymbolWave' },
    }),
  ),
  table('SymbolWaveConfig', {}, [{ id: 1, symbolStrategy: SymbolWaveTableEnum.RightToLeft }]),
];
