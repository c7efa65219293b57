/*
 * Builds the rows of everything that can be hit: model, size, speed, the strategy for each phase
 * and the extra parts on its node. The ids of SymbolTableEnum are the common list, and each()
 * turns them into one row per target, here and for the tables of what is shown on a hit. Columns
 * that all targets share go to table() once, and the rows hold what differs. The strategy types
 * get their rows from the same enumerations that the targets point into, so both sides use the
 * same numbers. All of it runs when the module loads, so a target without a look in ROOM_ART stops
 * the load.
 */
import {
  SymbolDieStrategyTypeTableEnum as Die,
  SymbolDieTypeTableEnum as Judged,
  SymbolFaceVectorTypeTableEnum as Faces,
  SymbolHitStrategyTypeTableEnum as Hit,
  SymbolHurtStrategyTypeTableEnum as Hurt,
  SymbolIdleStrategyTypeTableEnum as Idle,
  SymbolInitStrategyTypeTableEnum as Init,
  SymbolLockPointStrategyTypeTableEnum as LockPoint,
  SymbolMoveStrategyTypeTableEnum as Move,
  SymbolNormalMoveStrategyTypeTableEnum as Beside,
  SymbolStateTableEnum,
  SymbolTableEnum,
  type TableRecords,
} from '../../../../migration/7011/assets/main/tables/records';
import { OMBREL, type M7011SymbolRow } from '../../../../v2/src/mirror7011/art';
import { isMirror7011Fish, type Mirror7011FishName } from '../../../../v2/src/mirror7011/world/multiples';
import { radiusOf } from '../../models/cast';
import { lengthOf, symbolPath } from '../../models/fish';
import { ROOM_ART } from '../../room-art';
import { nameOf, prefab } from './art';
import { named, table } from './rows';

/** The game names every fish that the authority may send. */
export const ALL_TARGETS = Object.values(
  SymbolTableEnum satisfies Readonly<Record<`Symbol${Mirror7011FishName}`, number>>,
);
/** All that can be hit. The last two of the enumeration have no model and never swim. */
export const TARGETS = ALL_TARGETS.filter((id) => id < 300);
/**
 * The name is made from the number and not read from the enumeration: 17 gives Symbol17.
 */
const enumNameOf = (id: number) => `Symbol${id}`;

/** A row for each target. */
export const each = <Cells extends object>(cells: Cells | ((id: number) => Cells)) =>
  ALL_TARGETS.map((id) => ({
    id,
    enumName: enumNameOf(id),
    ...((typeof cells === 'function' ? cells(id) : cells) as Cells),
  }));

/**
 * The first id that no longer counts as small. Targets below 16 shake when hit and bob with
 * offsetSpeedY 8 and offsetY 14; from 16 on these are false and 0.
 */
const GOLDEN = 16;
/** The sea units that a target swims in a frame: large ones take their time. */
const speedOf = (id: number) => (isMirror7011Fish(id) ? Math.round((2.2 - id * 0.04) * 100) / 100 : 1.4);

/**
 * Columns that the art leaves out get neutral values: the 'Idle' clip for moving, an empty list of
 * animations, 'null' for the death clip and 0 for the sounds.
 */
const look = (id: number) => {
  // The row is asserted and not checked. An id that ROOM_ART.symbols lacks makes the first read of
  // row below throw.
  const row: M7011SymbolRow = (ROOM_ART.symbols as Readonly<Record<number, M7011SymbolRow>>)[id]!;
  // The type and the id belong together and must come from the same call: the test of the art
  // picks the table by resType and then looks for resID in it.
  const { resType, resID } = prefab(symbolPath(id));
  return {
    symbolResType: resType,
    symbolResID: resID,
    moveLabelName: row.moveLabelName ?? 'Idle',
    moveAnimations: row.moveAnimations ?? [],
    dieLabelName: row.dieLabelName ?? 'null',
    dieSound: row.dieSound ?? 0,
    speakSoundGroupID: row.speakSoundGroupID ?? 0,
  };
};

/**
 * The shared faceVectorType and lockPointType point to rows that this module also writes, in
 * SymbolFaceVectorType and SymbolLockPointStrategyType. A different default here needs its row
 * kept there too.
 */
