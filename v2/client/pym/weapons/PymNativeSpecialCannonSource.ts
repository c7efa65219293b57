import { byGame } from '../../../src/pym/by-game';
import type { PymMode } from '../../../src/records/pym';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { display, fort, GUN_LABELS, PLAIN_LABELS, type PymFortRow } from './weapon-rows';

/** An attack with a special weapon. Unlike the ordinary cannon it shows one fort at every bet level. */
export interface PymSpecialAttackRow {
  id: number;
  enumName: string;
  betLevelFortIDs: readonly [number, number, number];
}

export interface PymSpecialFort {
  fort: PymFortRow;
  body: PymDisplayRecord;
}

export interface PymSpecialCannonPack {
  /** Bullet type to the attack of each mode. */
  modes: ReadonlyMap<number, Readonly<Record<PymMode, number>>>;
  attacks: ReadonlyMap<number, PymSpecialAttackRow>;
  forts: ReadonlyMap<number, PymSpecialFort>;
}

type ModeRow = readonly [bulletType: number, normal: number, auto: number, lock: number];
type AttackRow = readonly [id: number, name: string, fort: number];
type FortRow = readonly [
  id: number,
  name: string,
  bulletType: number,
  group: number,
  sounds: readonly [change: number, fire: number],
  body: PymDisplayRecord,
  more?: Partial<PymFortRow>,
];

const pack = (modes: readonly ModeRow[], attacks: readonly AttackRow[], forts: readonly FortRow[]) => ({
  modes: new Map(modes.map(([type, normal, auto, lock]) => [type, { normal, auto, lock }])),
  attacks: new Map(
    attacks.map(([id, enumName, fortId]) => [id, { id, enumName, betLevelFortIDs: [fortId, fortId, fortId] as const }]),
  ),
  forts: new Map(
    forts.map(([id, enumName, bulletType, surfaceGroup, [changeFortSoundID, fireSoundID], body, more]) => [
      id,
      {
        fort: fort({
          id,
          enumName,
          bulletType,
          surfaceGroup,
          changeFortSoundID,
          fireSoundID,
          fortDBID: body.id,
          ...GUN_LABELS,
          ...more,
        }),
        body,
      },
    ]),
  ),
});

const SPECIAL_GUNS = 'Fish_GunSpecial@{1}';
const free = { canChangeBet: false } as const;

const BAZOOKA_L1 = display(313, 'BazookaLevel1', 'FishGun', 'BazookaGun_L1');
const BAZOOKA_L2 = display(314, 'BazookaLevel2', 'FishGun', 'BazookaGun_L2');
const BAZOOKA_L3 = display(315, 'BazookaLevel3', 'FishGun', 'BazookaGun_L3');
const MACHINE_GUN = display(304, 'BazookaFort', 'Battle_FishGun', 'Free_Gun_1');
const TIGER = display(306, 'FrzFort', SPECIAL_GUNS, 'FRZ_Tiger', { count: 2 });
const DRAGON = display(307, 'FrzExFort', SPECIAL_GUNS, 'FRZ_Dragon', { count: 2 });
const FIREWORK = display(308, 'X3Fort', SPECIAL_GUNS, 'FRZ_Firework', { count: 2 });
const FROST_EX = display(307, 'FrzExFort', SPECIAL_GUNS, 'FRZ_EX');

// prettier-ignore
export const PYM_NATIVE_SPECIAL_CANNON_SOURCE = byGame<PymSpecialCannonPack>({
  7001: pack(
    [[1, 4, 5, 6], [2, 7, 8, 9], [3, 10, 11, 12], [4, 13, 13, 13], [12, 17, 17, 18], [13, 19, 19, 20]],
    [
      [4,  'DragonL1OneFireByClickBG',      31],
      [5,  'DragonL1ContFireByClickBG',     31],
      [6,  'DragonL1ContFireByClickSymbol', 41],
      [7,  'DragonL2OneFireByClickBG',      32],
      [8,  'DragonL2ContFireByClickBG',     32],
      [9,  'DragonL2ContFireByClickSymbol', 42],
      [10, 'DragonL3OneFireByClickBG',      33],
      [11, 'DragonL3ContFireByClickBG',     33],
      [12, 'DragonL3ContFireByClickSymbol', 43],
      [13, 'DrillByClickOneSymbol',         51],
      [17, 'FrzOneFireByClickOneSymbol',    81],
      [18, 'FrzContFireByClickSymbol',      81],
      [19, 'FrzExOneFireByClickOneSymbol',  91],
      [20, 'FrzExContFireByClickSymbol',    91],
    ],
    [
      [31, 'BazookaLevel1',     1,  2, [1351, 1352], BAZOOKA_L1, free],
      [32, 'BazookaLevel2',     2,  3, [1351, 1352], BAZOOKA_L2, free],
      [33, 'BazookaLevel3',     3,  4, [1351, 1352], BAZOOKA_L3, free],
      [41, 'BazookaLockLevel1', 1,  2, [1351, 1352], BAZOOKA_L1, free],
      [42, 'BazookaLockLevel2', 2,  3, [1351, 1352], BAZOOKA_L2, free],
      [43, 'BazookaLockLevel3', 3,  4, [1351, 1352], BAZOOKA_L3, free],
      [51, 'MagaDrill',         4,  5, [1351, 1352], display(316, 'MagaDrill', 'FishGun', 'MegaDrill'),
        { ...free, isBundle: true, isFireHide: true }],
      [81, 'FrzFort',           12, 5, [1361, 1362], display(319, 'FrzFort', SPECIAL_GUNS, 'FRZ')],
      [91, 'FrzExFort',         13, 6, [1363, 1364], display(320, 'FrzExFort', SPECIAL_GUNS, 'FRZ_EX')],
    ],
  ),
  7003: pack(
    [[4, 13, 13, 13], [5, 4, 6, 5], [11, 9, 9, 10], [12, 11, 11, 12], [13, 131, 131, 132]],
    [
      [4,   'BazookaOneFireByClickBG',         51],
      [5,   'BazookaContFireByClickOneSymbol', 52],
      [6,   'BazookaContFireByClickBG',        53],
      [9,   'FrzOneFireByClickOneSymbol',      61],
      [10,  'FrzContFireByClickSymbol',        62],
      [11,  'FrzExOneFireByClickOneSymbol',    71],
      [12,  'FrzExContFireByClickSymbol',      72],
      [13,  'DrillByClickOneSymbol',           41],
      [131, 'X3OneFireByClickOneSymbol',       131],
      [132, 'X3ContFireByClickSymbol',         132],
    ],
    [
      [41,  'MagaDrill',       4,  4, [1351, 1352], display(305, 'MegaDrillFort', 'Battle_FishGun', 'Special_Gun_1'),
        { ...free, ...PLAIN_LABELS, isBundle: true }],
      [51,  'BazookaFort',     5,  5, [1341, 1342], MACHINE_GUN, { ...free, ...PLAIN_LABELS }],
      [52,  'AimBazookaFort',  5,  5, [1341, 1342], MACHINE_GUN, { ...free, ...PLAIN_LABELS, bulletID: 51 }],
      [53,  'AiBazookaFort',   5,  5, [1341, 1342], MACHINE_GUN, { ...free, ...PLAIN_LABELS, bulletID: 51 }],
      [61,  'FrzFort',         11, 6, [4016, 4015], TIGER],
      [62,  'AimFrzFort',      11, 6, [4016, 4015], TIGER],
      [71,  'FrzExFort',       12, 7, [4019, 4018], DRAGON],
      [72,  'AimFrzExFort',    12, 7, [4019, 4018], DRAGON],
      [131, 'X3Fort',          13, 8, [4013, 4012], FIREWORK],
      [132, 'AimX3Fort',       13, 8, [4013, 4012], FIREWORK],
    ],
  ),
  7004: pack(
    [[11, 9, 9, 10], [12, 11, 11, 12]],
    [
      [9,  'FrzOneFireByClickOneSymbol',   61],
      [10, 'FrzContFireByClickSymbol',     61],
      [11, 'FrzExOneFireByClickOneSymbol', 71],
      [12, 'FrzExContFireByClickSymbol',   72],
    ],
    [
      [61, 'FrzFort',      11, 6, [1361, 1362], display(306, 'FrzFort', SPECIAL_GUNS, 'FRZ')],
      [71, 'FrzExFort',    12, 7, [1363, 1364], FROST_EX],
      [72, 'AimFrzExFort', 12, 7, [1363, 1364], FROST_EX],
    ],
  ),
});