const symbols = table(
  'Symbol',
  {
    componentName: 'SymbolComponent',
    payout: 'null',
    groupLayer: 0,
    scale: 1,
    x: 0,
    y: 0,
    z: 0,
    spaceZ: 0,
    faceVectorType: Faces.Normal3DFaceVector,
    rotation: 0,
    animationSequence: [0],
    useMultiAnimation: false,
    isUpgrade: false,
    hitShakeDenominator: 4,
    isHitFilter: true,
    hitFilterDataID: 3,
    bgmSoundID: 0,
    lockPointType: LockPoint.LockComp,
    lockPointShiftX: 0,
    lockPointShiftY: 0,
    lockPointShiftZ: 0,
    symbolCheckHitType: 0,
    touchCheckHitType: 0,
    scSyncCheckExist: true,
    downBoundary: 0,
    downOutSpeed: 0,
    outScale: 1,
    pauseTime: 0,
    hitRenderTime: 0.2,
    offsetSpeedX: 0,
    offsetSpeedZ: 0,
    offsetX: 0,
    offsetZ: 0,
    deathY: 0,
    cost: 1,
    shadowType: 1,
  },
  each((id) => {
    // Whatever is no fish counts as 180 long, which gives a spaceX of 162, a spaceY of 126 and a
    // shadow scale of 1.8.
    const length = isMirror7011Fish(id) ? lengthOf(id) : 180;
    const small = id < GOLDEN;
    // look() is asked for 200 at most, so targets with higher ids borrow the look of 200. The
    // other caps work alike: hitScale grows by 0.05 per id and stops at 1.6 from 18 on, and
    // radiusOf() is never asked beyond 20. Multiplying by 100, rounding and dividing keeps two
    // decimals; a fish with id 10 gets a speed of 1.8 and a hitScale of 1.2. Large fish are
    // slower, and all that are no fish swim at 1.4.
    return {
      ...look(Math.min(id, 200)),
      speed: speedOf(id),
      spaceX: Math.round(length * 0.9),
      spaceY: Math.round(length * 0.7),
      isHitShake: small,
      dieEffect3D: id === 18 ? 2 : 0,
      hitScale: Math.round((0.7 + Math.min(id, 18) * 0.05) * 100) / 100,
      // Small ones bob up and down.
      offsetSpeedY: small ? 8 : 0,
      offsetY: small ? 14 : 0,
      tigerOffsetPosY: Math.round(radiusOf(Math.min(id, 20)) * 0.6),
      dragonOffsetPosY: Math.round(radiusOf(Math.min(id, 20)) * 0.6),
      shadowScaleX: Math.round(length) / 100,
      shadowScaleZ: Math.round(length) / 100,
    };
  }),
);

/**
 * The naming columns are left out because each() supplies the id and the name. As the type is
 * taken from the table's own record, a required column added there keeps SWIMMER from compiling
 * until it has a value.
 */
type Strategy = Omit<TableRecords['SymbolStrategy'], 'id' | 'enumName' | 'enumNote'>;

/**
 * Goes to table() as the common columns, and a row's own keys replace them one by one. Target 101
 * therefore keeps the Normal3D ways except for its dieType and its hit strategy, while OMBREL
 * replaces all seven.
 */
const SWIMMER: Strategy = {
  dieType: Judged.Death,
  initStrategyType: Init.Normal3D,
  idleStrategyType: Idle.Normal3D,
  moveStrategyType: Move.Normal3D,
  hitStrategyType: Hit.Normal3D,
  hurtStrategyType: Hurt.Normal3D,
  dieStrategyType: Die.Normal3D,
};
/** Who has ways of his own. */
const SPECIAL: Readonly<Record<number, Partial<Strategy>>> = {
  [OMBREL]: {
    dieType: Judged.Immortal,
    initStrategyType: Init.Path3D,
    idleStrategyType: Idle.Symbol1003D,
    moveStrategyType: Move.Path3D,
    hitStrategyType: Hit.Path3D,
    hurtStrategyType: Hurt.Path3D,
    dieStrategyType: Die.Path3D,
  },
  101: { dieType: Judged.Bounty, hitStrategyType: Hit.Symbol1013D },
  104: { dieType: Judged.DeathSp, hitStrategyType: Hit.Symbol1043D, hurtStrategyType: Hurt.Symbol1043D },
  200: { dieType: Judged.Immortal, hitStrategyType: Hit.Bazooka3D },
};

/** Parts that a target's node has besides what all have. */
const COMPONENTS: Readonly<Record<number, readonly string[]>> = {
  18: ['Symbol18FXComponent'],
  100: ['Symbol100SymbolComponent'],
  101: ['Symbol101SymbolComponent'],
  102: ['Symbol102SymbolComponent'],
  104: ['Symbol104SymbolComponent'],
  200: ['Symbol200SymbolComponent'],
};

/** The classes are named after their types: "Normal3DMoveSymbolStrategy". */
const phase = <Ids extends Readonly<Record<string, number>>>(ids: Ids, name: string, used: readonly (keyof Ids)[]) =>
  used.map((type) => ({ id: ids[type]!, enumName: String(type), className: `${String(type)}${name}SymbolStrategy` }));

/** The screen's, from its middle. */
const FIELD = { left: -760, right: 760, top: 310, down: -310 } as const;

/**
 * Each type that SWIMMER or SPECIAL uses must be among the names given to phase() for its table,
 * or a target points to a row that does not exist; the test of references reports that. In the hit
 * table Symbol1043D becomes the class Symbol1043DHitSymbolStrategy. The filter on Faces goes by
 * number, so it depends on Normal3DFaceVector having the lowest id of those to keep. In
 * Symbol103Config positions 2 to 5 come from ROOM_ART and the others are set here. The three rows
 * of Boundary differ only in their id.
 */
export const targets = [
  symbols,
  table('SymbolConfig', {}, [
    { id: 1, enableRecycleLimit: true, moduleLimit: 12, frostSlowSoundID: 0, costLimit: 200 },
  ]),
  table(
    'SymbolStrategy',
    SWIMMER,
    each((id) => SPECIAL[id] ?? {}),
  ),
  table(
    'SymbolComponent',
    {},
    each((id) => ({ componentNameArray: COMPONENTS[id] ?? [] })),
  ),
  table('SymbolSet', { SF_23: 'null' }, each({})),
  table('SymbolInitStrategyType', {}, phase(Init, 'Init', ['Normal3D', 'Path3D'])),
  table('SymbolIdleStrategyType', {}, phase(Idle, 'Idle', ['Normal3D', 'Path3D', 'Symbol1003D'])),
  table('SymbolMoveStrategyType', {}, phase(Move, 'Move', ['Normal3D', 'Path3D'])),
  table(
    'SymbolHitStrategyType',
    {},
    phase(Hit, 'Hit', ['Normal3D', 'Path3D', 'Bazooka3D', 'Symbol1013D', 'Symbol1043D']),
  ),
  table('SymbolHurtStrategyType', {}, phase(Hurt, 'Hurt', ['Normal3D', 'Path3D', 'Symbol1043D'])),
  table('SymbolDieStrategyType', {}, phase(Die, 'Die', ['Normal3D', 'Path3D'])),
  table(
    'SymbolNormalMoveStrategyType',
    {},
    Object.entries(Beside)
      .filter(([name]) => name !== 'FullScreen')
      .map(([name, id]) => ({ id, enumName: name, className: name })),
  ),
  table(
    'SymbolFaceVectorType',
    {},
    Object.entries(Faces)
      .filter(([, id]) => id >= Faces.Normal3DFaceVector)
      .map(([name, id]) => ({ id, enumName: name, className: name })),
  ),
  table(
    'SymbolLockPointStrategyType',
    {},
    named(LockPoint, {
      RootNode: { className: 'RootNodeSymbolLockPoint' },
      LockComp: { className: 'LockNodeSymbolLockPoint' },
    }),
  ),
  table(
    'SymbolState',
    {},
    Object.entries(SymbolStateTableEnum).map(([enumName, id]) => ({ id, enumName })),
  ),
  table(
    'SymbolDieType',
    {},
    Object.entries(Judged).map(([enumName, id]) => ({ id, enumName })),
  ),
  table('SymbolShadowType', {}, [{ id: 1, enumName: 'Round' }]),
  table('Symbol103Config', {}, [
    {
      id: 1,
      jumpSec: ROOM_ART.symbol103Config.jumpSec,
      movePosi1: [480, 0, -360],
      movePosi2: ROOM_ART.symbol103Config.movePosi2,
      movePosi3: ROOM_ART.symbol103Config.movePosi3,
      movePosi4: ROOM_ART.symbol103Config.movePosi4,
      movePosi5: ROOM_ART.symbol103Config.movePosi5,
      movePosi6: [180, 0, -40],
      movePosi7: [780, 0, -40],
      movePosi8: [480, 0, -505],
      movePosi9: [240, 0, -510],
      movePosi10: [720, 0, -510],
      prefab: nameOf(symbolPath(103)),
    },
  ]),
  table('Boundary', FIELD, [{ id: 1 }, { id: 2 }, { id: 3 }]),
];
